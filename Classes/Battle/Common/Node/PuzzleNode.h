#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "Classes/Battle/Puzzle/Block/BlockData.h"
#include "libs/framework/Battle/Node/NodeBase.h"

#include <vector>

class Block;

namespace Battle {

class StatusNodeBase;
class StatusPanelStatusNode;
class UnitNode;

// The board as a part of the battle: its numbers, and what the statuses in force do to its panels. The
// children are the statuses that act on the whole board.
class PuzzleNode : public NodeBase {
public:
    static constexpr const char* kTypeName = "PuzzleNode";
    PuzzleNode();
    ~PuzzleNode() override;

    static PuzzleNode* getInstance();  // made when there is none

    // How often a colour comes, and how long a chain must be to leave a crash panel, or a special one.
    float getBlockRatio(BlockAttribute attribute) const;
    void setBlockRatio(BlockAttribute attribute, float ratio);
    int getCrashPanelMaterialsOffset() const { return getBlockCrashCount() - 6; }
    int getBlockCrashCount() const;
    int getBlockBombCount() const { return getBlockCrashCount() + 6; }

    // The board of a stored battle.
    std::vector<BlockData> getBlocks() const;
    void setBlocks(std::vector<BlockData> blocks);

    // By the statuses of the unit in front. Enhanced panels count for more, or for less: by kind and colour.
    bool isDarkPanelActive() const;
    bool isEnhancedBlockType(BlockType type, BlockAttribute attribute) const;
    float getEnhanceBlockValue(BlockType type, BlockAttribute attribute) const;     // 1 without one
    bool isEnhancedTargetType(BlockType type) const;                                // nobody calls it yet
    bool isEnhanceBlockUnweakened(BlockType type, BlockAttribute attribute) const;  // nobody calls it yet
    std::vector<BlockAttribute> getEnhanceBlockAttributes() const;
    bool isEnhanceBlockAttribute(BlockAttribute attribute) const;  // nobody calls it yet
    StatusPanelStatusNode* findStatusPanelStatus(BlockType type, BlockAttribute attribute) const;
    bool isStatusPanelBlock(BlockType type, BlockAttribute attribute) const;
    float getStatusPanelEnhanceValue(BlockType type, BlockAttribute attribute) const;  // 1 without one
    bool isMulticolorChainTarget(Block* block) const;

    // By those of any unit
    bool hasActiveEnhanceBlockStatus() const;
    bool hasActiveStatusPanel() const;

    // By the enemies'
    bool isColorGainTarget(BlockType type, BlockAttribute attribute) const;

    // By the board's own. Units can lift the seal of a colour; null is the one in front.
    std::vector<BlockAttribute> getDisPanelAttributes(UnitNode* unit, bool ignoreInvalidation) const;
    bool isDisPanelAttribute(BlockAttribute attribute, bool ignoreInvalidation = false) const;
    std::vector<BlockAttribute> getDisBombAttributes() const;
    bool isDisBombAttribute(BlockAttribute attribute) const;
    bool hasDisHeartStatus() const;  // nobody calls it yet
    bool getDropVirusParameter(float& rate, int& fix) const;
    std::vector<StatusNodeBase*> getStatusNodes() const;  // all of them

    // Who carries out the skill of a charge panel: neither one of the party nor an enemy of the floor. Stays
    // until the next one comes, for what it has done is still being shown when its panel has gone.
    void setChargePanelUser(NodeBase* user);

private:
    NodeBase* chargePanelUser = nullptr;
};

}  // namespace Battle

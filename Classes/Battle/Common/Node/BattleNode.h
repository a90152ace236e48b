#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "Classes/Battle/Puzzle/Block/BlockType.h"
#include "libs/framework/Battle/Node/NodeBase.h"

#include <string>

namespace Battle {

class AreaNode;
class PartyNode;
class PuzzleNode;

// The root of a battle's nodes.
class BattleNode : public NodeBase {
public:
    static constexpr const char* kTypeName = "BattleNode";
    BattleNode();
    ~BattleNode() override;

    // The battle that goes on, null without one.
    static BattleNode* getInstance();

    // The first child of each class; null without one.
    PartyNode* getPartyNode() const;
    AreaNode* getAreaNode() const;
    PuzzleNode* getPuzzleNode() const;

    bool isRestart() const;                             // see BattleModel
    bool isSkipedPlayerInput() const { return false; }  // the current unit can't act
    int getTotalTurn() const;                           // from 1; grows when the party rotates
    int getMode() const;                                // 0 alone, 1 together, 2 together but resumed alone
    int getFeverLevel() const;
    bool hasOption(const std::string& word) const;          // the area's
    bool isBlockAvailable(BlockAttribute attribute) const;  // whether the battle has panels of the colour
    int getBlockSerial() const;                             // the number last given to a panel
    void setBlockSerial(int serial);
};

}  // namespace Battle

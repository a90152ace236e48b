#pragma once

#include "Classes/Battle/Common/Damage/DamageInfo.h"
#include "Classes/Battle/Common/Status/StatusNodeBase.h"
#include "Classes/Battle/Puzzle/Block/BlockUtility.h"

namespace Battle {

// Panels of one kind hand out a change of attack, defence or healing when its unit breaks them.
class StatusPanelStatusNode : public StatusNodeBase {
public:
    StatusPanelStatusNode() : StatusNodeBase("StatusPanelStatusNode") {}

    // Normal for a word that names a colour.
    BlockType getTargetType() const { return BlockUtility::getBlockType(text("block_type"), ""); }
    BlockAttribute getBlockAttribute() const { return BlockUtility::getBlockAttribute(text("color")); }
    bool isTargetBlock(BlockType type, BlockAttribute attribute) const;

    // Attaches the change to its targets; a record for each of them.
    std::vector<DamageInfo> invokeEnhanceEffect(CharacterNode* breaker);
    float getEnhanceBlockValue() const { return real("val"); }
    std::string getCalcType() const { return text("calc"); }
    std::string getEnhanceType() const { return text("option"); }

    int getStatusType() const override { return getStatusType(getEnhanceBlockValue()); }
    static int getStatusType(float value) { return value < 0 ? Debuff : Buff; }
    void checkOverrideStatus(NodeBase* target, bool override) override;
    std::string getIconName() const override;
    std::string getDescription(bool showTurns, bool showCount) override {
        return getDescriptionWithKey(getStatusType() == Debuff ? "STATUS_PANEL_DOWN" : "STATUS_PANEL_UP",
                                     showTurns, showCount);
    }
};

}  // namespace Battle

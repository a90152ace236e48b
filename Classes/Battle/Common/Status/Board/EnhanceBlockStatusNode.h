#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"
#include "Classes/Battle/Puzzle/Block/BlockUtility.h"

namespace Battle {

// Panels of one kind and colour count for more, or less.
class EnhanceBlockStatusNode : public StatusNodeBase {
public:
    EnhanceBlockStatusNode() : StatusNodeBase("EnhanceBlockStatusNode") {}

    // Normal for a word that names a colour.
    BlockType getTargetType() const { return BlockUtility::getBlockType(text("block_type"), ""); }
    BlockAttribute getBlockAttribute() const { return BlockUtility::getBlockAttribute(text("color")); }
    float getEnhanceBlockValue() const { return real("val"); }
    void checkOverrideStatus(NodeBase* target, bool override) override;  // takes in what is there already
    int getStatusType() const override { return getEnhanceBlockValue() < 1 ? Debuff : Buff; }
    std::string getIconName() const override;
    std::string getDescription(bool showTurns, bool showCount) override {
        return getDescriptionWithKey(getEnhanceBlockValue() < 1 ? "ENHANCE_BLOCK_DOWN" : "ENHANCE_BLOCK_UP",
                                     showTurns, showCount);
    }
    std::string getEnhanceType() const { return text("option"); }
    std::string getCalcType() const { return text("calc"); }
};

}  // namespace Battle

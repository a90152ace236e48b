/*
 * Names one colour whose seal is lifted for the unit, and ties the status to the board through its
 * condition check. Both isTargetBlock and equals go by the colour in "block_type".
 */
#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"
#include "Classes/Battle/Puzzle/Block/BlockUtility.h"

namespace Battle {

// Lifts the seal of one colour for the unit.
class InvalidateDisPanelStatusNode : public StatusNodeBase {
public:
    InvalidateDisPanelStatusNode() : StatusNodeBase("InvalidateDisPanelStatusNode") {}

    BlockAttribute getTargetType() const { return BlockUtility::getBlockAttribute(text("block_type")); }
    bool isTargetBlock(BlockAttribute attribute) const { return getTargetType() == attribute; }
    void checkOverrideStatus(NodeBase* target, bool) override {
        // Passes true whatever the caller asked for, so an older status is always put to the
        // override check.
        StatusNodeBase::checkOverrideStatus(target, true);
    }
    bool equals(StatusNodeBase* other) const override {
        auto* same = dynamic_cast<InvalidateDisPanelStatusNode*>(other);
        return same && same->getTargetType() == getTargetType();
    }
    bool checkConditionActive() override;  // the board hears of changes
    std::string getIconName() const override { return ""; }
    std::string getDescription(bool showTurns, bool showCount) override {
        return getDescriptionWithKey(
            "INVALIDATE_DISPANEL",
            BlockUtility::getBlockTypeText(BlockType::Normal, getTargetType(), "BlockType"), showTurns,
            showCount);
    }

private:
    // The last answer of checkConditionActive. Starting at false, it makes a first active answer
    // count as a change, while a first inactive one posts nothing.
    bool reportedActive = false;
};

}  // namespace Battle

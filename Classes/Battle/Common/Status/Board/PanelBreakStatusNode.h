#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"
#include "Classes/Battle/Puzzle/Block/BlockKind.h"
#include "Classes/Battle/Puzzle/Block/BlockUtility.h"

namespace Battle {

// Lets the unit break panels that normally stand in the way; None stands for frozen ones.
class PanelBreakStatusNode : public StatusNodeBase {
public:
    PanelBreakStatusNode() : StatusNodeBase("PanelBreakStatusNode") {}

    // Normal for a word that names a colour.
    BlockType getTargetType() const { return BlockUtility::getBlockType(text("block_type"), ""); }
    bool isTargetBlock(BlockType type) const { return isMeantBy(type, getTargetType()); }
    bool isTouchBreakable() const { return isMode("touch"); }
    bool isBurstBreakable() const { return isMode("burst"); }
    void checkOverrideStatus(NodeBase* target, bool) override {
        StatusNodeBase::checkOverrideStatus(target, true);
    }
    bool equals(StatusNodeBase* other) const override {
        auto* same = dynamic_cast<PanelBreakStatusNode*>(other);
        return same && same->getTargetType() == getTargetType() && same->text("option") == text("option");
    }
    bool checkConditionActive() override;  // the board hears of changes
    std::string getIconName() const override;
    std::string getDescription(bool showTurns, bool showCount) override;

private:
    bool isMode(const char* mode) const {
        const std::string& option = text("option");
        return option == "all" || option == mode;
    }

    bool reportedActive = false;
};

}  // namespace Battle

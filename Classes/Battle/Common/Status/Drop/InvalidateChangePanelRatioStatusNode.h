/*
 * Marks a colour whose rate is to stay as it is, and counts as a debuff.
 */
#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"
#include "Classes/Battle/Puzzle/Block/BlockUtility.h"

namespace Battle {

// On the party: keeps skills from changing how often a colour comes.
class InvalidateChangePanelRatioStatusNode : public StatusNodeBase {
public:
    // The type name is shorter than the class name, so a search by name has to use this spelling.
    InvalidateChangePanelRatioStatusNode() : StatusNodeBase("Inv.Ch.PanelRatioStatusNode") {
        statusType = Debuff;
    }

    BlockAttribute getAttribute() const { return BlockUtility::getBlockAttribute(text("color")); }
    // Two that name no colour are equal as well.
    bool equals(StatusNodeBase* other) const override {
        auto* same = dynamic_cast<InvalidateChangePanelRatioStatusNode*>(other);
        return same && same->getAttribute() == getAttribute();
    }
    std::string getIconName() const override { return ""; }
};

}  // namespace Battle

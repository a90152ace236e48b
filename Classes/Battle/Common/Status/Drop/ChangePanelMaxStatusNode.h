/*
 * Carries a change to the panel limit and shows it as a gain or a loss. The type isn't stored but
 * worked out from the value, and both the icon and the text follow it.
 */
#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"

namespace Battle {

// The board holds more panels, or fewer, while this unit is in front.
class ChangePanelMaxStatusNode : public StatusNodeBase {
public:
    ChangePanelMaxStatusNode() : StatusNodeBase("ChangePanelMaxStatusNode") {}

    int getAppearanceRatio() const { return static_cast<int>(real("val")); }
    // The value is cut to a whole number first, so 0.9 becomes 0 and is a debuff.
    int getStatusType() const override { return getAppearanceRatio() < 1 ? Debuff : Buff; }
    std::string getIconName() const override {
        return getStatusType() == Debuff ? "ico_PuzzleLayer_Expansion_down.png"
                                         : "ico_PuzzleLayer_Expansion_up.png";
    }
    std::string getDescription(bool showTurns, bool showCount) override {
        return getDescriptionWithKey(getStatusType() == Debuff ? "PANEL_MAX_DOWN" : "PANEL_MAX_UP", showTurns,
                                     showCount);
    }
};

}  // namespace Battle

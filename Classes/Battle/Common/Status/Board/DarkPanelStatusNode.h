#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"

namespace Battle {

// The board hides its colours while this unit is in front.
class DarkPanelStatusNode : public StatusNodeBase {
public:
    DarkPanelStatusNode() : StatusNodeBase("DarkPanelStatusNode") { statusType = Debuff; }
    std::string getIconName() const override { return "ico_Dark.png"; }
    std::string getDescription(bool showTurns, bool showCount) override {
        return getDescriptionWithKey("DARK", showTurns, showCount);
    }
};

}  // namespace Battle

#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"

namespace Battle {

// On the party: the fever can't be started.
class HungupFeverStatusNode : public StatusNodeBase {
public:
    HungupFeverStatusNode() : StatusNodeBase("HungupFeverStatusNode") { statusType = Debuff; }

    std::string getIconName() const override { return ""; }
    std::string getDescription(bool showTurns, bool showCount) override {
        return getDescriptionWithKey("HUNGUP_FEVER", showTurns, showCount);
    }
};

}  // namespace Battle

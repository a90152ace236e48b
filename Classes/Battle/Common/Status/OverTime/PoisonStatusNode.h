#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"

#include <algorithm>

namespace Battle {

// Poison: damage each turn. A new one takes in what is there already.
class PoisonStatusNode : public StatusNodeBase {
public:
    explicit PoisonStatusNode(const char* type = "PoisonStatusNode") : StatusNodeBase(type) {
        statusType = Debuff;
    }

    float getDamageValue() const { return std::max(1.0f, real("val")); }
    float getDamageRate() const { return real("rate"); }
    void checkOverrideStatus(NodeBase* target, bool override) override;
    std::string getIconName() const override { return "ico_Poison.png"; }
    std::string getDescription(bool showTurns, bool showCount) override {
        return getDescriptionWithKey("POISON", showTurns, showCount);
    }
};

}  // namespace Battle

/*
 * Gives the damage of a virus, and shows it with another icon and text when its effect is that of
 * the field.
 */
#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"

#include <algorithm>

namespace Battle {

// A virus: damage each turn.
class TurnDamageStatusNode : public StatusNodeBase {
public:
    explicit TurnDamageStatusNode(const char* type = "TurnDamageStatusNode") : StatusNodeBase(type) {
        statusType = Debuff;
    }

    // At least 1, however small the product: "val" 30 times "rate" 0.01 is 0.3 and counts as 1.
    virtual float getDamage() const { return std::max(1.0f, real("val") * real("rate")); }
    std::string getIconName() const override { return isOfField() ? "ico_FixedDamage.png" : "ico_Virus.png"; }
    std::string getDescription(bool showTurns, bool showCount) override {
        return getDescriptionWithKey(isOfField() ? "FIELD_DAMAGE" : "VIRUS", showTurns, showCount);
    }

private:
    bool isOfField() const { return getEffect() == "field_virus"; }
};

}  // namespace Battle

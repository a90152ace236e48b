#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"

namespace Battle {

// The unit joins the party's attack, whoever is in front. A new command replaces those that skills gave.
class AllAttackCommandStatusNode : public StatusNodeBase {
public:
    explicit AllAttackCommandStatusNode(const char* type = "AllAttackCommandStatusNode")
        : StatusNodeBase(type) {
        hidesDuplicateAbilityIcon = true;
    }

    void checkOverrideStatus(NodeBase* target, bool override) override;
    std::string getIconName() const override { return "ico_command.png"; }
    std::string getDescription(bool showTurns, bool showCount) override {
        return getDescriptionWithKey("ATTACK_COMMAND", showTurns, showCount);
    }
    bool shouldHideAbilityIcon(StatusNodeBase* other) override {
        return dynamic_cast<AllAttackCommandStatusNode*>(other);
    }

    float getDamageRate() const { return real("val"); }
    virtual std::string getAttackAnimationId() const { return "attack_command_effect"; }
};

}  // namespace Battle

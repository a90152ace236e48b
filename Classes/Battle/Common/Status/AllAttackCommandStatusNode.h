#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"

namespace Battle {

// The unit joins the party's attack, whoever is in front.
class AllAttackCommandStatusNode : public StatusNodeBase {
public:
    explicit AllAttackCommandStatusNode(const char* type = "AllAttackCommandStatusNode")
        : StatusNodeBase(type) {}

    float getDamageRate() const { return real("val"); }
    std::string getAttackAnimationId() const { return "attack_command_effect"; }
};

}  // namespace Battle

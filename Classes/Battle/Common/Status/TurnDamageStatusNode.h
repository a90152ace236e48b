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

    virtual float getDamage() const { return std::max(1.0f, real("val") * real("rate")); }
};

}  // namespace Battle

/*
 * Counts as a debuff and does at least 1 damage: a "val" of 0.4 gives 1.
 */
#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"

#include <algorithm>

namespace Battle {

// Poison: damage each turn.
class PoisonStatusNode : public StatusNodeBase {
public:
    explicit PoisonStatusNode(const char* type = "PoisonStatusNode") : StatusNodeBase(type) {
        statusType = Debuff;
    }

    float getDamageValue() const { return std::max(1.0f, real("val")); }
};

}  // namespace Battle

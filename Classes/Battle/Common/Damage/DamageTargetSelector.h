#pragma once

#include "Classes/Battle/Common/Damage/DamageInfo.h"

#include <functional>
#include <vector>

namespace Battle {

class UnitNode;

// Spreads a unit's hits over the enemies of the floor.
class DamageTargetSelector {
public:
    using HitFunction = std::function<DamageInfo(CharacterNode* attacker, CharacterNode* enemy)>;

    // The chosen enemy first, then the weakest; by what they will have left.
    static std::vector<DamageInfo> selectEnemyHpAscendingOrder(UnitNode* unit, HitFunction hit, int count);
    static std::vector<DamageInfo> selectEnemyRandomOrder(UnitNode* unit, HitFunction hit, int count);
};

}  // namespace Battle

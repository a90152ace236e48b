#pragma once

#include "Classes/Battle/View/Enemy/EnemyHpGauge.h"

namespace Battle {

// Shows enemies that can't die while the debug tools say so.
class DebugEnemyHpGauge : public EnemyHpGauge {
public:
    static DebugEnemyHpGauge* create(EnemyHpType type, int color, int further);
    void addDamage(long long damage) override;
};

}  // namespace Battle

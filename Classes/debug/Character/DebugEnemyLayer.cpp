/*
 * Makes the enemy view use the gauge that respects EnemyUndeadMode, and lets debug pages refresh
 * the gauge values from outside.
 */
#include "Classes/debug/Character/DebugEnemyLayer.h"

#include "Classes/debug/Character/DebugEnemyHpGauge.h"

namespace Battle {

EnemyHpGauge* DebugEnemyLayer::makeHpGauge(int type, int color, int further) const {
    return DebugEnemyHpGauge::create(static_cast<EnemyHpGauge::EnemyHpType>(type), color, further);
}

void DebugEnemyLayer::redraw() {
    showGaugeValues();
}

}  // namespace Battle

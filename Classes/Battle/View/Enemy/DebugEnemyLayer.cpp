/*
 * Supplies the debug gauge where an enemy HP gauge is asked for, and redraws by showing the gauge
 * values.
 */
#include "Classes/Battle/View/Enemy/DebugEnemyLayer.h"

#include "Classes/Battle/View/Enemy/DebugEnemyHpGauge.h"

namespace Battle {

EnemyHpGauge* DebugEnemyLayer::makeHpGauge(int type, int color, int further) const {
    return DebugEnemyHpGauge::create(static_cast<EnemyHpGauge::EnemyHpType>(type), color, further);
}

void DebugEnemyLayer::redraw() {
    showGaugeValues();
}

}  // namespace Battle

/*
 * Passes damage on to the normal gauge unless EnemyUndeadMode is set, in which case the shown hit
 * points stop at 1.
 */
#include "Classes/debug/Character/DebugEnemyHpGauge.h"

#include "Classes/debug/DebugSetting.h"
#include "platform/engine/base/Make.h"

#include <algorithm>

namespace Battle {

DebugEnemyHpGauge* DebugEnemyHpGauge::create(EnemyHpType type, int color, int further) {
    return engine::make<DebugEnemyHpGauge>(type, color, further);
}

void DebugEnemyHpGauge::addDamage(long long damage) {
    if (!DebugSetting::getInstance()->loadFlagData("EnemyUndeadMode")) return EnemyHpGauge::addDamage(damage);
    // Damage of 500 at 300 hit points gives -200, which is raised to 1.
    currentHp = std::max(currentHp - damage, 1LL);
    updateGauge(0);
}

}  // namespace Battle

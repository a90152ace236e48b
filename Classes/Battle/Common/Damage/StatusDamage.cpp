#include "Classes/Battle/Common/Damage/DamageController.h"

namespace Battle {

void DamageController::onBadStatusDamage() {}

void DamageController::onEnemyBadStatusDamage() {}

void DamageController::onEnemyColorGain() {}

DamageController::StatusPanelTargets DamageController::getStatusPanelTargetList() {
    return {};
}

}  // namespace Battle

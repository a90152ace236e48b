#include "Classes/Battle/Common/Damage/DamageController.h"

namespace Battle {

int DamageController::calcVirusPanelDamege(BurstBlockInfo&) {
    return {};
}

int DamageController::setTimeBombDamage(std::vector<BurstBlockInfo> bombs) {
    return {};
}

void DamageController::AddStaticHealToParty(long long) {}

void DamageController::AddOverHealToParty(long long) {}

int DamageController::getBurstHealBlockCount() {
    return {};
}

}  // namespace Battle

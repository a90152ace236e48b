#include "Classes/Battle/Common/Damage/DamageController.h"

namespace Battle {

void DamageController::entryBurstBlockInfo(const std::vector<BurstBlockInfo>& bursts) {}

void DamageController::entryOneTapCrackStatusSkill(const std::vector<BurstBlockInfo>& bursts) {}

void DamageController::entryOneTapDamageAndHeal(const std::vector<BurstBlockInfo>& bursts, int) {}

void DamageController::entryFeverBurstBlockInfo(const std::vector<BurstBlockInfo>& bursts) {}

void DamageController::sendBurstBlockInfoMessage(std::vector<BurstBlockInfo> bursts) {}

_OneTapAttackPointData DamageController::createOneTapAttackPointData(
    const std::vector<BurstBlockInfo>& bursts) {
    return {};
}

DamageController::CountData DamageController::getCountData(const std::vector<BurstBlockInfo>& bursts) {
    return {};
}

std::vector<DamageController::CountData> DamageController::getAllTapsCountData() {
    return {};
}

int DamageController::getAllTapsTotalAttackBlockCount() {
    return {};
}

float DamageController::getDamageMultiplierBasedOnCounts(int) {
    return {};
}

long long DamageController::getDamageBasedOnCounts(long long, int) {
    return {};
}

long long DamageController::getDamageBasedOnRelativeCounts(long long, int, int) {
    return {};
}

std::pair<UnitNode*, UnitAttackPointData> DamageController::createNewFormulaUnitAttackPointData(UnitNode*,
                                                                                                int) {
    return {};
}

void DamageController::recalculateDamageAndHeal() {}

void DamageController::setPartyAttackHeal(long long, long long, long long) {}

}  // namespace Battle

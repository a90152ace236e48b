#include "Classes/Battle/Common/Damage/DamageController.h"

namespace Battle {

DamageController*DamageController::createInstance() {
    return {};
}

DamageController::~DamageController() = default;

void DamageController::registerStateDelegates(BattleManager*) {}

bool DamageController::isFeverState() const {
    return {};
}

void DamageController::resetTapInfo() {}

void DamageController::deletePartyAttackInfoList() {}

bool DamageController::existsEnemyDeadBody() const {
    return {};
}

bool DamageController::isTeamRotateSendMessageForTotalWar() {
    return {};
}

}  // namespace Battle

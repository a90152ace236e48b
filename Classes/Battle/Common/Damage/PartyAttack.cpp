#include "Classes/Battle/Common/Damage/DamageController.h"

namespace Battle {

void DamageController::beginPartyAttack() {}

void DamageController::onPartyAttack(Message*) {}

void DamageController::addCrashSkillInvoker(UnitNode*, int) {}

std::vector<DamageController::CrashSkillUserInfo> DamageController::sortCrashSkillInvoker(
    std::vector<CrashSkillUserInfo> invokers) {
    return {};
}

UnitNode* DamageController::getNextAttacker(std::vector<UnitNode*>& attacked) {
    return {};
}

std::vector<UnitNode*> DamageController::getNormalAttackAttackerList() {
    return {};
}

DamageController::DefenseMap DamageController::createEnemyDefenseMap() {
    return {};
}

long long DamageController::getDefaultUnitToEnemyDamage(UnitNode*, EnemyNode*, long long, float,
                                                        DefenseMap&) {
    return {};
}

void DamageController::checkAttackBoosterDamage(long long&) {}

DamageController::DamageList DamageController::getPlayerAttackDamage(UnitNode*, HitFunction, int) {
    return {};
}

std::vector<EnemyNode*> DamageController::selectEnemyTarget(std::string) {
    return {};
}

void DamageController::attackTargetEnemyAllSelect(UnitNode*) {}

long long DamageController::getPlayerAttackTotalDamage(long long, int, EnemyNode*) {
    return {};
}

}  // namespace Battle

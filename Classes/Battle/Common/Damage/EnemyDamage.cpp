#include "Classes/Battle/Common/Damage/DamageController.h"

namespace Battle {

void DamageController::onEnemyAttack(Message*) {}

DamageController::DamageList DamageController::getNormalAttackToParty(EnemyNode*, std::string, int, long long) {
    return {};
}

DamageController::DamageList DamageController::getSkillNormalAttackToParty(EnemyNode*, std::string, int, long long, bool) {
    return {};
}

void DamageController::AddSkillDamageToParty(DamageList&, bool, bool, bool, std::string, bool) {}

void DamageController::invokeEnemySkill(EnemyNode*) {}

void DamageController::entrySimpleEnemyAttackEffect(DamageList&, std::string) {}

void DamageController::entrySimplePartyAttackEffect(DamageList&, std::string) {}

void DamageController::sendEffectDamageInfo(DamageList, int) {}

void DamageController::sendEffectDamageInfoLists(std::vector<DamageList> lists, int) {}

void DamageController::addEnemyReflectTarget(CharacterNode*, DamageInfo) {}

void DamageController::invokeEnemyReflectAttack() {}

void DamageController::onEnemyReflectAttack() {}

void DamageController::invokeEnemyCounter() {}

void DamageController::addEnemyCounterTarget(CharacterNode*, CharacterNode*) {}

void DamageController::onEnemyCounter() {}

void DamageController::invokeUnitCounter() {}

void DamageController::addUnitCounterTarget(CharacterNode*, CharacterNode*) {}

void DamageController::addPlayerCounterDamage(DamageList) {}

}  // namespace Battle

#include "Classes/Battle/Common/Damage/DamageController.h"

namespace Battle {

long long DamageController::getBarrieredDamage(CharacterNode*, long long, CharacterNode*) {
    return {};
}

long long DamageController::getAbsoluteBarrieredDamage(CharacterNode*, long long, CharacterNode*) {
    return {};
}

DamageController::DamageList DamageController::doMinusTargetDefense(CharacterNode*, std::vector<CharacterNode*> targets, DamageFunction, int) {
    return {};
}

DamageController::DamageList DamageController::doMinusZero(CharacterNode*, std::vector<CharacterNode*> targets, DamageFunction, int) {
    return {};
}

DamageController::DamageList DamageController::doAntiTarget(CharacterNode*, std::vector<CharacterNode*> targets, AntiFunction, int) {
    return {};
}

DamageController::DamageList DamageController::doAbsorbTargetDamage(CharacterNode*, std::vector<CharacterNode*> targets, DamageFunction, int, double, long long&) {
    return {};
}

DamageController::DamageList DamageController::doAbsolute(CharacterNode*, std::vector<CharacterNode*> targets, DamageFunction, int) {
    return {};
}

DamageController::DamageList DamageController::doGravityTargetHp(CharacterNode*, std::vector<CharacterNode*> targets, double) {
    return {};
}

DamageController::DamageList DamageController::doGravityTargetHpToParty(CharacterNode*, std::vector<CharacterNode*> targets, double) {
    return {};
}

long long DamageController::getEnemyAttackTotalDamage(long long, int, UnitNode*) {
    return {};
}

}  // namespace Battle

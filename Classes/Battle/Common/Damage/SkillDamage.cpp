#include "Classes/Battle/Common/Damage/DamageController.h"

namespace Battle {

void DamageController::AddSkillDamageToEnemy(DamageList&, bool, bool, bool) {}

DamageController::DamageList DamageController::getNormalAttackToEnemy(UnitNode*, std::string, int, DamageFunction) {
    return {};
}

void DamageController::calcSkillAttackDamageUpStatusRatio(CharacterNode*, DamageInfo&) {}

void DamageController::calcSkillAttackExtraDamage(CharacterNode*, DamageInfo&) {}

}  // namespace Battle

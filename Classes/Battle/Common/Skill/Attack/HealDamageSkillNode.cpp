/*
 * Bases a blow on the unit's healing power instead of its attack, and turns it off for performers
 * that would strike the party. That case is stopped at both the search and the execution;
 * otherwise the inherited execution deals the damage.
 */
#include "Classes/Battle/Common/Skill/Attack/HealDamageSkillNode.h"

#include "Classes/Battle/Common/Damage/Arithmetic.h"
#include "Classes/Battle/Common/Skill/Description/SkillCategory.h"
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameterDefine.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "libs/Quorvane/Text/Number.h"

namespace Battle {

// The empty list for a strike on the party means that there is nobody to hit, even before
// onExecuteDamageFixed gives up.
AttackSkillBaseNode::Targets HealDamageSkillNode::onSearchAttackTarget(CharacterNode* performer) {
    return strikesParty(performer) ? Targets() : findTargetList(true);
}

long long HealDamageSkillNode::onCalcSkillAttackValue(CharacterNode* performer) {
    auto* unit = dynamic_cast<UnitNode*>(performer);
    // Only units have a healing power to read, so an enemy or a null performer yields 0 rather
    // than a failed call.
    return unit ? Arithmetic::skillAttack(unit->getHeal(), real("val"), getLevelupValue()) : 0;
}

void HealDamageSkillNode::onExecuteDamageFixed(CharacterNode* performer, Targets targets,
                                               AttackFunction attack) {
    // Returning before the base call matters even with no targets, as the base step would
    // otherwise still run for the enemy.
    if (strikesParty(performer)) return;
    AttackSkillBaseNode::onExecuteDamageFixed(performer, std::move(targets), std::move(attack));
}

HealDamageSkillNode::Parameters HealDamageSkillNode::getParameters() const {
    using namespace SkillDescription;
    return parameters(SelectableParameter("target", true, {"enemy_one", "enemy_all"}),
                      SelectableParameter("color", true, SkillParameterDefine::getColorParam(false, false)),
                      FloatParameter("val", true, 0),
                      SelectableParameter("animation", false, SkillParameterDefine::getDamageSkillEffect()));
}

std::string HealDamageSkillNode::getDescription(SkillCategory category) const {
    using Encode = SkillDescriptionEncode;
    if (category == SkillCategory::Enemy) throw Encode::unsupportedEnemySkill;
    const std::string target = Encode::encodeEnemyTarget(text("target"));
    // A crash puts the healing power first and leaves the wording of "val" to encodeDamageHealVal.
    // Otherwise the number itself is shown: 1.5 reads "回復力の1.5倍ダメージ".
    if (category == SkillCategory::Crash) {
        return "自身の回復力に比例して" + target + "に" + Encode::encodeDamageHealVal(real("val")) +
               "ダメージ";
    }
    return target + "に回復力の" + Quorvane::Number::toString(real("val"), "%g") + "倍ダメージ";
}

}  // namespace Battle

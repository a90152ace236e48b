/*
 * Deals a fixed amount of damage that does not depend on the performer's attack. doMinusZero turns
 * the targets and the attack function into records, and the inherited strike receives them;
 * strikesParty tells which side the performer is up against. The description is meant for unit
 * skills.
 */
#include "Classes/Battle/Common/Skill/Attack/PenetrationFixedDamageSkillNode.h"

#include "Classes/Battle/Common/Damage/DamageController.h"
#include "Classes/Battle/Common/Skill/Description/SkillCategory.h"
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameterDefine.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "libs/Quorvane/Text/Number.h"

namespace Battle {

bool PenetrationFixedDamageSkillNode::strikesParty(CharacterNode* performer) const {
    // Whatever is not a unit counts as striking the party, and so does a null performer, because
    // the cast then gives null.
    return !dynamic_cast<UnitNode*>(performer);
}

void PenetrationFixedDamageSkillNode::onExecuteDamageFixed(CharacterNode* performer, Targets targets,
                                                           AttackFunction attack) {
    // The records are complete before strike is called. The targets and the function are moved
    // into doMinusZero and are empty or unspecified afterwards, so the colour is asked of the
    // performer alone.
    strike(performer, damageController().doMinusZero(performer, std::move(targets), std::move(attack),
                                                     findAttackColor(performer)));
}

PenetrationFixedDamageSkillNode::Parameters PenetrationFixedDamageSkillNode::getParameters() const {
    using namespace SkillDescription;
    return parameters(SelectableParameter("target", true, {"enemy_one", "enemy_all"}, true),
                      SelectableParameter("color", true, SkillParameterDefine::getColorParam(false, false)),
                      IntegerParameter("val", true, 0),
                      SelectableParameter("animation", false, SkillParameterDefine::getDamageSkillEffect()));
}

std::string PenetrationFixedDamageSkillNode::getDescription(SkillCategory category) const {
    // The category is checked before any text is built.
    SkillDescriptionEncode::allowOnly(SkillCategory::Unit, category);
    return SkillDescriptionEncode::encodeEnemyTarget(text("target")) + "に" +
           Quorvane::Number::toString(whole("val")) + "ダメージ";
}

}  // namespace Battle

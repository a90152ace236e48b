/*
 * Takes the power of a blow from "val" instead of from the performer's attack, and words it for
 * players. Only the strength and the colour differ from the inherited blow; searching for targets
 * and dealing the damage stay with AttackSkillBaseNode.
 */
#include "Classes/Battle/Common/Skill/Attack/FixedDamageSkillNode.h"

#include "Classes/Battle/Common/Damage/Arithmetic.h"
#include "Classes/Battle/Common/Skill/Description/SkillCategory.h"
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameterDefine.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"
#include "libs/Quorvane/Text/Number.h"

namespace Battle {

// The performer is ignored, so it may be null. The level-up is applied to "val" first and the
// floor of 1 afterwards, so a result of 0 still strikes with a power of 1. Going through double
// keeps whole numbers exact up to 2^53.
long long FixedDamageSkillNode::onCalcSkillAttackValue(CharacterNode*) {
    return std::max(1LL, Arithmetic::levelUp(static_cast<double>(bigWhole("val")), getLevelupValue()));
}

FixedDamageSkillNode::Parameters FixedDamageSkillNode::getParameters() const {
    using namespace SkillDescription;
    return parameters(SelectableParameter("target", true, {"enemy_one", "enemy_all"}),
                      SelectableParameter("color", true, SkillParameterDefine::getColorParam(false, false)),
                      IntegerParameter("val", true, 0),
                      SelectableParameter("animation", false, SkillParameterDefine::getDamageSkillEffect()));
}

std::string FixedDamageSkillNode::getDescription(SkillCategory category) const {
    using Encode = SkillDescriptionEncode;
    if (category == SkillCategory::Enemy) throw Encode::unsupportedEnemySkill;
    const std::string target = Encode::encodeEnemyTarget(text("target"));
    if (category == SkillCategory::Crash) {
        // The crash wording leaves out the colour, which the other one names.
        return target + "に固定威力" + Encode::encodeDamageFixVal(whole("val")) + "ダメージ";
    }
    return target + "に威力" + Quorvane::Number::toString(whole("val")) + "の" +
           Encode::encodeUnitAttribute(text("color")) + "攻撃";
}

}  // namespace Battle

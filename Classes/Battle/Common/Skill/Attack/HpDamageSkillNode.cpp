/*
 * Bases a blow on the performer's maximum hit points instead of its attack, and words it to match.
 * The strength is the only step replaced; AttackSkillBaseNode still finds the targets and deals
 * the damage.
 */
#include "Classes/Battle/Common/Skill/Attack/HpDamageSkillNode.h"

#include "Classes/Battle/Common/Damage/Arithmetic.h"
#include "Classes/Battle/Common/Skill/Description/SkillCategory.h"
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameterDefine.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"
#include "Classes/Battle/Common/Unit/CharacterNode.h"
#include "libs/Quorvane/Text/Number.h"

namespace Battle {

// Uses the maximum, not what is left, so a wounded performer strikes as hard as a healthy one. A
// null performer counts as having 0 hit points.
long long HpDamageSkillNode::onCalcSkillAttackValue(CharacterNode* performer) {
    return Arithmetic::skillAttack(performer ? performer->getMaxHp() : 0, real("val"), getLevelupValue());
}

HpDamageSkillNode::Parameters HpDamageSkillNode::getParameters() const {
    using namespace SkillDescription;
    return parameters(SelectableParameter("target", true, {"enemy_one", "enemy_all"}, true),
                      SelectableParameter("color", true, SkillParameterDefine::getColorParam(false, false)),
                      FloatParameter("val", true, 0),
                      SelectableParameter("animation", false, SkillParameterDefine::getDamageSkillEffect()));
}

std::string HpDamageSkillNode::getDescription(SkillCategory category) const {
    using Encode = SkillDescriptionEncode;
    if (category == SkillCategory::Enemy) throw Encode::unsupportedEnemySkill;
    const std::string target = Encode::encodeEnemyTarget(text("target"));
    // A crash names the maximum hit points before the target, and encodeDamageHpVal words the
    // factor. Otherwise a "val" of 0.5 reads "自身のHP最大値の0.5倍ダメージ".
    if (category == SkillCategory::Crash) {
        return "自身のHPの最大値に比例して " + target + "に" + Encode::encodeDamageHpVal(real("val")) +
               "ダメージ";
    }
    return target + "に自身のHP最大値の" + Quorvane::Number::toString(real("val"), "%g") + "倍ダメージ";
}

}  // namespace Battle

/*
 * Declares the parameters of a blow that multiplies the performer's attack, and words its
 * description. The blow itself is inherited from AttackSkillBaseNode, which reads the same
 * "target", "color" and "val", so a key renamed here alone would no longer reach it.
 */
#include "Classes/Battle/Common/Skill/Attack/AttributeDamageSkillNode.h"

#include "Classes/Battle/Common/Skill/Description/SkillCategory.h"
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameterDefine.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"
#include "libs/Quorvane/Text/Number.h"

namespace Battle {

AttributeDamageSkillNode::Parameters AttributeDamageSkillNode::getParameters() const {
    using namespace SkillDescription;
    return parameters(SelectableParameter("target", true, {"enemy_one", "enemy_all"}, true),
                      SelectableParameter("color", true, SkillParameterDefine::getColorParam(false, false)),
                      FloatParameter("val", true, 0),
                      SelectableParameter("animation", false, SkillParameterDefine::getDamageSkillEffect()));
}

std::string AttributeDamageSkillNode::getDescription(SkillCategory category) const {
    using Encode = SkillDescriptionEncode;
    // Enemies have no wording here, so this leaves by exception before "target" is read.
    if (category == SkillCategory::Enemy) throw Encode::unsupportedEnemySkill;
    const std::string target = Encode::encodeEnemyTarget(text("target"));
    if (category == SkillCategory::Crash) {
        return target + "に" + Encode::encodeAttributeDamage(real("val")) + "ダメージ";
    }
    // A "val" of 1.5 reads "攻撃力の1.5倍ダメージ"; "%g" drops trailing zeros, so 2.0 reads "2倍".
    return target + "に攻撃力の" + Quorvane::Number::toString(real("val"), "%g") + "倍ダメージ";
}

}  // namespace Battle

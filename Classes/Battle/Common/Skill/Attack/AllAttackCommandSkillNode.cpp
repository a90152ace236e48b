/*
 * Puts a status on the targets that lets them join in the normal attacks, with "val" as the share
 * of their strength. invoke finds the targets, gives them the status with its turns and the scaled
 * share, and then sends the message for the whole list. The description is made from the same
 * parameters, but without the performer's factor.
 */
#include "Classes/Battle/Common/Skill/Attack/AllAttackCommandSkillNode.h"

#include "Classes/Battle/Common/Skill/Description/SkillCategory.h"
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameterDefine.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"
#include "Classes/Battle/Common/Unit/CharacterNode.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/framework/Battle/Model/Model.h"

namespace Battle {

void AllAttackCommandSkillNode::invoke(CharacterNode* performer) {
    const std::string target = text("target");
    // For the performer itself and its neighbours the factor stays 1, whatever its buff value.
    const bool isForItself = target == "myself" || target == "unit_left" || target == "unit_right";
    // 1 without a value of its own
    const float rate = performer && !isForItself ? performer->getBuffOffValue("attack_command") : 1;
    const auto targets = TargetingStrategy::findSkillTargets(performer, target, false, false, false);
    for (NodeBase* holder : targets) {
        giveStatus(performer, holder, [&](Model& status) {
            status.SetValue("effect", getEffectName());
            status.SetValue("turn", whole("turn"));
            // With a "val" of 0.5 and a factor of 1.2 the status carries 0.6. The factor is taken
            // once at the start, so it is the same for all targets and does not change while the
            // status lasts.
            status.SetValue("val", real("val") * rate);
        });
    }
    sendEnhanceEffectMessage(performer, targets);
}

AllAttackCommandSkillNode::Parameters AllAttackCommandSkillNode::getParameters() const {
    using namespace SkillDescription;
    return parameters(
        SelectableParameter("target", true, SkillParameterDefine::getUnitTargetParam(), true),
        IntegerParameter("turn", true, -1), FloatParameter("val", true, 0),
        SelectableParameter("animation", true, {"unit_all_attack_command04", "unit_all_attack_command05"}));
}

std::string AllAttackCommandSkillNode::getDescription(SkillCategory category) const {
    using Encode = SkillDescriptionEncode;
    const std::string target = text("target");
    // Crash skills are refused outright. Enemy skills are refused only with the targets "enemy"
    // and "myself".
    if (category == SkillCategory::Crash) throw Encode::unsupportedCrashSkill;
    if (category == SkillCategory::Enemy) {
        Encode::rejectTarget(target, "enemy", Encode::encodeEnemySkill);
        Encode::rejectTarget(target, "myself", Encode::encodeEnemySkill);
    }
    // Shows the plain share: 0.5 reads as 50%, even where invoke raises it.
    return Encode::encodeTurn(whole("turn"), true) + Encode::encodeCommonTargetDescription(target) +
           "が攻撃力" + Quorvane::Number::toString(real("val") * 100, "%g") + "%で通常攻撃に参加";
}

}  // namespace Battle

/*
 * Puts a status on each target found, whose "val" is the number of seconds in "count", and then
 * reports the same targets for the effect display. Where no target is given, the skill and its
 * description both fall back to "unit_all".
 */
#include "Classes/Battle/Common/Skill/Board/TapTimeLimitSkillNode.h"

#include "Classes/Battle/Common/Skill/Description/SkillCategory.h"
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameterDefine.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"
#include "Classes/Battle/Common/Unit/CharacterNode.h"
#include "libs/framework/Battle/Model/Model.h"

namespace Battle {

void TapTimeLimitSkillNode::invoke(CharacterNode* performer) {
    const auto targets = findTargets(performer, "unit_all");
    for (NodeBase* target : targets) {
        giveStatus(performer, target, [this](Model& status) { status.SetValue("val", real("count")); });
    }
    sendEnhanceEffectMessage(performer, targets);
}

TapTimeLimitSkillNode::Parameters TapTimeLimitSkillNode::getParameters() const {
    using namespace SkillDescription;
    using Define = SkillParameterDefine;
    // "myself" is taken out of the unit targets that can be chosen.
    return parameters(
        SelectableParameter("target", true, Define::without(Define::getUnitTargetParam(), {"myself"}), true),
        IntegerParameter("turn", true, -1), IntegerParameter("count", true, 0),
        SelectableParameter("animation", true, {"enemy_time_limit"}));
}

std::string TapTimeLimitSkillNode::getDescription(SkillCategory category) const {
    using Encode = SkillDescriptionEncode;
    Encode::allowOnly(SkillCategory::Enemy, category);
    // A turn of -1 adds no words here and 0 throws. With turn 3 and count 5 the phrase begins with
    // "3ターン" and ends with "タップ時間制限5秒".
    return Encode::encodeTurn(whole("turn"), false) + Encode::encodeUnitTarget(text("target", "unit_all")) +
           "ユニットのタップ時間制限" + std::to_string(whole("count")) + "秒";
}

}  // namespace Battle

/*
 * Gives the aimed targets a barrier status whose points come from "val", together with a set of
 * flags, and then sends two messages about it. The points are clamped once and feed three fields
 * of the status, which therefore start out in step. The description is for unit skills and shows
 * "val" as it was set.
 */
#include "Classes/Battle/Common/Skill/Enchant/DamageBarrierSkillNode.h"

#include "Classes/Battle/Common/Damage/Arithmetic.h"
#include "Classes/Battle/Common/Skill/Description/SkillCategory.h"
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameterDefine.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Unit/CharacterNode.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/framework/Battle/Model/Model.h"

namespace Battle {

void DamageBarrierSkillNode::invoke(CharacterNode* performer) {
    // A negative setting counts as 0, so -50 makes a barrier with 0 points.
    const float points = std::max(0.0f, real("val"));
    const Nodes targets = aim(text("target"));
    give(targets, [&](Model& status) {
        status.SetValue("val", points);
        // The count is the whole part of the points: 150.5 is stored as 150 here, while "val" and
        // "default_max_hp" keep the half.
        status.SetValue("count", Arithmetic::truncate<int>(points));
        status.SetValue("default_max_hp", points);
        // Each flag has the same name as a setting and as a status key, so renaming one means
        // changing both sides.
        for (const char* flag : {"resurrection", "alwaysActivation", "floorStart",
                                 "barrierResurrectionEnabled", "battleStart"}) {
            status.SetValue(flag, whole(flag));
        }
    });
    // This message speaks of the targets alone; the one after it also names the performer.
    sendEffectMessage(MessageType::DamageBarrier, targets);
    sendEnhanceEffectMessage(performer, targets);
}

DamageBarrierSkillNode::Parameters DamageBarrierSkillNode::getParameters() const {
    using namespace SkillDescription;
    return parameters(SelectableParameter("target", true, SkillParameterDefine::getUnitTargetParam(), true),
                      IntegerParameter("turn", true, -1), FloatParameter("val", true, 0),
                      SelectableParameter("resurrection", false, {"0", "1"}),
                      SelectableParameter("alwaysActivation", false, {"0", "1"}),
                      SelectableParameter("animation", false, {"activate_shield"}));
}

std::string DamageBarrierSkillNode::getDescription(SkillCategory category) const {
    using Encode = SkillDescriptionEncode;
    Encode::allowOnly(SkillCategory::Unit, category);
    // "%g" drops trailing zeros, so 500 is shown as 500, but it keeps six significant digits, and
    // 1234567 would turn into 1.23457e+06.
    return Encode::encodeCommonTargetDescription(text("target")) + "にバリア" +
           Quorvane::Number::toString(real("val"), "%g") + "展開";
}

}  // namespace Battle

#include "Classes/Battle/Common/Skill/Gauge/SkillPointBoostSkill.h"

#include "Classes/Battle/Common/Skill/Description/SkillCategory.h"
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameterDefine.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"
#include "Classes/Battle/Common/Unit/CharacterNode.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/framework/Battle/Model/Model.h"

namespace Battle {

void SkillPointBoostSkill::invoke(CharacterNode* performer) {
    const int count = std::max(whole("count"), -1);
    if (count == 0) return;
    const Nodes targets = aim(text("target"));
    give(targets, [&](Model& status) {
        status.SetValue("count", count);
        status.SetValue("turn", -1);
    });
    sendEnhanceEffectMessage(performer, targets);
}

SkillPointBoostSkill::Parameters SkillPointBoostSkill::getParameters() const {
    using namespace SkillDescription;
    return parameters(SelectableParameter("target", true, SkillParameterDefine::getUnitTargetParam(), true),
                      IntegerParameter("count", true, 1));
}

std::string SkillPointBoostSkill::getDescription(SkillCategory category) const {
    using Encode = SkillDescriptionEncode;
    Encode::allowOnly(SkillCategory::Unit, category);
    return Encode::encodeCommonTargetDescription(text("target")) + "のスキルターン" +
           Quorvane::Number::toString(whole("count")) + "短縮";
}

}  // namespace Battle

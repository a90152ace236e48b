#include "Classes/Battle/Common/Skill/Gauge/ChangeFeverUiSkillNode.h"

#include "Classes/Battle/Common/Skill/Description/SkillCategory.h"
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameterDefine.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"
#include "Classes/Battle/Common/Unit/CharacterNode.h"
#include "libs/framework/Battle/Model/Model.h"

namespace Battle {

void ChangeFeverUiSkillNode::invoke(CharacterNode* performer) {
    giveStatus(performer, performer, [this](Model& status) {
        status.SetValue("effect", getEffectName());
        status.SetValue("option", text("type"));
    });
}

ChangeFeverUiSkillNode::Parameters ChangeFeverUiSkillNode::getParameters() const {
    using namespace SkillDescription;
    return parameters(SelectableParameter("type", true, {"normal", "nirra"}, true));
}

std::string ChangeFeverUiSkillNode::getDescription(SkillCategory category) const {
    using Encode = SkillDescriptionEncode;
    throw category == SkillCategory::Unit ? Encode::unsupportedUnitSkill
    : category == SkillCategory::Enemy    ? Encode::unsupportedEnemySkill
                                          : Encode::unsupportedCrashSkill;
}

}  // namespace Battle

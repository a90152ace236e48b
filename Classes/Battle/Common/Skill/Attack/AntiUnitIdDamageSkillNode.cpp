/*
 * Makes the blow stronger against characters picked by id. isKillerTarget accepts a match of
 * either the unit's own id or its base id, and the base class does the rest of the blow.
 */
#include "Classes/Battle/Common/Skill/Attack/AntiUnitIdDamageSkillNode.h"

#include "Classes/Battle/Common/Skill/Description/SkillCategory.h"
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameterDefine.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"
#include "Classes/Battle/Common/Unit/CharacterNode.h"

namespace Battle {

bool AntiUnitIdDamageSkillNode::isKillerTarget(CharacterNode* target) {
    const int id = getTargetUnitId(), baseId = getTargetBaseId();  // 0: not given
    // The tests against 0 keep an id that wasn't given from matching a character whose id is 0.
    // With unit id 0 and base id 50, whoever has base id 50 matches. The target must not be null.
    return (id != 0 && id == target->getUnitId()) || (baseId != 0 && baseId == target->getBaseUnitId());
}

AntiUnitIdDamageSkillNode::Parameters AntiUnitIdDamageSkillNode::getParameters() const {
    using namespace SkillDescription;
    return parameters(
        SelectableParameter(
            "target", true,
            SkillParameterDefine::without(SkillParameterDefine::getUnitTargetParam(), {"myself"}), true),
        IntegerParameter("target_unit_id", false, 0), IntegerParameter("target_base_id", false, 0),
        FloatParameter("val1", true, 0), FloatParameter("val2", true, 0),
        SelectableParameter("animation", false, SkillParameterDefine::getDamageSkillEffect()));
}

std::string AntiUnitIdDamageSkillNode::getDescription(SkillCategory category) const {
    SkillDescriptionEncode::allowOnly(SkillCategory::Enemy, category);
    return "";
}

}  // namespace Battle

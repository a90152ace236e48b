/*
 * Makes the blow stronger against characters whose type equals the one given by "type". Schema and
 * phrase come from the base's shared helpers, fed with the type's key and encoders.
 */
#include "Classes/Battle/Common/Skill/Attack/AntiUnitTypeDamageSkillNode.h"

#include "Classes/Battle/Common/Skill/Description/SkillCategory.h"
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameterDefine.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"
#include "Classes/Battle/Common/Unit/CharacterNode.h"

namespace Battle {

bool AntiUnitTypeDamageSkillNode::isKillerTarget(CharacterNode* target) {
    // One exact comparison, as a character answers with a single type here. The target must not be
    // null.
    return text("type") == target->getType();
}

AntiUnitTypeDamageSkillNode::Parameters AntiUnitTypeDamageSkillNode::getParameters() const {
    return killerParameters("type", SkillParameterDefine::getTypeParam());
}

std::string AntiUnitTypeDamageSkillNode::getDescription(SkillCategory category) const {
    return describeKiller(category, "type", SkillDescriptionEncode::encodeUnitType,
                          SkillDescriptionEncode::encodeDamageAntiUnitTypeVal);
}

}  // namespace Battle

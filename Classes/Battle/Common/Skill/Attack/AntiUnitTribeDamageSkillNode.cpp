/*
 * Makes the blow stronger against characters of the tribe given by "tribe". Only the test is done
 * here; schema and phrase come from the base's shared helpers, fed with the tribe's key and
 * encoders.
 */
#include "Classes/Battle/Common/Skill/Attack/AntiUnitTribeDamageSkillNode.h"

#include "Classes/Battle/Common/Skill/Description/SkillCategory.h"
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameterDefine.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"
#include "Classes/Battle/Common/Unit/CharacterNode.h"

namespace Battle {

bool AntiUnitTribeDamageSkillNode::isKillerTarget(CharacterNode* target) {
    const std::string tribe = text("tribe");
    // Main and sub tribe count alike, and matching both brings no further bonus. The target must
    // not be null.
    return tribe == target->getTribeMainId() || tribe == target->getTribeSubId();
}

AntiUnitTribeDamageSkillNode::Parameters AntiUnitTribeDamageSkillNode::getParameters() const {
    return killerParameters("tribe", SkillParameterDefine::getTribeParam());
}

std::string AntiUnitTribeDamageSkillNode::getDescription(SkillCategory category) const {
    return describeKiller(category, "tribe", SkillDescriptionEncode::encodeUnitTribe,
                          SkillDescriptionEncode::encodeDamageAntiTribeVal);
}

}  // namespace Battle

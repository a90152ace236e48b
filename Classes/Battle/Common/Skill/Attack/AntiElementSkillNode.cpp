/*
 * Makes the blow stronger against targets of the colour given by "color". As that key names the
 * target's colour here, the blow itself takes the performer's, through the class's own
 * findAttackColor.
 */
#include "Classes/Battle/Common/Skill/Attack/AntiElementSkillNode.h"

#include "Classes/Battle/Common/Skill/Description/SkillCategory.h"
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameterDefine.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"
#include "Classes/Battle/Common/Unit/CharacterNode.h"

namespace Battle {

bool AntiElementSkillNode::isKillerTarget(CharacterNode* target) {
    // Both sides are compared as colour numbers; colorOf gives 0 for a null target.
    return findAttribute() == colorOf(target);
}

AntiElementSkillNode::Parameters AntiElementSkillNode::getParameters() const {
    return killerParameters("color", SkillParameterDefine::getColorParam(false, false));
}

std::string AntiElementSkillNode::getDescription(SkillCategory category) const {
    // The shared phrase reads the same "color" key as the schema above, so the two have to change
    // together.
    return describeKiller(category, "color", SkillDescriptionEncode::encodeUnitAttribute,
                          SkillDescriptionEncode::encodeDamageAntiElementVal);
}

}  // namespace Battle

/*
 * Plays an animation by posting a message, without touching any character. invoke wraps the
 * animation's id in a DamageInfo, since the message takes its animations as a list of those. The
 * "animation" parameter is declared in getParameters, and the description is empty, so the effect
 * adds no words to a skill's text.
 */
#include "Classes/Battle/Common/Skill/Stage/PlayAnimationSkillNode.h"

#include "Classes/Battle/Common/Damage/DamageInfo.h"
#include "Classes/Battle/Common/Skill/Description/SkillCategory.h"
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameterDefine.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"
#include "Classes/Battle/Common/Status/StatusMessage.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "libs/framework/Battle/DefaultManager.h"
#include "libs/framework/Battle/Message.h"

namespace Battle {

void PlayAnimationSkillNode::invoke(CharacterNode*) {
    DamageInfo record;
    record.animationId = getAnimationId("");
    auto* message = new Message(MessageType::PlayAnimation);
    // A list of one, with nothing but the animation set by this code; the performer isn't used.
    message->SetValue(MessageParameter::DamageInfos, std::vector<DamageInfo>{record});
    GetManager()->PostMessage(message);
}

PlayAnimationSkillNode::Parameters PlayAnimationSkillNode::getParameters() const {
    using namespace SkillDescription;
    return parameters(StringParameter("animation", true));
}

std::string PlayAnimationSkillNode::getDescription(SkillCategory) const {
    return "";
}

}  // namespace Battle

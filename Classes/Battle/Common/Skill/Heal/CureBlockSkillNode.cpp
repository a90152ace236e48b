#include "Classes/Battle/Common/Skill/Heal/CureBlockSkillNode.h"

#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "libs/framework/Battle/Message.h"

namespace Battle {

void CureBlockSkillNode::invoke(CharacterNode*) {
    auto* message = new Message(MessageType::CureBlock);
    message->SetValue("cure_count", whole("val"));
    message->SetValue("target", text("target"));
    message->SetValue(MessageParameter::Animation, getAnimationId(""));
    publishMessage(message);
}

}  // namespace Battle

/*
 * Announces a scene of the story by publishing one message with the performer and the scene's two
 * ids.
 */
#include "Classes/Battle/Common/Skill/Script/StorySkillNode.h"

#include "Classes/Battle/Common/Status/StatusMessage.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "libs/framework/Battle/Message.h"

namespace Battle {

void StorySkillNode::invoke(CharacterNode* performer) {
    auto* message = new Message(MessageType::Story);
    message->SetValue(MessageParameter::Invoker, performer);
    // The parameter is called "group_id" but travels as "story_group_id"; "story_id" keeps its
    // name.
    message->SetValue("story_group_id", whole("group_id"));
    message->SetValue("story_id", whole("story_id"));
    publishMessage(message);
}

}  // namespace Battle

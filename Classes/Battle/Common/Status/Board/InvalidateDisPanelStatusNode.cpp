/*
 * Passes on the base class's answer about the condition, and posts a message with the colour and
 * the new state only when that answer differs from the last. Repeated checks with the same answer
 * therefore stay silent.
 */
#include "Classes/Battle/Common/Status/Board/InvalidateDisPanelStatusNode.h"

#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "libs/framework/Battle/DefaultManager.h"
#include "libs/framework/Battle/Message.h"

namespace Battle {

bool InvalidateDisPanelStatusNode::checkConditionActive() {
    const bool active = StatusNodeBase::checkConditionActive();
    if (active != reportedActive && GetManager()) {
        auto* message = new Message(MessageType::InvalidateDisPanel);
        message->SetValue("target_attribute", getTargetType());
        message->SetValue("is_active", active);
        GetManager()->PostMessage(message);
    }
    reportedActive = active;
    return active;
}

}  // namespace Battle

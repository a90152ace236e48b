/*
 * Frees sealed panels of one colour or of five kinds at once. Targets first receive a status for
 * each colour, then the effect is announced once, and finally one message per colour goes out
 * through the manager with its attribute.
 */
#include "Classes/Battle/Common/Skill/Enchant/InvalidateDisPanelSkillNode.h"

#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "Classes/Battle/Common/Unit/CharacterNode.h"
#include "Classes/Battle/Puzzle/Block/BlockUtility.h"
#include "libs/framework/Battle/DefaultManager.h"
#include "libs/framework/Battle/Message.h"
#include "libs/framework/Battle/Model/Model.h"

namespace Battle {

void InvalidateDisPanelSkillNode::invoke(CharacterNode* performer) {
    std::vector<std::string> colors = {text("block_type")};
    // The collective word is spread out here because both the status and the message hold one
    // colour; block_all thus leads to five statuses per target and five messages.
    if (colors[0] == "block_all")
        colors = {"block_red", "block_green", "block_blue", "block_yellow", "block_heart"};
    const Nodes targets = aim(text("target"));
    for (const std::string& color : colors) {
        give(targets, [&](Model& status) { status.SetValue("block_type", color); });
    }
    sendEnhanceEffectMessage(performer, targets);
    // Does not depend on the targets: the messages are posted even if none were found.
    for (const std::string& color : colors) {
        auto* message = new Message(MessageType::InvalidateDisPanel);
        message->SetValue("target_attribute", BlockUtility::getBlockAttribute(color));
        message->SetValue("is_active", true);
        GetManager()->PostMessage(message);
    }
}

}  // namespace Battle

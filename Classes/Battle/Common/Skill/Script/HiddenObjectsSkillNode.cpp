/*
 * Puts a status on the party that names the part of the screen concerned, then tells the display
 * that something changed. The message itself carries no data, so the choice of part is found only
 * in the status.
 */
#include "Classes/Battle/Common/Skill/Script/HiddenObjectsSkillNode.h"

#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"
#include "Classes/Battle/Common/Status/StatusMessage.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "libs/framework/Battle/Message.h"

namespace Battle {

void HiddenObjectsSkillNode::invoke(CharacterNode* performer) {
    // The screen is the party's, whoever acts.
    giveStatus(performer, PartyNode::ofBattle(),
               [&](Model& status) { status.SetValue("target", text("target")); });
    // Sent after the status is given, so that whoever handles it can already find the status on
    // the party.
    publishMessage(new Message(MessageType::HiddenObjects));
}

HiddenObjectsSkillNode::Parameters HiddenObjectsSkillNode::getParameters() const {
    using namespace SkillDescription;
    return parameters(SelectableParameter("target", true, {"header", "enemy", "party", "disk", "tap_count"}),
                      IntegerParameter("turn", true, -1));
}

}  // namespace Battle

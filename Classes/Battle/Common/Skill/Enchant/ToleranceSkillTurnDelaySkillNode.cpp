/*
 * Gives its targets a status with the skill's "rate" and shows it with a message type of its own,
 * so the sides of performer and target don't matter for the display.
 */
#include "Classes/Battle/Common/Skill/Enchant/ToleranceSkillTurnDelaySkillNode.h"

#include "Classes/Battle/Common/Status/StatusMessage.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "libs/framework/Battle/Model/Model.h"

namespace Battle {

void ToleranceSkillTurnDelaySkillNode::invoke(CharacterNode* performer) {
    std::string target = text("target");
    // Without a target, a unit covers all units, while another performer covers itself.
    if (target.empty()) target = dynamic_cast<UnitNode*>(performer) ? "unit_all" : "myself";
    const Nodes targets = aim(target);
    give(targets, [this](Model& status) { status.SetValue("rate", real("rate")); });
    sendEffectMessage(MessageType::ToleranceSkillTurnDelay, targets);
}

}  // namespace Battle

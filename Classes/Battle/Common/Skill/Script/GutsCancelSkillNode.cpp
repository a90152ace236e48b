/*
 * Strips guts statuses from the skill's targets and then asks for the effect's animation on the
 * performer. The work is done at once in invoke; nothing is kept in the node between calls.
 * getParameters declares the words that invoke, performerMessage and getDescription read by name,
 * so a renamed key has to change in all of them.
 */
#include "Classes/Battle/Common/Skill/Script/GutsCancelSkillNode.h"

#include "Classes/Battle/Common/Skill/Description/SkillCategory.h"
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"
#include "Classes/Battle/Common/Skill/Script/PerformerMessage.h"
#include "Classes/Battle/Common/Status/GutsStatusNode.h"
#include "Classes/Battle/Common/Status/StatusMessage.h"
#include "Classes/Battle/Common/Unit/CharacterNode.h"

namespace Battle {

void GutsCancelSkillNode::invoke(CharacterNode* performer) {
    for (NodeBase* target : findTargets(performer)) {
        const auto guts = target->GetChildren<GutsStatusNode>();
        // Looks at the first guts alone, and leaves it in place unless it says that skills may
        // cancel it. The message below goes out either way, even if no target lost anything.
        if (!guts.empty() && guts[0]->isSkillCancel()) guts[0]->deleteNodeImmediately();
    }
    publishMessage(performerMessage(*this, performer, MessageType::GutsCancelled));
}

GutsCancelSkillNode::Parameters GutsCancelSkillNode::getParameters() const {
    using namespace SkillDescription;
    return parameters(SelectableParameter("target", true, {"myself", "enemy_all"}, true),
                      StringParameter("animation", true, "guts_cancel01"));
}

std::string GutsCancelSkillNode::getDescription(SkillCategory category) const {
    SkillDescriptionEncode::allowOnly(SkillCategory::Enemy, category);
    return SkillDescriptionEncode::encodeEnemyTarget(text("target")) + "のガッツを解除";
}

}  // namespace Battle

/*
 * Announces by message that panels are released, and first takes the drop-freeze statuses off the
 * board when the target is "enemy". The description exists for unit and enemy skills only.
 */
#include "Classes/Battle/Common/Skill/Board/ReleaserSkillNode.h"

#include "Classes/Battle/Common/Node/PuzzleNode.h"
#include "Classes/Battle/Common/Skill/Description/SkillCategory.h"
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Status/Drop/DropFreezeStatusNode.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "libs/framework/Battle/DefaultManager.h"
#include "libs/framework/Battle/Message.h"

namespace Battle {

void ReleaserSkillNode::invoke(CharacterNode*) {
    PuzzleNode* board = PuzzleNode::getInstance();
    // Without a board or with another target the statuses stay, but both messages below still go
    // out.
    if (board && text("target") == "enemy") {
        for (auto* status : board->GetChildren<DropFreezeStatusNode>()) status->deleteNodeImmediately();
    }
    publishMessage(new Message(MessageType::Releaser));
    // Goes through the manager rather than publishMessage, and comes after the release has been
    // announced.
    GetManager()->PostMessage(new Message(MessageType::PartyStatusChanged));
}

ReleaserSkillNode::Parameters ReleaserSkillNode::getParameters() const {
    using namespace SkillDescription;
    return parameters(SelectableParameter("target", false, {"enemy"}));
}

std::string ReleaserSkillNode::getDescription(SkillCategory category) const {
    // Throws a Text, so a caller that builds crash descriptions has to catch that type.
    if (category == SkillCategory::Crash) throw SkillDescriptionEncode::unsupportedCrashSkill;
    return category == SkillCategory::Enemy ? "盤面のプロテクト解除" : "プロテクト解除";
}

}  // namespace Battle

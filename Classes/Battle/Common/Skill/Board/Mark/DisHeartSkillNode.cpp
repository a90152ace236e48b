/*
 * Puts a status on the puzzle itself and then publishes a message with the animation. No unit is
 * looked up, which is why the parameters have no target. The description stands alone for a single
 * skill, while the target word can also be joined into the phrase of a DisPanelSkillNode group.
 */
#include "Classes/Battle/Common/Skill/Board/Mark/DisHeartSkillNode.h"

#include "Classes/Battle/Common/Node/PuzzleNode.h"
#include "Classes/Battle/Common/Skill/Description/SkillCategory.h"
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "Classes/Battle/Common/Unit/CharacterNode.h"
#include "libs/framework/Battle/Message.h"

namespace Battle {

void DisHeartSkillNode::invoke(CharacterNode* performer) {
    // The callback is empty because this skill has no values of its own to write into the status.
    giveStatus(performer, PuzzleNode::getInstance(), [](Model&) {});
    auto* message = new Message(MessageType::DisHeart);
    message->SetValue(MessageParameter::Animation, getAnimationId(""));
    publishMessage(message);
}

DisHeartSkillNode::Parameters DisHeartSkillNode::getParameters() const {
    using namespace SkillDescription;
    return parameters(IntegerParameter("turn", true, -1),
                      SelectableParameter("animation", true, {"enemy_dis_heart"}));
}

std::string DisHeartSkillNode::getDescription(SkillCategory category) const {
    SkillDescriptionEncode::allowOnly(SkillCategory::Enemy, category);
    return SkillDescriptionEncode::encodeTurn(whole("turn"), false) + "ハートパネル無効";
}

std::string DisHeartSkillNode::getEnemyTargetDescription(SkillCategory category) const {
    // Tested before allowOnly, so that unit skills get this text. The thrown value is a
    // std::string, which a handler for std::exception does not catch.
    if (category == SkillCategory::Unit) throw std::string("エラー: ユニットスキル使用するなら実装");
    SkillDescriptionEncode::allowOnly(SkillCategory::Enemy, category);
    return "ハート";
}

}  // namespace Battle

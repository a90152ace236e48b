/*
 * Puts a status with one colour on the puzzle and publishes a message with the same colour. The
 * description is cut into three parts, for turns, target and tail, so that a single skill and a
 * whole group can share them. A group takes turns and tail once from the node that describes it
 * and only the target word from each member. Each part checks the category itself, since the parts
 * are also called on their own.
 */
#include "Classes/Battle/Common/Skill/Board/Mark/DisPanelSkillNode.h"

#include "Classes/Battle/Common/Node/PuzzleNode.h"
#include "Classes/Battle/Common/Skill/Board/Mark/DisHeartSkillNode.h"
#include "Classes/Battle/Common/Skill/Description/SkillCategory.h"
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameterDefine.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "Classes/Battle/Common/Unit/CharacterNode.h"
#include "Classes/Battle/Puzzle/Block/BlockUtility.h"
#include "libs/framework/Battle/Message.h"

namespace Battle {

namespace {

// Unit skills get their own error text before the general check. It is thrown as a std::string,
// not as a std::exception.
void allowOnlyEnemies(SkillCategory category) {
    if (category == SkillCategory::Unit) throw std::string("エラー: ユニットスキル使用するなら実装");
    SkillDescriptionEncode::allowOnly(SkillCategory::Enemy, category);
}

}  // namespace

void DisPanelSkillNode::invoke(CharacterNode* performer) {
    // Turned into an int once, so that the status and the message hold the same number under
    // "attribute".
    const int color = static_cast<int>(BlockUtility::getBlockAttribute(text("target")));
    // The colour is captured by value, so the callback does not depend on this call's local
    // variables.
    giveStatus(performer, PuzzleNode::getInstance(),
               [=](Model& status) { status.SetValue("attribute", color); });
    auto* message = new Message(MessageType::DisPanel);
    message->SetValue(MessageParameter::Animation, getAnimationId(""));
    message->SetValue("attribute", color);
    publishMessage(message);
}

DisPanelSkillNode::Parameters DisPanelSkillNode::getParameters() const {
    using namespace SkillDescription;
    return parameters(
        SelectableParameter("target", true, {"block_red", "block_blue", "block_green", "block_yellow"}),
        IntegerParameter("turn", true, -1),
        SelectableParameter("animation", true,
                            {"enemy_dis_red", "enemy_dis_blue", "enemy_dis_green", "enemy_dis_yellow"}));
}

std::string DisPanelSkillNode::getDescription(SkillCategory category) const {
    return getEnemyTurnDescription(category) + getEnemyTargetDescription(category) +
           getEnemyTailDescription(category);
}

std::string DisPanelSkillNode::getEnemyTurnDescription(SkillCategory category) const {
    allowOnlyEnemies(category);
    return SkillDescriptionEncode::encodeTurn(whole("turn"), false);
}

std::string DisPanelSkillNode::getEnemyTargetDescription(SkillCategory category) const {
    allowOnlyEnemies(category);
    return SkillDescriptionEncode::encodeBlockColor(text("target"), "");
}

// The category is needed for the check alone; the text is the same for every colour.
std::string DisPanelSkillNode::getEnemyTailDescription(SkillCategory category) const {
    allowOnlyEnemies(category);
    return "パネル無効";
}

// Red, blue and hearts give: turns, red word, symbol, blue word, symbol, "ハート", "パネル無効". The turns
// are those of this node, and the turns of the other members are not read.
std::string DisPanelSkillNode::describeGroup(const std::vector<SkillFactorNode*>& group,
                                             SkillCategory category) const {
    std::string targets;
    for (SkillFactorNode* effect : group) {
        std::string target;
        // Subclasses such as DisBombSkillNode pass this cast too. DisHeartSkillNode is no
        // subclass, so it needs the second cast.
        if (auto* panels = dynamic_cast<DisPanelSkillNode*>(effect)) {
            target = panels->getEnemyTargetDescription(category);
        } else if (auto* hearts = dynamic_cast<DisHeartSkillNode*>(effect)) {
            target = hearts->getEnemyTargetDescription(category);
        }
        // The symbol is added only once there is some text, so the phrase cannot start with it.
        if (!targets.empty()) targets += SkillDescriptionEncode::connectSymbol;
        targets += target;
    }
    return getEnemyTurnDescription(category) + targets + getEnemyTailDescription(category);
}

}  // namespace Battle

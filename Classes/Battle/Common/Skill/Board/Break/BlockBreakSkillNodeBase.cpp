/*
 * Holds the exchange with the board that the effects scaled by broken panels share. invoke() reads
 * which panels are meant and askBoard() posts the question together with the node; a subclass acts
 * on the count it gets back and reports through publishMessage(). Both messages describe the
 * panels from the same stored fields, so those must not change in between.
 */
#include "Classes/Battle/Common/Skill/Board/Break/BlockBreakSkillNodeBase.h"

#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "libs/framework/Battle/Message.h"

#include <algorithm>

namespace Battle {

// One hook for all nodes of this family. It is empty until someone sets it, so it is tested before
// the call.
std::function<void(Message*)> BlockBreakSkillNodeBase::display;

void BlockBreakSkillNodeBase::readBlocks() {
    ignoreList = getSerialSkillParams("ignore");
    // Added whatever the skill says, so "durable" is on every ignore list.
    ignoreList.emplace_back("durable");
    typeList = getSerialSkillParams("block");
    // Either word stands for the whole choice, so the first one found replaces the list.
    const auto all = std::find_if(typeList.begin(), typeList.end(), [](const std::string& word) {
        return word == "block_all" || word == "block_nothing";
    });
    if (all != typeList.end()) typeList = {std::string(*all)};
    blockColor = text("block_color");
    blockStatus = text("block_status", "normal");
}

void BlockBreakSkillNodeBase::describeBlocks(Message& message) const {
    message.SetValue("type_list", typeList);
    message.SetValue("ignore_list", ignoreList);
    message.SetValue("block_color", blockColor);
    message.SetValue("block_status", blockStatus);
}

// A null performer counts as not of the enemy.
bool BlockBreakSkillNodeBase::isOfEnemy(const CharacterNode* performer) {
    return dynamic_cast<const EnemyNode*>(performer);
}

void BlockBreakSkillNodeBase::invoke(CharacterNode* newPerformer) {
    readBlocks();
    askBoard(newPerformer, MessageType::BlockBreak);
}

void BlockBreakSkillNodeBase::askBoard(CharacterNode* newPerformer, int messageType) {
    performer = newPerformer;
    auto* message = new Message(messageType);
    message->SetValue("skill", this);
    message->SetValue(MessageParameter::Invoker, performer);
    describeBlocks(*message);
    message->SetValue("count", whole("count"));
    message->SetValue("invoke_crash", !isOfEnemy(performer));
    BattleManager::getInstance()->PostMessage(message);
}

// Needs performer from askBoard() and breakCount from onBlockBreak(). The message is still used
// after the display has run, so the display must not delete it.
void BlockBreakSkillNodeBase::publishMessage(Message* message) {
    message->SetValue(MessageParameter::Invoker, performer);
    message->SetValue("count", breakCount);
    describeBlocks(*message);
    message->SetValue("invoke_crash", !isOfEnemy(performer));
    message->SetValue("invoke_unit", !isOfEnemy(performer));
    if (display) display(message);
    SkillFactorNode::publishMessage(message);
}

// With "block_status" set, the kinds must come out empty, or a string is thrown; the caller's
// phrase is then used instead.
std::string BlockBreakSkillNodeBase::describeBrokenPanels(const char* protectedPanels) const {
    const std::string kinds =
        SkillDescriptionEncode::encodeBlockTypeList(text("block_color"), getSerialSkillParams("block"));
    if (!has("block_status")) return kinds + "パネル";
    if (!kinds.empty()) {
        throw std::string("エラー: パネル状態が設定されている場合、パネルの種類は\"block_nothing\"を利用");
    }
    return protectedPanels;
}

}  // namespace Battle

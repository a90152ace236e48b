#include "Classes/Battle/Common/Record/MessageLogManager.h"

#include "Classes/Battle/Common/Enemy/AreaNode.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Record/MessageLogModel.h"
#include "Classes/Battle/Common/Record/MessageLogNode.h"
#include "libs/framework/Battle/Director.h"

#include <algorithm>
#include <memory>

namespace Battle {
namespace {

std::unique_ptr<MessageLogManager> instance;
enum MessageLogType { Spoken, System };

AreaNode* area() {
    BattleNode* battle = BattleNode::getInstance();
    return battle ? battle->getAreaNode() : nullptr;
}

}  // namespace

MessageLogManager* MessageLogManager::getInstance() {
    if (!instance) instance.reset(new MessageLogManager);
    return instance.get();
}

void MessageLogManager::destroy() {
    instance.reset();
}

void MessageLogManager::addMessageLog(const std::string& text) {
    add(text, System, "");
}

void MessageLogManager::addSerifLog(const std::string& line, const std::string& speaker) {
    add(line, Spoken, speaker);
}

void MessageLogManager::add(const std::string& text, int type, const std::string& speaker) {
    AreaNode* owner = area();
    if (!owner) return;
    auto* director = Director::GetInstance();
    Model* model = director->GetModelFactoryLibrary().Create(MessageLogModel::kTypeName);
    model->SetValue("message_log", text);
    model->SetValue("message_log_type", type);
    model->SetValue("message_log_index", getMessageCount() + 1);
    model->SetValue("invoker_name", speaker);
    owner->AddChild(director->CreateNodeWithModel(owner->GetManager(), model));
    owner->GetModel()->AddChild(model);
}

std::vector<MessageLogNode*> MessageLogManager::getMessageList() const {
    AreaNode* owner = area();
    return owner ? owner->GetChildren<MessageLogNode>() : std::vector<MessageLogNode*>();
}

std::vector<MessageLogNode*> MessageLogManager::sortMessageLogOrderByIndex(
    std::vector<MessageLogNode*> entries) {
    std::stable_sort(entries.begin(), entries.end(), [](MessageLogNode* a, MessageLogNode* b) {
        return a->getMessageLogIndex() < b->getMessageLogIndex();
    });
    return entries;
}

std::vector<MessageLogNode*> MessageLogManager::getSortedMessageList() const {
    return sortMessageLogOrderByIndex(getMessageList());
}

}  // namespace Battle

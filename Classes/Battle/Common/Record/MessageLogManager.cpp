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
    add(text, MessageLogNode::System, "");
}

void MessageLogManager::addSerifLog(const std::string& line, const std::string& speaker) {
    add(line, MessageLogNode::Spoken, speaker);
}

void MessageLogManager::add(const std::string& text, int type, const std::string& speaker) {
    AreaNode* owner = area();
    if (!owner) return;
    auto* director = Director::GetInstance();
    Model* model = director->GetModelFactoryLibrary().Create(MessageLogModel::kTypeName);
    auto* entry = static_cast<MessageLogNode*>(director->CreateNodeWithModel(owner->GetManager(), model));
    entry->setMessageLog(text);
    entry->setMessageLogType(type);
    entry->setMessageLogIndex(getMessageCount() + 1);
    entry->setInvokerName(speaker);
    owner->AddChild(entry);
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

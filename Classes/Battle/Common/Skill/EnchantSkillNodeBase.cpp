#include "Classes/Battle/Common/Skill/EnchantSkillNodeBase.h"

#include "Classes/Battle/Common/Damage/DamageInfo.h"
#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "Classes/Battle/Common/Turn/MessageType.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "libs/framework/Battle/Message.h"

namespace Battle {

void EnchantSkillNodeBase::sendEffectMessage(int messageType, std::vector<NodeBase*> targets) {
    if (targets.empty()) return;
    DamageInfo record;
    record.invoker = findPerformer();
    record.animationId = getAnimationId("");
    std::vector<DamageInfo> records;
    for (NodeBase* target : targets) {
        record.target = dynamic_cast<CharacterNode*>(target);
        records.push_back(record);
    }
    auto* message = new Message(messageType);
    message->SetValue(MessageParameter::Effect, text("effect"));
    message->SetValue(MessageParameter::Status, text("status"));
    message->SetValue(MessageParameter::DamageInfos, std::move(records));
    publishMessage(message);
}

void EnchantSkillNodeBase::sendEffectMessage(int messageType, NodeBase* target) {
    sendEffectMessage(messageType, std::vector<NodeBase*>{target});
}

void EnchantSkillNodeBase::sendEnhanceEffectMessage(NodeBase* performer, std::vector<NodeBase*> targets) {
    if (targets.empty()) return;
    enum Side { Party, Enemies, Other };
    auto sideOf = [](NodeBase* node) {
        if (dynamic_cast<UnitNode*>(node)) return Party;
        return dynamic_cast<EnemyNode*>(node) ? Enemies : Other;
    };
    static constexpr int kTypes[2][2] = {{MessageType::SkillPointCharge, MessageType::DummyEnchantEffect},
                                         {MessageType::EnemyToUnitEnhance, MessageType::EnemyToEnemyEnhance}};
    const Side from = sideOf(performer), to = sideOf(targets[0]);
    if (from != Other && to != Other) sendEffectMessage(kTypes[from][to], std::move(targets));
}

}  // namespace Battle

/*
 * Shared work of the enchant effects: finding targets, putting a status on each, and telling the
 * display. A typical invoke() calls aim(), passes the result to give(), and ends with one of the
 * senders. The senders come down to showOn(), with the message type either given by the caller or
 * derived from the two sides.
 */
#include "Classes/Battle/Common/Skill/EnchantSkillNodeBase.h"

#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"

namespace Battle {

// Aims from findPerformer(), not from the performer that invoke() receives.
EnchantSkillNodeBase::Nodes EnchantSkillNodeBase::aim(const std::string& target) const {
    return TargetingStrategy::findSkillTargets(findPerformer(), target, false, false, false);
}

void EnchantSkillNodeBase::give(const Nodes& targets, const Fill& fill, bool notify) {
    CharacterNode* performer = findPerformer();
    const std::string animation = getAnimationId("");
    for (NodeBase* target : targets) {
        auto fillAll = [&](Model& status) {
            status.SetValue("effect", getEffectName());
            status.SetValue("turn", whole("turn"));
            status.SetValue("animation", animation);
            // Runs last, so a caller can replace the common values as well as add its own.
            fill(status);
        };
        giveStatus(performer, target, fillAll, true, notify);
    }
}

void EnchantSkillNodeBase::sendEffectMessage(int messageType, std::vector<NodeBase*> targets) {
    showOn(targets, messageType, text("effect"), text("status"));
}

void EnchantSkillNodeBase::sendEffectMessage(int messageType, NodeBase* target) {
    sendEffectMessage(messageType, std::vector<NodeBase*>{target});
}

// Passes the units on as plain nodes, so the side is judged by the first unit. With no units
// nothing is sent.
void EnchantSkillNodeBase::sendPartyEnhanceEffectMessage(CharacterNode* performer) {
    const auto units = PartyNode::ofBattle()->getUnitList();
    sendEnhanceEffectMessage(performer, {units.begin(), units.end()});
}

void EnchantSkillNodeBase::sendEnhanceEffectMessage(NodeBase* performer, std::vector<NodeBase*> targets) {
    // The first target is read below, so an empty list has to stop here.
    if (targets.empty()) return;
    enum Side { Party, Enemies, Other };
    auto sideOf = [](NodeBase* node) {
        if (dynamic_cast<UnitNode*>(node)) return Party;
        return dynamic_cast<EnemyNode*>(node) ? Enemies : Other;
    };
    // Rows are the performer's side, columns the target's, in the order of Side. An enemy acting
    // on a unit reads [1][0], EnemyToUnitEnhance.
    static constexpr int kTypes[2][2] = {{MessageType::SkillPointCharge, MessageType::DummyEnchantEffect},
                                         {MessageType::EnemyToUnitEnhance, MessageType::EnemyToEnemyEnhance}};
    const Side from = sideOf(performer), to = sideOf(targets[0]);
    // Other has no row or column in the table; this check keeps it from being used as an index,
    // and no message is sent then.
    if (from != Other && to != Other) sendEffectMessage(kTypes[from][to], std::move(targets));
}

}  // namespace Battle

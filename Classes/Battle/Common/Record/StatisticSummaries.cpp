/*
 * Turns battle messages into text for the statistics log. Broken panels and healing are written at
 * once, one record per message. Damage is first summed in damageSummary, by side, attacker and
 * target, over as many messages as share a damage type; it is written, one record per pair, when
 * recordDamageLog is called or when a message with another type arrives. The category and, where
 * there is one, the acting character are set on the node before recordLog is called with the
 * detail text.
 */
#include "Classes/Battle/Common/Damage/DamageInfo.h"
#include "Classes/Battle/Common/Damage/Surroundings.h"
#include "Classes/Battle/Common/Enemy/FloorNode.h"
#include "Classes/Battle/Common/Record/StatisticNode.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "Classes/Battle/Common/Turn/StateBase.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/Puzzle/Block/BlockUtility.h"

#include <algorithm>

namespace Battle {
namespace {

std::string colorText(BlockAttribute color) {
    return BlockUtility::getLogBlockTypeText(BlockType::Normal, color);
}

// A panel that isn't a plain one: "Bomb(index:2,val:5)". Whose it is, or its colour.
std::string specialText(const BurstBlockInfo& panel) {
    std::string text = BlockUtility::getLogBlockTypeText(panel.blockType, BlockAttribute::None) + '(';
    if (panel.blockType == BlockType::Resonance) {
        // A resonance panel goes by the unit whose turn it is, not by anything stored in the
        // panel; without such a unit the index is 0.
        const UnitNode* unit = PartyNode::currentUnit();
        text += "index:" + std::to_string(unit ? unit->getIndex() : 0);
    } else if (panel.blockType == BlockType::Bomb) {
        text += "index:" + std::to_string(panel.unitIndex);
    } else {
        text += colorText(panel.attribute);
    }
    return text + ",val:" + std::to_string(static_cast<int>(panel.value)) + ')';
}

// What one kind of blast, or the chain itself, has broken
struct BreakGroup {
    std::map<BlockAttribute, int> counts;
    std::string specials;
    int attackCount = 0, healCount = 0;

    void add(const BurstBlockInfo& panel) {
        // Each panel adds to exactly one of the two totals, whatever its kind: a heal-coloured
        // bomb raises healCount, any other bomb attackCount.
        ++(panel.attribute == BlockAttribute::Heal ? healCount : attackCount);
        // Resonance panels appear twice in the text, under their colour and among the specials.
        // Two normal panels and one resonance of the same colour give a count of 3 for it plus one
        // special. A bomb is only listed as a special.
        if (panel.blockType == BlockType::Normal || panel.blockType == BlockType::Resonance) {
            ++counts[panel.attribute];
        }
        if (panel.blockType == BlockType::Normal) return;
        if (!specials.empty()) specials += ',';
        specials += specialText(panel);
    }
    std::string describe(BlockType cracker) const {
        std::string text = "[type:" + std::to_string(static_cast<int>(cracker)) + "]";
        // Empty until something has been written, so that the first entry follows the type
        // directly, be it a colour or, when no colour was counted, the specials.
        const char* separator = "";
        for (auto [color, count] : counts) {
            text += separator + colorText(color) + ':' + std::to_string(count);
            separator = ",";
        }
        if (!specials.empty()) text += separator + specials;
        return text + "==Attack:" + std::to_string(attackCount) + ",Heal:" + std::to_string(healCount);
    }
};

// Null becomes index 0, so damage without an invoker is still summed, under that key.
int indexOf(const CharacterNode* character) {
    return character ? character->getIndex() : 0;
}

std::string targetText(const CharacterNode* target) {
    return "[target]index:" + std::to_string(target->getIndex()) +
           ",ID:" + std::to_string(target->getUnitId());
}

std::string invokerText(UnitNode* unit, const char* word) {
    return std::string(word) + "heal:" + std::to_string(unit->peek(&UnitNode::getHeal)) + "==";
}

}  // namespace

void StatisticNode::recordTapLog(Message* message) {
    // By what broke them, then by kind, then by colour
    auto panels = message->GetValue<std::vector<BurstBlockInfo>>(MessageParameter::BurstInfos);
    // The grouping below needs all panels with the same cracker side by side. The sort is stable,
    // so panels alike in all three keys keep the order they had in the message.
    std::stable_sort(panels.begin(), panels.end(), [](const BurstBlockInfo& a, const BurstBlockInfo& b) {
        return std::tie(a.crackerType, a.blockType, a.attribute) <
               std::tie(b.crackerType, b.blockType, b.attribute);
    });
    std::string detail;
    // No increment here: the inner loop moves the same iterator on to the first panel of the next
    // cracker. Crackers 0, 0, 2 after sorting give two groups, of two panels and of one.
    for (auto panel = panels.begin(); panel != panels.end();) {
        BreakGroup group;
        const BlockType cracker = panel->crackerType;
        for (; panel != panels.end() && panel->crackerType == cracker; ++panel) group.add(*panel);
        detail += group.describe(cracker);
    }
    logCategory = "panel_break";
    recordLog(detail);
}

void StatisticNode::addDamageLog(Message* message, bool onEnemies) {
    const std::string type = message->GetParamaer(MessageParameter::DamageType)
                                 ? message->GetValue<std::string>(MessageParameter::DamageType)
                                 : "";
    // The summary has room for one damage type only, so what was gathered under the old type must
    // be written before the new one is taken over. This happens even when the message carries no
    // damage itself.
    if (!pendingDamageType.empty() && pendingDamageType != type) recordDamageLog();
    pendingDamageType = type;
    if (!message->GetParamaer(MessageParameter::DamageInfos)) return;
    for (const DamageInfo& record :
         message->GetValue<std::vector<DamageInfo>>(MessageParameter::DamageInfos)) {
        // Damage that somebody on the party's side does to themselves isn't logged unless its type
        // is "spend". It also drops all that has been gathered so far, including sums from earlier
        // messages, and ends the handling of this one.
        if (!onEnemies && record.invoker && record.invoker == record.target && type != "spend") {
            damageSummary.clear();
            pendingDamageType.clear();
            return;
        }
        // Sums run in unsigned arithmetic, where wrapping round is defined; recordDamageLog casts
        // back to signed. So -5 and 8 from the same pair come out as 3.
        damageSummary[{onEnemies, indexOf(record.invoker), indexOf(record.target)}] +=
            static_cast<std::uint32_t>(record.value);
    }
}

void StatisticNode::recordDamageLog() {
    if (damageSummary.empty()) return;
    // Both members are emptied before anything can return, so a summary that finds no party or
    // floor is dropped and can't mix with later damage.
    const auto summary = std::exchange(damageSummary, {});
    const std::string type = std::exchange(pendingDamageType, "");
    PartyNode* party = PartyNode::ofBattle();
    FloorNode* floor = currentFloor();
    if (!party || !floor) return;
    for (const auto& [pair, damage] : summary) {
        const auto [onEnemy, attackerIndex, targetIndex] = pair;
        CharacterNode *attacker, *target;
        // The same index means a unit or an enemy depending on the side, which is why the side is
        // part of the key.
        if (onEnemy) {
            attacker = party->getUnitAtIndex(attackerIndex);
            target = floor->getEnemyAtIndex(targetIndex);
        } else {
            attacker = floor->getEnemyAtIndex(attackerIndex);
            target = party->getUnitAtIndex(targetIndex);
        }
        logAction = onEnemy ? "attack" : "enemy_attack";
        if (attacker && onEnemy) recordPartyInfoLog(attackerIndex);
        if (attacker && !onEnemy) recordEnemyInfoLog(attackerIndex);
        // Set after the info records above, so that whatever these leave in the category or the
        // chosen character doesn't reach the damage record.
        logCategory = onEnemy ? "enemy_damage" : "party_damage";
        chooseCharacter(attacker);
        std::string detail;
        if (target) {
            detail = targetText(target) + ",def:" + std::to_string(target->peek(&CharacterNode::getDefense)) +
                     " = ";
        }
        detail += std::to_string(static_cast<std::int32_t>(damage)) + "dmg";
        if (target) {
            // An enemy has HP of its own, while the units' damage is shown against the party's
            // common HP. It is read now, at writing, not when the blow was added.
            detail += "(HP:" + std::to_string(onEnemy ? target->getHp() : party->getCurrentHp()) + ")";
        }
        // Special damage goes by its type instead of its side: "spend" replaces "enemy_attack".
        if (type != "normal") logAction = type;
        recordLog(detail);
    }
}

void StatisticNode::recordHealLog(Message* message) {
    logCategory = "heal";
    std::string detail;
    // Healing comes either as a list with invoker and target for each entry, all joined into one
    // record, or as a single amount for the party.
    if (message->GetParamaer(MessageParameter::DamageInfos)) {
        for (const DamageInfo& record :
             message->GetValue<std::vector<DamageInfo>>(MessageParameter::DamageInfos)) {
            if (record.invoker) chooseCharacter(record.invoker);
            if (auto* unit = dynamic_cast<UnitNode*>(record.invoker))
                detail += invokerText(unit, "[invoker]");
            if (record.target) detail += targetText(record.target) + " = ";
            detail += std::to_string(record.value) + "pt";
            if (record.target) detail += "(HP:" + std::to_string(record.target->getHp()) + ")";
        }
    } else if (message->GetParamaer(MessageParameter::Heal)) {
        PartyNode* party = PartyNode::ofBattle();
        // An invoker makes it the healing of a skill. Without one it is credited to the unit whose
        // turn it is, except after the additional-heal state, when only the amount is written.
        if (auto* invoker = nodeIn<CharacterNode>(*message, MessageParameter::Invoker)) {
            chooseCharacter(invoker);
            logCategory = "heal_skill";
            if (auto* unit = dynamic_cast<UnitNode*>(invoker)) detail += invokerText(unit, "[invoker]");
        } else if (UnitNode* unit = PartyNode::currentUnit();
                   unit && getLastMainStateId() != StateId::AdditionalHeal) {
            detail += invokerText(unit, "[active]");
        }
        detail += std::to_string(message->GetValue<long long>(MessageParameter::Heal)) +
                  "pt(HP:" + std::to_string(party ? party->getCurrentHp() : 0) + ")";
    }
    recordLog(detail);
}

}  // namespace Battle

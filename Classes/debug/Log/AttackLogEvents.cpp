// What the attack log writes when something happens.
#include "Classes/Battle/Common/Damage/DamageController.h"
#include "Classes/Battle/Common/Damage/DamageInfo.h"
#include "Classes/Battle/Common/Damage/DamageMessage.h"
#include "Classes/Battle/Common/Damage/Surroundings.h"
#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Enemy/FloorNode.h"
#include "Classes/Battle/Common/Record/StatisticNode.h"
#include "Classes/Battle/Common/Skill/EnemySkillNodeBase.h"
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/View/Effect/MessageValues.h"
#include "Classes/debug/Log/DebugAttackLogLayer.h"
#include "libs/Quorvane/Text/Number.h"

#include <cstdint>
#include <optional>

using namespace Battle;
using Quorvane::Number;

namespace {

using DamageList = std::vector<DamageInfo>;

// Reads a parameter as the given type, with no value when parameterAs finds none. Handlers use
// this to leave messages alone that lack what they need.
template <class T>
std::optional<T> valueIn(const Message& message, const char* name) {
    auto* parameter = Drelm::Framework::Battle::parameterAs<T>(message.GetParamaer(name));
    return parameter ? std::optional<T>(parameter->GetValue()) : std::nullopt;
}

// No character becomes 0. onPartyDamaged reads 0 as nobody, so the index of a real character must
// not be 0.
int indexOf(const CharacterNode* character) {
    return character ? character->getIndex() : 0;
}

std::string mark(int index) {
    return "[" + std::to_string(index) + "] ";
}

std::string plain(long long number) {
    return Number::format(number, "%lld");
}

// Null without a floor, so callers test the result before they write a line.
EnemyNode* enemyAt(int index) {
    const FloorNode* floor = currentFloor();
    return floor ? floor->getEnemyAtIndex(index) : nullptr;
}

bool isEnemy(const CharacterNode* character) {
    return dynamic_cast<const EnemyNode*>(character);
}

}  // namespace

// Starts the record of attack and defence afresh for the enemies now present, so that values of
// earlier enemies don't stay in it.
void DebugAttackLogLayer::beginAppearEnemy() {
    prevEnemyStatuses.clear();
    for (EnemyNode* enemy : currentEnemies()) {
        prevEnemyStatuses.push_back({enemy->getIndex(), enemy->peek(&CharacterNode::getAttack),
                                     enemy->peek(&CharacterNode::getDefense)});
    }
}

void DebugAttackLogLayer::beginPartyTurn() {
    const std::string line = std::string(78, '-') + "\n";
    const FloorNode* floor = currentFloor();
    const StatisticNode* statistic = StatisticNode::getInstance();
    // A missing floor or statistic is written as 0. The status logs get -1 here, where
    // onChangeFormEnemy passes the index of one enemy.
    logLayer->addLog(line + "---------------------  FLOOR：" +
                     Number::format(floor ? floor->getIndex() : 0, "%d") + "　TURN：" +
                     Number::format(statistic ? statistic->getFloorTurn() : 0, "%02d") +
                     "  ---------------------\n" + line + getUnitStatusLog(-1) + getPartyHpLog() +
                     getFeverPointLog() + "\n" + getEnemyStatusLog(-1) + "\n");
}

// Writes the sums that onEnemyDamaged has gathered during the attack, one entry for each pair of
// unit and enemy. The remaining HP is read now, at the end, so an enemy hit by two units shows the
// same HP in both lines.
void DebugAttackLogLayer::endPartyAttack() {
    if (unitToEnemyDamage.empty()) return;
    std::string text = "////////// ユニット攻撃 //////////\n";
    for (const auto& [key, damage] : unitToEnemyDamage) {
        // Takes the key apart again: 23 is unit 2 and enemy 3. A pair is passed over when either
        // of them can no longer be found.
        UnitNode* unit = PartyNode::ofBattle()->getUnitAtIndex(key / 10);
        EnemyNode* enemy = enemyAt(key % 10);
        if (!unit || !enemy) continue;
        text += mark(key / 10) + "攻撃力：" + plain(unit->peek(&CharacterNode::getAttack)) + " → " +
                mark(key % 10) + "防御力：" + plain(enemy->peek(&CharacterNode::getDefense)) +
                "　\nダメージ：" + plain(damage) + "　残HP：" + plain(enemy->getHp()) + "\n";
    }
    // Without this the next attack would be added to the sums of this one.
    unitToEnemyDamage.clear();
    logLayer->addLog(text);
}

void DebugAttackLogLayer::endEnemyAttack() {
    // Fetched in a statement of its own because the operands of + may be evaluated in either
    // order; this way the special damage is always asked for first.
    const std::string special = getUnitSpecialDamageLog();
    logLayer->addLog(special + getUnitDamageLog());
}

void DebugAttackLogLayer::beginFeverStart() {
    logLayer->addLog("////////// フィーバー開始 //////////");
}

// An attack is summed up until it ends; all else is told at once.
void DebugAttackLogLayer::onEnemyDamaged(Message* message) {
    if (message->GetType() != MessageType::EnemyDamage) return;
    const auto records = valueIn<DamageList>(*message, MessageParameter::DamageInfos);
    if (!records) return;
    // A message that names no type counts as a normal attack.
    std::string kind = valueOr(*message, MessageParameter::DamageType, std::string("normal"));
    std::map<int, std::int32_t> special;
    for (const DamageInfo& record : *records) {
        // Damage from enemy to enemy overrides the type given by the message. It stays so for the
        // records after it, as kind belongs to the whole message, and so does the caption below.
        if (isEnemy(record.invoker) && isEnemy(record.target)) kind = "suicide";
        const int target = indexOf(record.target);
        if (kind == "normal") {
            // Unit and enemy share one number, the enemy in the last digit: unit 2 on enemy 3 is
            // 23. Enemy indices therefore have to stay below 10, or endPartyAttack would read
            // another pair.
            unitToEnemyDamage[indexOf(record.invoker) * 10 + target] += record.value;
        } else {
            auto& sum = special[target];
            // Adds as unsigned, because overflow of a signed number is undefined. The sum wraps at
            // 32 bits: two hits of 1500000000 make -1294967296.
            sum = static_cast<std::int32_t>(static_cast<std::uint32_t>(sum) +
                                            static_cast<std::uint32_t>(record.value));
        }
    }
    // Nothing special means that the records went into the running sums, which endPartyAttack
    // writes later.
    if (special.empty()) return;
    // Two kinds have a Japanese caption; another one appears under its own name.
    const std::string caption = kind == "virus" ? "ウィルス" : kind == "suicide" ? "自傷" : kind;
    std::string text = "////////// エネミー特殊ダメージ //////////\n《 " + caption + " 》\n";
    for (const auto& [index, damage] : special) {
        if (const EnemyNode* enemy = enemyAt(index))
            text += mark(index) + "ダメージ：" + std::to_string(damage) + "　残HP：" + plain(enemy->getHp()) +
                    "\n";
    }
    logLayer->addLog(text);
}

// Only gathers, like the normal attacks in onEnemyDamaged; the sums are not written here. Damage
// that is spent or lacks an attacker or a target is summed by its kind, the rest by attacker and
// target, so enemy 2 on unit 4 goes to key 24.
void DebugAttackLogLayer::onPartyDamaged(Message* message) {
    if (message->GetType() != MessageType::PartyDamage) return;
    const auto records = valueIn<DamageList>(*message, MessageParameter::DamageInfos);
    const auto kind = valueIn<std::string>(*message, MessageParameter::DamageType);
    if (!records) return;
    for (const DamageInfo& record : *records) {
        const int attacker = indexOf(record.invoker), target = indexOf(record.target);
        // The kind is tested first, since it may be absent and is dereferenced afterwards. Without
        // a kind, a record goes to the sums by pair even when an index is 0.
        if (kind && (*kind == "spend" || attacker == 0 || target == 0)) {
            partySpecialDamage[*kind] += record.value;
            return;  // the rest would say the same once more
        }
        enemyToUnitDamage[attacker * 10 + target] += record.value;
    }
}

// Handles two forms of message. One with damage records tells of healed enemies and ends there;
// one with a single amount tells of the party's healing.
void DebugAttackLogLayer::onHeal(Message* message) {
    const int type = message->GetType();
    if (type != MessageType::AttackHeal && type != MessageType::Heal && type != MessageType::BlockBreakHeal)
        return;
    if (const auto records = valueIn<DamageList>(*message, MessageParameter::DamageInfos)) {
        std::string text = "////////// エネミー回復 //////////\n";
        for (const DamageInfo& record : *records) {
            auto* enemy = dynamic_cast<EnemyNode*>(record.target);
            if (!enemy) continue;
            // The width of seven keeps the columns aligned: 1234 gets three spaces in front.
            // Longer numbers are written in full and push the rest to the right.
            text += "[" + std::to_string(enemy->getIndex()) + "]　HP：" +
                    Number::format(enemy->getHp(), "%7lld") + "／" +
                    Number::format(enemy->peek(&CharacterNode::getMaxHp), "%7lld") + " 回復量" +
                    Number::format(record.value, "%7lld") + "\n";
        }
        return logLayer->addLog(text);
    }
    const auto heal = valueIn<long long>(*message, MessageParameter::Heal);
    if (!heal) return;
    std::string text = "////////// ユニット回復 //////////\n";
    // The caption depends on who healed. A unit is named with its healing power; with no invoker
    // at all, the message type tells regeneration from heart panels. An invoker that isn't a unit,
    // or a BlockBreakHeal without one, leaves only the amount and the party's HP.
    if (auto* unit = nodeIn<UnitNode>(*message, MessageParameter::Invoker)) {
        text += "《 スキル回復 》\n発動者：" + mark(unit->getIndex()) + unit->getName() + "　回復力" +
                plain(unit->peek(&UnitNode::getHeal)) + "\n";
    } else if (!message->GetParamaer(MessageParameter::Invoker)) {
        if (type == MessageType::Heal) text += "《 リジェネ回復 》\n";
        if (type == MessageType::AttackHeal) text += "《 ハートパネル回復 》\n";
    }
    logLayer->addLog(text + "回復量：" + plain(*heal) + "\n" + getPartyHpLog());
}

void DebugAttackLogLayer::onInvokeSkill(Message* message) {
    const int type = message->GetType();
    if (type == MessageType::InvokeSkill) {
        // Without a unit as the user nothing is written; the enemy branch below does the same.
        if (auto* unit = nodeIn<UnitNode>(*message, MessageParameter::SkillUser))
            logLayer->addLog("////////// ユニットスキル発動 //////////\n" + mark(unit->getIndex()) +
                             unit->getName() + "\n" + unit->getSkillName() + "\n" + unit->getSkillComment() +
                             "\n");
    } else if (type == MessageType::EnemyInvokeSkill || type == MessageType::EnemyInvokeChangeForm) {
        auto* enemy = nodeIn<EnemyNode>(*message, MessageParameter::SkillUser);
        if (!enemy) return;
        const EnemySkillNodeBase* skill = enemy->getDecidedSkill();
        logLayer->addLog("////////// エネミースキル発動 //////////\n" + mark(enemy->getIndex()) +
                         enemy->getName() +
                         "\nskill_id : " + std::to_string(skill ? skill->getInvokeSkillId() : 0) + "\n" +
                         enemy->getSkillName() + "\n" + enemy->getSkillComment() + "\n");
    }
}

void DebugAttackLogLayer::onInvokeCrashSkill(Message* message) {
    using Users = std::vector<DamageController::CrashSkillUserInfo>;
    if (message->GetType() != MessageType::PartyAttackSequence) return;
    const auto users = valueIn<Users>(*message, MessageParameter::InvokerList);
    // An absent or empty list writes nothing, so that no heading stands alone.
    if (!users || users->empty()) return;
    std::string text = "////////// Cスキル発動 //////////\n";
    for (const auto& user : *users) {
        text += mark(user.unit->getIndex()) + user.unit->getName() + "　サイズ：" +
                std::to_string(user.count) + "\n";
    }
    logLayer->addLog(text);
}

void DebugAttackLogLayer::onInvokeUnitBuff(Message* message) {
    // These types lead to the same updateStatus(), and any other is ignored. Nothing is read from
    // the message itself, so a new kind of unit buff only needs its type added here.
    for (const int type : {MessageType::SkillPointCharge, MessageType::EnemyToUnitEnhance,
                           MessageType::BlockBreakEnhance, MessageType::BlockBreakDegradeUnit}) {
        if (message->GetType() == type) updateStatus();
    }
}

void DebugAttackLogLayer::onInvokeEnemyBuff(Message* message) {
    // The counterpart for enemies, with its own types and the same call.
    for (const int type : {MessageType::DummyEnchantEffect, MessageType::EnemyToEnemyEnhance,
                           MessageType::BlockBreakEnhanceEnemy, MessageType::BlockBreakDegradeEnemy}) {
        if (message->GetType() == type) updateStatus();
    }
}

void DebugAttackLogLayer::onInvokeRemoveEnhance(Message* message) {
    if (message->GetType() == MessageType::RemoveEnhancement) updateStatus();
}

void DebugAttackLogLayer::onChangeFormEnemy(Message* message) {
    if (message->GetType() != MessageType::EnemyChangeForm) return;
    const auto* enemy = nodeIn<EnemyNode>(*message, MessageParameter::Invoker);
    if (!enemy) return;
    // Written before updateStatus(), so that the heading and the state of this enemy come ahead of
    // anything the update adds.
    logLayer->addLog("////////// ゲージ切り替わり //////////\n" + getEnemyStatusLog(enemy->getIndex()));
    updateStatus();
}

void DebugAttackLogLayer::onInvokeBlockBreakSkill(Message* message) {
    // The captions are picked by distance from BlockBreakAttackEffect, so they must stand in the
    // order of the message types, with one for each value up to PuzzleSituationAttackEffect. A
    // type one above the first gets the second caption, the one for healing.
    static constexpr const char* kCaptions[] = {"パネル吸収＋攻撃",
                                                "パネル吸収＋回復",
                                                "パネル吸収＋ユニットステータス強化",
                                                "パネル吸収＋エネミーステータス強化",
                                                "パネル吸収＋ユニット→エネミーステータス強化",
                                                "パネル吸収＋エネミー→ユニットステータス強化",
                                                "パネル吸収＋エネミー攻撃"};
    const int type = message->GetType();
    // Keeps the index below within the table, so it has to come before the caption is looked up.
    if (type < MessageType::BlockBreakAttackEffect || type > MessageType::PuzzleSituationAttackEffect) return;
    const auto count = valueIn<int>(*message, MessageParameter::Count);
    if (!count) return;
    logLayer->addLog("////////// " + std::string(kCaptions[type - MessageType::BlockBreakAttackEffect]) +
                     " //////////\n吸収数：" + std::to_string(*count) + "\n");
}

void DebugAttackLogLayer::onDebugLog(Message* message) {
    constexpr int kDebugLog = 10000;
    // Writes a text that other code sends, just as it comes. A message of this type without one
    // still adds an entry, an empty one.
    if (message->GetType() == kDebugLog) logLayer->addLog(valueOr(*message, "log", std::string()));
}

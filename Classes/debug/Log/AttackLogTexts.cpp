// What the attack log writes of hit points and values.
#include "Classes/Battle/Common/Damage/Surroundings.h"
#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Enemy/FloorNode.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/debug/Log/DebugAttackLogLayer.h"
#include "libs/Quorvane/Text/Number.h"

using namespace Battle;
using Quorvane::Number;

namespace {

// Asking may use a status up; looking doesn't.
long long attackOf(CharacterNode* character) {
    return character->peek(&CharacterNode::getAttack);
}
long long defenseOf(CharacterNode* character) {
    return character->peek(&CharacterNode::getDefense);
}

// The percentage with one decimal, padded to four characters: 150 of 400 gives 0.375 and so
// "37.5", 5 of 100 gives " 5.0". Both numbers become float before the division, as whole numbers
// would lose the fraction.
std::string share(long long part, long long all) {
    const float quotient = static_cast<float>(part) / static_cast<float>(all);
    return Number::format(quotient * 100.0f, "%4.1f");
}

// Padded on the left to five characters so that columns line up: 42 becomes "   42". Longer
// numbers aren't cut, they push the rest of the line to the right.
std::string wide(long long number) {
    return Number::format(number, "%5lld");
}

// Without padding, for numbers within a sentence.
std::string plain(long long number) {
    return Number::format(number, "%lld");
}

// For 100 and 150 under "攻撃：" this gives "攻撃：100 → 150" with a line break. Callers join several of
// these and rely on that break.
std::string change(const char* caption, long long before, long long after) {
    return caption + plain(before) + " → " + plain(after) + "\n";
}

// Ends in a line break, so what the caller appends stands below the name.
std::string heading(CharacterNode* character) {
    return "[" + std::to_string(character->getIndex()) + "] " + character->getName() + "\n";
}

// The record of that index; null for those who came later.
template <class Record>
Record* recordOf(std::vector<Record>& records, int index) {
    // The pointer leads into the vector itself, so the caller can overwrite the record through it.
    // It holds only until the vector grows.
    for (Record& record : records) {
        if (record.index == index) return &record;
    }
    return nullptr;
}

}  // namespace

// The maximum is the sum of the units' current maxima; what it has beyond the party's root value
// is shown as an addition. With 4500 left, a root of 5000 and units adding up to 6000 it reads
// 4500／（5000 + 1000 = 6000）（75.0％）, apart from the padding. If the units add up to less than the
// root, the second number is negative.
std::string DebugAttackLogLayer::getPartyHpLog() const {
    const PartyNode* party = PartyNode::ofBattle();
    long long most = 0;
    for (UnitNode* unit : party->getUnitList()) most += unit->peek(&CharacterNode::getMaxHp);
    const long long now = party->getCurrentHp(), root = party->getRootHp();
    return "HP：" + wide(now) + "／（" + wide(root) + " + " + wide(most - root) + " = " + wide(most) +
           "）（" + share(now, most) + "％）\n";
}

std::string DebugAttackLogLayer::getFeverPointLog() const {
    const BattleNode* battle = BattleNode::getInstance();
    const int points = battle->getFeverPoint();
    // The maximum depends on the gauge level, so the percentage refers to the level reached now.
    const int most = BattleNode::getMaxFeverPoint(battle->getFeverGaugeLevel());
    return "FeverPoint:" + Number::format(points, "%5d") + "／" + Number::format(most, "%5d") + "（" +
           share(points, most) + "％）\n";
}

std::string DebugAttackLogLayer::getUnitStatusLog(int index) const {
    std::string text = "《 パーティ情報 》\n";
    for (UnitNode* unit : PartyNode::ofBattle()->getUnitList()) {
        // Indices count from 1, so a smaller number switches the filter off. An index that no unit
        // has leaves the title alone.
        if (index >= 1 && unit->getIndex() != index) continue;
        // Attack, defense and heal are read by peeking, so that writing the report doesn't use up
        // a status.
        text += "[" + std::to_string(unit->getIndex()) + "] 攻撃：" + wide(attackOf(unit)) + "　防御：" +
                Number::format(defenseOf(unit), "%2lld") + "　回復：" + wide(unit->peek(&UnitNode::getHeal)) +
                "　HP：" + wide(unit->getHp()) + "　タップ：" + Number::format(unit->getMaxTapCount(), "%d") +
                "\n";
    }
    return text;
}

std::string DebugAttackLogLayer::getEnemyStatusLog(int index) const {
    std::string text = "《 エネミー情報 》\n";
    for (EnemyNode* enemy : currentEnemies()) {
        if (index >= 1 && enemy->getIndex() != index) continue;
        const long long most = enemy->peek(&CharacterNode::getMaxHp);
        // Divided in double and not through share(): float holds whole numbers exactly only up to
        // 16,777,216, double up to 2^53. Only the finished percentage is turned into a float.
        const double quotient = static_cast<double>(enemy->getHp()) / static_cast<double>(most);
        text += heading(enemy) + "攻撃：" + wide(attackOf(enemy)) + "　防御：" + wide(defenseOf(enemy)) +
                "　HP：" + wide(enemy->getHp()) + "／" + wide(most) + "（" +
                Number::format(static_cast<float>(quotient * 100.0), "%4.1f") + "％）\n";
    }
    return text;
}

std::string DebugAttackLogLayer::getChangeAttackLog(long long before, long long after) const {
    return change("攻撃：", before, after);
}
std::string DebugAttackLogLayer::getChangeDefenseLog(long long before, long long after) const {
    return change("防御：", before, after);
}
std::string DebugAttackLogLayer::getChangeHealLog(long long before, long long after) const {
    return change("回復：", before, after);
}
std::string DebugAttackLogLayer::getChangeTapLog(int before, int after) const {
    return change("タップ：", before, after);
}

// Reports the sums gathered since the last call and empties them, so a second call without new
// damage returns "". The closing line shows the party's hit points at the time of this call, not
// at each hit.
std::string DebugAttackLogLayer::getUnitDamageLog() {
    if (enemyToUnitDamage.empty()) return "";
    std::string text = "////////// エネミー攻撃 //////////\n";
    long long total = 0;
    // The map is sorted by key, so the lines go by attacker and then by target.
    for (const auto& [key, damage] : enemyToUnitDamage) {
        // Takes the key apart again: 23 is attacker 2 and target 3. This works as long as a
        // target's index stays below 10; a larger one would spill into the attacker's part.
        const int attacker = key / 10, target = key % 10;
        const FloorNode* floor = currentFloor();
        // With no floor or no such enemy on it any more, the attacker's part is left out, while
        // the damage is still written and counted. The attack shown is the value now.
        if (EnemyNode* enemy = floor ? floor->getEnemyAtIndex(attacker) : nullptr)
            text += "[" + std::to_string(attacker) + "] 攻撃力：" + plain(attackOf(enemy)) + " → ";
        if (UnitNode* unit = PartyNode::ofBattle()->getUnitAtIndex(target))
            text += "[" + std::to_string(target) + "] 防御力：" + plain(defenseOf(unit)) + "　";
        text += "ダメージ：" + plain(damage) + "\n";
        total += damage;
    }
    // The text and the total are finished by now, so the sums can start again from nothing.
    enemyToUnitDamage.clear();
    return text + "合計ダメージ：" + plain(total) + "\n" + getPartyHpLog();
}

// Like getUnitDamageLog() it empties what it reports, but by kind of damage and without a total.
std::string DebugAttackLogLayer::getUnitSpecialDamageLog() {
    static const std::map<std::string, const char*> kKinds = {{"virus", "ウィルス"},
                                                              {"spend", "HP消費"},
                                                              {"time_bomb", "時限式"},
                                                              {"damage_panel", "ダメージパネル"}};
    if (partySpecialDamage.empty()) return "";
    std::string text = "////////// パーティ特殊ダメージ //////////\n";
    for (const auto& [kind, damage] : partySpecialDamage) {
        // A kind that isn't in the table gets an empty caption; its damage is written all the
        // same.
        const auto caption = kKinds.find(kind);
        text += "《 " + std::string(caption == kKinds.end() ? "" : caption->second) + " 》\nダメージ：" +
                std::to_string(damage) + "\n";
    }
    partySpecialDamage.clear();
    return text + getPartyHpLog();
}

// Compares each unit and enemy with its record, writes only the values that differ and then brings
// the record up to date. A change is therefore reported once, by the first call after it.
void DebugAttackLogLayer::updateStatus() {
    std::string units, enemies;
    for (UnitNode* unit : PartyNode::ofBattle()->getUnitList()) {
        PrevUnitStatus* known = recordOf(prevUnitStatuses, unit->getIndex());
        // The values must stand in the order of the struct's fields, with heal before defense.
        // Both have the same type, so the compiler wouldn't notice a swap.
        const PrevUnitStatus now{unit->getIndex(), attackOf(unit), unit->peek(&UnitNode::getHeal),
                                 defenseOf(unit), unit->getMaxTapCount()};
        // A newcomer has nothing to be compared with, so it is only recorded. Adding it may move
        // the vector's contents, but no pointer from recordOf() is used after that.
        if (!known) {
            prevUnitStatuses.push_back(now);
            continue;
        }
        std::string lines;
        if (known->attack != now.attack) lines += getChangeAttackLog(known->attack, now.attack);
        if (known->defense != now.defense) lines += getChangeDefenseLog(known->defense, now.defense);
        if (known->heal != now.heal) lines += getChangeHealLog(known->heal, now.heal);
        if (known->tapCount != now.tapCount) lines += getChangeTapLog(known->tapCount, now.tapCount);
        // The name is written only if at least one value below it has changed.
        if (!lines.empty()) units += heading(unit) + lines;
        *known = now;
    }
    for (EnemyNode* enemy : currentEnemies()) {
        PrevEnemyStatus* known = recordOf(prevEnemyStatuses, enemy->getIndex());
        const PrevEnemyStatus now{enemy->getIndex(), attackOf(enemy), defenseOf(enemy)};
        // init() records the units but no enemies, so an enemy without a record is stored here
        // without a line.
        if (!known) {
            prevEnemyStatuses.push_back(now);
            continue;
        }
        std::string lines;
        if (known->attack != now.attack) lines += getChangeAttackLog(known->attack, now.attack);
        if (known->defense != now.defense) lines += getChangeDefenseLog(known->defense, now.defense);
        if (!lines.empty()) enemies += heading(enemy) + lines;
        *known = now;
    }
    // The titles come last, since only now is it known whether anything stands below them.
    if (!units.empty()) units = "////////// ユニットステータス変化 //////////\n" + units;
    if (!enemies.empty()) enemies = "////////// エネミーステータス変化 //////////\n" + enemies;
    // Units and enemies go out as one entry. If nothing changed the text is empty, and addLog()
    // ignores it.
    logLayer->addLog(units + enemies);
}

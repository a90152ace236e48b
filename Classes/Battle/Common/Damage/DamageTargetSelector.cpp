/*
 * Decides which enemies a unit's hits fall on and collects a record for each hit.
 * getPlayerAttackDamage first tries the planned order, which keeps its own tally of hit points and
 * moves on when an enemy would fall; if that yields nothing, the hits are spread at random. No
 * enemy loses hit points here, but the player's choice of target, kept in BattleNode, may be
 * cleared during planning. Hits are worked out one at a time by the caller's function, after the
 * status conditions have heard of the attack.
 */
#include "Classes/Battle/Common/Damage/DamageTargetSelector.h"

#include "Classes/Battle/Common/Damage/CharacterUtility.h"
#include "Classes/Battle/Common/Damage/DamageController.h"
#include "Classes/Battle/Common/Damage/Surroundings.h"
#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Status/Condition/StatusConditionManager.h"
#include "Classes/Battle/Common/Status/StatusUtility.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/models/Battle/RandomGenerator.h"

#include <algorithm>

namespace Battle {
namespace {

// The largest index there is, so the bounds check in chooseTarget refuses it just as it refuses a
// converted -1.
constexpr std::size_t kNobody = static_cast<std::size_t>(-1);

// By the hit points left: the chosen one as long as it has any, else the weakest.
std::size_t chooseTarget(const std::vector<long long>& left, std::size_t chosen) {
    if (chosen < left.size() && left[chosen] >= 1) return chosen;
    std::size_t weakest = kNobody;
    for (std::size_t i = 0; i < left.size(); ++i) {
        // The strict comparison gives ties to the lower index: with 0, 50, 30 and 30 left and the
        // first one chosen, the answer is 2.
        if (left[i] >= 1 && (weakest == kNobody || left[i] < left[weakest])) weakest = i;
    }
    return weakest;
}

}  // namespace

std::vector<DamageInfo> DamageTargetSelector::selectEnemyHpAscendingOrder(UnitNode* unit, HitFunction hit,
                                                                          int count) {
    std::vector<DamageInfo> records;
    const std::vector<EnemyNode*> enemies = currentEnemies();
    std::vector<long long> left;
    // Dead enemies keep a place with 0, so that one index serves both lists and the battle's
    // chosen index.
    for (EnemyNode* enemy : enemies) left.push_back(enemy->isAlive() ? enemy->getHp() : 0);
    BattleNode* battle = BattleNode::getInstance();
    auto chosen = static_cast<std::size_t>(battle->getTargetEnemyIndex());  // -1 is no index

    std::size_t current = kNobody;
    for (int i = 0; i < count; ++i) {
        // The target is kept from hit to hit until it falls; an enemy that becomes weaker than it
        // meanwhile doesn't draw the attack away.
        if (current == kNobody) current = chooseTarget(left, chosen);
        // Happens at the first hit or not at all, because later the target is only let go while
        // another enemy has points left. The empty result sends getPlayerAttackDamage to the
        // random order.
        if (current == kNobody) break;  // and nobody will be there for the others
        EnemyNode* enemy = enemies[current];
        StatusConditionManager::getInstance()->onUnitAttackToEnemy(unit, enemy);
        DamageInfo record = hit(unit, enemy);
        // Adds to the mark that the hit function may have set, and doesn't erase it.
        record.isLastHit |= i == count - 1;
        // Counts the plain value only; damageUpRate and extraDamage don't enter the tally.
        left[current] -= record.value;
        if (left[current] <= 0) {
            left[current] = 0;
            // A revivable enemy stays the player's choice for later, though with 0 left the coming
            // hits pass it over.
            if (current == chosen && !enemy->isRevivable()) {
                battle->setTargetEnemyIndex(-1);
                chosen = kNobody;
            }
            // When nobody is left, the target stays and takes the remaining hits. With 100 and 40
            // left, no choice and four hits of 60, the first fells the second enemy and is its
            // last; the other three go to the first enemy, and only the fourth is marked.
            if (std::any_of(left.begin(), left.end(), [](long long points) { return points != 0; })) {
                record.isLastHit = true;
                current = kNobody;
            }
        }
        records.push_back(std::move(record));
    }
    return records;
}

std::vector<DamageInfo> DamageTargetSelector::selectEnemyRandomOrder(UnitNode* unit, HitFunction hit,
                                                                     int count) {
    std::vector<DamageInfo> records;
    std::vector<EnemyNode*> enemies = currentEnemies();
    // Dead enemies outside the soul layer remain possible targets, so an attack on a cleared floor
    // still has something to hit.
    enemies.erase(
        std::remove_if(enemies.begin(), enemies.end(),
                       [](const EnemyNode* enemy) { return !enemy->isAlive() && enemy->isSoulEnemyLayer(); }),
        enemies.end());
    // The remainder below would divide by zero without this.
    if (enemies.empty()) return records;
    for (int i = 0; i < count; ++i) {
        // Takes one number from the battle's generator for each hit; another number or order of
        // draws would change what its later users get.
        EnemyNode* enemy =
            enemies[RandomGenerator::getInstance(RandomKey::Battle)->getRandom() % enemies.size()];
        StatusConditionManager::getInstance()->onUnitAttackToEnemy(unit, enemy);
        records.push_back(hit(unit, enemy));
        // Hits are independent here, with no tally of who falls, so each counts as the last on its
        // target.
        records.back().isLastHit = true;
    }
    return records;
}

DamageController::DamageList DamageController::getPlayerAttackDamage(UnitNode* unit, HitFunction hit,
                                                                     int count) {
    if (count == 0) return {};
    DamageList records;
    if (!isFloorCleared()) {
        records = DamageTargetSelector::selectEnemyHpAscendingOrder(unit, hit, count);
    }
    // Reached with no records on a cleared floor, or when no enemy had hit points left to plan
    // with.
    return records.empty() ? DamageTargetSelector::selectEnemyRandomOrder(unit, hit, count) : records;
}

std::vector<EnemyNode*> DamageController::selectEnemyTarget(std::string keyword) {
    const std::vector<EnemyNode*> enemies = currentEnemies();
    if (keyword == "enemy_one") {
        const int chosen = BattleNode::getInstance()->getTargetEnemyIndex();
        // A valid choice is returned even if that enemy is dead. Without one, "enemy_one" goes to
        // the general selection below.
        if (chosen >= 0 && chosen < static_cast<int>(enemies.size())) {
            return {enemies[static_cast<std::size_t>(chosen)]};
        }
    } else if (keyword != "enemy_all") {
        return {};
    }
    return StatusUtility::selectTargetFromString(keyword, enemies);
}

void DamageController::attackTargetEnemyAllSelect(UnitNode* unit) {
    deleteInfoLists();
    for (EnemyNode* enemy : currentEnemies()) {
        if (!enemy->isAlive()) continue;
        DamageInfo info;
        info.invoker = unit;
        info.target = enemy;
        info.attribute = static_cast<int>(unit->getAttribute());
        info.value = getPlayerAttackTotalDamage(unit->getTotalAttackPoint(), info.attribute, enemy);
        info.isLastHit = true;
        partyAttackDamages.push_back(std::move(info));
    }
}

long long DamageController::getPlayerAttackTotalDamage(long long attack, int color, EnemyNode* enemy) {
    const long long damage = CharacterUtility::getPlayerAttackAttributeCoefficientDamage(
        attack, color, static_cast<int>(enemy->getAttribute()));
    // May be 0, unlike the result of reducedByDefense, and no barrier is asked.
    return std::max(0LL, damage - enemy->getDefense());
}

}  // namespace Battle

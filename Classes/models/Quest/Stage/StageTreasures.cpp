// What a stage gives beside what lies in its own row.
#include "Classes/models/Gift/GiftItemModel.h"
#include "Classes/models/Quest/Area/EventAreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/Storage/RowReader.h"
#include "Classes/models/Unit/WeaponModel.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"

#include <algorithm>

using Quorvane::DateTime;
using Quorvane::SQLiteManager;

namespace {

using Gifts = StageModel::Gifts;

// The columns that `appendReward` reads.
constexpr const char* kReward =
    "coalesce(a.bonus_type, ''), coalesce(a.bonus_value, 0), coalesce(nullif(a.bug, ''), 1), "
    "coalesce(nullif(a.bonus_count, ''), 1), coalesce(nullif(a.level, ''), 1), "
    "coalesce(nullif(a.skill_level, ''), 1), coalesce(a.hp_plus, 0), coalesce(a.attack_plus, 0), "
    "coalesce(a.heal_plus, 0), coalesce(a.potential_points, 0)";

// Reads ten columns in the order of `kReward`, each call moving on by one, so the list and these
// reads must change together. The reader comes by value, so the caller's own stays where it was. A
// reward whose type ends up as None is dropped.
void appendReward(Gifts& gifts, RowReader next) {
    const std::string& type = next.text();
    GiftItemModel::Numbers numbers;
    numbers.value = next.number();
    numbers.bug = next.number();
    numbers.count = next.number();
    numbers.level = next.number();
    numbers.skillLevel = next.number();
    numbers.hpPlus = next.number();
    numbers.attackPlus = next.number();
    numbers.healPlus = next.number();
    numbers.potentialPoints = next.number();
    GiftItemModel* gift = GiftItemModel::create();
    gift->initItem(type, numbers);
    if (gift->getType() != GiftType::None) gifts.pushBack(gift);
}

// The same, but a weapon's value is a drop group: one of its weapons is the reward.
void appendRewardOrGroup(Gifts& gifts, SQLiteManager* db, RowReader next) {
    // Looks ahead on a copy, so that `next` still stands at the type when `appendReward` has to
    // read the reward from there.
    RowReader ahead = next;
    if (ahead.text() != "accessor") return appendReward(gifts, next);
    const int group = ahead.number();
    // Steps over the bug column, which lies between the value and the count.
    ahead.text();
    gifts.pushBack(StageModel::getDropAccessors(db, group, ahead.number()));
}

// Of the bonuses for whole groups of quests, those that now run for a difficulty.
std::vector<StageModel::Row> commonBonuses(SQLiteManager* db, const std::string& columns, int difficultyId,
                                           const std::vector<int>& questGroups) {
    // One placeholder a group, so three groups give "?, ?, ?". In SQLite a plain ? takes the
    // number after the highest used so far, here 3 and up because the list stands behind ?1 and
    // ?2. The values must therefore keep the order difficulty, time, groups.
    std::string groups;
    ValueVector values = {difficultyId, DateTime::now(true).toString()};
    for (int group : questGroups) {
        groups += groups.empty() ? "?" : ", ?";
        values.emplace_back(group);
    }
    // With no groups the list is IN (), which SQLite accepts and which matches no row. Both ends
    // of the period count as inside it.
    return db->getValuesForKeys(
        "SELECT " + columns +
            " FROM mst.quest_common_bonus_rewards a JOIN mst.quest_common_bonuses b "
            "ON a.quest_common_bonus_reward_group_id = b.quest_common_bonus_reward_group_id "
            "WHERE a.stage_difficulty_id = ?1 AND b.start_date <= ?2 AND b.end_date >= ?2 "
            "AND b.quest_common_bonus_quest_group_id IN (" +
            groups + ") ORDER BY a.quest_common_bonus_reward_id",
        values);
}

// Whether a row of a quest group leaves out a quest: by its number, or by what it is.
bool isExcluded(AreaModel* area, const std::string& type, const std::string& separateType, int questId) {
    // A quest number decides alone; the two kinds are then not looked at.
    if (questId > 0) return area->getAreaId() == questId;
    // A row that names nothing excludes nothing: it only puts the quests of its tile type into the
    // group.
    if (type.empty() && separateType.empty()) return false;
    if (!type.empty() && area->getType() != AreaModel::toType(type)) return false;
    auto* event = dynamic_cast<EventAreaModel*>(area);
    // By here the type matches, if one was given. That is enough when there is no separate type,
    // or when the area is no event and so has none to compare. With only a separate type given,
    // just event areas can be left out.
    if (separateType.empty() || (!event && !type.empty())) return true;
    return event && event->getSeparateType() == AreaModel::toQuestSeparateType(separateType);
}

}  // namespace

// ---- For a clear, for one without a continue, for one together ----

StageModel::Gifts& StageModel::getClearTreasures() {
    // An empty list counts as not loaded, so a stage without such bonuses asks the database on
    // each call. The reference is to the stage's own list, which a later `selectTreasures` can
    // change.
    if (clearTreasures.empty()) selectTreasures(SQLiteManager::getInstance(), "clear");
    return clearTreasures;
}

StageModel::Gifts& StageModel::getNoContinueTreasures() {
    if (noContinueTreasures.empty()) selectTreasures(SQLiteManager::getInstance(), "no_continue");
    return noContinueTreasures;
}

StageModel::Gifts& StageModel::getmultiTreasures() {
    if (multiTreasures.empty()) selectTreasures(SQLiteManager::getInstance(), "multi");
    return multiTreasures;
}

bool StageModel::selectTreasures(SQLiteManager* db, const std::string& category) {
    auto listOf = [this](const std::string& name) -> Gifts* {
        if (name == "clear") return &clearTreasures;
        if (name == "no_continue") return &noContinueTreasures;
        const bool isMulti = name == "full_member" || name == "three_member" || name == "two_member";
        return isMulti ? &multiTreasures : nullptr;
    };
    // The three member categories share one list, so "multi" and "two_member" both rebuild the
    // whole of it. A category that fits no list leaves `asked` null: then nothing is cleared, and
    // the rows of each known category are added to their own list.
    Gifts* asked = category == "multi" ? &multiTreasures : listOf(category);
    if (asked) asked->clear();
    bool found = false;
    for (const Row& row : db->getValuesForKeys(
             std::string("SELECT a.bonus_category, ") + kReward +
                 " FROM mst.stage_bonuses a WHERE a.quest_id = ?1 AND a.stage_id = ?2 "
                 "AND a.definite_start_date <= ?3 AND a.definite_end_date >= ?3 ORDER BY a.bonus_id",
             {areaId, stageId, DateTime::now(true).toString()})) {
        RowReader next(row);
        Gifts* gifts = listOf(next.text());
        if (asked && gifts != asked) continue;
        // Set before the reward is built: true means that a row was there, even if it added no
        // gift.
        found = true;
        if (gifts) appendRewardOrGroup(*gifts, db, next);
    }
    return found;
}

// ---- For units of bugs ----

StageModel::Gifts& StageModel::getBugTreasures() {
    if (bugTreasures.empty()) selectBugTreasures(SQLiteManager::getInstance());
    return bugTreasures;
}

bool StageModel::selectBugTreasures(SQLiteManager* db) {
    const auto rows = db->getValuesForKeys(
        std::string("SELECT ") + kReward +
            " FROM mst.stage_bug_bonuses a WHERE a.quest_id = ?1 AND a.stage_id = ?2 "
            "AND a.definite_start_date <= ?3 AND a.definite_end_date >= ?3 ORDER BY a.bonus_id",
        {areaId, stageId, DateTime::now(true).toString()});
    // Unlike `selectTreasures`, this leaves the old list as it was when no row is valid now.
    if (rows.empty()) return false;
    bugTreasures.clear();
    for (const Row& row : rows) appendRewardOrGroup(bugTreasures, db, RowReader(row));
    return true;
}

// ---- For whole groups of quests, for a time ----

std::vector<int> StageModel::getLimitedBonusGroupId() {
    AreaModel* quest = getArea();
    if (!quest) return {};
    // One row for the tile type brings a group in, and a single excluding row takes it out
    // whatever the order of rows, so the removal waits until all are read. With rows for groups 5,
    // 5 and 7, one of the 5s excluding this quest, only 7 is left.
    std::set<int> groups, excluded;
    for (const Row& row : SQLiteManager::getInstance()->getValuesForKeys(
             "SELECT quest_common_bonus_quest_group_id, coalesce(exclusion_quest_type, ''), "
             "coalesce(exclusion_separate_type, ''), coalesce(exclusion_quest_id, 0) "
             "FROM mst.quest_common_bonus_quests WHERE tile_type = ?",
             {AreaModel::fromTileType(quest->getTileType())})) {
        RowReader next(row);
        const int group = next.number();
        groups.insert(group);
        const std::string &type = next.text(), &separateType = next.text();
        if (isExcluded(quest, type, separateType, next.number())) excluded.insert(group);
    }
    for (int group : excluded) groups.erase(group);
    return {groups.begin(), groups.end()};
}

bool StageModel::isLimitedBonusEnabled() {
    AreaModel* quest = getArea();
    if (!quest) return false;
    switch (quest->getType()) {
        case QuestType::Tutorial:
        case QuestType::Ranking:
        case QuestType::Raid:
        case QuestType::RaidEncount:
        case QuestType::Traversal:
            return false;
        default:
            // Only the existence of a row matters, so a constant stands in for the reward columns.
            return !commonBonuses(SQLiteManager::getInstance(), "1", difficultyId, getLimitedBonusGroupId())
                        .empty();
    }
}

StageModel::Gifts& StageModel::getLimitBonusTreasures() {
    if (limitBonusTreasures.empty()) selectLimitBonusTreasures(SQLiteManager::getInstance());
    return limitBonusTreasures;
}

bool StageModel::selectLimitBonusTreasures(SQLiteManager* db) {
    const auto rows = commonBonuses(db, kReward, difficultyId, getLimitedBonusGroupId());
    if (rows.empty()) return false;
    limitBonusTreasures.clear();
    // Here a value of type "accessor" goes to `appendReward` like the others and is not opened as
    // a drop group.
    for (const Row& row : rows) appendReward(limitBonusTreasures, RowReader(row));
    return true;
}

// ---- Weapons of a group ----

// Those without a picture are hidden: one of each rarity stands for the others.
StageModel::Gifts StageModel::getDropAccessors(SQLiteManager* db, int accessorDropId, int count) {
    Gifts gifts;
    std::set<int> hiddenRarities;
    // Sorting by rarity and then by number makes the lowest number the one that is kept among the
    // hidden weapons of a rarity.
    for (const Row& row : db->getValuesForKeys(
             "SELECT DISTINCT a.accessor_id FROM mst.accessor_drops a JOIN mst.accessors b "
             "ON a.accessor_id = b.accessor_id WHERE a.accessor_drop_id = ? ORDER BY b.rarity, a.accessor_id",
             {accessorDropId})) {
        WeaponModel* weapon = WeaponModel::createFromId(RowReader(row).number());
        if (!weapon) continue;
        // Only a weapon without a picture reaches the set, as && stops early. If 10 and 11 have
        // rarity 4 and no picture, and 12 has one, the gifts are 10 and 12.
        if (weapon->getImageFileName().empty() && !hiddenRarities.insert(weapon->getRarity()).second)
            continue;
        GiftItemModel* gift = GiftItemModel::create();
        gift->setType(GiftType::Accessor)->setQuantity(count)->setWeapon(weapon);
        gifts.pushBack(gift);
    }
    return gifts;
}

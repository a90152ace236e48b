// Who fights at a stage's end, what its enemies drop, and whom it pays to take along.
#include "Classes/models/Gift/RewardKinds.h"
#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/Storage/RowReader.h"
#include "Classes/models/Unit/UnitModel.h"
#include "Classes/models/Unit/WeaponModel.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"

using Quorvane::SQLiteManager;

namespace {

void insertNumbers(std::set<int>& numbers, const std::vector<StageModel::Row>& rows) {
    // A new reader for each row starts at the first column, so queries passed here must select the
    // number first. The set drops duplicates and keeps what it already held.
    for (const auto& row : rows) numbers.insert(RowReader(row).number());
}

// Ends inside the WHERE clause so that more conditions can be appended. The numbered parameters
// let the present time, ?3, serve for both dates; a bonus counts on its first and last moment,
// too.
constexpr const char* kFormationBonuses =
    "SELECT a.base_character_id FROM mst.unit_formation_bonus_unit_groups a "
    "JOIN mst.unit_formation_bonuses b "
    "ON a.unit_formation_bonus_unit_group_id = b.unit_formation_bonus_unit_group_id "
    "JOIN mst.unit_formation_bonus_stage_groups c ON b.unit_formation_bonus_id = c.unit_formation_bonus_id "
    "WHERE c.quest_id = ?1 AND c.stage_id = ?2 AND b.start_date <= ?3 AND b.end_date >= ?3";

}  // namespace

std::pair<int, int> StageModel::getPlayedStage() const {
    // The stage's own ids, unless a subclass overrides this. Drops, bosses and entry limits go by
    // this pair, while formation bonuses and restricted weapons use `areaId` and `stageId`
    // directly.
    return {areaId, stageId};
}

std::vector<StageModel::DropId> StageModel::getDropIds() {
    // Empty means not yet read, so a stage without drops runs the query at each call.
    if (!dropIds.empty()) return dropIds;
    const auto [questId, stage] = getPlayedStage();
    for (const Row& row : SQLiteManager::getInstance()->getValuesForKeys(
             "SELECT drop_unit_id, bug, potential_points FROM mst.enemy_habitats "
             "WHERE quest_id = ? AND stage_id = ? AND drop_unit_rate > 0",
             {questId, stage})) {
        RowReader next(row);
        // The declarations on this line run from left to right, which matches the SELECT; the
        // potential points must be read after them.
        const int unitId = next.number(), bug = next.number();
        dropIds.push_back({unitId, bug, next.number()});
    }
    return dropIds;
}

std::set<int> StageModel::getBossDropIds() {
    if (!bossDropIds.empty()) return bossDropIds;
    const auto [questId, stage] = getPlayedStage();
    // The last floor is the highest among all enemies, found before the drop rate is looked at. If
    // floor 3 is the last and nothing drops there, the set is empty, even when floor 2 has drops.
    insertNumbers(bossDropIds,
                  SQLiteManager::getInstance()->getValuesForKeys(
                      "SELECT drop_unit_id FROM mst.enemy_habitats WHERE quest_id = ?1 AND stage_id = ?2 "
                      "AND drop_unit_rate > 0 AND floor_id = (SELECT max(floor_id) FROM mst.enemy_habitats "
                      "WHERE quest_id = ?1 AND stage_id = ?2)",
                      {questId, stage}));
    return bossDropIds;
}

// Those of the last floor, as they are when they rise for the last time.
std::set<int> StageModel::getBossIds() {
    if (!bossIds.empty()) return bossIds;
    const auto [questId, stage] = getPlayedStage();
    // For each enemy of the last floor the inner query takes the state with the highest number
    // that names a character. With 501 in state 1, 502 in state 2 and 0 in state 3 the answer is
    // 502. An enemy without such a state gives null there, and `coalesce` falls back to the
    // character of its own row.
    insertNumbers(bossIds,
                  SQLiteManager::getInstance()->getValuesForKeys(
                      "SELECT coalesce((SELECT b.character_id FROM mst.enemy_habitat_states b "
                      "WHERE b.quest_id = a.quest_id AND b.stage_id = a.stage_id AND b.floor_id = a.floor_id "
                      "AND b.seq_no = a.seq_no AND b.character_id > 0 ORDER BY b.state_no DESC LIMIT 1), "
                      "a.character_id) FROM mst.enemy_habitats a WHERE a.quest_id = ?1 AND a.stage_id = ?2 "
                      "AND a.floor_id = (SELECT max(floor_id) FROM mst.enemy_habitats "
                      "WHERE quest_id = ?1 AND stage_id = ?2)",
                      {questId, stage}));
    return bossIds;
}

StageModel::Gifts& StageModel::getDropItems() {
    if (dropItems.empty()) selectDropItems(SQLiteManager::getInstance());
    return dropItems;
}

bool StageModel::selectDropItems(SQLiteManager* db) {
    const auto [questId, stage] = getPlayedStage();
    const auto rows = db->getValuesForKeys(
        "SELECT drop_item_id, drop_item_count FROM mst.enemy_habitats "
        "WHERE quest_id = ? AND stage_id = ? AND drop_item_rate > 0",
        {questId, stage});
    // Without rows the items held so far stay, and the caller learns it from the false.
    if (rows.empty()) return false;
    dropItems.clear();
    for (const Row& row : rows) {
        RowReader next(row);
        const int itemId = next.number();
        GiftItemModel* item = GiftItemModel::create("item", itemId, next.number());
        // Items that end up without a type are left out. If that happens to all of them, the
        // answer is still true but the list is empty, and `getDropItems` will ask again.
        if (item->getType() != GiftType::None) dropItems.pushBack(item);
    }
    return true;
}

// ---- Formation bonuses ----

std::set<int> StageModel::getFormationBonusUnits() {
    // A flag instead of a test for emptiness, so a stage without bonuses is asked for once. The
    // set stays as it was at that moment: a bonus that starts or ends later doesn't change it in
    // this model.
    if (formationBonusUnitsLoaded) return formationBonusUnits;
    insertNumbers(formationBonusUnits,
                  SQLiteManager::getInstance()->getValuesForKeys(
                      kFormationBonuses, {areaId, stageId, Quorvane::DateTime::now(true).toString()}));
    formationBonusUnitsLoaded = true;
    return formationBonusUnits;
}

std::set<int> StageModel::getFormationBonusUnits(GiftItemModel* reward) {
    // Of a thing its id, of a currency the amount.
    int value = reward->getQuantity();
    if (const UnitModel* unit = reward->getUnit()) value = unit->getId();
    if (const ItemModel* item = reward->getItem()) value = item->getId();
    if (const WeaponModel* weapon = reward->getWeapon()) value = weapon->getWeaponId();
    const std::string type = RewardKind::of(reward->getType()).word;
    std::set<int> units;
    // Not kept, since the answer depends on the reward. The appended conditions go on with ?4 and
    // ?5, so the list of values must keep this order.
    insertNumbers(units, SQLiteManager::getInstance()->getValuesForKeys(
                             std::string(kFormationBonuses) + " AND b.bonus_type = ?4 AND b.bonus_value = ?5",
                             {areaId, stageId, Quorvane::DateTime::now(true).toString(), type, value}));
    return units;
}

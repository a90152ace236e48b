/*
 * Loads a stage's enemy from the master data with one query, and the item of its reward with a
 * second one. The player's own progress, such as `attackCount` or `totalDamage`, isn't read here
 * and keeps its defaults; only hp is set, to its maximum.
 */
#include "Classes/models/TotalWar/TotalWarModel.h"

#include "Classes/models/Storage/RowReader.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"

using Quorvane::SQLiteManager;

TotalWarModel* TotalWarModel::create() {
    auto* model = new TotalWarModel;
    model->autorelease();
    return model;
}

TotalWarModel* TotalWarModel::createFromId(int totalWarId, int questId, int stageId) {
    TotalWarModel* model = create();
    // Without a row the new model isn't handed out; the autorelease pool frees it.
    return model->selectValues(SQLiteManager::getInstance(), totalWarId, questId, stageId) ? model : nullptr;
}

bool TotalWarModel::selectValues(SQLiteManager* db, int war, int quest, int stage) {
    // The inner joins demand an enemy on floor 1 whose character has a `valid_flg` of 3 or more; a
    // missing translation only leaves the name empty.
    const auto rows = db->getValuesForKeys(
        "SELECT a.total_war_id, a.quest_id, a.stage_id, b.character_id, a.hp, a.attack, a.defense, c.color, "
        "coalesce(d.name, ''), a.type, a.challenge_hp_criteria, a.total_war_defeat_rewards_gift_id, "
        "a.auto_play_only_mode FROM mst.total_war_expanded_stages a "
        "JOIN mst.enemy_habitats b ON a.quest_id = b.quest_id AND a.stage_id = b.stage_id AND b.floor_id = 1 "
        "JOIN mst.characters c ON b.character_id = c.character_id "
        "LEFT JOIN mst.characters_i18n d ON b.character_id = d.character_id AND d.language = ? "
        "WHERE a.total_war_id = ? AND a.quest_id = ? AND a.stage_id = ? AND c.valid_flg >= 3 LIMIT 1",
        {Quorvane::Internal::DeviceWrapper::getLanguage(), war, quest, stage});
    if (rows.empty()) return false;
    // The reader hands out the cells in turn, so the lines below must keep the order of the
    // SELECT's columns.
    RowReader row(rows.front());
    totalWarId = row.number();
    questId = row.number();
    stageId = row.number();
    characterId = row.number();
    maxHp = hp = row.wholeReal();
    attack = row.bigNumber();
    defense = row.bigNumber();
    color = static_cast<int>(UnitModel::toColor(row.text()));
    name = row.text();
    isBoss = row.text() == "boss";
    challengeHpCriteria = row.wholeReal();
    defeatRewardsGiftId = row.number();
    // Needs the gift id from the line before.
    defeatRewardItemId = getGiftId(db, defeatRewardsGiftId);
    isAutoPlayOnly = row.number() == 1;
    return true;
}

int TotalWarModel::getGiftId(SQLiteManager* db, int giftId) {
    const auto rows = db->getValuesForKeys(
        "SELECT item_id FROM mst.total_war_defeat_rewards_gift WHERE total_war_defeat_rewards_gift_id = ? "
        "ORDER BY item_count DESC LIMIT 1",
        {giftId});
    return rows.empty() ? 0 : RowReader(rows.front()).number();
}

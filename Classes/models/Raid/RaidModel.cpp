/*
 * Fills a raid boss from the master data and ties the player, team and helper to it.
 * `createFromId` makes an empty model and lets `selectValues` load the boss into it. Who found the
 * boss, its current hit points and the player's part in the fight are not read here and must be
 * set by the caller.
 */
#include "Classes/models/Raid/RaidModel.h"

#include "Classes/models/Friend/FriendModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Storage/RowReader.h"
#include "Classes/models/Team/TeamModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"

RaidModel::RaidModel() = default;
RaidModel::~RaidModel() = default;

RaidModel* RaidModel::create() {
    auto* model = new RaidModel;
    model->autorelease();
    return model;
}

// The result of `selectValues` is not passed on: without a matching row the caller gets a model
// that still has its default values.
RaidModel* RaidModel::createFromId(int raidId, int questId, int stageId, int level, UnitColor color) {
    RaidModel* model = create();
    model->selectValues(Quorvane::SQLiteManager::getInstance(), raidId, questId, stageId, level, color);
    return model;
}

bool RaidModel::selectValues(Quorvane::SQLiteManager* db, int raid, int quest, int stage, int bossLevel,
                             UnitColor bossColor) {
    // The boss stands on the first floor, at the stage's level.
    const auto rows = db->getValuesForKeys(
        "SELECT a.raid_id, a.quest_id, a.stage_id, a.turns, b.character_id, a.level, a.hp, a.attack, "
        "a.defense, "
        "c.color, coalesce(d.name, ''), a.participants_max FROM mst.raid_expanded_stages a "
        "JOIN mst.enemy_habitats b ON a.quest_id = b.quest_id AND a.stage_id = b.stage_id AND b.floor_id = 1 "
        "AND a.level = b.level JOIN mst.characters c ON b.character_id = c.character_id "
        "LEFT JOIN mst.characters_i18n d ON b.character_id = d.character_id AND d.language = ? "
        "WHERE a.raid_id = ? AND a.quest_id = ? AND a.stage_id = ? AND c.valid_flg >= 3 AND a.level = ? "
        "AND c.color = ? LIMIT 1",
        {Quorvane::Internal::DeviceWrapper::getLanguage(), raid, quest, stage, bossLevel,
         UnitModel::fromColor(bossColor)});
    // Leaves before any field is touched, so a failed load keeps the former boss.
    if (rows.empty()) return false;
    // The reads follow the order of the selected columns. A name missing in the device's language
    // comes as an empty text, because its join is a left one.
    RowReader row(rows.front());
    raidId = row.number();
    areaId = row.number();
    stageId = row.number();
    turn = row.number();
    unitId = row.number();
    level = row.number();
    maxHp = row.bigNumber();
    attack = row.bigNumber();
    defense = row.bigNumber();
    color = UnitModel::toColor(row.text());
    raidName = row.text();
    participantsMax = row.number();
    return true;
}

bool RaidModel::isMy() const {
    return hostId == My::player()->getId();
}

void RaidModel::setPlayer(PlayerModel* model) {
    player = model;
}

void RaidModel::setTeam(TeamModel* model) {
    team = model;
}

void RaidModel::setHelper(FriendModel* model) {
    helper = model;
}

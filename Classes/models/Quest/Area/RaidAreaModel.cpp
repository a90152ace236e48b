/*
 * Loads a raid's terms and dates from the `mst` tables and works out from the clock which phase
 * the raid is in. loadExpanded needs `raidId` to be set beforehand; it runs selectRaidsValues and
 * copies the single row into the fields. isVisible and getState then compare those dates with the
 * present moment, so no phase is stored and nothing has to be refreshed when one ends.
 */
#include "Classes/models/Quest/Area/RaidAreaModel.h"

#include "Classes/models/Storage/RowReader.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"

using Quorvane::DateTime;
using Quorvane::SQLiteManager;

int RaidAreaModel::openRaidId = 0;
int RaidAreaModel::openRaidSchedulesId = 0;

RaidAreaModel* RaidAreaModel::create() {
    auto* model = new RaidAreaModel;
    model->autorelease();
    return model;
}

// Both joins are LEFT joins, so a raid with no text in the device language, or with no schedule,
// still gives one row, with '' in the gaps. Two schedules give two rows.
std::vector<AreaModel::Row> RaidAreaModel::selectRaidsValues(SQLiteManager* db, int raidId) {
    return db->getValuesForKeys(
        "SELECT a.raid_id, a.boosts_max, a.boost_damage_multiplier, a.boost_chips_multiplier, "
        "a.boost_points_multiplier, a.tickets_max, a.ticket_recovery_in_seconds, a.consolation_links, "
        "a.player_rank_min, coalesce(b.detail, ''), coalesce(b.image_filename, ''), a.limit_attack, "
        "a.limit_heal, a.limit_skill, coalesce(c.store_close_date, ''), coalesce(c.preview_date, ''), "
        "coalesce(c.open_date, ''), coalesce(c.result_date, ''), coalesce(c.complete_date, '') "
        "FROM mst.raids a LEFT JOIN mst.raids_i18n b ON a.raid_id = b.raid_id AND b.language = ? "
        "LEFT JOIN mst.raid_schedules c ON a.raid_id = c.raid_id WHERE a.raid_id = ?",
        {Quorvane::Internal::DeviceWrapper::getLanguage(), raidId});
}

bool RaidAreaModel::loadExpanded() {
    const auto rows = selectRaidsValues(SQLiteManager::getInstance(), raidId);
    // No row means an unknown raid, several rows mean several schedules. Either way the fields
    // keep their former values.
    if (rows.size() != 1) return false;
    RowReader next(rows.front());
    // The reader moves on one column with each call, so these lines must keep the order of the
    // SELECT, where storeClose comes before the other dates.
    raidId = next.number();
    boosterMax = next.number();
    boostDamageMultiplier = next.real();
    boostChipsMultiplier = next.real();
    boostPointsMultiplier = next.real();
    ticketsMax = next.number();
    ticketRecoveryInSeconds = next.number();
    consolationLinks = next.number();
    playerRankThreshold = next.number();
    raidQuestDetail = next.text();
    raidTopImageFile = next.text();
    buffLimitAttack = next.number();
    buffLimitHeal = next.number();
    // Filled from the column `limit_skill`.
    buffOffvalueAttackCommand = next.real();
    storeClose = next.date(DateTime::unlimited());
    previewOpen = next.date(DateTime::min());
    raidOpen = next.date(DateTime::min());
    raidResultStart = next.date(DateTime::min());
    completeStart = next.date(DateTime::unlimited());
    return true;
}

bool RaidAreaModel::isVisible() {
    const DateTime now = DateTime::now(true);
    return previewOpen <= now && now < storeClose;
}

// A phase ends with its last second; TotalWarAreaModel has other borders.
int RaidAreaModel::getState() const {
    // The tests run from early to late and count on ascending dates. With raidOpen at 12:00:00,
    // that second is still Preview and 12:00:01 is Open.
    const DateTime now = DateTime::now(true);
    if (now < previewOpen) return Hidden;
    if (now <= raidOpen) return Preview;
    if (now <= raidResultStart) return Open;
    if (now <= completeStart) return Calculating;
    return now <= storeClose ? Result : Hidden;
}

/*
 * Reads and writes missions through SQL that joins the master data in `mst` with the player's
 * records in `usr`. The three static tables differ only in a word, a prefix, two SQL conditions
 * and a factory, so one set of methods serves each kind. The lookups choose a source and a
 * condition and hand both to `select`, which turns each row into a model by
 * `MissionModel::copyValues`. Conditions are plain SQL text and rely on the aliases `p`, `m`, `g`
 * and `c` that `select` gives its tables. Saving and cleanup touch the player's table alone, and
 * rewards come from the master data alone.
 */
#include "Classes/models/Mission/MissionTable.h"

#include "Classes/models/Mission/DailyMissionModel.h"
#include "Classes/models/Mission/WeeklyMissionModel.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "platform/engine/base/Make.h"

#include <cstdlib>

using Quorvane::DateTime;
using Quorvane::SQLiteManager;

// Without a period condition `select` leaves out the schedules and joins unlock criteria and
// pictures instead. The "1" as validity is true for each mission.
const MissionTable& MissionTable::normal() {
    static const MissionTable table("normal", "", nullptr, "1", [] { return MissionModel::create(); });
    return table;
}

// A record belongs to a schedule that encloses it: one from the 5th to the 6th fits a schedule
// from the 1st to the 31st, but not one that starts on the 6th.
const MissionTable& MissionTable::daily() {
    static const MissionTable table("daily", "daily_",
                                    "p.begin_date >= g.start_date AND p.expired_date <= g.end_date",
                                    "m.valid_flg >= 3 AND m.is_deleted <> 1",
                                    []() -> MissionModel* { return DailyMissionModel::create(); });
    return table;
}

// Here the record has to begin exactly when the schedule starts; its end isn't compared.
const MissionTable& MissionTable::weekly() {
    static const MissionTable table("weekly", "weekly_", "p.begin_date = g.start_date", "1",
                                    []() -> MissionModel* { return WeeklyMissionModel::create(); });
    return table;
}

// The columns are those of `MissionModel::copyValues`.
engine::Vector<MissionModel*> MissionTable::select(Source source, const std::string& condition,
                                                   int id) const {
    // The prefix "daily_" gives `daily_mission_id` and `mst.daily_missions`; the empty prefix of
    // normal missions gives `mission_id` and `mst.missions`.
    const std::string missionId = idColumn(), missions = "mst." + std::string(prefix) + "missions";
    // Cells are told apart by position alone, so a change here needs the same change in
    // `copyValues`. The left joins leave NULL where a side is lacking, and `coalesce` turns it
    // into a default: a mission without a record gets -1 as its record number and takes its
    // mission number from `m`.
    std::string sql = "SELECT coalesce(p.player_mission_id, -1), coalesce(p." + missionId + ", m." +
                      missionId +
                      "), coalesce(p.begin_date, ''), coalesce(p.expired_date, ''), "
                      "coalesce(p.completed_date, ''), coalesce(p.checked_date, ''), "
                      "coalesce(p.received_date, ''), coalesce(p.receive_expired_date, ''), "
                      "coalesce(p.conditions, 0), coalesce(p.required_count, 0), '" +
                      type + "', coalesce(" + (isInPeriod ? "g" : "m") +
                      ".priority, 0), coalesce(m.mission_category_id, 0), ";
    // Periodic missions get empty cells in these places, so that the row keeps its 24 columns and
    // the later ones don't shift.
    sql += isInPeriod ? "'', '', "
                      : "coalesce(u.unlock_criterion_type, ''), coalesce(u.unlock_criterion_value, ''), ";
    sql +=
        "coalesce(m.achievement_criterion_id, ''), coalesce(c.achievement_criterion_type, ''), "
        "coalesce(c.achievement_criterion_value, ''), coalesce(c.next_id, 0), coalesce(t.title, ''), "
        "coalesce(t.detail, ''), coalesce(t.message, ''), ";
    sql += isInPeriod ? "'', ''" : "coalesce(i.image_filename, ''), coalesce(i.complete_image_filename, '')";

    const std::string sameMission = "p." + missionId + " = m." + missionId;
    // Bound as ?1 and ?2. The conditions of the callers count on the id being ?2.
    ValueVector values = {Quorvane::Internal::DeviceWrapper::getLanguage(), id};
    // The validity test stands in the join and not in WHERE, so a record whose mission is no
    // longer valid still comes out, with defaults for the master data.
    if (source == Source::Records) {
        sql += " FROM " + records() + " p LEFT JOIN " + missions + " m ON " + sameMission + " AND " + isValid;
    } else {
        // Joined on "0" no record ever matches, so the mission comes out without progress even if
        // the player has one.
        sql += " FROM " + missions + " m LEFT JOIN " + records() + " p ON " +
               (source == Source::MissionsAlone ? "0" : sameMission);
    }
    if (isInPeriod) {
        const std::string group = std::string(prefix) + "mission_group";
        sql += " LEFT JOIN (SELECT a." + missionId +
               " AS id, a.priority, b.start_date, b.end_date FROM mst." + group + "s a JOIN mst." + prefix +
               "mission_schedules b ON a." + group + "_id = b." + group + "_id) g ON g.id = ";
        // A record is matched to a schedule by its own dates and not by the clock, so it still
        // finds a schedule that has ended.
        if (source == Source::Records) {
            sql += "p." + missionId + " AND " + isInPeriod;
        } else {
            // Missions are matched to the schedules that run now, both ends included. ?3 is bound
            // only here, as only this branch uses it.
            sql += "m." + missionId + " AND g.start_date <= ?3 AND g.end_date >= ?3";
            values.emplace_back(DateTime::now(true).toString());
        }
    } else {
        sql +=
            " LEFT JOIN mst.mission_unlock_criteria u ON m.unlock_criterion_id = u.unlock_criterion_id "
            "LEFT JOIN mst.missions_i18n i ON m.mission_id = i.mission_id AND i.language = ?1";
    }
    sql +=
        " LEFT JOIN mst.mission_achievement_criteria c "
        "ON m.achievement_criterion_id = c.achievement_criterion_id "
        "LEFT JOIN mst.mission_achievement_criteria_i18n t "
        "ON m.achievement_criterion_id = t.achievement_criterion_id AND t.language = ?1 WHERE " +
        condition + " ORDER BY " + (source == Source::Records ? "p.player_mission_id" : "m." + missionId);

    engine::Vector<MissionModel*> found;
    for (const auto& row : SQLiteManager::getInstance()->getValuesForKeys(sql, values)) {
        // The factory of the kind makes the model, so that a daily row becomes a
        // `DailyMissionModel` although the list holds base pointers.
        MissionModel* mission = create();
        MissionModel::copyValues(row, mission);
        found.pushBack(mission);
    }
    return found;
}

namespace {

// The list is a temporary that ends with the caller's return statement, so the model is passed on
// through a reference of its own and not as a bare pointer out of the list.
MissionModel* firstOf(const engine::Vector<MissionModel*>& found) {
    return found.empty() ? nullptr : engine::pooled(engine::RefPtr<MissionModel>(found.front()));
}

}  // namespace

MissionModel* MissionTable::findRecord(int playerMissionId) const {
    std::string condition = "p.player_mission_id = ?2";
    if (isInPeriod) {
        // Left joins alone would keep the record with defaults. These tests drop it unless its
        // mission, its criterion and its schedule were all found.
        condition += " AND m." + idColumn() +
                     " IS NOT NULL AND c.achievement_criterion_id IS NOT NULL AND g.id IS NOT NULL";
    }
    return firstOf(select(Source::Records, condition, playerMissionId));
}

MissionModel* MissionTable::findMission(int missionId) const {
    return firstOf(select(Source::MissionsAlone, "m." + idColumn() + " = ?2 AND " + isValid, missionId));
}

// With -1 the first half is true for each record. With 7 only category 7 passes, and a record
// without a valid mission drops out, since its category is NULL.
engine::Vector<MissionModel*> MissionTable::records(int categoryId) const {
    return select(Source::Records, "(?2 < 0 OR m.mission_category_id = ?2)", categoryId);
}

// The missions lead the join here, so validity has to be tested in WHERE; in the join it would
// filter nothing out.
engine::Vector<MissionModel*> MissionTable::missions(int categoryId) const {
    return select(Source::Missions, "(?2 < 0 OR m.mission_category_id = ?2) AND " + std::string(isValid),
                  categoryId);
}

// REPLACE puts a whole new row in the place of one with the same key, so a column left out would
// lose its old value. The values stand in the order of the column names.
bool MissionTable::save(SQLiteManager* db, MissionModel* mission) const {
    return db->replaceValues(
        "REPLACE INTO " + records() + " (player_mission_id, " + idColumn() +
            ", begin_date, expired_date, completed_date, checked_date, received_date, "
            "receive_expired_date, conditions, required_count) "
            "VALUES (?, ?, ?, ?, ?, ?, ?, ?, ?, ?)",
        {mission->getPlayerMissionId(), mission->getMissionId(), mission->getBeginDate().toString(),
         mission->getExpiredDate().toString(), mission->getCompletedDate().toString(),
         mission->getCheckedDate().toString(), mission->getReceivedDate().toString(),
         mission->getReceiveExpiredDate().toString(), mission->getProgress(), mission->getProgressMax()});
}

// Records 3, 4 and 5 with 3 and 5 to keep lose 4. An empty set deletes all records of this kind.
void MissionTable::cleanup(const std::set<int>& keep) const {
    SQLiteManager* db = SQLiteManager::getInstance();
    for (const auto& row : db->getValuesForKeys("SELECT player_mission_id FROM " + records())) {
        const int id = std::atoi(row.front().c_str());
        if (keep.count(id) == 0)
            db->deleteForKey("DELETE FROM " + records() + " WHERE player_mission_id = ?", {id});
    }
}

std::vector<std::vector<std::string>> MissionTable::rewardsOf(int missionId) const {
    // Comparing addresses is enough, because `daily()` returns the same static object at each
    // call.
    const bool isGrouped = this == &daily();
    std::string sql =
        "SELECT b.achievement_type, b.achievement_value, b.achievement_count, b.level, b.hp_plus, "
        "b.attack_plus, b.defense_plus, b.heal_plus, b.skill_level, b.bug, b.potential_points, " +
        std::string(isGrouped ? "g.achievement_group_id" : "''") + " FROM mst." + prefix + "missions a ";
    // A daily mission reaches its rewards through a group, which can hold several, the highest
    // priority first. The other kinds name their reward directly and leave the group cell empty,
    // so a row has 12 cells either way.
    sql += isGrouped
               ? "JOIN mst.mission_achievement_groups g ON a.achievement_group_id = g.achievement_group_id "
                 "JOIN mst.mission_achievement b ON g.achievement_id = b.achievement_id "
               : "JOIN mst.mission_achievement b ON a.achievement_id = b.achievement_id ";
    sql += "WHERE a." + idColumn() + " = ?";
    if (isGrouped) sql += " ORDER BY g.priority DESC";
    return SQLiteManager::getInstance()->getValuesForKeys(sql, {missionId});
}

/*
 * Writes quests, schedules, stages and progress straight into the test database as SQL rows.
 * Before each test the fixture puts the sample masters in place, sets clock and player, and
 * deletes the progress an earlier test has stored. quest(), schedule() and stage() build their
 * values as text and pass them through insert() to run(), which fails the test with the statement
 * and the database's message.
 */
#pragma once

#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/Storage/Tables.h"
#include "tests/support/Database.h"

// The sample master data, with a test's own quests from number 1000 on. It is Wednesday, 2020-06-03 12:30,
// and the player is number 10.
//
//     quest(1001, "event");
//     schedule(1001, "2020-06-05 00:00:00", "2020-06-30 00:00:00");
//     stage(1001, 1, "new");
class QuestRows : public Database {
protected:
    // The tables are made once for the suite. Of the player's tables, SetUp() empties just the two
    // with progress and counts.
    static void SetUpTestSuite() {
        Database::SetUpTestSuite();
        ASSERT_TRUE(Tables::createCacheTables() && Tables::createUserTables());
    }
    void SetUp() override {
        useSampleMasters();
        now("2020-06-03 12:30:00");
        My::player()->setId(10);
        run("DELETE FROM usr.player_quests");
        run("DELETE FROM usr.player_available_stage_counts");
    }
    void TearDown() override {
        now("");
        My::player()->init();
    }

    static void now(const char* date) { Quorvane::DateTime::setDesignedTime(date); }
    static Quorvane::DateTime date(const char* text) { return Quorvane::DateTime::fromString(text); }
    // ASSERT_TRUE needs a function returning void and leaves only this one. After a failed
    // statement the test is marked as failed but goes on.
    static void run(const std::string& sql) {
        ASSERT_TRUE(db()->exec(sql)) << sql << ": " << db()->getLastErrMsg();
    }
    // Values as they stand in SQL, by the names of their columns.
    static void insert(const std::string& tableAndColumns, const std::string& values) {
        // REPLACE lets a later row take the place of one with the same key, be it a sample row or
        // a test's own. Columns that aren't named get their defaults, not the old values.
        run("REPLACE INTO " + tableAndColumns + " VALUES (" + values + ")");
    }
    // The text goes in as it stands, so it must not contain a single quote.
    static std::string quoted(const std::string& text) { return "'" + text + "'"; }

    static void quest(int id, const std::string& type) {
        insert("mst.quests (quest_id, quest_type, completable_time, valid_flg)",
               std::to_string(id) + ", " + quoted(type) + ", 'anytime', 3");
    }
    static void schedule(int questId, const std::string& start, const std::string& end,
                         int countdownDays = 0) {
        insert("mst.quest_schedules (quest_id, start_date, end_date, open_remaining_days)",
               std::to_string(questId) + ", " + quoted(start) + ", " + quoted(end) + ", " +
                   std::to_string(countdownDays));
    }
    // With the player's progress, where there is any.
    static void stage(int questId, int stageId, const std::string& progress = "",
                      const std::string& times = "anytime") {
        const std::string ids = std::to_string(questId) + ", " + std::to_string(stageId);
        insert("mst.stages (quest_id, stage_id, stage_type, completable_time, valid_flg, is_deleted)",
               ids + ", 'normal', " + quoted(times) + ", 3, 0");
        if (progress.empty()) return;
        insert("usr.player_quests (quest_id, stage_id, completed)", ids + ", " + quoted(progress));
        // Comes after the insert, since the counts are worked out from the stored progress.
        ASSERT_TRUE(StageModel::updatePlayerAvailableStageCounts());
    }
};

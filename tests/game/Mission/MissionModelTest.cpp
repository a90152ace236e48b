/*
 * Tests missions as they are stored and read: their state from dates, guide levels, daily and
 * weekly schedules, searches and panel boards. The fixture fixes the clock, empties the mission
 * tables and adds one reward and two criteria, after which each test writes the rows it needs.
 * Master rows say what a mission is, and a saved player record says how far the player has come.
 * Most lookups depend on both and on the clock, so rows and dates are set before anything is
 * asked.
 */
#include "Classes/models/Gift/GiftItemModel.h"
#include "Classes/models/Mission/DailyMissionModel.h"
#include "Classes/models/Mission/Missions.h"
#include "Classes/models/Mission/PanelMissionModel.h"
#include "Classes/models/Mission/WeeklyMissionModel.h"
#include "tests/game/Quest/QuestRows.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

// Missions of a test's own, in place of the sample's. It is 2020-01-10 12:00.
class MissionModelTest : public QuestRows {
protected:
    void SetUp() override {
        // The base has to set up first, as the clock, the database and the insert helpers used
        // below come from it.
        QuestRows::SetUp();
        now("2020-01-10 12:00:00");
        // The deletes and the basic rows go into one transaction, so the tables change together or
        // not at all.
        ASSERT_TRUE(db()->beginTransaction());
        for (const char* table :
             {"mst.missions", "mst.mission_categories", "mst.daily_missions", "mst.daily_mission_groups",
              "mst.daily_mission_schedules", "mst.weekly_missions", "mst.weekly_mission_groups",
              "mst.weekly_mission_schedules", "mst.mission_achievement_criteria", "mst.mission_achievement",
              "mst.mission_achievement_groups", "mst.panel_missions", "mst.panel_mission_groups",
              "mst.panel_missions_i18n", "usr.player_missions", "usr.player_daily_missions",
              "usr.player_weekly_missions"})
            run(std::string("DELETE FROM ") + table);
        // The reward 'ten' and the criterion 'any' are the defaults of mission() below, so a
        // mission made without them would point at nothing.
        insert("mst.mission_achievement (achievement_id, achievement_type, achievement_value)",
               "'ten', 'link', 10");
        run("INSERT INTO mst.mission_achievement_criteria VALUES ('any', 'login_count', '', 1, 0), "
            "('exam', 'specific_quest_clear', '53-7', 1, 0)");
        ASSERT_TRUE(db()->commit());
    }

    // The start lies years before the fixed clock, so the end alone decides whether a category
    // runs.
    static void category(int id, const std::string& type, int priority,
                         const std::string& end = "2037-12-31 23:59:59") {
        insert("mst.mission_categories (mission_category_id, type, priority, start_date, end_date)",
               std::to_string(id) + ", " + quoted(type) + ", " + std::to_string(priority) +
                   ", '2016-01-01 00:00:00', " + quoted(end));
    }
    // The id serves as the priority too, so missions of one category come in the order of their
    // ids.
    static void mission(int id, int categoryId, const std::string& reward = "ten",
                        const std::string& criterion = "any") {
        insert(
            "mst.missions (mission_id, mission_category_id, priority, achievement_id, "
            "achievement_criterion_id)",
            std::to_string(id) + ", " + std::to_string(categoryId) + ", " + std::to_string(id) + ", " +
                quoted(reward) + ", " + quoted(criterion));
    }
    // The player has begun it; the dates as texts, "" for never.
    static void begin(int id, const char* completed = "", const char* received = "") {
        MissionModel* mission = MissionModel::createFromId(id);
        ASSERT_TRUE(mission);
        // Keeps the two kinds of id apart: mission 3 is stored as player mission 103. Beginning it
        // again writes to the same record, which lets a test move a mission on.
        mission->setPlayerMissionId(id + 100);
        mission->setBeginDate(date("2020-01-01 00:00:00"));
        mission->setCompletedDate(date(completed));
        mission->setReceivedDate(date(received));
        ASSERT_TRUE(mission->save());
    }
    static std::vector<int> ids(const engine::Vector<MissionModel*>& missions) {
        std::vector<int> found;
        for (const MissionModel* mission : missions) found.push_back(mission->getMissionId());
        return found;
    }
};

constexpr const char* kPast = "2020-01-05 00:00:00";

}  // namespace

TEST_F(MissionModelTest, DatesDecideHowItStands) {
    mission(1, 1);
    // Each row sets dates that speak for different states, to show which one wins. A start one
    // second ahead beats completion and receipt. A receipt beats a deadline that has passed. A
    // completed mission outlives its own expiry while the reward can still be taken, but a receive
    // deadline equal to the clock is already over. An expiry one second ahead leaves the mission
    // active.
    const struct {
        const char *begin, *checked, *completed, *received, *expired, *receiveExpired;
        MissionState state;
        bool isActive;
    } kCases[] = {
        {"2020-01-10 12:00:01", "", kPast, kPast, "", "", MissionState::Upcoming, false},
        {"2020-01-01 00:00:00", "", kPast, kPast, "", kPast, MissionState::Received, false},
        {"2020-01-01 00:00:00", "", kPast, "", kPast, "2020-01-11 00:00:00", MissionState::Completed, false},
        {"2020-01-01 00:00:00", "", kPast, "", "", "2020-01-10 12:00:00", MissionState::Expired, false},
        {"2020-01-01 00:00:00", "2020-01-10 12:00:00", "", "", "2020-01-10 12:00:01", "",
         MissionState::Checked, true},
        {"2020-01-01 00:00:00", "", "", "", "", "", MissionState::New, true},
    };
    for (const auto& one : kCases) {
        MissionModel* written = MissionModel::createFromId(1);
        // Each case is stored under the same id 5, so it replaces the one before and just one
        // record is left for the cleanup at the end.
        written->setPlayerMissionId(5);
        written->setBeginDate(date(one.begin));
        written->setCheckedDate(date(one.checked));
        written->setCompletedDate(date(one.completed));
        written->setReceivedDate(date(one.received));
        written->setExpiredDate(date(one.expired));
        written->setReceiveExpiredDate(date(one.receiveExpired));
        // Too large for 32 bits, so a narrower column or variable on the way would change it.
        written->setProgressMax(2500000000000000);
        ASSERT_TRUE(written->save());
        // Reads the stored record by player mission id, whereas createFromId() goes by mission id.
        // The checks therefore see what was saved, not the object in memory.
        MissionModel* read = MissionModel::create(5);
        ASSERT_TRUE(read);
        EXPECT_EQ(read->getStatus(), one.state) << one.begin << one.checked;
        EXPECT_EQ(read->isActive(), one.isActive);
        EXPECT_EQ(read->getProgressMax(), 2500000000000000);
    }
    EXPECT_EQ(MissionModel::createFromId(1)->getStatus(), MissionState::Upcoming) << "nobody has begun it";
    EXPECT_FALSE(MissionModel::createFromId(2));
    MissionModel::cleanup({});
    // An empty list names no record to keep, so number 5 is gone.
    EXPECT_FALSE(MissionModel::create(5));
}

TEST_F(MissionModelTest, GuideMissionsLeadFromLevelToLevel) {
    category(1, "guide", 10);
    category(2, "guide", 20);
    // Categories 2 and 3 share priority 20, and the higher id comes first: category 3 becomes
    // level 2 and category 2 becomes level 3.
    category(3, "guide", 20);
    mission(1, 1);
    // The reward "nothing" has no row, so mission 2 is left out, but its level 2 stays as an empty
    // one and is still counted.
    mission(2, 3, "nothing");  // a level without a mission that gives anything
    mission(3, 2);
    mission(4, 2, "ten", "exam");
    begin(1, kPast, kPast);
    begin(3, kPast);
    begin(4);

    Missions missions;
    auto levels = missions.ofGuideMissionsSortedByLevel();
    EXPECT_THAT(ids(levels[1]), ElementsAre(1));
    EXPECT_TRUE(levels[2].empty());
    EXPECT_THAT(ids(levels[3]), ElementsAre(3, 4));
    ASSERT_TRUE(missions.nextGuideMission());
    // Mission 3 is completed and only its reward is open, so the next one to do is 4, which is
    // also the last of its level.
    EXPECT_EQ(missions.nextGuideMission()->getMissionId(), 4);
    ASSERT_TRUE(missions.openedLastGuideMission());
    EXPECT_EQ(missions.openedLastGuideMission()->getMissionId(), 4);
    StageModel* exam = StageModel::create();
    // The exam's criterion value is '53-7'. The part after the dash is compared with the stage id,
    // so 7 leads to level 3 and 53 to none.
    exam->setStageId(7);
    EXPECT_EQ(missions.getGuideMissionLevelFromExamStage(exam), 3);
    exam->setStageId(53);
    EXPECT_EQ(missions.getGuideMissionLevelFromExamStage(exam), -1);

    EXPECT_TRUE(Missions::hasActiveGuideMission());
    begin(3, kPast, kPast);
    begin(4, kPast, kPast);
    // This static question looks at the stored records and sees the change at once, while the
    // Missions object goes on answering from its cache.
    EXPECT_FALSE(Missions::hasActiveGuideMission());
    EXPECT_TRUE(missions.nextGuideMission()) << "until the cache is cleared";
    missions.clearCache();
    EXPECT_FALSE(missions.nextGuideMission());
}

TEST_F(MissionModelTest, PeriodicMissionsCountWhileAScheduleRuns) {
    category(1, "daily", 1);
    mission(1, 1);
    mission(2, 1);
    run("INSERT INTO mst.daily_missions VALUES (1, 'any', 'both', 1, 3, 0), (2, 'any', 'both', 1, 2, 0)");
    // Daily mission 1 is in both groups, and both schedules run at the fixed time, so it counts
    // twice. Daily mission 2 is in neither.
    run("INSERT INTO mst.daily_mission_groups VALUES ('a', 1, 7), ('b', 1, 8)");
    run("INSERT INTO mst.daily_mission_schedules VALUES "
        "(1, '2020-01-01 00:00:00', '2020-01-31 00:00:00', 'a'), "
        "(2, '2020-01-10 00:00:00', '2020-01-10 23:59:59', 'b')");
    run("INSERT INTO mst.weekly_missions VALUES (1, 'any', 'ten', 1)");
    run("INSERT INTO mst.weekly_mission_groups VALUES ('w', 1, 5)");
    // Ended on 9 January, a day before the fixed clock, so the weekly mission isn't offered as
    // new.
    run("INSERT INTO mst.weekly_mission_schedules VALUES "
        "(1, '2020-01-06 00:00:00', '2020-01-09 00:00:00', 'w')");
    run("INSERT INTO mst.mission_achievement (achievement_id, achievement_type, achievement_value) VALUES "
        "('bits', 'bit', 5), ('odd', 'riches', 5)");
    // The last number is the priority within the group: 'bits' with 2 comes before 'ten' with 1.
    // 'odd' would lead with 3, but its type 'riches' is unknown.
    run("INSERT INTO mst.mission_achievement_groups VALUES (1, 'both', 'ten', 1), (2, 'both', 'bits', 2), "
        "(3, 'both', 'odd', 3)");

    MissionModel::Category* category = MissionModel::Category::createFromType(MissionCategoryType::Daily);
    ASSERT_TRUE(category);
    // Two ordinary missions and the daily one in groups a and b make 4.
    EXPECT_EQ(category->getTotalMissionCount(), 4) << "the daily one for each of its groups; no weekly one";
    EXPECT_FALSE(DailyMissionModel::createFromId(2)) << "isn't valid";

    MissionModel* daily = DailyMissionModel::createFromId(1);
    ASSERT_TRUE(daily);
    ASSERT_EQ(daily->getAchievements().size(), 2u) << "unknown rewards are left out";
    EXPECT_EQ(daily->getAchievements()[0]->getType(), GiftType::Bit) << "the highest priority first";
    EXPECT_EQ(daily->getAchievementIcon(), "mission_ico_both.png");
    daily->setPlayerMissionId(3);
    daily->setBeginDate(date("2020-01-10 00:00:00"));
    daily->setExpiredDate(date("2020-02-01 00:00:00"));  // longer than any schedule
    ASSERT_TRUE(daily->save());
    // The record was saved, but no schedule reaches to 1 February, so it isn't given out. Once its
    // expiry equals the end of the second schedule it can be read.
    EXPECT_FALSE(DailyMissionModel::create(3));
    EXPECT_EQ(DailyMissionModel::getMissions(1).size(), 1u);
    daily->setExpiredDate(date("2020-01-10 23:59:59"));
    ASSERT_TRUE(daily->save());
    ASSERT_TRUE(DailyMissionModel::create(3));
    EXPECT_EQ(DailyMissionModel::create(3)->getType(), MissionType::Daily);

    MissionModel* weekly = WeeklyMissionModel::createFromId(1);
    ASSERT_TRUE(weekly);
    // The same number as the daily record; the two are stored apart, so neither replaces the
    // other.
    weekly->setPlayerMissionId(3);
    weekly->setBeginDate(date("2020-01-06 00:00:00"));
    weekly->setCompletedDate(date(kPast));
    ASSERT_TRUE(weekly->save());
    // The schedule is over, but the mission is completed and its reward not received, so it can
    // still be read. Its priority 5 comes from the group's row.
    ASSERT_TRUE(WeeklyMissionModel::create(3));
    EXPECT_EQ(WeeklyMissionModel::create(3)->getPriority(), 5);

    EXPECT_FALSE(category->isClosed());
    EXPECT_EQ(category->getMissions().back()->getType(), MissionType::Weekly);
    weekly->setReceivedDate(date(kPast));
    weekly->setExpiredDate(date("2020-01-09 00:00:00"));
    ASSERT_TRUE(weekly->save());
    // Removes the daily record, so that with the weekly one received and expired nothing is left.
    // The ordinary missions 1 and 2 were never begun and don't keep the category open.
    DailyMissionModel::cleanup({});
    EXPECT_TRUE(MissionModel::Category::createFromId(1)->getMissions().empty()) << "received and over";
    EXPECT_TRUE(MissionModel::Category::createFromId(1)->isClosed());
}

TEST_F(MissionModelTest, MissionsAreFoundByWhatTheyAre) {
    category(1, "special", 1);
    category(2, "guide", 1);
    mission(1, 1);
    mission(2, 2, "ten", "exam");
    mission(3, 4);  // of no category
    Missions missions;
    // The list is filled by hand and nothing is saved, so the searches below work on these objects
    // and not on player records.
    for (int id : {1, 2, 3}) missions.all().pushBack(MissionModel::createFromId(id));
    // Gives mission 1 a start in the past, which makes it New, while 2 and 3 have none and stay
    // Upcoming.
    missions.all()[0]->setBeginDate(date(kPast));
    EXPECT_THAT(ids(missions.of(MissionCategoryType::Special)), ElementsAre(1));
    EXPECT_THAT(ids(missions.of(MissionCategoryType::Special, MissionState::New)), ElementsAre(1));
    // Mission 3 is found by its type although its category 4 doesn't exist; a search by category
    // would need that row.
    EXPECT_THAT(ids(missions.of(MissionType::Normal, MissionState::Upcoming)), ElementsAre(2, 3));
    EXPECT_THAT(ids(missions.of(AchievementCriterionType::SpecificQuestClear, "53-7")), ElementsAre(2));
    // Mission 2 is the only guide mission and has the exam's criterion, so both conditions
    // together match nothing.
    EXPECT_THAT(ids(missions.of(MissionCategoryType::Guide, AchievementCriterionType::LoginCount)),
                ElementsAre());
    EXPECT_EQ(MissionModel::toAchievementCriterionType("unit_sell"), AchievementCriterionType::UnitSell);
    EXPECT_EQ(MissionModel::toAchievementCriterionType("client_events"),
              static_cast<AchievementCriterionType>(33));
}

TEST_F(MissionModelTest, ABoardIsOfferedWithItsRunningPages) {
    for (int id : {10, 11, 12}) {
        // Page 11 ended one second before the clock and is over. Pages 10 and 12 end exactly at
        // the clock and still run, so the end belongs to the time.
        category(id, "panel", 1, id == 11 ? "2020-01-10 11:59:59" : "2020-01-10 12:00:00");
        mission(id, id);
    }
    run("INSERT INTO mst.panel_missions VALUES (1, '2016-01-01 00:00:00', '2037-01-01 00:00:00'), "
        "(2, '2016-01-01 00:00:00', '2037-01-01 00:00:00')");
    run("INSERT INTO mst.panel_missions_i18n (panel_mission_id, language, icon_image, title_image) VALUES "
        "(1, 'en', 'a.png', 'b.png'), (2, 'en', 'c.png', 'd.png')");
    // Board 1 has only the ended page 11 and can't be offered, so board 2 is chosen, whose title
    // image is d.png.
    run("INSERT INTO mst.panel_mission_groups VALUES (1, 11), (2, 12), (2, 11), (2, 10)");
    PanelMissionModel* board = PanelMissionModel::getAvailablePanelMission();
    ASSERT_TRUE(board);
    EXPECT_EQ(board->titleImage, "d.png");
    auto levels = board->getPanelMissionSortedByLevel();
    // Page 11 is left out and the remaining ones are numbered without a gap. With equal priorities
    // 10 comes before 12, although 12 was inserted first.
    ASSERT_EQ(levels.size(), 2u);
    EXPECT_THAT(ids(levels[1]), ElementsAre(10));
    EXPECT_THAT(ids(levels[2]), ElementsAre(12));
}

#include "Classes/models/Quest/Area/AreaBonus.h"
#include "Classes/models/Quest/Area/GuerillaAreaModel.h"
#include "Classes/models/Quest/Area/LockAreaModel.h"
#include "Classes/models/Quest/Area/RaidAreaModel.h"
#include "Classes/models/Quest/Area/RankingAreaModel.h"
#include "Classes/models/Quest/Area/StoryChapter.h"
#include "Classes/models/Quest/Area/TraversalAreaModel.h"
#include "Classes/models/Quest/Area/WeeklyAreaModel.h"
#include "Classes/models/Quest/Stage/GimmickModel.h"
#include "platform/engine/base/WeakPtr.h"
#include "tests/game/Quest/QuestRows.h"

#include <gmock/gmock.h>

using Quorvane::DateTime;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class AreaModelTest : public QuestRows {
protected:
    static std::vector<std::string> texts(const std::vector<DateTime>& dates) {
        std::vector<std::string> list;
        for (const DateTime& date : dates) list.push_back(date.toString());
        return list;
    }
    template <class Areas>
    static std::vector<int> ids(const Areas& areas) {
        std::vector<int> list;
        for (const auto* area : areas) {
            if (area->getAreaId() >= 1000) list.push_back(area->getAreaId());
        }
        return list;
    }
};

TEST_F(AreaModelTest, EachKindSaysWhenItIsThere) {
    struct {
        const char* type;
        bool hasSchedule, available, visible, announced, reservable;
    } cases[] = {
        {"normal", false, false, false, false, false}, {"event", true, false, true, true, true},
        {"loop", true, false, true, true, true},       {"lock", true, false, false, false, false},
        {"lock_event", true, false, true, true, true}, {"event", false, false, false, false, true},
    };
    for (const auto& expected : cases) {
        SetUp();
        quest(1001, expected.type);
        stage(1001, 1, "new");
        if (expected.hasSchedule) schedule(1001, "2020-06-05 00:00:00", "2020-06-30 23:59:59", 3);
        AreaModel* area = AreaModel::create(1001);
        ASSERT_TRUE(area) << expected.type << ": " << db()->getLastErrMsg();
        EXPECT_EQ(area->isAvailable(), expected.available) << expected.type;
        EXPECT_EQ(area->isVisible(), expected.visible) << expected.type;
        EXPECT_EQ(area->shouldShowOnSchedule(), expected.announced) << expected.type;
        EXPECT_EQ(area->canReserve(), expected.reservable) << expected.type;
    }
    // Its first and its last second count.
    for (const char* second : {"2020-06-05 00:00:00", "2020-06-30 23:59:59"}) {
        schedule(1001, "2020-06-05 00:00:00", "2020-06-30 23:59:59");
        now(second);
        EXPECT_TRUE(AreaModel::create(1001)->isAvailable()) << second;
    }
    now("2020-07-01 00:00:00");
    EXPECT_FALSE(AreaModel::create(1001)->isAvailable());
    EXPECT_FALSE(AreaModel::create(-1));
    EXPECT_FALSE(EventAreaModel::create(-1));
    EXPECT_FALSE(AreaModel::create(1999));
}

TEST_F(AreaModelTest, ProgressIsCountedOverItsStages) {
    struct {
        std::vector<const char*> stages;
        QuestStatus status;
        const char* playable;  // how many
    } cases[] = {
        {{"clear", "new"}, QuestStatus::New, "2"},     {{"clear", "unclear"}, QuestStatus::Unclear, "2"},
        {{"clear", "clear"}, QuestStatus::Clear, "2"}, {{"", ""}, QuestStatus::None, ""},
        {{"reset"}, QuestStatus::None, "1"},
    };
    for (const auto& expected : cases) {
        SetUp();
        quest(1001, "normal");
        schedule(1001, "2020-01-01 00:00:00", "2020-12-31 23:59:59");
        int id = 0;
        for (const char* progress : expected.stages) stage(1001, ++id, progress);
        AreaModel* area = AreaModel::create(1001);
        EXPECT_EQ(area->getStatus(), expected.status) << expected.stages[0];
        EXPECT_EQ(std::to_string(area->availableStageCount), *expected.playable ? expected.playable : "0");
        EXPECT_EQ(area->isAvailable(), expected.status != QuestStatus::None);
    }
    SetUp();
    quest(1003, "normal");
    schedule(1003, "2020-01-01 00:00:00", "2020-12-31 23:59:59");
    stage(1003, 1, "clear", "once");
    EXPECT_EQ(AreaModel::create(1003)->getStatus(), QuestStatus::Clear);
    EXPECT_FALSE(AreaModel::create(1003)->isAvailable()) << "it is done once and for all";
}

TEST_F(AreaModelTest, OfSeveralSchedulesTheOneOfTheDayCounts) {
    quest(1001, "event");
    stage(1001, 1, "new");
    schedule(1001, "2020-05-01 00:00:00", "2020-05-10 00:00:00");
    schedule(1001, "2020-06-01 00:00:00", "2020-06-10 00:00:00");
    schedule(1001, "2020-09-01 00:00:00", "2020-09-10 00:00:00");
    EXPECT_EQ(AreaModel::create(1001)->getEnd(), date("2020-06-10 00:00:00"));
    EXPECT_THAT(ids(EventAreaModel::getAreas()), ElementsAre(1001, 1001, 1001));
    EXPECT_THAT(ids(EventAreaModel::getAvailableAreas()), ElementsAre(1001));
    now("2020-07-01 00:00:00");
    EXPECT_EQ(AreaModel::create(1001)->getEnd(), date("2020-09-10 00:00:00")) << "the last";
}

TEST_F(AreaModelTest, WeeklyQuestsOpenOnTheirDays) {
    quest(1001, "weekly");
    stage(1001, 1, "new");
    insert("mst.weekly_quests (quest_id, start_date, end_date, sun, mon, tue, wed, thu, fri, sat)",
           "1001, '2020-01-01 00:00:00', '2020-06-10 12:00:00', 0, 1, 1, 1, 1, 1, 0");
    WeeklyAreaModel* area = WeeklyAreaModel::create(1001);
    EXPECT_TRUE(area->isAvailable() && area->isVisible() && area->shouldShowOnSchedule());
    EXPECT_EQ(area->getRecentStart(), date("2020-06-08 00:00:00"));
    EXPECT_EQ(area->getRecentEnd(), date("2020-06-12 23:59:59"));
    EXPECT_THAT(texts(area->getRecentStartDates(4)),
                ElementsAre("2020-06-08 00:00:00", "2020-06-15 00:00:00"));
    now("2020-06-07 12:00:00");
    EXPECT_FALSE(area->isAvailable()) << "a Sunday";
    for (bool isOpen : {true, false}) {
        for (int day = 0; day < 7; ++day) area->setAvailable(Quorvane::DayOfWeek(day), isOpen);
        EXPECT_TRUE(area->getRecentStart().isUnlimited());
        EXPECT_THAT(area->getRecentStartDates(4), IsEmpty());
        EXPECT_FALSE(area->shouldShowOnSchedule());
    }
}

TEST_F(AreaModelTest, TimeSlotsMoveOnFromDayToDay) {
    for (const char* slot : {"midnight", "morning", "noon", "night"}) {
        run(std::string("DELETE FROM mst.") + slot + "_guerilla_times");
        const int first = slot == std::string("noon") ? 11 : 20;
        for (int type = 1; type <= 3; ++type) {
            insert(std::string("mst.") + slot + "_guerilla_times",
                   std::to_string(type) + ", '" + std::to_string(first + type - 1) + ":00:00', '" +
                       std::to_string(first + type) + ":00:00'");
        }
    }
    quest(1001, "guerilla");
    schedule(1001, "2020-06-01 00:00:00", "2020-06-06 23:59:59");
    stage(1001, 1, "new");
    insert("mst.guerilla_quests", "1, 1001, 'noon'");
    auto* area = dynamic_cast<GuerillaAreaModel*>(AreaModel::create(1001));
    ASSERT_TRUE(area);
    EXPECT_TRUE(area->isVisible() && GuerillaAreaModel::isActive() && GuerillaAreaModel::isGuerillaTimeNow());
    EXPECT_EQ(area->getStart(DateTime::now(true)), date("2020-06-03 12:00:00"));
    EXPECT_EQ(area->getEnd(date("2020-06-03 13:00:00")), date("2020-06-03 13:00:00"));
    EXPECT_EQ(area->getStart(date("2020-06-03 13:00:01")), date("2020-06-04 13:00:00"));
    EXPECT_THAT(texts(area->getRecentStartDates(6)),
                ElementsAre("2020-06-04 13:00:00", "2020-06-05 11:00:00", "2020-06-06 12:00:00"));

    // Two slots a day; none at all.
    insert("mst.guerilla_quests", "2, 1001, 'night'");
    EXPECT_THAT(texts(area->getRecentStartDates(3)),
                ElementsAre("2020-06-03 21:00:00", "2020-06-04 13:00:00", "2020-06-04 22:00:00"));
    run("DELETE FROM mst.guerilla_quests WHERE quest_id = 1001");
    EXPECT_THAT(area->getRecentStartDates(6), IsEmpty());
    EXPECT_EQ(area->getStart(DateTime::now(true)), DateTime::min());
}

TEST_F(AreaModelTest, RankingsHavePhases) {
    quest(1001, "ranking");
    schedule(1001, "2020-06-01 00:00:00", "2020-06-02 00:00:00");
    stage(1001, 1, "new");
    insert("mst.ranking_expanded_quests", "1001, 5, '2020-05-30 00:00:00', '2020-06-30 00:00:00'");
    RankingAreaModel* area = RankingAreaModel::create(1001);
    EXPECT_TRUE(area->isVisible());
    EXPECT_FALSE(area->isAvailable());
    RankingAreaModel::setRankingFixed(std::nullopt);
    EXPECT_EQ(area->getState(), RankingAreaModel::Ended);
    RankingAreaModel::setRankingFixed(false);
    EXPECT_EQ(area->getState(), RankingAreaModel::Calculating);
    RankingAreaModel::setRankingFixed(true);
    EXPECT_EQ(area->getState(), RankingAreaModel::Result);
    for (auto [second, state] : {std::pair("2020-05-29 00:00:00", RankingAreaModel::Hidden),
                                 std::pair("2020-06-01 00:00:00", RankingAreaModel::Preview),
                                 std::pair("2020-06-02 00:00:00", RankingAreaModel::Open),
                                 std::pair("2020-06-30 00:00:01", RankingAreaModel::Hidden)}) {
        now(second);
        EXPECT_EQ(area->getState(), state) << second;
    }
}

// Without its raid in the master data a raid's quest is none at all, and the lists go on without it.
TEST_F(AreaModelTest, RaidsNeedTheirRaid) {
    quest(1001, "raid");
    schedule(1001, "2020-06-01 00:00:00", "2020-06-30 00:00:00");
    quest(1002, "raid_encount");
    schedule(1002, "2020-06-01 00:00:00", "2020-06-30 00:00:00");
    stage(1002, 1, "new");
    run("DELETE FROM mst.raids WHERE raid_id = 900");
    run("DELETE FROM mst.raid_schedules WHERE raid_id = 900");
    run("DELETE FROM mst.raid_expanded_stages WHERE raid_id = 900");
    insert("mst.raid_expanded_stages (raid_id, quest_id, stage_id, level)", "900, 1001, 1, 1");
    EXPECT_FALSE(AreaModel::create(1001));
    EXPECT_THAT(ids(EventAreaModel::getAvailableRaidEncounterAreas()), ElementsAre(1002));

    // Its dates are there in every language.
    insert("mst.raids (raid_id, tickets_max)", "900, 5");
    insert(
        "mst.raid_schedules (raid_schedule_id, raid_id, preview_date, open_date, result_date, "
        "complete_date, store_close_date)",
        "900, 900, '2020-05-01 00:00:00', '2020-06-01 00:00:00', '2020-06-10 00:00:00', "
        "'2020-06-11 00:00:00', '2020-06-20 00:00:00'");
    RaidAreaModel* raid = RaidAreaModel::create(1001);
    ASSERT_TRUE(raid);
    EXPECT_EQ(raid->getState(), RaidAreaModel::Open);
    EXPECT_EQ(raid->getTicketsMax(), 5);
    insert("mst.raid_schedules (raid_schedule_id, raid_id)", "901, 900");
    EXPECT_FALSE(AreaModel::create(1001)) << "two schedules";
}

TEST_F(AreaModelTest, ListsGoByTheKindThatAQuestAnswers) {
    run("DELETE FROM mst.quests WHERE quest_id = 55");
    struct {
        int id;
        const char* type;
    } quests[] = {{1001, "normal"},   {1002, "event"},  {1003, "lock_event"}, {1004, "lock"},
                  {1005, "loop"},     {1006, "weekly"}, {1007, "no such"},    {1008, "weekly_accessor"},
                  {1009, "tutorial"}, {55, "event"}};
    for (const auto& one : quests) {
        quest(one.id, one.type);
        schedule(one.id, "2020-06-01 00:00:00", "2020-06-30 00:00:00");
        stage(one.id, 1, "new");
    }
    auto isListed = [](const auto& areas, int id) {
        return std::any_of(areas.begin(), areas.end(), [id](auto* area) { return area->getAreaId() == id; });
    };
    EXPECT_THAT(ids(AreaModel::getAreas()), ElementsAre(1001, 1007, 1009));
    EXPECT_THAT(ids(EventAreaModel::getAreas()), ElementsAre(1002, 1003, 1005));
    EXPECT_THAT(ids(LockAreaModel::getAreas()), ElementsAre(1004));
    EXPECT_THAT(ids(WeeklyAreaModel::getAreas()), ElementsAre(1006));
    EXPECT_TRUE(isListed(AreaModel::getAreas(), 55)) << "an event of the lesson";
    EXPECT_FALSE(isListed(EventAreaModel::getAreas(), 55));
    EXPECT_EQ(AreaModel::create(55)->getType(), QuestType::Normal);

    My::player()->setTutorialProgress(1);
    EXPECT_THAT(ids(AreaModel::getAvailableAreas()), ElementsAre(1001, 1007, 1009));
    My::player()->setTutorialProgress(0);
    EXPECT_THAT(ids(AreaModel::getAvailableAreas()), ElementsAre(1001, 1007)) << "the lesson is over";
    run("DELETE FROM mst.quests WHERE quest_id = 55");
}

TEST_F(AreaModelTest, BonusesChangeWhatStagesCostAndGive) {
    using Type = AreaModel::CampaignBonusType;
    quest(1001, "normal");
    stage(1001, 1, "new");
    for (const char* table : {"quest_bonuses", "automatic_quest_bonuses", "quest_additional_bonuses"}) {
        run(std::string("DELETE FROM mst.") + table + " WHERE quest_id = 1001");
    }
    auto costWith = [](const char* type, const char* value, int cost) {
        insert(
            "mst.quest_bonuses (quest_id, bonus_schedule_id, start_date, end_date, bonus_type, bonus_value)",
            std::string("1001, 1, '2020-06-01 00:00:00', NULL, '") + type + "', " + value);
        StageModel* stage = StageModel::create(1001, 1, nullptr);
        stage->setCost(cost);
        return stage->getCost();
    };
    EXPECT_EQ(costWith("stamina", "0.5", 15), 8);
    EXPECT_EQ(costWith("stamina", "0.33", 10), 4);
    EXPECT_EQ(costWith("stamina", "0.5", 0), 1);
    EXPECT_EQ(costWith("experience", "2.0", 10), 10);
    EXPECT_TRUE(AreaModel::create(1001)->getBonus()->isUnlimited());

    const char* additional =
        "mst.quest_additional_bonuses (quest_id, 'group', start_date, end_date, bonus_type, "
        "bonus_value)";
    insert(additional, "1001, 'beginners', '2020-06-01 00:00:00', '2020-06-30 00:00:00', 'experience', 1.5");
    auto total = AreaModel::create(1001)->getTotalBonuses();
    ASSERT_EQ(total.size(), 1u);
    EXPECT_EQ(total[0]->getType(), Type::Experience);
    EXPECT_FLOAT_EQ(total[0]->getValue(), 3.5F);
    costWith("drop", "2.0", 1);
    EXPECT_FLOAT_EQ(AreaModel::create(1001)->getTotalBonuses()[0]->getValue(), 1.5F) << "hides the other";

    // Weekly ones go by UTC: 03:00 to 04:00 is 12:00 to 13:00 here.
    run("DELETE FROM mst.quest_bonuses WHERE quest_id = 1001");
    insert(
        "mst.automatic_quest_bonuses (quest_id, visibility, start_time, end_time, bonus_type, bonus_value)",
        "1001, 'wed', '03:00:00', '04:00:00', 'link', 3.0");
    AreaModel* area = AreaModel::create(1001);
    EXPECT_EQ(area->getQuestBonus()->getType(), Type::Link);
    EXPECT_EQ(area->getQuestBonus()->getEnd(), date("2020-06-03 13:00:00"));
    now("2020-06-04 12:30:00");
    EXPECT_EQ(area->getQuestBonus()->getType(), Type::None);
}

TEST_F(AreaModelTest, WhatItsStagesAndOptionsSay) {
    quest(1001, "normal");
    AreaModel* area = AreaModel::create(1001);
    EXPECT_EQ(area->getResetTime(), "02:00:00");
    stage(1001, 1, "new");
    stage(1001, 2, "new");
    run("UPDATE usr.player_quests SET limit_count = 3 WHERE stage_id = 2");
    run("UPDATE mst.stages SET stage_target = 'singleonly' WHERE quest_id = 1001");
    EXPECT_TRUE(area->isLimited());
    EXPECT_EQ(area->getTarget(), QuestTarget::SingleOnly);
    area->getStages()[1]->setTarget(QuestTarget::MultiOnly);
    EXPECT_EQ(area->getTarget(), QuestTarget::Everyone);
    area->setOptions("tutorial_ver5,log");
    EXPECT_TRUE(area->hasOption("log"));
    EXPECT_FALSE(area->hasOption("lo") || area->hasOption("tutorial_ver"));
}

TEST_F(AreaModelTest, TheStoryGoesOnByChapters) {
    for (const char* table : {"story_quest_chapters", "story_quest_chapters_i18n", "story_quest_groups"}) {
        run(std::string("DELETE FROM mst.") + table);
    }
    const char* starts[] = {"2020-01-01 00:00:00", "2020-06-10 12:30:01", "2020-06-10 12:30:00"};
    for (int id = 1; id <= 3; ++id) {
        insert("mst.story_quest_chapters", std::to_string(id) + ", 1, " + quoted(starts[id - 1]) + ", NULL");
        insert("mst.story_quest_chapters_i18n (story_quest_chapter_id, language, name)",
               std::to_string(id) + ", 'en', 'Chapter'");
    }
    for (int id : {1001, 1002, 1003}) {
        quest(id, "event");
        if (id < 1003) schedule(id, "2020-06-01 00:00:00", "2020-06-30 00:00:00");
        stage(id, 1, "new");
        insert("mst.event_quests (quest_id, priority)", std::to_string(id) + ", " + std::to_string(id));
        insert("mst.story_quest_groups", std::to_string(id) + ", 1");
    }
    const auto chapters = AreaModel::getStoryChapters();
    ASSERT_EQ(chapters.size(), 1u);
    EXPECT_THAT(ids(chapters[0]->getAreas()), ElementsAre(1002, 1001));
    EXPECT_THAT(ids(chapters[0]->getAllAreas()), ElementsAre(1003, 1002, 1001));
    EXPECT_EQ(AreaModel::getStoryChaptersisCommingSoon()->getChapterId(), 3) << "within seven days";
    run("UPDATE mst.stages SET prev_quest_id = 1001 WHERE quest_id = 1002");
    EXPECT_THAT(AreaModel::getNextChapterIds(1001), ElementsAre(1));
    run("DELETE FROM mst.event_quests WHERE quest_id >= 1000");
}

TEST_F(AreaModelTest, IsFreedWithItsStages) {
    quest(1001, "event");
    stage(1001, 1, "new");
    app->scene();
    engine::WeakPtr<AreaModel> area = AreaModel::create(1001);
    ASSERT_EQ(area->getStages().size() + area->getAvailableStages().size(), 2u);
    area->getGimmicks();
    RefPtr<StageModel> stage = area->getStages()[0];
    EXPECT_EQ(stage->getArea(), area.get());
    app->step();
    EXPECT_FALSE(area.get());
    ASSERT_TRUE(stage->getArea()) << "read anew";
    EXPECT_EQ(stage->getArea()->getAreaId(), 1001);
}

}  // namespace

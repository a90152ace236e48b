#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Quest/Stage/RaidStageModel.h"
#include "platform/engine/base/Value.h"
#include "tests/game/Quest/QuestRows.h"

#include <gmock/gmock.h>

using engine::Value;
using engine::ValueMap;
using engine::ValueVector;
using testing::ElementsAre;

namespace {

class StageModelTest : public QuestRows {
protected:
    static std::string count(const std::string& table) {
        return db()->getValuesForKeys("SELECT count(*) FROM " + table)[0][0];
    }
};

TEST_F(StageModelTest, CanBePlayedByItsProgress) {
    struct {
        const char *progress, *times;
        bool available;
    } cases[] = {{"", "anytime", false},     {"new", "once", true},    {"unclear", "once", true},
                 {"clear", "anytime", true}, {"clear", "once", false}, {"reset", "anytime", false}};
    quest(1001, "normal");
    for (const auto& expected : cases) {
        stage(1001, 1, expected.progress, expected.times);
        StageModel* stage = StageModel::create(1001, 1, nullptr);
        ASSERT_TRUE(stage) << db()->getLastErrMsg();
        EXPECT_EQ(stage->isAvailable(), expected.available) << expected.progress << ", " << expected.times;
    }
    EXPECT_FALSE(StageModel::create(1001, 2, nullptr));
}

TEST_F(StageModelTest, IsListedOnceWhateverItsPeriods) {
    quest(1001, "normal");
    stage(1001, 1, "new");
    stage(1001, 2);
    run("UPDATE mst.stages SET prev_quest_id = 1001, prev_stage_id = 1 WHERE quest_id = 1001 AND stage_id = "
        "2");
    run("DELETE FROM mst.stage_schedules WHERE quest_id = 1001");
    run("DELETE FROM mst.daily_limit_event_quests WHERE quest_id = 1001");
    for (const char* period :
         {"'2020-05-01 00:00:00', '2020-05-02 00:00:00'", "'2020-07-01 00:00:00', '2020-07-02 00:00:00'",
          "'2020-06-03 12:30:00', '2020-06-04 00:00:00'"}) {
        insert("mst.stage_schedules (quest_id, stage_id, view_type, close_start_date, close_end_date)",
               std::string("1001, 1, 1, ") + period);
        insert("mst.daily_limit_event_quests (quest_id, reset_time, start_date, end_date)",
               "1001, '05:00:00', '2020-01-01 00:00:00', '2020-12-31 00:00:00'");
    }
    auto stages = StageModel::getStages(1001);
    ASSERT_EQ(stages.size(), 2u);
    EXPECT_EQ(stages[0]->getResetTime(), "05:00:00");
    EXPECT_TRUE(stages[0]->isStageClosed()) << "from this very second on";
    EXPECT_FALSE(stages[1]->isStageClosed());
    EXPECT_EQ(stages[0]->getViewType(), StageModel::ClosedStageViewType::Hidden);
    EXPECT_EQ(stages[1]->getPrevStage()->getStageId(), 1);
    EXPECT_FALSE(stages[0]->getPrevStage());
    EXPECT_EQ(StageModel::getAvailableStages(1001).size(), 1u);
    EXPECT_EQ(stages[0]->getArea()->getAreaId(), 1001);
}

TEST_F(StageModelTest, ComesAsItsKind) {
    quest(1001, "raid_encount");
    stage(1001, 1, "new");
    run("UPDATE mst.stages SET stage_type = 'raid', stamina = 7, treasure_type = 'unit', "
        "treasure_value = '5,6,7', treasure_bug = '2,-1' WHERE quest_id = 1001");
    insert("mst.stages_i18n (quest_id, stage_id, language, name)", "1001, 1, 'en', '[Expert]The Mill'");
    auto* stage = dynamic_cast<RaidStageModel*>(StageModel::create(1001, 1, nullptr));
    ASSERT_TRUE(stage);
    EXPECT_EQ(stage->getCost(), 7);
    EXPECT_EQ(stage->getTurnLimit(), 1);
    EXPECT_EQ(stage->getDifficultyName(), "[Expert]");
    EXPECT_EQ(stage->getNameWithoutDifficulty(), "The Mill");
    const auto treasures = stage->getTreasures();
    ASSERT_EQ(treasures.size(), 3u);
    EXPECT_EQ(treasures[2].value, 7);
    EXPECT_THAT((std::vector<int>{treasures[0].bug, treasures[1].bug, treasures[2].bug}),
                ElementsAre(2, 1, 1));
}

TEST_F(StageModelTest, DifficultiesStandInBracketsBeforeTheName) {
    struct {
        const char *name, *difficulty, *rest;
    } cases[] = {{"The Mill", "", "The Mill"},
                 {"[Mill]The Mill", "[Mill]", "The Mill"},
                 {"[Expert]", "[Expert]", ""},
                 {"The [old] Mill", "", "The [old] Mill"},
                 {"[The Mill", "", "[The Mill"}};
    auto* stage = StageModel::create();
    for (const auto& expected : cases) {
        stage->setName(expected.name);
        EXPECT_EQ(stage->getDifficultyName(), expected.difficulty) << expected.name;
        EXPECT_EQ(stage->getNameWithoutDifficulty(), expected.rest) << expected.name;
    }
}

TEST_F(StageModelTest, ProgressIsWrittenAsTheServerSendsIt) {
    quest(1001, "normal");
    ASSERT_TRUE(db()->beginTransaction());
    for (int id = 1; id <= 250; ++id) stage(1001, id);
    ASSERT_TRUE(db()->commit());
    ValueVector list;
    for (int id = 1; id <= 250; ++id) {
        list.emplace_back(ValueMap{
            {"quest_id", 1001},
            {"stage_id", id},
            {"completed", id == 250 ? "clear" : "new"},
            {"daily_limit_count", ValueMap{{"is_reach", id == 3}, {"play_count", id}, {"limit_count", 3}}}});
    }
    list.emplace_back(ValueMap{{"quest_id", "1001"}, {"stage_id", 250}, {"completed", "unclear"}});  // again
    ASSERT_TRUE(StageModel::insertPlayerQuests(list)) << db()->getLastErrMsg();
    EXPECT_EQ(count("usr.player_quests"), "250");
    EXPECT_EQ(AreaModel::create(1001)->availableStageCount, 250);
    StageModel* third = StageModel::create(1001, 3, nullptr);
    EXPECT_TRUE(third->isReachLimit() && third->getPlayCount() == 3 && third->getLimitCount() == 3);
    StageModel* last = StageModel::create(1001, 250, nullptr);
    EXPECT_EQ(last->getStatus(), QuestStatus::Unclear);
    EXPECT_EQ(last->getLimitCount(), 0);

    third->setStatus(QuestStatus::Clear);
    ASSERT_TRUE(third->save());
    EXPECT_EQ(StageModel::create(1001, 3, nullptr)->getStatus(), QuestStatus::Clear);
    EXPECT_TRUE(StageModel::deleteAllStatus() && StageModel::insertPlayerQuests({}));
    EXPECT_EQ(count("usr.player_available_stage_counts"), "0");
}

// Every quest of the sample world is readable, and its stages lead to one another.
TEST_F(StageModelTest, TheSampleWorldIsWhole) {
    const auto areas = AreaModel::getAllAreas();
    EXPECT_EQ(std::to_string(areas.size()),
              db()->getValuesForKeys("SELECT count(*) FROM mst.quests q LEFT JOIN mst.quest_schedules s "
                                     "ON q.quest_id = s.quest_id")[0][0])
        << "a raid or a war that lacks its row";
    for (AreaModel* area : areas) {
        EXPECT_FALSE(area->getName().empty()) << area->getAreaId();
        EXPECT_FALSE(area->getStages().empty()) << area->getName();
        for (StageModel* stage : area->getStages()) {
            const std::string place = area->getName() + ", " + std::to_string(stage->getStageId());
            EXPECT_FALSE(stage->getName().empty()) << place;
            EXPECT_NE(stage->getQuestDifficulty(), QuestDifficulty::Undefined) << place;
            EXPECT_GT(stage->getTapCount(), 0) << place;
            EXPECT_EQ(stage->getPrevStageId() >= 0, stage->getPrevStage() != nullptr) << place;
        }
    }
}

}  // namespace

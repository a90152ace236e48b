#include "Classes/models/Quest/Area/TraversalAreaModel.h"
#include "Classes/models/Raid/RaidModel.h"
#include "Classes/models/Ranking/StageEvaluationModel.h"
#include "Classes/models/TotalWar/TotalWarModel.h"
#include "Classes/models/Traversal/TraversalModel.h"
#include "libs/Quorvane/Network/Fields.h"
#include "libs/Quorvane/Network/TransferDataModel.h"
#include "tests/game/Quest/QuestRows.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

// The sample's boards, raid, total war and scored stages.
class ContestModelsTest : public QuestRows {};

}  // namespace

TEST_F(ContestModelsTest, BoardsKeepWhatTheServerSays) {
    const auto schedules = TraversalModel::getAvailableSchedule();
    ASSERT_EQ(schedules.size(), 1u);
    EXPECT_TRUE(schedules[0]->isAvailable());
    EXPECT_EQ(schedules[0]->getStatus(), 1) << "a board of three is idle";
    EXPECT_TRUE(schedules[0]->getIsNew());
    std::vector<std::size_t> cells;
    for (auto* difficulty : schedules[0]->getDifficulties()) {
        for (auto* board : difficulty->getAreas()) cells.push_back(board->getStages().size());
    }
    EXPECT_THAT(cells, ElementsAre(9, 16, 25));

    const char* kBegun =
        R"({"value": [{"traversal_schedule_id": 1, "quest_id": 71, "line": 1, "max_line": 8, "in_progress": 1,
            "stages": [{"stage_id": 1, "completed": "clear", "used_units": [5, 6]},
                       {"stage_id": 2, "completed": "unclear", "used_units": []}]}]})";
    auto list = Quorvane::TransferDataModel::create(kBegun)->getValueAsVector();
    ASSERT_TRUE(TraversalModel::replaceTraversals(list));
    ASSERT_TRUE(TraversalModel::replaceTraversals(list)) << "twice is once";
    TraversalModel* begun = TraversalModel::createFromId(1);
    ASSERT_TRUE(begun);
    EXPECT_EQ(begun->getStatus(), 2);
    EXPECT_FALSE(begun->getIsNew());
    auto* board = TraversalAreaModel::create(1, 71);
    EXPECT_EQ(board->getCompleteLine(), 1);
    EXPECT_THAT(board->getUsedUnits(), ElementsAre(5, 6));
    EXPECT_TRUE(TraversalModel::replaceTraversals({}));
    EXPECT_TRUE(TraversalModel::createFromId(1)->getIsNew());
    EXPECT_FALSE(TraversalModel::createFromId(2));
}

TEST_F(ContestModelsTest, ScoresReachMarks) {
    EXPECT_EQ(StageEvaluationModel::create(64, 45000)->getEvaluation(), "SS");
    EXPECT_EQ(StageEvaluationModel::create(64, 44999)->getEvaluation(), "S");
    EXPECT_FALSE(StageEvaluationModel::create(64, -1));
    EXPECT_EQ(StageEvaluationModel::createFromId(64, 1)->getAnimationFilename(),
              "View/RankingBattle_Evelution_SSS.ccbi");
    EXPECT_EQ(StageEvaluationModel::getEvaluations(64).front()->getScore(), 60000);
    const auto marks = ScoreAttackEvaluationModel::getEvaluations(65, 2);
    ASSERT_EQ(marks.size(), 6u);
    EXPECT_EQ(marks[0]->getScore(), 40000);
    EXPECT_EQ(marks[0]->getStageId(), 2);
    EXPECT_EQ(ScoreAttackEvaluationModel::create(65, 1, 9000)->getEvaluation(), "SS");
}

TEST_F(ContestModelsTest, BossesAreThoseOfTheFirstFloor) {
    run("UPDATE mst.total_war_expanded_stages SET hp = 2500000000000000 WHERE stage_id = 2");
    TotalWarModel* war = TotalWarModel::createFromId(1, 81, 2);
    ASSERT_TRUE(war);
    EXPECT_TRUE(war->isBoss);
    EXPECT_EQ(war->hp, 2500000000000000) << "too large for a text of the database";
    EXPECT_EQ(war->characterId, 29);
    EXPECT_EQ(war->defeatRewardItemId, 17);
    EXPECT_FALSE(TotalWarModel::createFromId(1, 81, 3));

    const UnitColor color = static_cast<UnitColor>(war->color);  // the same creature
    run("DELETE FROM mst.characters_i18n WHERE character_id = 29");
    RaidModel* raid = RaidModel::createFromId(1, 61, 2, 20, color);
    EXPECT_EQ(raid->getUnitId(), 29) << "though it has no name in this language";
    EXPECT_EQ(raid->getMaxHp(), 250000);
    EXPECT_EQ(raid->getTurn(), 5);
    EXPECT_EQ(RaidModel::createFromId(1, 61, 2, 21, color)->getMaxHp(), 0);
}

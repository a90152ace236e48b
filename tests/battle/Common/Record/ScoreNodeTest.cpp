#include "Classes/Battle/Common/Record/ScoreNode.h"
#include "tests/battle/Common/Duel.h"
#include "tests/support/Database.h"

using namespace Battle;

namespace {

// By the sample's rules for the festival
class ScoreNodeTest : public ::Database {
protected:
    static void SetUpTestSuite() {
        ::Database::SetUpTestSuite();
        useSampleMasters();
    }
    ScoreNode& floorOf(int questType, int stageType, int stage = 1) {
        duel = std::make_unique<Duel>(std::vector<Fighter>{{Fighter::Red, 3000, 0, 0}},
                                      std::vector<Fighter>{{Fighter::Red, 1000, 0, 0}});
        duel->area->SetValue("area_id", 3);
        duel->area->SetValue("stage_id", stage);
        duel->area->SetValue("quest_type", questType);
        duel->area->SetValue("stage_type", stageType);
        return *StatisticNode::getInstance()->GetChildren<ScoreNode>().at(0);
    }
    std::unique_ptr<Duel> duel;
};

TEST_F(ScoreNodeTest, RankingQuests) {
    const struct {
        const char* name;
        long long attack, damage;
        int turns;
        long long attackScore, damageScore, turnScore, total;
    } cases[] = {
        {"the first stretches", 9999, 300, 5, 9999, 1800, 2500, 14299},
        {"a stretch begins with its start", 10000, 0, 20, 10000, 2000, 1000, 13000},
        {"shares are compared to five decimals", 0, 1500, 21, 0, 1000, 0, 1000},
        {"a lost battle leaves no turns", 0, 0, 0, 0, 2000, 3000, 5000},
        {"the sum is never below 0", 0, 30000, 40, 0, -8499, 0, 0},  // slopes lose a trace below 0
    };
    for (const auto& c : cases) {
        ScoreNode& floor = floorOf(AreaNode::Ranking, 0);
        floor.setFloorAttackPoint(c.attack);
        floor.setFloorDamagePoint(c.damage);
        floor.setFloorClearTurn(c.turns);
        EXPECT_EQ(floor.getFloorAttackScore(), c.attackScore) << c.name;
        EXPECT_EQ(floor.getFloorDamageScore(), c.damageScore) << c.name;
        EXPECT_EQ(floor.getFloorClearTurnScore(), c.turnScore) << c.name;
        EXPECT_EQ(floor.getFloorRankingTotalScore(), c.total) << c.name;
        EXPECT_EQ(floor.GetModel()->GetValue<double>("floor_score_total"), c.total) << c.name;
        EXPECT_EQ(floor.getStageClearBonus(), 500);
    }
}

TEST_F(ScoreNodeTest, ScoreAttackStages) {
    const struct {
        const char* name;
        long long attack, healed;
        int turns;
        long long attackScore, healScore;
        int penalty;
        long long total;
    } cases[] = {
        {"free turns cost nothing", 4000, 1000, 5, 4000, 200, 0, 4200},
        {"each further one does", 6000, 0, 7, 5500, 0, -200, 5300},
        {"up to a limit each", 90000, 90000, 1, 20000, 1000, 0, 21000},
        {"never below 0", 100, 500, 8, 100, 100, -300, 0},
    };
    for (const auto& c : cases) {
        ScoreNode& floor = floorOf(0, AreaNode::ScoreAttack);
        floor.setFloorAttackPoint(c.attack);
        floor.setFloorRecoverPoint(c.healed);
        floor.setFloorClearTurn(c.turns);
        EXPECT_EQ(floor.getFloorAttackScore(), c.attackScore) << c.name;
        EXPECT_EQ(floor.getFloorRecoverScore(), c.healScore) << c.name;
        EXPECT_EQ(floor.getFloorClearTurnPenalty(), c.penalty) << c.name;
        EXPECT_EQ(floor.getFloorScoreAttackTotalScore(), c.total) << c.name;
        EXPECT_EQ(floor.getStageClearBonus(), 300);
    }
}

TEST_F(ScoreNodeTest, WithoutRulesAllIsNothing) {
    for (auto [quest, stageType, stage] :
         {std::tuple{int{AreaNode::Ranking}, 0, 9}, std::tuple{0, int{AreaNode::ScoreAttack}, 9},
          std::tuple{0, 0, 1}}) {
        ScoreNode& floor = floorOf(quest, stageType, stage);
        floor.setFloorAttackPoint(5000);
        EXPECT_EQ(floor.getFloorRankingTotalScore(), 0);
        EXPECT_EQ(floor.getFloorScoreAttackTotalScore(), 0);
        EXPECT_EQ(floor.getStageClearBonus(), 0);
    }
}

}  // namespace

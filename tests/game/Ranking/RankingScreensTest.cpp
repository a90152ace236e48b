#include "Classes/Keeper/Quest/AreaListKeeper.h"
#include "Classes/View/Ranking/DefragEventDetailView.h"
#include "Classes/View/Ranking/RankingTableView.h"
#include "Classes/View/Ranking/RankingView.h"
#include "Classes/View/Ranking/ScoreAttackDetailView.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/Ranking/ScoreAttackResultModel.h"
#include "tests/game/Router/KnownScreen.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using Kind = RankingTableView::Kind;

namespace {

RankingTableKeeper* tableKeeper() {
    BattleInformationModel* battle = BattleInformationModel::create();
    battle->setArea(RankingAreaModel::create(64));
    RankingTableKeeper* keeper = RankingTableKeeper::create();
    keeper->setBattleInformationModel(battle);
    return keeper;
}

const KnownScreen table("RankingTableView", [] { return RankingTableView::create(tableKeeper()); });
const KnownScreen gauges("DefragEventDetailView", [] {
    return DefragEventDetailView::create(engine::pooled(
        RefPtr<DefragEventKeeper>::adopt(new DefragEventKeeper(DefragEventModel::createFromId(2)))));
});
const KnownScreen scored("ScoreAttackDetailView", [] {
    StageModel* stage = StageModel::create(65, 1, nullptr);
    BattleInformationModel* battle = BattleInformationModel::create();
    battle->setArea(stage->getArea());
    battle->setStage(stage);
    return ScoreAttackDetailView::create(ScoreAttackDetailKeeper::create(battle));
});

}  // namespace

TEST(RankingScreensTest, WhoStandsInTheTable) {
    const auto kinds = [](int best, int around, bool isOpen) {
        Vector<RankingModel*> top, near;
        for (int i = 0; i < best; ++i) top.pushBack(RankingModel::create());
        for (int i = 0; i < around; ++i) near.pushBack(RankingModel::create());
        int rankers = 0;
        std::vector<int> found;
        for (const auto& row : RankingTableView::rowsOf(top, near, isOpen))
            row.kind == Kind::Ranker ? void(++rankers) : found.push_back(static_cast<int>(row.kind));
        found.insert(found.begin(), rankers);
        return found;
    };
    const int separator = static_cast<int>(Kind::Separator), notJoined = static_cast<int>(Kind::NotJoined),
              nobody = static_cast<int>(Kind::Nobody);
    EXPECT_THAT(kinds(12, 0, true), ElementsAre(10, separator, notJoined));
    EXPECT_THAT(kinds(12, 0, false), ElementsAre(10));
    EXPECT_THAT(kinds(3, 5, false), ElementsAre(8, separator));
    EXPECT_THAT(kinds(0, 5, true), ElementsAre(5));
    EXPECT_THAT(kinds(0, 0, true), ElementsAre(0, nobody));
}

TEST(RankingScreensTest, UnitBonusesAreRoundedUp) {
    const auto bonus = [](int field, int clear, float rate) {
        ScoreAttackResultModel* result = ScoreAttackResultModel::create();
        result->setFieldScore(field);
        result->setClearBonus(clear);
        result->setUnitBonus(rate);
        return ScoreAttackDetailView::unitBonusOf(*result);
    };
    EXPECT_EQ(bonus(1234, 0, 0.1f), 124);
    EXPECT_EQ(bonus(1000, 500, 0.1f), 150);
}

TEST(RankingScreensTest, OpenGaugesComeFirst) {
    Vector<DefragEventReward*> rewards;
    for (const auto& [gauge, missing] : {std::pair(3, 275), {1, 0}, {2, 75}, {2, 75}}) {
        auto* reward = engine::pooled(RefPtr<DefragEventReward>::adopt(new DefragEventReward));
        reward->order = static_cast<int>(rewards.size());
        reward->gauge = gauge;
        reward->remainingPoints = missing;
        rewards.pushBack(reward);
    }
    std::vector<int> order;
    for (const auto* reward : DefragEventDetailView::inOrder(rewards)) order.push_back(reward->order);
    EXPECT_THAT(order, ElementsAre(2, 3, 0, 1));
}

/*
 * Covers the ranking table, the score attack detail and the defrag event detail, from their plain
 * calculations up to the screens on display. Row selection, rounding and reward order are tested
 * through static functions with models made on the spot, whereas the cards of the rankers and the
 * filling gauge need a WorldBox and loaded CCBI files. The globals at the top pair three screen
 * names with functions that build those screens.
 */
#include "Classes/Keeper/Quest/AreaListKeeper.h"
#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Ranking/DefragEventDetailView.h"
#include "Classes/View/Ranking/RankerRow.h"
#include "Classes/View/Ranking/RankingTableView.h"
#include "Classes/View/Ranking/RankingView.h"
#include "Classes/View/Ranking/ScoreAttackDetailView.h"
#include "Classes/debug/OnScreen.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/Ranking/ScoreAttackResultModel.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/effect/ProgressTimer.h"
#include "platform/engine/runtime/Director.h"
#include "tests/game/Router/KnownScreen.h"
#include "tests/support/WorldBox.h"

#include <gmock/gmock.h>

#include <algorithm>

using Drelm::Framework::UI::UILayer;
using testing::ElementsAre;
using Kind = RankingTableView::Kind;

namespace {

// The table takes its area from the battle of its keeper, so the battle is given its area and
// handed over before a view is made.
RankingTableKeeper* tableKeeper() {
    BattleInformationModel* battle = BattleInformationModel::create();
    battle->setArea(RankingAreaModel::create(64));
    RankingTableKeeper* keeper = RankingTableKeeper::create();
    keeper->setBattleInformationModel(battle);
    return keeper;
}

const KnownScreen table("RankingTableView", [] { return RankingTableView::create(tableKeeper()); });
// The keeper comes from a plain new, so adopt takes over its first reference and pooled turns that
// into a pointer that can be passed to the view.
const KnownScreen gauges("DefragEventDetailView", [] {
    return DefragEventDetailView::create(engine::pooled(
        RefPtr<DefragEventKeeper>::adopt(new DefragEventKeeper(DefragEventModel::createFromId(2)))));
});
// The area is taken from the stage itself, which keeps the battle's area and stage from
// contradicting each other.
const KnownScreen scored("ScoreAttackDetailView", [] {
    StageModel* stage = StageModel::create(65, 1, nullptr);
    BattleInformationModel* battle = BattleInformationModel::create();
    battle->setArea(stage->getArea());
    battle->setStage(stage);
    return ScoreAttackDetailView::create(ScoreAttackDetailKeeper::create(battle));
});

}  // namespace

TEST(RankingScreensTest, WhoStandsInTheTable) {
    // Condenses the rows into numbers: first how many rankers there are, then the kinds of the
    // remaining rows in their sequence. It therefore doesn't show where among the rankers a
    // separator stands.
    const auto kinds = [](int best, int around, bool isOpen) {
        Vector<RankingModel*> top, near;
        for (int i = 0; i < best; ++i) top.pushBack(RankingModel::create());
        for (int i = 0; i < around; ++i) near.pushBack(RankingModel::create());
        int rankers = 0;
        std::vector<int> found;
        for (const auto& row : RankingTableView::rowsOf(top, near, isOpen))
            row.kind == Kind::Ranker ? void(++rankers) : found.push_back(static_cast<int>(row.kind));
        // The number of rankers is known only after the loop, so it is put in front of the kinds
        // already collected.
        found.insert(found.begin(), rankers);
        return found;
    };
    const int separator = static_cast<int>(Kind::Separator), notJoined = static_cast<int>(Kind::NotJoined),
              nobody = static_cast<int>(Kind::Nobody);
    // Twelve best players are cut to ten. Without anybody around the player, an open ranking adds
    // a separator and the row for not having joined, while a closed one adds nothing.
    EXPECT_THAT(kinds(12, 0, true), ElementsAre(10, separator, notJoined));
    EXPECT_THAT(kinds(12, 0, false), ElementsAre(10));
    // Three best and five neighbours make eight rankers with one separator. With no best players
    // there is nothing to separate, and with neither list the table says that nobody is there.
    EXPECT_THAT(kinds(3, 5, false), ElementsAre(8, separator));
    EXPECT_THAT(kinds(0, 5, true), ElementsAre(5));
    EXPECT_THAT(kinds(0, 0, true), ElementsAre(0, nobody));
}

TEST(RankingScreensTest, TheFirstThreeHaveCardsAndPlacesOfTheirOwn) {
    const WorldBox app;
    // The row is read through CCBManager, which needs the loaders set up beforehand.
    Drelm::Framework::CCBI::CCBIAutoLoader::Init();
    // Fills a freshly read row and returns which of the listed parts are visible, in the sequence
    // of that list. A part that isn't listed here goes unnoticed, so a new card or label has to be
    // added to it.
    const auto shown = [](int rank, RankerTable table) {
        auto* row = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(
            "View/Ranking_ListItem.ccbi");
        RankingModel* ranker = RankingModel::create();
        ranker->setRank(rank);
        fillRanker(row, *ranker, table);
        std::vector<std::string> names;
        for (const char* name :
             {"bgi_AllRankingCellStage_1st", "bgi_AllRankingCellStage_2nd", "bgi_AllRankingCellStage_Normal",
              "Rank1st", "Rank2nd", "RankNormal", "Label_1st", "Label_2nd", "Label_3rd", "RankPosition",
              "tit_ViewRanking_1st", "tit_ViewRanking_2nd", "tit_ViewRanking_Normal",
              "tit_ViewAllRanking_Normal"})
            if (row->GetUIComponent(name)->isVisible()) names.push_back(name);
        return names;
    };
    // The table decides the family of cards and titles, the rank which of them is shown. Rank 3
    // has a label of its own but shares the normal card, and from rank 4 on the place is written
    // in RankPosition.
    EXPECT_THAT(shown(1, RankerTable::All),
                ElementsAre("bgi_AllRankingCellStage_1st", "Label_1st", "tit_ViewRanking_1st"));
    EXPECT_THAT(shown(2, RankerTable::Group), ElementsAre("Rank2nd", "Label_2nd", "tit_ViewRanking_2nd"));
    EXPECT_THAT(shown(3, RankerTable::Group),
                ElementsAre("RankNormal", "Label_3rd", "tit_ViewRanking_Normal"));
    EXPECT_THAT(shown(4, RankerTable::All),
                ElementsAre("bgi_AllRankingCellStage_Normal", "RankPosition", "tit_ViewAllRanking_Normal"));
    // Rank 0 means no place, so neither label nor title appears. The table None leaves out the
    // title but keeps card and label.
    EXPECT_THAT(shown(0, RankerTable::All), ElementsAre("bgi_AllRankingCellStage_Normal"));
    EXPECT_THAT(shown(2, RankerTable::None), ElementsAre("Rank2nd", "Label_2nd"));
}

TEST(RankingScreensTest, UnitBonusesAreRoundedUp) {
    const auto bonus = [](int field, int clear, float rate) {
        ScoreAttackResultModel* result = ScoreAttackResultModel::create();
        result->setFieldScore(field);
        result->setClearBonus(clear);
        result->setUnitBonus(rate);
        return ScoreAttackDetailView::unitBonusOf(*result);
    };
    // A tenth of 1234 is 123.4 and becomes 124.
    EXPECT_EQ(bonus(1234, 0, 0.1f), 124);
    // The bonus counts field score and clear bonus together, (1000 + 500) * 0.1 = 150. As 0.1f is
    // slightly more than a tenth, rounding up a product taken in double would give 151, so this
    // also guards the precision of the calculation.
    EXPECT_EQ(bonus(1000, 500, 0.1f), 150);
}

TEST(RankingScreensTest, OpenGaugesComeFirst) {
    Vector<DefragEventReward*> rewards;
    for (const auto& [gauge, missing] : {std::pair(3, 275), {1, 0}, {2, 75}, {2, 75}}) {
        auto* reward = engine::pooled(RefPtr<DefragEventReward>::adopt(new DefragEventReward));
        // Remembers the place in the input, by which the sorted result is read back.
        reward->order = static_cast<int>(rewards.size());
        reward->gauge = gauge;
        reward->remainingPoints = missing;
        rewards.pushBack(reward);
    }
    std::vector<int> order;
    for (const auto* reward : DefragEventDetailView::inOrder(rewards)) order.push_back(reward->order);
    // The open gauges come by number, 2 before 3, and the reached gauge 1 goes last although its
    // number is the lowest. The two equal rewards of gauge 2 keep their sequence.
    EXPECT_THAT(order, ElementsAre(2, 3, 0, 1));
}

TEST(RankingScreensTest, AGaugeFillsTowardsItsReward) {
    WorldBox app;
    Drelm::Framework::CCBI::CCBIAutoLoader::Init();
    app.signIn(99);
    // With remembered rewards for this event the screen wouldn't ask the server and would not see
    // the answer prepared below.
    My::defragEventReward().clear();
    // The points and what remains give the ends of the gauges: 175 + 75 = 250 for the second and
    // 175 + 275 = 450 for the third.
    app.server.answer("quest/defrag_reward_list", R"({"point": 175, "achievement_gauge": 1, "rewards": [
        {"gauge": 1, "remaining_points": 0, "gauge_rewards": {"1": {"type": "bit", "value": 1}}},
        {"gauge": 2, "remaining_points": 75, "gauge_rewards": {"2": {"type": "bit", "value": 2}}},
        {"gauge": 3, "remaining_points": 275, "gauge_rewards": {"3": {"type": "bit", "value": 3}}}]})");
    engine::Director::getInstance()->runWithScene(
        MainScene::scene(DefragEventDetailView::create(engine::pooled(
            RefPtr<DefragEventKeeper>::adopt(new DefragEventKeeper(DefragEventModel::createFromId(2)))))));
    // The text 75pt comes from the answer, so its appearance tells that the answer has arrived and
    // the gauge can be read.
    ASSERT_TRUE(app.waitUntil([] { return !OnScreen::nodesShowing("75pt").empty(); }));
    const engine::ProgressTimer* gauge = nullptr;
    // The gauge is found by its type among the siblings of the banner.
    for (Node* part : OnScreen::nodesNamed("banner").front()->getParent()->getChildren())
        if (auto* found = dynamic_cast<engine::ProgressTimer*>(part)) gauge = found;
    ASSERT_TRUE(gauge);
    // Gauge 2 runs from 100 to 250, so 175 points fill it by 75 / 150, a half.
    EXPECT_FLOAT_EQ(gauge->getPercentage(), 50);

    app.tap("tab_activeToClosedButton");
    app.stepSeconds(1);
    std::vector<float> heights;
    // The rows are named by the ends of their gauges, in the sequence expected on screen: the open
    // ones at 250 and 450, then the reached one at 100.
    for (const char* row : {"250pt", "450pt", "100pt"}) {
        ASSERT_FALSE(OnScreen::nodesShowing(row).empty()) << row;
        // World y grows upwards. The sign is turned so that rising numbers mean going down the
        // screen.
        heights.push_back(-OnScreen::nodesShowing(row).front()->convertToWorldSpace({}).y);
    }
    EXPECT_TRUE(std::is_sorted(heights.begin(), heights.end())) << "from the top";
}

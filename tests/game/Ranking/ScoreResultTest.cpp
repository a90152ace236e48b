/*
 * Plays the result screens of ranking battles in a running scene, frame by frame, from the
 * counting of the score to the dialogs about marks and the way back to the table. The fixture
 * holds one battle on a ranking area, lost unless a test says otherwise, and the table's keeper
 * and the result's keeper share it. Tests fill in score, evaluation and gifts first, then call
 * show and step the app until the screen has finished.
 */
#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/View/Main/Header.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Ranking/BattleResultScoreAttackView.h"
#include "Classes/View/Ranking/RankingTableView.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/debug/OnScreen.h"
#include "Classes/models/Battle/BattleResult.h"
#include "Classes/models/Coop/BattleGifts.h"
#include "Classes/models/Quest/Area/RankingAreaModel.h"
#include "Classes/models/Ranking/StageEvaluationModel.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/text/Label.h"
#include "tests/support/WorldBox.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::HasSubstr;
using Step = BattleResultRankingView::Step;

namespace {

class ScoreResultTest : public testing::Test {
protected:
    ScoreResultTest() {
        Drelm::Framework::CCBI::CCBIAutoLoader::Init();
        app.signIn(99);
        battle->setArea(RankingAreaModel::create(64));
        battle->setStage(StageModel::create(64, 1, nullptr));
        battle->setResult(Battle::GameOver);
    }

    // Over the ranking's table.
    template <class Screen = BattleResultRankingView>
    Screen* show() {
        // The table runs as the scene and the result is pushed over it, so that leaving the result
        // has a RankingTableView to come back to.
        RankingTableKeeper* table = RankingTableKeeper::create();
        table->setBattleInformationModel(battle);
        engine::Director::getInstance()->runWithScene(MainScene::scene(RankingTableView::create(table)));
        app.stepSeconds(1);
        BattleResultKeeper* result = BattleResultKeeper::create();
        result->setBattleInformationModel(battle);
        Screen* screen = Screen::create(result);
        // A fatal assertion can't be used in a function that returns a value, hence EXPECT_TRUE
        // here.
        EXPECT_TRUE(DefaultTransition::pushTo(screen, false));
        app.step(2);
        return screen;
    }
    // Limits the wait to 1200 steps, so a sequence that gets stuck fails the test and doesn't hang
    // it.
    bool finishes(const BattleResultRankingView* screen) {
        return app.stepUntil([screen] { return screen->getStep() == Step::Finished; }, 1200);
    }
    void tapAnywhere() {
        app.tap(Vec2(320, 1000));
        app.stepSeconds(1);
    }
    // Adds a reached mark with one gift. The mark serves as the gift's quantity too, which lets a
    // dialog's text betray which mark it belongs to.
    void reach(int mark) {
        auto bonus = RefPtr<BattleInformationModel::EvaluationBonus>::adopt(
            new BattleInformationModel::EvaluationBonus);
        bonus->evaluation = StageEvaluationModel::createFromId(64, mark);
        GiftItemModel* gift = GiftItemModel::create();
        gift->setType(GiftType::Polygon);
        gift->setQuantity(mark);
        bonus->gifts.pushBack(gift);
        battle->rankingGifts.pushBack(bonus);
    }

    // Members are built in the sequence of their declaration and destroyed in reverse, so the app
    // is there before the battle is created and remains until it has been released.
    WorldBox app;
    RefPtr<BattleInformationModel> battle = BattleInformationModel::create();
};

// A missing node, or one that isn't a label, gives an empty text. The comparison then fails with a
// readable message and nothing is dereferenced.
std::string figure(const char* name) {
    const auto found = OnScreen::nodesNamed(name);
    const auto* label = found.empty() ? nullptr : dynamic_cast<engine::Label*>(found.front());
    return label ? label->getString() : "";
}

}  // namespace

TEST_F(ScoreResultTest, FiguresCountUpInFiveFrames) {
    battle->setFloorScore(12345);
    // What the total has beyond the floor score, 124, is expected as the unit bonus at the end.
    battle->setTotalScore(12345 + 124);
    auto* screen = show<BattleResultScoreAttackView>();
    app.stepSeconds(0.4f);  // the card comes
    // The event is sent by hand so that the frame in which the count begins is known.
    screen->OnEventCallback(nullptr, "St_SumPoint");
    std::vector<std::string> shown;
    for (int frame = 0; frame < 6; ++frame) {
        app.step();
        shown.push_back(figure("totalEvalutionLbl"));
    }
    // Each frame adds a fifth, 12345 / 5 = 2469. The sixth frame shows that the count stops at the
    // full score.
    EXPECT_THAT(shown, ElementsAre("2,469", "4,938", "7,407", "9,876", "12,345", "12,345"));
    EXPECT_TRUE(finishes(screen));
    EXPECT_EQ(figure("unitBonusLbl"), "124");
}

TEST_F(ScoreResultTest, ADefeatWithoutAMarkLeadsBack) {
    auto* screen = show();
    EXPECT_FALSE(Header::getInstance()->isVisible());
    ASSERT_TRUE(finishes(screen));
    // With neither mark nor gifts there is no dialog in between, so a single tap leads to the
    // table, and the header hidden by the result returns.
    tapAnywhere();
    EXPECT_TRUE(app.reaches("RankingTableView"));
    EXPECT_TRUE(Header::getInstance()->isVisible());
}

TEST_F(ScoreResultTest, ALinkKeepsNoScoreFromThePlayer) {
    battle->setTotalScore(46000);
    battle->setEvaluation(StageEvaluationModel::create(64, 46000));
    auto* screen = show();
    // The link has to be followed while the score is still counting, since this is the moment at
    // which the rest of the sequence could get lost.
    ASSERT_TRUE(app.stepUntil([screen] { return screen->getStep() == Step::Scoring; }, 60));
    DefaultTransition::transitFromEventPage("gift");
    ASSERT_TRUE(app.reaches("GiftView"));
    app.stepSeconds(1);
    app.pressBack();
    // Back from the gifts, the screen must still come to its end and show the full score with its
    // mark.
    ASSERT_TRUE(finishes(screen));
    EXPECT_EQ(figure("lastScoreLbl"), "46,000");
    EXPECT_FALSE(OnScreen::nodesNamed("particleNode").empty()) << "its mark";
}

TEST_F(ScoreResultTest, EachMarkTellsWhatItBrings) {
    for (int mark : {2, 4}) reach(mark);
    reach(1);
    // Mark 1 was added like a reached one. Moving it over makes it the next goal, which the player
    // has not earned.
    battle->rankingNextGifts.pushBack(battle->rankingGifts.back());
    battle->rankingGifts.popBack();
    battle->setTotalScore(46000);
    battle->setEvaluation(StageEvaluationModel::create(64, 46000));
    battle->setOldRanking(0);
    battle->setNewRanking(2);  // and nobody is passed
    ASSERT_TRUE(finishes(show()));
    tapAnywhere();
    // Marks are told from the lowest up: 4, the mark A, comes before 2, the mark SS, although 2
    // was added first. The quantity 4 confirms whose gift is shown.
    EXPECT_THAT(OnScreen::dialogText(), HasSubstr("mark A!"));
    EXPECT_THAT(OnScreen::dialogText(), HasSubstr("Polygons x 4"));
    // The next goal is kept for the last dialog, so the first one must not mention SSS.
    EXPECT_THAT(OnScreen::dialogText(), Not(HasSubstr("SSS")));
    app.tapText("OK");
    app.stepSeconds(1);
    EXPECT_THAT(OnScreen::dialogText(), HasSubstr("mark SS!"));
    EXPECT_THAT(OnScreen::dialogText(), HasSubstr("For the mark SSS"));
    app.tapText("OK");
    EXPECT_TRUE(app.reaches("RankingTableView"));
}

#include "Classes/View/Result/BattleResultBugBonusView.h"
#include "Classes/models/AutoPlay/AutoPlayModel.h"
#include "libs/Quorvane/View/TouchInterceptor.h"
#include "tests/game/Result/WonBattle.h"

namespace {

using Roll = BattleResultBugBonusView;

class BonusRollTest : public WonBattle {
protected:
    // With a clear bonus, and with so many eggs of the leader.
    void roll(int bugs, bool isLoop = false) {
        const std::string id = std::to_string(My::player()->getId());
        RefPtr<BattleResultKeeper> keeper = clear(R"({"clear_bonus": {")" + id +
                                                  R"(": [{"type": "accessor", "value": 1, "count": 1},
                                                         {"type": "accessor", "value": 2, "count": 1}]},
            "clear_bonus_units": [], "clear_bonus_reinforced_material": {}, "bug_bonus": {")" +
                                                  id +
                                                  R"(": [{"type": "bit", "value": 5}]},
            "bug_units": [], "bug_reinforced_material": {},
            "auto_stack_units": {"bonuses": {"clear_bonus_auto_stack_units": [], "bug_bonus_auto_stack_units": []}}})");
        keeper->getBattleInformationModel()->coopPlayers.front()->getLeader()->setBug(bugs);
        screen = Roll::create(keeper);
        screen->setAutoPlay(isLoop);
        show(screen);
    }

    RefPtr<Roll> screen;
};

}  // namespace

TEST_F(BonusRollTest, ItRunsByItselfAndATapLeads) {
    roll(60);
    ASSERT_TRUE(app->stepUntil([&] { return screen->getPhase() == Roll::Complete; }, 900));
    EXPECT_EQ(label(screen, "item_quantity"), "x2");
    EXPECT_EQ(label(screen, "bug"), "60");
    Node* second = AppBox::find(screen, "bugMaxBonus");
    ASSERT_TRUE(second && second->isVisible()) << "with more than 50 bugs there are two eggs";
    app->pressBack();
    EXPECT_EQ(shown(), "BattleResultBugBonusView");
    app->tap(Vec2(320, 500));
    app->stepSeconds(1);
    EXPECT_EQ(shown(), "BattleResultSummaryView");
}

TEST_F(BonusRollTest, EachTapEndsWhatRuns) {
    roll(10);
    EXPECT_FALSE(AppBox::find(screen, "bugMaxBonus")->isVisible());
    int taps = 0;
    while (shown() == "BattleResultBugBonusView" && taps < 20) {
        app->tap(Vec2(320, 500));
        app->stepSeconds(0.2f);
        ++taps;
    }
    EXPECT_LE(taps, 8);
}

TEST_F(BonusRollTest, ALoopGoesOnUnlessItIsStopped) {
    const auto begin = [&] {
        AutoPlayModel::setAutomaticallyLoop(true);
        AutoPlayModel::setLoopTotalCount(3);
        AutoPlayModel::setLoopCount(2);
        roll(60, true);
        return app->stepUntil(
            [&] {
                return !AppBox::find(screen, "time_label")
                           ? false
                           : AppBox::find(screen, "countDwonLayer")->isVisible();
            },
            900);
    };
    ASSERT_TRUE(begin());
    EXPECT_FALSE(TouchInterceptor::isIntercepted());
    app->stepSeconds(1.5f);
    app->tap("AutoGrindButton");
    app->stepSeconds(3);
    EXPECT_EQ(shown(), "BattleResultBugBonusView") << "the time stands while the player is asked";
    app->tap("btnRight2");
    app->stepSeconds(2.5f);
    EXPECT_EQ(shown(), "BattleResultSummaryView");

    // Nor does a link that begins to lead away as the time ends.
    ASSERT_TRUE(begin());
    app->stepSeconds(2.95f);
    DefaultTransition::transitFromEventPage("gift");
    ASSERT_TRUE(app->reaches("GiftView"));
    app->stepSeconds(1);
    app->pressBack();
    EXPECT_TRUE(app->reaches("BattleResultSummaryView"));

    ASSERT_TRUE(begin());
    app->tap("AutoGrindButton");
    app->stepSeconds(1);
    app->tap("btnLeft2");
    app->stepSeconds(2);
    EXPECT_FALSE(AutoPlayModel::getAutomaticallyLoop());
    EXPECT_EQ(shown(), "BattleResultSummaryView");
}

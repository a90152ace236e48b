#include "Classes/View/Result/BattleResultDefragEventView.h"
#include "libs/Quorvane/View/TouchInterceptor.h"
#include "tests/game/Result/WonBattle.h"

namespace {

// 80 points become 120; the first gauge is full at 100.
class EventGaugeTest : public WonBattle {
protected:
    enum Step { AddPoints = 4 };

    void SetUp() override {
        show(engine::make<List>());
        app->step();
        keeper = clear(R"({"defrag_ops_points": [{"defrag_ops_schedule_id": 1,
            "before_point": 80, "before_achievement_gauge": 0, "after_point": 120, "after_achievement_gauge": 1,
            "condition_points": [{"condition": "quest_id", "point": 40}],
            "rewards": [{"type": "bit", "value": 1000, "gauge": 1, "defrag_ops_reward_id": 1}],
            "next_reward": {"type": "polygon", "value": 1},
            "short_goal_rewords": [{"type": "link", "value": 5, "gauge": 1}]}]})");
        view = BattleResultDefragEventView::show(keeper, [this] { ++closed; });
        ASSERT_TRUE(view);
    }
    bool finishes() {
        return app->stepUntil([this] { return view->getSteps().isOver(); }, 1200);
    }
    void expectEnd() {
        ASSERT_TRUE(finishes()) << "in step " << view->getSteps().getStep();
        EXPECT_EQ(label(view, "current_point"), "120pt");
        EXPECT_EQ(closed, 0);
        app->tap(Vec2(320, 900));
        app->stepSeconds(0.5f);
        EXPECT_EQ(closed, 1);
        EXPECT_FALSE(TouchInterceptor::isIntercepted());
    }

    RefPtr<BattleResultKeeper> keeper;
    RefPtr<BattleResultDefragEventView> view;
    int closed = 0;
};

}  // namespace

TEST_F(EventGaugeTest, PointsStopWhereAGaugeIsFull) {
    std::string atEffect;
    app->stepUntil([&] {
        if (view->getSteps().getStep() == AddPoints && view->getSteps().isHeld() && atEffect.empty())
            atEffect = label(view, "current_point");
        return view->getSteps().getStep() > AddPoints;
    });
    EXPECT_EQ(atEffect, "100pt");
    expectEnd();
}

// Whenever the player taps while the effect of a full gauge plays.
TEST_F(EventGaugeTest, TapsNeverFreezeTheGauge) {
    for (int frames : {0, 1, 7, 20, 60}) {
        SCOPED_TRACE(frames);
        if (closed > 0) {
            closed = 0;
            SetUp();
        }
        const auto isEffectThere = [this] {
            return view->getSteps().getStep() == AddPoints && view->getSteps().isHeld();
        };
        ASSERT_TRUE(app->stepUntil(isEffectThere, 1200));
        app->step(frames);
        app->tap(Vec2(320, 900));
        expectEnd();
    }
}

/*
 * Checks that showUnitNewsThen brings its news one after the other and calls its callback once, at
 * the end. The news come from two places: a pending event of the application and the exchange it
 * is handed. The test goes from the animation through a detour to another screen and then through
 * two dialogs.
 */
#include "Classes/Keeper/Answer/Exchange.h"
#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Setting/SettingView.h"
#include "Classes/View/Unit/UnitNews.h"
#include "Classes/debug/OnScreen.h"
#include "Classes/models/Player/My.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "platform/engine/runtime/Director.h"
#include "tests/support/WorldBox.h"

// A unit that has grown, what came for weapons, and that a unit no longer grows by itself: each once, in this
// order.
TEST(UnitNewsTest, EachNoticeComesOnce) {
    WorldBox app;
    Drelm::Framework::CCBI::CCBIAutoLoader::Init();
    app.signIn(99);
    SettingView* screen = SettingView::create();
    engine::Director::getInstance()->runWithScene(MainScene::scene(screen));
    ASSERT_TRUE(app.reaches("SettingView"));

    Quorvane::MyBase::application()->addPendingEvents(
        "EVENT_ENHANCED_UNIT_BUGMAX",
        engine::ValueVector{engine::ValueMap{{"seq", My::folder()[0]->getSeq()}, {"bugMaxed", true}}});
    UnitModel* seeds = UnitModel::createFromId(11);
    seeds->setCount(3);
    Exchange exchange;
    exchange.units.pushBack(seeds);
    exchange.endedAutoEnhance = true;
    int done = 0;
    // Takes the news out of the exchange at once, long before the callback runs, so the same
    // exchange can't bring them again.
    showUnitNewsThen(screen, exchange, "UnitEnhanceView", [&done] { ++done; });
    EXPECT_TRUE(exchange.units.empty() && !exchange.endedAutoEnhance);

    ASSERT_TRUE(app.reaches("BugMaxAnimationView"));
    // A jump to another screen in the middle: coming back must lead to the animation again, not
    // past it.
    DefaultTransition::transitFromEventPage("gift");
    ASSERT_TRUE(app.reaches("GiftView"));
    app.stepSeconds(1);
    app.pressBack();
    ASSERT_TRUE(app.reaches("BugMaxAnimationView"));
    app.stepSeconds(3);
    app.tap(Vec2(320, 500));
    ASSERT_TRUE(app.reaches("SettingView"));
    for (const char* notice : {"You got these for it.", "A unit that grew by itself is gone."}) {
        app.stepSeconds(1);
        EXPECT_NE(OnScreen::dialogText().find(notice), std::string::npos) << OnScreen::dialogText();
        EXPECT_EQ(done, 0);
        app.tapText("OK");
    }
    ASSERT_TRUE(app.waitUntil([&done] { return done == 1; }));
    // Two more seconds, so that a second call would show.
    app.stepSeconds(2);
    EXPECT_EQ(done, 1);
    EXPECT_FALSE(hasUnitNews());
}

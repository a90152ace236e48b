#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Mission/GuideMissionView.h"
#include "Classes/View/Mission/MissionCategoryView.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/debug/OnScreen.h"
#include "Classes/models/Mission/Missions.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "libs/Quorvane/View/TouchInterceptor.h"
#include "platform/engine/runtime/Director.h"
#include "tests/support/WorldBox.h"

namespace {

// A newcomer before the pages of missions; today's first is done by coming.
class MissionScreensTest : public testing::Test {
protected:
    MissionScreensTest() {
        Drelm::Framework::CCBI::CCBIAutoLoader::Init();
        app.signIn();
        engine::Director::getInstance()->runWithScene(MainScene::scene(MissionCategoryView::create()));
        app.step();  // from then on it loads
        app.waitUntil([] { return !LoadingLayer::isShowing(); });
        app.step(60);
    }
    void open(const std::string& page, const std::string& screen) {
        app.tapText(page);
        ASSERT_TRUE(app.waitUntil([&] { return shown() == screen && !isBlocked(); }));
        app.step(60);
    }
    static std::string shown() {
        auto* view = dynamic_cast<Quorvane::ViewBase*>(MainScene::currentScene()->getCurrentLayer());
        return view ? view->getViewId() : "";
    }
    static bool isBlocked() { return LoadingLayer::isShowing() || TouchInterceptor::isIntercepted(); }

    WorldBox app;
};

}  // namespace

TEST_F(MissionScreensTest, AllRewardsOfAPageComeOnce) {
    const int before = My::player()->getBit();
    open("Today", "MissionView");
    for (int times = 0; times < 2; ++times) {
        app.tap("collectively_receive");
        app.step(60);
        app.tap(times == 0 ? "btnLeft2" : "btnCenter1");  // the second time there is nothing to take
        EXPECT_TRUE(app.waitUntil([] { return !isBlocked(); }));
        app.stepSeconds(2);
    }
    EXPECT_GT(My::player()->getBit(), before);
    EXPECT_FALSE(isBlocked());
}

// The reward is still being shown when a link leads elsewhere.
TEST_F(MissionScreensTest, AScreenThatLeavesInMidReceiptBlocksNothing) {
    open("Today", "MissionView");
    app.tapText("Come to the valley.");
    app.step(60);
    app.tap("btnCenter1");
    ASSERT_TRUE(
        app.waitUntil([] { return TouchInterceptor::isIntercepted() && !LoadingLayer::isShowing(); }));
    DefaultTransition::transitTo(TransitViews::Gift, DefaultTransition::kAlone);
    ASSERT_TRUE(app.waitUntil([] { return shown() == "GiftView"; }));
    app.stepSeconds(2);
    EXPECT_FALSE(isBlocked());
}

// The board's panels are there, and its last one waits for the others.
TEST_F(MissionScreensTest, AClosedPanelSaysWhatIsMissing) {
    open("The Mosaic, lower half", "PanelMissionView");
    app.tap("mission_btn10");
    app.step(60);
    EXPECT_NE(AppBox::find(MainScene::currentScene(), "btnCenter1"), nullptr);
    app.tap("btnCenter1");
    app.step(60);
    app.tap("mission_btn1");
    app.step(60);
    app.tapText("Let's go");
    EXPECT_TRUE(app.waitUntil([] { return shown() != "PanelMissionView"; }));
}

// Also after the last of all there is nothing more to take.
TEST_F(MissionScreensTest, TheLastExamPaysOnce) {
    app.server.change([](world::World& world) {
        auto& missions = world.players[My::player()->getId()].missions;
        for (int id : {1, 2, 3, 4, 5, 6, 7, 8, 9, 15, 16, 17, 18, 19, 20}) {
            world::Mission& mission = missions[std::to_string(id)];
            mission.completed_at = 1;
            mission.received_at = id == 18 ? 0 : 1;
        }
    });
    app.finishFirstMission();
    DefaultTransition::replaceTo(GuideMissionView::create(), true, true, false);
    ASSERT_TRUE(app.waitUntil([] { return shown() == "GuideMissionView" && !isBlocked(); }));
    app.stepSeconds(2);
    app.tap("btn_receive");
    ASSERT_TRUE(app.waitUntil([] { return !OnScreen::dialogText().empty(); })) << shown();
    app.tapText("OK");
    app.stepSeconds(8);
    app.waitUntil([] { return !isBlocked(); });
    EXPECT_EQ(OnScreen::dialogText(), "");
    EXPECT_TRUE(OnScreen::nodesNamed("btn_receive").empty());
}

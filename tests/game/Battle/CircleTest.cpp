// From home into a battle and back, by taps alone.
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Mediator/BattleMediator.h"
#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/View/Home/MyPageView.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/debug/Finger.h"
#include "Classes/debug/OnScreen.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "platform/engine/base/WeakPtr.h"
#include "platform/engine/runtime/Director.h"
#include "tests/support/WorldBox.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

// A newcomer at home. The clock stands, so each run fights the same battle.
class CircleTest : public testing::Test {
protected:
    // The loader is initialised before the first screen is made. The checks sit in reach because a
    // failed ASSERT returns from the function it stands in, and a constructor can't hold one;
    // after a failure there the constructor goes on.
    CircleTest() {
        Drelm::Framework::CCBI::CCBIAutoLoader::Init();
        app.signIn();
        app.finishFirstMission();
        engine::Director::getInstance()->runWithScene(
            MainScene::scene(MyPageView::create(MyPageKeeper::create())));
        reach("MyPageView");
        app.tapText("SKIP");  // the greeting
        reach("MyPageView");
    }

    // A screen counts as reached when no change is running, nothing blocks it and its name is on
    // top. Then a weak pointer to the overlay, or to the layer if there is none, is noted, which
    // doesn't keep the screen alive.
    void reach(const std::string& screen) {
        ASSERT_TRUE(app.waitUntil([&] {
            return !OnScreen::isChanging() && OnScreen::blockers().empty() && OnScreen::topScreen() == screen;
        })) << screen
            << " doesn't come, but " << OnScreen::topScreen();
        app.stepSeconds(1);
        auto* scene = MainScene::currentScene();
        screens.emplace_back(scene->getCurrentOverlay() ? scene->getCurrentOverlay()
                                                        : scene->getCurrentLayer());
    }
    void goToStages() {
        app.tap("btn_Ftr_Quest");
        reach("QuestView");
        app.tap("btn_story");
        reach("StoryAreaCategoryView");
        app.tapText("Greenwood");
        reach("StageListView::1");
    }
    // Taps the first of the buttons that is there, again and again.
    void tapUntil(const std::vector<std::string>& buttons, const std::function<bool()>& isOver) {
        // The order of the names is their rank: a button further back is tapped while none before
        // it is there. One finger serves all the steps, and aim looks anew each time, as buttons
        // come and go.
        Finger finger;
        const auto aim = [&]() -> Node* {
            for (const std::string& button : buttons) {
                const auto nodes = OnScreen::nodesNamed(button);
                if (!nodes.empty()) return nodes.front();
            }
            return nullptr;
        };
        // The comma expression taps and then yields false, so that isOver alone ends the loop
        // before its 60000 steps are used up.
        ASSERT_TRUE(app.stepUntil([&] { return isOver() || (finger.tap(aim), false); }, 60000))
            << OnScreen::topScreen() << OnScreen::dialogText();
    }
    void fight() {
        // The manager exists as long as the battle does, so its coming and going mark start and
        // end. The stage costs 3 energy: 20 before the start, 17 here.
        ASSERT_TRUE(app.waitUntil([] { return Battle::BattleManager::getInstance() != nullptr; }));
        EXPECT_EQ(My::player()->getEnergy(), 17);
        app.tap("btn_Autoplay");
        tapUntil({"btn_TutorialOK"}, [] { return !Battle::BattleManager::getInstance(); });
    }
    void closeResult() {
        // Compared by its beginning, because the name goes on with a number, as in
        // StageListView::1.
        tapUntil({"btnCenter1", "NextButton", "btn_SideBtn_Left"},
                 [] { return OnScreen::topScreen().find("StageListView") == 0; });
    }
    std::vector<std::string> questRequests() {
        std::vector<std::string> paths;
        for (const auto& request : app.server.requests()) {
            if (request.path.find("quest/") == 0) paths.push_back(request.path);
        }
        return paths;
    }

    WorldBox app;
    std::vector<engine::WeakPtr<Node>> screens;
};

}  // namespace

TEST_F(CircleTest, AWonStageOpensTheNext) {
    goToStages();
    app.tapText("The Clearing");
    reach("CoopRoleSelectionView");
    app.tap("btn_solo");
    reach("HelperListView");
    app.tapText("Wren");
    reach("TeamPickerView");
    EXPECT_EQ(My::player()->getEnergy(), 20);
    app.tap("btn_Start");
    fight();
    closeResult();
    EXPECT_THAT(questRequests(),
                ElementsAre("quest/list", "quest/solo/list_helper_candidates", "quest/solo/scan",
                            "quest/solo/crack", "quest/solo/complete", "quest/list"));
    // Checked before the next reach, which would add a screen that is rightly alive.
    for (const auto& screen : screens) EXPECT_FALSE(screen.get()) << "of the first round";
    EXPECT_FALSE(BattleMediator::hasStashedData());

    // The next one is for one player alone, and was never played.
    reach("StageListView::1");
    app.tapText("The Autumn Grove");
    reach("HelperListView");
    app.tapText("Wren");
    reach("TeamPickerView");
    EXPECT_FALSE(OnScreen::nodesNamed("btn_LastPT_none").empty());
    // The way back isn't the way there in reverse: QuestView is left out between the areas and
    // home.
    for (const char* screen : {"HelperListView", "StageListView::1", "StoryAreaCategoryView", "MyPageView"}) {
        app.pressBack();
        reach(screen);
    }
}

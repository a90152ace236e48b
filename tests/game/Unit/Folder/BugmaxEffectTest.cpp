/*
 * Runs the screen of the bug-max effects inside a simulated app, once as a plain screen and once
 * as a lesson that walks the player through it. The count of units at their best is put on the
 * player first, then the screen is built from it and given 1.5 seconds to settle, and after that
 * the tests just tap and read texts. Which lesson is running is kept by TutorialModel outside the
 * fixture, so the tests set it before they open the screen and the destructor clears it.
 */
#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Unit/Folder/BugmaxEffectDialog.h"
#include "Classes/debug/OnScreen.h"
#include "Classes/models/Guide/TutorialModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/text/Label.h"
#include "tests/support/WorldBox.h"

#include <gtest/gtest.h>

namespace {

constexpr auto kLesson = TutorialModel::Function::BugmaxEffect;

class BugmaxEffectTest : public testing::Test {
protected:
    BugmaxEffectTest() {
        Drelm::Framework::CCBI::CCBIAutoLoader::Init();
        app.signIn(99);
    }
    // A lesson left running would outlive the fixture and take hold of the screens of the next
    // test.
    ~BugmaxEffectTest() override { TutorialModel::run(TutorialModel::Function::None); }
    void open(int count) {
        My::player()->setBugmaxUnitsCount(count);
        engine::Director::getInstance()->runWithScene(MainScene::scene(BugmaxEffectView::create()));
        app.stepSeconds(1.5f);
    }
    static bool shows(const std::string& text) { return !OnScreen::nodesShowing(text).empty(); }
    static void endLesson() { TutorialModel::complete(kLesson); }

    WorldBox app;
};

}  // namespace

TEST_F(BugmaxEffectTest, EachEffectStandsAtTheLevelThatIsReached) {
    endLesson();
    open(10);
    EXPECT_TRUE(shows("Units at their best: 10"));
    EXPECT_TRUE(shows("Warm Hearth"));
    app.tap("button");
    app.stepSeconds(1);
    EXPECT_TRUE(shows("10 more"));
    app.pressBack();
    app.stepSeconds(1);
    EXPECT_EQ(OnScreen::topScreen(), "BugmaxEffectView");
    // A count far beyond the levels on offer, so that the dialog has no further one to announce.
    open(100000);
    app.tap("button");
    app.stepSeconds(1);
    EXPECT_FALSE(shows("Next")) << "there is nothing above the highest";
}

TEST_F(BugmaxEffectTest, TheLessonEndsOnceTheServerKnows) {
    // The stored status would let the lesson count as done, so it goes before the lesson is
    // started.
    ASSERT_TRUE(
        Quorvane::SQLiteManager::getInstance()->exec("DELETE FROM usr.force_tutorial_status WHERE function = "
                                                     "'bugmax_effect'"));
    My::player()->setRank(99);
    TutorialModel::run(kLesson);
    open(10);
    ASSERT_EQ(OnScreen::topScreen(), "TutorialBugmaxEffectView");
    // Waits for the text, then leaves half a second on both sides of the tap so that the bubble
    // can come and go. The assertion inside leaves the lambda, not the test.
    auto readOn = [this](const char* text) {
        ASSERT_TRUE(app.stepUntil([text] { return shows(text); })) << text;
        app.stepSeconds(0.5f);
        app.tap("btn_TutorialOK");
        app.stepSeconds(0.5f);
    };
    readOn("A unit with 99 bugs");
    readOn("So many of your units");
    readOn("This is what they give");
    readOn("There are more levels");
    app.tap("button");
    readOn("The next one stands on top");
    // One refusal is set up, and the count is taken before the first try: the refused request and
    // the repeated one make before + 2.
    app.server.refuseOnce("tutorial/set_force_tutorial_status");
    const int before = app.server.countOf("tutorial/set_force_tutorial_status");
    app.tap("button");
    ASSERT_TRUE(app.waitUntil([] { return shows("OK"); }));
    // After a refusal the lesson must still be running, or the player could leave without the
    // server knowing of it.
    EXPECT_EQ(TutorialModel::getRunningFunction(), kLesson) << "refused";
    app.tapText("OK");
    app.stepSeconds(1);
    app.pressBack();  // as the button
    ASSERT_TRUE(app.reaches("UnitView"));
    EXPECT_EQ(app.server.countOf("tutorial/set_force_tutorial_status"), before + 2);
    EXPECT_EQ(TutorialModel::getState(kLesson), TutorialModel::State::Completed);
    EXPECT_TRUE(app.stepUntil([] { return OnScreen::blockers().empty(); })) << OnScreen::blockers();
}

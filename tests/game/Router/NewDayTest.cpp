/*
 * Moves the clock through a game day and checks which screen a change leads to and whether the
 * player was logged in on the way. The fixture puts a bare screen on a running MainScene at 01:50;
 * changeAt then sets a time, asks for another such screen, waits until the change is over and
 * reports the outcome as one string. Calls within a test build on each other, because the clock
 * and the last login date carry over. Two tests start from home instead and use pushes, pops or a
 * reserved link.
 */
#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/View/Home/MyPageView.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/debug/OnScreen.h"
#include "Classes/models/LoginBonus/LoginBonusCalenderModel.h"
#include "Classes/models/LoginBonus/LoginBonusModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "libs/Quorvane/Time/DateTime.h"
#include "libs/Quorvane/View/ViewBase.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/runtime/Director.h"
#include "tests/support/WorldBox.h"

namespace {

// Its id is what topScreen reports when nothing has come in between, hence the "Next" in the
// expectations.
struct Screen : Quorvane::ViewBase {
    std::string getViewId() const override { return "Next"; }
};

class NewDayTest : public testing::Test {
protected:
    // The clock is set before the sign-in, so the player's last login lies before the new day,
    // which begins between 01:59 and 02:01.
    NewDayTest() {
        Drelm::Framework::CCBI::CCBIAutoLoader::Init();
        app.setTime("2024-03-06 01:50:00");
        app.signIn(99);
        engine::Director::getInstance()->runWithScene(MainScene::scene(engine::make<Screen>()));
        app.stepSeconds(1);
    }
    // What a change of screens leads to at that time.
    std::string changeAt(const std::string& time) {
        // The date is fixed, so the times given in one test have to run forwards.
        app.setTime("2024-03-06 " + time);
        DefaultTransition::replaceTo(engine::make<Screen>(), true, false, true);
        app.waitUntil([] { return !OnScreen::isChanging() && OnScreen::blockers().empty(); });
        app.stepSeconds(1);
        // Equality, not order: a login at 02:01 no longer counts at 02:02, which is why that
        // change reports a plain "Next".
        const bool hasLoggedIn = My::player()->getLastLoginDate() == Quorvane::DateTime::now(true);
        My::loginBonuses().clear();  // he has seen them
        return OnScreen::topScreen() + (hasLoggedIn ? " after a login" : "");
    }

    WorldBox app;
};

}  // namespace

TEST_F(NewDayTest, TheFirstChangeOfScreensLogsInAndShowsTheBonus) {
    // Taken after the fixture's own sign-in, so that one is not counted.
    const int before = app.server.countOf("auth/login");
    EXPECT_EQ(changeAt("01:59:00"), "Next");
    EXPECT_EQ(changeAt("02:01:00"), "LoginBonusView after a login");
    EXPECT_EQ(changeAt("02:02:00"), "Next");
    // Three changes have made one request: none at 01:59, one at 02:01, none at 02:02.
    EXPECT_EQ(app.server.countOf("auth/login"), before + 1);
    EXPECT_EQ(changeAt("14:50:00"), "Next after a login");  // half an hour without a change
    // Nine minutes after the last change, so at 15:01 idleness can't be the reason for the login.
    EXPECT_EQ(changeAt("14:59:00"), "Next");
    EXPECT_EQ(changeAt("15:01:00"), "Next after a login");  // the shop's day
    EXPECT_EQ(changeAt("15:02:00"), "Next");
}

TEST_F(NewDayTest, ALoginFetchesNewFilesOnceTheyAreThere) {
    EXPECT_EQ(changeAt("09:30:00"), "LoginBonusView after a login");
    EXPECT_EQ(changeAt("09:50:00"), "Next");
    // From here the changes lie at most ten minutes apart, well below the half hour that would
    // bring a login by itself.
    Quorvane::MyBase::application()->setResourceUpdateSchedule(
        Quorvane::DateTime::fromString("2024-03-06 10:00:00"));
    EXPECT_EQ(changeAt("09:55:00"), "Next");
    EXPECT_EQ(changeAt("10:05:00"), "Next after a login");
    EXPECT_EQ(changeAt("10:10:00"), "Next");
}

// Only home shows them by itself.
TEST_F(NewDayTest, CalendarsShowBeforeAScreenThatIsNotHome) {
    auto* calendar = LoginBonusCalenderModel::create();
    calendar->setBanner("calendar_lanterns.png");
    LoginBonusModel* bonus = LoginBonusModel::create();
    bonus->setDay(1);
    bonus->setItem("bit", 100, 1, 0, 0, 0, 0, 0, 0, 1, 1, 0, 0);
    calendar->getBonuses().pushBack(bonus);
    calendar->setCurrent(bonus);
    // changeAt clears the login bonuses but not the calendars, so the first change can show the
    // bonus and the second one the calendar.
    My::calenderLoginBonuses().pushBack(calendar);
    auto showsCalendar = [] { return !OnScreen::nodesNamed("day").empty(); };
    EXPECT_EQ(changeAt("14:50:00"), "LoginBonusView after a login");
    EXPECT_FALSE(showsCalendar());
    EXPECT_EQ(changeAt("15:01:00"), "Next after a login");
    EXPECT_TRUE(showsCalendar());
}

// He was on his way home when the new day began, and a link leads elsewhere before he is there.
TEST_F(NewDayTest, HomeIsReachedAfterADetour) {
    auto home = [] { return MyPageView::create(MyPageKeeper::create()); };
    DefaultTransition::replaceTo(home(), true, true, false);
    EXPECT_TRUE(app.reaches("MyPageView"));
    DefaultTransition::pushTo(engine::make<Screen>(), true);
    EXPECT_TRUE(app.reaches("Next"));
    // The day turns while another screen lies above home, so the way back is the change that meets
    // it, and the bonus comes up in place of home.
    app.setTime("2024-03-06 02:01:00");
    DefaultTransition::popToPrevious(true);
    EXPECT_TRUE(app.reaches("LoginBonusView"));
    My::specialLoginBonuses().clear();  // or his way home would wait for their board
    int links = 0;                      // a link waits for him there, too
    DefaultTransition::reserve([&](Node*) { ++links; },
                               [](Node* screen) { return dynamic_cast<MyPageView*>(screen) != nullptr; });
    DefaultTransition::replaceTo(engine::make<Screen>(), true, true, false);
    EXPECT_TRUE(app.reaches("Next"));
    DefaultTransition::replaceTo(home(), true, true, false);
    EXPECT_TRUE(app.reaches("MyPageView"));
    EXPECT_EQ(links, 0);
    // Nothing steps the app between this call and the check, so the link has to run within
    // replaceTo. The first arrival at home left it waiting.
    DefaultTransition::replaceTo(home(), true, true, false);
    EXPECT_EQ(links, 1);
}

// Half an hour at home is no reason to log in before the missions; a new day has new ones.
TEST_F(NewDayTest, MissionsOpenAtOnceUnlessTheyAreNewOnes) {
    app.setTime("2024-03-06 02:30:00");
    app.signIn(99);
    My::loginBonuses().clear();
    My::specialLoginBonuses().clear();
    // From 02:30 to 13:40 is over eleven hours but the same day, so the missions open at once;
    // 02:01 on the 7th lies in a new one.
    const struct {
        const char *time, *next;
    } cases[] = {{"2024-03-06 13:40:00", "MissionCategoryView"}, {"2024-03-07 02:01:00", "LoginBonusView"}};
    for (const auto& c : cases) {
        engine::Director::getInstance()->runWithScene(
            MainScene::scene(MyPageView::create(MyPageKeeper::create())));
        app.stepSeconds(1);
        app.setTime(c.time);
        dynamic_cast<MyPageView*>(MainScene::currentScene()->getCurrentLayer())
            ->transitionTo(TransitViews::MissionCategory);
        EXPECT_TRUE(app.reaches(c.next));
    }
}

TEST_F(NewDayTest, TheBonusGoesOnWhereALinkHasInterruptedIt) {
    EXPECT_EQ(changeAt("01:59:00"), "Next");
    EXPECT_EQ(changeAt("02:01:00"), "LoginBonusView after a login");
    My::specialLoginBonuses().clear();  // whose board would wait for him at home
    DefaultTransition::pushTo(engine::make<Screen>(), true);
    app.stepSeconds(1);
    DefaultTransition::popToPrevious(true);
    app.stepSeconds(1);
    EXPECT_EQ(OnScreen::topScreen(), "LoginBonusView");
    // At most twenty taps, so a bonus that never ends fails the check below and doesn't hang the
    // test. The "Next" expected there is the target of the change at 02:01, as the pushed one has
    // been popped.
    for (int taps = 0; taps < 20 && OnScreen::topScreen() == "LoginBonusView"; ++taps) {
        app.tap(Vec2(320, 300));
        app.stepSeconds(1);
    }
    EXPECT_EQ(OnScreen::topScreen(), "Next");
}

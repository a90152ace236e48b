#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/View/Dialog/DialogLayer.h"
#include "host/TourRun.h"
#include "libs/Quorvane/View/TouchInterceptor.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "libs/framework/UI/UISpriteButton.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/runtime/Director.h"
#include "tests/support/AppBox.h"

#include <gtest/gtest.h>

#include <iostream>
#include <sstream>

using engine::Director;

namespace {

struct Outcome {
    int code;
    std::string told;
    float seconds;
};

class TourRunTest : public testing::Test {
protected:
    TourRunTest() { Drelm::Framework::CCBI::CCBIAutoLoader::Init(); }

    Outcome go(const std::string& lines) { return goBy(app.write("tour.txt", lines)); }
    Outcome goLive(const std::string& lines) {
        std::istringstream heard(lines);
        std::streambuf* usual = std::cin.rdbuf(heard.rdbuf());
        const Outcome outcome = goBy("-");
        std::cin.rdbuf(usual);
        std::cin.clear();
        return outcome;
    }
    Outcome goBy(const std::string& file) {
        const auto realClock = [this] { return Director::getInstance()->frameClock() / speed; };
        TourRun tour(file, realClock);
        testing::internal::CaptureStderr();
        const double begun = Director::getInstance()->frameClock();
        bool isOver = !tour.load();
        for (int frame = 0; !isOver && frame < 12000; ++frame) {
            tour.beforeFrame();
            app.step();
            isOver = !Director::getInstance()->isRunning();
        }
        EXPECT_TRUE(isOver);
        const double seconds = Director::getInstance()->frameClock() - begun;
        return {tour.getExitCode(), testing::internal::GetCapturedStderr(), static_cast<float>(seconds)};
    }
    AppBox app;
    double speed = 1;  // of the game's time
};

// A button lies under a dialog.
class CoveredButtonTest : public TourRunTest {
protected:
    CoveredButtonTest() {
        auto* layout =
            Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<Drelm::Framework::UI::UILayer>(
                "View/AutoPlayLayer.ccbi");
        layout->setPosition(Vec2(100, 900));
        app.scene()->addChild(layout);
        layout->GetUIComponent<Drelm::Framework::UI::Component::UISpriteButton>("btn_Autoplay")
            ->AddTouchEndDelegate([this] { ++taps; });
        dialog = DialogLayer::showOKDialog("Really?", nullptr);
        app.stepSeconds(1);
    }
    int taps = 0;
    DialogLayer* dialog = nullptr;
};

TEST_F(CoveredButtonTest, IsNamedWithWhatCoversIt) {
    const Outcome outcome = go("# a comment\n\ntap btn_Autoplay\n");
    EXPECT_EQ(outcome.code, TourRun::Stuck);
    EXPECT_NE(outcome.told.find("tour.txt:3: tap btn_Autoplay: "), std::string::npos) << outcome.told;
    EXPECT_NE(outcome.told.find("Really?"), std::string::npos) << outcome.told;
    EXPECT_NEAR(outcome.seconds, 60, 1);
    EXPECT_EQ(taps, 0);
}

TEST_F(CoveredButtonTest, EndsNoLiveTour) {
    const Outcome outcome = goLive("tip btn\n\ntap btn_Autoplay\nwait 1\n");
    EXPECT_EQ(outcome.code, TourRun::Done);
    EXPECT_EQ(outcome.told.find("-:1: can't be understood: tip btn\n-:3: tap btn_Autoplay: "), 0u)
        << outcome.told;
    EXPECT_NE(outcome.told.find("\nwait 1: done\n"), std::string::npos) << outcome.told;
    EXPECT_NEAR(outcome.seconds, 11, 1);
}

TEST_F(CoveredButtonTest, HasARealMinuteHoweverFastTheGameRuns) {
    speed = 2;
    EXPECT_NEAR(go("tap btn_Autoplay\n").seconds, 120, 1);
}

TEST_F(CoveredButtonTest, IsTappedOnceTheDialogHasGone) {
    engine::RefPtr<DialogLayer> held = dialog;
    Director::getInstance()->getScheduler()->schedule(
        dialog, "close", [held](float) { held->close(); }, 0, 0, 10);
    const Outcome outcome = go("tap btn_Autoplay\nwait 0.1\n");
    EXPECT_EQ(outcome.code, TourRun::Done) << outcome.told;
    EXPECT_EQ(outcome.told, "");
    EXPECT_GT(outcome.seconds, 9);
    EXPECT_EQ(taps, 1);
}

TEST_F(CoveredButtonTest, IsTappedUntilAWordIsThere) {
    dialog->close();
    Director::getInstance()->getScheduler()->schedule(
        this, "show", [](float) { DialogLayer::showOKDialog("At last", nullptr); }, 0, 0, 5);
    const Outcome outcome = go("tap btn_Autoplay until \"At last\"\n");
    EXPECT_EQ(outcome.code, TourRun::Done) << outcome.told;
    EXPECT_GE(taps, 4);
    EXPECT_LE(taps, 6);
}

TEST_F(TourRunTest, RompsUntilNothingCanBeDoneAnyMore) {
    const auto forEver = TouchInterceptor::hold(app.scene());
    const Outcome outcome = go("romp 600 1\n");
    EXPECT_EQ(outcome.code, TourRun::Stuck);
    EXPECT_NE(outcome.told.find("has stayed"), std::string::npos) << outcome.told;
    EXPECT_NEAR(outcome.seconds, 90, 2);
}

TEST_F(TourRunTest, GivesAnswersARealMinuteWhileItRomps) {
    const auto forEver = TouchInterceptor::hold(app.scene());
    speed = 2.5;
    EXPECT_NEAR(go("romp 600 1\n").seconds, 150, 2);
}

TEST_F(TourRunTest, GivesUpAPictureAtOnce) {
    const Outcome outcome = go("shot /nowhere/x.png\nwait 1\n");
    EXPECT_EQ(outcome.code, TourRun::Stuck);
    EXPECT_NE(outcome.told.find("it can't be saved"), std::string::npos) << outcome.told;
    EXPECT_LT(outcome.seconds, 1);
}

TEST_F(TourRunTest, RefusesLinesThatItDoesNotUnderstand) {
    for (const char* line :
         {"tip btn", "tap", "tap btn 0", "tap btn two", "tap btn 1 2", "wait long", "wait inf", "wait nan",
          "back twice", "tap btn until now", "move 10", "enter now"}) {
        const Outcome outcome = go(std::string("wait 1\n") + line + "\n");
        EXPECT_EQ(outcome.code, TourRun::Unusable) << line;
        EXPECT_NE(outcome.told.find("tour.txt:2: "), std::string::npos) << outcome.told;
    }
    EXPECT_EQ(go("# nothing\n").code, TourRun::Unusable);
}

}  // namespace

/*
 * Drives the takeover screen through its buttons and checks both the requests that leave and what
 * the player then sees, with a scripted sign-in in place of the real one. A TakeoverTest starts
 * with TakeoverView pushed on the main stage; it taps, answers the pending request by hand through
 * server.last(), and advances the clock so that dialogs can open and close. The sign-in ends when
 * a test calls one of the stored handlers, so its end can be put before or after a cancel. The
 * last two tests do without that screen and ask the keepers directly.
 */
#include "Classes/Keeper/Setting/MigrationKoreanKeeper.h"
#include "Classes/Keeper/Setting/TakeoverKeeper.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Setting/TakeoverView.h"
#include "Classes/debug/OnScreen.h"
#include "libs/Quorvane/Application/AccountModel.h"
#include "libs/Quorvane/Internal/GooglePlusWrapper.h"
#include "libs/Quorvane/Storage/File.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "tests/game/Main/MainStage.h"
#include "tests/support/WorldBox.h"

using Quorvane::SQLiteManager;

namespace {

// Keeps the handlers of the latest login() and calls none of them by itself, so a test decides
// when, and whether, the sign-in ends.
struct SignIn : Quorvane::GooglePlusWrapper {
    bool isLoggedin() override { return in; }
    void login(Ref* who, Handler onSuccess, FailureHandler onFail, Handler) override {
        target = who;
        success = onSuccess;
        failure = onFail;
    }
    void logout(Ref*, Handler, FailureHandler, Handler) override { in = false; }
    void cancelLoggingIn() override { ++cancels; }
    // The flag is set before the handler runs, so a handler that asks isLoggedin() already gets
    // true.
    void succeed() {
        in = true;
        (target.get()->*success)();
    }

    // Holds a reference, so that a handler called late, after a cancel, still finds its object
    // alive.
    RefPtr<Ref> target;
    Handler success = nullptr;
    FailureHandler failure = nullptr;
    bool in = false;
    int cancels = 0;
};

class TakeoverTest : public MainStage {
protected:
    TakeoverTest() {
        // Set before the view is created, so that whatever the view asks of the wrapper reaches
        // this object.
        Quorvane::GooglePlusWrapper::setInstance(signIn);
        DefaultTransition::pushTo(TakeoverView::create(), true);
        settle();
    }
    // The views go first, while the sign-in they may still use is in place; then the instance is
    // reset.
    ~TakeoverTest() override {
        main->removeAllChildren();
        Quorvane::GooglePlusWrapper::setInstance(nullptr);
    }
    // Waits on both sides of the tap: the dialog needs time to open before its button can be hit,
    // and the tap needs time to take effect.
    void answer(const char* button) {
        app.stepSeconds(0.6f);
        app.tap(button);
        app.stepSeconds(0.3f);
    }

    RefPtr<SignIn> signIn = RefPtr<SignIn>::adopt(new SignIn);
};

}  // namespace

TEST_F(TakeoverTest, ThePasscodeIsShownWithItsCode) {
    app.tapText("Passcode");
    EXPECT_EQ(server.last().path, "auth/generate_passcode");
    // The passcode is text with leading zeros. Read as a number it would be shown as 420042, and
    // the check for 00420042 would fail.
    server.last().answer(R"({"value": {"inheriting_code": 123456789, "passcode": "00420042"}})");
    app.stepSeconds(0.6f);
    EXPECT_THAT(OnScreen::dialogText(),
                testing::AllOf(testing::HasSubstr("123456789"), testing::HasSubstr("00420042")));
}

TEST_F(TakeoverTest, ASignInOfAnotherPlayerIsTakenOnlyAfterAQuestion) {
    app.tapText("Bind your account");
    answer("btnCenter1");
    signIn->succeed();
    EXPECT_EQ(server.last().path, "auth/get_google_plus_id");
    server.last().answer(R"({"value": {"player_id": 5, "player_name": "W<r>en", "player_rank": 7}})");
    app.stepSeconds(0.6f);
    // The angle brackets of the name come out as full-width ones, so <r> can't be read as a tag in
    // the dialog's text.
    EXPECT_THAT(OnScreen::dialogText(), testing::HasSubstr("W＜r＞en")) << "a name is no markup";
    answer("btnLeft2");
    EXPECT_EQ(server.last().path, "auth/set_google_plus_id");
    server.last().answer("{}");
    // After the link is stored the game signs out through logout(), which clears the flag;
    // cancelLoggingIn() isn't used, so cancels stays 0.
    EXPECT_FALSE(signIn->isLoggedin());
    answer("btnCenter1");
    EXPECT_EQ(signIn->cancels, 0);
    EXPECT_EQ(shown(), "TakeoverView");
}

TEST_F(TakeoverTest, TheBackKeyEndsTheSignIn) {
    app.tapText("Bind your account");
    answer("btnCenter1");
    app.stepSeconds(0.6f);
    app.pressBack();
    app.stepSeconds(0.3f);
    EXPECT_EQ(signIn->cancels, 1);
    (signIn->target.get()->*signIn->failure)("cancelled");  // late
    // The failure came after the back key had already cancelled. It still leaves a dialog to
    // close, and the player stays on the same screen.
    answer("btnCenter1");
    EXPECT_EQ(shown(), "TakeoverView");
}

TEST_F(TakeoverTest, WhoCancelsWhileTheServerIsAskedLinksNothing) {
    app.tapText("Bind your account");
    answer("btnCenter1");
    signIn->succeed();
    app.stepSeconds(0.6f);
    app.pressBack();
    // Going back signs out at once, although the answer about the account is still to come.
    EXPECT_FALSE(signIn->isLoggedin());
    EXPECT_EQ(server.last().path, "auth/get_google_plus_id");
    server.last().answer(R"({"code": 9901})");
    app.stepSeconds(0.6f);
    // The late answer starts no further request: the last path is still the question, not
    // auth/set_google_plus_id.
    EXPECT_EQ(server.last().path, "auth/get_google_plus_id");
    EXPECT_EQ(shown(), "TakeoverView");
}

TEST_F(TakeoverTest, AResetLeavesNothingButATitle) {
    Quorvane::MyBase::account()->setAccountId(7);
    // The table and the picture are witnesses. After the reset the INSERT must fail, because the
    // table is gone, and the file must no longer exist.
    SQLiteManager::getInstance()->exec("CREATE TABLE usr.mine (a INTEGER)");
    const std::string picture = app.write("images/Units/Unit0001.png", "x");
    app.tapText("Begin anew");
    // Two questions follow each other. Here btnLeft2 agrees to the first and btnRight2 turns back
    // at the second, so the whole way has to be gone again from "Begin anew".
    answer("btnLeft2");
    answer("btnRight2");  // second thoughts
    app.tapText("Begin anew");
    answer("btnLeft2");
    answer("btnLeft2");
    EXPECT_EQ(server.last().path, "auth/reset_account");
    server.last().answer("{}");
    EXPECT_FALSE(Quorvane::File::isExist(picture));
    EXPECT_EQ(My::player()->getId(), 0);
    EXPECT_EQ(Quorvane::MyBase::account()->getAccountId(), 0);
    EXPECT_FALSE(SQLiteManager::getInstance()->exec("INSERT INTO usr.mine VALUES (1)"));
}

TEST(MigrationKoreanKeeperTest, APasswordHas8To16LettersAndDigits) {
    AppBox app;
    auto* keeper = MigrationKoreanKeeper::create();
    // The bounds are inclusive: 7 letters and 17 digits fail, 8 digits and 16 mixed characters
    // pass. The last three are 9 bytes long, well within the bounds, so they fail for the space,
    // the underscore and the accented letter.
    const std::pair<const char*, bool> passwords[] = {{"", false},
                                                      {"abcdefg", false},
                                                      {"12345678", true},
                                                      {"abcdEFGH12345678", true},
                                                      {"12345678901234567", false},
                                                      {"abc defgh", false},
                                                      {"abc_defgh", false},
                                                      {"abcdefg\xC3\xA9", false}};
    for (const auto& [password, isValid] : passwords)
        EXPECT_EQ(keeper->isPasswordValid(password), isValid) << password;
}

TEST(TakeoverCodeTest, TheServerKnowsTheNewestOne) {
    WorldBox app;
    app.signIn(99);
    // Without this the player might already have a passcode, and the first isGenerated() below
    // couldn't be expected to be false.
    app.server.change([](world::World& world) { world.players[99].passcode.clear(); });
    const RefPtr<TakeoverKeeper> keeper = TakeoverKeeper::create();
    // confirmGenerated() asks the server, so the keeper's flag is read a second later, when the
    // answer has arrived.
    auto isGenerated = [&] {
        keeper->confirmGenerated();
        app.stepSeconds(1);
        return keeper->isGenerated();
    };
    EXPECT_FALSE(isGenerated());
    keeper->generate();
    app.stepSeconds(1);
    EXPECT_EQ(keeper->getGeneratedPassword().size(), 8u);
    EXPECT_TRUE(isGenerated());
    // Looks into the server's own world: what the keeper shows must be what the server has stored
    // for player 99.
    app.server.change([&](world::World& world) {
        EXPECT_EQ(world.players[99].passcode, keeper->getGeneratedPassword());
        EXPECT_EQ(world.players[99].friend_code, keeper->getGeneratedId());
    });
}

/*
 * Creates takeover codes, links a platform sign-in to the player and resets the account, with the
 * results going to the delegate. The sign-in is a chain: old_takeover logs in, the token is kept,
 * old_inquirePlayerId asks whose it is, and old_saveAccount links it. If it is another player's,
 * the chain halts with that player in savedPlayer until the screen calls old_saveAccount itself. A
 * reset clears the device only after the server has agreed.
 */
#include "Classes/Keeper/Setting/TakeoverKeeper.h"

#include "Classes/Keeper/Title/LocalData.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Storage/TemporaryStoreModel.h"
#include "libs/Quorvane/Application/AccountAppleModel.h"
#include "libs/Quorvane/Application/AccountModel.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/ErrorReport.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "libs/Quorvane/Internal/GooglePlusWrapper.h"
#include "libs/Quorvane/Resource/DownloadedFiles.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "platform/engine/base/SettingsStore.h"

using engine::SettingsStore;
using Quorvane::ErrorReport;
using Quorvane::GooglePlusWrapper;
using Quorvane::MyBase;
using Quorvane::SQLiteManager;

namespace {

// The first and the last are raised here for the delegate. kNobody comes from the server and means
// that the sign-in is still free.
constexpr int kOtherPlayer = 9900, kNobody = 9901, kSignInFailed = 9902;

void logOut() {
    // No callbacks are given, so nothing here waits for the logout to finish.
    GooglePlusWrapper::getInstance()->logout(nullptr, nullptr, nullptr, nullptr);
}

}  // namespace

TakeoverKeeper::TakeoverKeeper() = default;

TakeoverKeeper::~TakeoverKeeper() {
    // A sign-in can still be open here, for instance when another player's was found and the
    // screen closed without linking it.
    if (GooglePlusWrapper::getInstance()->isLoggedin()) logOut();
}

// ---- Codes ----

void TakeoverKeeper::generate() {
    auto done = [this](const Fields& answer) {
        generatedId = answer.text("inheriting_code");
        generatedPassword = answer.text("passcode");
        // Static, so every keeper sees it. A new code sets it without asking the server again.
        generated = true;
        if (delegate) delegate->successGenerate();
    };
    send("auth/generate_passcode", {}, done, [this](int code) {
        if (delegate) delegate->failGenerate(code);
    });
}

void TakeoverKeeper::confirmGenerated() {
    // Cleared before the question, so that a failed request leaves false and not an older answer.
    generated = false;
    auto done = [this](const Fields& answer) {
        generated = answer.flag("is_generated");
        if (delegate) delegate->successConfirmGenerated();
    };
    ask("auth/is_generated_passcode", {}, done, [this](int code) {
        if (delegate) delegate->failConfirmGenerated(code);
    });
}

// ---- The platform's sign-in ----

void TakeoverKeeper::old_takeover() {
    GooglePlusWrapper::getInstance()->login(this, &TakeoverKeeper::old_successGooglePlusLogin,
                                            &TakeoverKeeper::old_failGooglePlusLogin,
                                            &TakeoverKeeper::old_cancelGooglePlusLogin);
}

void TakeoverKeeper::old_cancelLoggingIn() {
    // Makes an inquiry under way outdated: it remembered 0, the count is now 1, and its answer is
    // dropped. One begun after this remembers 1 and counts.
    ++cancels;
    if (GooglePlusWrapper::getInstance()->isLoggedin())
        logOut();
    else
        GooglePlusWrapper::getInstance()->cancelLoggingIn();
}

void TakeoverKeeper::old_successGooglePlusLogin() {
    // Kept in a member because old_saveAccount needs it too, perhaps only after the screen has
    // asked the player.
    token = GooglePlusWrapper::getInstance()->getAccount()->token;
    old_inquirePlayerId();
}

void TakeoverKeeper::old_failGooglePlusLogin(const char* message) {
    // A cancelled sign-in ends here as well, with an empty message, so the delegate gets 9902 in
    // both cases.
    ErrorReport::sendError("TakeoverKeeper failGooglePlus Login. msg is %s", message);
    if (delegate) delegate->old_failTakeover(kSignInFailed);
}

void TakeoverKeeper::failSigninWithAppleLogin(const char* message) {
    ErrorReport::sendError("TakeoverKeeper failSigninWithAppleLogin Login. msg is %s", message);
    if (delegate) delegate->old_failTakeover(kSignInFailed);
}

void TakeoverKeeper::old_inquirePlayerId() {
    // Whoever has cancelled meanwhile links nothing.
    auto isWanted = [this, before = cancels] { return cancels == before; };
    auto done = [this, isWanted](const Fields& answer) {
        if (!isWanted()) return;
        const int id = answer.number("player_id");
        // Already this player's: it is linked again, and the chain ends like any other success.
        if (id == My::player()->getId()) return old_saveAccount();
        savedPlayer = PlayerModel::create();
        savedPlayer->setId(id);
        savedPlayer->setName(answer.text("player_name"));
        savedPlayer->setRank(answer.number("player_rank"));
        // Unlike the other failures, this one doesn't log out: the token stays in use in case the
        // screen goes on to old_saveAccount.
        if (delegate) delegate->old_failTakeover(kOtherPlayer);
    };
    sendWithoutPlayer("auth/get_google_plus_id", {{"token", token}}, done, [this, isWanted](int code) {
        if (!isWanted()) return;
        // Comes as a failure code but is the good case, so it has to be caught before the general
        // failure below.
        if (code == kNobody) return old_saveAccount();
        old_logOutThenFail(code);
    });
}

void TakeoverKeeper::old_saveAccount() {
    auto done = [this](const Fields&) {
        // The sign-in has served its purpose once the link is stored, so it ends before the
        // delegate is told.
        logOut();
        if (delegate) delegate->old_successTakeover();
    };
    ask("auth/set_google_plus_id", {{"token", token}}, done, [this](int code) { old_logOutThenFail(code); });
}

void TakeoverKeeper::old_logOutThenFail(int code) {
    logOut();
    if (delegate) delegate->old_failTakeover(code);
}

// ---- Reset ----

void TakeoverKeeper::requestResetAccount() {
    auto done = [this](const Fields&) {
        // Only on success: after a failed request the device must keep its data, as the account
        // still exists. The delegate hears of it once everything is cleared.
        dropLocalData();
        if (delegate) delegate->successResetAccount();
    };
    send("auth/reset_account", {{"token", ""}, {"sub", ""}, {"code", ""}}, done, [this](int code) {
        if (delegate) delegate->failResetAccount(code);
    });
}

void TakeoverKeeper::dropLocalData() {
    Quorvane::DownloadedFiles::drop();
    SettingsStore::setString("NET_HOST_DIRECTION", "");
    SettingsStore::flush();
    TemporaryStoreModel::deleteFromDB();  // its copy in memory, too
    dropPlayerData({SQLiteManager::getMasterDataPath(), SQLiteManager::getCacheDataPath(),
                    SQLiteManager::getUserDataPath()});
    // Deleting the files alone would leave the old player in memory, so the shared models are
    // started afresh after them.
    My::player()->init();
    MyBase::account()->init();
    MyBase::accountApple()->init();
    MyBase::application()->init();
}

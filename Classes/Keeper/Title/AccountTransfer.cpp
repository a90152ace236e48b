// The title controller's accounts: taken over from another device, or deleted.
#include "Classes/Analytics/AnalyticsAdapter.h"
#include "Classes/Keeper/Title/LocalData.h"
#include "Classes/Keeper/Title/TitleKeeper.h"
#include "Classes/models/Coop/BattleInformationModel.h"
#include "Classes/models/Player/PlayerModel.h"
#include "libs/Quorvane/Application/AccountAppleModel.h"
#include "libs/Quorvane/Application/AccountModel.h"
#include "libs/Quorvane/Application/ErrorReport.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/Internal/GooglePlusWrapper.h"
#include "libs/Quorvane/Resource/DownloadedFiles.h"

using Quorvane::AccountModel;
using Quorvane::GooglePlusWrapper;
using Quorvane::MyBase;
using Quorvane::Internal::DeviceWrapper;

namespace {

constexpr int kNoValue = -3, kCantStore = -9999, kNoPlayer = 9901, kNotSignedIn = 9902;

void signOut() {
    GooglePlusWrapper::getInstance()->logout(nullptr, nullptr, nullptr, nullptr);
}

}  // namespace

void TitleKeeper::takeover(const std::string& code, const std::string& passcode) {
    auto done = [this](const Fields& answer) {
        const int id = answer.number("player_id");
        if (id < 1) return tell(&Delegate::failTakeover, kNoValue);
        if (!adoptPlayer(id)) return tell(&Delegate::failTakeover, kCantStore);
        Quorvane::AnalyticsAdapter::login();
        tell(&Delegate::successTakeover);
    };
    sendWithoutPlayer("auth/auth_passcode", {{"inheriting_code", code}, {"passcode", passcode}}, done,
                      to(&Delegate::failTakeover));
}

// Only who is logged in may ask for it.
void TitleKeeper::requestAccountDeletion() {
    if (!AccountModel::exists() || !PlayerModel::exists()) {
        return tell(&Delegate::failRequestAccountDeletion, kNoPlayer);
    }
    auto loggedIn = [this](const Fields&) {
        ask(
            "player/delete_request", {},
            [this](const Fields&) { tell(&Delegate::successRequestAccountDeletion); },
            to(&Delegate::failRequestAccountDeletion));
    };
    ask("auth/login",
        {{"ad_id", DeviceWrapper::getAdvertisingId()}, {"os_version", DeviceWrapper::getOsVersion()}},
        loggedIn, to(&Delegate::failRequestAccountDeletion));
}

// ---- By the platform's sign-in ----

void TitleKeeper::old_inquireTakeover() {
    GooglePlusWrapper::getInstance()->login(this, &TitleKeeper::old_successGooglePlusLogin,
                                            &TitleKeeper::old_failGooglePlusLogin,
                                            &TitleKeeper::old_cancelGooglePlusLogin);
}

void TitleKeeper::old_cancelTakeover() {
    GooglePlusWrapper::getInstance()->cancelLoggingIn();
}

void TitleKeeper::old_successGooglePlusLogin() {
    auto found = [this](const Fields& answer) {
        signOut();
        const int id = answer.number("player_id");
        if (id < 1) return tell(&Delegate::old_failInquireTakeover, kNoValue);
        savedPlayer = PlayerModel::create();
        savedPlayer->setId(id);
        savedPlayer->setName(answer.text("player_name"));
        savedPlayer->setRank(answer.number("player_rank"));
        tell(&Delegate::old_successInquireTakeover);
    };
    auto failed = [this](int code) {
        signOut();
        tell(&Delegate::old_failInquireTakeover, code);
    };
    ask("auth/get_google_plus_id", {{"token", GooglePlusWrapper::getInstance()->getAccount()->token}}, found,
        failed);
}

void TitleKeeper::old_failGooglePlusLogin(const char* message) {
    Quorvane::ErrorReport::sendError("TitleKeeper old_failGooglePlusLogin Login. msg is %s", message);
    tell(&Delegate::old_failInquireTakeover, kNotSignedIn);
}

void TitleKeeper::old_takeover() {
    replaceLocalData(false);
}

void TitleKeeper::takeoverApple() {
    replaceLocalData(true);
}

// Nothing of the former player stays on the device.
void TitleKeeper::replaceLocalData(bool withAppleAccount) {
    if (!savedPlayer) return tell(&Delegate::old_failTakeover, kNoPlayer);
    if (!adoptPlayer(savedPlayer->getId(), Former::LeavesNothing))
        return tell(&Delegate::old_failTakeover, kCantStore);
    if (withAppleAccount) {
        Quorvane::AccountAppleModel::deleteFromDB();
        MyBase::accountApple()->save();
    }
    Quorvane::DownloadedFiles::drop();
    if (!withAppleAccount) Quorvane::AnalyticsAdapter::login();
    tell(&Delegate::old_successTakeover);
}

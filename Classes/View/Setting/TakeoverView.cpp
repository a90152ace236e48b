#include "Classes/View/Setting/TakeoverView.h"

#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Menu/ReturnToTitle.h"
#include "Classes/View/Setting/MigrationKoreanView.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/models/Player/PlayerModel.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/Text/LocalizedPicture.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/Text/String.h"
#include "libs/Quorvane/View/Text/MultiColorLabel.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/kits/support/SupportDesk.h"

namespace {

constexpr int kOtherPlayer = 9900, kSignInFailed = 9902;

bool offersMigration() {
    const Value& isOn =
        engine::lookup(Quorvane::MyBase::application()->getConstants(), "DATA_MIGRATION_KOREA");
    return isOn.asBool() && Quorvane::Internal::DeviceWrapper::getSimCountry() == "kr";
}

}  // namespace

bool TakeoverView::init() {
    keeper = TakeoverKeeper::create();
    keeper->setDelegate(this);
    return MenuListView::init();
}

void TakeoverView::addRows() {
    constexpr const char* kHelpPage = "88";
    add("TAKEOVER", nullptr, [this] { askToSignIn(); });
    add("PASSCODE", nullptr, [this] {
        loading = LoadingLayer::hold(this);
        keeper->generate();
    });
    add("HOWTO", nullptr, [] { engine::SupportDesk::showSingleFAQ(kHelpPage); });
    if (offersMigration()) {
        add("MIGRATION_KOREAN", nullptr,
            opening([] { return MigrationKoreanView::create(MigrationKoreanKeeper::create()); }))
            ->kind = BasicMenuList::Blue;
    }
    add("RESET_ACCOUNT", nullptr, [this] {
        askToReset("RESET_ACCOUNT_MESSAGE_1", [this] {
            askToReset("RESET_ACCOUNT_MESSAGE_2", [this] {
                loading = LoadingLayer::hold(this);
                keeper->requestResetAccount();
            });
        });
    });
}

// ---- The passcode ----

void TakeoverView::successGenerate() {
    loading = nullptr;
    DialogLayer::showOKDialog(
        Quorvane::String::format(keeper->getGeneratedId(), keeper->getGeneratedPassword(),
                                 text("PASSCODE_MESSAGE")),
        nullptr);
}

void TakeoverView::failGenerate(int code) {
    giveUp(loading, code);
}

// ---- The sign-in ----

void TakeoverView::askToSignIn() {
    auto answered = [this](auto*, DialogLayer::ButtonID button) {
        if (button != DialogLayer::Button1) return;
        showSigningIn();
        keeper->old_takeover();
    };
    DialogLayer* dialog = DialogLayer::showCustomButtonDialog(
        text("OLD_TAKEOVER_CONFIRM"), Quorvane::localizedPicture("00_common/btn_google_signin.png"),
        engine::whileAlive(this, answered));
    if (dialog) dialog->setCloseButtonVisible(true);
}

// However it closes before the platform has answered, the player has had enough.
void TakeoverView::showSigningIn() {
    auto cancelled = [this](auto*, auto) {
        if (!signingIn) return;
        signingIn = nullptr;
        keeper->old_cancelLoggingIn();
    };
    signingIn = DialogLayer::showOneButtonDialog(text("OLD_LOGIN_DESCRIPTION"), text("OLD_LOGIN_CANCEL"),
                                                 engine::whileAlive(this, cancelled));
}

void TakeoverView::endSigningIn() {
    DialogLayer* dialog = signingIn;
    signingIn = nullptr;
    if (dialog) dialog->close();
}

void TakeoverView::old_successTakeover() {
    endSigningIn();
    DialogLayer::showOKDialog(text("OLD_TAKEOVER_COMPLETE"), nullptr);
}

void TakeoverView::old_failTakeover(int code) {
    endSigningIn();
    if (code == kOtherPlayer) return askToOverwrite();
    if (code != kSignInFailed) return showFailure(code);
    DialogLayer::showOKDialog(text("OLD_TAKEOVER_AUTHENTICATE_FAILED"), nullptr);
}

void TakeoverView::askToOverwrite() {
    auto answered = [this](auto*, DialogLayer::ButtonID button) {
        if (button != DialogLayer::OK) return keeper->old_cancelLoggingIn();
        showSigningIn();
        keeper->old_saveAccount();
    };
    const PlayerModel* other = keeper->old_getSavedPlayer();
    DialogLayer::showOKCancelDialog(
        Quorvane::String::format(Quorvane::MultiColorLabel::withoutMarkup(other->getName()),
                                 Quorvane::Number::toString(other->getRank()), text("OLD_OVERWRITE_CONFIRM")),
        engine::whileAlive(this, answered));
}

// ---- The reset ----

void TakeoverView::askToReset(const char* question, std::function<void()> agreed) {
    auto answered = [agreed](auto*, DialogLayer::ButtonID button) {
        if (button == DialogLayer::Button1) agreed();
    };
    DialogLayer::showTwoButtonDialog(text(question), text("RESET_ACCOUNT_OK"), text("RESET_ACCOUNT_CANCEL"),
                                     engine::whileAlive(this, answered));
}

void TakeoverView::successResetAccount() {
    loading = nullptr;
    // Below lie screens of a player who is no more: they all go.
    DialogLayer::showOneButtonDialog(text("RESET_ACCOUNT_MESSAGE_3"), text("RESET_ACCOUNT_CLOSE"),
                                     engine::whileAlive(this, [this](auto*, auto) { returnToTitle(); }));
}

void TakeoverView::failResetAccount(int code) {
    giveUp(loading, code);
}

#include "Classes/View/Router/Authenticator.h"

#include "Classes/Keeper/Login/BackgroundCommunicator.h"
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Login/LoginBonusView.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Title/ConfirmDownloadDialog.h"
#include "Classes/View/Title/DownloadingView.h"
#include "Classes/View/Title/StartUp.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Text/Formatter.h"
#include "libs/Quorvane/Application/BuildSettings.h"
#include "libs/Quorvane/Internal/BrowserWrapper.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/String.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/Scheduler.h"

#include <utility>

using Authenticator = DefaultTransition::Authenticator;
using Quorvane::HierarchicalScene;

namespace {

constexpr int kTooOld = 9903;

std::string text(const char* key) {
    return Quorvane::Localized::textOf("TitleView", key);
}

}  // namespace

Authenticator* Authenticator::getInstance() {
    static const auto instance = RefPtr<Authenticator>::adopt(new Authenticator);
    return instance;
}

void Authenticator::authenticate(Change held, bool isNewDay) {
    if (keeper) keeper->setDelegate(nullptr);
    change = std::move(held);
    relogin = isNewDay;
    loading = LoadingLayer::hold(HierarchicalScene::currentScene());
    keeper = TitleKeeper::create()->setDelegate(this);
    keeper->updateResources();
}

// ---- New files ----

void Authenticator::successUpdateResources() {
    loading = nullptr;
    const bool hasNewMaster = keeper->isMasterDownloadRequired();
    relogin = relogin || hasNewMaster;
    keeper->shrinkDownloadList();
    const double needed = keeper->getMasterDownloadSize() + keeper->getForegroundDownloadSize();
    needed > 0 ? askForDownload(needed, keeper->getBackgroundDownloadSize()) : goOn();
}

void Authenticator::askForDownload(double needed, double meanwhile) {
    auto accept = [this](bool everything) {
        if (everything) keeper->switchToBundleDownloadList();
        goOn();
    };
    if (meanwhile > 0) {
        ConfirmDownloadDialog::show(
            [=](ConfirmDownloadDialog::ConfirmButtonType answer) {
                answer == ConfirmDownloadDialog::Cancel ? abandon()
                                                        : accept(answer == ConfirmDownloadDialog::All);
            },
            needed + meanwhile, needed);
        return;
    }
    DialogLayer::showOKCancelDialog(
        Quorvane::String::format(Formatter::toDownloadSize(needed), text("CONFIRM_RESOURCE_FORCE_UPDATE")) +
            "\n" + text("CONFIRM_RESOURCE_UPDATE_ATTENTION"),
        [=](auto*, DialogLayer::ButtonID button) { button == DialogLayer::OK ? accept(true) : abandon(); });
}

void Authenticator::failUpdateResources(int code) {
    loading = nullptr;
    if (code != kTooOld) return relogin ? login() : failLogin(code);
    end();
    DialogLayer::showOKDialog(text("PLEASE_UPDATE_VERSION"), [](auto*, auto) {
        Quorvane::BrowserWrapper::showDefaultBrowser(Quorvane::BuildSettings::storePage);
        restartTitle();
    });
}

// ---- The login ----

void Authenticator::goOn() {
    relogin ? login() : successLogin();
}

void Authenticator::login() {
    loading = LoadingLayer::hold(HierarchicalScene::currentScene());
    keeper->loginLight();
}

// The player goes on all the same.
void Authenticator::failLogin(int) {
    end().proceed();
}

void Authenticator::successLogin() {
    const RefPtr<TitleKeeper> downloads = keeper;
    const Change held = end();
    if (downloads->isMasterDownloadRequired() || downloads->isForegroundDownloadRequired()) {
        held.defer();
        downloads->beginForegroundDownloadWithMaster();
        show(DownloadingView::create(nullptr));
    } else {
        inquireNews();
        Node* bonus = My::loginBonuses().empty() ? nullptr : LoginBonusView::create();
        if (bonus) {
            held.defer();
            show(bonus);
        } else {
            if (!held.leadsHome)
                BackgroundCommunicator::getInstance()->showLoginBonusCalenderIfNecessary(nullptr);
            held.proceed();
        }
    }
    if (!downloads->isBackgroundDownloadRequired()) return;
    engine::Director::getInstance()->getScheduler()->post(
        [downloads] { downloads->beginBackgroundDownload(); });
}

void Authenticator::show(Node* screen) {
    MainScene* scene = MainScene::currentScene();
    if (!scene || !screen) return;
    scene->closeAllModals();
    scene->replaceLayer(screen, true, false, nullptr);
}

void Authenticator::abandon() {
    end();
    DialogLayer::showOKDialog(text("RETURN_TO_TITLE"), [](auto*, auto) { restartTitle(); });
}

Authenticator::Change Authenticator::end() {
    loading = nullptr;
    if (keeper) keeper->setDelegate(nullptr);
    keeper = nullptr;
    return std::exchange(change, {});
}

#include "Classes/View/Menu/ExtraMenuView.h"

#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Menu/ReturnToTitle.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Title/DownloadingView.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Text/Formatter.h"
#include "libs/Quorvane/Application/BuildSettings.h"
#include "libs/Quorvane/Internal/BrowserWrapper.h"
#include "libs/Quorvane/Network/NetworkManager.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/Text/String.h"
#include "platform/engine/base/WhileAlive.h"

using Quorvane::BrowserWrapper;

namespace {

std::string titleText(const char* key) {
    return Quorvane::Localized::textOf("TitleView", key);
}

}  // namespace

void ExtraMenuView::addRows() {
    add("USE_POLICY", nullptr,
        [] { BrowserWrapper::showWebView(Quorvane::NetworkManager::contentAddress() + "app/kiyaku.html"); });
    add("PURCHASE_INFO", nullptr, [this] { showPolygons(); });
    add("RESOURCE_DOWNLOAD", nullptr, [this] { askToCheck(); })->title = text("RESOURCE_DOWNLOAD");
}

void ExtraMenuView::showPolygons() {
    const PlayerModel* player = My::player();
    const int free = player->getPolygonAddition() + player->getPolygonHandout() + player->getPolygonReward();
    DialogLayer::showOKDialog(
        Quorvane::String::format(Quorvane::Number::separate(player->getPolygonPurchased()),
                                 Quorvane::Number::separate(free), text("PURCHASE_INFO_MESSAGE")),
        nullptr);
}

// ---- New data ----

void ExtraMenuView::askToCheck() {
    auto answered = engine::whileAlive(this, [this](auto*, DialogLayer::ButtonID button) {
        if (button == DialogLayer::OK) check();
    });
    DialogLayer::showOKCancelDialog(titleText("CONFIRM_CHECK_RESOURCE_UPDATE"), answered);
}

void ExtraMenuView::check() {
    loading = LoadingLayer::hold(this);
    keeper = TitleKeeper::create();
    keeper->setDelegate(this);
    keeper->updateResources();
}

void ExtraMenuView::successUpdateResources() {
    loading = nullptr;
    keeper->shrinkDownloadList();
    const double required = keeper->getMasterDownloadSize() + keeper->getForegroundDownloadSize(),
                 optional = keeper->getBackgroundDownloadSize();
    if (required + optional > 0) return askToDownload(required + optional, required > 0);
    keeper = nullptr;
    DialogLayer::showOKDialog(titleText("NOT_EXIST_RESOURCE_UPDATE"), nullptr);
}

void ExtraMenuView::failUpdateResources(int code) {
    constexpr int kTooOld = 9903;
    if (code != kTooOld) return failLogin(code);
    loading = nullptr;
    keeper = nullptr;
    DialogLayer::showOKDialog(titleText("PLEASE_UPDATE_VERSION"),
                              engine::whileAlive(this, [this](auto*, auto) {
                                  BrowserWrapper::showDefaultBrowser(Quorvane::BuildSettings::storeAddress);
                                  returnToTitle();
                              }));
}

void ExtraMenuView::askToDownload(double bytes, bool isRequired) {
    const char* question =
        isRequired ? "CONFIRM_RESOURCE_FORCE_UPDATE" : "CONFIRM_RESOURCE_UPDATE_SIMPLE_DIALOG";
    const std::string size = Formatter::toDownloadSize(bytes, Formatter::SizeUnit::KB);
    auto answered = engine::whileAlive(this, [this, isRequired](auto*, DialogLayer::ButtonID button) {
        if (button == DialogLayer::OK) return download(isRequired);
        if (!isRequired) keeper->beginBackgroundDownload();
        keeper = nullptr;
        if (!isRequired) return;
        DialogLayer::showOKDialog(titleText("RETURN_TO_TITLE"),
                                  engine::whileAlive(this, [this](auto*, auto) { returnToTitle(); }));
    });
    DialogLayer::showOKCancelDialog(Quorvane::String::format(size, titleText(question)) + "\n" +
                                        titleText("CONFIRM_RESOURCE_UPDATE_ATTENTION"),
                                    answered);
}

// With new master data comes a login. It goes first: if it fails, the old data stay in use, and no new file
// lies beside them that nobody has opened.
void ExtraMenuView::download(bool isRequired) {
    loading = LoadingLayer::hold(this);
    hasOnlyOptionalFiles = !isRequired;
    keeper->switchToBundleDownloadList();
    if (keeper->getMasterDownloadSize() > 0)
        keeper->loginLight();
    else
        beginDownload();
}

void ExtraMenuView::successLogin() {
    beginDownload();
}

void ExtraMenuView::failLogin(int) {
    loading = nullptr;
    keeper = nullptr;
}

void ExtraMenuView::beginDownload() {
    keeper->beginForegroundDownloadWithMaster();
    if (hasOnlyOptionalFiles) keeper->beginBackgroundDownload();
    loading = nullptr;
    DefaultTransition::replaceTo(DownloadingView::create([] {}), true, true, false);
}

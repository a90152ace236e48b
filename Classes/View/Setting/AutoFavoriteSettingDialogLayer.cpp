/*
 * Has the keeper set two switches on the server and stores them locally only once that has worked.
 * allows sends the request on OK and keeps the dialog open; the success callback then closes it,
 * while a failure goes to giveUp along with the loading hold.
 */
#include "Classes/View/Setting/AutoFavoriteSettingDialogLayer.h"

#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Widget/Button/ToggleButton.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "platform/engine/base/SettingsStore.h"

using engine::SettingsStore;

namespace {

constexpr const char *kCost60 = "AUTO_60_FAVORITE", *kCost65 = "AUTO_65_FAVORITE";

}  // namespace

bool AutoFavoriteSettingDialogLayer::build(const engine::Color4B& background) {
    const Frame frame{
        "AutoFavoriteSettingDialogLayer", "View/Menu_AutoFavoriteDialog.ccbi", Size(528, 520), {}, kUsual};
    if (!buildFrame(frame, background)) return false;
    keeper = AutoFavoriteSettingKeeper::create();
    keeper->setDelegate(this);
    cost60 = addSwitch("Cost_60_Switch", SettingsStore::getBool(kCost60, true));
    cost65 = addSwitch("Cost_65_Switch", SettingsStore::getBool(kCost65, true));
    return cost60 && cost65;
}

bool AutoFavoriteSettingDialogLayer::allows(ButtonID button) {
    if (button != OK) return true;
    loading = LoadingLayer::hold(this);
    keeper->setAutoFavorite({{60, cost60->isOn()}, {65, cost65->isOn()}});
    return false;
}

void AutoFavoriteSettingDialogLayer::successSetAutoFavorite() {
    loading = nullptr;
    // Taken from the keeper rather than from the switches. As this waits for the answer, a failed
    // request leaves the stored settings as they were.
    SettingsStore::setBool(kCost60, keeper->isAuto60Cost());
    SettingsStore::setBool(kCost65, keeper->isAuto65Cost());
    SettingsStore::flush();
    pushButtonToClose(OK);
}

void AutoFavoriteSettingDialogLayer::failSetAutoFavorite(int code) {
    giveUp(loading, code);
}

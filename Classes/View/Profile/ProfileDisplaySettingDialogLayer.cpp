#include "Classes/View/Profile/ProfileDisplaySettingDialogLayer.h"

#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Widget/Button/ToggleButton.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "platform/engine/base/SettingsStore.h"

using engine::SettingsStore;

namespace {

constexpr const char* kAnchors[] = {"switch_ID",        "switch_BugMax",        "switch_Catalog",
                                    "switch_MaxDamage", "switch_StoryProgress", "switch_Friends",
                                    "switch_LoginDays"};
static_assert(std::size(kAnchors) == std::size(profileRecords::kAll), "a switch for each record");

}  // namespace

bool ProfileDisplaySettingDialogLayer::build(const engine::Color4B& background) {
    const Frame frame{"ProfileView", "View/Mypage_Profile_Display_Setting.ccbi", Size(528, 720), {}, kUsual};
    if (!buildFrame(frame, background)) return false;
    keeper = ProfileDisplaySettingKeeper::create();
    keeper->setDelegate(this);
    const ProfileRecord* record = profileRecords::kAll;
    for (const char* anchor : kAnchors) {
        ToggleButton* button = addSwitch(anchor, SettingsStore::getBool(record++->setting));
        if (!button) return false;
        switches.push_back(button);
    }
    return true;
}

bool ProfileDisplaySettingDialogLayer::allows(ButtonID button) {
    if (button != OK) return true;
    loading = LoadingLayer::hold(this);
    std::map<std::string, bool> display;
    for (std::size_t i = 0; i < switches.size(); ++i)
        display[profileRecords::kAll[i].request] = switches[i]->isOn();
    keeper->setProfileDisplay(display);
    return false;
}

void ProfileDisplaySettingDialogLayer::successProfileDisplay() {
    loading = nullptr;
    for (const ProfileRecord& record : profileRecords::kAll)
        SettingsStore::setBool(record.setting, keeper->isShown(record));
    SettingsStore::flush();
    pushButtonToClose(OK);
}

void ProfileDisplaySettingDialogLayer::failProfileDisplay(int code) {
    giveUp(loading, code);
}

/*
 * Popup switches are read from the settings store into the dialog and written back on OK. One
 * master switch governs the single ones: its change handler pushes its state into them, so build
 * must create them before it applies an off state. Switches and setting keys are paired by
 * position.
 */
#include "Classes/View/Setting/NotificationPopupSettingDialogLayer.h"

#include "Classes/View/Widget/Button/ToggleButton.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/SettingsStore.h"

using engine::SettingsStore;

namespace {

constexpr const char* kAll = "NOTIFICATION_POPUP_ENABLED";
constexpr struct {
    const char *key, *anchor, *label;
} kKinds[] = {{"MISSION_POPUP_ENABLED", "switch_mission", "mission_label"},
              {"AUTO_ENHANCE_POPUP_ENABLED", "switch_auto_enhance", "auto_enhance_label"},
              {"DEEP_LOG_POPUP_ENABLED", "switch_deep_log", "deep_log_label"}};
constexpr engine::Color3B kInk{65, 66, 88}, kUnusable{153, 153, 153};

}  // namespace

bool NotificationPopupSettingDialogLayer::build(const engine::Color4B& background) {
    const Frame frame{"NotificationPopupSettingDialogLayer", "View/Menu_MissionPopupSettingDialog.ccbi",
                      Size(528, 450), Vec2(0, 10), Captions{"PushSettingDialogLayer"}};
    if (!buildFrame(frame, background)) return false;
    const bool on = SettingsStore::getBool(kAll, true);
    all = addSwitch("switch_all", on, [this](bool now) { toggleAllChanged(now); });
    for (const auto& kind : kKinds) {
        ToggleButton* button = addSwitch(kind.anchor, SettingsStore::getBool(kind.key, true));
        if (!button) return false;
        kinds.push_back(button);
    }
    // Must follow the loop, as it walks the switches gathered there. With the master stored off,
    // they show off whatever their own settings say, and an OK right then stores off for them too.
    if (!on) toggleAllChanged(false);
    return all;
}

// Turning the master on sets each single switch on, so what was chosen one by one before doesn't
// come back.
void NotificationPopupSettingDialogLayer::toggleAllChanged(bool on) {
    for (ToggleButton* kind : kinds) {
        kind->setOn(on);
        kind->setEnabled(on);
    }
    for (const auto& kind : kKinds) {
        if (Node* label = options->GetUIComponent(kind.label)) label->setColor(on ? kInk : kUnusable);
    }
}

void NotificationPopupSettingDialogLayer::closed(ButtonID button) {
    if (button != OK) return;
    SettingsStore::setBool(kAll, all->isOn());
    for (std::size_t i = 0; i < kinds.size(); ++i) SettingsStore::setBool(kKinds[i].key, kinds[i]->isOn());
    SettingsStore::flush();
}

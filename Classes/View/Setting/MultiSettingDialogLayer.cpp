/*
 * Offers one switch for vibration, on unless stored otherwise, and writes it back to the local
 * settings on OK alone.
 */
#include "Classes/View/Setting/MultiSettingDialogLayer.h"

#include "Classes/View/Widget/Button/ToggleButton.h"
#include "platform/engine/base/SettingsStore.h"

using engine::SettingsStore;

namespace {

constexpr const char* kVibration = "MULTI_ACTIVE_VIBRATE";

}  // namespace

bool MultiSettingDialogLayer::build(const engine::Color4B& background) {
    const Frame frame{"MultiSettingDialogLayer", "View/Menu_MultiSettingDialog.ccbi", Size(528, 370), {}};
    if (!buildFrame(frame, background)) return false;
    vibration = addSwitch("ActiveVibrateSwitch", SettingsStore::getBool(kVibration, true));
    say("ActiveVibrateLabel", "ACTIVE_VIBRATION_LABEL");
    // A missing switch makes the dialog fail, so closed can use the pointer without a test.
    return vibration;
}

void MultiSettingDialogLayer::closed(ButtonID button) {
    if (button != OK) return;
    SettingsStore::setBool(kVibration, vibration->isOn());
    SettingsStore::flush();
}

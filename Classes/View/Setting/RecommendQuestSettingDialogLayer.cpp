/*
 * One switch is filled from the settings store, on if nothing is stored, and written back and
 * flushed when the dialog is answered with OK.
 */
#include "Classes/View/Setting/RecommendQuestSettingDialogLayer.h"

#include "Classes/View/Widget/Button/ToggleButton.h"
#include "platform/engine/base/SettingsStore.h"

using engine::SettingsStore;

namespace {

constexpr const char* kDisplay = "DISPLAY_RECOMMEND_QUEST";

}  // namespace

bool RecommendQuestSettingDialogLayer::build(const engine::Color4B& background) {
    if (!buildFrame({"RecommendQuestSettingDialogLayer", "View/Menu_RecommendQuestSettingDialog.ccbi"},
                    background))
        return false;
    display = addSwitch("DisplayRecommendQuestSwitch", SettingsStore::getBool(kDisplay, true));
    say("DisplayRecommendQuestLabel", "DISPLAY_RECOMMEND_QUEST_LABEL");
    // Without its switch the dialog isn't shown, so closed can use the pointer unchecked.
    return display;
}

void RecommendQuestSettingDialogLayer::closed(ButtonID button) {
    if (button != OK) return;
    SettingsStore::setBool(kDisplay, display->isOn());
    SettingsStore::flush();
}

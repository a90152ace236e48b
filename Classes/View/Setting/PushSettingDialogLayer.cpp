/*
 * Shows a switch for each kind of push notice and hands the choices on once OK is pressed. A table
 * joins each switch's anchor with two functions, one to read the state and one to set it, so build
 * and closed need no case for a particular kind. Events go straight to the settings store; the
 * other kinds go through their notifiers.
 */
#include "Classes/View/Setting/PushSettingDialogLayer.h"

#include "Classes/Notification/EnergyNotifier.h"
#include "Classes/Notification/GuerillaNotifier.h"
#include "Classes/Notification/ItemStoreNotifier.h"
#include "Classes/Notification/QuestReservationNotifier.h"
#include "Classes/View/Widget/Button/ToggleButton.h"
#include "platform/engine/base/SettingsStore.h"

using engine::SettingsStore;

namespace {

// News of events come from the server, which only wants to know.
constexpr const char* kEvents = "PUSH_ENABLED";

// Each stores its choice, and plans its notices anew or takes them back.
const struct {
    const char* anchor;
    bool (*isOn)();
    void (*set)(bool on);
} kKinds[] = {{"GuerillaSwitch", GuerillaNotifier::isEnabled, GuerillaNotifier::setEnabled},
              {"EventSwitch", [] { return SettingsStore::getBool(kEvents, true); },
               [](bool on) { SettingsStore::setBool(kEvents, on); }},
              {"EnergySwitch", EnergyNotifier::isEnabled, EnergyNotifier::setEnabled},
              {"ReserveSwitch", QuestReservationNotifier::isEnabled, QuestReservationNotifier::setEnabled},
              {"ItemStoreSwitch", ItemStoreNotifier::isEnabled, ItemStoreNotifier::setEnabled}};

}  // namespace

bool PushSettingDialogLayer::build(const engine::Color4B& background) {
    const Frame frame{"PushSettingDialogLayer", "View/Menu_PushnoticeDialog.ccbi", Size(528, 510),
                      Vec2(0, 40)};
    if (!buildFrame(frame, background)) return false;
    for (const auto& kind : kKinds) {
        ToggleButton* button = addSwitch(kind.anchor, kind.isOn());
        if (!button) return false;
        kinds.push_back(button);
    }
    return true;
}

void PushSettingDialogLayer::closed(ButtonID button) {
    if (button != OK) return;
    // Row i belongs to button i because build gives up at the first missing anchor instead of
    // skipping it. Setters are called for unchanged switches as well.
    for (std::size_t i = 0; i < kinds.size(); ++i) kKinds[i].set(kinds[i]->isOn());
    SettingsStore::flush();
}

/*
 * Lets the player pick one of six search targets and switch the permanent search box on or off.
 * Once the frame stands, showDialog marks the given target and stores the callback. A tap on a box
 * goes through choose() and changes only this dialog. With OK, closed() writes the switch to the
 * settings store and passes the target on; with another button both are dropped.
 */
#include "Classes/View/Filter/SearchSettingDialogLayer.h"

#include "Classes/View/Widget/Button/CheckBox.h"
#include "Classes/View/Widget/Button/ToggleButton.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/SettingsStore.h"

using engine::SettingsStore;

namespace {

constexpr const char* kAlwaysOpen = "ALWAYS_DISPLAY_SEARCHBOX";

// By SearchCheck
struct Target {
    const char *anchor, *caption;
};
constexpr Target kTargets[] = {{"unit_anchor", "NAME_CHECK"},           {"skill_anchor", "SKILL_CHECK"},
                               {"cskill_anchor", "CRASH_SKILL_CHECK"},  {"ability_anchor", "ABILITY_CHECK"},
                               {"lskill_anchor", "LEADER_SKILL_CHECK"}, {"weapon_anchor", "WEAPON_CHECK"}};

}  // namespace

SearchSettingDialogLayer* SearchSettingDialogLayer::showDialog(SearchCheck target,
                                                               std::function<void(SearchCheck)> decided) {
    const engine::Color4B kVeil(255, 255, 255, 204);
    auto* dialog = show<SearchSettingDialogLayer>(kVeil);
    if (!dialog) return nullptr;
    dialog->choose(target);
    dialog->decided = std::move(decided);
    return dialog;
}

bool SearchSettingDialogLayer::build(const engine::Color4B& background) {
    const Size kBox(165, 65);
    constexpr float kFontSize = 22;
    const Frame frame{"SortDialogLayer", "View/Unit_SearchSetting.ccbi", Size(520, 550), {}, kUsual};
    if (!buildFrame(frame, background)) return false;
    say("text_toggle", "ALWAYS_SHOW_SEARCH");
    say("text_target", "SEARCH_IN");
    alwaysOpen = addSwitch("toggle_anchor", SettingsStore::getBool(kAlwaysOpen, true));
    for (const Target& target : kTargets) {
        Node* place = options->GetUIComponent(target.anchor);
        if (!place) return false;
        auto* box = CheckBox::create(text(target.caption), kBox, kFontSize);
        box->setPosition(Vec2(place->getContentSize()) * 0.5f);
        // The size is read before push_back, so it is the index of this very box: 0 for
        // unit_anchor, 1 for skill_anchor. It is cast to SearchCheck, which is why kTargets must
        // keep the order of that enum.
        box->setCallback(
            [this, which = static_cast<SearchCheck>(boxes.size())](CheckBox*) { choose(which); });
        place->addChild(box);
        boxes.push_back(box);
    }
    // A missing switch fails the build, since closed() uses the pointer unchecked.
    return alwaysOpen;
}

void SearchSettingDialogLayer::choose(SearchCheck target) {
    selected = target;
    // Sets each box and not just the tapped one, so the former choice goes off.
    for (std::size_t i = 0; i < boxes.size(); ++i) boxes[i]->setOn(static_cast<SearchCheck>(i) == target);
}

void SearchSettingDialogLayer::closed(ButtonID button) {
    if (button != OK) return;
    SettingsStore::setBool(kAlwaysOpen, alwaysOpen->isOn());
    SettingsStore::flush();
    if (decided) decided(selected);
}

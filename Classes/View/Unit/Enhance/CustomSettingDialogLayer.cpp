/*
 * Fills a dialog with a toggle for each row of one table and keeps their states in the settings
 * store. The row's index is also the toggle's index, so loading, grouping and saving walk both
 * together. Changes live in the toggles alone until "ok" runs save; "dialogClose" leaves the store
 * untouched. getStored reads the same keys without a dialog.
 */
#include "Classes/View/Unit/Enhance/CustomSettingDialogLayer.h"

#include "libs/Quorvane/Text/Localized.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/base/SettingsStore.h"

#include <iterator>

using Dialog = UnitEnhanceView::EnhanceDetailView::CustomSettingDialogLayer;

// Of those with the same group, above 0, one can be on.
struct Dialog::Option {
    const char *caption, *place, *key;
    int group;
    bool Choice::*member;
};

// A new row needs a member in Choice and a larger size here and for toggles. Renaming a key loses
// what players have stored under it.
const Dialog::Option Dialog::kOptions[7] = {
    {"CAPTION_HALF", "menu_Half", "CUSTOM_ENHANCE_HALF", 1, &Choice::half},
    {"CAPTION_FULL", "menu_Full", "CUSTOM_ENHANCE_FULL", 1, &Choice::full},
    {"CAPTION_ATTACK", "menu_Attack", "CUSTOM_ENHANCE_ATTACK", 2, &Choice::attack},
    {"CAPTION_HP", "menu_Defense", "CUSTOM_ENHANCE_HP", 2, &Choice::hp},
    {"CAPTION_HEAL", "menu_Recovery", "CUSTOM_ENHANCE_HEAL", 2, &Choice::heal},
    {"CAPTION_SKILL", "menu_Skill", "CUSTOM_ENHANCE_SKILL", 0, &Choice::skill},
    {"CAPTION_RAINBOW", "menu_Transcend", "CUSTOM_ENHANCE_RAINBOW", 0, &Choice::rainbow},
};

Dialog::Choice Dialog::getStored() {
    Choice choice;
    for (const Option& option : kOptions) choice.*option.member = engine::SettingsStore::getBool(option.key);
    return choice;
}

Dialog* Dialog::showDialog(Node* owner) {
    auto* dialog = engine::make<CustomSettingDialogLayer>();
    if (dialog) dialog->show(nullptr, owner);
    return dialog;
}

bool Dialog::init() {
    if (!open("View/Unit_Strengthening_CustomSettingDialog.ccbi")) return false;
    const Choice stored = getStored();
    for (std::size_t i = 0; i < std::size(kOptions); ++i) {
        const Option& option = kOptions[i];
        toggles[i] = MaterialUnitPanel10::MaterialToggleButton::create(
            Quorvane::Localized::textOf("UnitEnhanceView", option.caption), Size(130, 70), 24);
        // Set before the callback is attached, so loading a stored state can't run toggled.
        toggles[i]->setOn(stored.*option.member);
        toggles[i]->setCallback([this, i](ToggleLabelButton*) { toggled(i); });
        layout->GetUIComponent(option.place)->addChild(toggles[i]);
    }
    layout->whenTapped("dialogClose", [this] { leave(); });
    layout->whenTapped("reset", [this] {
        // Clears only what is on screen; the stored choice stays until "ok".
        for (auto* toggle : toggles) toggle->setOn(false);
    });
    layout->whenTapped("ok", [this] {
        save();
        leave();
    });
    return true;
}

void Dialog::toggled(std::size_t option) {
    const int group = kOptions[option].group;
    // Group 0 stands alone, and switching an option off may leave its whole group off.
    if (group == 0 || !toggles[option]->isOn()) return;
    for (std::size_t i = 0; i < std::size(kOptions); ++i) {
        // With attack on, a tap on hp leaves hp on and turns attack and heal off, while half and
        // full, in group 1, are not touched.
        if (kOptions[i].group == group) toggles[i]->setOn(i == option);
    }
}

void Dialog::save() const {
    for (std::size_t i = 0; i < std::size(kOptions); ++i)
        engine::SettingsStore::setBool(kOptions[i].key, toggles[i]->isOn());
    engine::SettingsStore::flush();
}

/*
 * Builds the option dialogs for corps, teams, union units and single places from one table of
 * choices. Each static show method passes its type through one helper to `init`, which picks a
 * layout by the number of choices and fills its numbered parts. The confirmation for Empty is
 * separate: the dialog only reports the choice, and the caller has to ask.
 */
#include "Classes/View/TotalWar/Corps/TotalWarCommonOptionDialog.h"

#include "Classes/View/Dialog/DialogLayer.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"

#include <string>
#include <vector>

using Dialog = TotalWarCommonOptionDialog;
using Option = TotalWarOptionType;
using Type = TotalWarOptionDialogType;

namespace {

// One button of the dialog: what it reports, its picture, and the key of its label among the
// "TotalWar" texts.
struct Choice {
    Option option;
    const char *picture, *name;
};

// From the left.
std::vector<Choice> choicesOf(Type type, bool hasEnemyInfo) {
    switch (type) {
        case Type::CorpsForm:
            return {{Option::Copy, "tw_main_top_copy.png", "OPTION_COPY"},
                    {Option::Empty, "tw_main_top_dissolution.png", "OPTION_DISBAND"}};
        case Type::TeamForm:
            return {{Option::Form, "tw_teamview_copy.png", "OPTION_FORM"},
                    {Option::Empty, "tw_teamview_dismiss.png", "OPTION_DISBAND"}};
        case Type::UnionUnit:
            return {{Option::Form, "tw_main_top_auto.png", "OPTION_FORM"},
                    {Option::Empty, "tw_main_top_dissolution.png", "OPTION_DISBAND"}};
        // Leaves the switch because its list isn't fixed: it has two choices, or three with enemy
        // information.
        case Type::UnitSelect:
            break;
    }
    std::vector<Choice> choices{{Option::Form, "tw_folder_parts_choose.png", "OPTION_CHOOSE"},
                                {Option::Empty, "tw_folder_parts_eject.png", "OPTION_EJECT"}};
    if (hasEnemyInfo)
        choices.insert(choices.begin(), {Option::EnemyInfo, "tw_folder_enemy_info.png", "OPTION_ENEMY"});
    return choices;
}

// Null when `init` fails, so callers must check before they use the result.
Dialog* showDialog(Type type, const Dialog::Callback& callback, bool hasEnemyInfo = false) {
    auto* dialog = engine::make<Dialog>(type, callback, hasEnemyInfo);
    if (dialog) dialog->show();
    return dialog;
}

}  // namespace

Dialog* Dialog::showCorpsFormDialog(Callback callback) {
    return showDialog(Type::CorpsForm, callback);
}

Dialog* Dialog::showTeamFormDialog(Callback callback) {
    return showDialog(Type::TeamForm, callback);
}

Dialog* Dialog::showUnionUnitDialog(Callback callback) {
    return showDialog(Type::UnionUnit, callback);
}

Dialog* Dialog::showUnitSelectDialog(bool hasEnemyInfo, Callback callback) {
    return showDialog(Type::UnitSelect, callback, hasEnemyInfo);
}

// `agreed` runs only for the first button; any other answer does nothing. It is called unchecked,
// so it must not be empty.
void Dialog::confirmEmpty(std::function<void()> agreed) {
    auto text = [](const char* key) { return Quorvane::Localized::textOf("TotalWar", key); };
    DialogLayer::showTwoButtonDialog(text("DISSOLUSION_CONFIRM"), text("DISBAND"), text("BACK"),
                                     [agreed = std::move(agreed)](auto*, DialogLayer::ButtonID answer) {
                                         if (answer == DialogLayer::Button1) agreed();
                                     });
}

bool Dialog::init(Type type, const Callback& callback, bool hasEnemyInfo) {
    const std::vector<Choice> choices = choicesOf(type, hasEnemyInfo);
    // Three choices take the first layout, any other number the second. A new choice would
    // therefore need a layout with enough numbered places.
    if (!open(choices.size() == 3 ? "View/TotalWar/TotalWar_Common_OptionDialog1.ccbi"
                                  : "View/TotalWar/TotalWar_Common_OptionDialog2.ccbi")) {
        return false;
    }
    int number = 0;
    for (const Choice& choice : choices) {
        // Numbers start at 1, so the first choice fills "sprite1", "label1" and "button1".
        const std::string place = std::to_string(++number);
        layout->setPicture("sprite" + place, choice.picture);
        layout->setText("label" + place, Quorvane::Localized::textOf("TotalWar", choice.name));
        // The option is captured by value, as `choices` is gone once `init` returns. The callback
        // is copied on into the inner function, which therefore needs nothing from the dialog when
        // it runs.
        layout->whenTapped("button" + place, [this, callback, option = choice.option] {
            leave([callback, option] { callback(option); });
        });
    }
    layout->whenTapped("btnClose", [this] { leave(); });
    return true;
}

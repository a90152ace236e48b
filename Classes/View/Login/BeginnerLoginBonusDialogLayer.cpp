/*
 * Runs the seven-day card as a chain of states on top of BonusDialog. init finds today's number,
 * loads two hidden sheets and fills the day cells and the sheets. After that each updateState
 * moves to nextState, and stateUpdated starts that step, which plays a timeline or waits for a tap
 * and so leads to the next updateState, until End finishes the dialog. fillCells has to run before
 * the first step, as it also sets hasTomorrow, on which the path through the states depends.
 */
#include "Classes/View/Login/BeginnerLoginBonusDialogLayer.h"

#include "Classes/View/Login/BonusPicture.h"
#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "Classes/models/Gift/GiftItemModel.h"
#include "Classes/models/LoginBonus/LoginBonusModel.h"
#include "Classes/models/Player/My.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/View/QuorSprite.h"
#include "libs/framework/UI/UILayer.h"
#include "libs/framework/UI/UISpriteButton.h"

#include <utility>

using Drelm::Framework::UI::UILayer;
using Drelm::Framework::UI::Component::UISpriteButton;
using Quorvane::Number;

namespace {

constexpr int kDays = 7;

}  // namespace

bool BeginnerLoginBonusDialogLayer::init(Completion done) {
    const auto bonuses = LoginBonusModel::getLimitedBonuses();
    // The first list fills the cells, the second tells which day it is; it must not be empty,
    // since front() is read below. `done` is moved away only once both have passed.
    if (bonuses.empty() || My::specialLoginBonuses().empty() ||
        !BonusDialog::init("View/Beginner_LoginBonus.ccbi", std::move(done)))
        return false;
    today = My::specialLoginBonuses().front()->getDay();
    todaySheet = addSheet("View/Beginner_LoginBonus_dialog1.ccbi");
    tomorrowSheet = addSheet("View/Beginner_LoginBonus_dialog2.ccbi");
    if (!todaySheet || !tomorrowSheet) return false;
    layout->setShown("tapnext", false);
    fillCells(bonuses);
    return true;
}

UILayer* BeginnerLoginBonusDialogLayer::addSheet(const std::string& file) {
    UILayer* sheet = addLayout(file);
    if (!sheet) return nullptr;
    sheet->setVisible(false);
    sheet->whenTapped("btn_close", [this] { tapped(); });
    // The button takes touches only from open until close, so a sheet that isn't on show doesn't
    // react.
    sheet->GetUIComponent<UISpriteButton>("btn_close")->setTouchEnabled(false);
    return sheet;
}

UILayer* BeginnerLoginBonusDialogLayer::cellOf(int day) const {
    return layout->GetChildLayer(Number::format(day, "day%d"));
}

// A day's first reward stands for it.
void BeginnerLoginBonusDialogLayer::fillCells(const Vector<LoginBonusModel*>& bonuses) {
    int place = 0, previous = 0;
    for (std::size_t i = 0; i < bonuses.size() && place < kDays; ++i) {
        const LoginBonusModel& bonus = *bonuses[i];
        const int day = bonus.getDay();
        // Skips further rewards of the day just handled: days 1, 1, 2 fill two cells. It compares
        // neighbours only, so the rewards of one day must stand together in the list.
        if (day == std::exchange(previous, day)) continue;
        // Cells are filled by place, but the steps find them with cellOf(today). The two agree as
        // long as the days run 1, 2, 3 without a gap.
        UILayer* cell = cellOf(++place);
        showBonusPicture(bonus, cell->GetUIComponent<Quorvane::QuorSprite>("icon"),
                         cell->GetUIComponent<Thumbnail>("thumbnail"));
        cell->setText("quantity",
                      Number::format(bonus.getItem() ? bonus.getItem()->getQuantity() : 0, "x%d"));
        cell->setText("day", Number::toString(day));
        // With today at 3, day 1 is stamped, day 2 is stamped with the red mark that
        // UnmarkYesterday takes off, and day 3 still waits, because StampToday stamps it before
        // the player's eyes.
        cell->playTimeline(day >= today       ? "wait"
                           : day == today - 1 ? "get stamp wait red"
                                              : "get stamp wait");
        // `i` is the day's first reward here, so titleOf can tell from the next entry whether the
        // day has more.
        if (day == today) fillSheet(todaySheet, bonuses, i);
        if (day != today + 1) continue;
        fillSheet(tomorrowSheet, bonuses, i);
        hasTomorrow = true;
    }
    while (place < kDays) cellOf(++place)->setVisible(false);
}

void BeginnerLoginBonusDialogLayer::fillSheet(UILayer* sheet, const Vector<LoginBonusModel*>& bonuses,
                                              std::size_t index) {
    showBonusPicture(*bonuses[index], sheet->GetUIComponent<Quorvane::QuorSprite>("icon"),
                     sheet->GetUIComponent<Thumbnail>("thumb"));
    sheet->setText("title", titleOf(bonuses, index));
}

void BeginnerLoginBonusDialogLayer::updateState() {
    // The new state is stored before its step starts: a step may go on at once and come back here,
    // and would otherwise be repeated.
    state = nextState();
    stateUpdated();
}

BeginnerLoginBonusDialogLayer::State BeginnerLoginBonusDialogLayer::nextState() const {
    // On the first day there is no yesterday's cell, so UnmarkYesterday is left out.
    if (state == Appear && today <= 1) return StampToday;
    // Without a reward for tomorrow the three steps of its sheet are jumped over.
    if (state == CloseToday && !hasTomorrow) return Prompt;
    // The order of the enum is the order of the steps, so a new state must be put where it is to
    // happen. Begin leads to Appear; a step past End falls into the default of stateUpdated and
    // does nothing.
    return static_cast<State>(state + 1);
}

void BeginnerLoginBonusDialogLayer::stateUpdated() {
    switch (state) {
        case Appear:
            return playThenGoOn(layout, "Appear");
        case UnmarkYesterday:
            return playThenGoOn(cellOf(today - 1), "get stamp red out");
        case StampToday:
            return playThenGoOn(cellOf(today), "get stamp");
        case OpenToday:
            return open(todaySheet);
        case ReadToday:
            return read(todaySheet);
        case CloseToday:
            return close(todaySheet);
        case OpenTomorrow:
            return open(tomorrowSheet);
        case ReadTomorrow:
            return read(tomorrowSheet);
        case CloseTomorrow:
            return close(tomorrowSheet);
        case Prompt:
            layout->setShown("tapnext", true);
            return waitForTap();
        case End:
            return finish();
        default:
            return;
    }
}

void BeginnerLoginBonusDialogLayer::open(UILayer* sheet) {
    sheet->setVisible(true);
    // A tap during the opening has no effect yet, since tapped counts only after read has asked
    // for it.
    sheet->GetUIComponent<UISpriteButton>("btn_close")->setTouchEnabled(true);
    playThenGoOn(sheet, "Open");
}

void BeginnerLoginBonusDialogLayer::read(UILayer* sheet) {
    waitForTap();
    sheet->playTimeline("Wait");
}

void BeginnerLoginBonusDialogLayer::close(UILayer* sheet) {
    sheet->GetUIComponent<UISpriteButton>("btn_close")->setTouchEnabled(false);
    playThenGoOn(sheet, "Close");
}

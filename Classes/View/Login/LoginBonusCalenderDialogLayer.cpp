/*
 * Lays an event calendar's rewards out in day cells, then plays the stamp on today's. Each form's
 * init has the shared init note today's day and open the layout, then walks the bonuses once to
 * fill the cells; fillCell remembers today's cell on the way. updateState later leads through
 * appearing, stamp, tap prompt and finish, one step a call. Both walks need the bonuses sorted by
 * day, since they compare neighbours and take the last one for the highest day.
 */
#include "Classes/View/Login/LoginBonusCalenderDialogLayer.h"

#include "Classes/View/Login/BonusPicture.h"
#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "Classes/models/Gift/GiftItemModel.h"
#include "Classes/models/LoginBonus/LoginBonusCalenderModel.h"
#include "Classes/models/Resource/ImageStore.h"
#include "Classes/models/Text/Formatter.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/Text/String.h"
#include "libs/Quorvane/View/QuorSprite.h"
#include "libs/framework/UI/UILayer.h"

#include <algorithm>
#include <utility>

using Drelm::Framework::UI::UILayer;
using Quorvane::DateTime;
using Quorvane::Number;

namespace {

constexpr int kDaysInARow = 5;

std::string textOf(const char* key) {
    return Quorvane::Localized::textOf("LoginBonusCalenderDialogLayer", key);
}

std::string dateText(const DateTime& date) {
    return Formatter::toDay(date, "LoginBonusCalenderDialogLayer", "DAY_");
}

// Rounds up, with rows counted from 1: day 5 gives 9 / 5 = 1, day 6 gives 10 / 5 = 2. Day 0 gives
// row 0.
int rowOf(int day) {
    return (day + kDaysInARow - 1) / kDaysInARow;
}

}  // namespace

// ---- What both forms share ----

bool EventCalendarDialog::init(const std::string& file, LoginBonusCalenderModel* calendar, Completion done) {
    // Has to be set before the cells are filled, as fillCell compares with it. It is 0 without a
    // current bonus; days from 1 on are then neither past nor today's.
    today = calendar->getCurrent() ? calendar->getCurrent()->getDay() : 0;
    return BonusDialog::init(file.c_str(), std::move(done));
}

void EventCalendarDialog::showPeriod(const std::string& label, const LoginBonusCalenderModel& calendar) {
    layout->setText(label, Quorvane::String::format(dateText(calendar.getStart()),
                                                    dateText(calendar.getEnd()), textOf("PERIOD")));
}

void EventCalendarDialog::fillCell(UILayer* cell, const LoginBonusModel& bonus) {
    constexpr int kMost = 99999;
    cell->setVisible(true);
    cell->setText("day", Number::format(bonus.getDay(), textOf("DAY")));
    showReward(cell, bonus, kMost);
    if (bonus.getDay() < today) cell->playTimeline("get stanp wait");
    if (bonus.getDay() == today) stampCell = cell;
}

// Long figures have a label of smaller letters.
void EventCalendarDialog::showReward(UILayer* place, const LoginBonusModel& bonus, int mostInLarge) {
    // A bonus without an item is shown as x0. With a limit of 99999, that figure still goes into
    // quantity1, and 100000 goes into quantity2.
    const int quantity = bonus.getItem() ? bonus.getItem()->getQuantity() : 0;
    const bool isLong = quantity > mostInLarge;
    place->setShown("quantity1", !isLong);
    place->setShown("quantity2", isLong);
    place->setText(isLong ? "quantity2" : "quantity1", Number::format(quantity, "x%d"));
    showBonusPicture(bonus, place->GetUIComponent<Quorvane::QuorSprite>("icon"),
                     place->GetUIComponent<Thumbnail>("thumbnail"));
}

void EventCalendarDialog::updateState() {
    // The state goes up before its step runs, so a step that calls back at once already finds the
    // next one. After the fourth call nothing more happens.
    switch (state++) {
        case 0:
            return playThenGoOn(layout, "Appear");
        case 1:
            return playThenGoOn(stampCell, "get stanp");
        case 2:
            showTapPrompt();
            return waitForTap();
        case 3:
            return finish();
        default:
            return;
    }
}

// ---- All days ----

bool LoginBonusCalenderDialogLayer::init(LoginBonusCalenderModel* calendar, Completion done) {
    constexpr int kMostDays = 30;
    const auto& bonuses = calendar->getBonuses();
    // As many rows as the last day needs, six at most: a last day of 12 gives 3, thus the file
    // ending in 3 and up to 15 cells. An empty list gives 0 and is refused below.
    layoutNumber = bonuses.empty() ? 0 : rowOf(std::min(bonuses.back()->getDay(), kMostDays));
    if (layoutNumber < 1) return false;
    if (!EventCalendarDialog::init(Number::format(layoutNumber, "View/EventCalendarBonus%d.ccbi"), calendar,
                                   std::move(done)))
        return false;
    showPeriod(Number::format(layoutNumber, "tit_event_day%d"), *calendar);
    layout->setPicture(Number::format(layoutNumber, "bannar%d"), ImageStore::getImage(calendar->getBanner()));
    layout->setShown("period", !calendar->getEnd().isUnlimited());
    layout->setShown(Number::format(layoutNumber, "tapnext%d"), false);

    // Cells are filled in order, not by day number: rewards for days 1, 1 and 3 go into the first
    // two cells, as the second one of day 1 is skipped and the missing day leaves no gap.
    std::size_t next = 0;
    int previous = 0;
    for (int number = 1; number <= layoutNumber * kDaysInARow; ++number) {
        UILayer* cell =
            layout->GetChildLayer(Number::format(layoutNumber, "icon%d_") + Number::format(number, "day%d"));
        // next hasn't moved, so the reward goes to the following cell that exists.
        if (!cell) continue;
        while (next < bonuses.size() && bonuses[next]->getDay() == previous) ++next;
        cell->setVisible(next < bonuses.size());
        if (next == bonuses.size()) continue;
        const LoginBonusModel& bonus = *bonuses[next];
        previous = bonus.getDay();
        fillCell(cell, bonus);
        if (bonus.isSmallGoal())
            cell->setPicture("base_flame", "03_mypage/eventlogbo/bgi_eventlogbo_square3Frame_pink.png");
    }
    return true;
}

void LoginBonusCalenderDialogLayer::showTapPrompt() {
    layout->setShown(Number::format(layoutNumber, "tapnext%d"), true);
}

// ---- Three rows ----

bool LoginBonusCalenderDialogLayer_old::init(LoginBonusCalenderModel* calendar, Completion done) {
    constexpr int kRows = 3;
    const auto& bonuses = calendar->getBonuses();
    // The check for an empty list has to stay in front, because back() is read further down.
    if (bonuses.empty() || !EventCalendarDialog::init("View/EventLoginBonus.ccbi", calendar, std::move(done)))
        return false;
    showPeriod("tit_event_day", *calendar);
    layout->setPicture("bannar", ImageStore::getImage(calendar->getBanner()));
    for (const char* part : {"arrow1", "arrow2", "tomorrow", "tapnext1", "tapnext2", "tapnext3"})
        layout->setShown(part, false);

    // Today's row comes first, as long as two more follow it.
    const int bottom = std::min(rowOf(today) + kRows - 1, rowOf(bonuses.back()->getDay()));
    // With days up to 30, day 7 gives bottom 4 and first 6, so the rows start at day 6. On day 28
    // bottom is held at 6 and first is 16. With 10 days in all bottom is 2, and max keeps first at
    // 1.
    const int first = std::max(bottom - kRows, 0) * kDaysInARow + 1;
    std::size_t next = 0;
    int previous = 0;
    for (int number = 1; number <= kRows * kDaysInARow; ++number) {
        UILayer* cell = layout->GetChildLayer(Number::format(number, "day%d"));
        if (!cell) continue;
        while (next < bonuses.size() &&
               (bonuses[next]->getDay() < first || bonuses[next]->getDay() == previous))
            ++next;
        cell->setVisible(next < bonuses.size());
        if (next == bonuses.size()) continue;
        previous = bonuses[next]->getDay();
        fillCell(cell, *bonuses[next]);
        showDay(bonuses, next);
    }
    placeRows(bonuses.size());
    return true;
}

// Today and tomorrow have a panel of their own.
void LoginBonusCalenderDialogLayer_old::showDay(const Vector<LoginBonusModel*>& bonuses, std::size_t index) {
    constexpr int kMost = 999999;
    const LoginBonusModel& bonus = *bonuses[index];
    if (bonus.getDay() == today) {
        layout->setText("tit_getitemname", titleOf(bonuses, index));
        layout->setText("tit_login day", Number::format(today, textOf("LOGIN_DAYS")));
        showReward(layout->GetChildLayer("today"), bonus, kMost);
    }
    // When tomorrow has no reward, the arrows and the panel stay hidden as init left them.
    if (bonus.getDay() != today + 1) return;
    for (const char* part : {"arrow1", "arrow2", "tomorrow"}) layout->setShown(part, true);
    showReward(layout->GetChildLayer("tomorrow"), bonus, kMost);
}

void LoginBonusCalenderDialogLayer_old::placeRows(std::size_t rewards) {
    constexpr std::size_t kOneRow = 5, kTwoRows = 10;
    constexpr float kThirdRow = 60, kSecondRow = 55;
    layout->setShown("base2_2", rewards > kOneRow);
    layout->setShown("base2_3", rewards > kTwoRows);
    // What the absent rows would have taken up, by which the layout's y is lowered: 12 rewards
    // give 0, 8 give 60, 3 give 60 + 55 = 115.
    const float lower = (rewards > kTwoRows ? 0 : kThirdRow) + (rewards > kOneRow ? 0 : kSecondRow);
    layout->setPositionY(layout->getPositionY() - lower);
}

void LoginBonusCalenderDialogLayer_old::showTapPrompt() {
    for (const char* part : {"tapnext1", "tapnext2", "tapnext3"}) layout->setShown(part, true);
}

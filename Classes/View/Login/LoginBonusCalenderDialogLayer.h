#pragma once

#include "Classes/View/Login/BonusDialog.h"
#include "platform/engine/base/Make.h"

#include <vector>

class LoginBonusCalenderModel;

// An event's days with their rewards; today's gets its stamp. `EventCalendarDialog` is what its two forms
// share.
class EventCalendarDialog : public BonusDialog {
public:
    void updateState() override;

protected:
    bool init(const std::string& file, LoginBonusCalenderModel* calendar, Completion done);
    void showPeriod(const std::string& label, const LoginBonusCalenderModel& calendar);
    // A day's first reward stands for it. The stamp comes where the day is today.
    void fillCell(UILayer* cell, const LoginBonusModel& bonus);
    static void showReward(UILayer* place, const LoginBonusModel& bonus, int mostInLarge);
    virtual void showTapPrompt() = 0;

    int today = 0;

private:
    UILayer* stampCell = nullptr;
    int state = 0;
};

// All days, on a sheet that is as large as it has to be.
class LoginBonusCalenderDialogLayer : public EventCalendarDialog {
public:
    // Null when there is nothing to show; nobody is called then.
    static LoginBonusCalenderDialogLayer* show(LoginBonusCalenderModel* calendar, Completion done) {
        return present(engine::make<LoginBonusCalenderDialogLayer>(calendar, std::move(done)));
    }
    bool init(LoginBonusCalenderModel* calendar, Completion done);

private:
    void showTapPrompt() override;

    int layoutNumber = 0;
};

// Three rows of days around today, with today's and tomorrow's reward in large.
class LoginBonusCalenderDialogLayer_old : public EventCalendarDialog {
public:
    // Null when there is nothing to show; nobody is called then.
    static LoginBonusCalenderDialogLayer_old* show(LoginBonusCalenderModel* calendar, Completion done) {
        return present(engine::make<LoginBonusCalenderDialogLayer_old>(calendar, std::move(done)));
    }
    bool init(LoginBonusCalenderModel* calendar, Completion done);

private:
    void showDay(const Vector<LoginBonusModel*>& bonuses, std::size_t index);
    void placeRows(std::size_t rewards);
    void showTapPrompt() override;
};

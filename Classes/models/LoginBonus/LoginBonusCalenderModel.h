#pragma once

#include "Classes/models/LoginBonus/LoginBonusModel.h"
#include "libs/Quorvane/Time/DateTime.h"
#include "platform/engine/base/Make.h"

// Some days' login bonuses under a banner of their own.
class LoginBonusCalenderModel : public Quorvane::ModelBase {
public:
    static LoginBonusCalenderModel* create() {
        return engine::pooled(engine::RefPtr<LoginBonusCalenderModel>::adopt(new LoginBonusCalenderModel));
    }

    int getCalenderId() const { return calenderId; }
    void setCalenderId(int value) { calenderId = value; }
    const std::string& getTitle() const { return title; }
    void setTitle(const std::string& text) { title = text; }
    Quorvane::DateTime getStart() const { return start; }
    void setStart(const Quorvane::DateTime& date) { start = date; }
    Quorvane::DateTime getEnd() const { return end; }
    void setEnd(const Quorvane::DateTime& date) { end = date; }
    const std::string& getBanner() const { return banner; }
    void setBanner(const std::string& file) { banner = file; }
    // By day, and within a day by gift.
    engine::Vector<LoginBonusModel*>& getBonuses() { return bonuses; }
    // A gift of the day that this login has brought; null when there is none.
    LoginBonusModel* getCurrent() const { return current; }
    void setCurrent(LoginBonusModel* bonus) { current = bonus; }

private:
    int calenderId = 0;
    std::string title, banner;
    Quorvane::DateTime start = Quorvane::DateTime::min(), end = Quorvane::DateTime::max();
    engine::Vector<LoginBonusModel*> bonuses;
    engine::RefPtr<LoginBonusModel> current;
};

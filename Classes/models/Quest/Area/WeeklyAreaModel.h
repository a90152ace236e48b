#pragma once

#include "Classes/models/Quest/Area/EventAreaModel.h"

#include <array>

// A quest that is open on some days of the week.
class WeeklyAreaModel : public EventAreaModel {
public:
    static WeeklyAreaModel* create();
    static WeeklyAreaModel* create(int areaId);

    static engine::Vector<WeeklyAreaModel*> getAreas();
    static engine::Vector<WeeklyAreaModel*> getAvailableAreas();
    static engine::Vector<WeeklyAreaModel*> getPreviewAreas();

    bool isAvailable() override;
    bool isAvailable(Quorvane::DayOfWeek day) const { return days[static_cast<std::size_t>(day)]; }
    void setAvailable(Quorvane::DayOfWeek day, bool open) { days[static_cast<std::size_t>(day)] = open; }
    bool isVisible() override { return isAvailable(); }
    bool shouldShowOnSchedule() override;
    bool canReserve() override { return true; }
    std::vector<Quorvane::DateTime> getRecentStartDates(int count) override;
    // The first day of the run that today belongs to. Unlimited when it is open every day.
    Quorvane::DateTime getRunStart() const;
    // Its next run of open days, after the one that is running. Unlimited when it never closes or opens.
    Quorvane::DateTime getRecentStart() const;
    Quorvane::DateTime getRecentEnd() const;

private:
    bool isOpenOn(const Quorvane::DateTime& date) const { return isAvailable(date.getDayOfWeek()); }
    Quorvane::DateTime nextRun(Quorvane::DateTime date) const;

    std::array<bool, 7> days{true, true, true, true, true, true, true};
};

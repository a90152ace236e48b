/*
 * Works out when a quest that opens on certain weekdays is open, from the flags in `days`. nextRun
 * is the base: getRecentStart, getRecentEnd and getRecentStartDates build on it.
 */
#include "Classes/models/Quest/Area/WeeklyAreaModel.h"

#include <algorithm>

using Quorvane::DateTime;

WeeklyAreaModel* WeeklyAreaModel::create() {
    auto* model = new WeeklyAreaModel;
    model->autorelease();
    return model;
}

bool WeeklyAreaModel::isAvailable() {
    return EventAreaModel::isAvailable() && isOpenOn(DateTime::now(true));
}

// The next run of open days after the one that a moment lies in.
DateTime WeeklyAreaModel::nextRun(DateTime date) const {
    const auto openDays = std::count(days.begin(), days.end(), true);
    // With no open day or with seven, one of the loops below would never end.
    if (openDays == 0 || openDays == 7) return DateTime::unlimited();
    while (isOpenOn(date)) date = date.addDays(1);
    while (!isOpenOn(date)) date = date.addDays(1);
    // Cut to midnight. Open on Saturday and Sunday, asked on a Sunday: the search passes Monday
    // and stops at Saturday 00:00:00.
    return DateTime::fromString(date.toString("%Y-%m-%d 00:00:00"));
}

DateTime WeeklyAreaModel::getRunStart() const {
    if (std::count(days.begin(), days.end(), true) == 7) return DateTime::unlimited();
    // Walks back while today and the day before are open. If today is closed, it stays on today.
    DateTime first = DateTime::now(true);
    while (isOpenOn(first.addDays(-1)) && isOpenOn(first)) first = first.addDays(-1);
    return DateTime::fromString(first.toString("%Y-%m-%d 00:00:00"));
}

DateTime WeeklyAreaModel::getRecentStart() const {
    return nextRun(DateTime::now(true));
}

DateTime WeeklyAreaModel::getRecentEnd() const {
    if (std::count(days.begin(), days.end(), true) == 7) return DateTime::unlimited();
    // The end of the coming run, not of one that is under way.
    DateTime last = getRecentStart();
    while (isOpenOn(last.addDays(1))) last = last.addDays(1);
    return DateTime::fromString(last.toString("%Y-%m-%d 23:59:59"));
}

bool WeeklyAreaModel::shouldShowOnSchedule() {
    const DateTime now = DateTime::now(true), inAWeek = now.addDays(7);
    return getPreviewStart() <= now && now < getPreviewEnd() && start <= inAWeek && now < end &&
           getRecentStart() <= inAWeek;
}

// The last one may lie behind its end: the search begins on the one before.
std::vector<DateTime> WeeklyAreaModel::getRecentStartDates(int count) {
    std::vector<DateTime> dates;
    for (DateTime date = DateTime::now(true); date < getEnd();) {
        date = nextRun(date);
        if (date.isUnlimited()) break;
        dates.push_back(date);
        // Tested after the push, so even a count of 0 gives one date if there is a next run.
        if (--count <= 0) break;
    }
    return dates;
}

/*
 * Turns the opening times of quests into text for rows and dialogs. Nothing is stored between
 * calls, so a text that depends on the clock holds only for the moment it was made.
 */
#include "Classes/View/Quest/Area/QuestTimes.h"

#include "Classes/View/Quest/Area/AreaListView.h"
#include "Classes/models/Quest/Area/GuerillaAreaModel.h"
#include "Classes/models/Quest/Area/WeeklyAreaModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/String.h"
#include "libs/Quorvane/Time/Time.h"

using Quorvane::DateTime;
using Quorvane::String;

namespace {

constexpr const char* kHour = "%H:%M";

std::string text(const char* key) {
    return Quorvane::Localized::textOf("AreaListView", key);
}

// Compares calendar days, not hours passed: 23:50 and 00:10 are twenty minutes apart but not the
// same day.
bool isToday(const DateTime& date) {
    constexpr const char* kDay = "%Y-%m-%d";
    return date.toDisplayString(kDay) == DateTime::now(true).toDisplayString(kDay);
}

}  // namespace

std::string toPlayersHour(const std::string& timeOfDay) {
    return DateTime::from(DateTime::now(true), Quorvane::Time::fromString(timeOfDay)).toDisplayString(kHour);
}

std::string nextHoursOf(GuerillaAreaModel& hourly) {
    // Start and end are asked for with the same moment, so they can't come from different runs if
    // the hour turns between the calls.
    const DateTime now = DateTime::now(true), start = hourly.getStart(now);
    return String::format(isToday(start) ? start.toDisplayString(kHour) : AreaListView::getPeriodText(start),
                          hourly.getEnd(now).toDisplayString(kHour), text("GUERILLA_TERM"));
}

std::string whyClosed(GuerillaAreaModel& hourly) {
    const DateTime next = hourly.getStart(DateTime::now(true));
    // The quest leaves the list before it would open again, so no next time is named.
    if (hourly.getViewClose() < next) return Quorvane::Localized::textOf(2904);
    return isToday(next) ? String::format(next.toDisplayString(kHour), text("GUERILLA_NOT_OPENED"))
                         : next.toDisplayString(text("QUEST_OPEN_DATE_DIALOG"));
}

std::string periodOf(const AreaModel& area, const char* form) {
    const auto* weekly = dynamic_cast<const WeeklyAreaModel*>(&area);
    const DateTime start = weekly ? weekly->getRecentStart() : area.getStart();
    const DateTime end = weekly ? weekly->getRecentEnd() : area.getEnd();
    // Start and end are formatted alike; form only joins them and isn't used without an end.
    const std::string from = AreaListView::getPeriodText(start);
    return end.isUnlimited() ? from : String::format(from, AreaListView::getPeriodText(end), text(form));
}

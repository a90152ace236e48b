#pragma once

#include <string>

class AreaModel;
class GuerillaAreaModel;

// When quests are open, as rows and dialogs tell it: in the player's own time.

// A time of the server's day, "02:00:00", as "18:00".
std::string toPlayersHour(const std::string& timeOfDay);
// Of an hourly quest that is closed now: "17:00 to 17:59", with the day unless it is today.
std::string nextHoursOf(GuerillaAreaModel& hourly);
std::string whyClosed(GuerillaAreaModel& hourly);
// From when to when, in the form of that text; of a weekly quest its next run. Without an end only the start.
std::string periodOf(const AreaModel& area, const char* form);

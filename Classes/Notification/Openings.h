#pragma once

#include "libs/Quorvane/Time/DateTime.h"

#include <map>
#include <vector>

// When quests open. Notices of openings bear the day of the month and the time as their id, so that two
// openings a month apart would replace each other.
class Openings {
public:
    // 5120000 for the 5th at 12:00:00.
    static int createId(const Quorvane::DateTime& date);
    // One for each id: the next one still to come, else the earliest.
    static std::map<int, Quorvane::DateTime> byId(const std::vector<Quorvane::DateTime>& dates);
};

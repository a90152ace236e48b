#pragma once

#include "server/Call.h"

#include <string>
#include <vector>

namespace world {

// What the player is asked to do, in three kinds: "normal" missions, and "daily" and "weekly" ones, which
// begin anew with each period. Guide missions come level by level.
struct Offer {
    std::string kind;
    int number = 0;  // of the player's record: another one in each period
    Rows::Row master;
    std::time_t begin = 0, end = 0;
    Mission* progress = nullptr;
    int required = 1;
};

// Those that run now, or whose reward waits.
std::vector<Offer> missionsOf(Call& call);

// Something has been done that missions may ask for: count(call, "specific_quest_clear", "1-1").
void count(Call& call, const std::string& criterion, const std::string& value = "", int times = 1);

// The row that says what a mission asks for.
Rows::Row criterionOf(const Rows& rows, const Rows::Row& mission);

// How often its deed must be done.
int requiredCount(const Rows& rows, const Rows::Row& mission);

// The category of the guide level that the player is in.
int guideCategory(const Call& call);

}  // namespace world

#pragma once

#include <ctime>
#include <string>

namespace world {

// Dates as the answers and tables write them: "2024-03-05 07:08:09", in Japan.
std::string dateText(std::time_t moment);  // "" for 0: never
std::time_t timeOf(const std::string& date, std::time_t otherwise = 0);

// Days begin at 02:00. They are counted from 1970 on.
int gameDay(std::time_t moment);
std::time_t beginOfGameDay(int day);
std::string endOfTomorrow(std::time_t now);

}  // namespace world

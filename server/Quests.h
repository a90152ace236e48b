#pragma once

#include "server/Call.h"

#include <optional>

namespace world {

// Which stages are open to a player, and what they cost.

Stage& stageOf(Player& player, int quest, int stage);
bool isCleared(const Player& player, int quest, int stage);
// The master data have it, its quest's time has come, and the stage before it is cleared.
bool isOpen(const Call& call, const Rows::Row& stage);
// Those, and a race's until its table closes: somebody still wants to see who has won.
std::vector<Rows::Row> listedStages(const Call& call);

// Some quests come by the hour: the player's own window that runs or comes next. Others have none.
struct Hours {
    std::time_t begin, end;
};
std::optional<Hours> hoursOf(const Call& call, int quest);

// With today's bonuses, as the game counts: "stamina", "experience" …
int withBonus(const Call& call, int quest, const std::string& type, int value);
int stageCost(const Call& call, int quest, int stage);
// Plays a day; 0: as many as one likes.
int dailyLimit(const Call& call, int quest);
int playsToday(const Call& call, const Stage& stage);

// Keys and the like. One opening a day is free where the stage allows it.
bool payEntry(Call& call, int quest, int stage);
int freeUnlocks(const Call& call);

}  // namespace world

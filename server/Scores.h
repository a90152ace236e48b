#pragma once

#include "server/Call.h"

#include <cstdint>

namespace world {

// Battles that are scored: for a ranking, or on a stage that keeps the best ones.

// What the score of a battle brings: the marks that it reaches for the first time, and a place.
void tellScore(Call& call, Json& answer, bool isWon);

// Its marks, the lowest first, and what each brings: the higher it stands among them, from 1, the more.
std::vector<Rows::Row> marksOf(const Rows& rows, const std::string& table, const Rows::Where& where);
Reward rewardOf(const Rows& rows, const Rows::Row& mark, int height);

// A ranking's table, the best first: everybody whom nobody plays, and the player once he has a score.
enum class Field { All, Group };
Json tableOf(const Call& call, Field field, int quest);
int placeIn(const Json& table, int player);  // 0: not there
std::int64_t bestScoreOf(const Call& call, int quest);

}  // namespace world

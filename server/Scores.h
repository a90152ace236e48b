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

// A ranking's table, the best first: everybody whom nobody plays, and players once they have a score.
enum class Field { All, Group };
Json tableOf(const Call& call, Field field, int quest);
std::int64_t bestScoreOf(const Player& player, int quest);  // 0: none yet

// What somebody has won in the ranking: "group_ranking", "total_ranking" and, for that place among all,
// "ranking_title_id". 0: none.
Json honoursOf(const Call& call, const Player& player);

}  // namespace world

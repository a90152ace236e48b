/*
 * Hands the end of a battle to each kind of contest in a fixed order; gauges and callBoss follow
 * only a win, the rest a defeat too.
 */
#include "server/Contests.h"

#include "server/Boards.h"
#include "server/Gauges.h"
#include "server/Raids.h"
#include "server/Scores.h"
#include "server/TotalWars.h"

namespace world {

void tellContest(Call& call, Json& answer, bool isWon) {
    tellBoard(call, answer, isWon);
    tellScore(call, answer, isWon);
    if (isWon) tellGauges(call, answer);
    if (isWon) callBoss(call, answer);
    endAttack(call, answer);
    endWar(call, answer, isWon);
}

}  // namespace world

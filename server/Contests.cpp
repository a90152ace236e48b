#include "server/Contests.h"

#include "server/Boards.h"
#include "server/Gauges.h"
#include "server/Raids.h"
#include "server/TotalWars.h"

namespace world {

// Stand-in: rankings don't count battles yet.
void tellContest(Call& call, Json& answer, bool isWon) {
    tellBoard(call, answer, isWon);
    if (isWon) tellGauges(call, answer);
    if (isWon) callBoss(call, answer);
    endAttack(call, answer);
    endWar(call, answer, isWon);
}

}  // namespace world

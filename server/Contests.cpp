#include "server/Contests.h"

#include "server/Boards.h"

namespace world {

// Stand-in: rankings and gauges don't count battles yet.
void tellContest(Call& call, Json& answer, bool isWon) {
    tellBoard(call, answer, isWon);
}

}  // namespace world

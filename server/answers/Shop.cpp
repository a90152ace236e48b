#include "server/Records.h"
#include "server/Rules.h"
#include "server/answers/Answers.h"

namespace world {

namespace {

constexpr int kTooPoor = 9905;

// A beaten party rises again for a polygon.
Json continueBattle(Call& call) {
    if (!pay(call, "polygon", 1)) return call.refuse(kTooPoor);
    ++call.player.battle.continue_count;
    return {{"polygons", polygons(call.player)}};
}

}  // namespace

void addShopAnswers(Answers& answers) {
    answers["shop/continue"] = continueBattle;
}

}  // namespace world

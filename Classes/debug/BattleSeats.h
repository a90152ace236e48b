#pragma once

#include "Classes/debug/BattleEntry.h"

struct BattleSeat {
    int number = 0, count = 0;  // the second of three: 2 and 3. 0: a solo battle
};

// One of several programs in the same battle, each with its seat. They meet on the relay without a login or a
// room; the first is the host. The units belong to the seats in turn. Returns a scene that waits for the
// others; the battle takes its place once all are there.
engine::Scene* enterBattleTogether(std::unique_ptr<Battle::Model> battle, BattleSeat seat, BattleEnd left);

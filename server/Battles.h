#pragma once

#include "server/Call.h"

namespace world {

// Battles as the server sees them: it promises enemies and prizes, takes the entry, and believes the game's
// report. A player has one at a time. It lies in the file, so a killed game finds it again, and nothing is
// paid or given twice.

// The stage that counts as played, and what is special about this battle.
struct Entry {
    int quest, stage;
    int foughtQuest = 0, foughtStage = 0;  // whose floors and prizes it has, if another stage's
    int energy = -1;                       // -1: the stage's
};

// What the player would meet. The same until the battle begins.
Json scanBattle(Call& call, const Entry& entry);
// Whether it has begun, and the player hasn't looked at the same stage anew.
bool isUnderWay(const Call& call, const Entry& entry);
// Takes energy, keys and one play, and ends whatever battle was left alone.
Json beginBattle(Call& call, const Entry& entry);
Json resumeBattle(Call& call);
Json clearBattle(Call& call);
Json leaveBattle(Call& call);  // beaten, or given up

// The enemies of each floor with what they leave behind: {"1": [{states, drops}, …], …}. No floor is empty.
Json enemies(Call& call, int quest, int stage);

}  // namespace world

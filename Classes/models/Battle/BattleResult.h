#pragma once

namespace Battle {

// How a battle ended: the battle model's "result".
enum BattleResult : int {
    StillRunning = 0,
    Resumed = 1,       // after an interruption
    ContinuePaid = 2,  // the same, and a continue is paid for but not taken yet
    Cleared = 3,
    GameOver = 4,  // also: not continued
    GivenUp = 5,
    RoomClosed = 6,  // a common battle
    EnemiesEscaped = 7,
};

}  // namespace Battle

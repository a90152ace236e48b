#pragma once

#include <cstdint>

class TotalWarCorpsModel;

namespace Battle {

// Battles of several teams against an enemy that outlives them.
class TotalWarBattleLogic {
public:
    static constexpr std::int64_t m_maxDamageInTurn = 100'000'000'000;

    static bool isTotalWarBattle();
    // The enemy is down and is struck for points only. `withTurnLimit`: no more once the turns are used up.
    static bool isTotalWarOverKillMode(bool withTurnLimit);
    static bool isTotalWarOnlyAutoPlay();
    static TotalWarCorpsModel* getCorps();  // that fights; null without one
    static int getTeamIndex();              // whose team it is, from 0
    static int drawFeverChangeUnitId();     // whose fever the team shows; 0: the usual one
    static std::int64_t getMaxDamageInTurn() { return m_maxDamageInTurn; }
};

}  // namespace Battle

#pragma once

#include <cstdint>

namespace Battle {

// Battles of several teams against an enemy that outlives them.
class TotalWarBattleLogic {
public:
    static constexpr std::int64_t m_maxDamageInTurn = 100'000'000'000;

    static bool isTotalWarBattle();
    // The enemy is down and is struck for points only. `withTurnLimit`: no more once the turns are used up.
    static bool isTotalWarOverKillMode(bool withTurnLimit);
    static bool isTotalWarOnlyAutoPlay();
    static std::int64_t getMaxDamageInTurn() { return m_maxDamageInTurn; }
};

}  // namespace Battle

#pragma once

namespace Battle {

// The numbers that damage and healing are tuned with.
class DamageCalculator {
public:
    static constexpr int kBlockBreakRows = 46;

    // By the panels of a chain, or a bomb's size: attack, healing, crash rate, burst range, bonus for one
    // colour, and a sixth value that no rule reads.
    static float blockBreakTable[kBlockBreakRows][6];
    enum BlockBreakColumn { kAttack, kHeal, kCrashRate, kBurstRange, kSameColor };
    // The row for a count; the last one serves all greater.
    static const float (&blockBreakRow(int count))[6];

    // What obstacles do, by the level that their panel carries: an amount by 1 to 100, a rate by 1 to 15.
    // Levels beyond count as the last.
    static int panelAmount(int level);
    static float panelRate(int level);
};

}  // namespace Battle

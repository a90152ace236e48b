#pragma once

#include "Classes/Battle/Common/LevelDesignSettingBase.h"

namespace Battle {

// The numbers that damage and healing are tuned with. Battles use the built-in ones. The debug menu can read
// others from the writable folder: "blockBreakTable.csv", "damageSetting.csv", "PlayerRateTable.csv" and
// "ControlUnitRateTable.csv". assets/debug/tuning holds a copy of each to begin with.
class DamageCalculator : public LevelDesignSettingBase<DamageCalculator> {
public:
    static constexpr int kBlockBreakRows = 46;

    // By the panels of a chain, or a bomb's size: attack, healing, crash rate, burst range, bonus for one
    // colour, and a sixth value that no rule reads.
    static float blockBreakTable[kBlockBreakRows][6];
    enum BlockBreakColumn { kAttack, kHeal, kCrashRate, kBurstRange, kSameColor };
    // The row for a count; the last one serves all greater.
    static const float (&blockBreakRow(int count))[6];

    static float damageSettings[5];
    enum DamageSetting { kCrashPanel, kFever, kFeverAttackPanel, kFeverHealPanel, kFeverSkill };

    // By the number of players: for the fever's attack, its healing, and skills used in it.
    static float playerRateTable[4][3];
    enum PlayerRateColumn { kFeverAttackRate, kFeverHealRate, kFeverSkillRate };
    static const float (&playerRateRow(int players))[3];  // 1 to 4; others as the nearest

    // By the units that one player leads: for skills used in the fever.
    static float controlUnitRateTable[4];
    static float controlUnitRate(int units);

    // What a skill's value becomes, at least 1: when a crash panel of that size has let it off, and in a
    // fever.
    static long long adjustToCrash(long long value, int panels);
    static long long adjustToFever(long long value, int players, int units);

    // What obstacles do, by the level that their panel carries: an amount by 1 to 100, a rate by 1 to 15.
    // Levels beyond count as the last.
    static int panelAmount(int level);
    static float panelRate(int level);

    // Always true. What a file lacks, or has too few rows for, stays as it is.
    bool load() override;
};

}  // namespace Battle

#pragma once

#include "Classes/Battle/Puzzle/Burst/BurstBlockInfo.h"
#include "tests/battle/Common/Duel.h"
#include "tests/support/AppBox.h"

#include <vector>

// Panels as the board reports them: panels(3, Red), panels(2, Red, Laser).
using Tap = std::vector<BurstBlockInfo>;

inline Tap panels(int count, BlockAttribute color, BlockType cracker = BlockType::Normal,
                  BlockType type = BlockType::Normal) {
    BurstBlockInfo record;
    record.blockType = type;
    record.crackerType = cracker;
    record.attribute = color;
    record.unitIndex = 1;
    return Tap(static_cast<std::size_t>(count), record);
}
inline Tap operator+(Tap a, const Tap& b) {
    a.insert(a.end(), b.begin(), b.end());
    return a;
}

// The statistics behind a hit read the application's constants.
struct AppDuel : AppBox, Duel {
    using Duel::Duel;
};

// As the scene does after each tap.
inline void enterTap(Duel& duel, const Tap& tap) {
    duel.damage().entryBurstBlockInfo(tap);
    duel.damage().entryOneTapCrackStatusSkill(tap);
    duel.damage().entryOneTapDamageAndHeal(tap, -1);
}
// The turn's attack: its hits; none when the party is beaten. The state may have begun already.
std::vector<Battle::DamageInfo> attackWith(Duel& duel);

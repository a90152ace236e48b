#pragma once

#include "Classes/Battle/Common/Damage/DamageController.h"

#include <array>

namespace Battle {

// How a tap's panels are counted for the unit in front: it is looked up once, not for every panel.
class TapCount {
public:
    TapCount();

    // 1 for a plain panel; twice that in the unit's colour, half in the colour that beats it.
    float weigh(BlockType type, BlockAttribute color, BlockType cracker, float value) const;
    // The weights of all that broke, rounded up. Hearts and what has no colour don't count.
    int of(const std::vector<BurstBlockInfo>& bursts) const;

    // Whatever the gauge shows beside the count: note each panel, then ask.
    void noteCounted() { isCounted = true; }
    void noteColor(BlockType type, BlockAttribute color);
    void noteCracker(BlockType cracker);
    std::vector<DamageController::CountType> getKinds() const;

    static bool neverCounts(BlockType type);

private:
    const UnitNode* unit;
    BlockAttribute own, weak;
    bool isCounted = false, hasOwn = false, hasWeak = false, hasColorBreak = false, hasLaser = false;
    std::array<bool, 5> hasPlain{};  // by colour
};

// Of a colour: what the statuses of the unit in front make of its panels, all together.
std::array<float, 5> enhanceProducts(const UnitNode* unit);

}  // namespace Battle

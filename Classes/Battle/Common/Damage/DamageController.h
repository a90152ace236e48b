#pragma once

#include "Classes/Battle/Puzzle/Block/BlockType.h"

class Block;

namespace Battle {

// Turns what bursts on the board, skills and enemies' actions into damage and healing.
class DamageController {
public:
    // What a panel counts for in a tap, as it stands on the board: 1 is a plain one, 0 doesn't count, -1
    // won't break now.
    static float blockToCountRelativeValue(Block* block);
    static float blockToCountRelativeValue(BlockType type, BlockAttribute attribute, BlockType cracker,
                                           float value);
};

}  // namespace Battle

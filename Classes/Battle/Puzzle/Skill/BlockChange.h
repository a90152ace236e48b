#pragma once

#include "Classes/Battle/Puzzle/Block/BlockType.h"

#include <utility>
#include <vector>

class Block;
namespace Battle {
class CharacterNode;
}

// Which panels a skill turns into what. None stands for any kind or colour.
struct BlockChange {
    BlockType newType = BlockType::Normal;
    BlockAttribute newAttribute = BlockAttribute::None;  // None: each keeps its own; Random: each draws one

    BlockType targetType = BlockType::None;
    BlockAttribute targetAttribute = BlockAttribute::None;
    std::vector<std::pair<BlockType, BlockAttribute>> ignored;  // the colour only matters for normal panels
    int count = 0;                                              // below 1: all
    int value = 0;
    // In place of value and count: so many with each value.
    std::vector<std::pair<short, int>> valuesWithCounts;

    Battle::CharacterNode* invoker = nullptr;
    int minCountDown = 0, maxCountDown = 0;

    bool isRange = false;  // only these
    std::vector<Block*> range;
    int variant = 0;  // of the range's look, see BlockChangeAnimation
};

/*
 * Pairs a panel's colour attribute with its type; both start as None.
 */
#pragma once

#include "Classes/Battle/Puzzle/Block/BlockType.h"

namespace Battle {

struct MinimumBlockInfo {
    BlockAttribute attribute = BlockAttribute::None;
    BlockType type = BlockType::None;
};

}  // namespace Battle

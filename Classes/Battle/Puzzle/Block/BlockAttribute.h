#pragma once

#include <cstdint>

// The colour of panels, units and enemies.
enum class BlockAttribute : std::uint32_t {
    None = 0,
    Red = 1,
    Green = 2,
    Blue = 3,
    Yellow = 4,
    Heal = 5,
    Random = 6,  // a colour still to be drawn
};

// What a panel is: BlockType.h. Whoever only passes it on does without that list.
enum class BlockType : std::uint8_t;

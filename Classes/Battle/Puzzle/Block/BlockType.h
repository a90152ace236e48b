// The words that the whole board is told in.
#pragma once

#include "Classes/Battle/Puzzle/Block/BlockAttribute.h"

#include <cstdint>

// What a panel is. Skill texts and burst records also name kinds that no panel has: Laser, Virus.
enum class BlockType : std::uint8_t {
    None = 0,
    Resonance = 1,
    Bomb = 2,
    CrackBomb = 3,
    Jammer = 4,
    TimeBomb = 5,
    FixTimeBomb = 6,
    RemainBurst = 7,
    Fever = 8,
    ColorBreak = 9,
    RemainColorBreak = 10,
    Damage = 11,
    Magnet = 12,
    Laser = 13,
    Paint = 14,
    RemainPaint = 15,
    Durable = 16,
    Virus = 17,
    ColorJammer = 18,
    Poison = 19,
    Hacking = 20,
    Worm = 21,
    Normal = 255,
};

// What a panel of the fever board is; kept in its block value.
enum class FeverBlockType : std::uint32_t {
    None = 0,
    Normal = 1,
    Skill = 2,
    Heal = 3,
    Bomb = 4,
    MiniSkill = 5,
};

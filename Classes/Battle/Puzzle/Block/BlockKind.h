#pragma once

#include "Classes/Battle/Puzzle/Block/BlockType.h"

// What battle, skills and texts know of a kind of panel. Each kind has a row in both tables of BlockKind.cpp,
// and the compiler names a kind or a column that is missing there. Looks and behaviour: BlockCoreTable.cpp.

struct BlockNames {
    const char* word;      // in skill and status texts
    const char* text;      // the key of what the player reads, without its "BLOCK_TYPE_"
    const char* dropIcon;  // of the status under which such panels fall in

    static BlockNames of(BlockType type);
};

struct BlockRules {
    enum Touch {
        Ignored,
        Shown,  // the finger only sees its chain
        Free,
        Barred,  // unless the unit may break it
    };
    enum Count { Counts, IfBroken, Never };
    enum Needs { Nothing, Breaking, Tolerance };

    Touch touch;
    bool joinsChain;
    Count count;              // in a tap's attack
    bool isForetoldIfBroken;  // the chain's forecast passes it over unless a finger may break it
    Needs autoPlayNeeds;      // the status without which auto-play keeps away from its chain
    bool isObstacle;          // what skills against harmful panels take
    bool isChangeable;        // by skills, into any other kind
    bool isPaintable;
    // Its place among the kinds on which such a status acts. 0: it is none of them
    int darkOut, seal, enhancement, mark;

    static BlockRules of(BlockType type);
};

// Whether a text that names `wanted` also means such a panel.
bool isMeantBy(BlockType type, BlockType wanted);

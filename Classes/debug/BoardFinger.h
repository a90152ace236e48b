#pragma once

#include "platform/engine/base/Geometry.h"

class PuzzleLayer;

// Plays by itself: whenever the board lies still and waits for this player, it taps the panel nearest to a
// place.
class BoardFinger {
public:
    void play(engine::Vec2 place);  // in every frame of a battle
    bool isDown() const { return lifts; }
    static PuzzleLayer* waitingBoard();  // that takes a tap now, else null

private:
    unsigned long frame = 0, lifts = 0, nextTap = 0;
    engine::Vec2 finger;
};

#pragma once

#include "Classes/debug/BoardFinger.h"
#include "Classes/debug/Finger.h"

#include <cstdint>

// Plays somebody's part of a common battle: reads what is told, agrees to fevers and asks for the first one
// himself, uses charged skills, and taps the board.
class CommonFinger {
public:
    void play(engine::Vec2 place);  // in every frame; taps the panels nearest to the place

private:
    bool useSkill();
    bool askForFever();

    BoardFinger board;
    Finger finger;
    unsigned long frame = 0, nextSkill = 0;
    int triesForFever = 0;
    std::int64_t notice = 0;  // since when there is one, in microseconds
};

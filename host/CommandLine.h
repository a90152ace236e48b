#pragma once

#include "Classes/debug/BattleSeats.h"
#include "platform/engine/base/Geometry.h"
#include "platform/kits/realtime/Relay.h"

#include <ctime>
#include <optional>
#include <string>
#include <vector>

// What the program was asked to do.
struct CommandLine {
    struct Tap {
        engine::Vec2 point;  // design points, from the lower left
        unsigned long frame;
        engine::Vec2 way;  // of a drag
    };

    bool help = false, list = false;
    bool menu = false;  // the same as the scene "menu"
    bool headless = false, checkSkills = false, autoPlay = false;
    bool debug = false;  // the developers' tools over each battle
    bool join = false;   // the world and the rooms of the program that runs already
    bool serve = false;  // a world and rooms for others, without a game
    engine::realtime::Relay::Faults trouble;
    int player = 0;  // of the built-in world; 0: whoever the data folder knows
    unsigned long frames = 0;
    std::vector<Tap> taps;
    std::string layoutFile, timeline, effect, scene, shotFile, dataDirectory, server, link;
    std::string pay = "yes";  // how the sample store answers
    std::string account;      // of the sample sign-in; "": the computer's user
    std::string country;      // of the telephone; "": unknown
    std::time_t clock = 0;    // of the built-in world; 0: the computer's
    engine::Size frameSize;   // empty: as large as fits

    std::string tourFile;
    std::string battle, team, statesFile, resultFile, seed;
    std::optional<engine::Vec2> tapAtRest;  // a point of the board
    unsigned long maxFrames = 0;
    BattleSeat seat;

    // Says on standard error what is wrong with the arguments, if anything.
    bool parse(const std::vector<std::string>& arguments);
    static const char* helpText();

private:
    bool readTap(const std::string& text, bool isDrag);
};

// An effect of the game as a list of moving pictures, and the two kinds of file that can play it.
#pragma once

#include <string>
#include <vector>

namespace effects {

struct Rgb {
    int r = 255, g = 255, b = 255;
};

struct Key {
    float time;                   // seconds
    float x, y = 0;               // y only for `pos` and `scale`
    const char* ease = "linear";  // rules the way to the next one
};

// A frame of asset/images/effect/pieces.plist, or a picture of its own. It is seen while its opacity says so.
struct Piece {
    std::string frame;  // with its ending ".png" it is a file beside the movie: movies only
    Rgb color;
    bool isLight = false;  // adds to what is behind it
    std::vector<Key> pos, scale, rotation,
        opacity;  // y running up, from the effect's middle; clockwise; to 255
};

struct Cue {
    float time;
    std::string name;
};

struct Effect {
    float length = 1;
    std::vector<Piece> pieces;
    std::vector<Cue> events, sounds;
    bool isTinted = false;  // a battle gives the light its colour: layouts only

    // Of movies alone
    int height = 640;  // 640 wide
    bool loops = false;
    bool isLayered = false;  // what comes later lies above; else light lies above all

    // By the ending of the file's name: ".ccbi" or ".lwf".
    std::string write(const std::string& fileName) const;
};

}  // namespace effects

#pragma once

#include <string>

// The halves of an egg, by its colour: frames of a sheet in layouts, files beside them in movies.
struct EggPictures {
    std::string upper, lower;

    static EggPictures inLayout(int color);
    static EggPictures inMovie(int color);
};

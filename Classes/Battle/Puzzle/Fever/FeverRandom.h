#pragma once

#include <cstdlib>

// The fever's chance is the process's own, so that the battle's random streams don't feel it.
inline int feverRandom(int count) {  // 0 to count - 1
    return std::rand() % count;
}
inline float feverRandom() {  // from 0 to below 1
    return static_cast<float>(std::rand() / (static_cast<double>(RAND_MAX) + 1));
}

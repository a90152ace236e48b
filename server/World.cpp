#include "server/World.h"

namespace world {

int World::roll(int sides) {
    constexpr std::int64_t kFactor = 48271, kModulus = 2147483647;
    chances = chances * kFactor % kModulus;
    return static_cast<int>(chances * sides / kModulus);
}

}  // namespace world

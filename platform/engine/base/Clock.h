#pragma once

#include <cstdint>

namespace engine {

// The wall clock, in microseconds since 1970.
std::int64_t systemTime();
// For tests: the clock stands at this moment until it is set again; 0 lets it run.
void setSystemTimeForTest(std::int64_t microseconds);

}  // namespace engine

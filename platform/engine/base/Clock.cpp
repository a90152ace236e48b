/*
 * Tells the wall time in microseconds, or a fixed moment kept in an atomic that systemTime looks
 * at first.
 */
#include "platform/engine/base/Clock.h"

#include <atomic>
#include <chrono>

namespace engine {
namespace {

std::atomic<std::int64_t> fixedTime{0};

}  // namespace

std::int64_t systemTime() {
    // Relaxed order is enough, as no other data depends on this value.
    if (std::int64_t fixed = fixedTime.load(std::memory_order_relaxed)) return fixed;
    auto sinceEpoch = std::chrono::system_clock::now().time_since_epoch();
    return std::chrono::duration_cast<std::chrono::microseconds>(sinceEpoch).count();
}

void setSystemTimeForTest(std::int64_t microseconds) {
    fixedTime = microseconds;
}

}  // namespace engine

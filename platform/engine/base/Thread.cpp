/*
 * Remembers which thread is the main one and counts the works that other threads have under way.
 * Both are atomic, so any thread may ask or change them.
 */
#include "platform/engine/base/Thread.h"

#include <atomic>
#include <thread>

namespace engine {
namespace {

std::atomic<std::thread::id>& mainThread() {
    static std::atomic<std::thread::id> id{std::this_thread::get_id()};
    return id;
}

std::atomic<int> worksUnderWay{0};

// The first call names the thread: make it while the library loads.
const bool named = (mainThread(), true);

}  // namespace

void setMainThread() {
    mainThread() = std::this_thread::get_id();
}

bool isMainThread() {
    return mainThread().load(std::memory_order_relaxed) == std::this_thread::get_id();
}

WorkUnderWay::WorkUnderWay() {
    ++worksUnderWay;
}

WorkUnderWay::~WorkUnderWay() {
    --worksUnderWay;
}

// Takes back the count of a WorkUnderWay that is still alive; the destructor restores it.
WorkUnderWay::Break::Break() {
    --worksUnderWay;
}

WorkUnderWay::Break::~Break() {
    ++worksUnderWay;
}

bool WorkUnderWay::isAny() {
    return worksUnderWay > 0;
}

}  // namespace engine

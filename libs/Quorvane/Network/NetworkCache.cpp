/*
 * Lets one request out at a time. A request enters by addManager, is started by executeQueue and
 * stays at the front until popQueue removes it. Whatever may free the way ends in scheduleNext,
 * which checks the conditions under the lock.
 */
#include "libs/Quorvane/Network/NetworkCache.h"

#include "libs/Quorvane/Network/NetworkManager.h"
#include "platform/engine/base/Thread.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/Scheduler.h"

namespace Quorvane {

NetworkCache* NetworkCache::shared() {
    static auto* cache = new NetworkCache;
    return cache;
}

void NetworkCache::addManager(NetworkManager* request, bool isForEarlierAnswer) {
    if (!engine::isMainThread()) {
        // The scheduler has no lock.
        engine::Director::getInstance()->getScheduler()->post(
            [=, kept = RefPtr<NetworkManager>(request)] { addManager(kept, isForEarlierAnswer); });
        return;
    }
    std::lock_guard<std::mutex> lock(mutex);
    const bool goesFirst = isForEarlierAnswer && !held.expired();
    // A request on the wire must stay in front, because popQueue removes the front one: with A
    // out, R turns A, B into A, R, B.
    queue.emplace(goesFirst ? queue.begin() + (isFirstOut ? 1 : 0) : queue.end(), request);
    scheduleNext();
}

void NetworkCache::executeQueue(float) {
    RefPtr<NetworkManager> head;
    {
        std::lock_guard<std::mutex> lock(mutex);
        // Checked again, as a hold may have begun since the scheduling.
        if (queue.empty() || isFirstOut || !held.expired()) return;
        isFirstOut = true;
        head = queue.front();
    }
    // Runs without the lock: making a token calls uniqueMoment, which takes the same mutex.
    head->executeConnection();
}

void NetworkCache::popQueue() {
    RefPtr<NetworkManager> finished;  // may die at the end, when the lock is free again
    std::lock_guard<std::mutex> lock(mutex);
    if (queue.empty()) return;
    finished = std::move(queue.front());
    queue.pop_front();
    isFirstOut = false;
    scheduleNext();
}

std::shared_ptr<void> NetworkCache::hold() {
    std::shared_ptr<void> hold = held.lock();
    if (hold) return hold;
    // A shared_ptr runs its deleter for a null pointer too.
    hold = std::shared_ptr<void>(nullptr, [this](void*) {
        std::lock_guard<std::mutex> lock(mutex);
        scheduleNext();
    });
    held = hold;
    return hold;
}

std::int64_t NetworkCache::uniqueMoment(std::int64_t microseconds) {
    std::lock_guard<std::mutex> lock(mutex);
    // After 1000, a second 1000 gives 1001 and a clock set back to 990 gives 1002.
    return lastMoment = std::max(microseconds, lastMoment + 1);
}

void NetworkCache::resetForTest() {
    std::deque<RefPtr<NetworkManager>> dropped;  // dies after the lock
    std::lock_guard<std::mutex> lock(mutex);
    dropped.swap(queue);
    isFirstOut = false;
    held.reset();
    lastMoment = 0;
}

void NetworkCache::scheduleNext() {
    if (queue.empty() || isFirstOut || !held.expired()) return;
    engine::Director::getInstance()->getScheduler()->schedule(this, &NetworkCache::executeQueue, 0, 0, 0);
}

}  // namespace Quorvane

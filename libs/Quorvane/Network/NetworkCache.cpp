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

void NetworkCache::addManager(NetworkManager* request) {
    if (!engine::isMainThread()) {
        // The scheduler has no lock.
        engine::Director::getInstance()->getScheduler()->post(
            [this, kept = RefPtr<NetworkManager>(request)] { addManager(kept); });
        return;
    }
    std::lock_guard<std::mutex> lock(mutex);
    queue.emplace_back(request);
    if (queue.size() == 1) scheduleNext();
}

void NetworkCache::executeQueue(float) {
    RefPtr<NetworkManager> head;
    {
        std::lock_guard<std::mutex> lock(mutex);
        if (queue.empty()) return;
        head = queue.front();
    }
    head->executeConnection();
}

void NetworkCache::popQueue() {
    RefPtr<NetworkManager> finished;  // may die at the end, when the lock is free again
    std::lock_guard<std::mutex> lock(mutex);
    if (queue.empty()) return;
    finished = std::move(queue.front());
    queue.pop_front();
    if (!queue.empty()) scheduleNext();
}

std::int64_t NetworkCache::uniqueMoment(std::int64_t microseconds) {
    std::lock_guard<std::mutex> lock(mutex);
    return lastMoment = std::max(microseconds, lastMoment + 1);
}

void NetworkCache::resetForTest() {
    std::deque<RefPtr<NetworkManager>> dropped;  // dies after the lock
    std::lock_guard<std::mutex> lock(mutex);
    dropped.swap(queue);
    lastMoment = 0;
}

void NetworkCache::scheduleNext() {
    engine::Director::getInstance()->getScheduler()->schedule(this, &NetworkCache::executeQueue, 0, 0, 0);
}

}  // namespace Quorvane

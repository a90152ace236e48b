#pragma once

#include "platform/engine/Names.h"

#include <cstdint>
#include <deque>
#include <memory>
#include <mutex>

namespace Quorvane {

class NetworkManager;

// The queue of requests. The first one is on the wire and stays until its answer was handled; the next one
// leaves a frame later, unless the queue is held.
class NetworkCache : public Ref {
public:
    static NetworkCache* shared();

    // Any thread. Who asks for an earlier request's answer goes first while the queue is held: it was held
    // for that.
    void addManager(NetworkManager* request, bool isForEarlierAnswer = false);
    void executeQueue(float seconds);
    void popQueue();
    // Nothing more leaves until the last copy is gone. Main thread.
    [[nodiscard]] std::shared_ptr<void> hold();

    // The moment, or a little later: never the same one twice. Any thread.
    std::int64_t uniqueMoment(std::int64_t microseconds);
    void resetForTest();

private:
    void scheduleNext();  // if it may leave; under the lock

    std::mutex mutex;
    std::deque<RefPtr<NetworkManager>> queue;
    bool isFirstOut = false;
    std::weak_ptr<void> held;
    std::int64_t lastMoment = 0;
};

}  // namespace Quorvane

#pragma once

#include "platform/engine/Names.h"

#include <cstdint>
#include <deque>
#include <mutex>

namespace Quorvane {

class NetworkManager;

// The queue of requests. The first one is on the wire and stays until its answer was handled; the next one
// leaves a frame later.
class NetworkCache : public Ref {
public:
    static NetworkCache* shared();

    // Any thread.
    void addManager(NetworkManager* request);
    void executeQueue(float seconds);
    void popQueue();

    // The moment, or a little later: never the same one twice. Any thread.
    std::int64_t uniqueMoment(std::int64_t microseconds);
    void resetForTest();

private:
    void scheduleNext();

    std::mutex mutex;
    std::deque<RefPtr<NetworkManager>> queue;
    std::int64_t lastMoment = 0;
};

}  // namespace Quorvane

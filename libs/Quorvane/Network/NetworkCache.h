#pragma once

#include "platform/engine/Names.h"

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

private:
    void scheduleNext();

    std::mutex mutex;
    std::deque<RefPtr<NetworkManager>> queue;
};

}  // namespace Quorvane

#include "platform/engine/base/ReleasePool.h"

#include "platform/engine/base/Ref.h"
#include "platform/engine/base/Thread.h"

#include <cassert>
#include <mutex>
#include <vector>

namespace engine {
namespace {

struct Pool {
    std::vector<Ref*> objects;  // main thread only
    std::mutex mutex;
    std::vector<Ref*> fromWorkers;  // guarded by the mutex
};

// Never destroyed: static objects of the game hand over references while the process ends.
Pool& pool() {
    static Pool* instance = new Pool;
    return *instance;
}

// Outlives the thread's pool below, so that what other thread-local objects hand over late isn't lost.
thread_local bool threadPoolEnded = false;

struct ThreadPool {
    std::vector<Ref*> objects;

    ~ThreadPool() {
        threadPoolEnded = true;
        if (objects.empty()) return;
        Pool& main = pool();
        std::lock_guard<std::mutex> lock(main.mutex);
        main.fromWorkers.insert(main.fromWorkers.end(), objects.begin(), objects.end());
    }
};
thread_local ThreadPool threadPool;

}  // namespace

void ReleasePool::add(Ref* object) {
    if (isMainThread()) {
        pool().objects.push_back(object);
    } else if (!threadPoolEnded) {
        threadPool.objects.push_back(object);
    } else {
        Pool& main = pool();
        std::lock_guard<std::mutex> lock(main.mutex);
        main.fromWorkers.push_back(object);
    }
}

namespace {
int holds = 0;
}

ReleasePool::Hold::Hold() {
    ++holds;
}

ReleasePool::Hold::~Hold() {
    --holds;
}

void ReleasePool::drain() {
    assert(isMainThread());
    if (holds > 0) return;
    Pool& main = pool();
    std::vector<Ref*> due;
    due.swap(main.objects);
    {
        std::lock_guard<std::mutex> lock(main.mutex);
        due.insert(due.end(), main.fromWorkers.begin(), main.fromWorkers.end());
        main.fromWorkers.clear();
    }
    for (Ref* object : due) object->release();
    // Most frames hand over about as much as the one before: keep the memory.
    if (main.objects.empty()) {
        due.clear();
        main.objects.swap(due);
    }
}

void ReleasePool::drainUntilEmpty() {
    while (size() > 0 && holds == 0) drain();
}

std::size_t ReleasePool::size() {
    Pool& main = pool();
    std::lock_guard<std::mutex> lock(main.mutex);
    return main.objects.size() + main.fromWorkers.size();
}

}  // namespace engine

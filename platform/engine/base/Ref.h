#pragma once

#include <atomic>
#include <cassert>

namespace engine {

// Base of everything that is counted. The count starts at 1 and belongs to whoever called `new`.
// Counting is safe from any thread; what else a class allows off the main thread, it says itself.
class Ref {
public:
    Ref() = default;
    Ref(const Ref&) {}
    Ref& operator=(const Ref&) { return *this; }
    virtual ~Ref();

    void retain() {
        assert(referenceCount > 0 && "retained after its last release");
        referenceCount.fetch_add(1, std::memory_order_relaxed);
    }
    void release() {
        assert(referenceCount > 0 && "released more often than retained");
        if (referenceCount.fetch_sub(1, std::memory_order_acq_rel) == 1) delete this;
    }
    unsigned getReferenceCount() const { return referenceCount; }

    // Hands one reference to the release pool, which gives it back at the end of the frame. On a worker
    // thread the object waits in that thread's pool until the thread ends. Returns the object.
    virtual Ref* autorelease();

private:
    friend class Scheduler;
    friend class Life;

    std::atomic<unsigned> referenceCount{1};
    // Set once a timer or update has this object as its target, so that most destructors skip the search.
    std::atomic<bool> wasScheduled{false};
    std::atomic<bool> hasWeakPointers{false};
    // Filled by the scheduler: drops the timers and updates of an object that dies. Gets the base address.
    static void (*dropScheduled)(Ref* target);
};

}  // namespace engine

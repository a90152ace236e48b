/*
 * Ends an object's weak pointers and scheduled calls when it dies, and hands objects to the
 * release pool. Life::of makes one shared record for an object on first use; ~Ref has Life::end
 * drop it from the table.
 */
#include "platform/engine/base/Ref.h"

#include "platform/engine/base/ReleasePool.h"
#include "platform/engine/base/WeakPtr.h"

#include <mutex>
#include <unordered_map>

namespace engine {
namespace {

struct Lives {
    std::mutex lock;
    std::unordered_map<const Ref*, std::shared_ptr<Life>> byObject;

    static Lives& shared() {
        // Never deleted, so objects that die at exit still find it.
        static auto* lives = new Lives;
        return *lives;
    }
};

}  // namespace

std::weak_ptr<Life> Life::of(Ref* object) {
    if (!object) return {};
    // Tells ~Ref to clear the table; other objects skip the lock.
    object->hasWeakPointers = true;
    std::lock_guard<std::mutex> guard(Lives::shared().lock);
    std::shared_ptr<Life>& life = Lives::shared().byObject[object];
    if (!life) life = std::make_shared<Life>();
    return life;
}

void Life::end(const Ref* object) {
    std::lock_guard<std::mutex> guard(Lives::shared().lock);
    Lives::shared().byObject.erase(object);
}

void (*Ref::dropScheduled)(Ref* target) = nullptr;

Ref::~Ref() {
    if (wasScheduled && dropScheduled) dropScheduled(this);
    if (hasWeakPointers) Life::end(this);
}

Ref* Ref::autorelease() {
    ReleasePool::add(this);
    return this;
}

}  // namespace engine

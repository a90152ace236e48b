/*
 * Makes listeners that nobody owns yet: they go to the autorelease pool before they are returned,
 * so one that is neither registered nor retained is gone once the pool is drained.
 */
#include "platform/engine/event/Listener.h"

namespace engine {

namespace {

template <class T>
T* handOver(T* listener) {
    listener->autorelease();
    return listener;
}

}  // namespace

TouchListener* TouchListener::create() {
    return handOver(new TouchListener());
}

KeyListener* KeyListener::create() {
    return handOver(new KeyListener());
}

CustomEventListener* CustomEventListener::create(const std::string& name,
                                                 std::function<void(CustomEvent*)> callback) {
    auto* listener = new CustomEventListener();
    listener->name = name;
    listener->callback = std::move(callback);
    return handOver(listener);
}

}  // namespace engine

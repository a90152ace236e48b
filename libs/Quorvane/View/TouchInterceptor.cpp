/*
 * Counts the open brackets and keeps one shared listener registered while there are some; `hold`
 * hands a begin and its matching end to a `StageHold`.
 */
#include "libs/Quorvane/View/TouchInterceptor.h"

#include "libs/Quorvane/View/StageHold.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Listener.h"
#include "platform/engine/runtime/Director.h"

namespace {

struct Block {
    int count = 0;
    engine::RefPtr<engine::TouchListener> listener;
};

Block& block() {
    // Not deleted, so it can still be used while static objects are destroyed at exit.
    static auto* only = new Block;
    return *only;
}

engine::EventDispatcher* dispatcher() {
    return engine::Director::getInstance()->getEventDispatcher();
}

}  // namespace

std::shared_ptr<void> TouchInterceptor::hold(Node* owner) {
    return std::make_shared<Quorvane::StageHold>(owner, beginIntercept, [] { endIntercept(); });
}

std::string TouchInterceptor::describeOwners() {
    return Quorvane::StageHold::describeOwners();
}

void TouchInterceptor::beginIntercept() {
    // After two begins, one end brings the count to 1 and the listener stays; the second end
    // removes it.
    if (++block().count > 1) return;
    auto& listener = block().listener;
    listener = engine::TouchListener::create();
    listener->setSwallowTouches(true);
    // Swallowing works only for a touch that the listener claims, hence the true.
    listener->onTouchBegan = [](engine::Touch*, engine::Event*) { return true; };
    dispatcher()->addListener(listener, getPriority());
}

int TouchInterceptor::endIntercept() {
    if (block().count == 0) return 0;
    if (--block().count == 0) {
        dispatcher()->removeListener(block().listener);
        block().listener = nullptr;
    }
    return block().count;
}

bool TouchInterceptor::isIntercepted() {
    return block().count > 0;
}

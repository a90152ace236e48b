#include "Classes/Keeper/Answer/Notice.h"

#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/runtime/Director.h"

// At once: the notice lives no longer than this call.
void Notice::announce() const {
    engine::Director::getInstance()->getEventDispatcher()->dispatchCustomEvent(kEvent,
                                                                               const_cast<Notice*>(this));
}

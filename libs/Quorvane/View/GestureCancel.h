#pragma once

#include "platform/engine/Names.h"
#include "platform/engine/event/Listener.h"

#include <functional>

namespace Quorvane {

// "morrowick::cancel": the back key, or a swipe that takes a press over, makes all widgets in the running
// scene give up the gesture under way.
class GestureCancel {
public:
    static constexpr const char* name = "morrowick::cancel";

    static void send(Touch* touch = nullptr, Event* event = nullptr);
    // Registers a listener; its owner removes it. Both arguments may be null.
    static RefPtr<engine::CustomEventListener> listen(std::function<void(Touch*, Event*)> callback);
    static void stopListening(RefPtr<engine::CustomEventListener>& listener);

private:
    Touch* touch;
    Event* event;
};

}  // namespace Quorvane

// The part of Node that needs the scheduler's templates.
#pragma once

#include "platform/engine/node/Node.h"
#include "platform/engine/runtime/Scheduler.h"

namespace engine {

template <class T>
void Node::schedule(void (T::*member)(float), float interval, unsigned repeat, float delay) {
    // The cast is unchecked, so T must be a class that this node really is. The node's pause state
    // at this moment goes along with the timer.
    getScheduler()->schedule(static_cast<T*>(this), member, interval, repeat, delay, isPaused());
}

template <class T>
void Node::unschedule(void (T::*member)(float)) {
    unschedule(Scheduler::memberKey(member));
}

template <class T>
bool Node::isScheduled(void (T::*member)(float)) const {
    return isScheduled(Scheduler::memberKey(member));
}

}  // namespace engine

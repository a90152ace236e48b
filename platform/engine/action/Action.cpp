#include "platform/engine/action/Action.h"

#include <algorithm>

namespace engine {

void Action::startWithTarget(Node* node) {
    target = node;
    halted = false;
}

void Action::stop() {
    target = nullptr;
}

bool Action::begin(Action* member) const {
    if (halted && member->getDuration() > 0) return false;
    member->startWithTarget(target);
    return true;
}

void Action::halt() {
    halted = true;
    for (Action* member : innerActions()) member->halt();
}

void InstantAction::startWithTarget(Node* node) {
    Action::startWithTarget(node);
    done = false;
}

void InstantAction::step(float seconds) {
    done = true;
    spareTime = seconds;
    update(1);
}

bool TimedAction::initWithDuration(float seconds) {
    duration = seconds > 0 ? seconds : 0;
    return true;
}

bool TimedAction::isDone() const {
    return elapsed + tolerance >= duration;
}

void TimedAction::startWithTarget(Node* node) {
    Action::startWithTarget(node);
    elapsed = 0;
}

void TimedAction::step(float seconds) {
    elapsed += seconds;
    update(isDone() ? 1 : std::max(0.0f, elapsed / duration));
}

}  // namespace engine

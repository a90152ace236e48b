#include "platform/engine/action/TimedActions.h"
#include "platform/engine/effect/ProgressTimer.h"

namespace engine {

// Moves a gauge to a given percentage, from wherever it stands when the action starts.
ProgressTo* ProgressTo::create(float seconds, float percent) {
    auto* progress = new ProgressTo;
    progress->autorelease();
    progress->initWithDuration(seconds);
    progress->end = percent;
    return progress;
}

Action* ProgressTo::clone() const {
    return create(duration, end);
}

void ProgressTo::startWithTarget(Node* node) {
    TimedAction::startWithTarget(node);
    // On any other kind of node this is null, and the action just lets its time pass.
    gauge = dynamic_cast<ProgressTimer*>(node);
    start = gauge ? gauge->getPercentage() : 0;
}

void ProgressTo::update(float progress) {
    // From 20 to 80, a progress of 0.5 sets 50. An exact 1 sets `end` itself, free of rounding.
    if (gauge) gauge->setPercentage(progress == 1 ? end : start + (end - start) * progress);
}

}  // namespace engine

/*
 * Provides the two actions that a layout timeline is played with: a turn between two angles and a
 * marker for one sound. Both are made autoreleased and clone themselves through `create`, so a
 * copy starts with the same values.
 */
#include "platform/engine/layout/TimelineActions.h"

#include "platform/engine/node/Node.h"

namespace engine {

LayoutRotateTo* LayoutRotateTo::create(float seconds, float from, float to) {
    auto action = new LayoutRotateTo;
    action->initWithDuration(seconds);
    action->from = from;
    action->to = to;
    action->autorelease();
    return action;
}

Action* LayoutRotateTo::clone() const {
    return create(duration, from, to);
}

void LayoutRotateTo::update(float progress) {
    // At the end `to` is set itself, since the sum can miss it by a rounding error. The turn takes
    // no shorter way: from 350 to 10 it passes 180 at half time.
    if (target) target->setRotation(progress == 1 ? to : from + (to - from) * progress);
}

TimelineSound* TimelineSound::create(const std::string& file, float pitch, float pan, float gain) {
    auto action = new TimelineSound;
    if (!action->init(file, pitch, pan, gain)) {
        delete action;
        return nullptr;
    }
    action->autorelease();
    return action;
}

bool TimelineSound::init(std::string soundFile, float soundPitch, float soundPan, float soundGain) {
    file = std::move(soundFile);
    pitch = soundPitch;
    pan = soundPan;
    gain = soundGain;
    return true;
}

Action* TimelineSound::clone() const {
    return create(file, pitch, pan, gain);
}

}  // namespace engine

/*
 * These actions change a node over time. Each factory stores the duration and the goal in a new
 * autoreleased object; startWithTarget then reads the node's present state, and update works out a
 * new state from that start, the goal and the progress. No update builds on the one before, so
 * skipped frames do no harm. A clone is made through create from the settings alone, so it reads
 * its own start when it is started.
 */
#include "platform/engine/action/TimedActions.h"

#include "platform/engine/node/Node.h"

#include <cmath>

namespace engine {

namespace {

template <class T>
T* released(T* fresh) {
    fresh->autorelease();
    return fresh;
}

// Exact at the end, whatever rounding would make of the sum.
template <class T>
T between(const T& start, const T& end, float progress) {
    // Progress isn't held between 0 and 1: from 10 to 20, 0.25 gives 12.5 and 1.2 gives 22, so a
    // curve may overshoot the goal.
    return progress == 1 ? end : start + (end - start) * progress;
}

}  // namespace

DelayTime* DelayTime::create(float seconds) {
    auto* delay = released(new DelayTime);
    delay->initWithDuration(seconds);
    return delay;
}

Action* DelayTime::clone() const {
    return create(duration);
}

MoveBy* MoveBy::create(float seconds, Vec2 change) {
    auto* move = released(new MoveBy);
    move->initWithDuration(seconds);
    move->change = change;
    return move;
}

Action* MoveBy::clone() const {
    return create(duration, change);
}

void MoveBy::startWithTarget(Node* node) {
    TimedAction::startWithTarget(node);
    // Read at the start, not in create, so the move begins wherever the node stands by then. Later
    // updates set absolute positions and override any other move made meanwhile.
    start = node->getPosition();
    end = start + change;
}

void MoveBy::update(float progress) {
    target->setPosition(between(start, end, progress));
}

MoveTo* MoveTo::create(float seconds, Vec2 position) {
    auto* move = released(new MoveTo);
    move->initWithDuration(seconds);
    move->end = position;
    return move;
}

Action* MoveTo::clone() const {
    return create(duration, end);
}

void MoveTo::startWithTarget(Node* node) {
    // Skips MoveBy's version on purpose: that one would replace the goal in `end` with start +
    // change.
    TimedAction::startWithTarget(node);
    start = node->getPosition();
    // The inherited update needs only start and end; this keeps getChange() right.
    change = end - start;
}

BezierTo* BezierTo::create(float seconds, const BezierConfig& curve) {
    auto* bezier = released(new BezierTo);
    bezier->initWithDuration(seconds);
    bezier->curve = curve;
    return bezier;
}

Action* BezierTo::clone() const {
    return create(duration, curve);
}

void BezierTo::startWithTarget(Node* node) {
    TimedAction::startWithTarget(node);
    start = node->getPosition();
}

void BezierTo::update(float t) {
    float rest = 1 - t;
    // A cubic curve whose four weights add up to 1: at t = 0.5 they are 1/8, 3/8, 3/8 and 1/8. At
    // t = 1 `rest` is 0 and the node stands exactly on endPosition.
    target->setPosition(start * (rest * rest * rest) + curve.controlPoint_1 * (3 * t * rest * rest) +
                        curve.controlPoint_2 * (3 * t * t * rest) + curve.endPosition * (t * t * t));
}

ScaleTo* ScaleTo::create(float seconds, float scale) {
    return create(seconds, scale, scale);
}

ScaleTo* ScaleTo::create(float seconds, float x, float y) {
    auto* scale = released(new ScaleTo);
    scale->initWithDuration(seconds);
    scale->end = Vec2(x, y);
    return scale;
}

Action* ScaleTo::clone() const {
    return create(duration, end.x, end.y);
}

void ScaleTo::startWithTarget(Node* node) {
    TimedAction::startWithTarget(node);
    start = Vec2(node->getScaleX(), node->getScaleY());
}

void ScaleTo::update(float progress) {
    // Each axis runs by itself: from (1, 2) to (3, 3) the scale is (2, 2.5) halfway.
    Vec2 scale = between(start, end, progress);
    target->setScale(scale.x, scale.y);
}

FadeTo* FadeTo::create(float seconds, std::uint8_t opacity) {
    auto* fade = released(new FadeTo);
    fade->initWithDuration(seconds);
    fade->end = opacity;
    return fade;
}

Action* FadeTo::clone() const {
    return create(duration, end);
}

void FadeTo::startWithTarget(Node* node) {
    TimedAction::startWithTarget(node);
    start = node->getOpacity();
}

void FadeTo::update(float progress) {
    float value = between(static_cast<float>(start), static_cast<float>(end), progress);
    // Clamped because an overshooting progress can leave the range of a byte: 0 to 255 at 1.1
    // gives 280.5. Rounded, not cut off: 127.5 becomes 128.
    target->setOpacity(static_cast<std::uint8_t>(std::lround(std::clamp(value, 0.0f, 255.0f))));
}

FadeIn* FadeIn::create(float seconds) {
    auto* fade = released(new FadeIn);
    fade->initWithDuration(seconds);
    // Only the goal is fixed. The fade starts from the node's present opacity, so an opaque node
    // shows no change.
    fade->end = 255;
    return fade;
}

Action* FadeIn::clone() const {
    return create(duration);
}

FadeOut* FadeOut::create(float seconds) {
    auto* fade = released(new FadeOut);
    // The goal stays at the 0 that FadeTo gives `end` by default.
    fade->initWithDuration(seconds);
    return fade;
}

Action* FadeOut::clone() const {
    return create(duration);
}

ActionTween* ActionTween::create(float seconds, const std::string& key, float from, float to) {
    auto* tween = released(new ActionTween);
    tween->initWithDuration(seconds);
    tween->key = key;
    tween->from = from;
    tween->to = to;
    return tween;
}

Action* ActionTween::clone() const {
    return create(duration, key, from, to);
}
void ActionTween::update(float progress) {
    // Both ends come from the caller, so there is no start to read from the node.
    target->updateTweenAction(between(from, to, progress), key);
}

}  // namespace engine

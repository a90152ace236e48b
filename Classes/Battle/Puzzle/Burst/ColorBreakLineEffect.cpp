/*
 * Draws a line that grows for a tenth of a second, then reports its arrival once and removes
 * itself.
 */
#include "Classes/Battle/Puzzle/Burst/ColorBreakLineEffect.h"

#include "platform/engine/base/Make.h"
#include "platform/engine/effect/DrawNode.h"

#include <utility>

namespace {

constexpr float kSeconds = 0.1f;
constexpr float kRadius = 3;  // points

}  // namespace

ColorBreakLineEffect* ColorBreakLineEffect::create() {
    return engine::make<ColorBreakLineEffect>();
}

bool ColorBreakLineEffect::init() {
    if (!Node::init()) return false;
    drawNode = engine::DrawNode::create();
    addChild(drawNode);
    return true;
}

void ColorBreakLineEffect::start(Vec2 from, Vec2 to, std::function<void()> onArrival) {
    setPosition(from);
    delta = to - from;
    onEnd = std::move(onArrival);
    scheduleUpdate();
}

void ColorBreakLineEffect::update(float seconds) {
    elapsed += seconds;
    if (elapsed < kSeconds) {
        drawNode->clear();
        // The node stands at the starting point, so the line begins at its origin. After 0.05
        // seconds it covers half of delta.
        drawNode->drawSegment({}, delta * (elapsed / kSeconds), kRadius, {1, 1, 1, 1});
        return;
    }
    // The callback may take this node off its parent; the reference keeps it alive until the
    // function ends.
    RefPtr<Node> keep(this);
    unscheduleUpdate();
    if (auto arrived = std::exchange(onEnd, nullptr)) arrived();
    removeFromParent();
}

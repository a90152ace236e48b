/*
 * Carries out a tap over at least two calls. The first asks for the node and puts the finger down
 * on its middle; the next asks the event dispatcher which nodes took the touch, and either ends it
 * there or cancels it and notes why. The node, the point and the reason are what is kept in
 * between, and a node that is held means that the finger is down.
 */
#include "Classes/debug/Finger.h"

#include "Classes/debug/OnScreen.h"
#include "libs/framework/UI/UIInputComponent.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Input.h"
#include "platform/engine/runtime/Director.h"

#include <algorithm>

namespace {

constexpr int kFinger = 0;
constexpr float kReach = 10;  // points that something may move under the finger: hits shake the screen

// Climbs from node towards the root. A node counts as inside itself; null gives false.
bool isInside(const Node* node, const Node* outer) {
    while (node && node != outer) node = node->getParent();
    return node;
}

bool isButton(const Node* node) {
    return dynamic_cast<const Drelm::Framework::UI::Component::UIInputComponent*>(node);
}

// A row's list takes touches for its labels, and a button for the caption that lies on it, but nobody for a
// button that is switched off.
bool answersFor(const Node* taker, const Node* target) {
    if (!taker) return false;
    if (isInside(taker, target)) return true;
    const bool isCaption = isButton(taker) && taker->getParent() == target->getParent();
    return !isButton(target) && (isCaption || isInside(target, taker));
}

}  // namespace

bool Finger::tap(const Aim& aim) {
    if (target) {
        const auto takers = engine::Director::getInstance()->getEventDispatcher()->getTouchTakers();
        const bool hasReached = takers && std::any_of(takers->begin(), takers->end(), [&](const Node* taker) {
                                    return answersFor(taker, target);
                                });
        // Compares the node's present middle with the point that was pressed, since it may have
        // moved in the meantime.
        const bool isRunningAway = OnScreen::middleOf(target).distance(point) > kReach;
        if (hasReached && !isRunningAway) {
            engine::input::touchEnded(kFinger, point);
            target.reset();
            return true;
        }
        if (isRunningAway) {
            reason = "it doesn't keep still";
        } else if (!takers) {
            reason = "no touch is delivered";
        } else if (takers->empty()) {
            reason = "nobody takes the touch";
        } else {
            reason = OnScreen::nameOf(takers->front()) + " takes the touch";
        }
        // Cancelled rather than ended, so that whoever took the touch doesn't count it as a tap.
        // Without a target the next call aims anew.
        engine::input::touchCancelled(kFinger);
        target.reset();
        return false;
    }
    target = aim();
    if (!target) {
        reason = "it isn't on the screen";
        return false;
    }
    point = OnScreen::middleOf(target);
    engine::input::touchBegan(kFinger, point);
    return false;
}

/*
 * Carries out the visual change from one node to another inside a container and then runs the
 * caller's action. The public `transit` stores the nodes and the action, then hands over to the
 * subclass, which reads them from the members. A fade does the whole change itself, while a
 * separated one chains two parts through callbacks: exit, swap of visibility, entrance. The
 * objects come autoreleased from their `create`, so a running change keeps itself alive through
 * the references in its callbacks.
 */
#include "libs/Quorvane/View/Scene/Transition.h"

#include "platform/engine/action/Eases.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/node/Layer.h"
#include "platform/engine/runtime/Director.h"

#include <algorithm>

namespace Quorvane {

using engine::Action;
using engine::CallFunc;
using engine::EaseExponentialInOut;
using engine::MoveTo;
using engine::Sequence;

namespace {

template <class T>
T* released(T* fresh) {
    fresh->autorelease();
    return fresh;
}

// The signed distance of one window along x. With a window of 800, Left gives -800 and Right gives
// 800.
Vec2 windowWidth(TransitionSlideDirection direction) {
    const float width = engine::Director::getInstance()->getWinSize().width;
    return Vec2(direction == TransitionSlideDirection::Left ? -width : width, 0);
}

}  // namespace

TransitionBase::~TransitionBase() = default;

void TransitionBase::transit(Node* box, Node* from, Node* to, Action* atEnd) {
    container = box;
    outgoing = from;
    incoming = to;
    done = atEnd;
    transit();
}

// Either node may be null, as when something appears where nothing was.
void TransitionBase::hideOutShowIn() {
    if (outgoing) outgoing->setVisible(false);
    if (incoming) incoming->setVisible(true);
}

TransitionFade* TransitionFade::create(float duration, const engine::Color4B& color) {
    auto* fade = released(new TransitionFade);
    fade->duration = duration;
    fade->color = color;
    return fade;
}

// The veil needs half the time to close and half to open, so with a duration of 1 the nodes are
// swapped at 0.5, while it covers them.
void TransitionFade::transit() {
    auto* veil = engine::ColorLayer::create(color);
    veil->setOpacity(0);
    // One above the higher of the two nodes: orders 3 and 5 put the veil at 6. A missing node
    // counts as 0.
    const int below =
        std::max(outgoing ? outgoing->getLocalZOrder() : 0, incoming ? incoming->getLocalZOrder() : 0);
    container->addChild(veil, below + 1);
    // Held by the callback, since the caller may have kept no reference to the transition.
    RefPtr<TransitionFade> self = this;
    veil->runAction(Sequence::create(
        engine::FadeIn::create(duration / 2), CallFunc::create([self] { self->hideOutShowIn(); }),
        engine::FadeOut::create(duration / 2), engine::RemoveSelf::create(), done.get()));
}

TransitionSeparated* TransitionSeparated::create(TransitionPart* exitPart, TransitionPart* enterPart) {
    auto* transition = released(new TransitionSeparated);
    transition->exitPart = exitPart;
    transition->enterPart = enterPart;
    return transition;
}

// The incoming node is shown only when the exit part has run its action, and the entrance starts
// right after that. A part that doesn't run its action stops the chain there.
void TransitionSeparated::transit() {
    RefPtr<TransitionSeparated> self = this;
    exitPart->transit(outgoing, CallFunc::create([self] {
                          self->hideOutShowIn();
                          self->enterPart->transit(self->incoming, CallFunc::create([self] {
                                                       // Runs on the container, not on either of the nodes
                                                       // that were moved.
                                                       self->container->runAction(self->done);
                                                   }));
                      }));
}

TransitionSlideIn* TransitionSlideIn::create(float duration, TransitionSlideDirection direction) {
    auto* part = released(new TransitionSlideIn);
    part->duration = duration;
    part->direction = direction;
    return part;
}

// Starts one window away, against the movement, and ends where the node stood. Going Left to x =
// 100 in a window of 800, it starts at 100 + 800 = 900.
void TransitionSlideIn::transit(Node* node, Action* done) {
    const Vec2 place = node->getPosition();
    node->setPosition(place - windowWidth(direction));
    node->runAction(Sequence::create(EaseExponentialInOut::create(MoveTo::create(duration, place)), done));
}

TransitionSlideOut* TransitionSlideOut::create(float duration, TransitionSlideDirection direction) {
    auto* part = released(new TransitionSlideOut);
    part->duration = duration;
    part->direction = direction;
    return part;
}

// Leaves the node a window away from its place: going Left from x = 100 it ends at -700. The
// position isn't put back.
void TransitionSlideOut::transit(Node* node, Action* done) {
    auto* away = MoveTo::create(duration, node->getPosition() + windowWidth(direction));
    node->runAction(Sequence::create(EaseExponentialInOut::create(away), done));
}

TransitionZoom* TransitionZoom::create(float duration, float from, float to) {
    auto* part = released(new TransitionZoom);
    part->duration = duration;
    part->from = from;
    part->to = to;
    return part;
}

// The first scale applies at once and the last one remains, so the default values leave the node
// at double size.
void TransitionZoom::transit(Node* node, Action* done) {
    node->setScale(from);
    node->runAction(Sequence::create(engine::ScaleTo::create(duration, to), done));
}

TransitionCallFunc* TransitionCallFunc::create(Ref* target, Selector selector) {
    auto* part = released(new TransitionCallFunc);
    part->target = target;
    part->selector = selector;
    return part;
}

void TransitionCallFunc::transit(Node*, Action* done) {
    (target.get()->*selector)(done);
}

}  // namespace Quorvane

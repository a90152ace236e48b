/*
 * Does the work of actions that act in one call of `update` and ignore its progress. The factories
 * hand out autoreleased objects, and `clone` goes through them again with the same settings. Apart
 * from CallFunc, the updates use `target` unchecked, so it must be set before.
 */
#include "platform/engine/action/InstantActions.h"

#include "platform/engine/node/Node.h"

namespace engine {

namespace {

// Keeps the concrete type, so the factories can fill in fields without a cast.
template <class T>
T* released(T* fresh) {
    fresh->autorelease();
    return fresh;
}

}  // namespace

CallFunc* CallFunc::create(std::function<void()> function) {
    // Passed on as empty. Wrapped in the lambda below it would count as callable, and the check in
    // `update` would let a throwing call through.
    if (!function) return create(std::function<void(Node*)>());
    return create([function = std::move(function)](Node*) { function(); });
}

CallFunc* CallFunc::create(std::function<void(Node*)> function) {
    auto* call = released(new CallFunc);
    call->function = std::move(function);
    return call;
}

Action* CallFunc::clone() const {
    return create(function);
}

void CallFunc::update(float) {
    if (function) function(target);
}

RemoveSelf* RemoveSelf::create(bool cleanup) {
    auto* remove = released(new RemoveSelf);
    remove->cleanup = cleanup;
    return remove;
}

Action* RemoveSelf::clone() const {
    return create(cleanup);
}
void RemoveSelf::update(float) {
    target->removeFromParentAndCleanup(cleanup);
}

Show* Show::create() {
    return released(new Show);
}
Action* Show::clone() const {
    return create();
}
void Show::update(float) {
    target->setVisible(true);
}

Hide* Hide::create() {
    return released(new Hide);
}
Action* Hide::clone() const {
    return create();
}
void Hide::update(float) {
    target->setVisible(false);
}

Place* Place::create(Vec2 position) {
    auto* place = released(new Place);
    place->position = position;
    return place;
}

Action* Place::clone() const {
    return create(position);
}
void Place::update(float) {
    target->setPosition(position);
}

}  // namespace engine

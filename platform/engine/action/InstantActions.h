/*
 * Declares actions that change a node at a single moment: call a function, show, hide, move or
 * detach it. Each is made by its `create` and keeps just the settings that its `update` and
 * `clone` need.
 */
#pragma once

#include "platform/engine/action/Action.h"
#include "platform/engine/base/Geometry.h"

#include <functional>

namespace engine {

class CallFunc : public InstantAction {
public:
    // The parameters of a lambda choose the overload. A bare nullptr fits both and does not
    // compile.
    static CallFunc* create(std::function<void()> function);
    static CallFunc* create(std::function<void(Node*)> function);  // handed the node
    Action* clone() const override;
    void update(float progress) override;

private:
    // Both kinds of function are kept in this form; one without a parameter is wrapped.
    std::function<void(Node*)> function;
};

// Takes the node from its parent.
class RemoveSelf : public InstantAction {
public:
    static RemoveSelf* create(bool cleanup = true);
    Action* clone() const override;
    void update(float progress) override;

private:
    bool cleanup = true;
};

class Show : public InstantAction {
public:
    static Show* create();
    Action* clone() const override;
    void update(float progress) override;
};

class Hide : public InstantAction {
public:
    static Hide* create();
    Action* clone() const override;
    void update(float progress) override;
};

class Place : public InstantAction {
public:
    static Place* create(Vec2 position);
    Action* clone() const override;
    void update(float progress) override;

private:
    Vec2 position;
};

}  // namespace engine

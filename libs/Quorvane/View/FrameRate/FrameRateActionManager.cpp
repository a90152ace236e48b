/*
 * Works out, frame by frame, the fastest rate that the running actions ask for. While switched on,
 * Private::update clears one registered rate, goes through the actions of the targets that aren't
 * paused and lets the handler chosen for an action's class raise it. Containers pass their inner
 * actions back through updateFrameRateForAction, so nested ones are reached too. FrameRateManager
 * reads the result from its registry and limits it there.
 */
#include "libs/Quorvane/View/FrameRate/FrameRateActionManager.h"

#include "libs/Quorvane/View/FrameRate/FrameRateManager.h"
#include "platform/engine/action/Eases.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/layout/TimelineActions.h"
#include "platform/engine/node/Node.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/Scheduler.h"

#include <algorithm>
#include <cmath>

namespace Quorvane {

using engine::Action;
using engine::Node;

// The state behind the manager, and the object that the scheduler calls. It registers its rate
// when built; the rate's own destructor takes it out of the registry.
class FrameRateActionManager::Private {
public:
    explicit Private(FrameRateActionManager* manager) : manager(manager) {
        FrameRateManager::getInstance()->add(&needed);
    }

    // Each frame while the inspection is on.
    void update(float) {
        // Starting from invalid lets the rate of an ended action drop out, since the handlers here
        // only raise it.
        needed.setInvalid();
        manager->forEachTarget([this](Node* target, bool paused, const std::vector<Action*>& actions) {
            if (paused) return;
            for (Action* action : actions) manager->updateFrameRateForAction(needed, action, target);
        });
    }

    // The first one that takes the action, or null; remembered for its class.
    const ActionHandler* handlerFor(const Action* action) {
        // The key is the action's dynamic class, so the search with its casts runs once per class.
        // A null result is kept too: an action that no handler takes costs just a lookup from then
        // on.
        const auto [found, isNew] = chosen.try_emplace(typeid(*action), nullptr);
        if (isNew) {
            auto takes = [action](const auto& handler) { return handler->canHandleAction(action); };
            auto first = std::find_if(handlers.begin(), handlers.end(), takes);
            if (first != handlers.end()) found->second = first->get();
        }
        return found->second;
    }

    // The order decides: a handler for a base class also takes the derived ones, so one added
    // later for a derived class isn't reached.
    std::vector<std::unique_ptr<ActionHandler>> handlers;
    std::unordered_map<std::type_index, const ActionHandler*> chosen;

    struct DelayTimeHandler;
    template <class Container>
    struct ContainerHandler;
    using RepeatForeverHandler = ContainerHandler<engine::RepeatForever>;
    using SequenceHandler = ContainerHandler<engine::Sequence>;
    using SpawnHandler = ContainerHandler<engine::Spawn>;
    using ActionEaseHandler = ContainerHandler<engine::EasedAction>;
    struct MoveByHandler;
    struct ScaleToHandler;
    struct FadeToHandler;
    struct RotateToHandler;

private:
    FrameRateActionManager* manager;
    FrameRate needed;
};

// ---- What each kind needs ----

struct FrameRateActionManager::Private::DelayTimeHandler : ActionHandlerTemplate<engine::DelayTime> {
    void updateFrameRateForAction(FrameRate& rate, engine::DelayTime* action, Node*,
                                  FrameRateActionManager*) const override {
        // The time left becomes one frame's duration, so that the next frame is due when the delay
        // ends: 2 s with 1.5 s gone ask for 0.5 s, or 2 frames per second. With no time left the
        // new rate is invalid and changes nothing.
        rate.increaseTo(FrameRate::withFrameDuration(action->getDuration() - action->getElapsed()));
    }
};

// The members that run now.
template <class Container>
struct FrameRateActionManager::Private::ContainerHandler : ActionHandlerTemplate<Container> {
    void updateFrameRateForAction(FrameRate& rate, Container* action, Node* target,
                                  FrameRateActionManager* manager) const override {
        for (Action* inner : action->innerActions()) manager->updateFrameRateForAction(rate, inner, target);
    }
};

struct FrameRateActionManager::Private::MoveByHandler : ActionHandlerTemplate<engine::MoveBy> {
    void updateFrameRateForAction(FrameRate& rate, engine::MoveBy* action, Node*,
                                  FrameRateActionManager*) const override {
        const engine::Vec2 change = action->getChange();
        rate.increaseTo(FrameRate::bestForMovement(change.x, change.y, action->getDuration()));
    }
};

struct FrameRateActionManager::Private::ScaleToHandler : ActionHandlerTemplate<engine::ScaleTo> {
    void updateFrameRateForAction(FrameRate& rate, engine::ScaleTo* action, Node* target,
                                  FrameRateActionManager*) const override {
        const engine::Vec2 change = action->getChange();
        const engine::Size size = target->getContentSize();
        // Half the growth is the way of an edge when the node grows about its middle: a width of
        // 200 and a change of 0.5 give 50 points.
        rate.increaseTo(FrameRate::bestForMovement(change.x * size.width / 2, change.y * size.height / 2,
                                                   action->getDuration()));
    }
};

struct FrameRateActionManager::Private::FadeToHandler : ActionHandlerTemplate<engine::FadeTo> {
    void updateFrameRateForAction(FrameRate& rate, engine::FadeTo* action, Node*,
                                  FrameRateActionManager*) const override {
        const int change = action->getEndOpacity() - action->getStartOpacity();
        // One frame per second for ten steps of opacity, up or down: 255 steps ask for 25.5, and
        // no change asks for nothing.
        rate.increaseTo(FrameRate::withFramesPerSecond(static_cast<float>(std::abs(change)) / 10));
    }
};

struct FrameRateActionManager::Private::RotateToHandler : ActionHandlerTemplate<engine::LayoutRotateTo> {
    void updateFrameRateForAction(FrameRate& rate, engine::LayoutRotateTo* action, Node* target,
                                  FrameRateActionManager*) const override {
        const engine::Size size = target->getContentSize();
        const float half = std::max(size.width, size.height) * 0.5f * 3.14f;
        // A longer side of 100 makes half 157, and 90 degrees then give 39.25 points. Parts of a
        // degree are cut off, so a turn of less than one asks for nothing.
        const float way = std::trunc(action->getRotation()) / 360 * half;
        rate.increaseTo(FrameRate::bestForMovement(way, way, action->getDuration()));
    }
};

// ---- The manager ----

FrameRateActionManager::FrameRateActionManager() : state(std::make_unique<Private>(this)) {
    addActionHandler(std::make_unique<Private::DelayTimeHandler>());
    addActionHandler(std::make_unique<Private::RepeatForeverHandler>());
    addActionHandler(std::make_unique<Private::SequenceHandler>());
    addActionHandler(std::make_unique<Private::SpawnHandler>());
    addActionHandler(std::make_unique<Private::ActionEaseHandler>());
    addActionHandler(std::make_unique<Private::MoveByHandler>());
    addActionHandler(std::make_unique<Private::ScaleToHandler>());
    addActionHandler(std::make_unique<Private::FadeToHandler>());
    addActionHandler(std::make_unique<Private::RotateToHandler>());
}

FrameRateActionManager::~FrameRateActionManager() {
    // The scheduler was given a bare pointer to state, which has to be withdrawn before state
    // goes.
    enableFrameRateAdjustments(false);
}

void FrameRateActionManager::addActionHandler(std::unique_ptr<ActionHandler> handler) {
    state->handlers.push_back(std::move(handler));
    // A class remembered as null may be one that the new handler takes, so the choices are made
    // anew.
    state->chosen.clear();
}

void FrameRateActionManager::updateFrameRateForAction(FrameRate& rate, Action* action, Node* target) {
    // A null action has to be caught here, as typeid on a dereferenced null pointer throws.
    const ActionHandler* handler = action ? state->handlerFor(action) : nullptr;
    if (handler) handler->updateFrameRateForAction(rate, action, target, this);
}

void FrameRateActionManager::enableFrameRateAdjustments(bool on) {
    engine::Scheduler* scheduler = engine::Director::getInstance()->getScheduler();
    if (on)
        scheduler->scheduleUpdate(state.get(), 0, false);
    else
        scheduler->unscheduleUpdate(state.get());
}

}  // namespace Quorvane

// Actions, timers and updates of a node, and when they wait.
#include "platform/engine/node/NodeTimers.h"

#include "platform/engine/action/Action.h"
#include "platform/engine/action/ActionManager.h"
#include "platform/engine/base/Log.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/runtime/Director.h"

namespace engine {

Scheduler* Node::getScheduler() const {
    return Director::getInstance()->getScheduler();
}
EventDispatcher* Node::getEventDispatcher() const {
    return Director::getInstance()->getEventDispatcher();
}
ActionManager* Node::getActionManager() const {
    return Director::getInstance()->getActionManager();
}

void Node::pause() {
    // Set besides suspending, because isPaused() reads it: actions and timers added later start
    // paused too.
    pausedByCaller = true;
    suspend();
}

void Node::resume() {
    bool wasPaused = std::exchange(pausedByCaller, false);
    // Outside the scene everything goes on waiting, except on a node that never enters one and only serves as
    // a target of the scheduler: that one follows its own pause and resume.
    if (running) {
        // Also runs when nothing was paused.
        wake();
    } else if (wasPaused && !knownToScene) {
        // Timers scheduled outside the scene start out waiting, since isPaused() is true there. On
        // a node that has never entered, pause() followed by resume() sets them going, whereas
        // resume() alone changes nothing. Actions aren't woken on this path.
        getScheduler()->resumeTarget(this);
    }
}

void Node::suspend() {
    // Without an entry in the action manager there is nothing to pause, which spares the call for
    // nodes that run no actions.
    if (runningActions) getActionManager()->pauseTarget(this);
    getScheduler()->pauseTarget(this);
    getEventDispatcher()->nodeSuspended(this);
}

void Node::wake() {
    if (runningActions) getActionManager()->resumeTarget(this);
    getScheduler()->resumeTarget(this);
}

Action* Node::runAction(Action* action) {
    if (action) {
        // An action given to a node outside the running scene is added paused, and wake() starts
        // it when the node enters. That also covers actions run in an onEnter() override before it
        // calls the base.
        getActionManager()->addAction(action, this, isPaused());
    } else {
        logAssertion("The node \"%s\" was to run no action", name.c_str());
    }
    return action;
}

void Node::stopAction(Action* action) {
    // Only the action is handed over; whether it belongs to this node isn't checked here.
    getActionManager()->removeAction(action);
}
void Node::stopActionByTag(int wanted) {
    getActionManager()->removeActionByTag(wanted, this);
}
void Node::stopAllActions() {
    if (runningActions) getActionManager()->removeAllActionsFromTarget(this);
}
Action* Node::getActionByTag(int wanted) const {
    return getActionManager()->getActionByTag(wanted, this);
}
int Node::getNumberOfRunningActions() const {
    return getActionManager()->getNumberOfRunningActions(this);
}

void Node::scheduleUpdateWithPriority(int priority) {
    getScheduler()->scheduleUpdate(this, priority, isPaused());
}
void Node::unscheduleUpdate() {
    getScheduler()->unscheduleUpdate(this);
}

void Node::schedule(std::function<void(float)> callback, const std::string& key) {
    schedule(std::move(callback), 0, Scheduler::forever, 0, key);
}
void Node::schedule(std::function<void(float)> callback, float interval, const std::string& key) {
    schedule(std::move(callback), interval, Scheduler::forever, 0, key);
}
void Node::schedule(std::function<void(float)> callback, float interval, unsigned repeat, float delay,
                    const std::string& key) {
    // The other overloads with a key end here. The pause state is read once, at scheduling; after
    // that suspend() and wake() change it.
    getScheduler()->schedule(this, key, std::move(callback), interval, repeat, delay, isPaused());
}
void Node::scheduleOnce(std::function<void(float)> callback, float delay, const std::string& key) {
    // Interval 0 and repeat 0 ask for a single call after the delay.
    schedule(std::move(callback), 0, 0, delay, key);
}
void Node::unschedule(const std::string& key) {
    getScheduler()->unschedule(this, key);
}
bool Node::isScheduled(const std::string& key) const {
    return getScheduler()->isScheduled(this, key);
}
void Node::unscheduleAllCallbacks() {
    // cleanup() relies on this one call for all timers of the node.
    getScheduler()->unscheduleAll(this);
}

}  // namespace engine

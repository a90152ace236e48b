#include "platform/engine/action/ActionManager.h"

#include "platform/engine/action/Action.h"
#include "platform/engine/base/RefPtr.h"
#include "platform/engine/base/Thread.h"
#include "platform/engine/node/Node.h"
#include "platform/engine/runtime/Director.h"

#include <algorithm>
#include <cassert>
#include <memory>

namespace engine {

// One node's actions, in order of start.
class TargetActions {
public:
    struct Entry {
        RefPtr<Action> action;      // null once it has ended while the node is being stepped
        unsigned long addedIn = 0;  // the pass during which it was added, 0 outside one
        bool started = false;
    };

    Node* node = nullptr;  // null: no actions are left, or the node has died
    bool paused = false;
    unsigned long wokenIn = 0;  // the pass during which the node was resumed last
    std::vector<Entry> entries;
};

struct ActionManager::SharedList {
    std::vector<std::unique_ptr<TargetActions>> targets;  // in the order of their first action
    bool hasEmptyTargets = false;

    // The pass under way, if any, and what is being stepped in it.
    bool inPass = false;
    unsigned long pass = 0;
    TargetActions* steppedTarget = nullptr;
    std::size_t steppedIndex = 0;
    RefPtr<Action> stoppedFromInside;

    // The entries of the node being stepped keep their places until its turn is over.
    void removeEntry(TargetActions* target, std::size_t index) {
        TargetActions::Entry& entry = target->entries[index];
        RefPtr<Action> action = std::move(entry.action);
        bool started = entry.started;
        --action->listings;
        if (target != steppedTarget) {
            target->entries.erase(target->entries.begin() + static_cast<std::ptrdiff_t>(index));
            closeIfEmpty(target);
        } else if (index == steppedIndex) {
            // It is just running: its stop() follows when it returns.
            action->halt();
            stoppedFromInside = std::move(action);
            return;
        }
        if (started) action->stop();
    }

    void closeIfEmpty(TargetActions* target) {
        if (!target->node || !target->entries.empty()) return;
        target->node->runningActions = nullptr;
        target->node = nullptr;
        hasEmptyTargets = true;
    }

    void removeAll(TargetActions* target) {
        if (target == steppedTarget) {
            for (std::size_t i = 0, count = target->entries.size(); i < count; ++i) {
                if (target->entries[i].action) removeEntry(target, i);
            }
            return;
        }
        std::vector<TargetActions::Entry> stopped;
        stopped.swap(target->entries);
        closeIfEmpty(target);
        for (TargetActions::Entry& entry : stopped) --entry.action->listings;
        for (TargetActions::Entry& entry : stopped) {
            if (entry.started) entry.action->stop();
        }
    }

    void step(TargetActions* target, float seconds) {
        if (!target->node || target->paused) return;
        RefPtr<Node> node(target->node);  // a callback may drop the last reference to it
        steppedTarget = target;
        for (steppedIndex = 0; steppedIndex < target->entries.size() && !target->paused; ++steppedIndex) {
            TargetActions::Entry& entry = target->entries[steppedIndex];
            if (!entry.action) continue;
            if (entry.addedIn == pass) break;  // the others are newer still
            bool isFirst = !std::exchange(entry.started, true);
            Action* action = entry.action;
            if (isFirst) {
                // A node that entered the scene during this pass begins with the next, as its timers do.
                if (target->wokenIn == pass) {
                    entry.started = false;
                    continue;
                }
                action->startWithTarget(node);
            }
            action->step(isFirst ? 0 : seconds);
            if (RefPtr<Action> stopped = std::move(stoppedFromInside)) {
                stopped->stop();
            } else if (action->isDone()) {
                // The list may have moved meanwhile.
                RefPtr<Action> ended = std::move(target->entries[steppedIndex].action);
                --ended->listings;
                ended->stop();
            }
        }
        steppedTarget = nullptr;
        auto isOver = [](const TargetActions::Entry& entry) { return !entry.action; };
        target->entries.erase(std::remove_if(target->entries.begin(), target->entries.end(), isOver),
                              target->entries.end());
        closeIfEmpty(target);
    }

    void dropEmptyTargets() {
        if (!hasEmptyTargets) return;
        auto isEmpty = [](const std::unique_ptr<TargetActions>& target) { return !target->node; };
        targets.erase(std::remove_if(targets.begin(), targets.end(), isEmpty), targets.end());
        hasEmptyTargets = false;
    }
};

ActionManager::SharedList& ActionManager::shared() {
    // Never destroyed: nodes in static storage go after main has returned.
    static SharedList& list = *new SharedList;
    return list;
}

void ActionManager::addAction(Action* action, Node* target, bool paused) {
    assert(isMainThread());
    if (!action || !target) return;
    RefPtr<Action> kept(action);
    if (action->listings > 0 && dynamic_cast<TimedAction*>(action)) removeAction(action);

    SharedList& all = shared();
    if (!target->runningActions) {
        all.targets.push_back(std::make_unique<TargetActions>());
        target->runningActions = all.targets.back().get();
        target->runningActions->node = target;
        target->runningActions->paused = paused;
    }
    target->runningActions->entries.push_back({std::move(kept), all.inPass ? all.pass : 0, false});
    ++action->listings;
}

void ActionManager::removeAction(Action* action) {
    if (!action || action->listings == 0) return;
    SharedList& all = shared();
    RefPtr<Action> kept(action);
    auto removeFrom = [&](TargetActions* target) {
        for (std::size_t k = target->entries.size(); k-- > 0;) {
            if (k < target->entries.size() && target->entries[k].action == action) all.removeEntry(target, k);
        }
    };
    // Hundreds of nodes may be moving. One that runs knows its own; one that hasn't begun is among the last.
    if (action->target && action->target->runningActions) removeFrom(action->target->runningActions);
    for (std::size_t i = all.targets.size(); i-- > 0 && action->listings > 0;)
        removeFrom(all.targets[i].get());
}

void ActionManager::removeActionByTag(int tag, Node* target) {
    removeAction(getActionByTag(tag, target));
}

void ActionManager::removeAllActionsFromTarget(Node* target) {
    if (target && target->runningActions) shared().removeAll(target->runningActions);
}

void ActionManager::removeAllActions() {
    SharedList& all = shared();
    for (std::size_t i = 0; i < all.targets.size(); ++i) all.removeAll(all.targets[i].get());
}

void ActionManager::forgetTarget(Node* node) {
    TargetActions* target = node->runningActions;
    std::vector<TargetActions::Entry> orphans;
    orphans.swap(target->entries);
    for (TargetActions::Entry& entry : orphans) {
        --entry.action->listings;
        entry.action->target = nullptr;
    }
    shared().closeIfEmpty(target);
}

Action* ActionManager::getActionByTag(int tag, const Node* target) const {
    if (!target || !target->runningActions) return nullptr;
    for (const TargetActions::Entry& entry : target->runningActions->entries) {
        if (entry.action && entry.action->getTag() == tag) return entry.action;
    }
    return nullptr;
}

int ActionManager::getNumberOfRunningActions(const Node* target) const {
    if (!target || !target->runningActions) return 0;
    const std::vector<TargetActions::Entry>& entries = target->runningActions->entries;
    return static_cast<int>(
        std::count_if(entries.begin(), entries.end(),
                      [](const TargetActions::Entry& entry) { return bool(entry.action); }));
}

void ActionManager::pauseTarget(Node* target) {
    if (target && target->runningActions) target->runningActions->paused = true;
}

void ActionManager::resumeTarget(Node* target) {
    if (!target || !target->runningActions || !target->runningActions->paused) return;
    SharedList& all = shared();
    target->runningActions->paused = false;
    if (all.inPass) target->runningActions->wokenIn = all.pass;
}

void ActionManager::update(float seconds) {
    assert(isMainThread());
    SharedList& all = shared();
    if (all.inPass || Director::getInstance()->getActionManager() != this) return;
    RefPtr<ActionManager> kept(this);  // an action may install another one
    all.inPass = true;
    ++all.pass;
    for (std::size_t i = 0, count = all.targets.size(); i < count; ++i)
        all.step(all.targets[i].get(), seconds);
    all.inPass = false;
    all.dropEmptyTargets();
}

void ActionManager::forEachTarget(
    const std::function<void(Node*, bool paused, const std::vector<Action*>&)>& visitor) const {
    for (const std::unique_ptr<TargetActions>& target : shared().targets) {
        std::vector<Action*> actions;
        for (const TargetActions::Entry& entry : target->entries) {
            if (entry.action) actions.push_back(entry.action);
        }
        if (!actions.empty()) visitor(target->node, target->paused, actions);
    }
}

}  // namespace engine

#pragma once

#include "platform/engine/base/Ref.h"

#include <functional>
#include <vector>

namespace engine {

class Action;
class Node;

// Steps all running actions. Every manager works on one shared list, stepped once a frame, so another manager
// can be installed from inside a running action. Nodes are not kept alive by their actions.
class ActionManager : public Ref {
public:
    virtual void addAction(Action* action, Node* target, bool paused);
    virtual void removeAction(Action* action);
    virtual void removeActionByTag(int tag, Node* target);
    virtual void removeAllActionsFromTarget(Node* target);
    virtual void removeAllActions();
    Action* getActionByTag(int tag, const Node* target) const;
    int getNumberOfRunningActions(const Node* target) const;
    virtual void pauseTarget(Node* target);
    virtual void resumeTarget(Node* target);

    virtual void update(float seconds);

    // All targets with their paused flag and their actions, in order of start.
    void forEachTarget(const std::function<void(Node*, bool paused, const std::vector<Action*>&)>& visitor) const;
};

}  // namespace engine

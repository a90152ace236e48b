#pragma once

#include "platform/engine/base/Ref.h"

#include <functional>
#include <vector>

namespace engine {

class Action;
class Node;

// Steps all running actions. Every manager works on one shared list, and only the director's steps it, so
// another one can be installed from inside a running action. Nodes are not kept alive by their actions.
class ActionManager : public Ref {
public:
    // An action that is in the list already starts over; an instant one then runs once more.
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
    void forEachTarget(
        const std::function<void(Node*, bool paused, const std::vector<Action*>&)>& visitor) const;

private:
    friend class Node;
    friend class TargetActions;
    struct SharedList;

    static SharedList& shared();
    static void forgetTarget(Node* target);  // from its destructor
};

}  // namespace engine

#pragma once

#include "platform/engine/base/Ref.h"

#include <vector>

namespace engine {

class Node;

// Something that changes a node over time. A node's actions run side by side, in order of start, stepped once
// a frame after the posted functions and before timers and updates. The start values are taken when it
// begins, which is in its first step. That one counts no time, so a slow frame that built a screen uses up
// nothing.
class Action : public Ref {
public:
    static constexpr int invalidTag = -1;

    // A copy that has not run.
    virtual Action* clone() const = 0;
    virtual bool isDone() const = 0;
    virtual void startWithTarget(Node* node);
    // After its end, and when it is stopped before; never called when the node has died.
    virtual void stop();
    // Adds time.
    virtual void step(float seconds) = 0;
    // Once done: the time it had no use for, which a container passes on to the next member. Below 0 by a
    // hair when the end counted as reached that much early.
    virtual float getSpareTime() const { return 0; }
    // Sets the state at the given share of the duration: 0 to 1, beyond it under some eases.
    virtual void update(float progress) = 0;
    virtual float getDuration() const { return 0; }
    // Members of a container; for a sequence the one running now, or none.
    virtual std::vector<Action*> innerActions() const { return {}; }

    Node* getTarget() const { return target; }  // null while it does not run
    void setTag(int value) { tag = value; }
    int getTag() const { return tag; }

protected:
    // For containers: starts a member, unless a callback of this step has stopped everything. Then only
    // members of length 0 directly behind still run: a fade removes its layer, then reports.
    bool begin(Action* member) const;
    bool isHalted() const { return halted; }

    Node* target = nullptr;

private:
    friend class ActionManager;
    void halt();

    int listings = 0;  // how often it is in the manager's list
    bool halted = false;
    int tag = invalidTag;
};

class InstantAction : public Action {
public:
    bool isDone() const override { return done; }
    void startWithTarget(Node* node) override;
    void step(float seconds) override;
    float getSpareTime() const override { return spareTime; }
    void update(float progress) override = 0;  // does it

private:
    bool done = false;
    float spareTime = 0;
};

class TimedAction : public Action {
public:
    // So much short counts as reached, as for timers: both of one length end in the same frame.
    static constexpr float tolerance = 0.0001f;

    bool isDone() const override;
    void startWithTarget(Node* node) override;
    void step(float seconds) override;
    float getSpareTime() const override { return elapsed - duration; }
    float getDuration() const override { return duration; }
    float getElapsed() const { return elapsed; }

protected:
    bool initWithDuration(float seconds);

    float duration = 0, elapsed = 0;
};

}  // namespace engine

#pragma once

#include "platform/engine/base/Ref.h"

#include <vector>

namespace engine {

class Node;

// Something that changes a node over time. A node's actions run side by side, in order of start, stepped once a
// frame after the posted functions and before timers and updates. The start values are taken when it begins.
class Action : public Ref {
public:
    static constexpr int invalidTag = -1;

    virtual Action* clone() const = 0;
    virtual bool isDone() const = 0;
    virtual void startWithTarget(Node* node);
    virtual void stop();
    // Adds time; containers pass what is left over on to their next member.
    virtual void step(float seconds) = 0;
    // Sets the state at the given share of the duration: 0 to 1, beyond it under some eases.
    virtual void update(float progress) = 0;
    virtual float getDuration() const { return 0; }
    // Members of a container; for a sequence the one running now, or none.
    virtual std::vector<Action*> innerActions() const { return {}; }

    Node* getTarget() const { return target; }
    void setTag(int value) { tag = value; }
    int getTag() const { return tag; }

protected:
    Node* target = nullptr;

private:
    int tag = invalidTag;
};

class InstantAction : public Action {
public:
    bool isDone() const override { return done; }
    void startWithTarget(Node* node) override;
    void step(float seconds) override;
    void update(float progress) override = 0;  // does it

private:
    bool done = false;
};

class TimedAction : public Action {
public:
    bool isDone() const override;
    void startWithTarget(Node* node) override;
    void step(float seconds) override;
    float getDuration() const override { return duration; }
    float getElapsed() const { return elapsed; }

protected:
    bool initWithDuration(float seconds);

    float duration = 0, elapsed = 0;
    bool firstStep = true;
};

}  // namespace engine

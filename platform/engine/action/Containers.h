// Actions made of others. Under an ease they are driven by `update` with the bent time of the whole,
// otherwise by `step` with real time.
#pragma once

#include "platform/engine/action/Action.h"
#include "platform/engine/base/RefPtr.h"
#include "platform/engine/base/Vector.h"

namespace engine {

// Does all it has time for in one step, in order; spare time passes on to the next member.
class Sequence : public TimedAction {
public:
    static Sequence* create(const Vector<Action*>& actions);
    template <class... Actions>
    static Sequence* create(Action* first, Actions... others) {
        return create(Vector<Action*>{first, static_cast<Action*>(others)...});
    }
    Action* clone() const override;
    bool isDone() const override { return current == members.size(); }
    void startWithTarget(Node* node) override;
    void stop() override;
    void step(float seconds) override;
    void update(float progress) override;
    float getSpareTime() const override { return spareTime; }
    std::vector<Action*> innerActions() const override;

private:
    void finishMember();

    Vector<Action*> members;
    std::size_t current = 0;
    std::size_t lastTimed = 0;  // the last member with a length
    bool memberRuns = false;
    float memberStart = 0, spareTime = 0;
};

// Starts its members in list order and ends with the longest.
class Spawn : public TimedAction {
public:
    static Spawn* create(const Vector<Action*>& actions);
    template <class... Actions>
    static Spawn* create(Action* first, Actions... others) {
        return create(Vector<Action*>{first, static_cast<Action*>(others)...});
    }
    Action* clone() const override;
    bool isDone() const override { return finished == members.size(); }
    void startWithTarget(Node* node) override;
    void stop() override;
    void step(float seconds) override;
    void update(float progress) override;
    float getSpareTime() const override { return spareTime; }
    std::vector<Action*> innerActions() const override;

private:
    enum class State : char { waiting, running, over };

    Vector<Action*> members;
    std::vector<State> states;
    std::size_t finished = 0;
    float spareTime = 0;
};

// Catches up on a long frame: 30 rounds of 0.01 s take 0.3 s.
class Repeat : public TimedAction {
public:
    static Repeat* create(Action* action, unsigned times);
    Action* clone() const override;
    bool isDone() const override { return finished == times; }
    void startWithTarget(Node* node) override;
    void stop() override;
    void step(float seconds) override;
    void update(float progress) override;
    float getSpareTime() const override { return spareTime; }
    std::vector<Action*> innerActions() const override;

private:
    RefPtr<Action> inner;
    unsigned times = 0, finished = 0;
    bool innerRuns = false;
    float spareTime = 0;
};

// Begins a new round at most once a step. Its duration is infinite.
class RepeatForever : public TimedAction {
public:
    static RepeatForever* create(Action* action);
    Action* clone() const override;
    bool isDone() const override { return false; }
    void startWithTarget(Node* node) override;
    void stop() override;
    void step(float seconds) override;
    void update(float progress) override {}
    std::vector<Action*> innerActions() const override;

private:
    RefPtr<Action> inner;
    bool innerRuns = false;
    float carried = 0;  // time that belongs to the coming round
};

}  // namespace engine

#pragma once

#include <deque>
#include <memory>
#include <utility>

// A small state machine: one state at a time, made by a factory from a number, and a queue of those to come.
namespace SimpleState {

template <class Owner>
class StateBase {
public:
    StateBase(Owner owner, int stateId, bool holdsQueue)
        : stateId(stateId), holdsQueue(holdsQueue), owner(owner) {}
    virtual ~StateBase() = default;
    virtual void begin() {}
    virtual void update(float seconds) {}
    virtual void end() {}

    const int stateId;
    const bool holdsQueue;  // false: the next queued state follows in the same frame

protected:
    Owner owner;
};

template <class Owner>
class IStateFactory {
public:
    virtual ~IStateFactory() = default;
    virtual std::unique_ptr<StateBase<Owner>> create(Owner owner, int stateId) = 0;  // null: no such state
};

template <class Owner>
class StateManager {
public:
    using State = StateBase<Owner>;

    StateManager(Owner owner, std::unique_ptr<IStateFactory<Owner>> factory)
        : owner(owner), factory(std::move(factory)) {}

    State* getCurrentState() const { return currentState.get(); }

    // Queues a state. The first one begins at once.
    void setNextState(int stateId) {
        if (currentState) {
            nextStates.push_back(stateId);
        } else {
            enter(stateId);
        }
    }
    // Once a frame, before update.
    void changeToNextState() {
        while (!nextStates.empty()) {
            enterNext();
            if (currentState && currentState->holdsQueue) return;
        }
    }
    // At once, through all that are queued.
    void changeState(int stateId) {
        while (!nextStates.empty()) enterNext();
        enter(stateId);
    }
    void update(float seconds) {
        const auto running = currentState;
        if (running) running->update(seconds);
    }

private:
    void enterNext() {
        const int stateId = nextStates.front();
        nextStates.pop_front();
        enter(stateId);
    }
    // A state may call for another while it begins or updates. It lives until that call of its own returns.
    void enter(int stateId) {
        if (const auto ending = currentState) ending->end();
        const std::shared_ptr<State> beginning = factory->create(owner, stateId);
        currentState = beginning;
        if (beginning) beginning->begin();
    }

    Owner owner;
    std::shared_ptr<State> currentState;
    std::deque<int> nextStates;
    std::unique_ptr<IStateFactory<Owner>> factory;
};

}  // namespace SimpleState

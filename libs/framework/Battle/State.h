#pragma once

#include <array>
#include <cstddef>
#include <string>
#include <vector>

namespace Drelm::Framework::Battle {

class Message;
class State;

// Base of everything that listens to states. It leaves them all when it is destroyed.
class IStateDelegate {
public:
    void leaveStates();

protected:
    IStateDelegate() = default;
    ~IStateDelegate() { leaveStates(); }
    IStateDelegate(const IStateDelegate&) = delete;
    IStateDelegate& operator=(const IStateDelegate&) = delete;

private:
    friend class State;
    std::vector<State*> states;
};

// One state of a battle: it calls the functions that objects have registered for each of its phases, in the
// order of their registration. Functions registered while a phase's functions are being called come in from
// the next time on; those of an object that leaves or dies meanwhile aren't called any more.
class State {
public:
    enum PhaseType {
        PhaseBegin = 0,
        PhaseUpdate = 1,           // functions may take the frame's time in seconds
        PhaseMessage = 2,          // functions may take the message
        PhaseMessageConsumed = 3,  // likewise; every PhaseMessage function has heard it
        PhaseEnd = 4,
        PhaseExit = 5,
    };

    State() = default;
    virtual ~State();
    State(const State&) = delete;
    State& operator=(const State&) = delete;

    virtual void OnBegin();
    virtual void OnUpdate(float deltaTime);
    virtual void OnMessage(Message* message);          // the phase stays
    virtual void OnMessageConsumed(Message* message);  // likewise
    virtual void OnEnd();
    virtual void OnExit();

    // state->SetDelegator(State::PhaseBegin, this, &Layer::onBegin). The F form takes functions of the Update
    // phase, the M form those of the two Message phases.
    template <class T>
    void SetDelegator(PhaseType phase, IStateDelegate* delegate, void (T::*function)()) {
        add(phase, Entry(delegate, static_cast<Plain>(function)));
    }
    template <class T>
    void SetDelegatorF(PhaseType phase, IStateDelegate* delegate, void (T::*function)(float)) {
        add(phase, Entry(delegate, static_cast<WithTime>(function)));
    }
    template <class T>
    void SetDelegatorM(PhaseType phase, IStateDelegate* delegate, void (T::*function)(Message*)) {
        add(phase, Entry(delegate, static_cast<WithMessage>(function)));
    }
    // All functions of that object.
    void removeDelegate(IStateDelegate* delegate);

    int getPhase() const { return phase; }
    void setPhase(PhaseType newPhase) { phase = newPhase; }
    const std::string& getName() const { return name; }

protected:
    void CallDelegators(PhaseType phase);
    void CallDelegatorsF(PhaseType phase, float deltaTime);
    void CallDelegatorsM(PhaseType phase, Message* message);

    std::string name;

private:
    using Plain = void (IStateDelegate::*)();
    using WithTime = void (IStateDelegate::*)(float);
    using WithMessage = void (IStateDelegate::*)(Message*);
    enum class Takes { nothing, time, message };

    struct Entry {
        Entry(IStateDelegate* delegate, Plain function)
            : delegate(delegate), takes(Takes::nothing), plain(function) {}
        Entry(IStateDelegate* delegate, WithTime function)
            : delegate(delegate), takes(Takes::time), withTime(function) {}
        Entry(IStateDelegate* delegate, WithMessage function)
            : delegate(delegate), takes(Takes::message), withMessage(function) {}
        IStateDelegate* delegate;  // null: removed while the list was being called
        Takes takes;
        union {
            Plain plain;
            WithTime withTime;
            WithMessage withMessage;
        };
    };
    struct List {
        std::vector<Entry> entries;
        int passes = 0;  // calls of the list that go on; one may start another
        bool hasGaps = false;
    };

    void add(PhaseType phase, const Entry& entry);
    template <class Call>
    void callAll(PhaseType phase, Call call);

    int phase = PhaseBegin;
    std::array<List, 6> delegators;
};

}  // namespace Drelm::Framework::Battle

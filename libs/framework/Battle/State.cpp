/*
 * Calls the functions that objects have registered for the phases of a battle state. Each phase
 * has its own list of entries, and each delegate keeps a list of the states it is in, so that
 * whichever side dies first can take itself out of the other. Functions may register or leave
 * while their list is being called: callAll counts the passes under way, and removal only marks
 * entries until the last pass has ended.
 */
#include "libs/framework/Battle/State.h"

#include "platform/engine/base/Log.h"

#include <algorithm>

namespace Drelm::Framework::Battle {
namespace {

template <class T>
void eraseAll(std::vector<T>& list, T value) {
    list.erase(std::remove(list.begin(), list.end(), value), list.end());
}

}  // namespace

// removeDelegate takes the state out of this very list, so each round shortens it until none is
// left. A loop with iterators would lose its place.
void IStateDelegate::leaveStates() {
    while (!states.empty()) states.back()->removeDelegate(this);
}

// Without this, a delegate that outlives the state would call removeDelegate on a dead object. A
// delegate with several entries is met several times; after the first there is nothing left to
// erase.
State::~State() {
    for (List& list : delegators) {
        for (Entry& entry : list.entries) {
            if (entry.delegate) eraseAll(entry.delegate->states, this);
        }
    }
}

void State::OnBegin() {
    // Set before the calls, so that the functions already see the new phase in getPhase.
    phase = PhaseBegin;
    CallDelegators(PhaseBegin);
}

void State::OnUpdate(float deltaTime) {
    phase = PhaseUpdate;
    CallDelegatorsF(PhaseUpdate, deltaTime);
}

void State::OnMessage(Message* message) {
    CallDelegatorsM(PhaseMessage, message);
}

void State::OnMessageConsumed(Message* message) {
    CallDelegatorsM(PhaseMessageConsumed, message);
}

void State::OnEnd() {
    phase = PhaseEnd;
    CallDelegators(PhaseEnd);
}

void State::OnExit() {
    phase = PhaseExit;
    CallDelegators(PhaseExit);
}

void State::add(PhaseType phase, const Entry& entry) {
    constexpr Takes expected[] = {Takes::nothing, Takes::time,    Takes::message,
                                  Takes::message, Takes::nothing, Takes::nothing};
    // The range is tested first because it guards the index into the table. A plain function fits
    // each phase, one with a time only PhaseUpdate, one with a message only the two message
    // phases.
    const bool fits = phase >= PhaseBegin && phase <= PhaseExit &&
                      (entry.takes == Takes::nothing || entry.takes == expected[phase]);
    if (!fits) {
        engine::logAssertion("State %s: phase %d doesn't call such functions", name.c_str(), phase);
        return;
    }
    delegators[phase].entries.push_back(entry);
    std::vector<State*>& states = entry.delegate->states;
    // The state is listed once per delegate, however many functions the delegate registers.
    if (std::find(states.begin(), states.end(), this) == states.end()) states.push_back(this);
}

void State::removeDelegate(IStateDelegate* delegate) {
    for (List& list : delegators) {
        auto isTheirs = [delegate](const Entry& entry) { return entry.delegate == delegate; };
        if (list.passes == 0) {
            list.entries.erase(std::remove_if(list.entries.begin(), list.entries.end(), isTheirs),
                               list.entries.end());
            continue;
        }
        // The list is being called, so erasing would shift entries under the index in callAll and
        // leave its end beyond the list. The entries are emptied instead, and callAll clears them
        // away later.
        for (Entry& entry : list.entries) {
            if (!isTheirs(entry)) continue;
            entry.delegate = nullptr;
            list.hasGaps = true;
        }
    }
    eraseAll(delegate->states, this);
}

template <class Call>
void State::callAll(PhaseType phase, Call call) {
    List& list = delegators[phase];
    ++list.passes;
    // The end is fixed before the first call: if the first of three functions registers a fourth,
    // the loop still stops after three. The state must outlive the pass, since the list is used
    // again after the calls.
    for (std::size_t i = 0, end = list.entries.size(); i < end; ++i) {
        Entry entry = list.entries[i];  // the list may grow and move meanwhile
        if (entry.delegate) call(entry);
    }
    // Only the outermost pass closes the gaps. A nested one brings the count from 2 to 1 and
    // leaves them, because the outer loop's index still counts on the old places.
    if (--list.passes == 0 && list.hasGaps) {
        auto isGap = [](const Entry& entry) { return !entry.delegate; };
        list.entries.erase(std::remove_if(list.entries.begin(), list.entries.end(), isGap),
                           list.entries.end());
        list.hasGaps = false;
    }
}

void State::CallDelegators(PhaseType phase) {
    callAll(phase, [](const Entry& entry) { (entry.delegate->*entry.plain)(); });
}

void State::CallDelegatorsF(PhaseType phase, float deltaTime) {
    callAll(phase, [deltaTime](const Entry& entry) {
        // The tag tells which member of the union was set; plain functions are let into this phase
        // too.
        if (entry.takes == Takes::nothing) return (entry.delegate->*entry.plain)();
        (entry.delegate->*entry.withTime)(deltaTime);
    });
}

void State::CallDelegatorsM(PhaseType phase, Message* message) {
    callAll(phase, [message](const Entry& entry) {
        if (entry.takes == Takes::nothing) return (entry.delegate->*entry.plain)();
        (entry.delegate->*entry.withMessage)(message);
    });
}

}  // namespace Drelm::Framework::Battle

/*
 * Holds a state id and a phase as plain values and answers questions about the pair. The tests for
 * beginning, running and ending need both to match, the others the id alone.
 */
#pragma once

#include "libs/framework/Battle/State.h"

#include <algorithm>

namespace Battle {

// Where the battle stood at one moment: which state, in which of its phases.
class StateSnapshot {
public:
    StateSnapshot() = default;
    StateSnapshot(int stateId, int phase) : stateId(stateId), phase(phase) {}

    int getStateId() const { return stateId; }
    int getPhase() const { return phase; }

    bool isState(int id) const { return stateId == id; }
    bool isBeginning(int id) const { return isState(id) && phase == State::PhaseBegin; }
    bool isRunning(int id) const { return isState(id) && phase == State::PhaseUpdate; }
    bool isEnding(int id) const { return isState(id) && phase == State::PhaseEnd; }
    // The array carries no length of its own, so count must not exceed it; a count of 0 gives
    // false.
    bool isAnyState(const int* ids, int count) const {
        return std::find(ids, ids + count, stateId) != ids + count;
    }
    bool isRunningAnyOf(const int* ids, int count) const {
        return phase == State::PhaseUpdate && isAnyState(ids, count);
    }
    bool operator==(const StateSnapshot& other) const {
        return stateId == other.stateId && phase == other.phase;
    }

private:
    using State = Drelm::Framework::Battle::State;
    // This is StateId::Any, which is never current, so a default snapshot equals no real moment of
    // a battle.
    int stateId = -1;
    int phase = State::PhaseUpdate;
};

}  // namespace Battle

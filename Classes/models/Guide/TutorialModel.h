#pragma once

#include "libs/Quorvane/Model/ModelBase.h"
#include "platform/engine/base/Value.h"

#include <string>
#include <utility>

// The guided steps that the game runs when the player opens a feature for the first time.
// Stand-in: all of them lie behind the player, and none gives materials.
class TutorialModel : public Quorvane::ModelBase {
public:
    enum class Function {
        None,
        Enhance,
        SkillLevel,
        LimitBreak,
        BugUp,
        Awake,
        Accessor,  // weapons
        EquipAccessor,
        BugmaxEffect,
        LockQuest
    };
    enum class State { Locked, Available, Running, Completed };

    static TutorialModel* create();
    static TutorialModel* createFrom(Function function);
    static Function toFunction(const std::string& text);
    static std::string fromFunction(Function function);

    // The one that runs, None without one. A new start of the game ends it.
    static void run(Function function) { runningFunction = function; }
    static Function getRunningFunction() { return runningFunction; }
    static void complete(Function function) {
        if (function == runningFunction) runningFunction = Function::None;
    }
    static State getState(Function function) {
        return function != Function::None && function == runningFunction ? State::Running : State::Completed;
    }
    static bool isUnlocked(Function) { return false; }
    // How many, and of which unit or item, a step hands out.
    static std::pair<int, int> getMaterial(Function, int) { return {0, 0}; }

    // By function, whether it is completed.
    static bool updateStatus(const engine::ValueMap&) { return true; }
    static bool deleteStatus() { return true; }

    Function getFunction() const { return function; }
    void setFunction(Function value) { function = value; }
    State getState() const { return state; }
    void setState(State value) { state = value; }

private:
    static Function runningFunction;

    Function function = Function::None;
    State state = State::Locked;
};

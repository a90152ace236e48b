#pragma once

#include "libs/Quorvane/Model/ModelBase.h"
#include "platform/engine/base/Value.h"

#include <string>
#include <utility>

// The guided steps that the game runs when the player opens a feature for the first time. One that is
// switched off by a constant, "TUTORIAL_OFF_" and its name, never becomes available.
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
    static void complete(Function function);
    static State getState(Function function);
    static bool isUnlocked(Function function);  // available, or once was
    // How many, and of which unit or item, a step hands out.
    static std::pair<int, int> getMaterial(Function function, int step);

    // What the server tells: by function, whether it is completed. Any thread.
    static bool updateStatus(const engine::ValueMap& completed);
    static bool deleteStatus();

    Function getFunction() const { return function; }
    void setFunction(Function value) { function = value; }
    State getState() const { return state; }
    void setState(State value) { state = value; }

private:
    static Function runningFunction;

    Function function = Function::None;
    State state = State::Locked;
};

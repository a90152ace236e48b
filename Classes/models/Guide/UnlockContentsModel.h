#pragma once

#include "libs/Quorvane/Model/ModelBase.h"

#include <string>
#include <vector>

// A feature of the game that clearing a stage opens.
// Stand-in: all are open. What the server tells about them isn't kept.
class UnlockContentsModel : public Quorvane::ModelBase {
public:
    enum class Function {
        None,
        Normal,
        Story,
        Event,
        Lock,
        Loop,
        Raid,
        Ranking,
        Traversal,
        Accessor,
        Enhance,
        Daily,
        Special,
        TotalWar,
        UnitEnhance,
        UnitEnhanceSkill,
        UnitEnhanceLimitbreak,
        UnitAwake,
        UnitExAwake,
        MultiJoin,
        Basic,
        Expert,
        Legend,
        Wizard,
        ChoWiz,
        GokuWiz,
        Disaster,
        ChoDisaster
    };
    enum class State {
        Locked,
        Pending,  // open, but the player hasn't been told yet: screens show it locked until then
        Unlocked
    };

    static UnlockContentsModel* create();
    // Null for a feature that nothing has to open.
    static UnlockContentsModel* createFrom(Function) { return nullptr; }
    static State getState(Function) { return State::Unlocked; }

    static Function toFunction(const std::string& text);
    static std::string fromFunction(Function function);
    static State toState(bool isOpen, bool isPending);

    // What the player has to do for it.
    std::string getUnlockCriteriaText() const { return ""; }

    static bool clearUnlock() { return true; }
    static bool makeUnlock(const std::vector<int>&) { return true; }
    static bool makePendingUnlock(const std::vector<int>&) { return true; }
    bool save() { return true; }

    int getContentId() const { return contentId; }
    void setContentId(int value) { contentId = value; }
    // The stage that opens it.
    int getAreaId() const { return areaId; }
    void setAreaId(int value) { areaId = value; }
    int getStageId() const { return stageId; }
    void setStageId(int value) { stageId = value; }
    Function getReleaseFunction() const { return releaseFunction; }
    void setReleaseFunction(Function value) { releaseFunction = value; }
    State getState() const { return state; }
    void setState(State value) { state = value; }

private:
    int contentId = 0, areaId = 0, stageId = 0;
    Function releaseFunction = Function::None;
    State state = State::Locked;
};

#pragma once

#include "libs/Quorvane/Model/ModelBase.h"

#include <string>
#include <vector>

// A feature of the game that clearing a stage opens. What no row of the master data names is always open.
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
    static UnlockContentsModel* createFrom(Function function);
    static State getState(Function function);

    static Function toFunction(const std::string& text);
    static std::string fromFunction(Function function);
    static State toState(bool isOpen, bool isPending);

    // What the player has to do for it.
    std::string getUnlockCriteriaText() const;

    // What the player has opened, by content ids. Any thread. The last two add to what is there.
    static bool clearUnlock();
    static bool makeUnlock(const std::vector<int>& contentIds);
    static bool makePendingUnlock(const std::vector<int>& contentIds);
    bool save();  // the state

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

#pragma once

#include "Classes/Keeper/Unit/OwnUnits.h"
#include "Classes/Keeper/Unit/UnitEnhanceKeeper.h"
#include "Classes/models/Guide/TutorialModel.h"

// The four lessons on growth. Each lends a unit and what is spent on it; they lie among the player's own
// until `cleanup`. A step costs nothing and stores nothing: the last one, or leaving early, brings what the
// lesson gives.
class TutorialEnhanceKeeper : public UnitEnhanceKeeper {
public:
    using UnitEnhanceKeeper::getEnhanceCost;
    using UnitEnhanceKeeper::getEnhanced;

    void load() override;  // lends the unit
    int getEnhanceCost(int) override { return 0; }
    UnitModel* getEnhanced(const Units& list) override;
    void fakeEnhance();       // a step on the way
    void enhance() override;  // the last one
    void skipTutorial();
    static void cleanup() { removeLentUnits(); }

protected:
    using Function = TutorialModel::Function;
    explicit TutorialEnhanceKeeper(Function lesson) : lesson(lesson) {}

    // Null when the master data lack it. Its folder number tells the step.
    static UnitModel* lent(Function lesson, int step);
    static void lendUnit(UnitModel* unit);
    static void lendStack(UnitModel* unit);
    static UnitModel* findLentStack(int unitId);

private:
    virtual UnitModel* getLentBase() = 0;
    // What the lesson shows of the materials' effects, beside the level.
    virtual void applyTo(UnitModel* unit, const Units& list) {}
    void request(const std::function<void()>& done, const std::function<void(int)>& failed);

    Function lesson;
};

class TutorialUnitEnhanceKeeper : public TutorialEnhanceKeeper {
public:
    TutorialUnitEnhanceKeeper() : TutorialEnhanceKeeper(Function::Enhance) {}
    static UnitModel* getBaseUnitForTutorial() { return lent(Function::Enhance, 1); }
    static UnitModel* getSacrificeForTutorial() { return lent(Function::Enhance, 2); }
    static UnitModel* getMaterialForTutorial() { return lent(Function::Enhance, 3); }
    static void prepare1st() { lendUnit(getSacrificeForTutorial()); }
    static void prepare2nd() { lendStack(getMaterialForTutorial()); }

private:
    UnitModel* getLentBase() override { return getBaseUnitForTutorial(); }
};

class TutorialSkillEnhanceKeeper : public TutorialEnhanceKeeper {
public:
    TutorialSkillEnhanceKeeper() : TutorialEnhanceKeeper(Function::SkillLevel) {}
    static UnitModel* getBaseUnitForTutorial() { return lent(Function::SkillLevel, 1); }
    static UnitModel* getMaterialForTutorial() { return lent(Function::SkillLevel, 2); }
    static void prepare() { lendStack(getMaterialForTutorial()); }

private:
    UnitModel* getLentBase() override { return getBaseUnitForTutorial(); }
    void applyTo(UnitModel* unit, const Units& list) override { applyLimitbreak(unit, list); }
};

class TutorialLimitbreakEnhanceKeeper : public TutorialEnhanceKeeper {
public:
    TutorialLimitbreakEnhanceKeeper() : TutorialEnhanceKeeper(Function::LimitBreak) {}
    static UnitModel* getBaseUnitForTutorial() { return lent(Function::LimitBreak, 1); }
    static UnitModel* getMaterialForTutorial1() { return lent(Function::LimitBreak, 2); }
    static UnitModel* getMaterialForTutorial2() { return lent(Function::LimitBreak, 3); }
    static void prepare1st() { lendStack(getMaterialForTutorial1()); }
    static void prepare2nd() { lendStack(getMaterialForTutorial2()); }
    using UnitEnhanceKeeper::findMaterial;
    static UnitModel* findMaterial(int unitId) { return findLentStack(unitId); }

private:
    UnitModel* getLentBase() override { return getBaseUnitForTutorial(); }
    void applyTo(UnitModel* unit, const Units& list) override {
        applyLimitbreak(unit, list);
        applyPlusLimit(unit, list);
    }
};

class TutorialAbilityUnlockKeeper : public TutorialEnhanceKeeper {
public:
    TutorialAbilityUnlockKeeper() : TutorialEnhanceKeeper(Function::BugUp) {}
    static UnitModel* getBaseUnitForTutorial() { return withBugs(lent(Function::BugUp, 1), 39); }
    static UnitModel* getSacrificeForTutorial1() { return lent(Function::BugUp, 2); }
    static UnitModel* getSacrificeForTutorial2() { return withBugs(lent(Function::BugUp, 3), 20); }
    static void prepare1st() { lendUnit(getSacrificeForTutorial1()); }
    static void prepare2nd() { lendUnit(getSacrificeForTutorial2()); }

private:
    static UnitModel* withBugs(UnitModel* unit, int bugs) {
        if (unit) unit->setBug(bugs);
        return unit;
    }
    UnitModel* getLentBase() override { return getBaseUnitForTutorial(); }
    void applyTo(UnitModel* unit, const Units& list) override { applyBug(unit, list); }
};

// Null when it is none of the four.
UnitEnhanceKeeper* createEnhanceKeeperFor(TutorialModel::Function lesson);

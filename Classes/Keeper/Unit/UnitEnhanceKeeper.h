#pragma once

#include "Classes/Keeper/Answer/Exchange.h"
#include "Classes/Keeper/Unit/UnitGains.h"
#include "Classes/models/Unit/SelectMaterialType.h"
#include "libs/Quorvane/Model/DelegatePtr.h"
#include "libs/Quorvane/Model/KeeperBase.h"
#include "platform/engine/base/Make.h"

#include <map>
#include <vector>

// Makes a unit grow by spending others on it: levels, plus values and their limit, the skill's level, bugs.
// It holds the unit and the materials, tells beforehand what comes out of it, and chooses materials for the
// player.
//
// A material is a unit of the folder, or an entry that says how many of a stack are spent. Codes are those of
// the texts in "messages"; 0: nothing is in the way.
class UnitEnhanceKeeper : public Quorvane::KeeperBase {
public:
    struct Delegate {
        virtual ~Delegate() = default;
        virtual void successLoad() {}
        virtual void failLoad(int code) {}
        virtual void successEnhance() {}
        virtual void failEnhance(int code) {}  // nothing has changed
        virtual void failFatally(int code) {}  // the server has done it, the device couldn't store it
        virtual void successSkipTutorial() {}
        virtual void failSkipTutorial(int code) {}
    };
    using Units = engine::Vector<UnitModel*>;

    static UnitEnhanceKeeper* create();  // the lesson's, while one of the four on growth runs
    void setDelegate(Delegate* screen) { delegate = screen; }
    Delegate* getDelegate() const { return delegate; }

    // Reads the player's units and stacks anew.
    virtual void load();

    UnitModel* getBaseUnit() const { return baseUnit; }
    void setBaseUnit(UnitModel* unit) { baseUnit = unit; }

    // ---- Materials ----

    const Units& getMaterials() const { return materials; }
    void addMaterial(UnitModel* unit) { materials.pushBack(unit); }
    void removeMaterial(UnitModel* unit) { materials.eraseObject(unit); }  // the first such entry
    void resetMaterials() { materials.clear(); }
    // The entry for the unit's stack, a new one if need be; null when the list is full.
    UnitModel* findMaterial(UnitModel* unit);

    // ---- What comes out of it ----

    int getEnhanceCost() { return getEnhanceCost(materials); }
    int getEnhanceCost(const Units& list);
    virtual int getEnhanceCost(int count);
    long long getGainExperience() { return getGainExperience(materials); }
    long long getGainExperience(const Units& list);
    // The unit as it will be, a new one; null without a unit.
    UnitModel* getEnhanced() { return getEnhanced(materials); }
    virtual UnitModel* getEnhanced(const Units& list);

    // Parts of it: what the materials do to a copy of the unit.
    static void applyPlusLimit(UnitModel* unit, const Units& list);
    static void applyBug(UnitModel* unit, const Units& list);
    static void applySameUnitBonus(UnitModel* unit, const Units& list);
    static void applyLimitbreak(UnitModel* unit, const Units& list);
    // One of the four plus counts, which share the limit.
    static int computeLimitbreak(int limit, int own, int added, int others) {
        return ::computeLimitbreak(limit, own, added, others);
    }

    // ---- May it be? ----

    int canEnhance();
    // What the player should know first.
    bool isContainsRare() const;
    bool isContainsLimitExtended() const;
    bool isContainsWasteBugupMaterial() const;
    bool isContainsUnlockedSlot() const;
    bool isContainsWeaponPossession() const;
    bool isContainsWastePotential() const;
    int isWastedPlusLimitup() const;
    int isWastedLimitbreak() const;
    int isWastedSkillLevelup() const;
    int isWastedBugup() const;

    // ---- Materials chosen for the player ----

    // In place of those before. What each selection has come to: 0 when it has reached its aim, 1005 when the
    // bits, 1006 when the materials didn't suffice.
    std::map<SelectMaterialType, int> selectMaterialsToMax(bool full, bool half, bool attack, bool hp,
                                                           bool heal, bool skill, bool rainbow, bool bug);
    // One selection each, on top of what is chosen.
    int selectExperience(bool half);
    int selectLimitBreak(LimitbreakTargetStatus target);
    int selectSkillLevelup();
    int selectRainbow();
    int selectBugMaterialsCore();
    // How many of the `available` ones fit into the room, and are paid for beside the chosen ones; with
    // `overshoot` the one that crosses the line, too.
    int countToLimit(long long each, long long room, int available, bool overshoot, const Units& chosen);

    // ---- Doing it ----

    virtual void enhance();
    // Of the last success: the unit at each level on the way, its new self last; and 1 for a success, 2 for a
    // big one, 3 for a super one.
    const Units& getEnhancedLevels() const { return enhancedLevels; }
    int getEnhanceResult() const { return enhanceResult; }
    bool isContainedAutoEnhanceMaterial() const { return exchange.endedAutoEnhance; }
    Exchange exchange;

protected:
    // The grown unit takes the old one's place, and the way there is remembered.
    void showGrown(UnitModel* before, UnitModel* grown);

    Quorvane::DelegatePtr<Delegate> delegate;
    int enhanceResult = 0;

private:
    struct Candidate;
    struct Selection;
    int select(LimitbreakTargetStatus target, long long room);
    void fill(std::vector<Candidate>& candidates, Selection& selection);
    void trim(bool keepsBugs);
    bool isFull() const;
    bool canPay(int count);
    bool canPay();

    void successEnhance(const Fields& answer, UnitModel* before, const engine::ValueMap& spent);

    engine::RefPtr<UnitModel> baseUnit;
    Units materials, enhancedLevels;
};

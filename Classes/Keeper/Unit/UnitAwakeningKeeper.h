#pragma once

#include "Classes/Keeper/Answer/Exchange.h"
#include "Classes/models/Unit/UnitAwakeness.h"
#include "libs/Quorvane/Model/DelegatePtr.h"
#include "libs/Quorvane/Model/KeeperBase.h"
#include "platform/engine/base/Make.h"

// Turns a unit into another form of it, for bits and other units. The server chooses which of them it takes;
// here stands which ones that will be.
//
// What is in the way: 0 nothing, 1001 no unit, 1002 it isn't at its highest level, 1003 too few bits, 1004
// too few materials; or there would be enough, but 1005 they are favourites, 1006 in use, 1007 have too few
// bugs, 1008 have a higher plus limit than all others: these are taken, if the player agrees.
class UnitAwakeningKeeper : public Quorvane::KeeperBase {
public:
    struct Delegate {
        virtual ~Delegate() = default;
        virtual void successLoad() {}
        virtual void failLoad(int code) {}
        virtual void successAwake() {}
        virtual void failAwake(int code) {}    // nothing has changed
        virtual void failFatally(int code) {}  // the server has done it, the device couldn't store it
        virtual void successSkipTutorial() {}
        virtual void failSkipTutorial(int code) {}
    };
    using Units = engine::Vector<UnitModel*>;

    static UnitAwakeningKeeper* create();  // the lesson's, while it runs
    void setDelegate(Delegate* screen) { delegate = screen; }
    Delegate* getDelegate() const { return delegate; }

    // Reads the player's units and stacks anew.
    virtual void load();

    UnitModel* getBaseUnit() const { return baseUnit; }
    void setBaseUnit(UnitModel* unit) { baseUnit = unit; }
    // Which of its awakenings: the form that comes out of it.
    int getAwakeId() const { return awakeId; }
    void setAwakeId(int id) { awakeId = id; }

    // ---- May it be? ----

    int canAwakening() { return canAwakening(baseUnit); }
    int canAwakening(UnitModel* unit) { return canAwakening(unit, awakeId); }
    int canAwakening(UnitModel* unit, int awakeId);
    int validateMaterialCounts(UnitModel* unit, int awakeId);
    int validateMaterialCounts(UnitModel* unit, UnitModel::Material* material);

    // How many the player has, whether they can be taken or not.
    int countInFolder(int unitId, int minBug);
    int countInFolder(UnitModel* unit, int minBug) { return countInFolder(unit->getId(), minBug); }
    static UnitModel* findInFolder(int seq);

    // ---- What goes, and what comes ----

    // Units of the folder, the weakest first, then stacks with all that they hold.
    Units pickMaterials(UnitModel* unit, int awakeId);
    Units getSelectedMaterials() { return getSelectedMaterials(awakeId); }
    Units getSelectedMaterials(int awakeId) { return pickMaterials(baseUnit, awakeId); }
    // A new unit; null when there is none to awaken or the master data lack the form.
    UnitModel* getAwaked() { return getAwaked(awakeId); }
    UnitModel* getAwaked(int awakeId);
    static int computeLimitbreak(int limit, int own, int added, int others);

    // ---- Doing it ----

    virtual void awake();
    // Of the last success: the player has had this form before; what grew by itself was among the materials.
    bool isAlreadyAwaked() const { return alreadyAwaked; }
    bool isContainedAutoEnhanceMaterial() const { return exchange.endedAutoEnhance; }
    Exchange exchange;

protected:
    virtual int getSpareBits() const;

    Quorvane::DelegatePtr<Delegate> delegate;
    bool alreadyAwaked = false;

private:
    void successAwake(const Fields& answer, UnitModel* before);

    engine::RefPtr<UnitModel> baseUnit;
    int awakeId = 0;
};

#pragma once

#include "Classes/Keeper/Answer/Exchange.h"
#include "Classes/models/Unit/WeaponModel.h"
#include "libs/Quorvane/Model/DelegatePtr.h"
#include "libs/Quorvane/Model/KeeperBase.h"
#include "platform/engine/base/Make.h"

// Puts weapons on a unit, and opens its places for them. Weapons that nobody carries afterwards are given up
// for units and items.
class WeaponEditKeeper : public Quorvane::KeeperBase {
public:
    struct Delegate {
        virtual ~Delegate() = default;
        virtual void successLoad() {}
        virtual void successEdit() {}
        virtual void failEdit(int code) {}  // nothing has changed
        virtual void successExchange() {}
        virtual void successUnlock() {}
        virtual void failUnlock(int code) {}
        // In the lesson.
        virtual void successSkipTutorial() {}
        virtual void failSkipTutorial(int code) {}
    };
    using Weapons = engine::Vector<WeaponModel*>;

    static WeaponEditKeeper* create();  // the lesson's, while it runs
    void setDelegate(Delegate* screen) { delegate = screen; }

    // Reads the player's units anew.
    virtual void load();

    // The unit, and what it shall carry: all else that it wears goes.
    UnitModel* getBaseUnit() const { return baseUnit; }
    void setBaseUnit(UnitModel* unit) { baseUnit = unit; }
    const Weapons& getEquipWeapons() const { return equipWeapons; }
    void setEquipWeapons(const Weapons& weapons) { equipWeapons = weapons; }
    void edit();
    // The same with the weapon that an item grants; the list says which others stay.
    virtual void editByItem();
    int itemId = -1;
    // For an item.
    void unlock(UnitModel* unit, int slot, ItemModel* item);

    // What came for the weapons that were given up, of all answers together.
    Exchange exchange;
    const engine::Vector<UnitModel*>& getExchangedUnits() const { return exchange.units; }
    const engine::Vector<ItemModel*>& getExchangedItems() const { return exchange.items; }

    // ---- Three weapons in their places ----

    const Weapons& getBaseWeapons() const { return baseWeapons; }
    void setBaseWeapons(const Weapons& weapons) { baseWeapons = weapons; }
    bool getEditFlag() const { return isEdited; }  // they have changed places
    void setEditFlag(bool value) { isEdited = value; }
    static bool checkPossessionIndex(int place) { return place >= 0 && place < kPlaces; }
    const Weapons& swapPossession(int one, int other);  // nobody calls it yet

protected:
    virtual void successEdit(const Fields& answer);
    void failEdit(int code);
    static void saveWorn(const std::vector<Fields>& records);  // weapons and where they are worn

    Quorvane::DelegatePtr<Delegate> delegate;

private:
    static constexpr int kPlaces = 3;

    void sendEdit(const char* path, ValueMap parameters, const char* list);
    void parseWeaponList(const Fields& answer);
    void successUnlock(const Fields& answer, UnitModel* unit);

    RefPtr<UnitModel> baseUnit;
    Weapons baseWeapons, equipWeapons;
    bool isEdited = false;
};

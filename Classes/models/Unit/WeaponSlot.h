#pragma once

#include "Classes/models/Unit/UnitModel.h"

// A place for a weapon.
class UnitModel::WeaponSlot : public Quorvane::ModelBase {
public:
    static WeaponSlot* create(int slot = 0, WeaponSlotType type = WeaponSlotType::Invalid,
                              int unitWeaponId = -1, bool unlocked = false);
    ~WeaponSlot() override;

    int getSlot() const { return slot; }
    void setSlot(int value) { slot = value; }
    WeaponSlotType getType() const { return type; }
    void setType(WeaponSlotType value) { type = value; }
    WeaponModel* getWeapon();  // null when it is empty
    void setWeapon(WeaponModel* model);
    bool isUnlocked() const { return unlocked; }  // by the player
    void setUnlocked(bool value) { unlocked = value; }

private:
    WeaponSlot() = default;

    int slot = 0;
    WeaponSlotType type = WeaponSlotType::Invalid;
    int unitWeaponId = -1;
    engine::RefPtr<WeaponModel> weapon;  // made at the first question
    bool unlocked = false;
};

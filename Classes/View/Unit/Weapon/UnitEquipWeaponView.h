#pragma once

#include "Classes/View/Main/StandInView.h"
#include "platform/engine/base/Make.h"

class UnitModel;

// Stand-in: shows only its name. Chooses the weapons that a unit carries.
class UnitEquipWeaponView : public StandInView {
public:
    static UnitEquipWeaponView* create(UnitModel* unit) { return engine::make<UnitEquipWeaponView>(); }
    std::string getViewId() const override { return "UnitEquipWeaponView"; }
};

#pragma once

#include "Classes/View/Unit/Weapon/UnitEquipWeaponView.h"
#include "Classes/View/Unit/Weapon/WeaponChoiceView.h"
#include "libs/Quorvane/View/Scene/HierarchicalScene.h"

#include <memory>

// An item becomes a weapon on a unit: what does the unit keep?
class UnitEquipWeaponView::SelectEquipWeaponView : public WeaponChoiceView,
                                                   public Quorvane::HierarchicalScene::Delegate {
public:
    // The controller knows unit and item. In the lesson, the lesson's.
    static SelectEquipWeaponView* create(WeaponEditKeeper* keeper);
    bool init(WeaponEditKeeper* keeper);  // false when the item grants no weapon
    std::string getViewId() const override { return "UnitEquipWeaponView::SelectEquipWeaponView"; }
    void onEnter() override;
    bool overrideBack() override;
    Size cellSizeForTable(engine::TableView*) override { return Size(550, 119); }

    void successEdit() override;
    void failEdit(int code) override;

protected:
    UnitModel* getWearer() const override { return keeper->getBaseUnit(); }
    std::string textOf(const char* key) const override;
    void settle(bool changes) override;

    RefPtr<WeaponEditKeeper> keeper;
    std::shared_ptr<void> loading;

private:
    void leave();
};

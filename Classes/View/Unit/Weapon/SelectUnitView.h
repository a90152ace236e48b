#pragma once

#include "Classes/Keeper/Unit/WeaponEditKeeper.h"
#include "Classes/View/Unit/List/UnitGrid.h"
#include "Classes/View/Unit/Weapon/UnitEquipWeaponView.h"

// Who gets the weapon? Those who have a place for one come first; what is in it may make room.
class UnitEquipWeaponView::SelectUnitView : public Quorvane::ViewBase,
                                            public WeaponEditKeeper::Delegate,
                                            public UnitGrid::Screen {
public:
    // The controller knows the item. In the lesson, the lesson's.
    static SelectUnitView* create(WeaponEditKeeper* keeper);
    bool init(WeaponEditKeeper* keeper);
    std::string getViewId() const override { return "UnitEquipWeaponView::SelectUnitView"; }
    void onEnter() override;

    void successLoad() override;

    UnitGrid::Entries makeEntries() override;
    void sort(UnitGrid::Entries& shown, SortOrder order, bool ascending) override;
    void thumbnailTapped(int index, Quorvane::ISimpleThumbnail* thumbnail) override;
    void thumbnailLongTapped(int index, Quorvane::ISimpleThumbnail* thumbnail) override;

protected:
    virtual UnitGrid::Settings getSettings() const { return {}; }

    RefPtr<WeaponEditKeeper> keeper;
    UnitGrid* grid = nullptr;
};

#pragma once

#include "Classes/View/Router/LockedContents.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/View/List/SimpleThumbnailTableView.h"
#include "libs/Quorvane/View/ViewBase.h"

class ItemTableView;
class ItemThumbnailViewModel;
namespace Drelm::Framework::UI {
class UILayer;
}

// The player's items that become weapons, by their kinds. Then: who carries it, and what does the unit keep?
class UnitEquipWeaponView : public Quorvane::ViewBase,
                            public LockedContents,
                            public Quorvane::SimpleThumbnailTableViewDelegate {
public:
    class Separator;
    class SelectUnitView;         // SelectUnitView.h
    class SelectEquipWeaponView;  // SelectEquipWeaponView.h

    // For this unit; without one it is chosen afterwards. While the lesson is due, its first screen.
    static UnitEquipWeaponView* create(UnitModel* unit);
    bool init(UnitModel* unit);
    std::string getViewId() const override { return "UnitEquipWeaponView"; }
    UnlockContentsModel::Function getUnlockCriteria() const override;
    void onEnter() override;

    UnitModel* getBaseUnit() const { return baseUnit; }

    void thumbnailTapped(int index, Quorvane::ISimpleThumbnail* thumbnail) override;
    void thumbnailLongTapped(int index, Quorvane::ISimpleThumbnail* thumbnail) override {
        thumbnailTapped(index, thumbnail);
    }

protected:
    using UILayer = Drelm::Framework::UI::UILayer;

    // Under their headings.
    const Quorvane::SimpleThumbnailTableView::Thumbnails& getWeaponItems() const { return weaponItems; }

    UILayer* layout = nullptr;
    ItemTableView* tableView = nullptr;

private:
    void updateThumbnails();
    void addItems();
    void sortWeaponItems();
    void addSeparators();
    void setSelectItem(ItemThumbnailViewModel* item);  // null: none
    void decide();

    Quorvane::SimpleThumbnailTableView::Thumbnails weaponItems;
    int selectedItemId = -1;
    RefPtr<UnitModel> baseUnit;
};

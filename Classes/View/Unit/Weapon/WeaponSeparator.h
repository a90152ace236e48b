#pragma once

#include "Classes/View/Unit/Weapon/UnitEquipWeaponView.h"
#include "Classes/models/Item/ItemThumbnailViewModel.h"

#include <string>

// The heading of one kind of weapons, and how many items there are of it.
class UnitEquipWeaponView::Separator : public ItemThumbnailViewModel {
public:
    static constexpr float kHeight = 29;

    static Separator* create(const std::string& name, int priority, int count, const Size& size);

    int getItems() const { return items; }
    std::string getFileName() const override { return ""; }
    bool isTouchEnabled() const override { return false; }
    bool useDefaultThumbnail() const override { return false; }
    Node* createExtraCell() override;
    Size getExtraCellSize() const override { return size; }

private:
    Separator() = default;

    int items = 0;
    Size size;
};

#pragma once

#include "libs/Quorvane/Model/ModelBase.h"
#include "platform/engine/base/RefPtr.h"

class CustomTitleModel;
class ItemModel;
class UnitModel;
class WeaponModel;

enum class GiftType {
    None,
    Polygon,
    Bit,
    Link,
    Unit,
    Item,
    Ghost,
    Title,
    RaidChip,
    RaidBooster,
    RaidTicket,
    Accessor,  // a weapon
    PurchasePolygon,
    TotalWarChip
};

// Anything the player receives: a unit, an item, a weapon, a title or an amount of a currency.
class GiftItemModel : public Quorvane::ModelBase {
public:
    static GiftItemModel* create();

    GiftType getType() const { return type; }
    GiftItemModel* setType(GiftType kind);
    // Of a currency the amount, else the count.
    int getQuantity() const { return quantity; }
    GiftItemModel* setQuantity(int count);

    UnitModel* getUnit() const { return unit; }
    void setUnit(UnitModel* model);
    ItemModel* getItem() const { return item; }
    void setItem(ItemModel* model);
    CustomTitleModel* getTitle() const { return title; }
    void setTitle(CustomTitleModel* model);
    WeaponModel* getWeapon() const { return weapon; }
    void setWeapon(WeaponModel* model);

protected:
    GiftItemModel();
    ~GiftItemModel() override;

private:
    GiftType type = GiftType::None;
    int quantity = 0;
    engine::RefPtr<UnitModel> unit;
    engine::RefPtr<ItemModel> item;
    engine::RefPtr<CustomTitleModel> title;
    engine::RefPtr<WeaponModel> weapon;
};

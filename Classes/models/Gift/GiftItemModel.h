#pragma once

#include "libs/Quorvane/Model/ModelBase.h"
#include "platform/engine/base/RefPtr.h"

#include <string>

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
    TotalWarChip,
    Last = TotalWarChip
};  // RewardKinds.cpp says what there is to say of each

// Anything the player receives: a unit, an item, a weapon, a title or an amount of a currency.
class GiftItemModel : public Quorvane::ModelBase {
public:
    // How much of what: the row of numbers with which every source describes a reward. The value is the id of
    // a unit, an item, a title or a weapon, else the amount; the rest is a unit's growth, and a level of 0
    // its first one.
    struct Numbers {
        int value = 0, count = 0, level = 0, hpPlus = 0, attackPlus = 0, defensePlus = 0, healPlus = 0,
            limitPlus = 0, skillLevel = 0, bug = 0, potentialPoints = 0, potentialBug = 0;
    };

    static constexpr int kPlusLimit = 99;  // of a unit without an extra limit

    static GiftItemModel* create();
    // Empty when the master data lack what it names.
    static GiftItemModel* create(const std::string& type, int value, int count = 0, int level = 0,
                                 int hpPlus = 0, int attackPlus = 0, int defensePlus = 0, int healPlus = 0,
                                 int limitPlus = 0, int skillLevel = 0, int bug = 0, int potentialPoints = 0,
                                 int potentialBug = 0) {
        GiftItemModel* reward = create();
        reward->initItem(type, {value, count, level, hpPlus, attackPlus, defensePlus, healPlus, limitPlus,
                                skillLevel, bug, potentialPoints, potentialBug});
        return reward;
    }
    void initItem(const std::string& type, const Numbers& numbers);
    // The same, but says whether the master data have what it names: if not, type and quantity are there
    // without it. `plusLimit`: a unit's limit before the reward's own is added.
    bool fill(GiftType kind, const Numbers& numbers, int plusLimit);
    static GiftType toType(const std::string& text);

    GiftType getType() const { return type; }
    GiftItemModel* setType(GiftType kind);
    // Of a currency the amount, else the count.
    int getQuantity() const { return quantity; }
    GiftItemModel* setQuantity(int count);
    int getPriority() const { return priority; }  // among the rewards of one product
    void setPriority(int value) { priority = value; }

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
    int quantity = 0, priority = 0;
    engine::RefPtr<UnitModel> unit;
    engine::RefPtr<ItemModel> item;
    engine::RefPtr<CustomTitleModel> title;
    engine::RefPtr<WeaponModel> weapon;
};

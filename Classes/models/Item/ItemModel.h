#pragma once

#include "libs/Quorvane/Model/ModelBase.h"
#include "libs/Quorvane/Time/DateTime.h"
#include "platform/engine/base/Value.h"
#include "platform/engine/base/Vector.h"

#include <limits>
#include <string>

enum class EggColor;

// What an item does when it is spent.
enum class ItemAbilityType {
    None,
    AccessorEnhance,
    AccessorUnlock,
    HealEnergy,
    GoldComet,
    SilverComet,
    BronzeComet,
    TotalwarGoldComet,
    TotalwarSilverComet,
    TotalwarBronzeComet
};

// An item of the master data, and how many there are of it: whoever knows that sets it.
class ItemModel : public Quorvane::ModelBase {
public:
    using AbilityType = ItemAbilityType;

    static ItemModel* create();
    // Null when there is none. Outside of its period an item is found only if that is allowed.
    static ItemModel* createFromId(int id, bool isExpiredAllowed);
    static ItemModel* createFromCode(const std::string& code, bool isExpiredAllowed);
    // Those whose period has come.
    static engine::Vector<ItemModel*> getItemsOf(AbilityType type);

    static AbilityType toAbilityType(const std::string& text);
    static std::string fromAbilityType(AbilityType type);

    int getId() const { return id; }
    void setId(int value) { id = value; }
    // By which the server names it.
    const std::string& getCode() const { return code; }
    void setCode(const std::string& text) { code = text; }
    bool isPassive() const { return passive; }
    void setPassive(bool value) { passive = value; }
    int getRarity() const { return rarity; }  // 1 to 5; -1: only lent, for a lesson
    void setRarity(int value) { rarity = value; }
    const Quorvane::DateTime& getStart() const { return start; }
    void setStart(const Quorvane::DateTime& date) { start = date; }
    const Quorvane::DateTime& getEnd() const { return end; }
    void setEnd(const Quorvane::DateTime& date) { end = date; }
    const std::string& getName() const { return name; }
    void setName(const std::string& text) { name = text; }
    const std::string& getDescription() const { return description; }
    void setDescription(const std::string& text) { description = text; }
    const std::string& getImageFilename() const { return imageFilename; }
    void setImageFilename(const std::string& text) { imageFilename = text; }
    long long getCount() const { return count; }
    void setCount(long long value) { count = value; }

    AbilityType getAbilityType() const { return abilityType; }
    void setAbilityType(AbilityType value) { abilityType = value; }
    int getAbilityCount() const { return abilityCount; }
    void setAbilityCount(int value) { abilityCount = value; }

    // The weapon that it is traded for, -1 for none, and the group in which such items are shown.
    int getGrantWeaponId() const { return grantWeaponId; }
    void setGrantWeaponId(int value) { grantWeaponId = value; }
    int getGrantWeaponCategoryPriority() const { return grantWeaponCategoryPriority; }
    void setGrantWeaponCategoryPriority(int value) { grantWeaponCategoryPriority = value; }
    const std::string& getGrantWeaponCategoryName() const { return grantWeaponCategoryName; }
    void setGrantWeaponCategoryName(const std::string& text) { grantWeaponCategoryName = text; }

    // The egg that stands for it among a battle's drops.
    EggColor getEggColor() const;

private:
    static engine::Vector<ItemModel*> select(const char* column, const engine::Value& key,
                                             bool isExpiredAllowed);

    int id = 0, abilityCount = 0;
    std::string code;
    bool passive = false;
    int rarity = 1;
    Quorvane::DateTime start = Quorvane::DateTime::min(), end = Quorvane::DateTime::max();
    std::string name, description, imageFilename;
    long long count = 0;
    AbilityType abilityType = AbilityType::None;
    int grantWeaponId = -1, grantWeaponCategoryPriority = std::numeric_limits<int>::max();
    std::string grantWeaponCategoryName;
};

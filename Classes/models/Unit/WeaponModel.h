#pragma once

#include "libs/Quorvane/Model/ModelBase.h"
#include "platform/engine/base/RefPtr.h"
#include "platform/engine/base/Value.h"
#include "platform/engine/base/Vector.h"

#include <set>
#include <string>
#include <vector>

namespace Quorvane {
class SQLiteManager;
}
class AbilityModel;
enum class EggColor;

// A weapon, "accessor" in the tables: one of the player's copies, or one as the master data describes it. Its
// ability works as its unit's own do, with the copy's probability.
class WeaponModel : public Quorvane::ModelBase {
public:
    using Row = std::vector<std::string>;

    static WeaponModel* create();
    // Null when there is none.
    static WeaponModel* createFromId(int weaponId);
    static WeaponModel* createFromUnitWeaponId(int unitWeaponId);
    static engine::Vector<WeaponModel*> getNotPossessedWeapons();  // those that no unit carries
    // Rows that `copyValuesUsr` reads: one copy's or, with a negative id, those of all that no unit carries.
    static std::vector<Row> selectValuesUnitWeapons(Quorvane::SQLiteManager* db, int unitWeaponId);
    static void copyValuesUsr(const Row& row, WeaponModel* weapon);

    int getUnitWeaponId() const { return unitWeaponId; }  // of the copy
    void setUnitWeaponId(int value) { unitWeaponId = value; }
    int getFolderUnitNo() const { return folderUnitNo; }  // of the unit that carries it
    void setFolderUnitNo(int value) { folderUnitNo = value; }
    int getSlot() const { return slot; }
    void setSlot(int value) { slot = value; }
    float getProbability() const { return probability; }  // in percent
    void setProbability(float value) { probability = value; }
    int getWeaponId() const { return weaponId; }
    void setWeaponId(int value) { weaponId = value; }
    int getCategoryId() const { return categoryId; }
    void setCategoryId(int value) { categoryId = value; }
    int getAbilityId() const { return abilityId; }
    void setAbilityId(int value) { abilityId = value; }
    int getRarity() const { return rarity; }
    void setRarity(int value) { rarity = value; }
    int getExperience() const { return experience; }
    void setExperience(int value) { experience = value; }
    int getExperienceMax() const { return experienceMax; }
    void setExperienceMax(int value) { experienceMax = value; }
    int getAwakedWeaponId() const { return awakedWeaponId; }  // -1: none
    void setAwakedWeaponId(int value) { awakedWeaponId = value; }
    const std::string& getImageFileName() const { return imageFileName; }
    void setImageFileName(const std::string& text) { imageFileName = text; }
    const std::string& getSmallImageFileName() const { return smallImageFileName; }
    void setSmallImageFileName(const std::string& text) { smallImageFileName = text; }
    int getExchangeItemId() const { return exchangeItemId; }
    void setExchangeItemId(int value) { exchangeItemId = value; }
    int getExchangeItemCount() const { return exchangeItemCount; }
    void setExchangeItemCount(int value) { exchangeItemCount = value; }
    const std::string& getName() const { return name; }
    void setName(const std::string& text) { name = text; }
    bool isRare() const { return rare; }
    void setRare(bool value) { rare = value; }
    bool isCaptured() const { return captured; }  // in the catalogue
    void setCaptured(bool value) { captured = value; }

    EggColor getEggColor() const;  // in which it drops

    AbilityModel* getWeaponAbility();              // made at the first question; null when there is none
    void setWeaponAbility(AbilityModel* ability);  // nobody calls it yet
    std::string getWeaponAbilityDescription();
    bool isMaxWeaponProbability() const;  // nobody calls it yet

    bool save();
    static bool deleteData(int folderUnitNo);  // -1: every copy
    static bool deleteFromDB() { return deleteData(-1); }
    static bool deleteNotPossessedData();
    static bool insertDictionary(const engine::ValueVector& weaponIds);
    static bool deleteAllInDictionary();
    static std::set<int> getWeaponCategoryIds();

protected:
    WeaponModel();
    ~WeaponModel() override;

private:
    int unitWeaponId = -1, folderUnitNo = -1, slot = -1;
    float probability = 100;
    int weaponId = -1, categoryId = 0, abilityId = 0, rarity = 0, experience = 0, experienceMax = 0;
    int awakedWeaponId = -1, exchangeItemId = 0, exchangeItemCount = 0;
    std::string imageFileName, smallImageFileName, name;
    bool rare = false, captured = false;
    engine::RefPtr<AbilityModel> weaponAbility;
};

/*
 * Reads and writes weapons: the kinds in the master data and the player's own copies in
 * usr.unit_accessors. createFromId gives a kind without a copy, while createFromUnitWeaponId and
 * getNotPossessedWeapons give copies; they all share one column list and its reader, readMaster.
 * The ability is made on demand and carries data of its weapon. Saving writes the copy first and
 * then brings the dictionary in line with whether the weapon is captured.
 */
#include "Classes/models/Unit/WeaponModel.h"

#include "Classes/models/Storage/ReplaceRows.h"
#include "Classes/models/Storage/RowReader.h"
#include "Classes/models/Unit/Skill/AbilityModel.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"

using Quorvane::SQLiteManager;
using Quorvane::Internal::DeviceWrapper;

namespace {

// What the master data says of a weapon, as `readMaster` reads it.
constexpr const char* kMasterColumns =
    "a.accessor_category_id, a.exp_max, a.ability_id, a.rarity, a.exchange_item_id, a.exchange_item_count, "
    "coalesce(a.awaked_accessor_id, -1), coalesce(ai.name, ''), coalesce(ai.image_filename, ''), "
    "coalesce(ai.small_image_filename, ''), ai.is_rare, coalesce(ad.accessor_id, 0) AS is_captured ";
// Both are left joins, so a weapon without texts in the language still loads, with empty names,
// and one missing from the dictionary counts as not captured. The language is the first
// placeholder in the queries and must come first in their values.
constexpr const char* kMasterJoins =
    "LEFT JOIN mst.accessors_i18n ai ON ai.accessor_id = a.accessor_id AND ai.language = ? "
    "LEFT JOIN usr.accessor_dictionary ad ON ad.accessor_id = a.accessor_id ";

// Reads by position, so the order must stay that of kMasterColumns. The reader has to stand at the
// first of these columns; copyValuesUsr takes six others before it gets here.
void readMaster(RowReader& in, WeaponModel& weapon) {
    weapon.setCategoryId(in.number());
    weapon.setExperienceMax(in.number());
    weapon.setAbilityId(in.number());
    weapon.setRarity(in.number());
    weapon.setExchangeItemId(in.number());
    weapon.setExchangeItemCount(in.number());
    weapon.setAwakedWeaponId(in.number());
    weapon.setName(in.text());
    weapon.setImageFileName(in.text());
    weapon.setSmallImageFileName(in.text());
    weapon.setRare(in.number() == 1);
    weapon.setCaptured(in.number() > 0);
}

}  // namespace

WeaponModel::WeaponModel() = default;
WeaponModel::~WeaponModel() = default;

WeaponModel* WeaponModel::create() {
    auto* model = new WeaponModel;
    model->autorelease();
    return model;
}

// Fields that belong to a player's copy, such as experience and slot, keep their defaults.
WeaponModel* WeaponModel::createFromId(int weaponId) {
    const auto rows = SQLiteManager::getInstance()->getValuesForKeys(
        std::string("SELECT ") + kMasterColumns + "FROM mst.accessors a " + kMasterJoins +
            "WHERE a.accessor_id = ?",
        {DeviceWrapper::getLanguage(), weaponId});
    if (rows.empty()) return nullptr;
    WeaponModel* weapon = create();
    weapon->weaponId = weaponId;
    RowReader in(rows.front());
    readMaster(in, *weapon);
    return weapon;
}

// A negative id selects the copies that no unit wears, any other id a single copy. The inner join
// with mst.accessors drops copies whose kind has no master data.
std::vector<WeaponModel::Row> WeaponModel::selectValuesUnitWeapons(SQLiteManager* db, int unitWeaponId) {
    std::string sql = std::string(
                          "SELECT o.unit_accessor_id, o.folder_unit_no, o.slot, o.accessor_id, "
                          "o.experience, o.probability_in_percent, ") +
                      kMasterColumns +
                      "FROM usr.unit_accessors o JOIN mst.accessors a ON a.accessor_id = o.accessor_id " +
                      kMasterJoins;
    engine::ValueVector values = {DeviceWrapper::getLanguage()};
    if (unitWeaponId < 0) {
        sql += "WHERE o.folder_unit_no < 0";
    } else {
        sql += "WHERE o.unit_accessor_id = ?";
        values.emplace_back(unitWeaponId);
    }
    return db->getValuesForKeys(sql + " ORDER BY o.slot", values);
}

// The six reads follow the SELECT in selectValuesUnitWeapons. The order differs from the one in
// save, where the weapon's id comes before the slot.
void WeaponModel::copyValuesUsr(const Row& row, WeaponModel* weapon) {
    RowReader in(row);
    weapon->unitWeaponId = in.number();
    weapon->folderUnitNo = in.number();
    weapon->slot = in.number();
    weapon->weaponId = in.number();
    weapon->experience = in.number();
    weapon->probability = in.real();
    readMaster(in, *weapon);
}

WeaponModel* WeaponModel::createFromUnitWeaponId(int unitWeaponId) {
    // Without this, a negative id would select the weapons that nobody wears, and the first of
    // them would be returned.
    if (unitWeaponId < 0) return nullptr;
    const auto rows = selectValuesUnitWeapons(SQLiteManager::getInstance(), unitWeaponId);
    if (rows.empty()) return nullptr;
    WeaponModel* weapon = create();
    copyValuesUsr(rows.front(), weapon);
    return weapon;
}

engine::Vector<WeaponModel*> WeaponModel::getNotPossessedWeapons() {
    engine::Vector<WeaponModel*> weapons;
    for (const Row& row : selectValuesUnitWeapons(SQLiteManager::getInstance(), -1)) {
        WeaponModel* weapon = create();
        copyValuesUsr(row, weapon);
        weapons.pushBack(weapon);
    }
    return weapons;
}

// ---- Its ability ----

AbilityModel* WeaponModel::getWeaponAbility() {
    // Made once and then kept, with the probability the weapon has at that moment; a later change
    // to the weapon's own value doesn't reach it.
    if (weaponAbility) return weaponAbility;
    weaponAbility = AbilityModel::create(abilityId);
    if (weaponAbility) {
        // The mark lets UnitModel::getUnitTags tell this ability from the unit's own.
        weaponAbility->weaponMarker = 1;
        weaponAbility->weaponId = weaponId;
        weaponAbility->weaponCategoryId = categoryId;
        weaponAbility->probability = probability;
    }
    return weaponAbility;
}

// Null drops the kept ability, and the next getWeaponAbility makes a new one from abilityId.
void WeaponModel::setWeaponAbility(AbilityModel* ability) {
    weaponAbility = ability;
}

std::string WeaponModel::getWeaponAbilityDescription() {
    AbilityModel* ability = getWeaponAbility();
    return ability ? ability->getDescription() : "";
}

// Compares without a tolerance, so the probability must be exactly the highest rate listed for
// this kind of weapon.
bool WeaponModel::isMaxWeaponProbability() const {
    const auto rows = SQLiteManager::getInstance()->getValuesForKeys(
        "SELECT max(probability_in_percent) FROM mst.accessor_trigger_rates WHERE accessor_id = ?",
        {weaponId});
    return !rows.empty() && RowReader(rows.front()).real() == probability;
}

// ---- Writing ----

bool WeaponModel::save() {
    // If the first write fails, the dictionary is left alone. Its rows go by weaponId and not by
    // copy, so saving a copy that isn't captured removes the entry for its whole kind.
    return replaceRows(
               "usr.unit_accessors (unit_accessor_id, folder_unit_no, accessor_id, slot, experience, "
               "probability_in_percent)",
               6, {unitWeaponId, folderUnitNo, weaponId, slot, experience, probability}) &&
           (captured ? insertDictionary({weaponId})
                     : SQLiteManager::getInstance()->deleteForKey(
                           "DELETE FROM usr.accessor_dictionary WHERE accessor_id = ?", {weaponId}));
}

bool WeaponModel::deleteData(int folderUnitNo) {
    SQLiteManager* db = SQLiteManager::getInstance();
    // Here -1 stands for all copies, worn or not.
    if (folderUnitNo == -1) return db->deleteForKey("DELETE FROM usr.unit_accessors");
    return db->deleteForKey("DELETE FROM usr.unit_accessors WHERE folder_unit_no = ?", {folderUnitNo});
}

bool WeaponModel::deleteNotPossessedData() {
    return SQLiteManager::getInstance()->deleteForKey(
        "DELETE FROM usr.unit_accessors WHERE folder_unit_no = -1");
}

// With one column per row, the flat list gives a row for each id: {3, 8} makes two.
bool WeaponModel::insertDictionary(const engine::ValueVector& weaponIds) {
    return replaceRows("usr.accessor_dictionary (accessor_id)", 1, weaponIds);
}

bool WeaponModel::deleteAllInDictionary() {
    return SQLiteManager::getInstance()->deleteForKey("DELETE FROM usr.accessor_dictionary");
}

// Covers the kinds in the master data, whether or not the player has such a weapon. The set hands
// the ids out in ascending order.
std::set<int> WeaponModel::getWeaponCategoryIds() {
    std::set<int> ids;
    for (const auto& row : SQLiteManager::getInstance()->getValuesForKeys(
             "SELECT DISTINCT accessor_category_id FROM mst.accessors")) {
        ids.insert(RowReader(row).number());
    }
    return ids;
}

// Lists of units: the player's, and those of the master data.
#include "Classes/models/Storage/RowReader.h"
#include "Classes/models/Unit/UnitRows.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "libs/Quorvane/Time/DateTime.h"

using engine::Vector;
using Quorvane::SQLiteManager;
using Rows = UnitModel::Rows;

namespace {

// A category in mst.characters. It is bound as a parameter in the queries below, not written into
// their text.
constexpr const char* kNotInCatalogue = "ignore_dictionary";

}  // namespace

// ---- The player's ----

std::vector<UnitModel*> UnitModel::getUnitsInFolderByVector() {
    const Vector<UnitModel*> units = getUnitsInFolder();
    return {units.begin(), units.end()};
}

Vector<UnitModel*> UnitModel::getUnitsInFolder() {
    return readUnits(UnitSource::Owned, {{"own.folder_unit_no >= 0", {}}});
}

// Stacks are told by their quantity, not by a folder number; one that is used up, with 0, is left
// out.
Vector<UnitModel*> UnitModel::getUnitsInMaterialFolder() {
    return readUnits(UnitSource::Stacked, {{"own.quantity > 0", {}}});
}

Vector<UnitModel*> UnitModel::getUnitsInEquipWeapon() {
    // EXISTS names a unit once, however many weapons it carries, where a join would repeat it for
    // each. A weapon counts only if the masters know it and the unit's base character has the slot
    // it sits in.
    return readUnits(UnitSource::Owned,
                     {{"own.folder_unit_no >= 0 AND EXISTS (SELECT 1 FROM usr.unit_accessors w "
                       "JOIN mst.accessors a ON a.accessor_id = w.accessor_id "
                       "JOIN mst.unit_accessor_slots s ON s.slot = w.slot AND s.base_character_id = "
                       "u.base_character_id WHERE w.folder_unit_no = own.folder_unit_no)",
                       {}}});
}

// Gives -1 when no row of the folder has this number.
int UnitModel::getUnitIdFromSeq(int seq) {
    const Rows rows = SQLiteManager::getInstance()->getValuesForKeys(
        "SELECT character_id FROM usr.folders WHERE folder_unit_no = ?", {seq});
    return rows.empty() ? -1 : RowReader(rows.front()).number();
}

// ---- All there are ----

Vector<UnitModel*> UnitModel::getUnitLevels(int unitId, int minLevel, int maxLevel) {
    return readUnits(UnitSource::Masters, masterFilters(unitId, minLevel, maxLevel, ""));
}

// With 1 as both the lowest and the highest level, a unit does not appear once for each of its
// levels.
Vector<UnitModel*> UnitModel::getUnitsInDictionary() {
    return readUnits(UnitSource::Masters, masterFilters(-1, 1, 1, kNotInCatalogue));
}

// Counts in the database without making the units. The join is held to level 1, or a unit would
// count once for every level it has. A null category needs its own test: NOT IN gives null for it,
// and the unit would be missing from the count.
int UnitModel::getUnitsCountInDictionary() {
    const Rows rows = SQLiteManager::getInstance()->getValuesForKeys(
        "SELECT count(*) FROM mst.characters c JOIN mst.units u ON u.character_id = c.character_id "
        "JOIN mst.unit_levels l ON l.character_id = c.character_id AND l.level = 1 WHERE c.valid_flg >= 3 "
        "AND (c.category IS NULL OR c.category NOT IN ('enemy_only', ?))",
        {kNotInCatalogue});
    return rows.empty() ? 0 : RowReader(rows.front()).number();
}

// Units that the player lacks and whose base character has a skin from this item, provided the
// skin's display has begun. The item id and the present time must stay in the order of their
// question marks.
Vector<UnitModel*> UnitModel::getUnitsBySkinInDictionary(int itemId) {
    return readUnits(
        UnitSource::Masters,
        {{"l.level = 1 AND (c.category IS NULL OR c.category <> ?)", {kNotInCatalogue}},
         {"NOT EXISTS (SELECT 1 FROM usr.folders f WHERE f.character_id = own.character_id)", {}},
         {"EXISTS (SELECT 1 FROM mst.unit_skin_characters sc JOIN mst.unit_skins s "
          "ON s.unit_skin_id = sc.unit_skin_id WHERE sc.base_character_id = u.base_character_id "
          "AND s.item_id = ? AND s.display_start_date <= ?)",
          {itemId, Quorvane::DateTime::now(true).toString()}}});
}

Vector<UnitModel*> UnitModel::getUnitsFromBaseId(int baseUnitId) {
    return readUnits(UnitSource::Masters, {{"l.level = 1 AND u.base_character_id = ?", {baseUnitId}}});
}

// Asks mst.characters alone, so ids without a unit row or a first level are included, and so are
// those of the category kNotInCatalogue. The list can therefore be longer than
// getUnitsCountInDictionary() says.
std::vector<int> UnitModel::getAllIds() {
    std::vector<int> ids;
    for (const Row& row : SQLiteManager::getInstance()->getValuesForKeys(
             "SELECT character_id FROM mst.characters WHERE valid_flg >= 3 "
             "AND (category IS NULL OR category <> 'enemy_only') ORDER BY character_id"))
        ids.push_back(RowReader(row).number());
    return ids;
}

/*
 * Reads the ids of a line's forms from the master data and makes a unit of each, in the order of
 * the ids; one that cannot be made is left out, so the list may be shorter than the rows.
 */
#include "Classes/models/Unit/UnitLine.h"

#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"

#include <cstdlib>

engine::Vector<UnitModel*> getUnitsFromBaseId(int baseUnitId) {
    engine::Vector<UnitModel*> units;
    for (const auto& row : Quorvane::SQLiteManager::getInstance()->getValuesForKeys(
             "SELECT u.character_id FROM mst.units u JOIN mst.characters c ON c.character_id = "
             "u.character_id "
             "WHERE u.base_character_id = ? AND c.valid_flg >= 3 "
             "AND (c.category IS NULL OR c.category != 'enemy_only') ORDER BY u.character_id",
             {baseUnitId})) {
        if (UnitModel* unit = UnitModel::createFromId(std::atoi(row[0].c_str()))) units.pushBack(unit);
    }
    return units;
}

// What types, tribes and lines of units are called.
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"

using Quorvane::SQLiteManager;

namespace {

// The statement must select the name first and take two parameters in this order, language and
// then id. An id without a text in the current language gives "".
std::string nameFrom(const char* sql, const std::string& id) {
    const auto rows = SQLiteManager::getInstance()->getValuesForKeys(
        sql, {Quorvane::Internal::DeviceWrapper::getLanguage(), id});
    return rows.empty() ? "" : rows[0][0];
}

// What the units that players can meet have in one of these columns.
std::vector<std::string> namesInUse(const std::string& table, const std::string& id,
                                    const std::vector<std::string>& columns) {
    std::string ids;
    // Bound by position: the language first, then "none", the id that is kept out of the list.
    engine::ValueVector values = {Quorvane::Internal::DeviceWrapper::getLanguage(), "none"};
    for (const std::string& column : columns) {
        if (!ids.empty()) ids += " UNION ";
        // The test for NULL is needed because in SQL a comparison with NULL is never true, so
        // units without a category would drop out. Column and table names are pasted into the
        // statement, since only values can be bound; they have to be fixed texts.
        ids += "SELECT " + column +
               " FROM mst.characters WHERE valid_flg >= 3 AND (category IS NULL OR category <> 'enemy_only')";
    }
    std::vector<std::string> names;
    // DISTINCT works on the name, so two ids that share one name give a single entry.
    for (const auto& row : SQLiteManager::getInstance()->getValuesForKeys(
             "SELECT DISTINCT name FROM mst." + table + " WHERE language = ? AND " + id + " <> ? AND " + id +
                 " IN (" + ids + ") ORDER BY name",
             values)) {
        names.push_back(row[0]);
    }
    return names;
}

}  // namespace

std::string UnitModel::toTypeName(const std::string& typeId) {
    return nameFrom("SELECT name FROM mst.character_type_i18n WHERE language = ? AND character_type_id = ?",
                    typeId);
}

std::string UnitModel::toTribeName(const std::string& tribeId) {
    return nameFrom("SELECT name FROM mst.character_tribe_i18n WHERE language = ? AND character_tribe_id = ?",
                    tribeId);
}

std::vector<std::string> UnitModel::getTypeNames() {
    return namesInUse("character_type_i18n", "character_type_id", {"character_type_id"});
}

// A tribe counts as in use when some unit has it as main or as sub tribe; the UNION of both
// columns merges the two.
std::vector<std::string> UnitModel::getTribeNames() {
    return namesInUse("character_tribe_i18n", "character_tribe_id",
                      {"character_main_tribe_id", "character_sub_tribe_id"});
}

std::vector<std::string> UnitModel::getUnitNamesFromBaseId(int baseUnitId) {
    std::vector<std::string> names;
    // Grouping gives each name once, placed by the lowest character id that bears it: ids 10 "A",
    // 11 "B" and 12 "A" give "A", "B".
    for (const Row& row : SQLiteManager::getInstance()->getValuesForKeys(
             "SELECT n.name FROM mst.units u JOIN mst.characters c ON c.character_id = u.character_id "
             "JOIN mst.characters_i18n n ON n.character_id = u.character_id AND n.language = ? "
             "WHERE u.base_character_id = ? AND c.valid_flg >= 3 "
             "AND (c.category IS NULL OR c.category != 'enemy_only') "
             "GROUP BY n.name ORDER BY min(u.character_id)",
             {Quorvane::Internal::DeviceWrapper::getLanguage(), baseUnitId})) {
        names.push_back(row[0]);
    }
    return names;
}

#include "Classes/models/Storage/ReplaceRows.h"

#include "libs/Quorvane/Storage/SQLiteManager.h"

#include <algorithm>

bool replaceRows(const std::string& tableAndColumns, int columns, const engine::ValueVector& values) {
    const std::ptrdiff_t atOnce = 100 * columns;
    std::string row = "(?";
    for (int i = 1; i < columns; ++i) row += ", ?";
    row += ")";

    for (auto first = values.begin(); first != values.end();) {
        const auto end = first + std::min(atOnce, values.end() - first);
        std::string sql = "REPLACE INTO " + tableAndColumns + " VALUES " + row;
        for (auto i = (end - first) / columns; i > 1; --i) sql += ", " + row;
        if (!Quorvane::SQLiteManager::getInstance()->replaceValues(sql, {first, end})) return false;
        first = end;
    }
    return true;
}

/*
 * Reads a comma-separated text file into rows of cells, adding them to what the caller's list
 * already holds.
 */
#include "Classes/Battle/Common/LevelDesignSettingBase.h"

#include "platform/engine/base/Files.h"

#include <sstream>

int readCsvFile(const std::string& path, std::vector<std::vector<std::string>>& rows) {
    if (!engine::Files::exists(path)) return -1;
    std::istringstream file(engine::Files::readText(path));
    for (std::string line; std::getline(file, line);) {
        std::vector<std::string> cells;
        std::istringstream row(line);
        for (std::string cell; std::getline(row, cell, ',');) {
            // Later cells move up: "5,,7" gives two cells, with 7 at index 1.
            if (!cell.empty()) cells.push_back(cell);
        }
        if (!cells.empty()) rows.push_back(std::move(cells));
    }
    return 0;
}

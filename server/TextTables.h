#pragma once

#include <optional>
#include <string>
#include <vector>

// Tables as people write them; server/masterdata/README.md tells how.
namespace masterdata {

struct Row {
    std::string place;  // "units.txt:12"
    std::vector<std::optional<std::string>> cells;
};

struct Table {
    std::string name;
    std::vector<std::string> columns;
    std::vector<Row> rows;
};

// Throws std::runtime_error that names the place.
std::vector<Table> readTables(const std::string& path);
void writeTables(const std::string& path, const std::vector<Table>& tables);

}  // namespace masterdata

/*
 * Loads the text tables once and answers queries by going through their rows. Both all and one
 * rest on each, which does the matching and stops when its callback says so. A Row is only a pair
 * of pointers into the loaded tables, so it must not outlive the Rows it came from.
 */
#include "server/Rows.h"

#include "server/Dates.h"

#include <algorithm>
#include <cstdlib>
#include <limits>

namespace world {

const std::string* Rows::Row::find(const std::string& column) const {
    // A default Row, as one returns it when nothing fits, ends here. That is why its readers give
    // "" or 0.
    if (!row) return nullptr;
    auto found = std::find(table->columns.begin(), table->columns.end(), column);
    if (found == table->columns.end()) return nullptr;
    const auto& cell = row->cells[static_cast<std::size_t>(found - table->columns.begin())];
    return cell ? &*cell : nullptr;
}

std::string Rows::Row::text(const std::string& column) const {
    const std::string* cell = find(column);
    return cell ? *cell : "";
}

int Rows::Row::number(const std::string& column) const {
    // Cuts off decimals: "2.9" reads as 2.
    return static_cast<int>(real(column));
}

double Rows::Row::real(const std::string& column) const {
    const std::string* cell = find(column);
    return cell ? std::atof(cell->c_str()) : 0;
}

std::time_t Rows::Row::date(const std::string& column, std::time_t otherwise) const {
    return timeOf(text(column), otherwise);
}

Json Rows::Row::json() const {
    Json::Map members;
    for (std::size_t i = 0; row && i < row->cells.size(); ++i) {
        // Empty cells are left out, and filled ones go in as text, numbers too.
        if (row->cells[i]) members[table->columns[i]] = *row->cells[i];
    }
    return members;
}

Rows::Rows(const std::string& path) {
    for (masterdata::Table& table : masterdata::readTables(path)) {
        // Tables of one name are kept side by side in reading order, as their columns may differ.
        tables[table.name].push_back(std::move(table));
    }
}

// Until the function answers false.
template <class Function>
void Rows::each(const std::string& name, const Where& where, const Function& function) const {
    auto parts = tables.find(name);
    if (parts == tables.end()) return;
    for (const masterdata::Table& table : parts->second) {
        std::vector<std::pair<std::size_t, const std::string*>> cells;
        for (const auto& wanted : where) {
            auto column = std::find(table.columns.begin(), table.columns.end(), wanted.first);
            // A table without a wanted column is skipped whole, as the sizes then differ.
            if (column == table.columns.end()) break;
            cells.emplace_back(column - table.columns.begin(), &wanted.second.text);
        }
        if (cells.size() != where.size()) continue;
        for (const masterdata::Row& row : table.rows) {
            bool fits = std::all_of(cells.begin(), cells.end(), [&](const auto& wanted) {
                // Compared as text: 1 finds "1" but not "01". An empty cell matches "".
                return row.cells[wanted.first].value_or("") == *wanted.second;
            });
            // Leaves the remaining tables of that name too, not just this one.
            if (fits && !function(Row(&table, &row))) return;
        }
    }
}

std::vector<Rows::Row> Rows::all(const std::string& table, const Where& where) const {
    std::vector<Row> rows;
    each(table, where, [&](const Row& row) {
        rows.push_back(row);
        return true;
    });
    return rows;
}

Rows::Row Rows::one(const std::string& table, const Where& where) const {
    Row found;
    each(table, where, [&](const Row& row) {
        found = row;
        return false;
    });
    return found;
}

bool Rows::isOpen(const Row& row, std::time_t now) {
    // Both ends belong to the period.
    return row.date("start_date") <= now &&
           now <= row.date("end_date", std::numeric_limits<std::time_t>::max());
}

}  // namespace world

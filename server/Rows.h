#pragma once

#include "server/Json.h"
#include "server/TextTables.h"

#include <ctime>
#include <map>
#include <string>
#include <utility>
#include <vector>

namespace world {

// The rows of the text tables, to be asked:
//
//     rows.one("stages", {{"quest_id", 1}, {"stage_id", 2}}).number("stamina")
//
// A row that isn't there, and an empty cell, read as 0 or "".
class Rows {
public:
    class Row {
    public:
        Row() = default;
        Row(const masterdata::Table* table, const masterdata::Row* row) : table(table), row(row) {}

        explicit operator bool() const { return row; }
        bool has(const std::string& column) const { return find(column) != nullptr; }
        std::string text(const std::string& column) const;
        int number(const std::string& column) const;
        double real(const std::string& column) const;
        std::time_t date(const std::string& column, std::time_t otherwise = 0) const;
        // Its filled cells, for fromJson.
        Json json() const;

    private:
        const std::string* find(const std::string& column) const;

        const masterdata::Table* table = nullptr;
        const masterdata::Row* row = nullptr;
    };

    struct Value {
        std::string text;
        Value(int number) : text(std::to_string(number)) {}
        Value(const char* text) : text(text) {}
        Value(std::string text) : text(std::move(text)) {}
    };
    using Where = std::vector<std::pair<std::string, Value>>;

    // Throws std::runtime_error when the file can't be read.
    explicit Rows(const std::string& path);

    // In the tables' order.
    std::vector<Row> all(const std::string& table, const Where& where = {}) const;
    Row one(const std::string& table, const Where& where) const;  // the first
    // Without a period, from ever and for ever.
    static bool isOpen(const Row& row, std::time_t now);

private:
    template <class Function>
    void each(const std::string& table, const Where& where, const Function& function) const;

    std::map<std::string, std::vector<masterdata::Table>> tables;  // one may stand in several files
};

}  // namespace world

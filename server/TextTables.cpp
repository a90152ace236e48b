/*
 * Turns text files into tables of optional cells and back. Reading goes line by line: a bracketed
 * name opens a table, and the lines after it are split at the bars, counted against the columns
 * and made into cells. A ".." makes the reader wait for the next row, from which, with the row
 * before, the ones between are worked out. An empty cell stands for no value and a quoted one for
 * text, so a written file keeps nulls and empty texts apart.
 */
#include "server/TextTables.h"

#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <ctime>
#include <filesystem>
#include <fstream>
#include <stdexcept>
#include <utility>

namespace masterdata {
namespace {

std::string trim(const std::string& text) {
    std::size_t first = text.find_first_not_of(" \t\r"), last = text.find_last_not_of(" \t\r");
    return first == std::string::npos ? "" : text.substr(first, last - first + 1);
}

// Empty parts are kept: "a||b" gives three and "a|" gives two. The count is one more than that of
// the bars, which the check against the columns relies on.
std::vector<std::string> split(const std::string& line) {
    std::vector<std::string> parts;
    std::size_t start = 0;
    for (std::size_t bar; (bar = line.find('|', start)) != std::string::npos; start = bar + 1) {
        parts.push_back(trim(line.substr(start, bar - start)));
    }
    parts.push_back(trim(line.substr(start)));
    return parts;
}

// The whole text must be a date; anything behind it gives none. The fields are read as UTC and
// dateText writes UTC, so the machine's time zone doesn't shift a date.
std::optional<std::time_t> dateOf(const std::optional<std::string>& text) {
    std::tm fields{};
    const char* end = text ? strptime(text->c_str(), "%Y-%m-%d %H:%M:%S", &fields) : nullptr;
    return end && !*end ? std::optional(timegm(&fields)) : std::nullopt;
}

std::string dateText(std::time_t moment) {
    char text[32];
    std::strftime(text, sizeof text, "%Y-%m-%d %H:%M:%S", std::gmtime(&moment));
    return text;
}

// "monday+3" or "monday+3 15:00:00": a day of this week or of another, as the game's clock (Japan's) has it.
std::optional<std::string> dayOfWeek(const std::string& text) {
    int days = 0, end = 0;
    char time[16] = "00:00:00";
    if (text.compare(0, 6, "monday") != 0) return std::nullopt;
    const std::string rest = text.substr(6);
    // The time may be missing. Each %n notes how far the scan has come: for "+3 15:00:00" end is
    // first 2, then 11, the full length. If anything is left over, the text is no day and the cell
    // keeps it as plain text.
    if (!rest.empty() && std::sscanf(rest.c_str(), "%d%n %8[0-9:]%n", &days, &end, time, &end) < 1)
        return std::nullopt;
    if (static_cast<std::size_t>(end) != rest.size()) return std::nullopt;
    constexpr std::time_t kDay = 24 * 60 * 60, kMondayOfEpoch = 4;  // the first one came four days after
    const std::time_t today = (std::time(nullptr) + 9 * 60 * 60) / kDay;
    // On day 10 after the epoch this gives 10 - (10 - 4) % 7 = 4, a Monday, and "+3" makes it day
    // 7.
    const std::time_t day = (today - (today - kMondayOfEpoch) % 7 + days) * kDay;
    return dateText(day).substr(0, 11) + time;
}

// A row is a line, so its line breaks are written as "\n".
const std::string kLineBreak = "\\n";

std::string replaceAll(std::string text, const std::string& from, const std::string& to) {
    // Going on behind the replacement keeps it from being searched again. An empty "from" would
    // loop forever.
    for (std::size_t at = 0; (at = text.find(from, at)) != std::string::npos; at += to.size())
        text.replace(at, from.size(), to);
    return text;
}

std::optional<std::string> cell(const std::string& text) {
    if (text.empty()) return std::nullopt;
    // This runs before the quotes are taken off, so a quoted "monday" stays text.
    if (auto date = dayOfWeek(text)) return date;
    bool isQuoted = text.size() > 1 && text.front() == '"' && text.back() == '"';
    return replaceAll(isQuoted ? text.substr(1, text.size() - 2) : text, kLineBreak, "\n");
}

bool isNumber(const std::optional<std::string>& text) {
    if (!text || text->empty()) return false;
    char* end;
    std::strtod(text->c_str(), &end);
    return !*end;
}

// The rows between two: the first number that differs counts by one, other numbers and dates go along.
std::vector<Row> between(const Row& first, const Row& last) {
    std::vector<Row> rows;
    int steps = 0;
    for (std::size_t i = 0; i < first.cells.size() && !steps; ++i) {
        if (first.cells[i] == last.cells[i]) continue;
        if (isNumber(first.cells[i]) && isNumber(last.cells[i])) {
            steps = std::atoi(last.cells[i]->c_str()) - std::atoi(first.cells[i]->c_str());
        }
        // The first column that differs must be a number, so a text or date that changes further
        // left throws. Two equal rows don't get here and have nothing between them.
        if (steps < 1) throw std::runtime_error(last.place + ": \"..\" needs a number that grows");
    }
    for (int step = 1; step < steps; ++step) {
        Row row = first;
        for (std::size_t i = 0; i < row.cells.size(); ++i) {
            const auto begin = dateOf(first.cells[i]), end = dateOf(last.cells[i]);
            if (begin && end) row.cells[i] = dateText(*begin + (*end - *begin) / steps * step);
            if (!isNumber(first.cells[i]) || !isNumber(last.cells[i])) continue;
            double from = std::atof(first.cells[i]->c_str()), to = std::atof(last.cells[i]->c_str());
            // From 1|100 to 4|400 there are 3 steps, which gives 2|200 and 3|300; fractions are
            // rounded. Texts and the place stay those of the first row.
            row.cells[i] = std::to_string(std::llround(from + (to - from) * step / steps));
        }
        rows.push_back(row);
    }
    return rows;
}

}  // namespace

std::vector<Table> readTables(const std::string& path) {
    std::ifstream stream(path);
    if (!stream) throw std::runtime_error("can't read " + path);
    std::vector<Table> tables;
    bool isFilling = false;
    int number = 0;
    const std::string name = std::filesystem::path(path).filename().string();
    for (std::string line; std::getline(stream, line);) {
        const std::string place = name + ":" + std::to_string(++number);
        line = trim(line);
        if (line.empty() || line[0] == '#') continue;
        if (line[0] == '[') {
            std::size_t end = line.find(']');
            if (end == std::string::npos || isFilling) throw std::runtime_error(place + ": unexpected table");
            tables.push_back({line.substr(1, end - 1), split(line.substr(end + 1)), {}});
            continue;
        }
        if (tables.empty()) throw std::runtime_error(place + ": a row without a table");
        Table& table = tables.back();
        if (line == "..") {
            if (table.rows.empty()) throw std::runtime_error(place + ": \"..\" needs a row before it");
            isFilling = true;
            continue;
        }
        Row row{place, {}};
        for (const std::string& text : split(line)) row.cells.push_back(cell(text));
        // between walks two rows by one index, so their lengths must agree before it is called.
        if (row.cells.size() != table.columns.size()) {
            throw std::runtime_error(place + ": " + std::to_string(row.cells.size()) + " values for " +
                                     std::to_string(table.columns.size()) + " columns");
        }
        if (isFilling) {
            for (Row& filled : between(table.rows.back(), row)) table.rows.push_back(filled);
            isFilling = false;
        }
        table.rows.push_back(row);
    }
    if (isFilling) throw std::runtime_error(path + ": \"..\" needs a row after it");
    return tables;
}

void writeTables(const std::string& path, const std::vector<Table>& tables) {
    std::ofstream stream(path);
    for (const Table& table : tables) {
        stream << '[' << table.name << ']';
        const char* separator = " ";
        for (const std::string& column : table.columns) stream << std::exchange(separator, "|") << column;
        stream << '\n';
        for (const Row& row : table.rows) {
            separator = "";
            for (const auto& cell : row.cells) {
                stream << std::exchange(separator, "|");
                // The quotes keep an empty text, blanks, and a bracket that would begin a table.
                if (cell) stream << '"' << replaceAll(*cell, "\n", kLineBreak) << '"';
            }
            stream << '\n';
        }
    }
    // A file that couldn't be opened ends up here too, as the stream keeps its error through the
    // writes.
    if (!stream.flush()) throw std::runtime_error("can't write " + path);
}

}  // namespace masterdata

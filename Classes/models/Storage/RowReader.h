#pragma once

#include "libs/Quorvane/Time/DateTime.h"

#include <cstdlib>
#include <string>
#include <vector>

// Reads a query's row from the left to the right. What is no number is 0.
class RowReader {
public:
    explicit RowReader(const std::vector<std::string>& row) : next(row.begin()) {}

    const std::string& text() { return *next++; }
    int number() { return static_cast<int>(bigNumber()); }
    long long bigNumber() { return std::strtoll(text().c_str(), nullptr, 10); }
    Quorvane::DateTime date(const Quorvane::DateTime& ifEmpty) {
        const std::string& date = text();
        return date.empty() ? ifEmpty : Quorvane::DateTime::fromString(date);
    }
    float real() { return std::strtof(text().c_str(), nullptr); }

private:
    std::vector<std::string>::const_iterator next;
};

#pragma once

#include "libs/Quorvane/Time/DateTime.h"

#include <algorithm>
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
    // The whole part of a REAL column, whose large numbers come as "2.5e+15".
    long long wholeReal() {
        constexpr double kMost = 9.2e18;
        return static_cast<long long>(std::clamp(std::strtod(text().c_str(), nullptr), -kMost, kMost));
    }

private:
    std::vector<std::string>::const_iterator next;
};

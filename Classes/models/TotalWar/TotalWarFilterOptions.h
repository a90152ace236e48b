#pragma once

#include "Classes/models/Unit/UnitColor.h"

#include <array>
#include <string>
#include <vector>

// What the player wants when a corps is formed automatically.
class TotalWarFilterOptions {
public:
    TotalWarFilterOptions() = default;
    TotalWarFilterOptions(const TotalWarFilterOptions&) = default;
    explicit TotalWarFilterOptions(const TotalWarFilterOptions* other) : TotalWarFilterOptions(*other) {}
    TotalWarFilterOptions& operator=(const TotalWarFilterOptions&) = default;

    bool keepExisting = false;  // fill only what is empty
    UnitColor color = UnitColor::Red;
    // How much each of seven ability categories counts, in the order of
    // `TotalWarAutoFormLogic::getCategories`; 0: not wanted.
    std::array<int, 7> abilityWeights{};
    std::vector<std::string> abilities;  // the chosen categories' keys, for the dialog
    // Of main units, by their names; empty: any.
    std::vector<std::string> types, tribes;
};

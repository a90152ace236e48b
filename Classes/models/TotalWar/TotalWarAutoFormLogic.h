#pragma once

#include "Classes/models/Unit/UnitModel.h"

#include <array>
#include <map>
#include <string>
#include <vector>

// From whom an automatically formed corps is put together.
class TotalWarAutoFormLogic {
public:
    using Units = std::vector<UnitModel*>;  // held elsewhere
    using UnitsByColor = std::map<UnitColor, Units>;

    // What the other units of a union unit should have in common with its main unit.
    struct UnitInfo {
        UnitColor color = UnitColor::Red;
        std::string type;
        std::vector<std::string> tribes = {"", ""};
    };

    static void sortByCostDesc(Units& units);
    static void sortByCostAsc(Units& units);
    // Adds each unit to the list of its colour, and to those of the other colours. Each colour gets a list.
    static void setUnitListByAttribute(const Units& units, UnitsByColor& sameColor,
                                       UnitsByColor& otherColors);
    // The categories of abilities that the player can weigh, in the words of the abilities.
    static std::array<std::string, 7> getCategories();
};

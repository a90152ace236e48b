#pragma once

#include "Classes/models/TotalWar/TotalWarUnionUnitModel.h"

#include <string>

// What a union unit takes from the unit in one of its places, in words: of its skill, its crash skill or one
// of its abilities. Empty for a main unit, for weapons, without a unit, and where it has nothing to lend.
struct SlotText {
    std::string name, description;
    std::string turns;  // a skill's level, and the turns that it takes to charge
};

std::string skillTurnsOf(int level, int turns);
SlotText slotTextOf(UnitModel* unit, TotalWarUnionSlotType slot);
std::string nameOf(TotalWarUnionSlotType slot);  // "Crash skill"
std::string tribesOf(const UnitModel& unit);     // one or two

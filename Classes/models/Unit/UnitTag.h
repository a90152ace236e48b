#pragma once

#include "Classes/models/Unit/UnitModel.h"

#include <string>

// A word on what a unit does, as a badge shows it, and where the unit has it from.
class UnitModel::UnitTag : public Quorvane::ModelBase {
public:
    enum TagTypeFlag { LeaderSkill = 1, Skill = 2, CrashSkill = 4, Ability = 8, Weapon = 16 };

    static UnitTag* create(int kind, const std::string& description, const std::string& icon, bool active);

    int tagTypes = 0;    // all of the flags that apply
    bool active = true;  // false: only abilities that are still locked
    std::string description, icon;
};

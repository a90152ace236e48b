#pragma once

#include "Classes/models/Unit/Skill/CrashSkillModel.h"
#include "Classes/models/Unit/Skill/SkillModel.h"
#include "Classes/models/Unit/UnitModel.h"

#include <string>
#include <vector>

class TotalWarUnionUnitModel;

// Who fights in a total war for one of the player's union units: its main unit, with what the other places
// give it. None of it is saved.
struct UnionFighter {
    explicit UnionFighter(TotalWarUnionUnitModel& source);

    RefPtr<UnitModel> unit;  // null without a main unit
    engine::Vector<AbilityModel*> abilities;
    // Those of the unit that gives the skill, and the names by which that unit knows it and its crash skill.
    std::vector<SkillModel*> choices, stages;
    std::string skillName, crashSkillName;

private:
    void takeSkill(UnitModel& giver);
    void takeCrashSkill(UnitModel& giver);
    void takeWeapons(UnitModel& giver);
    int skin() const;
};

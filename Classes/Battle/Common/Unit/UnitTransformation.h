#pragma once

#include <functional>

class UnitModel;

namespace Battle {

class UnitNode;

// Makes a unit of the party into another one of the master data, with all that this one can do.
class UnitTransformation {
public:
    int unitId = 0, level = 1, skillLevel = 1;
    int skinId = 0;       // 0: none
    int skillPoints = 0;  // granted at once
    bool isBack = false;  // into itself: that counts as no use of a skill
    // When the new abilities have worked, if the party's hit points are to be shown anew.
    std::function<void()> hpChanged;

    bool isPossible() const;  // there is such a unit; if not, it is logged
    // Without such a unit the old one stays.
    void applyTo(UnitNode& unit) const;

private:
    void removeAbilities(UnitNode& unit) const;
    static void replaceSkills(UnitNode& unit, ::UnitModel& source);
    static void addAbilities(UnitNode& unit, ::UnitModel& source);
};

}  // namespace Battle

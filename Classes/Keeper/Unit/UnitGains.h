#pragma once

class UnitModel;

// What a unit gains from those that are spent on it, as enhancement and awakening both count.

// The highest plus limit that any unit can have.
int highestPlusLimit();
// One of the four plus counts, which share the limit.
int computeLimitbreak(int limit, int own, int added, int others);
// Plus counts, HP served first, then attack, defence and heal.
void addPlusCounts(UnitModel* unit, int hp, int attack, int defense, int heal);
void addSkillLevels(UnitModel* unit, int levels);
// So many units of its own line: their plus counts, skill levels and potentials.
void inherit(UnitModel* unit, UnitModel* from, int count);
// The part of their plus limit that is more than everybody's.
int extendedLimitOf(const UnitModel* unit);

#pragma once

namespace Battle {

class UnitNode;

// Every skill of the unit, and every stage of one that grows, can be used at once.
void fillSkillGauges(UnitNode& unit);
void fillPartySkillGauges();

}  // namespace Battle

// Attacks that take a share of what their targets have left.
#pragma once

#include "Classes/Battle/Common/Damage/DamageInfo.h"

#include <string>
#include <vector>

namespace Battle {
class CharacterNode;
class DamageController;
}  // namespace Battle

namespace Battle::Gravity {

// An enemy chooses one unit, but those that are set to strike back draw it on themselves.
std::vector<CharacterNode*> findTargets(CharacterNode* performer, const std::string& target);

// Raises the records by the performer's statuses, and deals them. The party has one pool of hit points: only
// the first record counts.
void apply(DamageController& damage, CharacterNode* performer, std::vector<DamageInfo>& records);

}  // namespace Battle::Gravity

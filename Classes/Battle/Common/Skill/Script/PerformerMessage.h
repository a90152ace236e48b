#pragma once

#include "Classes/Battle/Common/Framework.h"

namespace Battle {

class CharacterNode;
class SkillFactorNode;

// Asks for the effect's animation on its performer: "damage_info", one record that also carries the value,
// and "effect". To be published.
Message* performerMessage(const SkillFactorNode& effect, CharacterNode* performer, int type,
                          long long value = 0);

}  // namespace Battle

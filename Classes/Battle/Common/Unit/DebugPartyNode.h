#pragma once

#include "Classes/Battle/Common/Unit/PartyNode.h"

namespace Battle {

// The party of a battle that is being debugged.
class DebugPartyNode : public PartyNode {};

}  // namespace Battle

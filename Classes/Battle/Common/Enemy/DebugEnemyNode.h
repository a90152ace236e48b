#pragma once

#include "Classes/Battle/Common/Enemy/EnemyNode.h"

namespace Battle {

// An enemy of a battle that is being debugged.
class DebugEnemyNode : public EnemyNode {};

}  // namespace Battle

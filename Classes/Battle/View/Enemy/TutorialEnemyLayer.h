#pragma once

#include "Classes/Battle/View/Enemy/EnemyLayer.h"

namespace Battle {

// An enemy of the tutorial's battle.
class TutorialEnemyLayer : public EnemyLayer {};

}  // namespace Battle

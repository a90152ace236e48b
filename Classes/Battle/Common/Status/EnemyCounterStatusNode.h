#pragma once

#include "Classes/Battle/Common/Status/NewCounterStatusNode.h"

namespace Battle {

// An enemy's counter: it lasts as long as the enemy that put it on.
class EnemyCounterStatusNode : public NewCounterStatusNode {
public:
    EnemyCounterStatusNode() : NewCounterStatusNode("EnemyCounterStatusNode") {}
};

}  // namespace Battle

#pragma once

#include "Classes/Battle/Common/Status/EnhanceStatusNode.h"

namespace Battle {

// The same on an enemy, or put on by one.
class EnemyEnhanceStatusNode : public EnhanceStatusNode {
public:
    using EnhanceStatusNode::EnhanceStatusNode;
};

}  // namespace Battle

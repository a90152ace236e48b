#pragma once

#include "Classes/Battle/Common/Status/Attack/AllAttackCommandStatusNode.h"

namespace Battle {

// Strengthens the attack of units that join in.
class EnhanceAllAttackCommandStatusNode : public AllAttackCommandStatusNode {
public:
    explicit EnhanceAllAttackCommandStatusNode(const char* type = "EnhanceAllAttackCommandStatusNode")
        : AllAttackCommandStatusNode(type) {}
};

}  // namespace Battle

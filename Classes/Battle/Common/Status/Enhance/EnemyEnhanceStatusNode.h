#pragma once

#include "Classes/Battle/Common/Status/Enhance/EnhanceStatusNode.h"

namespace Battle {

// The same for an enemy: the newest change of a value is the only one.
class EnemyEnhanceStatusNode : public EnhanceStatusNode {
public:
    using EnhanceStatusNode::EnhanceStatusNode;
    void checkOverrideStatus(NodeBase* target, bool override) override {
        if (override) replaceEquals(target);
    }
};

}  // namespace Battle

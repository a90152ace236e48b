#include "Classes/Battle/Common/Status/Tolerance/ToleranceDelayStatusNode.h"

#include "Classes/Battle/Common/Status/Hindrance/DelayStatusNode.h"
#include "Classes/Battle/Common/Status/Hindrance/HurryStatusNode.h"

namespace Battle {

bool ToleranceDelayStatusNode::isTargetStatus(NodeBase* status) const {
    return dynamic_cast<DelayStatusNode*>(status) || dynamic_cast<HurryStatusNode*>(status);
}

void ToleranceDelayStatusNode::checkOverrideStatus(NodeBase* target, bool override) {
    if (!override) return;
    for (auto* other : target->GetChildren<ToleranceDelayStatusNode>()) {
        if (!other->isAbility() && other->getToleranceEffect() == getToleranceEffect()) other->deleteNode();
    }
}

void ToleranceDelayStatusNode::updateTurn() {
    if (getToleranceCount() != 0) return StatusNodeBase::updateTurn();
    deleteNode();
    postOwnerUpdate();
}

}  // namespace Battle

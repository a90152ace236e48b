#include "Classes/Battle/Common/Status/Attack/AllAttackCommandStatusNode.h"

namespace Battle {

void AllAttackCommandStatusNode::checkOverrideStatus(NodeBase* target, bool override) {
    if (!override) return;
    for (auto* command : target->GetChildren<AllAttackCommandStatusNode>()) {
        if (!command->isAbility()) command->deleteNode();
    }
}

}  // namespace Battle

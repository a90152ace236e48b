/*
 * Merges an equal older poison into the new one and deletes it; poisons from abilities stay.
 */
#include "Classes/Battle/Common/Status/OverTime/PoisonStatusNode.h"

namespace Battle {

void PoisonStatusNode::checkOverrideStatus(NodeBase* target, bool override) {
    if (!override) return;
    for (auto* poison : target->GetChildren<PoisonStatusNode>()) {
        if (poison->isAbility() || !equals(poison)) continue;
        // With "val" 100, "rate" 0.5 and an older poison of 30, the new "val" is 80.
        GetModel()->SetValue("val", getDamageValue() * getDamageRate() + poison->getDamageValue());
        poison->deleteNodeImmediately();
    }
}

}  // namespace Battle

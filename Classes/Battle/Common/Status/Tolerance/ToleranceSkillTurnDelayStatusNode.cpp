#include "Classes/Battle/Common/Status/Tolerance/ToleranceSkillTurnDelayStatusNode.h"

namespace Battle {

int ToleranceSkillTurnDelayStatusNode::getRate() {
    const float rate = real("rate") * 100;
    return static_cast<int>(isEveryTimeCondition() ? rate * static_cast<float>(getTotalInvokeCount()) : rate);
}

void ToleranceSkillTurnDelayStatusNode::checkOverrideStatus(NodeBase* target, bool override) {
    if (!override) return;
    for (auto* other : target->GetChildren<ToleranceSkillTurnDelayStatusNode>()) {
        if (!other->isAbility() && other->number("invoker_index") == number("invoker_index"))
            other->deleteNode();
    }
}

}  // namespace Battle

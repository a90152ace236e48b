#include "Classes/Battle/Common/Status/Enhance/ExtraTapStatusNode.h"

#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"

#include <algorithm>

namespace Battle {

bool ExtraTapStatusNode::addTo(NodeBase* target, bool override) {
    if (!addTo(target, override, true)) return false;
    onInvokeAbility(target, 1);
    return true;
}

void ExtraTapStatusNode::onInvokeAbility(NodeBase* owner, int) {
    auto* unit = dynamic_cast<UnitNode*>(owner);
    if (unit) unit->setTapCount(std::max(1, unit->getCurrentTapCount() + getAdditionalTapCount()));
}

bool EnemyExtraTapStatusNode::isInSkill() const {
    const auto* battle = dynamic_cast<const BattleManager*>(GetManager());
    return battle && battle->getCurrentState().isState(StateId::Skill);
}

bool EnemyExtraTapStatusNode::addTo(NodeBase* target, bool override) {
    if (isInSkill() && real("val") >= 0) return ExtraTapStatusNode::addTo(target, override);
    if (!addTo(target, override, true)) return false;
    constexpr int kUsualTaps = 3;
    if (auto* unit = dynamic_cast<UnitNode*>(target)) {
        unit->setTapCount(std::min(unit->getCurrentTapCount(), getAdditionalTapCount() + kUsualTaps));
    }
    return true;
}

void EnemyExtraTapStatusNode::checkOverrideStatus(NodeBase* target, bool override) {
    if (isInSkill()) return ExtraTapStatusNode::checkOverrideStatus(target, override);
    if (override) replaceEquals(target);
}

}  // namespace Battle

#include "Classes/Battle/Common/Status/Enhance/SkillPointBoostStatusNode.h"

#include "Classes/Battle/Common/Status/Condition/StatusConditionManager.h"
#include "Classes/Battle/Common/Status/Hindrance/HungupStatusNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"

namespace Battle {

void SkillPointBoostStatusNode::onInvokeAbility(NodeBase* owner, int count) {
    auto* unit = dynamic_cast<UnitNode*>(owner);
    if (!unit || getSkillPoint() <= 0 || hasActiveStatus<HungupStatusNode>(unit)) return;
    for (int i = 0; i < count; ++i) {
        unit->addSkillPoint(getSkillPoint(), false);
        if (auto* display = StatusConditionManager::display) display->showSkillBoost(unit, getSkillPoint());
    }
}

}  // namespace Battle

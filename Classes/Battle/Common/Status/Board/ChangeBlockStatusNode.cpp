#include "Classes/Battle/Common/Status/Board/ChangeBlockStatusNode.h"

#include "Classes/Battle/Common/Skill/AbilitySkillNodeBase.h"
#include "Classes/Battle/Common/Skill/Board/Change/ChangeBlockSkillNode.h"
#include "Classes/Battle/Common/Status/Hindrance/AbilityLockStatusNode.h"
#include "Classes/Battle/Common/Status/Hindrance/SleepStatusNode.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"

namespace Battle {

void ChangeBlockStatusNode::invoke() {
    if (text("option").empty()) return;
    GetModel()->SetValue("option", "");
    UnitNode* unit = PartyNode::ofBattle()->getUnitAtIndex(number("invoker_index"));
    if (!unit || !abilityNode || hasActiveStatus<SleepStatusNode>(unit) ||
        hasActiveStatus<AbilityLockStatusNode>(unit)) {
        return;
    }
    for (auto* change : abilityNode->GetChildren<ChangeBlockSkillNode>()) change->invoke(unit);
    SkillNodeBase::addInvokeId();
}

}  // namespace Battle

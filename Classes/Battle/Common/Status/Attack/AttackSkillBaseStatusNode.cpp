#include "Classes/Battle/Common/Status/Attack/AttackSkillBaseStatusNode.h"

#include "Classes/Battle/Common/Skill/AbilitySkillNodeBase.h"
#include "Classes/Battle/Common/Skill/Attack/AttackSkillBaseNode.h"
#include "Classes/Battle/Common/Status/Hindrance/AbilityLockStatusNode.h"
#include "Classes/Battle/Common/Status/Hindrance/SleepStatusNode.h"
#include "Classes/Battle/Common/Status/StatusMessage.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "libs/framework/Battle/DefaultManager.h"
#include "libs/framework/Battle/Message.h"

#include <algorithm>
#include <cstdlib>

namespace Battle {

void AttackSkillBaseStatusNode::OnAddToParent(NodeBase* newParent) {
    StatusNodeBase::OnAddToParent(newParent);
    AddStateBeginFunc(StateId::EnemyDead, &AttackSkillBaseStatusNode::onEnemyAllDead);
}

// The next floor is a new turn for its ability: one, however many strikes that has.
void AttackSkillBaseStatusNode::onEnemyAllDead() {
    GetModel()->SetValue("option", "");
    if (!abilityNode) return;
    const auto statuses = abilityNode->getStatuses();
    const auto first = std::find_if(statuses.begin(), statuses.end(), [](StatusNodeBase* status) {
        return dynamic_cast<AttackSkillBaseStatusNode*>(status);
    });
    if (*first != this) return;
    abilityNode->onDecreaseAbilityTurn();
    for (StatusNodeBase* status : statuses) {
        if (status->actsByCount()) status->onDecreaseAbilityTurn();
    }
}

// Several enemies may hit before it can strike.
void AttackSkillBaseStatusNode::onInvokeAbility(NodeBase*, int count) {
    GetModel()->SetValue("option", std::to_string(std::atoi(text("option").c_str()) + count));
}

void AttackSkillBaseStatusNode::invoke() {
    const int count = std::atoi(text("option").c_str());
    if (count == 0) return;
    GetModel()->SetValue("option", "");
    UnitNode* unit = PartyNode::ofBattle()->getUnitAtIndex(number("invoker_index"));
    if (!unit || !abilityNode || hasActiveStatus<SleepStatusNode>(unit) ||
        hasActiveStatus<AbilityLockStatusNode>(unit)) {
        return;
    }
    for (auto* attack : abilityNode->GetChildren<AttackSkillBaseNode>()) {
        for (int i = 0; i < count; ++i) attack->invoke(unit);
    }
    SkillNodeBase::addInvokeId();
    GetManager()->PostMessage(new Message(MessageType::AttackStatusCounter));
}

}  // namespace Battle

#include "Classes/Battle/Common/Status/Barrier/AttackSkillBarrierBaseStatusNode.h"

#include "Classes/Battle/Common/Damage/Arithmetic.h"
#include "Classes/Battle/Common/Damage/DamageController.h"
#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "libs/framework/Battle/Message.h"

namespace Battle {

void AttackSkillBarrierBaseStatusNode::checkOverrideStatus(NodeBase* target, bool) {
    for (auto* older : target->GetChildren<AttackSkillBarrierBaseStatusNode>()) {
        if (!older->isAbility()) older->deleteNode();
    }
}

std::string AttackSkillBarrierBaseStatusNode::getIconName() const {
    if (isOptionInvalid()) return "ico_skillBarrier_Invalid.png";
    return isOptionReflect() ? "ico_skillBarrier_Counter.png" : "ico_skillBarrier_Relief.png";
}

void AttackSkillBarrierBaseStatusNode::invokeReflect(CharacterNode* owner, DamageInfo info) {
    if (!info.invoker || !canReflect(info.invoker, info.attribute)) return;
    const int color = info.attribute != 0 ? info.attribute : static_cast<int>(info.invoker->getAttribute());
    CharacterNode* target = info.invoker->getIndex() == 0 ? PartyNode::currentUnit() : info.invoker;
    if (!target) return;
    const long long points =
        Arithmetic::truncate(static_cast<double>(static_cast<float>(info.value) * getValue()));
    DamageController* damage = BattleManager::getInstance()->getDamageController();
    auto hits = damage->doMinusZero(
        owner, {target}, [points](auto*, auto*) { return points; }, color);
    if (dynamic_cast<EnemyNode*>(owner)) {
        damage->AddSkillDamageToParty(hits, true, true, true, "normal", false);
    } else {
        damage->AddSkillDamageToEnemy(hits, true, true, true);
    }
    auto* message = new Message(MessageType::BarrierReflection);
    message->SetValue(MessageParameter::DamageInfos, hits);
    message->SetValue(MessageParameter::Animation, "sequential");
    GetManager()->PostMessage(message);
}

}  // namespace Battle

/*
 * Holds the steps that the counters share: work out the damage, make records for the targets, deal
 * them to one side and post a message to show them. Subclasses choose performer, targets and side,
 * and call strike first, since the other steps work on its records.
 */
#include "Classes/Battle/Common/Status/Counter/CounterStatusNodeBase.h"

#include "Classes/Battle/Common/Damage/Arithmetic.h"
#include "Classes/Battle/Common/Damage/DamageController.h"
#include "Classes/Battle/Common/Resource/EffectResourceManager.h"
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "Classes/Battle/Common/Unit/CharacterNode.h"
#include "libs/framework/Battle/Message.h"

namespace Battle {
namespace {

DamageController& damageController() {
    return *BattleManager::getInstance()->getDamageController();
}

}  // namespace

void CounterStatusNodeBase::checkOverrideStatus(NodeBase* target, bool override) {
    // Without override, the counters already on the target stay beside the new one.
    if (!override) return;
    for (auto* counter : target->GetChildren<CounterStatusNodeBase>()) {
        // Counters that come from abilities are kept; only the others give way.
        if (!counter->isAbility()) counter->deleteNodeImmediately();
    }
}

int CounterStatusNodeBase::getDamage(CharacterNode* performer) const {
    // An attack of 1001 with "val" 1.5 gives 1501.5 before the conversion to int.
    return Arithmetic::truncate<int>(static_cast<float>(performer->getAttack()) * real("val"));
}

CounterStatusNodeBase::DamageList CounterStatusNodeBase::strike(CharacterNode* performer,
                                                                const std::vector<CharacterNode*>& targets,
                                                                const std::string& animation) const {
    const int color = static_cast<int>(performer->getAttribute());
    // The callback ignores the target, so each one starts from the same damage, and differences
    // between targets arise only inside the controller. The colour passed is the performer's, not
    // the target's.
    DamageList records = damageController().doMinusTargetDefense(
        performer, targets, [this](CharacterNode* attacker, CharacterNode*) { return getDamage(attacker); },
        color);
    constexpr int kPlainRarity = 1;
    // An animation named by the caller wins. An empty name falls back to the single attack
    // animation for the performer's colour, and all records of the strike share the one id.
    const std::string id =
        !animation.empty()
            ? animation
            : EffectResourceManager::getInstance()->getSingleAttackSkillAnimationId(color, kPlainRarity);
    for (DamageInfo& record : records) record.animationId = id;
    return records;
}

void CounterStatusNodeBase::dealToEnemies(DamageList& records) const {
    damageController().AddSkillDamageToEnemy(records, false, true, true);
}

void CounterStatusNodeBase::dealToParty(DamageList& records) const {
    damageController().AddSkillDamageToParty(records, false, true, true, "normal", false);
}

void CounterStatusNodeBase::show(const DamageList& records) const {
    auto* message = new Message(MessageType::Counter);
    message->SetValue(MessageParameter::DamageInfos, records);
    GetManager()->PostMessage(message);
}

}  // namespace Battle

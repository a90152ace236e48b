/*
 * Strikes with an attack that grows with the number of panels that break. The work is split in
 * two: invoke() stores the performer, targets and colours and posts a message that carries the
 * node, then onBlockBreak() gets the count and works out, records and shows the damage from those
 * stored fields. Another invoke() before the answer would overwrite them.
 */
#include "Classes/Battle/Common/Skill/Board/Break/BlockBreakDamageSkillNode.h"

#include "Classes/Battle/Common/Damage/Arithmetic.h"
#include "Classes/Battle/Common/Damage/DamageController.h"
#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "libs/framework/Battle/DefaultManager.h"
#include "libs/framework/Battle/Message.h"

namespace Battle {

void BlockBreakDamageSkillNode::invoke(CharacterNode* newPerformer) {
    performer = newPerformer;
    targets = onSearchAttackTarget(performer);
    attackColor = AttributeDamageSkillNode::findAttribute("color");
    blockColor = has("block_color") ? AttributeDamageSkillNode::findAttribute("block_color") : attackColor;
    if (strikesParty(performer)) {
        for (CharacterNode* target : targets) damageController().addUnitCounterTarget(target, performer);
    }
    // Comes last, as the answer brings only a count and relies on the fields set above.
    publishBlockBreakSkillMessage();
}

void BlockBreakDamageSkillNode::publishBlockBreakSkillMessage() {
    auto* message = new Message(MessageType::BlockBreakDamage);
    message->SetValue("attribute", attackColor);
    message->SetValue("block_attribute", blockColor);
    message->SetValue("skill", this);
    GetManager()->PostMessage(message);
}

void BlockBreakDamageSkillNode::onBlockBreak(int count) {
    constexpr float kDelay = 0.5f;
    // With "val" 0.5 and 6 panels the factor is 3. The function below gives a flat 1 instead when
    // the count is 0 or the performer is null.
    const float factor = static_cast<float>(count * preciseReal("val"));
    DamageList records = damageController().doMinusTargetDefense(
        performer, targets,
        [=](CharacterNode*, CharacterNode*) {
            if (count == 0 || !performer) return 1LL;
            return Arithmetic::skillAttack(performer->getAttack(), factor, getLevelupValue());
        },
        attackColor);
    if (strikesParty(performer)) {
        damageController().AddSkillDamageToParty(records, false, true, true, "normal", false);
    } else {
        damageController().AddSkillDamageToEnemy(records, true, true, true);
    }
    playSkillEffectAnimation(performer, records, text("target"), kDelay);
}

}  // namespace Battle

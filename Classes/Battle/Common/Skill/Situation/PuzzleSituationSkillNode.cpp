/*
 * Computes the damage of an attack fed by panels and chooses how it is shown. The shares must have
 * been read from the board's answer before the damage is asked for. findDamage gives the part that
 * depends on the panels and can be overridden, while onCalcSkillAttackValue adds the fixed part
 * for each variant alike.
 */
#include "Classes/Battle/Common/Skill/Situation/PuzzleSituationSkillNode.h"

#include "Classes/Battle/Common/Damage/Arithmetic.h"
#include "Classes/Battle/Common/Damage/DamageInfo.h"
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "Classes/Battle/Common/Unit/CharacterNode.h"
#include "libs/framework/Battle/Message.h"

#include <algorithm>

namespace Battle {

float PuzzleSituationSkillNode::findDamage(CharacterNode* invoker) const {
    // Without an invoker the attack counts as 0, which leaves "min_damage" alone.
    const auto attack = static_cast<float>(invoker ? invoker->getAttack() : 0);
    return SituationPanels::sum(shares, attack * real("val"));
}

long long PuzzleSituationSkillNode::onCalcSkillAttackValue(CharacterNode* invoker, int) {
    // "min_damage" is added, not used as a floor; the floor is 1. With attack 1000, "val" 1.5,
    // shares of 0.5 and 0.25 and "min_damage" 100 the result is 1125 + 100 = 1225.
    return std::max(1LL, Arithmetic::truncate(findDamage(invoker) + real("min_damage")));
}

// An enemy's has a message of its own, which says what becomes of the panels.
void PuzzleSituationSkillNode::playSkillEffectAnimation(CharacterNode* invoker,
                                                        std::vector<DamageInfo>& records,
                                                        std::string target) {
    const std::string id = getAnimationId(""), breakType = text("break_type", "absorb");
    // An enemy's skill with an animation of its own is shown the usual way, except for
    // "absorb_gravity", which needs the message below to pass on its break type.
    if (!isOfEnemy(invoker) || (!id.empty() && breakType != "absorb_gravity")) {
        return BlockBreakAttackSkillNode::playSkillEffectAnimation(invoker, records, std::move(target));
    }
    auto* message = new Message(MessageType::PuzzleSituationEffect);
    message->SetValue(MessageParameter::DamageInfos, records);
    message->SetValue(MessageParameter::Animation, !id.empty()            ? id
                                                   : target == "unit_all" ? "parallel"
                                                                          : "sequential");
    message->SetValue("breakType", breakType);
    publishMessage(message);
}

}  // namespace Battle

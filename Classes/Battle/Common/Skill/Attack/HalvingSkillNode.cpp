/*
 * Replaces the attack-based blow by one that takes a share of the targets' remaining hit points.
 * Gravity picks the targets, the damage controller makes the records from the rate, and Gravity
 * raises and deals them. What follows depends on the side struck: against enemies the usual skill
 * effect is played, while against the party a message carries the damage, the performer and the
 * animation.
 */
#include "Classes/Battle/Common/Skill/Attack/HalvingSkillNode.h"

#include "Classes/Battle/Common/Damage/Arithmetic.h"
#include "Classes/Battle/Common/Damage/DamageController.h"
#include "Classes/Battle/Common/Skill/Attack/Gravity.h"
#include "Classes/Battle/Common/Skill/Description/SkillCategory.h"
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/framework/Battle/Message.h"

namespace Battle {

HalvingSkillNode::Targets HalvingSkillNode::onSearchAttackTarget(CharacterNode* performer) {
    return Gravity::findTargets(performer, text("target"));
}

// The attack function goes unused, since the strength comes from findRate, which a derived node
// can override.
void HalvingSkillNode::onExecuteDamageFixed(CharacterNode* performer, Targets targets, AttackFunction) {
    DamageList records = damageController().doGravityTargetHp(performer, std::move(targets), findRate());
    // The message below reads records[0], so a strike on the party with no records has to end
    // here. Against enemies an empty list goes on.
    if (records.empty() && strikesParty(performer)) return;
    Gravity::apply(damageController(), performer, records);
    if (!strikesParty(performer)) {
        playSkillEffectAnimation(performer, records, text("target"));
        return;
    }
    auto* message = new Message(MessageType::EnemyBlockBreak);
    // Read after Gravity::apply, so the figure includes what the performer's statuses added.
    message->SetValue(MessageParameter::Damage, Arithmetic::saturate(records[0].value));
    message->SetValue<CharacterNode*>(MessageParameter::Invoker, performer);
    message->SetValue(MessageParameter::Animation, getAnimationId(""));
    publishMessage(message);
}

HalvingSkillNode::Parameters HalvingSkillNode::getParameters() const {
    using namespace SkillDescription;
    // "target" is optional here because the two kinds of skill differ: getDescription demands it
    // for a unit and refuses it for an enemy.
    return parameters(SelectableParameter("target", false, {"enemy_one", "enemy_all"}),
                      FloatParameter("val", true, 0),
                      SelectableParameter("animation", true,
                                          {"fevergauge_down", "damage_gravity_one03", "damage_gravity_one04",
                                           "damage_gravity_one05", "damage_gravity_all03",
                                           "damage_gravity_all04", "damage_gravity_all05"}));
}

std::string HalvingSkillNode::getDescription(SkillCategory category) const {
    using Encode = SkillDescriptionEncode;
    // The rate is a fraction: 0.3 reads "30%". "%g" keeps six significant digits, which hides the
    // small error of the float product.
    const std::string percent = Quorvane::Number::toString(real("val") * 100.0f, "%g") + "%";
    if (category == SkillCategory::Unit) {
        if (!has("target")) {
            throw std::string("エラー: ユニットスキルを利用する場合、targetを必ず設定する");
        }
        return Encode::encodeEnemyTarget(text("target")) + "の残りHP" + percent + "減少";
    }
    Encode::allowOnly(SkillCategory::Enemy, category);
    if (has("target")) throw std::string("エラー: エネミースキルを利用する場合、targetは設定しない");
    return "残りHPの" + percent + "ダメージ！";
}

}  // namespace Battle

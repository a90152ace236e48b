/*
 * Strikes and gives a share of the damage back as HP. The controller works out the records and the
 * absorbed amount in one call; then the damage is booked against the other side, the healing goes
 * to the performer's side, and the animation comes last. An enemy heals itself, while anybody else
 * heals the party, whose HP is shared, and announces it with a message.
 */
#include "Classes/Battle/Common/Skill/Attack/AbsorbDamageSkillNode.h"

#include "Classes/Battle/Common/Damage/DamageController.h"
#include "Classes/Battle/Common/Damage/DamageMessage.h"
#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Skill/Description/SkillCategory.h"
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameterDefine.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/framework/Battle/Message.h"

namespace Battle {

void AbsorbDamageSkillNode::onExecuteDamageFixed(CharacterNode* performer, Targets targets,
                                                 AttackFunction attack) {
    DamageController& damage = damageController();
    // Filled in by the call below, which gets the "heal_ratio". It must be read only after that
    // call.
    long long absorbed = 0;
    DamageList records = damage.doAbsorbTargetDamage(performer, std::move(targets), std::move(attack),
                                                     findAttribute(), preciseReal("heal_ratio"), absorbed);
    // The performer's type alone chooses the side. A performer that is no EnemyNode, even a null
    // one, goes the way of the party.
    if (auto* enemy = dynamic_cast<EnemyNode*>(performer)) {
        damage.AddSkillDamageToParty(records, true, true, true, "normal", false);
        enemy->heal(absorbed);
    } else {
        damage.AddSkillDamageToEnemy(records, true, true, true);
        if (PartyNode* party = PartyNode::ofBattle()) party->setHealHp(absorbed);
        auto* message = new Message(MessageType::Heal);
        // The invoker is null in the message if the performer is no unit, so a receiver has to be
        // ready for that.
        message->SetValue(MessageParameter::Invoker, dynamic_cast<UnitNode*>(performer));
        message->SetValue(MessageParameter::Heal, absorbed);
        message->SetValue(MessageParameter::Type, "heal_party");
        publishMessage(message);
    }
    playSkillEffectAnimation(performer, records, text("target"));
}

AbsorbDamageSkillNode::Parameters AbsorbDamageSkillNode::getParameters() const {
    using namespace SkillDescription;
    // "heal_ratio" is a share, so 0.5 gives back half of the damage.
    return parameters(SelectableParameter("target", true, {"enemy_one", "enemy_all"}, true),
                      SelectableParameter("color", true, SkillParameterDefine::getColorParam(false, false)),
                      FloatParameter("val", true, 0), FloatParameter("heal_ratio", true, 0),
                      SelectableParameter("animation", false, SkillParameterDefine::getDamageSkillEffect()));
}

std::string AbsorbDamageSkillNode::getDescription(SkillCategory category) const {
    using Quorvane::Number;
    SkillDescriptionEncode::allowOnly(SkillCategory::Unit, category);
    // Multiplied in double precision and then narrowed, so that the tiny error of a share like
    // 0.29 is gone before printing: 0.29 reads as 29, and 0.5 as 50.
    const auto percent = static_cast<float>(preciseReal("heal_ratio") * 100);
    return SkillDescriptionEncode::encodeEnemyTarget(text("target")) + "に攻撃力の" +
           Number::toString(real("val"), "%g") + "倍ダメージ(与えたダメージの" +
           Number::toString(percent, "%g") + "%でHP回復)";
}

}  // namespace Battle

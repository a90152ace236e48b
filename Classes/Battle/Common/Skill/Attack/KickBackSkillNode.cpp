/*
 * Turns the hit points left on the performer's side into the strength of a blow.
 * onCalcSkillAttackValue hands the performer to findDamage, which gets a whole percent from
 * hpPercent and picks one of five multipliers by it. onExecuteDamageFixed leaves the blow itself
 * to AttackSkillBaseNode and then posts a KickBack message about it. LaughterAttackSkillNode
 * inherits both steps and replaces just the parameters and the text.
 */
#include "Classes/Battle/Common/Skill/Attack/KickBackSkillNode.h"

#include "Classes/Battle/Common/Damage/Arithmetic.h"
#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Skill/Description/SkillCategory.h"
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameterDefine.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "libs/framework/Battle/DefaultManager.h"
#include "libs/framework/Battle/Message.h"

namespace Battle {
namespace {

// Whole percent that the performer has left: an enemy of its own, a unit of the party's.
long long hpPercent(CharacterNode* performer) {
    // A performer that is no enemy is measured by the hit points of the whole party, not its own.
    // With neither an enemy nor a party, both numbers stay 0.
    auto* enemy = dynamic_cast<EnemyNode*>(performer);
    const PartyNode* party = enemy ? nullptr : PartyNode::ofBattle();
    const long long most = enemy ? enemy->getMaxHp() : party ? party->getMaxHp() : 0;
    const long long left = enemy ? enemy->getHp() : party ? party->getCurrentHp() : 0;
    // Integer division drops the fraction: 209 of 1000 gives 20. A maximum of 0 gives 0 percent
    // instead of a division by zero, and findDamage then takes the lowest band.
    return most == 0 ? 0 : Arithmetic::multiply(left, 100) / most;
}

}  // namespace

long long KickBackSkillNode::findDamage(CharacterNode* performer) {
    if (!performer) return 0;
    const long long percent = hpPercent(performer);
    // The bands see the percent without its fraction, so 209 of 1000 still takes "val5", and 210
    // is the first to take "val4".
    const char* band = percent <= 20   ? "val5"
                       : percent <= 40 ? "val4"
                       : percent <= 60 ? "val3"
                       : percent <= 80 ? "val2"
                                       : "val1";
    // The level-up value is a percentage on top: 50 gives a factor of 1.5. With an attack of 200
    // and a multiplier of 2, the result is 600.
    const float levelUp = static_cast<float>(getLevelupValue()) / 100.0f + 1.0f;
    return Arithmetic::truncate(static_cast<double>(performer->getAttack()) * preciseReal(band) *
                                static_cast<double>(levelUp));
}

void KickBackSkillNode::onExecuteDamageFixed(CharacterNode* performer, Targets targets,
                                             AttackFunction attack) {
    // Both arguments are moved away here, so nothing below may use them.
    AttackSkillBaseNode::onExecuteDamageFixed(performer, std::move(targets), std::move(attack));
    auto* message = new Message(MessageType::KickBack);
    message->SetValue("attribute", findAttackColor(performer));
    message->SetValue<CharacterNode*>(MessageParameter::Invoker, performer);
    message->SetValue("invoke_id", getInvokeId());
    GetManager()->PostMessage(message);
}

KickBackSkillNode::Parameters KickBackSkillNode::getParameters() const {
    using namespace SkillDescription;
    // findDamage picks "val1" to "val5" by these very names; rename them in both places.
    return parameters(SelectableParameter("target", true, {"enemy_one", "enemy_all"}),
                      SelectableParameter("color", true, SkillParameterDefine::getColorParam(false, false)),
                      FloatParameter("val1", true, 0), FloatParameter("val2", true, 0),
                      FloatParameter("val3", true, 0), FloatParameter("val4", true, 0),
                      FloatParameter("val5", true, 0),
                      SelectableParameter("animation", false, SkillParameterDefine::getDamageSkillEffect()));
}

std::string KickBackSkillNode::getDescription(SkillCategory category) const {
    using Encode = SkillDescriptionEncode;
    // The five multipliers go in from the fullest band to the emptiest.
    Encode::allowOnly(SkillCategory::Unit, category);
    return Encode::encodeEnemyTarget(text("target")) + "に攻撃力の" +
           Encode::encodeDamageAngerVal(
               {real("val1"), real("val2"), real("val3"), real("val4"), real("val5")});
}

}  // namespace Battle

/*
 * Makes the party pay hit points for a skill. isAffordable adds up the prices of all such effects
 * in the skill before it is used, and onExecuteDamageFixed later takes each price as damage to the
 * party. Both rest on onCalcSkillAttackValue, so the check and the payment follow one formula.
 */
#include "Classes/Battle/Common/Skill/Attack/SpendSkillNode.h"

#include "Classes/Battle/Common/Damage/Arithmetic.h"
#include "Classes/Battle/Common/Damage/DamageController.h"
#include "Classes/Battle/Common/Skill/Description/SkillCategory.h"
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"
#include "Classes/Battle/Common/Skill/UnitSkillNodeBase.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/framework/Battle/Model/Model.h"

namespace Battle {

bool SpendSkillNode::isAffordable(const UnitNode& unit) {
    const bool isChosen = unit.isSkillMultiple() || unit.isSkillChargeGrowth();
    const int index = unit.GetModel()->GetValue<int>("invoke_skill_index");
    // Units with several skills, or with one that grows by charge, are looked up by the index in
    // their model; for others the index is ignored.
    const NodeBase* skill = isChosen ? unit.getSkillNode(index) : unit.GetChild<UnitSkillNodeBase>();
    const PartyNode* party = PartyNode::ofBattle();
    // With no skill or no party there is nothing to pay, so the answer is yes.
    if (!skill || !party) return true;
    long long price = 0;
    for (auto* effect : skill->GetChildren<SpendSkillNode>()) {
        // Null is fine here because the price does not depend on the performer. Each price is
        // worked out from the hit points before any payment.
        price = Arithmetic::add(price, effect->onCalcSkillAttackValue(nullptr));
    }
    // The comparison is strict so that at least one hit point remains: a price of 250 needs 251. A
    // price of 0 passes regardless.
    return price == 0 || price < party->getCurrentHp();
}

long long SpendSkillNode::onCalcSkillAttackValue(CharacterNode*) {
    constexpr int kOfWhatIsLeft = 2;
    const PartyNode* party = PartyNode::ofBattle();
    if (!party) return 0;
    const long long hp = getHpSpendType() == kOfWhatIsLeft ? party->getCurrentHp() : party->getMaxHp();
    // A "val" of 0.25 with 1000 hit points costs 250.
    return Arithmetic::truncate(static_cast<double>(hp) * preciseReal("val"));
}

void SpendSkillNode::onExecuteDamageFixed(CharacterNode* performer, Targets, AttackFunction attack) {
    DamageInfo record;
    // The performer stands as both payer and target, but the record goes to the party's damage.
    record.invoker = record.target = performer;
    record.value = attack(performer, performer);
    DamageList records = {record};
    damageController().AddSkillDamageToParty(records, false, false, false, "spend", false);
}

SpendSkillNode::Parameters SpendSkillNode::getParameters() const {
    using namespace SkillDescription;
    return parameters(FloatParameter("val", true, 0, 1),
                      SelectableParameter("hpSpend_type", false, {"0", "1", "2"}),
                      SelectableParameter("animation", false, {"spend_hp"}));
}

std::string SpendSkillNode::getDescription(SkillCategory category) const {
    SkillDescriptionEncode::allowOnly(SkillCategory::Unit, category);
    return "最大HPの" + Quorvane::Number::toString(real("val") * 100.0f, "%g") + "%消費";
}

}  // namespace Battle

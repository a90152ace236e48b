#include "Classes/Battle/Common/Skill/Attack/SpendSkillNode.h"

#include "Classes/Battle/Common/Damage/Arithmetic.h"
#include "Classes/Battle/Common/Damage/DamageController.h"
#include "Classes/Battle/Common/Skill/Description/SkillCategory.h"
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "libs/Quorvane/Text/Number.h"

namespace Battle {

long long SpendSkillNode::onCalcSkillAttackValue(CharacterNode*) {
    constexpr int kOfWhatIsLeft = 2;
    const PartyNode* party = PartyNode::ofBattle();
    if (!party) return 0;
    const long long hp = getHpSpendType() == kOfWhatIsLeft ? party->getCurrentHp() : party->getMaxHp();
    return Arithmetic::truncate(static_cast<double>(hp) * preciseReal("val"));
}

void SpendSkillNode::onExecuteDamageFixed(CharacterNode* performer, Targets, AttackFunction attack) {
    DamageInfo record;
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

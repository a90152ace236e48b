#include "Classes/Battle/Common/Skill/Attack/HalvingSkillNode.h"

#include "Classes/Battle/Common/Damage/Arithmetic.h"
#include "Classes/Battle/Common/Damage/DamageController.h"
#include "Classes/Battle/Common/Damage/Surroundings.h"
#include "Classes/Battle/Common/Node/FieldNode.h"
#include "Classes/Battle/Common/Skill/Description/SkillCategory.h"
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"
#include "Classes/Battle/Common/Skill/TargetingStrategy.h"
#include "Classes/Battle/Common/Status/FieldDamageUpStatusNode.h"
#include "Classes/Battle/Common/Status/NewCounterStatusNode.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "Classes/Battle/Common/Turn/MessageType.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/framework/Battle/Message.h"

namespace Battle {
namespace {

using DamageList = AttackSkillBaseNode::DamageList;

// Units that strike back. None unless one of them answers to hits on a single unit.
AttackSkillBaseNode::Targets counteringUnits() {
    AttackSkillBaseNode::Targets units;
    bool answersToOne = false;
    for (UnitNode* unit : PartyNode::ofBattle()->getUnitList()) {
        const auto counters = activeStatuses<NewCounterStatusNode>(unit);
        if (!counters.empty()) units.push_back(unit);
        for (auto* counter : counters) {
            answersToOne |= counter->GetModel()->GetValue<std::string>("target") != "unit_all";
        }
    }
    return answersToOne ? units : AttackSkillBaseNode::Targets();
}

void raiseByStatuses(CharacterNode* performer, DamageList& records) {
    float factor = 1;
    bool isKiller = false;
    auto apply = [&](const DamageUpStatusNode& status) {
        if (!status.isGravityTarget()) return;
        factor *= status.getDamageRate();
        isKiller |= status.isKiller();
    };
    for (auto* status : activeStatuses<DamageUpStatusNode>(performer)) apply(*status);
    for (auto* status : activeStatuses<FieldDamageUpStatusNode>(battleField())) {
        if (status->isTarget(performer)) apply(*status);
    }
    if (factor == 1 && !isKiller) return;
    for (DamageInfo& record : records) {
        record.value = Arithmetic::truncate<int>(static_cast<float>(record.value) * factor);
        record.isKiller |= isKiller;
    }
}

}  // namespace

HalvingSkillNode::Targets HalvingSkillNode::onSearchAttackTarget(CharacterNode* performer) {
    if (!strikesParty(performer)) return findCharacters(performer, true, false);
    Targets chosen;
    for (NodeBase* node : TargetingStrategy::findSkillTargets(performer, "unit_one", true, false, false)) {
        chosen.push_back(static_cast<CharacterNode*>(node));
    }
    Targets countering = counteringUnits();
    return countering.empty() ? chosen : countering;
}

void HalvingSkillNode::onExecuteDamageFixed(CharacterNode* performer, Targets targets, AttackFunction) {
    DamageList records = damageController().doGravityTargetHp(performer, std::move(targets), findRate());
    raiseByStatuses(performer, records);
    if (!strikesParty(performer)) {
        damageController().AddSkillDamageToEnemy(records, true, true, false);
        playSkillEffectAnimation(performer, records, text("target"));
        return;
    }
    if (records.empty()) return;
    for (std::size_t i = 1; i < records.size(); ++i) records[i].value = 0;
    damageController().AddSkillDamageToParty(records, true, false, false, "normal", true);
    auto* message = new Message(MessageType::EnemyBlockBreak);
    message->SetValue(MessageParameter::Damage, Arithmetic::saturate(records[0].value));
    message->SetValue<CharacterNode*>(MessageParameter::Invoker, performer);
    message->SetValue(MessageParameter::Animation, getAnimationId(""));
    publishMessage(message);
}

HalvingSkillNode::Parameters HalvingSkillNode::getParameters() const {
    using namespace SkillDescription;
    return parameters(SelectableParameter("target", false, {"enemy_one", "enemy_all"}),
                      FloatParameter("val", true, 0),
                      SelectableParameter("animation", true,
                                          {"fevergauge_down", "damage_gravity_one03", "damage_gravity_one04",
                                           "damage_gravity_one05", "damage_gravity_all03",
                                           "damage_gravity_all04", "damage_gravity_all05"}));
}

std::string HalvingSkillNode::getDescription(SkillCategory category) const {
    using Encode = SkillDescriptionEncode;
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

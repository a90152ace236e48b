/*
 * Heals living enemies by a share of the performer's maximum hit points. The base class gets the
 * points from onCalcSkillHealValue, may adjust them for a crash or a fever, and hands them to
 * onExecuteCureFixed. That picks the targets, heals them one by one and sends a single message for
 * them together.
 */
#include "Classes/Battle/Common/Skill/Heal/EnemyHealSkillNode.h"

#include "Classes/Battle/Common/Damage/Arithmetic.h"
#include "Classes/Battle/Common/Damage/DamageMessage.h"
#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Skill/Description/SkillCategory.h"
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameterDefine.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"
#include "Classes/Battle/Common/Skill/TargetingStrategy.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/framework/Battle/Message.h"

namespace Battle {

// The share is of the performer's maximum, so every target is offered the same points whatever its
// own size: 5000 with a val of 0.5 gives 2500. Without a performer it is 0.
long long EnemyHealSkillNode::onCalcSkillHealValue(CharacterNode* performer) {
    return performer ? Arithmetic::truncate(static_cast<float>(performer->getMaxHp()) * real("val")) : 0;
}

void EnemyHealSkillNode::onExecuteCureFixed(CharacterNode* performer, long long points) {
    const std::string target = text("target");
    // This list stands for "enemy_one", which needs no search; another target replaces it.
    std::vector<NodeBase*> targets = {performer};
    if (target != "enemy_one") {
        targets = TargetingStrategy::findSkillTargets(performer, target, false, false, false);
    }
    long long healed = 0;
    std::vector<DamageInfo> records;
    for (NodeBase* node : targets) {
        auto* enemy = dynamic_cast<EnemyNode*>(node);
        // The fallen are passed over, as a heal doesn't bring them back.
        if (!enemy || enemy->isCurrentStateHpEmpty()) continue;
        healed = Arithmetic::add(healed, enemy->heal(points));
        // The record holds the points offered, while healed sums up what heal returned.
        records.push_back(recordOf(performer, enemy, points));
    }
    auto* message = new Message(MessageType::Heal);
    message->SetValue(MessageParameter::DamageInfos, std::move(records));
    message->SetValue(MessageParameter::Type, "heal_enemy");
    message->SetValue(MessageParameter::EnemyHealActual, healed);
    publishMessage(message);
}

EnemyHealSkillNode::Parameters EnemyHealSkillNode::getParameters() const {
    using namespace SkillDescription;
    return parameters(SelectableParameter("target", true, SkillParameterDefine::getEnemyTargetParam(), true),
                      FloatParameter("val", true, 0.1f, 1),
                      SelectableParameter("animation", true, {"enemy_heal"}));
}

std::string EnemyHealSkillNode::getDescription(SkillCategory category) const {
    SkillDescriptionEncode::allowOnly(SkillCategory::Enemy, category);
    // A val of 0.125 is shown as 12.5, since %g leaves out trailing zeros.
    return "HPを" + Quorvane::Number::toString(real("val") * 100, "%g") + "%回復";
}

}  // namespace Battle

#include "Classes/Battle/Common/Skill/Gauge/ChangeFeverGaugeSkillNode.h"

#include "Classes/Battle/Common/Damage/Arithmetic.h"
#include "Classes/Battle/Common/Damage/DamageCalculator.h"
#include "Classes/Battle/Common/Damage/DamageController.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Skill/Description/SkillCategory.h"
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameterDefine.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"
#include "Classes/Battle/Common/Skill/Gauge/EnhanceFeverSkillNode.h"
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/Common/Unit/CharacterNode.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/framework/Battle/DefaultManager.h"
#include "libs/framework/Battle/Message.h"
#include "libs/framework/Battle/Model/Model.h"

#include <cmath>

namespace Battle {

// Answers how many levels a raise has given.
int ChangeFeverGaugeSkillNode::executeEnhanceOrReduce(int multiplier, int feverPanels) {
    const std::string effect = getEffectName();
    if (effect == "enhance_fever" && has("level")) return enhanceFeverLevel();
    if (effect == "degrade_fever" || has("val") || has("fix_val")) {
        reviseFeverGauge(effect != "degrade_fever", multiplier, feverPanels);
    }
    return 0;
}

int ChangeFeverGaugeSkillNode::enhanceFeverLevel() {
    constexpr long long kMostLevels = 100;
    BattleNode& battle = *BattleNode::getInstance();
    const long long levels = whole("level");
    const int gained = Arithmetic::saturate(std::min(levels, kMostLevels - battle.getFeverLevel()));
    // Full at the level below, the gauge gives the last one itself.
    battle.setFeverLevel(Arithmetic::saturate(levels - 1 + battle.getFeverLevel()));
    battle.setFeverGaugeLevel(Arithmetic::saturate(levels - 1 + battle.getFeverGaugeLevel()));
    battle.setFeverPoint(BattleNode::getMaxFeverPoint(battle.getFeverGaugeLevel()), false);
    return gained;
}

void ChangeFeverGaugeSkillNode::reviseFeverGauge(bool isMore, int multiplier, int feverPanels) {
    BattleNode& battle = *BattleNode::getInstance();
    const long long current = battle.getFeverPoint();
    auto atLeast = [](int least, long long points) { return std::max(least, Arithmetic::saturate(points)); };
    const bool isFever = feverPanels >= 0;
    if (has("fix_val")) {
        const long long points = whole("fix_val");
        if (!isFever) return battle.setFeverPoint(atLeast(1, current + points), false);
        return BattleManager::getInstance()->getDamageController()->setFeverPoint(
            atLeast(1, current + points * feverPanels));
    }
    constexpr float kFeverShare = 0.1f;
    const int capacity = BattleNode::getMaxFeverPoint(battle.getFeverGaugeLevel());
    auto share = static_cast<float>(whole("val"));
    if (isFever) share = std::ceil(share * kFeverShare);
    const long long amount = Arithmetic::multiply(
        Arithmetic::truncate(std::ceil(static_cast<float>(capacity) * share / 1000)), multiplier);
    const long long next = Arithmetic::add(current, isMore ? amount : Arithmetic::multiply(amount, -1));
    battle.setFeverPoint(isFever ? std::min(Arithmetic::saturate(next), capacity / 2) : atLeast(0, next),
                         false);
}

void ChangeFeverGaugeSkillNode::invoke(CharacterNode* performer) {
    const int levels = executeEnhanceOrReduce(1, -1);
    auto* message = new Message(MessageType::FeverGaugeChange);
    message->SetValue(MessageParameter::Invoker, performer);
    if (has("level")) message->SetValue("level", levels);
    message->SetValue(MessageParameter::Animation, getAnimationId(""));
    publishMessage(message);
}

void ChangeFeverGaugeSkillNode::invokeCrash(CharacterNode*, int) {
    executeEnhanceOrReduce(1, -1);
    postGaugeChange();
}

void ChangeFeverGaugeSkillNode::invokeFever(CharacterNode*, int panels, int players, int units) {
    const auto factor = static_cast<int>(DamageCalculator::adjustToFever(1, players, units));
    executeEnhanceOrReduce(panels * factor, panels);
    postGaugeChange();
}

void ChangeFeverGaugeSkillNode::postGaugeChange() {
    auto* message = new Message(MessageType::FeverPointChanged);
    message->SetValue(MessageParameter::Animation, getAnimationId(""));
    GetManager()->PostMessage(message);
}

ChangeFeverGaugeSkillNode::Parameters ChangeFeverGaugeSkillNode::getParameters() const {
    using namespace SkillDescription;
    if (getEffectName() == "degrade_fever") {
        return parameters(IntegerParameter("val", true, 0, 1000),
                          SelectableParameter("animation", true, {"fevergauge_down"}));
    }
    return parameters(IntegerParameter("val", false, 0, 1000), IntegerParameter("fix_val", false, 1, 5890),
                      IntegerParameter("level", false, 1, 100),
                      SelectableParameter("animation", false, {"fevergauge_up03", "fevergauge_up04"}));
}

std::string ChangeFeverGaugeSkillNode::getDescription(SkillCategory category) const {
    using Encode = SkillDescriptionEncode;
    using Quorvane::Number;
    if (getEffectName() == "degrade_fever") {
        Encode::allowOnly(SkillCategory::Enemy, category);
        return "フィーバーゲージ減少";
    }
    if (has("level")) {
        if (category == SkillCategory::Crash) throw Encode::unsupportedCrashSkill;
        if (category == SkillCategory::Enemy) return "フィーバーレベル増加";
        return "フィーバーレベルを" + Number::toString(whole("level")) + "UP";
    }
    return describeFeverGaugeGain(*this, category);
}

}  // namespace Battle

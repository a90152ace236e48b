/*
 * Heals the party or enemies by an amount that grows with the panels the board reports.
 * onBlockBreak() stores the count, onCalcSkillHealValue() turns it into points, and
 * onExecuteCureFixed() applies them on the performer's side. The healing is handed over before the
 * message that shows it is published. The method chosen at construction runs through the
 * calculation, the declared keys and the description, so these must stay in step.
 */
#include "Classes/Battle/Common/Skill/Board/Break/BlockBreakHealSkillNode.h"

#include "Classes/Battle/Common/Damage/Arithmetic.h"
#include "Classes/Battle/Common/Damage/DamageController.h"
#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Skill/Board/Break/BreakParameters.h"
#include "Classes/Battle/Common/Skill/Description/SkillCategory.h"
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/framework/Battle/Message.h"

#include <algorithm>

namespace Battle {

using std::string;

void BlockBreakHealSkillNode::onBlockBreak(CharacterNode* invoker, int count) {
    breakCount = count;
    onExecuteCureFixed(invoker, onCalcSkillHealValue(invoker, count));
}

// Enemies heal by a share of their maximum HP, units by their heal value. A null performer fails
// both casts and gives 0.
long long BlockBreakHealSkillNode::findHealFigure(CharacterNode* invoker) {
    if (auto* enemy = dynamic_cast<EnemyNode*>(invoker)) return enemy->getMaxHp();
    auto* unit = dynamic_cast<UnitNode*>(invoker);
    return unit ? unit->getHeal() : 0;
}

// "lowest_val" is added on top and is not a minimum; the level-up value does not scale it. The
// result is held at 0 or more, so a negative setting can't turn healing into damage.
long long BlockBreakHealSkillNode::onCalcSkillHealValue(CharacterNode* invoker, int count) {
    const auto panels = static_cast<float>(count);
    const int lowest = whole("lowest_val");
    // For "val" 100, 5 panels, a level-up value of 50 and "lowest_val" 50 this gives 500 * 1.5 +
    // 50 = 800. With 0 panels just the 50 remain.
    if (method == Fix) {
        const double points = static_cast<double>(static_cast<float>(whole("val")) * panels);
        const double scale = getLevelupValue() / 100.0 + 1.0;
        return std::max(0LL, Arithmetic::truncate(points * scale + lowest));
    }
    // A heal value of 1000 with "val" 0.5 and 4 panels makes 2000 points before the level-up value
    // is applied.
    const float points = static_cast<float>(findHealFigure(invoker)) * (real("val") * panels);
    return std::max(0LL, Arithmetic::levelUp(static_cast<double>(points), getLevelupValue()) + lowest);
}

void BlockBreakHealSkillNode::onExecuteCureFixed(CharacterNode* invoker, long long points) {
    if (isOfEnemy(invoker)) return healEnemies(invoker, points);
    // The party gets one sum, not a share for each unit, so the message carries the points alone
    // and no records.
    BattleManager::getInstance()->getDamageController()->AddStaticHealToParty(points);
    auto* message = new Message(MessageType::BlockBreakHeal);
    message->SetValue(MessageParameter::Heal, points);
    message->SetValue(MessageParameter::Animation, getAnimationId(""));
    publishMessage(message);
}

void BlockBreakHealSkillNode::healEnemies(CharacterNode* invoker, long long points) {
    // "enemy_one" means the performer itself, so no search is made for it.
    const auto targets =
        text("target") == "enemy_one" ? std::vector<NodeBase*>{invoker} : findTargets(invoker);
    std::vector<DamageInfo> records;
    long long actual = 0;
    for (NodeBase* target : targets) {
        auto* enemy = dynamic_cast<EnemyNode*>(target);
        // Healing must not bring back an enemy without HP, and targets that aren't enemies are
        // passed over. Neither gets a record.
        if (!enemy || enemy->getHp() < 1) continue;
        actual = Arithmetic::add(actual, enemy->heal(points));
        DamageInfo record;
        record.invoker = invoker;
        record.target = enemy;
        // The record holds the points that were offered, while the sum above adds what heal()
        // returned; the two need not agree.
        record.value = points;
        record.animationId = getAnimationId("");
        records.push_back(std::move(record));
    }
    // Sent even if no enemy was healed; the list is then empty and the sum 0.
    auto* message = new Message(MessageType::BlockBreakHeal);
    message->SetValue(MessageParameter::DamageInfos, std::move(records));
    message->SetValue(MessageParameter::EnemyHealActual, actual);
    publishMessage(message);
}

BlockBreakHealSkillNode::Parameters BlockBreakHealSkillNode::getParameters() const {
    using namespace SkillDescription;
    using Define = SkillParameterDefine;
    auto list = parameters(SelectableParameter("target", false, Define::getAllTargetParam(), true));
    // The type of "val" follows the method because the calculation reads it with real() for a
    // ratio and with whole() for fixed points.
    if (method == Ratio) list.push_back(std::make_unique<FloatParameter>("val", true, 0));
    if (method == Fix) list.push_back(std::make_unique<IntegerParameter>("val", true, 0));
    // The temporary list lives until the loop ends, so its parameters can be moved out one by one.
    for (auto& parameter :
         parameters(IntegerParameter("lowest_val", true, 0), IntegerParameter("count", true, -1),
                    SelectableParameter("block_color", false, Define::getBlockColorParam(false)),
                    SelectableParameter("block_status", false, Define::getBlockStatusParam()))) {
        list.push_back(std::move(parameter));
    }
    const auto kinds = BreakParameters::allKinds();
    BreakParameters::add(list, kinds, kinds, Define::getIgnoreBlockParam(true));
    list.push_back(std::make_unique<SelectableParameter>(
        "animation", true,
        std::vector<string>{"enemy_heal", "heal01", "heal02", "heal03", "heal04", "heal01_unit01",
                            "heal02_unit01", "heal03_unit01", "heal04_unit01"}));
    return list;
}

// Also checks the settings, and throws a string with the message when they contradict the
// category. An enemy skill needs "target" and the animation "enemy_heal"; a unit skill may have
// neither.
string BlockBreakHealSkillNode::getDescription(SkillCategory category) const {
    using Encode = SkillDescriptionEncode;
    using Quorvane::Number;
    if (category == SkillCategory::Crash) throw Encode::unsupportedCrashSkill;
    const float val = real("val");
    const bool isEnemyAnimation = text("animation") == "enemy_heal";
    // Every category other than Enemy and Crash falls through to the rules for units below.
    if (category == SkillCategory::Enemy) {
        if (!isEnemyAnimation) throw string("エラー: ユニットスキルのアニメーションは使用不可");
        if (!has("target")) throw string("エラー: target の未指定");
        if (method == Ratio && val > 100) throw string("エラー: 割合回復で 100% 以上が指定されています");
        return describeBrokenPanels("プロテクト状態のパネル") + "を吸収して回復";
    }
    if (isEnemyAnimation) throw string("エラー: エネミースキルのアニメーションは使用不可");
    if (has("target")) throw string("エラー: ユニットスキルで target の指定は不可");
    const string panels = describeBrokenPanels("プロテクト状態のパネル");
    if (method == Ratio)
        return "HP回復(" + panels + "を吸収し効果" + Encode::encodeBreakHealRatio(val) + "UP)";
    return "HP" + Number::toString(whole("lowest_val")) + "回復(" + panels + "を1個吸収する毎にHP" +
           Number::toString(val, "%g") + "回復)";
}

}  // namespace Battle

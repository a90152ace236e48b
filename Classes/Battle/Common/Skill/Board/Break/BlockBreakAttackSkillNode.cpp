/*
 * Turns a number of panels into an attack. The count arrives in onBlockBreak, which wraps the
 * formula in an attack function and starts onExecuteDamageFixed. That finds the targets, has the
 * damage worked out against their defence, adds it to the side that was hit, and sends the records
 * off in a message for the show. Derived classes change the outcome through onCalcSkillAttackValue
 * and describeDamage. The description also enforces which side a skill may aim at.
 */
#include "Classes/Battle/Common/Skill/Board/Break/BlockBreakAttackSkillNode.h"

#include "Classes/Battle/Common/Damage/Arithmetic.h"
#include "Classes/Battle/Common/Damage/DamageController.h"
#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Resource/EffectResourceManager.h"
#include "Classes/Battle/Common/Skill/Board/Break/BreakParameters.h"
#include "Classes/Battle/Common/Skill/Description/SkillCategory.h"
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Skill/TargetingStrategy.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "libs/framework/Battle/Message.h"

namespace Battle {

using std::string;

void BlockBreakAttackSkillNode::onBlockBreak(CharacterNode* invoker, int count) {
    breakCount = count;
    // The function ignores its own arguments, so each target starts from the same power and
    // differs by what comes after. The call is virtual, which is how BlockBreakAttackFixSkillNode
    // gets its own formula used.
    onExecuteDamageFixed(invoker, [this, invoker, count](CharacterNode*, CharacterNode*) {
        return onCalcSkillAttackValue(invoker, count);
    });
}

long long BlockBreakAttackSkillNode::onCalcSkillAttackValue(CharacterNode* invoker, int count) {
    const auto attack = static_cast<double>(invoker ? invoker->getAttack() : 0);
    // An attack of 1000, a "val" of 0.5, 4 panels and a "lowest_val" of 200 give 2200. With no
    // panels or no invoker, "lowest_val" alone is left.
    return Arithmetic::truncate(attack * preciseReal("val") * count + preciseReal("lowest_val"));
}

std::vector<CharacterNode*> BlockBreakAttackSkillNode::onSearchAttackTarget(CharacterNode* invoker) {
    std::vector<CharacterNode*> targets;
    // The search returns general nodes; those that are not characters are dropped.
    for (NodeBase* node : TargetingStrategy::findSkillTargets(invoker, text("target"), true, false, false)) {
        if (auto* character = dynamic_cast<CharacterNode*>(node)) targets.push_back(character);
    }
    return targets;
}

void BlockBreakAttackSkillNode::onExecuteDamageFixed(CharacterNode* invoker, AttackFunction attack) {
    DamageController& damage = *BattleManager::getInstance()->getDamageController();
    const int own = invoker ? static_cast<int>(invoker->getAttribute()) : 0;
    // A "color" on the effect wins over the invoker's own attribute, which is 0 when there is no
    // invoker.
    std::vector<DamageInfo> records = damage.doMinusTargetDefense(
        invoker, onSearchAttackTarget(invoker), std::move(attack), has("color") ? findAttribute() : own);
    // The side of the invoker, not the "target" text, decides whose damage list the records join.
    if (isOfEnemy(invoker)) {
        damage.AddSkillDamageToParty(records, true, true, true, "normal", false);
    } else {
        damage.AddSkillDamageToEnemy(records, true, true, true);
    }
    // The records are passed by reference and get their animation id in there, after the damage
    // has been added.
    playSkillEffectAnimation(invoker, records, text("target"));
    damage.invokeUnitCounter();
}

// The effect's own animation comes first. Failing that, a unit gets one by colour and rarity, and
// any other performer gets the fallback that was passed in.
string BlockBreakAttackSkillNode::getAnimationId(string usual) {
    const string own = SkillFactorNode::getAnimationId("");
    if (!own.empty()) return own;
    const auto* unit = dynamic_cast<UnitNode*>(findPerformer());
    if (!unit) return usual;
    return EffectResourceManager::getInstance()->getSingleAttackSkillAnimationId(
        has("color") ? findAttribute() : static_cast<int>(unit->getAttribute()), unit->getRarity());
}

// The board waits for this message, also without an animation.
void BlockBreakAttackSkillNode::playSkillEffectAnimation(CharacterNode* invoker,
                                                         std::vector<DamageInfo>& records, string target) {
    const string id = getAnimationId("");
    // Enemy skills without an animation take the plain message, which also says whether the hits
    // show at once or one by one. Everyone else sends BlockBreakAttackEffect, even if the id is
    // empty.
    const bool isPlain = id.empty() && isOfEnemy(invoker);
    for (DamageInfo& record : records) record.animationId = id;
    auto* message =
        new Message(isPlain ? MessageType::PuzzleSituationAttackEffect : MessageType::BlockBreakAttackEffect);
    message->SetValue(MessageParameter::DamageInfos, records);
    if (isPlain) {
        message->SetValue(MessageParameter::Animation, target == "unit_all" ? "parallel" : "sequential");
    }
    publishMessage(message);
}

BlockBreakAttackSkillNode::Parameters BlockBreakAttackSkillNode::getParameters() const {
    using namespace SkillDescription;
    using Define = SkillParameterDefine;
    // Both sides are accepted as "target" because unit and enemy skills share this class;
    // getDescription turns down the wrong one.
    auto list =
        parameters(SelectableParameter("target", true, {"unit_one", "unit_all", "enemy_one", "enemy_all"}),
                   FloatParameter("val", true, 0), FloatParameter("lowest_val", true, 0),
                   IntegerParameter("count", true, -1),
                   SelectableParameter("color", false, {"red", "blue", "green", "yellow", "none"}),
                   SelectableParameter("block_color", false, Define::getBlockColorParam(false)),
                   SelectableParameter("block_status", false, Define::getBlockStatusParam()));
    auto kinds = Define::getAllBlockParam(true);
    // The panel kinds go in twice, once in full and once without "block_all".
    BreakParameters::add(list, kinds, Define::without(kinds, {"block_all"}),
                         Define::getIgnoreBlockParam(false));
    // The list owns its parameters through unique pointers, so a late addition has to be made and
    // moved in like this.
    list.push_back(std::make_unique<SelectableParameter>("animation", false, Define::getDamageSkillEffect()));
    return list;
}

string BlockBreakAttackSkillNode::describeDamage(const string& panels) const {
    return SkillDescriptionEncode::encodeEnemyTarget(text("target")) + "にダメージ(" + panels +
           "を吸収し効果" + SkillDescriptionEncode::encodeBreakAttackPower(real("val")) + "UP)";
}

string BlockBreakAttackSkillNode::getDescription(SkillCategory category) const {
    const string target = text("target");
    // An effect bound to a panel state other than "protect" passes the same checks but ends with
    // an empty text.
    const bool isAtUnits = target == "unit_one" || target == "unit_all",
               isAtEnemies = target == "enemy_one" || target == "enemy_all",
               isOtherState = has("block_status") && text("block_status") != "protect";
    if (category == SkillCategory::Unit) {
        // The errors are thrown as plain strings, not as std::exception, so a handler has to catch
        // std::string.
        if (isAtUnits) throw string("エラー: ユニットスキルを利用する場合、targetは必ずエネミーを対象");
        const string panels = describeBrokenPanels("プロテクト状態のパネル");
        return isOtherState ? "" : describeDamage(panels);
    }
    // Units have returned or thrown by now, so enemy skills are the one category left to allow.
    SkillDescriptionEncode::allowOnly(SkillCategory::Enemy, category);
    if (isAtEnemies) throw string("エラー: エネミースキルを利用する場合、targetは必ずプレイヤーを対象");
    // Without an animation, an enemy's attack takes the plain message in playSkillEffectAnimation.
    if (has("animation")) {
        throw string("エラー: エネミースキルを利用する場合、アニメーションは設定できません");
    }
    const string panels = describeBrokenPanels("プロテクト状態のパネル");
    if (isOtherState) return "";
    return panels + "を吸収して" + (target == "unit_one" ? "攻撃" : "全体攻撃");
}

}  // namespace Battle

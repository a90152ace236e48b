/*
 * Gives each target a status whose strength depends on how many panels the board reports.
 * onBlockBreak() passes the count to makeEnhance(), which fills a status model for each target
 * with the value from getEnhanceValue() and then announces the effect. The effect's name steers
 * much of this: it decides the sign of the value, the animations on offer and the wording of the
 * description.
 */
#include "Classes/Battle/Common/Skill/Board/Break/BlockBreakEnchantSkillNode.h"

#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Skill/Board/Break/BreakParameters.h"
#include "Classes/Battle/Common/Skill/Description/SkillCategory.h"
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "libs/Quorvane/Text/Number.h"

#include <cmath>

namespace Battle {

using std::string;

// The count is stored first because the base's publishMessage() sends breakCount, not an argument.
// An effect name that contains "degrade" anywhere turns the value negative.
void BlockBreakEnchantSkillNode::onBlockBreak(CharacterNode* invoker, int count) {
    breakCount = count;
    makeEnhance(invoker, text("status"), count, getEffectName().find("degrade") != string::npos);
}

// "lowest_val" is the start value, and "val" is added to it for each panel: with 0.25 and 0.5, 2
// panels give 1.25, or -1.25 when degrading. std::fma rounds once, so a separate product and sum
// could differ in the last digit.
float BlockBreakEnchantSkillNode::getEnhanceValue(int count, bool degrade) {
    const float value = std::fma(static_cast<float>(count), real("val"), real("lowest_val"));
    return degrade ? -value : value;
}

void BlockBreakEnchantSkillNode::makeEnhance(CharacterNode* invoker, string status, int count, bool degrade) {
    const auto targets = findTargets(invoker);
    for (NodeBase* target : targets) {
        giveStatus(invoker, target, [&](Model& model) {
            // Follows the side of the performer, not of the target: an enemy that weakens units
            // also writes "enemy_enhance".
            model.SetValue("effect", isOfEnemy(invoker) ? "enemy_enhance" : "enhance");
            model.SetValue("status", status);
            model.SetValue("val", getEnhanceValue(count, degrade));
            model.SetValue("calc", text("calc", "mul"));
            model.SetValue("animation", getAnimationId(""));
        });
    }
    sendEnhanceEffectMessage(invoker, targets);
}

// Also sent when there is nobody: the board waits for it.
void BlockBreakEnchantSkillNode::sendEnhanceEffectMessage(NodeBase* invoker, std::vector<NodeBase*> targets) {
    const bool byEnemy = dynamic_cast<EnemyNode*>(invoker);
    // The first target speaks for the whole list. With an empty list the word in "target" decides:
    // in a unit's skill "enemy_one" contains no "unit", so the message is the one for enemies.
    const bool onEnemies = !targets.empty() ? dynamic_cast<EnemyNode*>(targets[0]) != nullptr
                           : byEnemy        ? text("target").find("enemy") != string::npos
                                            : text("target").find("unit") == string::npos;
    // An effect on the performer's own side counts as enhancing and one on the other side as
    // degrading, whatever the sign of the value.
    const int type =
        byEnemy ? (onEnemies ? MessageType::BlockBreakEnhanceEnemy : MessageType::BlockBreakDegradeUnit)
                : (onEnemies ? MessageType::BlockBreakDegradeEnemy : MessageType::BlockBreakEnhance);
    sendEffectMessage(type, std::move(targets));
}

void BlockBreakEnchantSkillNode::sendEffectMessage(int messageType, std::vector<NodeBase*> targets) {
    showOn(targets, messageType, getEffectName(), text("status"), 0, true);
}

BlockBreakEnchantSkillNode::Parameters BlockBreakEnchantSkillNode::getParameters() const {
    using namespace SkillDescription;
    using Define = SkillParameterDefine;
    auto list = parameters(SelectableParameter("target", true, Define::getAllTargetParam(), true),
                           FloatParameter("val", true, 0), FloatParameter("lowest_val", true, 0),
                           IntegerParameter("count", true, -1),
                           SelectableParameter("status", true, {"defense", "attack", "heal"}),
                           IntegerParameter("turn", true, -1),
                           SelectableParameter("block_color", false, Define::getBlockColorParam(false)),
                           SelectableParameter("block_status", false, Define::getBlockStatusParam()));
    const auto kinds = BreakParameters::allKinds();
    BreakParameters::add(list, kinds, kinds, Define::getIgnoreBlockParam(true));
    list.push_back(std::make_unique<SelectableParameter>("calc", true, std::vector<string>{"add", "mul"}));
    // Other effect names leave this list empty, and then no "animation" key is declared.
    std::vector<string> animations;
    if (getEffectName() == "break_enchance_enemy")
        animations = {"enemy_enhance_defense", "enemy_enhance_attack"};
    if (getEffectName() == "break_enchance_unit") {
        for (const char* status : {"attack", "defense", "heal"}) {
            // Three statuses with five grades make 15 names, from "enhance_unit_all_attack01" to
            // "enhance_unit_all_heal05". The fixed "0" fits only grades of one digit.
            for (int grade = 1; grade <= 5; ++grade) {
                animations.push_back("enhance_unit_all_" + string(status) + "0" + std::to_string(grade));
            }
        }
    }
    if (!animations.empty()) {
        list.push_back(std::make_unique<SelectableParameter>("animation", true, animations));
    }
    return list;
}

// The start value is printed as it stands for "add"; any other "calc" makes it a percentage, so
// 0.5 becomes "50%".
string BlockBreakEnchantSkillNode::describeForUnit() const {
    using Encode = SkillDescriptionEncode;
    using Quorvane::Number;
    const string panels = describeBrokenPanels("プロテクトパネル"), target = text("target"),
                 calc = text("calc");
    const float lowest = real("lowest_val");
    return Encode::encodeTurn(whole("turn"), true) + Encode::encodeUnitTarget(target) +
           (target == "myself" ? "の" : "ユニットの") + Encode::encodeEnhanceStatusType(text("status")) +
           (calc == "add" ? Number::toString(lowest, "%g") : Number::toString(lowest * 100, "%g") + "%") +
           "UP(" + panels + "を吸収し効果" + Encode::encodeBreakEnhanceUnit(calc, real("val")) + ")";
}

// Crash is refused with an exception before any key is read. Just two effect names have a wording,
// each for its own category; the rest, "degrade" names included, give an empty text.
string BlockBreakEnchantSkillNode::getDescription(SkillCategory category) const {
    using Encode = SkillDescriptionEncode;
    if (category == SkillCategory::Crash) throw Encode::unsupportedCrashSkill;
    const string word = getEffectName();
    if (word == "break_enchance_unit") {
        Encode::allowOnly(SkillCategory::Unit, category);
        return describeForUnit();
    }
    if (word != "break_enchance_enemy") return "";
    Encode::allowOnly(SkillCategory::Enemy, category);
    Encode::encodeEnemyTarget(text("target"));  // only to check it
    const string panels = describeBrokenPanels("プロテクトパネル");
    return Encode::encodeTurn(whole("turn"), false) + panels + "を吸収して" +
           Encode::encodeEnhanceStatusType(text("status")) + "UP";
}

}  // namespace Battle

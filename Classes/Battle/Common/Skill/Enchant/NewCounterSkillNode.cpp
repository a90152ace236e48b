/*
 * Gives a counter-attack status to units or to enemies, with separate rules for the two sides. The
 * schema tells them apart by the effect word, the description by the skill's category. Whoever
 * holds the counter must be on the performer's side, while the one struck and the condition refer
 * to the other side. The description checks this again and throws a readable message when a text
 * mixes them up.
 */
#include "Classes/Battle/Common/Skill/Enchant/NewCounterSkillNode.h"

#include "Classes/Battle/Common/Skill/Description/SkillCategory.h"
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameterDefine.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"
#include "Classes/Battle/Common/Unit/CharacterNode.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/framework/Battle/Model/Model.h"

namespace Battle {

namespace {

// Looks for the word anywhere in the value, so "unit" catches unit_one as well as unit_all. It
// throws a std::string, not a std::exception, so a handler must catch that type.
void reject(const std::string& value, const char* word, const char* text) {
    if (value.find(word) != std::string::npos) throw std::string(text);
}

}  // namespace

void NewCounterSkillNode::invoke(CharacterNode* performer) {
    // The status records the performer's index below, so without a performer there is nothing to
    // give.
    if (!performer) return;
    const Nodes targets = aim(text("target"));
    give(targets, [&](Model& status) {
        status.SetValue("val", real("val"));
        status.SetValue("index", performer->getIndex());
        // The status keeps attack_animation under the key "animation"; the skill's own "animation"
        // text is a separate one.
        status.SetValue("animation", text("attack_animation"));
        status.SetValue("invoke_condition", text("invoke_condition"));
        status.SetValue("counter_target", text("counter_target"));
        status.SetValue("target", text("target"));
    });
    sendEnhanceEffectMessage(performer, targets);
}

NewCounterSkillNode::Parameters NewCounterSkillNode::getParameters() const {
    using namespace SkillDescription;
    using Define = SkillParameterDefine;
    const Define::Words units = Define::getUnitTargetParam(), enemies = Define::getEnemyTargetParam();
    // Any word other than counter_new is treated as the enemy form.
    const bool isUnits = getEffectName() == "counter_new";
    // The condition is drawn from the opposite side's words, less "myself" and the single target.
    // The animation is required for enemies and optional for units.
    return parameters(
        SelectableParameter("target", true, isUnits ? units : enemies, true),
        SelectableParameter("invoke_condition", true,
                            isUnits ? Define::without(enemies, {"myself", "enemy_one"})
                                    : Define::without(units, {"myself", "unit_one"})),
        SelectableParameter("counter_target", true,
                            isUnits ? Define::Words{"attacker", "enemy_one", "enemy_all"}
                                    : Define::Words{"attacker", "unit_one", "unit_all"}),
        IntegerParameter("turn", true, -1), FloatParameter("val", true, 0),
        SelectableParameter("animation", !isUnits,
                            isUnits ? Define::Words{"counter_buff03", "counter_buff04",
                                                    "counter_buff03_unit01", "counter_buff04_unit01"}
                                    : Define::Words{"enemy_counter"}));
}

std::string NewCounterSkillNode::getDescription(SkillCategory category) const {
    using Encode = SkillDescriptionEncode;
    const std::string target = text("target"), struck = text("counter_target"),
                      condition = text("invoke_condition");
    // Crash skills are refused before any text is looked at; the checks below then stop at the
    // first wrong one, in the order target, counter_target, invoke_condition.
    if (category == SkillCategory::Crash) throw Encode::unsupportedCrashSkill;
    if (category == SkillCategory::Enemy) {
        reject(target, "unit", "エラー: エネミースキル(enemy_counter)では、targetにunit_XXXは設定不可");
        reject(struck, "enemy",
               "エラー: エネミースキル(enemy_counter)では、counter_targetにenemy_XXXは設定不可");
        reject(condition, "enemy",
               "エラー: エネミースキル(enemy_counter)では、invoke_conditionにenemy_XXXは設定不可");
        // Only unit_all adds words of its own; "attacker" and unit_one read the same.
        return Encode::encodeTurn(whole("turn"), false) + "攻撃を" +
               (struck == "unit_all" ? "全ユニットに" : "") + "カウンター";
    }
    reject(target, "enemy", "エラー: ユニットスキル(counter_new)では、targetにenemy_XXXは設定不可");
    reject(struck, "unit", "エラー: ユニットスキル(counter_new)では、counter_targetにunit_XXXは設定不可");
    reject(condition, "unit",
           "エラー: ユニットスキル(counter_new)では、invoke_conditionにunit_XXXは設定不可");
    // The "%g" format drops trailing zeros, so a value of 1.50 is shown as 1.5 and 2.0 as 2.
    return Encode::encodeTurn(whole("turn"), true) + Encode::encodeCommonTargetDescription(target) +
           "に攻撃力の" + Quorvane::Number::toString(real("val"), "%g") + "倍カウンター付与";
}

}  // namespace Battle

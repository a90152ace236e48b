/*
 * Deals exactly "val" points: the crash and fever adjustments hand the value back unchanged, and
 * the controller's doAbsolute makes the records from it. The other half puts the effect into
 * words, either alone or, through describeGroup, with equal effects of a skill drawn together and
 * counted.
 */
#include "Classes/Battle/Common/Skill/Attack/AbsoluteFixedDamageSkillNode.h"

#include "Classes/Battle/Common/Damage/DamageController.h"
#include "Classes/Battle/Common/Skill/Description/SkillCategory.h"
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameterDefine.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"
#include "libs/Quorvane/Text/Number.h"

namespace Battle {

AttackSkillBaseNode::Targets AbsoluteFixedDamageSkillNode::onSearchAttackTarget(CharacterNode* performer) {
    return findCharacters(performer, true, false);
}

void AbsoluteFixedDamageSkillNode::onExecuteDamageFixed(CharacterNode* performer, Targets targets,
                                                        AttackFunction attack) {
    // The effect's own colour goes before the performer's. With colour 0 nothing is struck.
    const int color = has("color") ? findAttribute() : colorOf(performer);
    if (color == 0) return;
    strike(performer, damageController().doAbsolute(performer, std::move(targets), std::move(attack), color),
           true);
}

AbsoluteFixedDamageSkillNode::Parameters AbsoluteFixedDamageSkillNode::getParameters() const {
    using namespace SkillDescription;
    return parameters(SelectableParameter("target", true, SkillParameterDefine::getUnitTargetParam(), true),
                      IntegerParameter("val", true, 0),
                      SelectableParameter("color", false, SkillParameterDefine::getColorParam(false, false)),
                      SelectableParameter("animation", false, SkillParameterDefine::getDamageSkillEffect()));
}

std::string AbsoluteFixedDamageSkillNode::getDescription(SkillCategory category) const {
    SkillDescriptionEncode::allowOnly(SkillCategory::Enemy, category);
    const std::string target = text("target");
    // One unit or all units need no target phrase, as the ending tells them apart: 500 points read
    // "500固定ダメージ" for one and "500固定ダメージの全体攻撃" for all. Any other target is named in front and has
    // the second ending too.
    const bool isOne = target == "unit_one", isAll = target == "unit_all";
    return (isOne || isAll ? "" : SkillDescriptionEncode::encodeUnitTarget(target) + "に") +
           Quorvane::Number::toString(whole("val")) + "固定ダメージ" + (isOne ? "" : "の全体攻撃");
}

// The order in a row, target and then value, is what getCompositeSkillsDescription relies on when
// it reads texts[0] and texts[1].
std::string AbsoluteFixedDamageSkillNode::describeGroup(const std::vector<SkillFactorNode*>& group,
                                                        SkillCategory category) const {
    std::vector<std::vector<std::string>> texts;
    for (const SkillFactorNode* effect : group)
        texts.push_back({effect->text("target"), effect->text("val")});
    return getCompositeSkillsDescription(SkillDescriptionEncode::countEqual(texts), category);
}

// Joins the groups with connectPlus. The number of blows is told from two on: "unit_one" with 100
// points, three times, gives "100固定ダメージの3回攻撃", and once just "100固定ダメージ". A row must hold at least
// its two texts.
std::string AbsoluteFixedDamageSkillNode::getCompositeSkillsDescription(
    const std::vector<std::pair<std::vector<std::string>, int>>& groups, SkillCategory category) {
    // Checked here as well, since this static method can be called without describeGroup.
    SkillDescriptionEncode::allowOnly(SkillCategory::Enemy, category);
    std::string phrase;
    for (const auto& [texts, count] : groups) {
        const std::string &target = texts[0], &damage = texts[1];
        if (!phrase.empty()) phrase += SkillDescriptionEncode::connectPlus;
        const bool isOne = target == "unit_one";
        if (!isOne) {
            phrase += SkillDescriptionEncode::encodeUnitTarget(target) +
                      (target == "unit_all" ? "ユニットに" : "に");
        }
        phrase += damage + "固定ダメージ";
        if (count >= 2)
            phrase += "の" + Quorvane::Number::toString(count) + (isOne ? "回攻撃" : "回全体攻撃");
    }
    return phrase;
}

}  // namespace Battle

/*
 * Gives one status for each pair of target and attack kind, so that every kind is stored on its
 * own. The same class serves "damage_up" and "field_damage_up", told apart by getEffectName in
 * each method. The plain effect is put on the targets themselves, while the field effect is put on
 * "field" and keeps the chosen target inside the status. The settings and the texts branch in the
 * same way.
 */
#include "Classes/Battle/Common/Skill/Enchant/DamageUpSkillNode.h"

#include "Classes/Battle/Common/Skill/Description/SkillCategory.h"
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameterDefine.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"
#include "Classes/Battle/Common/Skill/TargetingStrategy.h"
#include "Classes/Battle/Common/Status/StatusMessage.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/framework/Battle/Model/Model.h"

namespace Battle {

void DamageUpSkillNode::invoke(CharacterNode*) {
    std::vector<std::string> kinds = getSerialSkillParams("type");
    // "all" takes the place of the other kinds except "gravity", which stays beside it: attack,
    // all, gravity becomes all, gravity. Without this a target would get a status for "all" and
    // another for "attack".
    if (std::find(kinds.begin(), kinds.end(), "all") != kinds.end()) {
        kinds.erase(
            std::remove_if(kinds.begin(), kinds.end(),
                           [](const std::string& kind) { return kind != "all" && kind != "gravity"; }),
            kinds.end());
    }
    const bool isOnField = getEffectName() == "field_damage_up";
    // A field effect ignores "target" when aiming; the status carries that setting instead.
    const Nodes targets = aim(isOnField ? "field" : text("target"));
    for (NodeBase* target : targets) {
        // Two targets with the kinds "all" and "gravity" end up with four statuses, from four
        // calls of give.
        for (const std::string& kind : kinds) {
            give({target}, [&](Model& status) {
                status.SetValue("target", text("target"));
                // A negative factor is raised to 0.
                status.SetValue("val", std::max(0.0f, real("val")));
                status.SetValue("status", kind);
                status.SetValue("name", text("name"));
                status.SetValue("option", text("option"));
            });
        }
    }
    // The plain effect sends no message from here.
    if (isOnField) sendEffectMessage(MessageType::FieldEnchant, targets);
}

DamageUpSkillNode::Parameters DamageUpSkillNode::getParameters() const {
    using namespace SkillDescription;
    // The four numbered slots below share this list, and only type01 is marked differently from
    // the rest.
    const std::vector<std::string> kinds = {"all",         "attack",  "fever_attack", "skill",
                                            "crash_skill", "counter", "gravity"};
    Parameters list =
        parameters(SelectableParameter("target", true, SkillParameterDefine::getAllTargetParam(), true),
                   IntegerParameter("turn", true, -1), FloatParameter("val", true, 0),
                   SelectableParameter("type01", true, kinds), SelectableParameter("type02", false, kinds),
                   SelectableParameter("type03", false, kinds), SelectableParameter("type04", false, kinds),
                   SelectableParameter("option", false, {"killer"}));
    // The plain effect is done here; the field effect goes on to add a field name and animations
    // of its own.
    if (getEffectName() != "field_damage_up") return list;
    for (auto& more : parameters(
             SelectableParameter("name", true,
                                 {"red_field", "blue_field", "yellow_field", "green_field", "ostrel_field"}),
             SelectableParameter("animation", false, {"unit_field", "enemy_field", "ostrel_field"}))) {
        // The temporary list lives until the loop ends, so its entries can be moved out.
        list.push_back(std::move(more));
    }
    return list;
}

std::string DamageUpSkillNode::getDescription(SkillCategory category) const {
    using Encode = SkillDescriptionEncode;
    if (category == SkillCategory::Crash) throw Encode::unsupportedCrashSkill;
    const std::string target = text("target");
    const float rate = real("val");
    const bool isOnField = getEffectName() == "field_damage_up";
    // A field can't be limited to the performer, so "myself" is turned down before any text is
    // made.
    if (isOnField) Encode::rejectTarget(target, "myself", Encode::encodeUnitSkill);
    // Puts the turns and the field name in front and the target with the phrase inside the
    // brackets. The phrase has to begin with its particle, as both callers' phrases do.
    auto onField = [&](const std::string& phrase) {
        return Encode::encodeTurn(whole("turn"), false) + Encode::encodeFieldName(text("name")) + "を展開【" +
               Encode::encodeFieldTarget(target) + phrase + "】";
    };
    if (category == SkillCategory::Enemy) {
        // The factor 1 means no change: 1.5 is told as 50%UP, 0.75 as 25%DOWN and 1 as 0%UP. The
        // branches keep the number from going negative.
        const float change = rate >= 1 ? rate - 1 : 1 - rate;
        const std::string phrase = "の与えるダメージ" + Quorvane::Number::toString(change * 100, "%g") +
                                   (rate >= 1 ? "%UP" : "%DOWN");
        if (isOnField) return onField(phrase);
        return Encode::encodeTurn(whole("turn"), false) + Encode::encodeEnemyTarget(target) + phrase;
    }
    const auto kinds = getSerialSkillParams("type");
    // With "all" in the list the text speaks of all attacks and leaves the other kinds out,
    // "gravity" too.
    const bool isAll = std::find(kinds.begin(), kinds.end(), "all") != kinds.end();
    const std::string phrase =
        "の" + (isAll ? "全ての攻撃の威力を" : Encode::encodeDamageUpType(kinds) + "の威力を") + "UP";
    // The unit text always says UP, so a factor below 1 is refused; exactly 1 passes. Enemy skills
    // returned above and may go below 1.
    if (rate < 1) throw std::string("エラー: 必ずダメージUP時にのみ設定する(ダメージDOWNは設定しない)");
    // The plain unit text leaves out the turns, which the field and enemy texts include.
    return isOnField ? onField(phrase) : Encode::encodeCommonTargetDescription(target) + phrase;
}

}  // namespace Battle

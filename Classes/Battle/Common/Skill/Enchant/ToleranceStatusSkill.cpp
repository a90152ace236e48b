/*
 * Turns one "tolerance_effect" word into one or more states and gives each target a status for
 * each of them. invoke() empties the member `targets`, setToleranceStatus() adds to it state by
 * state, and a single message at the end shows the effect on everybody collected. getDescription()
 * also checks the skill's data and throws where values don't fit together.
 */
#include "Classes/Battle/Common/Skill/Enchant/ToleranceStatusSkill.h"

#include "Classes/Battle/Common/Skill/Description/SkillCategory.h"
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameterDefine.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/framework/Battle/Model/Model.h"

namespace Battle {

void ToleranceStatusSkill::invoke(CharacterNode* performer) {
    // The list lives in the node, so targets of an earlier use would be shown again without this.
    targets.clear();
    const std::string state = text("tolerance_effect");
    std::vector<std::string> states = {state};
    if (state == "all") states = {"hungup", "sleep", "virus", "poison", "hacking"};
    // "virus" brings "poison" with it: each target gets two statuses, one for either state.
    if (state == "virus") states = {"virus", "poison"};
    for (const std::string& each : states) setToleranceStatus(performer, text("target"), each);
    sendEnhanceEffectMessage(performer, targets);
}

void ToleranceStatusSkill::setToleranceStatus(CharacterNode* performer, std::string target,
                                              const std::string& state) {
    // The default is chosen for each state. If a unit uses "all" without a target, "virus" and
    // "poison" go to all units, but "hungup", "sleep" and "hacking" only to the unit itself.
    if (target.empty()) {
        const bool isForAll = (state == "virus" || state == "poison") && dynamic_cast<UnitNode*>(performer);
        target = isForAll ? "unit_all" : "myself";
    }
    const Nodes found = aim(target);
    give(found, [&](Model& status) {
        status.SetValue("val", static_cast<float>(whole("count")));
        // Tells the statuses of one use apart: they share effect and turns and differ in the state
        // they name.
        status.SetValue("target", state);
    });
    for (NodeBase* node : found) {
        // The same target usually comes back for each state. It is kept once, in the order of
        // first appearance, so it is shown once.
        if (std::find(targets.begin(), targets.end(), node) == targets.end()) targets.push_back(node);
    }
}

ToleranceStatusSkill::Parameters ToleranceStatusSkill::getParameters() const {
    using namespace SkillDescription;
    return parameters(
        SelectableParameter("target", true, SkillParameterDefine::getAllTargetParam(), true),
        IntegerParameter("turn", true, -1), IntegerParameter("count", true, -1),
        SelectableParameter(
            "tolerance_effect", true,
            {"all", "virus", "hungup", "sleep", "dark", "time_limit", "bomb_small", "hacking"}),
        SelectableParameter("animation", false, {"prevent_abnormal_Unit04", "enemy_tolerance"}));
}

// The text for enemies and the one for units have separate rules. The complaints about the data
// are thrown as std::string, so a handler for std::exception doesn't catch them.
std::string ToleranceStatusSkill::getDescription(SkillCategory category) const {
    using Encode = SkillDescriptionEncode;
    if (category == SkillCategory::Crash) throw Encode::unsupportedCrashSkill;
    const std::string target = text("target"), animation = text("animation"),
                      state = text("tolerance_effect");
    const int turn = whole("turn"), count = whole("count");
    if (category == SkillCategory::Enemy) {
        // An enemy's text speaks of turns alone, so a limit by count is refused.
        if (count != -1) throw std::string("エラー: ターンを指定する場合は、count = -1に設定すること");
        if (animation == "prevent_abnormal_Unit04") {
            throw std::string("エラー: ユニット用のアニメーションが指定されている");
        }
        return Encode::encodeTurn(turn, false) +
               (target.empty() ? "" : Encode::encodeUnitAndEnemyTarget(target) + "に") +
               Encode::encodeAbnormalState(state) + "耐性を付与";
    }
    if (turn == -1 && count == -1)
        throw std::string("turn か count のいずれかひとつを -1 としなければならない");
    // The closing words below name the virus outright, so another state would be described
    // wrongly.
    if (state != "virus") {
        throw std::string("virus 以外は未対応（それ以外を使いたい場合はまずはお気軽にお問い合わせください）");
    }
    if (animation == "enemy_tolerance")
        throw std::string("エラー: エネミー用のアニメーションが指定されている");
    // Turns are named if there is no count; a count of 3 gives "3回まで"; 0 leaves the term out.
    const std::string term = count == -1 ? Encode::encodeTurn(turn, true)
                             : count > 0 ? Quorvane::Number::toString(count) + "回まで"
                                         : "";
    return term + (target.empty() ? "" : Encode::encodeCommonTargetDescription(target) + "に") +
           "ウィルス無効付与";
}

}  // namespace Battle

/*
 * Decides whether a target has one of the statuses that a killer attack is made for, and puts such
 * an attack into words. isKillerTarget gathers the nodes on which a status can lie and passes them
 * with the wanted words to hasTargetEffect. That one goes through the statuses, leaves out those
 * that isContinue rejects under "option", and stops at the first match. A virus on a unit with a
 * virus compiler does not count as a match.
 */
#include "Classes/Battle/Common/Skill/Attack/AntiAbnormalDamageSkillNode.h"

#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Node/PuzzleNode.h"
#include "Classes/Battle/Common/Skill/Description/SkillCategory.h"
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameterDefine.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"
#include "Classes/Battle/Common/Status/Board/VirusCompilerStatusNode.h"
#include "Classes/Battle/Common/Status/StatusUtility.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"

namespace Battle {

// One matching status on any of the holders is enough. For a target that is no unit, only its own
// statuses are looked at.
bool AntiAbnormalDamageSkillNode::isKillerTarget(CharacterNode* target) {
    std::vector<NodeBase*> holders = {target};
    if (dynamic_cast<UnitNode*>(target)) {
        // What lies on the party or on the board is on every unit.
        holders.push_back(PartyNode::ofBattle());
        // Party and board are added unchecked, since the test below passes over a null holder.
        holders.push_back(BattleNode::getInstance()->getPuzzleNode());
    }
    // Read once for all holders. The parameters are "target_effect01" to "target_effect04", of
    // which only the first is required.
    const auto words = getSerialSkillParams("target_effect");
    return std::any_of(holders.begin(), holders.end(),
                       [&](NodeBase* holder) { return holder && hasTargetEffect(holder, words); });
}

// Tries each status that is left in against the words, and one pair that fits settles it. So
// several words mean "one of these", not "all of these".
bool AntiAbnormalDamageSkillNode::hasTargetEffect(NodeBase* holder, std::vector<std::string> words) {
    for (auto* status : holder->GetChildren<StatusNodeBase>()) {
        // Comes before the words, so that a status left out by "option" cannot match by any of
        // them.
        if (isContinue(status)) continue;
        for (const std::string& word : words) {
            // A word may narrow the effect after a slash: "enhance/attack" is split into "enhance"
            // and "attack". Without a slash find returns npos, substr(0, npos) keeps the whole
            // word, and the kind is empty.
            const std::size_t slash = word.find('/');
            const std::string kind = slash == std::string::npos ? "" : word.substr(slash + 1);
            // The compiler is asked about only after a match. If it cancels "virus", the loop goes
            // on, so another word or status can still make this a killer target.
            if (StatusUtility::isMatchTargetEffect(status, word.substr(0, slash), kind) &&
                !hasVirusCompiler(holder, word)) {
                return true;
            }
        }
    }
    return false;
}

// True means that the status is left out, while the names in the enum say which ones are left in.
// 0 keeps those that come from no ability, active or not. 1 keeps whatever is active, from
// abilities too. 2 keeps only the active ones of abilities. Any other number keeps everything.
bool AntiAbnormalDamageSkillNode::isContinue(StatusNodeBase* status) {
    enum { OfSkills = 0, Active = 1, ActiveOfAbilities = 2 };
    switch (whole("option")) {
        case OfSkills:
            return status->isAbility();
        case Active:
            return !status->isConditionActive();
        case ActiveOfAbilities:
            // A status of no ability is out at once, without its condition being asked.
            return !status->isAbility() || !status->isConditionActive();
        default:
            return false;
    }
}

bool AntiAbnormalDamageSkillNode::hasVirusCompiler(NodeBase* holder, const std::string& word) const {
    // Holds for the plain word only; "tolerance/virus" is not touched. The holder itself must be a
    // unit, so a compiler on a unit has no say over a status found on the party or the board.
    return word == "virus" && dynamic_cast<UnitNode*>(holder) &&
           !holder->GetChildren<VirusCompilerStatusNode>().empty();
}

AntiAbnormalDamageSkillNode::Parameters AntiAbnormalDamageSkillNode::getParameters() const {
    using namespace SkillDescription;
    using Define = SkillParameterDefine;
    // Shared by the four "target_effect" parameters and built once, at the first call. An entry
    // without a slash takes in any kind of its effect, one with a slash a single kind. A new entry
    // must be a word that StatusUtility::isMatchTargetEffect understands once it is split.
    static const std::vector<std::string> kEffects = {"enhance",
                                                      "reduction",
                                                      "tolerance",
                                                      "counter_new",
                                                      "counter",
                                                      "enhance_crash",
                                                      "regenerate",
                                                      "change_panel_ratio",
                                                      "drop_block",
                                                      "enemy_enhance",
                                                      "time_limit",
                                                      "dark",
                                                      "degrade_crash",
                                                      "invalidate_change_block",
                                                      "sleep",
                                                      "hungup",
                                                      "virus",
                                                      "dis_heart",
                                                      "dis_panel",
                                                      "crash_condition",
                                                      "attack_command",
                                                      "enhance_attack_command",
                                                      "change_bomb_range",
                                                      "enhance/attack",
                                                      "enhance/defense",
                                                      "enhance/heal",
                                                      "enhance/action",
                                                      "tolerance/sleep",
                                                      "tolerance/hungup",
                                                      "tolerance/virus",
                                                      "change_panel_ratio/red",
                                                      "change_panel_ratio/blue",
                                                      "change_panel_ratio/green",
                                                      "change_panel_ratio/yellow",
                                                      "change_panel_ratio/heal",
                                                      "drop_block/crash",
                                                      "drop_block/jammer",
                                                      "drop_block/crack_bomb",
                                                      "drop_block/time_bomb",
                                                      "enemy_enhance/attack",
                                                      "enemy_enhance/defense",
                                                      "enemy_enhance/action",
                                                      "dis_panel/block_red",
                                                      "dis_panel/block_blue",
                                                      "dis_panel/block_green",
                                                      "dis_panel/block_yellow",
                                                      "invalidate_dis_panel",
                                                      "panel_break",
                                                      "damage_up",
                                                      "freq_sp_turn",
                                                      "play_bgm",
                                                      "damage_barrier",
                                                      "hacking",
                                                      "tolerance/hacking",
                                                      "panel_max"};
    // "val1" is the strength against a target in the wanted state and "val2" the usual one; both
    // are required. "option" takes the numbers that isContinue tells apart.
    return parameters(
        SelectableParameter("target", true, Define::onlyOthers(Define::getAllTargetParam()), true),
        SelectableParameter("color", false, Define::getColorParam(false, false)),
        SelectableParameter("target_effect01", true, kEffects),
        SelectableParameter("target_effect02", false, kEffects),
        SelectableParameter("target_effect03", false, kEffects),
        SelectableParameter("target_effect04", false, kEffects),
        SelectableParameter("option", false, {"0", "1", "2"}), FloatParameter("val1", true, 0),
        FloatParameter("val2", true, 0),
        SelectableParameter("animation", false,
                            {"damage_killer_virus04", "damage_killer_virus05", "damage_killer_sleep04",
                             "damage_killer_sleep05"}));
}

// Besides making the text, this checks the parameters and throws where they do not fit together.
// Unit skills are refused, and the rest is worded either for crash or for enemy skills.
std::string AntiAbnormalDamageSkillNode::getDescription(SkillCategory category) const {
    using Encode = SkillDescriptionEncode;
    if (category == SkillCategory::Unit) throw Encode::unsupportedUnitSkill;
    const std::string target = text("target");
    const float killer = real("val1"), usual = real("val2");
    const bool isCrash = category == SkillCategory::Crash;
    // Only the presence of "option" counts here, so even "0" is refused for a crash skill.
    if (isCrash && has("option"))
        throw std::string("エラー: クラッシュスキルでは、optionパラメータは設定不可");
    if (!isCrash) Encode::rejectTarget(target, "enemy", Encode::encodeEnemySkill);
    // Equal values pass: 2 and 2 are accepted, 1 against 2 is not.
    if (killer < usual) throw std::string("エラー: val1はva2以上の値でなければならない");
    // Names the first wanted effect only. The second to fourth still count in battle but do not
    // appear in the text.
    const std::string state = Encode::encodeAbnormalTargetEffect(text("target_effect01")) + "状態の";
    // The text for enemies tells the state and whether one unit or several are struck, but no
    // strength. The crash text below gives both, the usual one first and the one against the state
    // in brackets.
    if (!isCrash) return state + "ユニットにキラー" + (target == "unit_one" ? "攻撃" : "全体攻撃");
    return Encode::encodeEnemyTarget(target) + "に" + Encode::encodeCrashDamageAntiAbnormalVal(usual) +
           "ダメージ(" + state + "敵に効果" + Encode::encodeCrashDamageAntiAbnormalVal(killer) + ")";
}

}  // namespace Battle

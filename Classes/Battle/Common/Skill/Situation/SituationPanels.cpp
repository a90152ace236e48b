/*
 * Holds what the panel effects have in common: reading the numbers on panels, adding them up, and
 * declaring and describing the parameters. read turns the panels into shares of "start_count"; the
 * effects keep these and later pass them to sum for amounts or to findRate for rates. Nothing is
 * stored here, so each function depends on its arguments alone. The texts also check the skill's
 * data and throw a std::string when it does not fit, which a handler for std::exception would not
 * catch.
 */
#include "Classes/Battle/Common/Skill/Situation/SituationPanels.h"

#include "Classes/Battle/Common/Skill/Description/SkillCategory.h"
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameterDefine.h"
#include "Classes/Battle/Puzzle/Block/Block.h"

#include <cmath>

namespace Battle::SituationPanels {

using std::string;

// --- Numbers

bool hasNumbers(const SkillFactorNode& effect) {
    const string type = effect.text("val_type");
    return type == "val" || type == "count";
}

int getCountValue(const SkillFactorNode& effect, const Block& panel) {
    // With another "val_type" each panel counts 0, so read returns no shares.
    if (!hasNumbers(effect)) return 0;
    return static_cast<int>(effect.text("val_type") == "count" ? panel.data.getCountDown()
                                                               : panel.data.getBlockValue());
}

Shares read(const SkillFactorNode& effect, const std::vector<Block*>& panels) {
    // "start_count" may be 0, and the division below then uses 1 so that the numbers count as they
    // are.
    const float start = effect.real("start_count", 1);
    Shares shares;
    for (const Block* panel : panels) {
        const int number = getCountValue(effect, *panel);
        // Panels with a number below 1 are left out, so shares do not line up with the panels by
        // index. With "start_count" 5 the numbers 3, 0 and 5 give two shares, 0.6 and 1.
        if (number >= 1) shares.push_back(static_cast<float>(number) / (start > 0 ? start : 1));
    }
    return shares;
}

float sum(const Shares& shares, float value) {
    float total = 0;
    // std::fma rounds once for each step, where a separate product and sum would round twice. A
    // value of 1000 with shares of 0.6 and 1 comes to 1600; no shares give 0.
    for (float share : shares) total = std::fma(value, share, total);
    return total;
}

double findRate(const Shares& shares, float value) {
    double total = 0;
    // Each product is rounded to float first and only then added as a double. This is not the
    // rounding of sum, so putting one in place of the other can shift the last digits.
    for (float share : shares) total += static_cast<double>(share * value);
    return total;
}

// --- Texts

SkillFactorNode::Parameters getParameters(const string& effect) {
    using namespace SkillDescription;
    using Define = SkillParameterDefine;
    // Names that match none of these, such as "puzzle_situation_gravity" or "situation_reduction",
    // get just the entries added without a condition.
    const bool isFixed = effect == "puzzle_situation_fix", isAttack = isFixed || effect == "puzzle_situation",
               isHeal = effect.find("_heal_") != string::npos,
               isEnhance = effect == "situation_enhance_enemy";
    Parameters list;
    // The entries are held by unique_ptr, which an initializer list cannot move out of, so they
    // are added one by one.
    const auto choice = [&list](const char* key, bool required, std::vector<string> words,
                                bool several = false) {
        list.push_back(std::make_unique<SelectableParameter>(key, required, std::move(words), several));
    };
    const auto number = [&list](const char* key) {
        list.push_back(std::make_unique<FloatParameter>(key, true, 0));
    };
    const auto whole = [&list](const char* key, int minimum) {
        list.push_back(std::make_unique<IntegerParameter>(key, true, minimum));
    };
    choice("target", true, Define::withoutNeighbors(Define::getAllTargetParam()), true);
    number("val");
    if (isHeal || isEnhance) number("lowest_val");
    if (isAttack) number("min_damage");
    if (isFixed) number("base_damage");
    whole("count", -1);
    if (isEnhance) {
        choice("status", true, {"attack", "defense"});
        whole("turn", -1);
    }
    if (isEnhance || isAttack) choice("block_color", false, Define::getBlockColorParam(false));
    choice("block01", true, {"durable"});
    if (isEnhance) choice("calc", true, {"add", "mul"});
    whole("start_count", 0);
    choice("val_type", true, {"val"});
    if (isEnhance || isAttack) choice("break_type", true, {"absorb", "situation"});
    if (isFixed) choice("color", false, {"none"});
    // The attack effects and the heal or enhance effects exclude each other, so "animation" is
    // listed once at most, optional here and required below.
    if (isAttack) choice("animation", false, Define::getDamageSkillEffect());
    if (isHeal || isEnhance) {
        choice("animation", true, {"enemy_heal", "enemy_enhance_attack", "enemy_enhance_defense"});
    }
    return list;
}

namespace {

// The animation's name must contain the status it goes with: "enemy_enhance_attack" with "defense"
// passes the first test and is refused by the last.
void checkEnhanceAnimation(const string& animation, const string& status) {
    const auto names = [&animation](const char* word) { return animation.find(word) != string::npos; };
    if (!names("enemy_enhance")) throw string("エラー: ステータスUPアニメーション以外は使用不可");
    if (status == "attack" && !names("attack")) {
        throw string("エラー: 強化ステータス(攻撃力)に対応するアニメーションを設定する");
    }
    if (status == "defense" && !names("defense")) {
        throw string("エラー: 強化ステータス(防御力)に対応するアニメーションを設定する");
    }
}

}  // namespace

string getDescription(const SkillFactorNode& effect, SkillCategory category) {
    using Encode = SkillDescriptionEncode;
    Encode::allowOnly(SkillCategory::Enemy, category);
    const string word = effect.getEffectName(), target = effect.text("target"),
                 color = effect.text("block_color"), animation = effect.text("animation");
    // "block_color" is optional; without it the text starts straight with the panels.
    const string panels =
        (color.empty() ? "" : Encode::encodeBlockColor(color, "") + "の") + "ロックパネルを吸収して";
    if (word == "puzzle_situation" || word == "puzzle_situation_fix") {
        Encode::rejectTarget(target, "myself", Encode::encodeEnemySkill);
        Encode::rejectTarget(target, "enemy", Encode::encodeEnemySkill);
        // The mere presence of the key is refused here, whatever its value.
        if (effect.has("animation")) {
            throw string("エラー: エネミースキルでは、アニメーションは使用不可");
        }
        return panels + (target == "unit_all" ? "全体攻撃" : "攻撃");
    }
    if (word == "situation_enhance_enemy") {
        const string status = effect.text("status");
        Encode::rejectTarget(target, "unit", Encode::encodeEnemySkill);
        checkEnhanceAnimation(animation, status);
        return Encode::encodeTurn(effect.whole("turn"), false) + panels +
               Encode::encodeEnhanceStatusType(status) + "UP";
    }
    if (word == "situation_heal_ratio" || word == "situation_heal_fix") {
        Encode::rejectTarget(target, "unit", Encode::encodeEnemySkill);
        // A ratio of exactly 100 still passes. The limit is for the ratio alone, as a fixed amount
        // may well be larger.
        if (word == "situation_heal_ratio" && effect.real("val") > 100) {
            throw string("エラー: 割合回復で 100% 以上が指定されています");
        }
        if (animation != "enemy_heal") throw string("エラー: 回復アニメーション以外は使用不可");
        return "ロックパネルを吸収してHPを回復";
    }
    // The effects not named above have no text, though the category has been checked for them as
    // well.
    return "";
}

}  // namespace Battle::SituationPanels

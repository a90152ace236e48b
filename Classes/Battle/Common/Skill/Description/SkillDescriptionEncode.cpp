// What all phrases have in common, counts, and values with their units.
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"

#include "Classes/Battle/Common/Skill/Description/PhraseTables.h"
#include "Classes/Battle/Common/Skill/Description/SkillCategory.h"
#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/Text/StringUtil.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>

namespace Battle {

using namespace PhraseTables;
using Quorvane::Number;
using std::string;
using Text = SkillDescriptionEncode::Text;
using Texts = SkillDescriptionEncode::Texts;

const Text SkillDescriptionEncode::connectSymbol = "・";
const Text SkillDescriptionEncode::connectPlus = "+";
// These three are thrown as they are, so they must be caught as a Text and not as a
// std::exception.
const Text SkillDescriptionEncode::unsupportedUnitSkill = "エラー: ユニットスキルの利用不可";
const Text SkillDescriptionEncode::unsupportedEnemySkill = "エラー: エネミースキルの利用不可";
const Text SkillDescriptionEncode::unsupportedCrashSkill = "エラー: クラッシュスキルの利用不可";
const Text SkillDescriptionEncode::encodeUnitSkill = "ユニットスキル";
const Text SkillDescriptionEncode::encodeEnemySkill = "エネミースキル";
const Text SkillDescriptionEncode::encodeCrashSkill = "クラッシュスキル";

// The error names the category that was refused, not the one that is allowed.
void SkillDescriptionEncode::allowOnly(SkillCategory allowed, SkillCategory category) {
    if (category == allowed) return;
    throw category == SkillCategory::Unit ? unsupportedUnitSkill
    : category == SkillCategory::Enemy    ? unsupportedEnemySkill
                                          : unsupportedCrashSkill;
}

Text SkillDescriptionEncode::run(std::function<Text()> phrase) {
    return phrase();
}

// Exactly 1 takes the single phrase; 0 goes with the several.
Text SkillDescriptionEncode::run(std::function<Text()> single, std::function<Text()> several,
                                 unsigned long count) {
    return count == 1 ? single() : several();
}

// The check returns nothing, so it can report a bad value only by throwing.
void SkillDescriptionEncode::validate(std::function<void()> check) {
    check();
}

// Always throws, as a Text. Functions that end in a call of refuse, or use a looked up word right
// after it, depend on that.
void SkillDescriptionEncode::refuse(const Text& value) {
    throw "エラー: 不適切なパラメータ値 [" + value + "] を設定";
}

void SkillDescriptionEncode::refuse(int value) {
    refuse(Number::toString(value));
}

// "%g" drops trailing zeros, so 0.5 is shown as 0.5 and not as 0.500000.
void SkillDescriptionEncode::refuse(float value) {
    refuse(Number::toString(value, "%g"));
}

// Keeps the order in which entries first appear: A, B, A gives A with 2, then B with 1. Two
// entries are equal only if their texts stand in the same order.
std::vector<std::pair<Texts, int>> SkillDescriptionEncode::countEqual(const std::vector<Texts>& entries) {
    std::vector<std::pair<Texts, int>> counted;
    for (const Texts& entry : entries) {
        auto known =
            std::find_if(counted.begin(), counted.end(), [&](const auto& c) { return c.first == entry; });
        if (known == counted.end()) {
            counted.emplace_back(entry, 1);
        } else {
            ++known->second;
        }
    }
    return counted;
}

// Uses the rounding of the float parameters, so descriptions and parameters round alike.
float SkillDescriptionEncode::round(float number, double digits) {
    return SkillDescription::FloatParameter::round(number, digits);
}

// Writes a number without needless zeros: 2 gives "2" and -1.5 gives "-1.5". The part behind the
// point is rounded to 5 digits on its own.
Text SkillDescriptionEncode::toString(float number) {
    const string written = Number::toString(number, "%f");
    const std::vector<string> parts = Quorvane::StringUtil::split(written, '.');
    if (parts.size() < 2) return written;  // infinite, or not a number
    float fraction = round(std::strtof(("0." + parts[1]).c_str(), nullptr), 5);
    // Whole numbers return as they were written, which keeps "%g" from turning 1500000 into
    // "1.5e+06".
    if (fraction <= 0) return parts[0];
    double magnitude = std::abs(std::strtod(parts[0].c_str(), nullptr)) + fraction;
    // The sign is taken from the number because it was dropped for the sum. For -0.5 the whole
    // part is "-0", and adding 0.5 to that would give 0.5.
    return Number::toString(static_cast<float>(std::copysign(magnitude, number)), "%g");
}

// 0 is refused. Of the negative values only -1 has words, and only if untilRemoved is set; the
// others give an empty text.
Text SkillDescriptionEncode::encodeTurn(int turn, bool untilRemoved) {
    if (turn == 0) refuse(turn);
    if (turn > 0) return Number::toString(turn) + "ターン";
    return turn == -1 && untilRemoved ? "解除されるまで" : "";
}

Text SkillDescriptionEncode::encodeCount(int count) {
    if (count <= 0) refuse(count);
    return Number::toString(count) + "回";
}

// -1 stands for no limit; 0 and the other negative values are refused.
Text SkillDescriptionEncode::encodeInvokeCount(int count) {
    if (count == -1) return "回数制限無し";
    if (count <= 0) refuse(count);
    return Number::toString(count) + "回まで";
}

// From 99 turns on the phrase says MAX instead of a number.
Text SkillDescriptionEncode::encodeSpBoostVal(int turns) {
    return turns < 99 ? "スキルターンを" + Number::toString(turns) + "ターン短縮" : "スキルターンMAX！";
}

// Only the direction is told, not the size: -2 gives "短縮", 2 "延長".
Text SkillDescriptionEncode::encodeCrashConditionVal(int change) {
    if (change == 0) refuse(change);
    return change < 0 ? "短縮" : "延長";
}

// Only these two counts have a phrase. The last call throws, so no return follows it.
Text SkillDescriptionEncode::encodeInvalidateCrashPanelCount(int count) {
    if (count == 11) return "SCP以外のCP";
    if (count == 999) return "全CP";
    refuse(count);
}

// 0 or less means that the panel doesn't appear. The bands leave a gap between 0.1 and 0.2, so
// 0.15 is refused, and so is anything above 1.2.
Text SkillDescriptionEncode::encodeChangePanelRatioVal(float ratio) {
    static constexpr Band bands[] = {
        {'(', 0, 0.07f, ')', "大DOWN"}, {'[', 0.07f, 0.1f, ']', "DOWN"},   {'[', 0.2f, 0.4f, ']', "UP"},
        {'(', 0.4f, 0.6f, ']', "大UP"}, {'(', 0.6f, 0.92f, ']', "特大UP"}, {'(', 0.92f, 1.2f, ']', "超大UP"},
    };
    if (ratio <= 0) return "が出現しない";
    const char* word = find(bands, ratio);
    if (!word) refuse(ratio);
    return string("出現率") + word;
}

Text SkillDescriptionEncode::encodeChangeBombRangeEnemyVal(float val) {
    // Rounds rather than cuts, since a float difference can land just below the whole percent.
    auto percent = [](float change) { return Number::toString(std::lround(change * 100)); };
    if (val > 1) return percent(val - 1) + "%UP";
    if (val >= 0 && val < 1) return percent(1 - val) + "%DOWN";
    refuse(val);
}

// With "mul" the value is the share taken away: 0.25 gives "25%DOWN", and from 1 on nothing is
// left. With "add" the number is written as it is.
Text SkillDescriptionEncode::encodeStatusBreakVal(const Text& calc, float val) {
    if (calc == "add") return toString(val) + "DOWN";
    if (calc != "mul") return "";
    return val >= 1 ? "を0にする" : toString(val * 100) + "%DOWN";
}

// Any calc but "add" is read as a share for each broken panel: 0.5 gives "50%×パネル破壊数UP".
Text SkillDescriptionEncode::encodeBreakEnhanceUnit(const Text& calc, float val) {
    return calc == "add" ? toString(val) + "UP" : toString(val * 100) + "%×パネル破壊数UP";
}

// "reflect" ignores the value, "guard" needs a share from 0 to 1, so that 0.25 gives "25%軽減", and
// "invalid" accepts only 0.
Text SkillDescriptionEncode::encodeAttackSkillBarrierOption(float val, const Text& option) {
    if (option == "reflect") return "反射";
    if (option == "guard") {
        // Written as a negation so that a value that is not a number is refused too.
        if (!(val >= 0 && val <= 1)) refuse(val);
        return toString(val * 100) + "%軽減";
    }
    if (option == "invalid") {
        if (val != 0) refuse(val);
        return "無効";
    }
    refuse(option);
}

Text SkillDescriptionEncode::encodeDamageAngerVal(const std::vector<float>& vals) {
    // Has to come before front and back, which need at least one value.
    if (vals.empty()) refuse("");
    if (std::adjacent_find(vals.begin(), vals.end()) != vals.end()) {
        throw string("エラー: 攻撃係数値は、それぞれ異なる値を設定");
    }
    float first = vals.front(), last = vals.back();
    // The smaller end is written first either way; the order of the list only picks the ending.
    // {3, 1} gives "1~3" with "多いほど", {1, 3} the same range with "少ないほど".
    return first > last ? toString(last) + "~" + toString(first) + "倍ダメージ(HPの割合が多いほど威力UP)"
                        : toString(first) + "~" + toString(last) + "倍ダメージ(HPの割合が少ないほど威力UP)";
}

namespace {

// Unlike PhraseTables::join, an entry without a word still has its neighbours' marks.
template <std::size_t N>
string attackKinds(const Word (&words)[N], const std::vector<string>& types) {
    string phrase;
    for (const string& type : types) {
        // Tells the first entry by its address, so type must stay a reference; a copy would never
        // match.
        if (&type != &types.front()) phrase += SkillDescriptionEncode::connectSymbol;
        phrase += findOrEmpty(words, type);
    }
    return phrase;
}

}  // namespace

Text SkillDescriptionEncode::encodeDamageUpType(const Texts& types) {
    static constexpr Word words[] = {
        {"attack", "通常攻撃"},
        {"fever_attack", "フィーバー攻撃"},
        {"skill", "スキル"},
        {"crash_skill", "Cスキル"},
        {"counter", "カウンター"},
        {"gravity", "割合ダメージ"},
        {"ability_skill", "アビリティダメージ"},
    };
    return attackKinds(words, types);
}

// A table of its own, because "skill" reads "ユニットスキル" here and just "スキル" in encodeDamageUpType.
Text SkillDescriptionEncode::encodeExtraDamageType(const Texts& types) {
    static constexpr Word words[] = {
        {"skill", "ユニットスキル"},
        {"crash_skill", "Cスキル"},
        {"ability_skill", "アビリティダメージ"},
    };
    return attackKinds(words, types);
}

}  // namespace Battle

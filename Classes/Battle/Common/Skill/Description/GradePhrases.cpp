// The words of SkillDescriptionEncode for how strong something is. A value outside its table is refused.
#include "Classes/Battle/Common/Skill/Description/PhraseTables.h"
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"

#include <cmath>

namespace Battle {

using namespace PhraseTables;
using std::string;
using Text = SkillDescriptionEncode::Text;

namespace {

// Takes the first band that holds the value. Since refuse throws, a null word never gets into the
// string.
template <std::size_t N>
string grade(const Band (&bands)[N], float value) {
    const char* word = find(bands, value);
    if (!word) SkillDescriptionEncode::refuse(value);
    return word;
}

// Shared by the tribe, element, unit type and abnormal state phrases, so a change here shows in
// all of them. 3 is still "大", 3.5 is "超大", and anything above 3.75 is refused.
constexpr Band kAgainstNamed[] = {
    {'(', -kEndless, 3, ']', "大"},
    {'(', 3, 3.375f, ']', "特大"},
    {'(', 3.375f, 3.75f, ']', "超大"},
};
// The weaker side of the tribe and element phrases. 1.2 is "中", and above 1.5 there is no word.
constexpr Band kAgainstOthers[] = {
    {'(', -kEndless, 1, ']', "小"},
    {'(', 1, 1.2f, ']', "中"},
    {'(', 1.2f, 1.5f, ']', "大"},
};

// The gaps between the bands do no harm because both callers pass whole numbers. 0 and anything
// beyond 46 are refused, while 1 has an empty word, which is not the same as none.
constexpr Band kPanelScaling[] = {
    {'[', 1, 1, ']', ""},      {'[', 2, 3, ']', "大"},     {'[', 4, 5, ']', "特大"},
    {'[', 6, 11, ']', "超大"}, {'[', 12, 46, ']', "激烈"},
};

}  // namespace

// Runs from 0 to 10, and each upper end belongs to the lower step: 1 is "小", 2 has an empty word,
// 2.5 is "大".
Text SkillDescriptionEncode::encodeUnitVirusVal(float val) {
    static constexpr Band bands[] = {
        {'[', 0, 1, ']', "小"},   {'(', 1, 2, ']', ""},     {'(', 2, 4, ']', "大"},
        {'(', 4, 6, ']', "特大"}, {'(', 6, 8, ']', "激烈"}, {'(', 8, 10, ']', "究極"},
    };
    return grade(bands, val);
}

// Only two steps, and even 0 reads "中". Above 2.24 the value is refused.
Text SkillDescriptionEncode::encodeCrashVirusVal(float val) {
    static constexpr Band bands[] = {{'[', 0, 1.2f, ']', "中"}, {'(', 1.2f, 2.24f, ']', "激烈"}};
    return grade(bands, val);
}

// Here the lower end belongs to the stronger step: 0.2 is already "強力な", and 1 or more is "即死級の".
// Negative values are refused.
Text SkillDescriptionEncode::encodeEnemyVirusVal(float val) {
    static constexpr Band bands[] = {
        {'[', 0, 0.2f, ')', ""},
        {'[', 0.2f, 0.4f, ')', "強力な"},
        {'[', 0.4f, 1, ')', "超強力な"},
        {'[', 1, kEndless, ']', "即死級の"},
    };
    return grade(bands, val);
}

// 1.5 is the last "小" and 2.75 the last value with a word.
Text SkillDescriptionEncode::encodeAttributeDamage(float val) {
    static constexpr Band bands[] = {
        {'[', 0, 1.5f, ']', "小"},    {'(', 1.5f, 1.75f, ']', "中"},   {'(', 1.75f, 2, ']', "大"},
        {'(', 2, 2.25f, ']', "特大"}, {'(', 2.25f, 2.5f, ']', "超大"}, {'(', 2.5f, 2.75f, ']', "激烈"},
    };
    return grade(bands, val);
}

// A rate of 1 or more is certain and gets no words. 0.1 reads "確率で", 0.13 "高確率で", and a rate below
// 0.01 is refused.
Text SkillDescriptionEncode::encodeInvokeRate(float rate) {
    static constexpr Band bands[] = {
        {'[', 0.01f, 0.1f, ')', "低確率で"}, {'[', 0.1f, 0.13f, ')', "確率で"},
        {'[', 0.13f, 0.2f, ')', "高確率で"}, {'[', 0.2f, 1, ')', "超高確率で"},
        {'[', 1, kEndless, ']', ""},
    };
    return grade(bands, rate);
}

// The bands up to 20000 are cut for whole numbers: 1000 is "小" and 1001 "中", but 1000.5 lies in
// neither and is refused.
Text SkillDescriptionEncode::encodeColorGainValue(float val) {
    static constexpr Band bands[] = {
        {'[', 1, 1000, ']', "小"},        {'[', 1001, 2000, ']', "中"},
        {'[', 2001, 5000, ']', "大"},     {'[', 5001, 10000, ']', "特大"},
        {'[', 10001, 20000, ']', "超大"}, {'(', 20000, kEndless, ']', "激烈"},
    };
    return grade(bands, val);
}

// Calls find itself instead of grade, so that a refused value is written as a whole number and not
// by the float format.
Text SkillDescriptionEncode::encodeUnitBlockScalingValue(int val) {
    const char* word = find(kPanelScaling, static_cast<float>(val));
    if (!word) refuse(val);
    return word;
}

// The size picks the step and the sign the ending: 4 gives "特大強化", -4 "特大縮小", and 1 just "強化". 0
// has no band, so it is refused before the sign is looked at. Turning val into a float before
// std::abs keeps the smallest int from overflowing.
Text SkillDescriptionEncode::encodeEnemyBlockScalingValue(int val) {
    const char* word = find(kPanelScaling, std::abs(static_cast<float>(val)));
    if (!word) refuse(val);
    return string(word) + (val > 0 ? "強化" : "縮小");
}

// A factor, so it starts at 1; anything smaller is refused. 1.4 is already "大強化".
Text SkillDescriptionEncode::encodeChangeBombRangeUnitVal(float val) {
    static constexpr Band bands[] = {
        {'[', 1, 1.4f, ')', "強化"},
        {'[', 1.4f, 1.6f, ')', "大強化"},
        {'[', 1.6f, 1.8f, ')', "特大強化"},
        {'[', 1.8f, kEndless, ']', "超大強化"},
    };
    return grade(bands, val);
}

// 0 itself is outside the first band and is refused, as is anything above 0.7.
Text SkillDescriptionEncode::encodeBreakAttackPower(float val) {
    static constexpr Band bands[] = {
        {'(', 0, 0.1f, ']', "小"},        {'(', 0.1f, 0.21f, ']', "中"},    {'(', 0.21f, 0.32f, ']', "大"},
        {'(', 0.32f, 0.43f, ']', "特大"}, {'(', 0.43f, 0.54f, ']', "超大"}, {'(', 0.54f, 0.7f, ']', "激烈"},
    };
    return grade(bands, val);
}

// Also grades the attack of encodeEnhanceUnitVal, so new steps here change that phrase too.
// Negative values count as "小", and above 0.35 the value is refused.
Text SkillDescriptionEncode::encodeBreakHealRatio(float val) {
    static constexpr Band bands[] = {
        {'(', -kEndless, 0.1f, ']', "小"}, {'(', 0.1f, 0.2f, ']', "中"},    {'(', 0.2f, 0.25f, ']', "大"},
        {'(', 0.25f, 0.3f, ']', "特大"},   {'(', 0.3f, 0.35f, ']', "超大"},
    };
    return grade(bands, val);
}

// Has no refusal: whatever is below 3000, negative values included, gets no word. 3000 is "大" and
// 10000 "激烈".
Text SkillDescriptionEncode::encodeDamageFixVal(int val) {
    return val < 3000 ? "" : val < 4000 ? "大" : val < 7000 ? "特大" : val < 10000 ? "超大" : "激烈";
}

// A calc of "fix" throws whatever the value is; any other calc is read as a ratio from 0 to 0.6.
Text SkillDescriptionEncode::encodeCrashRegenerateVal(const Text& calc, float val) {
    static constexpr Band bands[] = {
        {'[', 0, 0.3f, ']', "小"},
        {'(', 0.3f, 0.45f, ']', "中"},
        {'(', 0.45f, 0.6f, ']', "大"},
    };
    if (calc == "fix") throw string("エラー: 現状、固定値は利用しない");
    return grade(bands, val);
}

// Covers 0 to 8 in steps of 2, with each upper end in the lower step, so 2 is "小".
Text SkillDescriptionEncode::encodeUnitHealRatioVal(float val) {
    static constexpr Band bands[] = {
        {'[', 0, 2, ']', "小"},
        {'(', 2, 4, ']', "中"},
        {'(', 4, 6, ']', "大"},
        {'(', 6, 8, ']', "特大"},
    };
    return grade(bands, val);
}

// Takes fractions, unlike the unit's table, and ends at 0.4.
Text SkillDescriptionEncode::encodeCrashHealRatioVal(float val) {
    static constexpr Band bands[] = {
        {'[', 0, 0.1f, ']', "小"},
        {'(', 0.1f, 0.2f, ']', "中"},
        {'(', 0.2f, 0.3f, ']', "大"},
        {'(', 0.3f, 0.4f, ']', "特大"},
    };
    return grade(bands, val);
}

Text SkillDescriptionEncode::encodeCrashDamageAntiAbnormalVal(float val) {
    return grade(kAgainstNamed, val);
}

// Open downwards, so small and negative values are "小". Between 1.5 and 1.75 the word is empty,
// and above 2.75 the value is refused.
Text SkillDescriptionEncode::encodeDamageHealVal(float val) {
    static constexpr Band bands[] = {
        {'(', -kEndless, 1.5f, ']', "小"}, {'(', 1.5f, 1.75f, ']', ""},     {'(', 1.75f, 2, ']', "大"},
        {'(', 2, 2.25f, ']', "特大"},      {'(', 2.25f, 2.5f, ']', "超大"}, {'(', 2.5f, 2.75f, ']', "激烈"},
    };
    return grade(bands, val);
}

// The upper steps are narrow: 1.24 is still "特大", 1.25 is "超大", and anything higher is refused.
Text SkillDescriptionEncode::encodeDamageHpVal(float val) {
    static constexpr Band bands[] = {
        {'(', -kEndless, 0.75f, ']', "小"}, {'(', 0.75f, 0.99f, ']', ""},     {'(', 0.99f, 1.124f, ']', "大"},
        {'(', 1.124f, 1.24f, ']', "特大"},  {'(', 1.24f, 1.25f, ']', "超大"},
    };
    return grade(bands, val);
}

// The first word is for the named tribes, the second for the others. Named is graded first, so if
// both values are out of range the error tells of that one.
std::pair<Text, Text> SkillDescriptionEncode::encodeDamageAntiTribeVal(float named, float others) {
    string first = grade(kAgainstNamed, named);
    return {first, grade(kAgainstOthers, others)};
}

std::pair<Text, Text> SkillDescriptionEncode::encodeDamageAntiElementVal(float named, float others) {
    return encodeDamageAntiTribeVal(named, others);
}

// The others have a table of their own here that reaches 1.8 and leaves the word empty from just
// above 1 up to 1.2. A pair of 3.5 and 1.6 gives "超大" and "特大".
std::pair<Text, Text> SkillDescriptionEncode::encodeDamageAntiUnitTypeVal(float named, float others) {
    static constexpr Band bands[] = {
        {'(', -kEndless, 1, ']', "小"},
        {'(', 1, 1.2f, ']', ""},
        {'(', 1.2f, 1.5f, ']', "大"},
        {'(', 1.5f, 1.8f, ']', "特大"},
    };
    string first = grade(kAgainstNamed, named);
    return {first, grade(bands, others)};
}

// With "add" the number itself is written, with "mul" a step word: attack at 0.22 gives "攻撃力大",
// heal at 0.5 "回復力大". A status that isn't in the table adds no name.
Text SkillDescriptionEncode::encodeEnhanceUnitVal(const Text& status, float val, const Text& calc) {
    static constexpr Word words[] = {
        {"attack", "攻撃力"}, {"defense", "防御力"},  {"heal", "回復力"},
        {"hp", "体力"},       {"action", "タップ数"},
    };
    static constexpr Band heals[] = {
        {'(', -kEndless, 0.4f, ']', "中"},
        {'(', 0.4f, 0.7f, ']', "大"},
        {'(', 0.7f, 1, ']', "特大"},
        {'(', 1, 1.3f, ']', "超大"},
    };
    string word = findOrEmpty(words, status);
    if (calc == "add") return word + toString(val);
    if (calc != "mul") return word;
    if (status == "defense") throw string("エラー: 防御力は数値を直接設定する");
    if (status == "attack") return word + encodeBreakHealRatio(val);  // the same steps
    if (status == "heal") return word + grade(heals, val);
    // Reached by "hp" and "action" with "mul": their name stands without a strength.
    return word;
}

// A "mul" value is the gain on top of 1, so attack at 0.5 reads "攻撃力1.5倍", while "add" with 100
// reads "攻撃力100UP".
Text SkillDescriptionEncode::encodeStatusEnhanceVal(const Text& status, float val, const Text& calc) {
    static constexpr Word words[] = {
        {"attack", "攻撃力"}, {"defense", "防御力"}, {"heal", "回復力"}, {"hp", "HP"}, {"action", "タップ数"},
    };
    bool isHp = status == "hp", isAction = status == "action";
    if (calc == "mul" && isHp) throw string("エラー: 体力の場合は、calc:addしか許可しない");
    if (calc == "mul" && isAction) throw string("エラー: タップ数ダウンの場合は、calc:addしか許可しない");
    // hp and action are written as additions even when calc is neither "add" nor "mul"; the other
    // statuses are then written as a factor.
    bool adds = calc == "add" || isHp || isAction;
    return findOrEmpty(words, status) + (adds ? toString(val) + "UP" : toString(val + 1) + "倍");
}

// "add" writes the number, "mul" a step word, and any other calc leaves just the name. Attack at
// 0.01 with "mul" gives "攻撃力小"; above 0.075 it is refused.
Text SkillDescriptionEncode::encodeCrashStatusEnhanceVal(const Text& status, float val, const Text& calc) {
    static constexpr Word words[] = {{"attack", "攻撃力"}, {"defense", "防御力"}, {"heal", "回復力"}};
    static constexpr Band bands[] = {
        {'[', 0, 0.002f, ']', "極小"},
        {'(', 0.002f, 0.018f, ']', "小"},
        {'(', 0.018f, 0.075f, ']', "中"},
    };
    if (status == "hp" || status == "action") {
        throw string("エラー: クラッシュスキルでは、hpとactionは設定不可");
    }
    return findOrEmpty(words, status) + (calc == "add"   ? toString(val)
                                         : calc == "mul" ? grade(bands, val)
                                                         : "");
}

}  // namespace Battle

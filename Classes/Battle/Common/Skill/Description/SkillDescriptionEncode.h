#pragma once

#include <functional>
#include <string>
#include <utility>
#include <vector>

namespace Battle {

enum class SkillCategory : int;

// Turns the values of a skill text into pieces of a Japanese sentence. An effect joins them to its
// description:
//
//     encodeEnemyTarget(target) + "に攻撃力の" + toString(val) + "倍ダメージ"
//
// A value that an effect can't have is refused: the builder throws a std::string that names it and begins
// with "エラー: ". So a description also checks its skill text.
class SkillDescriptionEncode {
public:
    using Text = std::string;
    using Texts = std::vector<std::string>;

    static const Text connectSymbol;  // between the items of a list
    static const Text connectPlus;    // between the effects of a skill
    // Thrown by effects that a kind of skill can't have.
    static const Text unsupportedUnitSkill, unsupportedEnemySkill, unsupportedCrashSkill;
    // Throws it, unless the description is for the one kind that can have the effect.
    static void allowOnly(SkillCategory allowed, SkillCategory category);
    // Names of the kinds of skills, for rejectTarget.
    static const Text encodeUnitSkill, encodeEnemySkill, encodeCrashSkill;

    // A description's steps, called at once. The second one has a wording for exactly one, and one for
    // others.
    static Text run(std::function<Text()> phrase);
    static Text run(std::function<Text()> single, std::function<Text()> several, unsigned long count);
    static void validate(std::function<void()> check);

    // Throws the error text for a value.
    [[noreturn]] static void refuse(const Text& value);
    [[noreturn]] static void refuse(int value);
    [[noreturn]] static void refuse(float value);

    static float round(float number, double digits);  // 1: to a whole number, 5: to four decimals
    static Text toString(float number);               // four decimals at most

    // The different entries in their order, each with its number: for equal effects in one skill.
    static std::vector<std::pair<Texts, int>> countEqual(const std::vector<Texts>& entries);

    // Counts and turns.
    static Text encodeTurn(int turn, bool untilRemoved);  // -1: until removed
    static Text encodeCount(int count);
    static Text encodeInvokeCount(int count);
    static Text encodeSpBoostVal(int turns);
    static Text encodeCrashConditionVal(int change);
    static Text encodeInvalidateCrashPanelCount(int count);

    // Words for how strong something is. Crash skills name no numbers.
    static Text encodeUnitVirusVal(float val);
    static Text encodeCrashVirusVal(float val);
    static Text encodeEnemyVirusVal(float val);
    static Text encodeAttributeDamage(float val);
    static Text encodeInvokeRate(float rate);
    static Text encodeColorGainValue(float val);
    static Text encodeUnitBlockScalingValue(int val);
    static Text encodeEnemyBlockScalingValue(int val);
    static Text encodeChangeBombRangeUnitVal(float val);
    static Text encodeBreakAttackPower(float val);
    static Text encodeBreakHealRatio(float val);
    static Text encodeDamageFixVal(int val);
    static Text encodeCrashRegenerateVal(const Text& calc, float val);
    static Text encodeUnitHealRatioVal(float val);
    static Text encodeCrashHealRatioVal(float val);
    static Text encodeCrashDamageAntiAbnormalVal(float val);
    static Text encodeDamageHealVal(float val);
    static Text encodeDamageHpVal(float val);
    // Against the named ones, and against all others.
    static std::pair<Text, Text> encodeDamageAntiTribeVal(float named, float others);
    static std::pair<Text, Text> encodeDamageAntiElementVal(float named, float others);
    static std::pair<Text, Text> encodeDamageAntiUnitTypeVal(float named, float others);

    // Values with their units.
    static Text encodeChangePanelRatioVal(float ratio);
    static Text encodeChangeBombRangeEnemyVal(float val);
    static Text encodeEnhanceUnitVal(const Text& status, float val, const Text& calc);
    static Text encodeStatusEnhanceVal(const Text& status, float val, const Text& calc);
    static Text encodeCrashStatusEnhanceVal(const Text& status, float val, const Text& calc);
    static Text encodeStatusBreakVal(const Text& calc, float val);
    static Text encodeBreakEnhanceUnit(const Text& calc, float val);
    static Text encodeAttackSkillBarrierOption(float val, const Text& option);
    static Text encodeDamageAngerVal(const std::vector<float>& vals);  // by the party's HP

    // Kinds of attack.
    static Text encodeDamageUpType(const Texts& types);
    static Text encodeExtraDamageType(const Texts& types);  // nobody calls it yet

    // Whom an effect reaches. Texts as in "unit_red/unit_attack/and".
    static Text encodeUnitTarget(const Text& target);               // without "ユニット" behind it
    static Text encodeCommonTargetDescription(const Text& target);  // with it
    static Text encodeEnemyTarget(const Text& target);
    static Text encodeUnitAndEnemyTarget(const Text& target);  // either
    static Text encodeFieldTarget(const Text& target);
    // Throws when the text has the word anywhere. `usage` says where it isn't allowed.
    static void rejectTarget(const Text& target, const Text& word, const Text& usage);

    static Text encodeUnitAttribute(const Text& attribute);
    static Text encodeUnitTribe(const Text& tribe);
    static Text encodeUnitType(const Text& type);

    // Statuses.
    static Text encodeRemainHp(const Text& calc, float val);
    static Text encodeEnhanceStatusType(const Text& status);
    static Text encodeAbnormalState(const Text& state);
    static Text encodeRemoveEnhanceStatus(const Text& status);
    static Text encodeAbnormalTargetEffect(const Text& effect);
    static Text encodeRemoveEnhanceTargetEffect(const Text& effect, const Text& type);
    static Text encodeRemoveEnhanceTargetType(const Text& type);
    static Text encodeFieldName(const Text& field);

    // Panels. The suffix follows the name of a colour, as in "赤色"; hearts have none.
    static Text encodeBlockType(const Text& type);
    static Text encodeBlockType(const Texts& types);
    static Text encodeBlockColor(const Text& color, const Text& suffix);
    static Text encodeBlockColor(const Texts& colors, const Text& suffix, const Text& separator);
    static Text encodeColorGainCompositeTargetBlock(const Texts& colors);
    static Text encodeChargeBlockColor(const Text& color, const Text& suffix);
    static Text encodePanelFreezeTargetColor(const Text& color);
    static Text encodePanelBreakBlockType(const Texts& states);
    static Text encodeBlock(const Text& color, const Text& type, float val);
    static Text encodeCompositeBlock(const std::vector<std::pair<Text, Text>>& colorsAndTypes);
    static Text encodeBlockTypeList(const Text& color, const Texts& types);
    static Text encodeBlockValue(float val, const Text& type, const Text& calc);
    static Text encodeDropBlockCrashTarget(const Text& type, const Text& unit, int addIndex);

    // The colours that a magnet takes from the current one on. A colour whose number is 0 is left out.
    using ColorCycle = std::vector<std::pair<Text, int>>;
    static Text encodeForceChangeMagnetBlock(const Text& color, ColorCycle cycle, int reverse, int count);
    // One way through the cycle: adds to the phrase and counts down.
    static void encodeForceChangeMagnetColorCycle(Text& phrase, int& count, const ColorCycle& cycle,
                                                  int start);
};

}  // namespace Battle

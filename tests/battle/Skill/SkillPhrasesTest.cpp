/*
 * Checks the phrases that SkillDescriptionEncode makes from skill parameters, mostly as tables of
 * a call and its expected text. PHRASE turns a call into a row, and check() runs the rows one
 * after another. Bad parameters are reported by throwing a Text, which check() turns into a string
 * with a leading mark, so that phrases and errors are compared in the same way. Rows sit at the
 * limits of a table, where a changed comparison shows first. The magnet phrase has a test of its
 * own because it depends on a whole cycle of colours.
 */
#include "Classes/Battle/Common/Skill/Description/SkillDescriptionEncode.h"

#include <gtest/gtest.h>

using Encode = Battle::SkillDescriptionEncode;
using Text = Encode::Text;
using Texts = Encode::Texts;

namespace {

// The call is stored and not its result, so that an error is thrown inside check() and not while
// the table is being built.
struct Case {
    const char* name;
    std::function<Text()> phrase;
    Text expected;  // "!" and a value: refused as improper; "!!" and a text: that error
};

// #call makes the source text of the call the label of a failed row. Commas inside the call's own
// parentheses don't split the macro arguments, so braced lists can be passed there. The lambda
// captures nothing, so a row can't use local variables of its test.
#define PHRASE(call, expected)                       \
    Case {                                           \
#call, [] { return Encode::call; }, expected \
    }

// Runs all rows even after a failure. Only a thrown Text is turned into a result; an exception of
// another type leaves the function and ends the test.
void check(const std::vector<Case>& cases) {
    for (const Case& row : cases) {
        Text result;
        try {
            result = row.phrase();
        } catch (const Text& error) {
            // The fixed words around the refused value. Just the leading part is compared, then
            // both are cut off by length: a refusal of -1 becomes "!-1", and one of an empty value
            // becomes a bare "!". Other errors keep their full text after "!!". If the wording of
            // the error changes, these two have to follow.
            const Text before = "エラー: 不適切なパラメータ値 [", after = "] を設定";
            bool improper = error.compare(0, before.size(), before) == 0;
            result = improper ? "!" + error.substr(before.size(), error.size() - before.size() - after.size())
                              : "!!" + error;
        }
        EXPECT_EQ(result, row.expected) << row.name;
    }
}

}  // namespace

TEST(SkillPhrasesTest, Counts) {
    // -1 means "without limit" for turns and invocations, but is refused as a plain count. The
    // flag of encodeTurn decides whether -1 is put into words or left empty. Boosts are told as a
    // number up to 98, and 99 has a phrase of its own; for crash panel counts 11 is still accepted
    // and 12 is not.
    check({
        PHRASE(encodeTurn(3, false), "3ターン"),
        PHRASE(encodeTurn(0, true), "!0"),
        PHRASE(encodeTurn(-1, true), "解除されるまで"),
        PHRASE(encodeTurn(-1, false), ""),
        PHRASE(encodeTurn(-2, true), ""),
        PHRASE(encodeCount(2), "2回"),
        PHRASE(encodeCount(-1), "!-1"),
        PHRASE(encodeInvokeCount(2), "2回まで"),
        PHRASE(encodeInvokeCount(-1), "回数制限無し"),
        PHRASE(encodeInvokeCount(0), "!0"),
        PHRASE(encodeSpBoostVal(98), "スキルターンを98ターン短縮"),
        PHRASE(encodeSpBoostVal(99), "スキルターンMAX！"),
        PHRASE(encodeCrashConditionVal(-1), "短縮"),
        PHRASE(encodeInvalidateCrashPanelCount(11), "SCP以外のCP"),
        PHRASE(encodeInvalidateCrashPanelCount(12), "!12"),
        PHRASE(toString(0.333333f), "0.3333"),
        PHRASE(toString(-2.5f), "-2.5"),
    });
}

// Each table at a bound, and where a value falls through.
TEST(SkillPhrasesTest, Grades) {
    // An empty result means that the value is accepted but has no word, as with 2999 for fixed
    // damage; a refusal throws. The colour gain grades meet at whole numbers: 1000 is the first
    // grade, 1001 the second, and 1000.5 lies between them and is refused. Block scaling for
    // enemies takes growth above 0 and shrinking below, so 0 is refused. Where a pair is returned,
    // a bad first argument throws before there is a pair to take .first from: 4 is refused,
    // whatever goes with it.
    check({
        PHRASE(encodeUnitVirusVal(2), ""),
        PHRASE(encodeUnitVirusVal(10), "究極"),
        PHRASE(encodeUnitVirusVal(-0.5f), "!-0.5"),
        PHRASE(encodeCrashVirusVal(1.2f), "中"),
        PHRASE(encodeEnemyVirusVal(0.2f), "強力な"),
        PHRASE(encodeEnemyVirusVal(7), "即死級の"),
        PHRASE(encodeAttributeDamage(2.2f), "特大"),
        PHRASE(encodeAttributeDamage(2.8f), "!2.8"),
        PHRASE(encodeInvokeRate(0.005f), "!0.005"),
        PHRASE(encodeInvokeRate(0.13f), "高確率で"),
        PHRASE(encodeInvokeRate(5), ""),
        PHRASE(encodeColorGainValue(1000), "小"),
        PHRASE(encodeColorGainValue(1000.5f), "!1000.5"),
        PHRASE(encodeColorGainValue(1001), "中"),
        PHRASE(encodeColorGainValue(20000.5f), "激烈"),
        PHRASE(encodeUnitBlockScalingValue(6), "超大"),
        PHRASE(encodeEnemyBlockScalingValue(1), "強化"),
        PHRASE(encodeEnemyBlockScalingValue(-12), "激烈縮小"),
        PHRASE(encodeEnemyBlockScalingValue(-47), "!-47"),
        PHRASE(encodeEnemyBlockScalingValue(0), "!0"),
        PHRASE(encodeChangeBombRangeUnitVal(1.4f), "大強化"),
        PHRASE(encodeBreakAttackPower(0), "!0"),
        PHRASE(encodeBreakAttackPower(0.32f), "大"),
        PHRASE(encodeBreakHealRatio(-1), "小"),
        PHRASE(encodeDamageFixVal(2999), ""),
        PHRASE(encodeDamageFixVal(6999), "特大"),
        PHRASE(encodeDamageFixVal(7000), "超大"),
        PHRASE(encodeDamageFixVal(10000), "激烈"),
        PHRASE(encodeCrashRegenerateVal("fix", 0.1f), "!!エラー: 現状、固定値は利用しない"),
        PHRASE(encodeCrashRegenerateVal("ratio", 0.45f), "中"),
        PHRASE(encodeUnitHealRatioVal(8), "特大"),
        PHRASE(encodeCrashHealRatioVal(0.15f), "中"),
        PHRASE(encodeCrashDamageAntiAbnormalVal(3.375f), "特大"),
        PHRASE(encodeDamageHealVal(1.6f), ""),
        PHRASE(encodeDamageHpVal(1.24f), "特大"),
        PHRASE(encodeDamageAntiTribeVal(3, 1.2f).second, "中"),
        PHRASE(encodeDamageAntiTribeVal(4, 9).first, "!4"),
        PHRASE(encodeDamageAntiUnitTypeVal(3.5f, 1.2f).first, "超大"),
        PHRASE(encodeDamageAntiUnitTypeVal(3, 1.6f).second, "特大"),
    });
}

TEST(SkillPhrasesTest, ValuesWithTheirUnits) {
    // Some values are factors and some are increments. The enemy's bomb range counts from 1, so
    // 1.25 is 25% up, 0.6 is 40% down and 1, no change, is refused; a status of 0.5 with "mul" is
    // added to 1 and reads 1.5 times. The anger phrase names the lowest and highest factor, and
    // the order of the list decides which way it grows: {1, 2, 3} and {3, 1} both read 1 to 3 but
    // end differently. Equal factors leave no direction and are an error. An empty entry in a
    // damage type list still gets its separator.
    check({
        PHRASE(encodeChangePanelRatioVal(0), "が出現しない"),
        PHRASE(encodeChangePanelRatioVal(0.07f), "出現率DOWN"),
        PHRASE(encodeChangePanelRatioVal(0.15f), "!0.15"),
        PHRASE(encodeChangePanelRatioVal(1.2f), "出現率超大UP"),
        PHRASE(encodeChangePanelRatioVal(1.3f), "!1.3"),
        PHRASE(encodeChangeBombRangeEnemyVal(1.25f), "25%UP"),
        PHRASE(encodeChangeBombRangeEnemyVal(0.6f), "40%DOWN"),
        PHRASE(encodeChangeBombRangeEnemyVal(1), "!1"),
        PHRASE(encodeEnhanceUnitVal("hp", 500, "add"), "体力500"),
        PHRASE(encodeEnhanceUnitVal("attack", 0.2f, "mul"), "攻撃力中"),
        PHRASE(encodeEnhanceUnitVal("heal", 0.2f, "mul"), "回復力中"),
        PHRASE(encodeEnhanceUnitVal("defense", 1, "mul"), "!!エラー: 防御力は数値を直接設定する"),
        PHRASE(encodeStatusEnhanceVal("attack", 0.5f, "mul"), "攻撃力1.5倍"),
        PHRASE(encodeStatusEnhanceVal("hp", 100, "add"), "HP100UP"),
        PHRASE(encodeStatusEnhanceVal("hp", 2, "mul"), "!!エラー: 体力の場合は、calc:addしか許可しない"),
        PHRASE(encodeCrashStatusEnhanceVal("heal", 0.018f, "mul"), "回復力小"),
        PHRASE(encodeCrashStatusEnhanceVal("hp", 1, "add"),
               "!!エラー: クラッシュスキルでは、hpとactionは設定不可"),
        PHRASE(encodeStatusBreakVal("mul", 0.3f), "30%DOWN"),
        PHRASE(encodeStatusBreakVal("mul", 1), "を0にする"),
        PHRASE(encodeBreakEnhanceUnit("mul", 0.05f), "5%×パネル破壊数UP"),
        PHRASE(encodeAttackSkillBarrierOption(0.5f, "guard"), "50%軽減"),
        PHRASE(encodeAttackSkillBarrierOption(0.5f, "invalid"), "!0.5"),
        PHRASE(encodeAttackSkillBarrierOption(0, "x"), "!x"),
        PHRASE(encodeDamageAngerVal({1, 2, 3}), "1~3倍ダメージ(HPの割合が少ないほど威力UP)"),
        PHRASE(encodeDamageAngerVal({3, 1}), "1~3倍ダメージ(HPの割合が多いほど威力UP)"),
        PHRASE(encodeDamageAngerVal({1, 1, 2}), "!!エラー: 攻撃係数値は、それぞれ異なる値を設定"),
        PHRASE(encodeDamageAngerVal({}), "!"),
        PHRASE(encodeDamageUpType({"attack", "", "skill"}), "通常攻撃・・スキル"),
        PHRASE(encodeExtraDamageType({"attack", "skill"}), "・ユニットスキル"),
    });
}

TEST(SkillPhrasesTest, Targets) {
    // A target is a list of words parted by slashes, and its last word may be an operator. Without
    // one the words are joined by "or"; "and" joins them by "and"; "not" also joins by "and" and
    // then negates the whole. An operator in the middle is read as a target and refused. Similar
    // words must not be mixed up: unit_ra is a type, unit_ra002 a tribe. Each function accepts its
    // own set, so enemy_one is fine for enemies but refused for units.
    check({
        PHRASE(encodeUnitTarget("unit_red/unit_blue"), "赤属性か青属性"),
        PHRASE(encodeUnitTarget("unit_red/unit_attack/and"), "赤属性かつ攻撃タイプ"),
        PHRASE(encodeUnitTarget("unit_red/unit_attack/not"), "赤属性かつ攻撃タイプ以外の"),
        PHRASE(encodeUnitTarget("unit_ss/unit_dr/unit_ra/unit_ra002"), "種族SSかDRタイプかRAタイプか種族RA2"),
        PHRASE(encodeUnitTarget("not"), "以外の"),
        PHRASE(encodeUnitTarget(""), ""),
        PHRASE(encodeUnitTarget("unit_cost"), ""),
        PHRASE(encodeUnitTarget("unit_cost_30_over"), "コスト30以上"),
        PHRASE(encodeUnitTarget("enemy_one"), "!enemy_one"),
        PHRASE(encodeUnitTarget("unit_red/and/unit_blue"), "!and"),
        PHRASE(encodeCommonTargetDescription("myself"), "自身"),
        PHRASE(encodeCommonTargetDescription("unit_none"), "ユニット"),
        PHRASE(encodeEnemyTarget("enemy_red/not"), "赤属性の敵以外"),
        PHRASE(encodeEnemyTarget("enemy_all/enemy_one"), "敵全体か1体"),
        PHRASE(encodeEnemyTarget("enemy_human/enemy_coin"), "種族ヒューマンの敵かコインタイプの敵"),
        PHRASE(encodeEnemyTarget("enemy_chaotic"), "!enemy_chaotic"),
        PHRASE(encodeFieldTarget("unit_all/enemy_all/and"), "全ユニットかつ敵全体"),
        PHRASE(encodeFieldTarget("unit_chaotic/unit_cost_10_under"), "種族Cユニットかコスト10以下"),
        PHRASE(encodeFieldTarget("unit_one"), "!unit_one"),
        PHRASE(encodeUnitAndEnemyTarget("enemy_all"), "敵全体"),
        PHRASE(encodeUnitAndEnemyTarget("unit_all"), "全ユニット"),
        PHRASE(encodeUnitAndEnemyTarget("enemy_x"), "!enemy_x"),
        PHRASE(encodeUnitAttribute("all"), "全属性"),
        PHRASE(encodeUnitType("none"), ""),
        PHRASE(encodeUnitType(""), "!"),
        PHRASE(encodeUnitTribe("guardian"), "種族ガーディアン"),
    });
    // One forbidden word anywhere in the list is enough to throw, here myself next to unit_all.
    EXPECT_NO_THROW(Encode::rejectTarget("unit_all", "enemy", Encode::encodeEnemySkill));
    EXPECT_THROW(Encode::rejectTarget("myself/unit_all", "myself", Encode::encodeEnemySkill), Text);
}

TEST(SkillPhrasesTest, Statuses) {
    // Remaining HP is a plain number with "fix" but a fraction with "rate", where 0.1 reads 10%
    // and 1.5 is an error. Unknown words are treated differently: encodeEnhanceStatusType refuses
    // x, while encodeRemoveEnhanceStatus returns an empty text. For removed effects the second
    // argument matters only to some: "all" ignores it, but enhance_block has a phrase for debuff
    // and an error for none.
    check({
        PHRASE(encodeRemainHp("fix", 1), "残りHP1固定"),
        PHRASE(encodeRemainHp("rate", 0.1f), "残りHP10%"),
        PHRASE(encodeRemainHp("rate", 1.5f), "!!エラー: rateで利用する場合は、countに1.5は設定しない"),
        PHRASE(encodeRemainHp("fix", 0), "!!エラー: fixで利用する場合は、countに0は設定しない"),
        PHRASE(encodeRemainHp("mul", 1), "!mul"),
        PHRASE(encodeAbnormalState("attack"), "攻撃力Down"),
        PHRASE(encodeEnhanceStatusType("x"), "!x"),
        PHRASE(encodeRemoveEnhanceStatus("x"), ""),
        PHRASE(encodeAbnormalTargetEffect("enemy_counter"), "カウンター"),
        PHRASE(encodeAbnormalTargetEffect("dis_panel/block_red"), "ディスレッド"),
        PHRASE(encodeAbnormalTargetEffect("all"), "!all"),
        PHRASE(encodeRemoveEnhanceTargetEffect("all", "x"), "全て"),
        PHRASE(encodeRemoveEnhanceTargetEffect("enemy_counter", "all"), "敵カウンター"),
        PHRASE(encodeRemoveEnhanceTargetEffect("enhance_block", "debuff"), "パネル弱体化"),
        PHRASE(encodeRemoveEnhanceTargetEffect("enhance_block", "none"),
               "!![enhance_block]は動作未確認のため、一度挙動確認したのち、ご使用ください"),
        PHRASE(encodeRemoveEnhanceTargetEffect("play_bgm", "all"),
               "!![play_bgm]は動作未確認のため、一度挙動確認したのち、ご使用ください"),
        PHRASE(encodeRemoveEnhanceTargetType("buff"), "プラス"),
        PHRASE(encodeFieldName("ostrel_field"), "オストレルフィールド"),
    });
}

TEST(SkillPhrasesTest, Panels) {
    // The number given to encodeBlock separates two kinds of crash panel: 12 is SC, 11.9 still C.
    // One all_color in a list replaces the colours around it. The suffix goes to each colour, but
    // hearts don't get it from encodeBlockColor, though they do from encodePanelFreezeTargetColor.
    // Colour words aren't shared by all functions: heal is a heart for charge panels and refused
    // by encodeBlock. A block_color together with a colour in the type list is an error, as the
    // two could contradict each other.
    check({
        PHRASE(encodeBlock("block_all", "block_all", 0), "全"),
        PHRASE(encodeBlock("block_random", "block_all", 0), "ランダム色"),
        PHRASE(encodeBlock("red", "block_all", 0), "赤色"),
        PHRASE(encodeBlock("block_red", "crash", 12), "赤のSC"),
        PHRASE(encodeBlock("block_red", "crash", 11.9f), "赤のC"),
        PHRASE(encodeBlock("pink", "normal", 0), "ハート"),
        PHRASE(encodeBlock("heal", "normal", 0), "!heal"),
        PHRASE(encodeBlock("", "normal", 0), "属性"),
        PHRASE(encodeBlock("block_red", "freeze", 0), "!freeze"),
        PHRASE(encodeBlockColor(Texts{"red", "all_color", "blue"}, "", ""), "属性"),
        PHRASE(encodeBlockColor(Texts{"red", "blue"}, "色", ""), "赤色・青色"),
        PHRASE(encodeBlockColor("block_heart", "色"), "ハート"),
        PHRASE(encodeBlockColor("purple", ""), "!purple"),
        PHRASE(encodeChargeBlockColor("heal", "C"), "ハートC"),
        PHRASE(encodeChargeBlockColor("", "C"), "C"),
        PHRASE(encodePanelFreezeTargetColor("block_heart"), "ハート色"),
        PHRASE(encodePanelBreakBlockType({"freeze", "jammer"}), "プロテクト・お邪魔"),
        PHRASE(encodeBlockType(Texts{"crash", "x", "jammer"}), "C・・お邪魔"),
        PHRASE(encodeCompositeBlock({{"red", "crack_bomb"}, {"", "magnet"}}), "赤のボム・マグネット"),
        PHRASE(encodeBlockTypeList("", {"crack_bomb", "block_blue"}), "ボム・青"),
        PHRASE(
            encodeBlockTypeList("block_red", {"crack_bomb", "block_blue"}),
            "!!エラー: 破壊対象が属性パネル、もしくはパネル状態が設定されている場合、block_color は指定不可"),
        PHRASE(encodeBlockValue(0.3f, "damage", ""), "強力な"),
        PHRASE(encodeBlockValue(0.3f, "damage", "fix"), ""),
        PHRASE(encodeBlockValue(0, "time_bomb", "ratio"), "!0"),
        PHRASE(encodeDropBlockCrashTarget("crash", "invoker", -1), "左隣ユニットの"),
        PHRASE(encodeDropBlockCrashTarget("jammer", "random", 1), ""),
        PHRASE(encodeDropBlockCrashTarget("crash", "random", 1),
               "!!エラー: "
               "CPを降らせるユニットにactive_unitかrandomを設定していた場合、add_indexは設定しない"),
    });
}

TEST(SkillPhrasesTest, AMagnetGoesThroughItsColours) {
    // Builds the cycle in the order in which the phrases go through it. A colour with 0 is passed
    // over.
    auto cycle = [](int red, int green, int blue, int yellow, int heart) {
        return Encode::ColorCycle{{"block_red", red},
                                  {"block_green", green},
                                  {"block_blue", blue},
                                  {"block_yellow", yellow},
                                  {"block_heart", heart}};
    };
    const struct {
        const char* color;
        Encode::ColorCycle cycle;
        // reverse walks the cycle backwards, so heart is followed by yellow and not by red. count
        // is the number of colours named, the first included. The walk wraps around and may
        // repeat: with only red switched on, a start at heart names red three times.
        int reverse, count;
        const char* phrase;
    } cases[] = {
        {"block_blue", cycle(1, 1, 1, 1, 0), 0, 4, "青→黄→赤→緑"},
        {"block_heart", cycle(1, 1, 1, 1, 1), 0, 2, "ハート→赤"},
        {"block_heart", cycle(1, 1, 1, 1, 1), 1, 2, "ハート→黄"},
        {"block_heart", cycle(1, 0, 0, 0, 0), 0, 3, "赤→赤→赤"},
        {"block_red", cycle(0, 0, 0, 0, 0), 0, 3, ""},  // ends all the same
    };
    for (const auto& row : cases) {
        EXPECT_EQ(Encode::encodeForceChangeMagnetBlock(row.color, row.cycle, row.reverse, row.count),
                  row.phrase);
    }
    // A walk needs a colour to start from, so an empty one throws.
    EXPECT_THROW(Encode::encodeForceChangeMagnetBlock("", cycle(1, 1, 1, 1, 1), 0, 1), Text);
}

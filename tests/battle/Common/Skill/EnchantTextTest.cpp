/*
 * Checks the texts that describe status effects and the list of keys that each effect accepts. A
 * skill is only added to the unit and asked, never invoked, so the battle stays as it was from row
 * to row. Each skill gives three texts, for a unit, an enemy and a crash skill, and unfit
 * parameters are answered with an error sentence in place of the description. The second test
 * reads the parameters from the skill's first factor node, where their order and the required
 * marks count.
 */
#include "Classes/Battle/Common/Skill/Description/SkillParameters.h"
#include "Classes/Battle/Common/Skill/SkillFactorNode.h"
#include "tests/battle/Common/Skill/SkillDuel.h"

#include <gtest/gtest.h>

using namespace Battle;
using namespace SkillDescription;

namespace {

struct EnchantTextTest : testing::Test {
    SkillDuel duel{{{Fighter::Red, 3000, 1000, 0}}, {{Fighter::Green, 90000, 0, 0}}};

    // Adds the brackets, so a row may hold a bare effect. Each call puts one more skill on the
    // same unit, and the earlier ones stay there.
    UnitSkillNodeBase* skill(const std::string& text) {
        return duel.addSkill<UnitSkillNodeBase>(duel.unit(1), "[" + text + "]");
    }
    SkillFactorNode::Parameters keys(const std::string& effect) {
        return skill("effect:" + effect)->GetChildren<SkillFactorNode>()[0]->getParameters();
    }
};

// Unit, enemy and crash skill; "U", "E" and "C" stand for what says that the kind can't have it.
TEST_F(EnchantTextTest, TellWhatTheirEffectsDo) {
    // These sentences depend on the parameters, unlike the three that are shortened to a letter.
    // The same text may be wrong for one kind only: reduction_target beside color is an error for
    // the enemy, while the unit still gets its description.
    const char* kTwoSources = "エラー: reduction_targetとcolorは同時に設定できない";
    const char* kNoField = "エラー: C スキルでは利用不可";
    const char* kShares = "エラー:割合ダメージのウィルスが指定されています";
    const char* kForeignAnimation = "エラー: エネミースキル専用のアニメーションを利用する";
    const char* kPartysAnimation = "エラー: 味方側にウィルスをかける場合は、アニメーション設定しない";
    const char* kMyself = "エラー: エネミースキルで利用する場合は、targetにmyselfは設定しない";
    // A multiplier is told as the result once it passes double: val:1.5 reads as 2.5 times, while
    // a break of 0.5 reads as 50 percent. Numbers may be copied as written, so 0.350 keeps its
    // last zero, but taps are cut to whole ones, 2.5 to 2. A turn of -1 becomes "until removed"
    // for a unit's sleep and is left out for a crash skill. The enemy's enhancements say only up
    // or down, without the amount, except on a field.
    const struct {
        const char* text;
        std::vector<std::string> descriptions;
    } cases[] = {
        {"effect:virus, target:enemy_all, turn:3, val:0.35, damage_type:fix, animation:virus01",
         {"3ターン敵全体にウィルス0.35固定ダメージ", kForeignAnimation,
          "3ターン敵全体にウィルス0.35固定ダメージ"}},
        {"effect:virus, target:enemy_one, turn:-1, val:0.35, damage_type:ratio, animation:virus01",
         {"解除されるまで1体に小ウィルス付与", kForeignAnimation, "1体に中ウィルス付与"}},
        {"effect:virus, target:unit_all, turn:3, val:500, damage_type:fix, animation:enemy_virus",
         {kPartysAnimation, "3ターン全ユニットにウィルス500固定ダメージ", kPartysAnimation}},
        {"effect:field_virus, target:enemy_all, turn:3, val:0.35, damage_type:ratio, name:red_field",
         {"レッドフィールドを展開【3ターン敵全体に小ウィルス付与】", kShares, kNoField}},
        {"effect:sleep, target:enemy_all, turn:-1",
         {"解除されるまで敵全体にスリープ付与", "エラー: 不適切なパラメータ値 [enemy_all] を設定",
          "敵全体にスリープ付与"}},
        {"effect:hacking, target:unit_all, turn:-1", {"U", "全ユニットにハッキング", "C"}},
        {"effect:hungup, target:unit_all, turn:0", {"U", "エラー: 不適切なパラメータ値 [0] を設定", "C"}},
        {"effect:hungup_fever, turn:2", {"U", "2ターンフィーバー禁止", "C"}},
        {"effect:regenerate, target:myself, turn:3, val:0.350, type:fix",
         {"3ターンHP0.350回復", kMyself, "エラー: 現状、固定値は利用しない"}},
        {"effect:field_regenerate, target:enemy_all, turn:3, val:1, name:green_field",
         {"3ターングリーンフィールドを展開【HP回復】",
          "3ターングリーンフィールドを展開【敵全体のHPを自動回復】", kNoField}},
        {"effect:enhance_unit, target:unit_all, turn:3, val:1.5, status:attack, calc:mul",
         {"3ターン全ユニットの攻撃力2.5倍", "3ターン全ユニットの攻撃力UP",
          "エラー: 不適切なパラメータ値 [1.5] を設定"}},
        {"effect:enhance_unit, target:unit_all, turn:3, val:500, status:attack, calc:add",
         {"3ターン全ユニットの攻撃力500UP", "3ターン全ユニットの攻撃力UP", "3ターン全ユニットの攻撃力500UP"}},
        {"effect:enhance_unit, target:myself, turn:3, val:500, status:attack, calc:add",
         {"3ターン自身の攻撃力500UP", kMyself, "3ターン自身の攻撃力500UP"}},
        {"effect:field_enhance, target:unit_all, turn:3, val:1.5, status:attack, calc:mul, name:red_field",
         {"3ターンレッドフィールドを展開【全ユニットの攻撃力2.5倍】",
          "3ターンレッドフィールドを展開【全ユニットの攻撃力2.5倍】", kNoField}},
        {"effect:attack_break, target:enemy_all, turn:3, val:0.5, calc:mul",
         {"3ターン敵全体の攻撃力50%DOWN", "エラー: 不適切なパラメータ値 [enemy_all] を設定", "C"}},
        {"effect:guard_break, target:myself, turn:2, val:300, calc:add",
         {"2ターン自身の防御力300DOWN", "2ターン自身の防御力DOWN", "C"}},
        {"effect:degrade_unit, target:unit_all, turn:3, val:2.5, status:action, calc:add",
         {"3ターン全ユニットのタップ数2DOWN", "3ターン全ユニットのタップ数DOWN", "C"}},
        {"effect:reduction, target:myself, turn:3, val:0.35, color:all",
         {"3ターン自身が敵からのダメージ35%軽減", "3ターン全ユニットからのダメージを35%軽減", "C"}},
        {"effect:reduction, target:myself, turn:3, val:0.35, color:all, reduction_target:unit_red",
         {"3ターン自身が敵からのダメージ35%軽減", kTwoSources, "C"}},
        {"effect:field_reduction_ostrel, target:unit_all, turn:2, val:0.5, reduction_target:unit_red, "
         "name:red_field",
         {"2ターンレッドフィールドを展開【全ユニットが赤属性ユニットからのダメージを50%軽減"
          "(完全固定ダメージも軽減)】",
          "2ターンレッドフィールドを展開【全ユニットが赤属性ユニットからのダメージを50%軽減"
          "(完全固定ダメージも軽減)】",
          "C"}},
        {"effect:change_panel_ratio, block_type:block_blue, turn:3, val:0.5",
         {"3ターン青パネル出現率大UP", "3ターン青パネルドロップ率UP", "C"}},
        {"effect:extra_damage, target:unit_all, turn:3, val:1.5, type:skill, type01:crash_skill",
         {"3ターン全ユニットにエクストラダメージ(スキル・Cスキルに威力:1.5)", "E", "C"}},
        {"effect:enhance_enemy, target:enemy_all, turn:3, status:defense",
         {"U", "3ターン敵全体の防御力UP", "C"}},
        {"effect:freq_turn, target:enemy_all, turn:-1", {"U", "行動頻度変更", "C"}},
        {"effect:charge, status:attack, val:2", {"", "", ""}},
    };
    for (const auto& row : cases) {
        auto texts = skill(row.text)->getDescription();
        for (std::string& text : texts) {
            // Only a text equal to the whole sentence is shortened, in place. Any other error
            // stays in full and has to match its row word for word.
            if (text == "エラー: ユニットスキルの利用不可") text = "U";
            if (text == "エラー: エネミースキルの利用不可") text = "E";
            if (text == "エラー: クラッシュスキルの利用不可") text = "C";
        }
        // Compares the whole vector, so a missing or additional text fails as well as a wrong one.
        EXPECT_EQ(texts, row.descriptions) << row.text;
    }
}

// The keys are joined in the order in which the effect lists them, each followed by a space, which
// is why the expected strings end with one. Poison and charge list none at all, although both read
// values when they are used.
TEST_F(EnchantTextTest, ListTheirKeys) {
    const struct {
        const char *effect, *keys;  // "!": it must be there
    } cases[] = {
        {"enhance_unit", "target! turn! status! val! calc! animation "},
        {"field_reduction_ostrel", "target! color reduction_target turn! val! name! animation "},
        {"virus", "target! turn! rate! val! damage_type! calc_type option animation "},
        {"hungup_fever", "turn! animation! "},
        {"freq_turn", "target! turn! val! animation option "},
        {"poison", ""},
        {"charge", ""},
    };
    for (const auto& row : cases) {
        std::string list;
        for (const auto& key : keys(row.effect)) list += key->getKey() + (key->isRequired() ? "! " : " ");
        EXPECT_EQ(list, row.keys) << row.effect;
    }
    // The index is the place in the key list, so 5 is the animation of enhance_unit. The cast
    // isn't checked at run time and holds only for a parameter with a choice of words. The lambda
    // returns a copy, because the list from keys() is gone once the statement ends.
    auto words = [this](const char* effect, std::size_t index) {
        return static_cast<SelectableParameter&>(*keys(effect)[index]).getOptions();
    };
    // The counts pin the size of each choice, and the single words pin its order: a word added,
    // lost or moved in front of these places shows up here.
    EXPECT_EQ(words("sleep", 0).size(), 60u);
    EXPECT_EQ(words("sleep", 0).back(), "enemy_all");
    EXPECT_EQ(words("reduction", 2).size(), 88u);
    EXPECT_EQ(words("reduction", 2).front(), "unit_red");
    EXPECT_EQ(words("enhance_unit", 5).size(), 47u);
    EXPECT_EQ(words("enhance_unit", 5)[17], "enhance_unit_all_attack01_unit01");
}

}  // namespace

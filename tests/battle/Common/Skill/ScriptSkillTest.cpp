/*
 * Covers effects that steer the course and look of a battle: guts, hidden screen parts,
 * transformations, delays, stories and enemy messages. The tests pass a skill text to a Stage,
 * then read the statuses it left on units, enemies or the party and the messages that tell the
 * display about it. Where a status wears off, the test enters the state that counts down its turns
 * and looks again.
 */
#include "Classes/Battle/Common/Damage/DamageInfo.h"
#include "Classes/Battle/Common/Skill/Script/EnemyMessageSkillNode.h"
#include "Classes/Battle/Common/Status/GutsStatusNode.h"
#include "Classes/Battle/Common/Status/Look/FormChangeStatusNode.h"
#include "Classes/Battle/Common/Status/Look/HiddenObjectsStatusNode.h"
#include "Classes/Battle/Common/Status/Look/TransformStatusNode.h"
#include "Classes/Battle/Common/Status/StatusMessage.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "tests/battle/Common/Skill/SkillDuel.h"

#include <gtest/gtest.h>

using namespace Battle;

namespace {

struct Stage : SkillDuel {
    Stage()
        : SkillDuel({{Fighter::Red, 3000, 1000, 100}, {Fighter::Blue, 3000, 1000, 100}},
                    {{Fighter::Green, 500, 500, 0}, {Fighter::Green, 500, 500, 0}}, 3000) {}
    // The owner may be a unit, an enemy or the party itself, since the effects here place their
    // statuses on different nodes.
    template <class Status>
    std::vector<Status*> statuses(NodeBase* owner) {
        return owner->GetChildren<Status>();
    }
};

const char* kGuts =
    "[effect:guts, target:myself, remain_type:fix, remain_hp:1, cancel_skill:1, count:2, animation:guts01]";

TEST(ScriptSkillTest, GutsHoldsInAsManyTurnsAsItCounts) {
    Stage stage;
    // Two uses leave one status but send two messages. The second use replaces the first, so its
    // count of 2 isn't added up to 4.
    stage.useSkill(stage.enemy(1), kGuts);
    stage.useSkill(stage.enemy(1), kGuts);  // takes the first one's place
    ASSERT_EQ(stage.statuses<GutsStatusNode>(stage.enemy(1)).size(), 1u);
    ASSERT_EQ(stage.count(MessageType::Guts), 2);
    const auto records = stage.last(MessageType::Guts)->GetValue<std::vector<DamageInfo>>("damage_info");
    EXPECT_EQ(records.at(0).target, stage.enemy(1));
    EXPECT_EQ(records.at(0).animationId, "guts01");

    // Each blow of 900 exceeds the 500 hit points. Guts holds the enemy at 1 in the first and
    // third turn. The quiet second turn uses up nothing, and the last blow finds the count of 2
    // spent, so it kills.
    const struct { long long damage, left; } turns[] = {{900, 1}, {0, 1}, {900, 1}, {900, 0}};
    for (const auto& turn : turns) {
        if (turn.damage) stage.enemy(1)->damaged(turn.damage, false);
        EXPECT_EQ(stage.enemy(1)->getHp(), turn.left);
        stage.enter(StateId::DecreaseEnemyStatusTurn);
    }
}

TEST(ScriptSkillTest, OnlyGutsThatAllowsItIsCancelled) {
    for (const bool allows : {true, false}) {
        Stage stage;
        std::string text = kGuts;
        // Relies on the first "skill:1" in kGuts being the end of cancel_skill:1. The replacement
        // has the same seven characters with a 0.
        if (!allows) text.replace(text.find("skill:1"), 7, "skill:0");
        stage.useSkill(stage.enemy(1), text);
        stage.useSkill(stage.enemy(2), "[effect:guts_cancel, target:enemy_all, animation:guts_cancel01]");
        EXPECT_EQ(stage.statuses<GutsStatusNode>(stage.enemy(1)).empty(), allows);
        // The message is sent in both cases, so it doesn't prove that any guts was removed.
        EXPECT_EQ(stage.count(MessageType::GutsCancelled), 1);
    }
}

TEST(ScriptSkillTest, TheLastWordOnAPartOfTheScreenCounts) {
    Stage stage;
    // Both sides write to the same place: whoever uses the effect, its status lands on the party.
    // The later show_objects for "party" displaces the earlier hidden_objects for it, although
    // that one had more turns left, while "header" is a different part and stays.
    stage.useSkill(stage.enemy(1), "[effect:hidden_objects, target:party, turn:3]");
    stage.useSkill(stage.unit(1), "[effect:hidden_objects, target:header, turn:1]");
    stage.useSkill(stage.unit(1), "[effect:show_objects, target:party, turn:2]");
    stage.manager->Update(0.01f);
    std::vector<std::string> words;
    for (auto* status : stage.statuses<HiddenObjectsStatusNode>(stage.party())) {
        words.push_back(status->getEffect() + " " + status->getTarget());
    }
    EXPECT_EQ(words, (std::vector<std::string>{"hidden_objects header", "show_objects party"}));
    // Remembered before the turn ends, because the header's single turn then runs out and the
    // display must be told again. The other status, with two turns, remains.
    const int told = stage.count(MessageType::HiddenObjects);
    stage.enter(StateId::DecreaseStatusTurn);
    stage.hearAll();
    EXPECT_EQ(stage.statuses<HiddenObjectsStatusNode>(stage.party()).size(), 1u);
    EXPECT_GT(stage.count(MessageType::HiddenObjects), told);
}

// One use changes both units, but each status stores the id and position of its own unit. Sharing
// one record would turn both back into the same unit.
TEST(ScriptSkillTest, EachUnitKeepsItsOwnSelfToTurnBackInto) {
    Stage stage;
    stage.useSkill(stage.unit(1),
                   "[effect:transform, target:unit_all, turn:3, unit_id:77, animation:transform01]");
    for (int i : {1, 2}) {
        const auto forms = stage.statuses<TransformStatusNode>(stage.unit(i));
        ASSERT_EQ(forms.size(), 1u);
        EXPECT_EQ(forms[0]->GetModel()->GetValue<int>("num"), stage.unit(i)->getUnitId());
        EXPECT_EQ(forms[0]->GetModel()->GetValue<int>("index"), i);
        EXPECT_EQ(forms[0]->getTurn(), 3);
    }
    // A single message covers both units; its value is the new form, 77, not the id to return to.
    ASSERT_EQ(stage.count(MessageType::TransformSkill), 1);
    const Message* shown = stage.last(MessageType::TransformSkill);
    EXPECT_EQ(shown->GetValue<std::vector<DamageInfo>>("damage_info").at(0).value, 77);
    EXPECT_EQ(shown->GetValue<int>("turn"), 3);
}

TEST(ScriptSkillTest, AnEnemyChangesItsLook) {
    Stage stage;
    stage.useSkill(stage.enemy(1), "[effect:form_change, target:myself, turn:2, skin_id:5]");
    const auto forms = stage.statuses<FormChangeStatusNode>(stage.enemy(1));
    ASSERT_EQ(forms.size(), 1u);
    EXPECT_EQ(forms[0]->GetModel()->GetValue<int>("num2"), 5);
    const Message* shown = stage.last(26);
    ASSERT_NE(shown, nullptr);
    // The text gives a skin but no unit_id, and the message carries -1 for it.
    EXPECT_EQ(shown->GetValue<int>("unit_id"), -1);
    EXPECT_EQ(shown->GetValue<int>("skin_id"), 5);
}

// Only whole turns are added: 2.5 counts as 2, so enemy 1 goes from 1 to 3. Enemy 2 keeps the 9 it
// starts with and reaches 11.
TEST(ScriptSkillTest, ADelayMakesEnemiesWait) {
    Stage stage;
    stage.enemy(1)->setTurn(1, false);
    stage.useSkill(stage.unit(1), "[effect:delay, target:enemy_all, val:2.5]");
    EXPECT_EQ(stage.enemy(1)->getTurn(), 3);
    EXPECT_EQ(stage.enemy(2)->getTurn(), 9 + 2);
    EXPECT_GT(stage.count(MessageType::EnemyStatusChanged), 0);
}

// The text's group_id travels under another key, story_group_id, while story_id keeps its name.
TEST(ScriptSkillTest, AStoryIsAskedForByItsNumbers) {
    Stage stage;
    stage.useSkill(stage.enemy(1), "[effect:story, group_id:12, story_id:3]");
    ASSERT_EQ(stage.count(MessageType::Story), 1);
    EXPECT_EQ(stage.last(MessageType::Story)->GetValue<int>("story_group_id"), 12);
    EXPECT_EQ(stage.last(MessageType::Story)->GetValue<int>("story_id"), 3);
}

TEST(ScriptSkillTest, AMessageSetsItsTimesAndHowItsEnemyLeaves) {
    Stage stage;
    auto* skill = stage.addSkill<EnemySkillNodeBase>(
        stage.enemy(1), "[effect:enemy_message, val1:45, dead_type:escape, animation:anger]");
    auto* effect = skill->GetChildren<EnemyMessageSkillNode>().at(0);
    // The text's 45 comes out as 30 here, whatever time is passed in, whereas the description time
    // returns the 1.8 it was given.
    EXPECT_EQ(effect->getSkillNameTime(1.2f), 30);
    EXPECT_EQ(effect->getSkillDescriptionTime(1.8f), 1.8f);
    // The manner of leaving is handed to the enemy by this call; dead_type:escape becomes Escaped.
    effect->setEnemyDeadType(stage.enemy(1));
    EXPECT_EQ(stage.enemy(1)->getDeadType(), EnemyNode::Escaped);
}

// Unit, enemy and crash skill; "U", "E" and "C" stand for what says that the kind can't have it.
TEST(ScriptSkillTest, DescriptionsTellWhatAnEffectDoes) {
    // Several effects in one text are joined with a plus sign, and two spreads in a row become one
    // text that counts them. An unknown word such as "misspelled" has no text as an enemy skill,
    // while units and crashes still report that they can't use it.
    const struct {
        const char* text;
        std::vector<std::string> descriptions;
    } cases[] = {
        {"[effect:damage_abnormal, target:unit_all, val:0.5, status:virus, val_abnormal:0.25, rate:0.5, "
         "turn:3],[effect:guts, target:myself, remain_type:fix, remain_hp:1, cancel_skill:1, count:2, "
         "animation:guts01]",
         {"U", "超高確率で3ターン強力なウィルスを与える攻撃+自身に2回までの残りHP1固定のガッツ",
          "エラー: 未実装"}},
        {"[effect:guts_cancel, target:enemy_all]", {"U", "敵全体のガッツを解除", "C"}},
        {"[effect:transform, target:myself, turn:-1, unit_id:7]", {"自身が解除されるまで変身", "E", "C"}},
        {"[effect:rush, count:3, color:none]", {"U", "無属性の3回攻撃", "C"}},
        {"[effect:critical]", {"U", "クリティカル！", "C"}},
        {"[effect:spread],[effect:spread]", {"U", "2回連続全体攻撃", "C"}},
        {"[effect:kamikaze]", {"U", "自爆攻撃", "C"}},
        {"[effect:damage_gravity, val:0.5]",
         {"エラー: ユニットスキルを利用する場合、targetを必ず設定する", "残りHPの50%ダメージ！", "C"}},
        {"[effect:damage_gravity, target:enemy_all, val:0.25]",
         {"敵全体の残りHP25%減少", "エラー: エネミースキルを利用する場合、targetは設定しない", "C"}},
        {"[effect:damage_absorb, target:enemy_one, val:1.5, heal_ratio:0.1]",
         {"1体に攻撃力の1.5倍ダメージ(与えたダメージの10%でHP回復)", "E", "C"}},
        {"[effect:hp_spend, val:0.3]", {"最大HPの30%消費", "E", "C"}},
        {"[effect:hidden_objects, target:party, turn:1]", {"", "", ""}},
        {"[effect:misspelled]", {"U", "", "C"}},
    };
    Stage stage;
    for (const auto& row : cases) {
        auto texts = stage.addSkill<UnitSkillNodeBase>(stage.unit(1), row.text)->getDescription();
        for (std::string& text : texts) {
            // Only exact matches are shortened. Other errors, such as a missing or surplus target,
            // stay in full so that the table checks their wording.
            if (text == "エラー: ユニットスキルの利用不可") text = "U";
            if (text == "エラー: エネミースキルの利用不可") text = "E";
            if (text == "エラー: クラッシュスキルの利用不可") text = "C";
        }
        EXPECT_EQ(texts, row.descriptions) << row.text;
    }
}

}  // namespace

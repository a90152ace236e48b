/*
 * Checks skills that restore hit points, revive enemies, cure statuses or grant a color gain, on a
 * staged duel with known numbers. The tests set up a Ward, pass a skill text to it, and compare
 * hit points, statuses or statistics with the last message of the expected type. Messages are
 * checked beside the state because they are sent even when nothing changes, as for a heal aimed at
 * a color that no enemy has. Tables whose rows change hit points build a new Ward per row, so one
 * row can't disturb the next.
 */
#include "Classes/Battle/Common/Damage/DamageInfo.h"
#include "Classes/Battle/Common/Damage/DamageMessage.h"
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Status/Board/ColorGainStatusNode.h"
#include "Classes/Battle/Common/Status/Enhance/EnhanceStatusNode.h"
#include "Classes/Battle/Common/Status/Hindrance/SleepStatusNode.h"
#include "tests/battle/Common/Skill/SkillDuel.h"

#include <gtest/gtest.h>

using namespace Battle;

namespace {

// A unit that heals 1,200, a party at 1,000 of 6,000 hit points, and three enemies at 4,000 of 10,000
struct Ward : SkillDuel {
    // The party's maximum is the sum of its units, 3000 + 3000. Starting at 1000 leaves 5000 to
    // heal before the cap, which the expected numbers below depend on.
    Ward()
        : SkillDuel(
              {{Fighter::Red, 3000, 0, 0}, {Fighter::Red, 3000, 0, 0}},
              {{Fighter::Green, 10000, 0, 0}, {Fighter::Red, 10000, 0, 0}, {Fighter::Blue, 10000, 0, 0}},
              1000) {
        unit(1)->GetModel()->SetValue("heal", 1200LL);
        for (int i = 1; i <= 3; ++i) enemy(i)->setHp(4000);
    }
    // All three values go into one string, so a single comparison also proves that the enemies who
    // weren't targeted kept their points.
    std::string enemiesHp() const {
        std::string points;
        for (int i = 1; i <= 3; ++i) points += (i > 1 ? " " : "") + std::to_string(enemy(i)->getHp());
        return points;
    }
    std::size_t records(int type) const {
        return last(type)->GetValue<std::vector<DamageInfo>>("damage_info").size();
    }
};

// A ratio multiplies the unit's own heal: 1200 * 2.5 is 3000, and a level-up of 20 adds 20
// percent, so the party goes from 1000 to 4600. A fixed 1000.7 loses its fraction. Ordinary heals
// stop at 6000, even for 1e30, which no 64-bit integer can hold. Overheal stops at twice the
// maximum, 12000, but with unit_one as its target it is capped and announced like an ordinary
// heal.
TEST(HealSkillTest, UnitsHealThePartyOrWhomTheyName) {
    const struct {
        const char* text;
        int levelUp;
        long long party;
        const char *enemies, *type;
    } cases[] = {
        {"effect:heal_ratio, val:2.5", 20, 4600, "4000 4000 4000", "heal_party"},
        {"effect:heal_fix, val:1000.7", 0, 2000, "4000 4000 4000", "heal_party"},
        {"effect:heal_fix, val:90000", 0, 6000, "4000 4000 4000", "heal_party"},
        {"effect:heal_ratio, val:1e30", 0, 6000, "4000 4000 4000", "heal_party"},
        {"effect:over_heal, val:90000", 0, 12000, "4000 4000 4000", "overheal_party"},
        {"effect:over_heal, val:90000, target:unit_one", 0, 6000, "4000 4000 4000", "heal_party"},
        {"effect:heal_fix, val:1000, target:enemy_all", 0, 1000, "5000 5000 5000", "heal_enemy"},
    };
    for (const auto& row : cases) {
        Ward ward;
        ward.useSkill(ward.unit(1), "[" + std::string(row.text) + ", animation:heal01]", row.levelUp);
        EXPECT_EQ(ward.party()->getCurrentHp(), row.party) << row.text;
        EXPECT_EQ(ward.enemiesHp(), row.enemies) << row.text;
        ASSERT_EQ(ward.count(MessageType::Heal), 1) << row.text;
        EXPECT_EQ(ward.last(MessageType::Heal)->GetValue<std::string>("type"), row.type) << row.text;
    }
}

// With 999 as the base, 6 panels heal half of it, 499.5, and 60 panels heal 4.5 times as much,
// 4495.5; the fraction is dropped both times. Five panels still heal 1. The largest result stays
// below the 5000 points of room, so the cap doesn't hide a wrong factor.
TEST(HealSkillTest, CrashAndFeverAdjustWhatIsHealed) {
    const struct {
        int state, panels;
        long long healed;
    } cases[] = {{StateId::PartyAttack, 5, 1},
                 {StateId::PartyAttack, 6, 499},
                 {StateId::PartyAttack, 60, 4495},
                 {StateId::FeverAttack, 9, 561}};
    for (const auto& row : cases) {
        Ward ward;
        ward.begin(row.state);
        // Taken after begin, so the difference holds only what the skill itself heals.
        const long long before = ward.party()->getCurrentHp();
        auto* skill =
            ward.addSkill<BombSkillNodeBase>(ward.unit(1), "[effect:heal_fix, val:999, animation:heal01]");
        if (row.state == StateId::FeverAttack) {
            skill->invokeFever(ward.unit(1), row.panels, 1, 3);
        } else {
            skill->invokeCrash(ward.unit(1), row.panels);
        }
        EXPECT_EQ(ward.party()->getCurrentHp() - before, row.healed) << row.panels;
    }
}

// The share is taken from the maximum, not from what is left: half of 10000 brings enemy 2 from
// 4000 to 9000.
TEST(HealSkillTest, EnemiesHealAShareOfTheirHitPoints) {
    const struct {
        const char *target, *enemies;
        long long healed;
    } cases[] = {{"enemy_one", "4000 9000 4000", 5000},
                 {"enemy_all", "12000 9000 10000", 0 + 5000 + 1000},
                 {"enemy_yellow", "4000 4000 4000", 0}};
    for (const auto& row : cases) {
        Ward ward;
        // Enemy 1 stands above its maximum of 10000 and must neither gain nor be cut down to it.
        // Enemy 3 has room for 1000 only. The actual heal is therefore 0 + 5000 + 1000, not three
        // times 5000.
        if (std::string(row.target) == "enemy_all") {
            ward.enemy(1)->setHp(12000);  // its maximum has fallen
            ward.enemy(3)->setHp(9000);
        }
        ward.useSkill(ward.enemy(2),
                      "[effect:heal, val:0.5, animation:enemy_heal, target:" + std::string(row.target) + "]");
        EXPECT_EQ(ward.enemiesHp(), row.enemies) << row.target;
        EXPECT_EQ(ward.last(MessageType::Heal)->GetValue<long long>("enemy_heal_actual"), row.healed)
            << row.target;
    }
}

// A unit's kind of heal used by an enemy lands on that enemy, with or without a target in the
// text.
TEST(HealSkillTest, EnemiesThatHealLikeUnitsDontCountAsTheParty) {
    for (const char* target : {"", ", target:myself"}) {
        Ward ward;
        ward.useSkill(ward.enemy(2),
                      "[effect:heal_fix, val:7000, animation:heal01" + std::string(target) + "]");
        EXPECT_EQ(ward.enemiesHp(), "4000 10000 4000");
        // The party's total must stay at 0. For enemies both figures are kept: 7000 is what the
        // skill offered, and 6000 is what fitted between 4000 and 10000.
        EXPECT_EQ(ward.statistic->GetValue<long long>("heal_total"), 0) << target;
        EXPECT_EQ(ward.statistic->GetValue<long long>("enemy_heal_total"), 7000) << target;
        EXPECT_EQ(ward.statistic->GetValue<long long>("enemy_actual_heal_total"), 6000) << target;
    }
}

// A revived enemy gets its share of the maximum plus one point, 10000 * 0.5 + 1 = 5001, but no
// more than the maximum, so a share of 1 gives 10000 and not 10001. Enemy 3, which is alive, keeps
// its 4000 even when the target includes it.
TEST(HealSkillTest, DeadEnemiesComeBack) {
    const struct {
        const char *text, *enemies;
        int draws;
    } cases[] = {
        {"target:enemy_all, val:0.5", "5001 5001 4000", 0},
        {"target:enemy_all, val:1", "10000 10000 4000", 0},
        {"target:index_2/index_3, val:0.5", "0 5001 4000", 0},
        {"target:id_901, val:0.5", "5001 0 4000", 0},
        {"target:enemy_all, val:0.5, rate:0.000001", "0 0 4000", 2},
    };
    for (const auto& row : cases) {
        Ward ward;
        const std::string text = "[effect:enemy_resurrection, " + std::string(row.text) + "]";
        // Asked while all three enemies still live: with nobody to bring back, the skill can't be
        // invoked.
        EXPECT_FALSE(ward.addSkill<EnemySkillNodeBase>(ward.enemy(3), text)->canInvokeSkill(ward.enemy(3)));
        for (int i : {1, 2}) ward.enemy(i)->damaged(10000, false);
        ward.useSkill(ward.enemy(3), text);
        EXPECT_EQ(ward.enemiesHp(), row.enemies) << row.text;
        // Only whether a number was drawn is compared, not how many. Without a rate in the text no
        // draw may happen, since an extra one would shift the later results of the same random
        // sequence.
        EXPECT_EQ(ward.draws(RandomKey::Battle) > 0, row.draws > 0) << row.text;
        // The message comes also when the tiny rate brings nobody back.
        EXPECT_EQ(ward.count(MessageType::EnemyResurrection), 1) << row.text;
    }
}

// Previews such as selectInvokeSkill and selectNoticeTriggerSkill look at the same skills but
// mustn't use up battle random numbers, or looking would change the outcome of the fight.
TEST(HealSkillTest, OnlyTheRealChoiceDrawsWhomASkillIsFor) {
    for (const char* text : {"[effect:enemy_resurrection, target:enemy_one, val:1]",
                             "[effect:freq_turn, target:enemy_one, option:hurry, val:1, turn:1]"}) {
        Ward ward;
        // One enemy has to be dead, otherwise the resurrection would have no target and couldn't
        // be chosen.
        ward.enemy(1)->damaged(10000, false);
        EnemyNode* enemy = ward.enemy(3);
        enemy->setTurn(0, false);
        // The skill hangs below the enemy's current state data, not below the enemy itself.
        Model& skill = *ward.addSkill<EnemySkillNodeBase>(enemy->getCurrentStateData(), text)->GetModel();
        skill.SetValue("invoke_rate", 100.0f);
        skill.SetValue("invoke_times", -1);
        ward.seed();
        enemy->selectInvokeSkill(true);
        enemy->selectNoticeTriggerSkill(false);
        EXPECT_EQ(ward.draws(RandomKey::Battle), 0) << text;
        enemy->decideInvokeSkill();
        EXPECT_EQ(ward.draws(RandomKey::Battle), 2) << text << ": whom, and whether";
    }
}

// Four statuses are handed out, and the table says how many remain. Curing sleep takes one and
// curing everything takes two, while a cure for a virus that nobody has takes none.
TEST(HealSkillTest, ACureTakesStatusesThatSkillsGave) {
    const struct {
        const char* kind;
        std::size_t left;
    } cases[] = {{"sleep", 3}, {"all", 2}, {"virus", 4}};
    for (const auto& row : cases) {
        Ward ward;
        ward.addStatus<SleepStatusNode>(ward.unit(2), "effect", "sleep");
        ward.addStatus<EnhanceStatusNode>(ward.unit(1), "effect", "enhance", "val", -0.5f);
        ward.addStatus<EnhanceStatusNode>(ward.unit(1), "effect", "enhance", "val", 0.5f);
        ward.addStatus<EnhanceStatusNode>(ward.party(), "effect", "enhance", "val", -0.5f, "skill_kind_type",
                                          2);
        ward.useSkill(ward.unit(1),
                      "[effect:cure, animation:cure01, bad_status:" + std::string(row.kind) + "]");
        // The party holds statuses of its own, so they are counted together with those of both
        // units.
        std::size_t left = ward.party()->GetChildren<StatusNodeBase>().size();
        for (int i : {1, 2}) left += ward.unit(i)->GetChildren<StatusNodeBase>().size();
        EXPECT_EQ(left, row.left) << row.kind;
        // The word from the text is passed on even if the cure removed nothing.
        EXPECT_EQ(ward.last(MessageType::Cure)->GetValue<std::string>("bad_status"), row.kind);
    }
}

// No target is given, yet all three enemies receive the status.
TEST(HealSkillTest, EnemiesGainFromAColor) {
    Ward ward;
    ward.useSkill(ward.enemy(1), "[effect:color_gain, block_color:block_blue, turn:3, val:500]");
    for (int i = 1; i <= 3; ++i) {
        auto statuses = ward.enemy(i)->GetChildren<ColorGainStatusNode>();
        ASSERT_EQ(statuses.size(), 1u);
        EXPECT_EQ(statuses[0]->getTargetColor(), BlockAttribute::Blue);
        EXPECT_EQ(statuses[0]->getTurn(), 3);
    }
    const auto& shown =
        ward.last(MessageType::EnemyColorGain)->GetValue<std::vector<DamageInfo>>("damage_info");
    ASSERT_EQ(shown.size(), 3u);
    // The text names no animation; the id follows the block color.
    EXPECT_EQ(shown[0].animationId, "color_gain_blue");
}

// Each row lists the texts for use as unit, enemy and crash skill, in that order. Two color gains
// that differ only in color merge into one text, and bad values or targets give an error text in
// place of a description.
TEST(HealSkillTest, DescriptionsTellWhatAHealDoes) {
    const std::string kUnknown =
        "エラー: enemy_allかenemy_all、もしくはエネミーID(複数指定可)を入力してください";
    const struct {
        const char* text;
        std::vector<std::string> descriptions;
    } cases[] = {
        {"[effect:heal_ratio, val:3]", {"HP中回復", "E", "エラー: 不適切なパラメータ値 [3] を設定"}},
        {"[effect:heal_fix, val:1000.5]", {"HP1000.5回復", "E", "HP1000.5回復"}},
        {"[effect:over_heal, val:1000]", {"オーバーヒール(1000回復)", "E", "C"}},
        {"[effect:heal, target:enemy_one, val:0.25]", {"U", "HPを25%回復", "C"}},
        {"[effect:enemy_resurrection, target:id_1001/index_2]", {"U", "エネミーが復活", "C"}},
        {"[effect:enemy_resurrection, target:id_abc]", {"U", kUnknown, "C"}},
        {"[effect:cure, bad_status:sleep]", {"スリープ解除", "E", "C"}},
        {"[effect:color_gain, turn:-1, val:1000, block_color:block_red],"
         "[effect:color_gain, turn:-1, val:1000, block_color:block_green]",
         {"U", "赤・緑パネルカラーゲイン(小)", "C"}},
        {"[effect:color_gain, turn:3, val:1001, block_color:block_heart]",
         {"U", "エラー: ハートパネルは利用不可", "C"}},
    };
    // One Ward serves all rows because only texts are compared here.
    Ward ward;
    for (const auto& row : cases) EXPECT_EQ(ward.describe(row.text), row.descriptions) << row.text;
}

}  // namespace

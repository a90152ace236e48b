/*
 * Checks whom an attack hits. getPlayerAttackDamage() spreads a unit's hits over the enemies by
 * foreseeing when each will fall, which the tests read as a short text, and keywords are turned
 * into lists of enemies. The chosen enemy lies in the root model as target_enemy_index, which
 * counts from 0, while the numbers in the texts count from 1.
 */
#include "Classes/Battle/Common/Status/StatusUtility.h"
#include "Classes/models/Battle/RandomGenerator.h"
#include "tests/battle/Common/Damage/Taps.h"

#include <gmock/gmock.h>

using Battle::DamageInfo;
using testing::ElementsAre;

namespace {

// "2 2* 3": who was hit, by number; * ends an attack.
std::string hits(Duel& duel, int count, long long damage) {
    auto hit = [&](Battle::CharacterNode* unit, Battle::CharacterNode* enemy) {
        DamageInfo info;
        info.invoker = unit;
        info.target = enemy;
        info.value = damage;
        return info;
    };
    std::string text;
    for (const DamageInfo& info : duel.damage().getPlayerAttackDamage(duel.unit(1), hit, count)) {
        text +=
            (text.empty() ? "" : " ") + std::to_string(info.target->getIndex()) + (info.isLastHit ? "*" : "");
    }
    return text;
}

}  // namespace

TEST(TargetSelectionTest, TheChosenThenTheWeakest) {
    AppDuel duel({{Fighter::Red, 100, 100, 0}},
                 {{Fighter::Red, 30, 1, 0}, {Fighter::Red, 10, 1, 0}, {Fighter::Red, 10, 1, 0}});
    // The second and third enemy are equally weak, and the lower number goes first. Two hits of 6
    // are enough for 10 hit points, so the third takes over. The hit points are only reckoned
    // with, not changed: the later calls start from full ones.
    EXPECT_EQ(hits(duel, 4, 6), "2 2* 3 3*");
    EXPECT_EQ(hits(duel, 0, 6), "");
    EXPECT_EQ(hits(duel, 5, 100), "2* 3* 1 1 1*");  // all are down: the last one takes the rest

    duel.root->SetValue("target_enemy_index", 0);
    EXPECT_EQ(hits(duel, 4, 6), "1 1 1 1*");
    EXPECT_EQ(duel.root->GetValue<int>("target_enemy_index"), 0);
    // Two hits of 15 fell the chosen enemy with its 30 hit points, so the choice is cleared.
    // Above, 4 * 6 = 24 left it standing and the choice stayed.
    EXPECT_EQ(hits(duel, 6, 15), "1 1* 2* 3 3 3*");
    EXPECT_EQ(duel.root->GetValue<int>("target_enemy_index"), -1);
}

TEST(TargetSelectionTest, TheDeadAreHitByChance) {
    AppDuel duel({{Fighter::Red, 100, 100, 0}},
                 {{Fighter::Red, 30, 1, 0}, {Fighter::Red, 10, 1, 0}, {Fighter::Red, 10, 1, 0}});
    for (int i : {1, 2, 3}) duel.enemy(i)->damaged(100, false);
    // An enemy in this state can't be hit any more, which leaves the first and the third to choose
    // from.
    duel.enemy(2)->setSoulState();
    // The seed fixes the draws: odd takes the second of the two candidates, even the first.
    // Anything else that draws in between would shift them.
    RandomGenerator::getInstance(RandomKey::Battle)->initialize(1);  // odd, odd, even
    EXPECT_EQ(hits(duel, 3, 5), "3* 3* 1*");
    for (int i : {1, 3}) duel.enemy(i)->setSoulState();
    EXPECT_EQ(hits(duel, 3, 5), "");
}

TEST(TargetSelectionTest, Keywords) {
    AppDuel duel({{Fighter::Red, 100, 100, 0}},
                 {{Fighter::Red, 30, 1, 0}, {Fighter::Blue, 10, 1, 0}, {Fighter::Red, 10, 1, 0}});
    // The enemy's colour stays blue; the type of its current form is what the keyword finds.
    duel.enemy(2)->getCurrentStateData()->GetModel()->SetValue("type", "green");
    const std::vector<Battle::EnemyNode*> all{duel.enemy(1), duel.enemy(2), duel.enemy(3)};
    auto select = [&](const char* keyword) {
        std::string text;
        for (auto* enemy : Battle::StatusUtility::selectTargetFromString(keyword, all)) {
            text += std::to_string(enemy->getIndex());
        }
        return text;
    };
    EXPECT_EQ(select("enemy_red"), "13");
    EXPECT_EQ(select("enemy_green"), "2");  // by its type
    EXPECT_EQ(select("all"), "123");
    EXPECT_EQ(select("enemy_"), "");
    EXPECT_EQ(select("enemy_pink"), "");
    duel.root->SetValue("target_enemy_index", 1);
    EXPECT_THAT(duel.damage().selectEnemyTarget("enemy_one"), ElementsAre(duel.enemy(2)));
    EXPECT_EQ(duel.damage().selectEnemyTarget("enemy_all"), all);
    // Colours are known to StatusUtility but not to this method, which finds nobody.
    EXPECT_TRUE(duel.damage().selectEnemyTarget("enemy_red").empty());
}

/*
 * Checks how skill hits become damage: what an enemy's barrier leaves of them, which statuses
 * strengthen the attacker in which battle state, and how an attack on several enemies is laid out
 * as a list of hits. The tests build a Duel, bring it to a state where that matters and call the
 * DamageController directly, mostly with hand-made DamageInfo records. Results are read from those
 * records, from hit points and from the messages the Duel has heard.
 */
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Status/Barrier/AttackSkillAttributeBarrierStatusNode.h"
#include "Classes/Battle/Common/Status/Enhance/DamageUpStatusNode.h"
#include "Classes/Battle/Common/Status/Enhance/ExtraDamageStatusNode.h"
#include "tests/battle/Common/Duel.h"

#include <gtest/gtest.h>

using namespace Battle;

namespace {

TEST(SkillDamageTest, EnemiesBarriersMeetSkillsOnly) {
    struct Case {
        const char* name;
        const char* option;
        int state;
        bool withRate;
        long long damage, extra;  // extra: what 40 more points become
        bool isReflected;
    };
    // With the rate a hit is 100 * 1.5 = 150, and a guard of 0.3 leaves 104, not 105: 0.3f lies
    // slightly above 0.3 and the fraction is cut off. In the same way 40 extra points become 27,
    // and 100 without the rate become 69.
    const Case kCases[] = {
        {"guarded", "guard", StateId::Skill, true, 104, 27, false},
        {"an ability's too", "guard", StateId::AbilitySkillDamage, false, 69, 27, false},
        {"not a crash skill's", "guard", StateId::PartyAttack, true, 150, 40, false},
        {"stopped", "invalid", StateId::Skill, true, 0, 0, false},
        {"thrown back", "reflect", StateId::Skill, true, 0, 0, true},
        {"no barrier", "", StateId::Skill, true, 150, 40, false},
    };
    for (const Case& c : kCases) {
        SCOPED_TRACE(c.name);
        Duel duel({{Fighter::Red, 1000, 0, 0}}, {{Fighter::Red, 1000, 0, 0}});
        duel.addStatus<AttackSkillAttributeBarrierStatusNode>(duel.enemy(1), "target", "all", "val", 0.3f,
                                                              "option", c.option);
        duel.enter(c.state);
        // Drops what was heard while the state began, so that the count below covers this hit
        // alone.
        duel.messages.clear();
        DamageInfo hit;
        hit.invoker = duel.unit(1);
        hit.target = duel.enemy(1);
        hit.value = 100;
        hit.damageUpRate = 1.5f;
        hit.hasExtraDamage = true;
        hit.extraDamage = 40;
        std::vector<DamageInfo> hits{hit};
        // The records are changed in place: value and extraDamage below are what the barrier has
        // left.
        duel.damage().AddSkillDamageToEnemy(hits, false, true, c.withRate);
        EXPECT_EQ(hits[0].value, c.damage);
        EXPECT_EQ(hits[0].extraDamage, c.extra);
        EXPECT_EQ(duel.enemy(1)->getHp(), 1000 - c.damage - c.extra);
        // Posted messages are heard during an update, so the count has to wait for one.
        duel.manager->Update(0.01f);
        EXPECT_EQ(duel.count(MessageType::ReflectSkillDamage), c.isReflected);
        duel.damage().invokeEnemyReflectAttack();
        // The 30 points thrown back match 0.3 of the plain 100, not of the 150 with the rate.
        EXPECT_EQ(duel.party()->getCurrentHp(), c.isReflected ? 970 : 1000);
    }
}

TEST(SkillDamageTest, TheMomentDecidesWhichStatusesHelp) {
    struct Case {
        const char* acts;
        int state;
        float ofUnit, ofEnemy;  // the damage rate
        long long extra;
    };
    // A status helps when its word fits the state and the side that acts in it. The rate and the
    // extra damage follow different rules: "skill" doubles an ability's damage but adds no extra
    // points to it, while "ability_skill" does the reverse.
    const Case kCases[] = {
        {"skill", StateId::Skill, 2, 1, 50},
        {"skill", StateId::AbilitySkillDamage, 2, 1, 0},
        {"skill", StateId::EnemySkill, 1, 2, 0},
        {"crash_skill", StateId::PartyAttack, 2, 1, 50},
        {"crash_skill", StateId::FeverAttack, 2, 1, 0},
        {"counter", StateId::EnemyAttack, 2, 1, 0},
        {"counter", StateId::TotalWarEnemyChangeFormSkill, 2, 1, 0},
        {"counter", StateId::EnemyCounter, 1, 2, 0},
        {"all", StateId::PuzzleEnd, 1, 1, 0},
        {"ability_skill", StateId::AbilitySkillDamage, 1, 1, 50},
    };
    for (const Case& c : kCases) {
        SCOPED_TRACE(std::string(c.acts) + " in " + std::to_string(c.state));
        Duel duel({{Fighter::Red, 1000, 0, 0}}, {{Fighter::Red, 1000, 0, 0}});
        for (CharacterNode* fighter : std::vector<CharacterNode*>{duel.unit(1), duel.enemy(1)}) {
            duel.addStatus<DamageUpStatusNode>(fighter, "val", 2.0f, "status", c.acts, "option", "killer");
            duel.addStatus<ExtraDamageStatusNode>(fighter, "val", 30.0f, "status", c.acts);
            duel.addStatus<ExtraDamageStatusNode>(fighter, "val", 20.0f, "status", c.acts);
        }
        // begin() stops as soon as the state is beginning. enter() would go on updating, and the
        // state might be over before the rates are asked for.
        duel.begin(c.state);
        auto record = [&](CharacterNode* attacker) {
            DamageInfo hit;
            hit.invoker = attacker;
            duel.damage().calcSkillAttackDamageUpStatusRatio(attacker, hit);
            duel.damage().calcSkillAttackExtraDamage(attacker, hit);
            return hit;
        };
        const DamageInfo ofUnit = record(duel.unit(1)), ofEnemy = record(duel.enemy(1));
        EXPECT_EQ(ofUnit.damageUpRate, c.ofUnit);
        EXPECT_EQ(ofUnit.isKiller, c.ofUnit != 1);
        EXPECT_EQ(ofUnit.extraDamage, c.extra);
        EXPECT_EQ(ofUnit.hasExtraDamage, c.extra > 0);
        EXPECT_EQ(ofEnemy.damageUpRate, c.ofEnemy);
        // The "killer" option marks a unit's hit but not an enemy's, even where the enemy's rate
        // is doubled.
        EXPECT_FALSE(ofEnemy.isKiller);
        EXPECT_EQ(ofEnemy.extraDamage, 0);
    }
}

TEST(SkillDamageTest, AttackSkillsHitOnceForEachTargetAndRepetition) {
    Duel duel({{Fighter::Red, 1000, 0, 0}}, {{Fighter::Blue, 1000, 0, 60}, {Fighter::Green, 1000, 0, 60}});
    const auto hits = duel.damage().getNormalAttackToEnemy(
        duel.unit(1), "enemy_all", 2, [](CharacterNode*, CharacterNode*) { return 100; });
    // Two enemies times two repetitions make four hits, in rounds: the third is on the first enemy
    // again. The colour counts before the defence of 60: green takes 150 - 60 = 90, while blue
    // would take nothing and still loses the least, 1.
    ASSERT_EQ(hits.size(), 4u);
    EXPECT_EQ(hits[0].value, 1);
    EXPECT_EQ(hits[1].value, 90);
    EXPECT_EQ(hits[2].target, duel.enemy(1));
    EXPECT_FALSE(hits[3].isLastHit);
}

}  // namespace

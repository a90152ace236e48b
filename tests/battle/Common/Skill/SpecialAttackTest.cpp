/*
 * Plays special attacks through whole duels and compares hit points, messages and statuses with
 * numbers that can be worked out by hand. Arena lets a unit strike an enemy, Ambush lets an enemy
 * strike three units of different colours. A plain hit is attack times val times the colour's
 * factor, less the defence: 1000 * 1 * 1.5 - 300 = 1200 for red on green. useSkill starts the
 * streams of chance anew, so the targets and rolls expected here depend on going through it.
 */
#include "Classes/Battle/Common/Damage/DamageInfo.h"
#include "Classes/Battle/Common/Damage/DamageMessage.h"
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Status/Counter/NewCounterStatusNode.h"
#include "Classes/Battle/Common/Status/Enhance/DamageUpStatusNode.h"
#include "Classes/Battle/Common/Status/Hindrance/SleepStatusNode.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "tests/battle/Common/Skill/SkillDuel.h"

#include <gtest/gtest.h>

using namespace Battle;

namespace {

const std::vector<DamageInfo>& records(const Message* message) {
    return message->GetValue<std::vector<DamageInfo>>("damage_info");
}

// A red unit against a green enemy, as in AttackSkillTest
struct Arena : SkillDuel {
    explicit Arena(long long partyHp)
        : SkillDuel({{Fighter::Red, 10000, 1000, 100}}, {{Fighter::Green, 100000, 500, 300}}, partyHp) {
        unit(1)->GetModel()->SetValue("rarity", 5);
    }
    long long lost() const { return 100000 - enemy(1)->getHp(); }
};

// One enemy of 500 attack against three units
struct Ambush : SkillDuel {
    // Green hits red at half strength, yellow at one and a half and blue at full: with val 1 and
    // 100 defence, 500 attack does 150, 650 and 400.
    Ambush()
        : SkillDuel({{Fighter::Red, 10000, 100, 100},
                     {Fighter::Yellow, 10000, 100, 100},
                     {Fighter::Blue, 10000, 100, 100}},
                    {{Fighter::Green, 5000, 500, 0}}, 30000) {}
    long long lost() const { return 30000 - party()->getCurrentHp(); }
};

TEST(SpecialAttackTest, UnitsStrikeTheEnemy) {
    // The weaker the party, the higher the value used. 2099 of 10000 takes val5: 1000 * 5 * 1.5 -
    // 300 = 7200. At 2100 it is val4, at 4100 val3, at 8000 still val2 and at 8100 val1.
    const char* anger = "effect:damage_anger, color:red, val1:1, val2:2, val3:3, val4:4, val5:5";
    const struct {
        const char* text;
        long long partyHp, damage, partyHpAfter;
    } cases[] = {
        {"effect:damage_absorb, color:red, val:1, heal_ratio:0.1", 5000, 1200, 5120},
        {"effect:damage_absorb, color:none, val:1, heal_ratio:0.1", 5000, 700, 5070},
        {"effect:damage_gravity, val:0.25", 5000, 25000, 5000},
        {"effect:hp_spend, val:0.25", 6000, 0, 3500},
        {"effect:hp_spend, val:0.25, hpSpend_type:2", 6000, 0, 4500},
        {"effect:rush, count:3, val:1", 5000, 3600, 5000},
        {"effect:critical, count:3, val:1", 5000, 1200, 5000},
        {"effect:spread, val:1, color:none", 5000, 1200, 5000},  // only enemies' hits can lose their colour
        {"effect:rush, val:1", 5000, 0, 5000},
        {anger, 2099, 7200, 2099},
        {anger, 2100, 5700, 2100},
        {anger, 4100, 4200, 4100},
        {anger, 8000, 2700, 8000},
        {anger, 8100, 1200, 8100},
        {"effect:damage_laughter, color:red, val1:0", 10000, 1, 10000},
        {"effect:suicide, val:0.25", 6000, 0, 4500},
    };
    // The shares are taken of different amounts. From 6000 of 10000, hp_spend takes 2500, a
    // quarter of the maximum; with type 2 it takes 1500, a quarter of what is left, and so does
    // suicide. damage_absorb heals a tenth of the damage done, 120 for 1200.
    for (const auto& row : cases) {
        Arena arena(row.partyHp);
        arena.useSkill(arena.unit(1),
                       "[target:" + std::string(std::strstr(row.text, "suicide") ? "myself" : "enemy_one") +
                           ", " + row.text + "]");
        // A rush does count hits, 3 * 1200 = 3600, and none without a count; critical ignores it.
        // Laughter with a value of 0 still does 1.
        EXPECT_EQ(arena.lost(), row.damage) << row.text << ", party " << row.partyHp;
        EXPECT_EQ(arena.party()->getCurrentHp(), row.partyHpAfter) << row.text;
    }
}

TEST(SpecialAttackTest, EnemiesAimEachHitOfARushAnew) {
    const struct {
        const char *text, *animation;
        long long damage;
        std::vector<int> targets;
    } cases[] = {
        {"[effect:rush, count:3, val:1]", "sequential", 650 + 400 + 400, {2, 3, 3}},
        {"[effect:rush, count:3, val:1, color:none]", "sequential", 1200, {2, 3, 3}},
        {"[effect:rush, count:3, val:1, color:red]", "sequential", 1450, {2, 3, 3}},
        {"[effect:spread, val:1]", "parallel", 150 + 650 + 400, {1, 2, 3}},
        {"[effect:kamikaze, val:1]", "parallel", 150 + 650 + 400, {1, 2, 3}},
    };
    // A rush picks a unit for each hit, here 2, 3 and 3, while spread and kamikaze hit each unit
    // once. Without a colour each hit does 400, so three do 1200. color:red changes nothing: the
    // hits stay green and do 1450 as in the first row.
    for (const auto& row : cases) {
        Ambush duel;
        duel.useSkill(duel.enemy(1), row.text);
        EXPECT_EQ(duel.lost(), row.damage) << row.text;
        ASSERT_EQ(duel.count(MessageType::SimpleEnemyAttack), 1) << row.text;
        const Message* shown = duel.last(MessageType::SimpleEnemyAttack);
        EXPECT_EQ(shown->GetValue<std::string>("animation"), row.animation) << row.text;
        std::vector<int> targets;
        for (const DamageInfo& record : records(shown)) targets.push_back(record.target->getIndex());
        EXPECT_EQ(targets, row.targets) << row.text;
        EXPECT_EQ(duel.enemy(1)->isAlive(), !std::strstr(row.text, "kamikaze")) << row.text;
    }
}

TEST(SpecialAttackTest, EnemiesThatHaveLeftTheScreenAreNotHitAgain) {
    SkillDuel duel({{Fighter::Red, 3000, 1000, 100}}, {{Fighter::Red, 500, 0, 0}, {Fighter::Red, 5000, 0, 0}},
                   3000);
    duel.enemy(1)->damaged(500, false);
    // A beaten enemy in this state is no longer a target, so the spread has one record and only
    // the second enemy loses 1000.
    duel.enemy(1)->GetModel()->SetValue("action_state", static_cast<int>(EnemyNode::Soul));
    duel.useSkill(duel.unit(1), "[effect:spread, val:1]");
    EXPECT_TRUE(duel.enemy(1)->isSoulEnemyLayer());
    EXPECT_EQ(duel.enemy(2)->getHp(), 4000);
    ASSERT_EQ(records(duel.last(MessageType::SkillEffectAnimation)).size(), 1u);
}

TEST(SpecialAttackTest, ARushHasAnEnd) {
    Ambush duel;
    duel.useSkill(duel.enemy(1), "[effect:rush, target:unit_one, count:200000000, val:1]");
    // The count is cut to 100 hits, so that a huge number in a text can't stall the battle.
    EXPECT_EQ(records(duel.last(MessageType::SimpleEnemyAttack)).size(), 100u);
}

TEST(SpecialAttackTest, ASuicideMayCountAsAnEscape) {
    const struct {
        const char* values;
        long long left;
        EnemyNode::EnemyDeadType type;
    } cases[] = {
        {"val:1, dead_type:escape", 0, EnemyNode::Escaped},
        {"val:1, dead_type:suicide", 0, EnemyNode::Destroyed},
        {"val:0.5, dead_type:escape", 2500, EnemyNode::Destroyed},
    };
    for (const auto& row : cases) {
        Ambush duel;
        duel.useSkill(duel.enemy(1), "[effect:suicide, " + std::string(row.values) + "]");
        EXPECT_EQ(duel.enemy(1)->getHp(), row.left) << row.values;
        // The escape counts only if the suicide kills: at val:0.5 the enemy keeps 2500 of 5000 and
        // its type is Destroyed although it lives.
        EXPECT_EQ(duel.enemy(1)->getDeadType(), row.type) << row.values;
        EXPECT_EQ(duel.count(MessageType::SuicideSkillDamage), 1);
        EXPECT_EQ(duel.statistic->GetValue<long long>("attack_total"), 0) << "the party has done nothing";
    }
}

TEST(SpecialAttackTest, GravityHitsThePartyOnceAndIsDrawnByThoseWhoStrikeBack) {
    const struct {
        const char* what;
        const char* counterTarget;  // of the counters on units 1 and 3
        std::size_t records;
    } cases[] = {
        {"nobody", nullptr, 1}, {"answers to one", "unit_one", 2}, {"answers to all", "unit_all", 1}};
    for (const auto& row : cases) {
        Ambush duel;
        for (int i : {1, 3}) {
            if (row.counterTarget) {
                duel.addStatus<NewCounterStatusNode>(duel.unit(i), "target", row.counterTarget);
            }
        }
        duel.useSkill(duel.enemy(1), "[effect:damage_gravity, val:0.25, animation:fevergauge_down]");
        // A quarter of the party's 30000, taken once however many records there are. Two counters
        // that answer to one give a record each; with answers to all there is a single one.
        EXPECT_EQ(duel.lost(), 7500) << row.what;
        EXPECT_EQ(records(duel.last(MessageType::PartyDamage)).size(), row.records) << row.what;
        EXPECT_EQ(duel.last(MessageType::EnemyBlockBreak)->GetValue<int>("damage"), 7500);
    }
}

TEST(SpecialAttackTest, OnlyItsOwnStatusesRaiseGravity) {
    Arena arena(5000);
    arena.addStatus<DamageUpStatusNode>(arena.unit(1), "val", 1.5f, "status", "gravity");
    arena.addStatus<DamageUpStatusNode>(arena.unit(1), "val", 2.0f, "status", "all");
    arena.useSkill(arena.unit(1), "[effect:damage_gravity, target:enemy_one, val:0.25]");
    // 100000 * 0.25 * 1.5 = 37500. If the status for all damage counted too, it would be 75000.
    EXPECT_EQ(arena.lost(), 37500);
}

TEST(SpecialAttackTest, AVirusTakesItsShareOfTheParty) {
    SkillDuel duel(
        {{Fighter::Green, 10000, 0, 100}, {Fighter::Green, 10000, 0, 100}, {Fighter::Green, 10000, 0, 100}},
        {{Fighter::Green, 5000, 1000, 0}}, 30000);
    duel.useSkill(duel.enemy(1),
                  "[effect:damage_abnormal, target:unit_all, val:0.5, status:virus, "
                  "val_abnormal:0.25, rate:0.5, turn:3]");
    duel.enter(StateId::BadStatusDamage);
    // 1200 is three hits of 1000 * 0.5 - 100 = 400. Only one unit catches the virus at this rate,
    // and it costs the party 0.25 of that unit's 10000.
    EXPECT_EQ(30000 - duel.party()->getCurrentHp(), 1200 + 2500);
}

TEST(SpecialAttackTest, ABlowLeavesBadStatusesBehindByChance) {
    // The rolls are 41, 99 and 72.
    const struct {
        const char* text;
        std::vector<int> afflicted;
        std::string effect, status;
        float val, rate;
    } cases[] = {
        {"status:virus, val_abnormal:0.25, rate:0.5", {1}, "virus", "", 10000, 0.25f},
        {"status:virus, val_abnormal:0.25", {1, 2, 3}, "virus", "", 10000, 0.25f},
        {"status:virus, val_abnormal:0.25, rate:0", {}, "", "", 0, 0},
        {"status:attack, val_abnormal:0.3, rate:0.73", {1, 3}, "enemy_enhance", "attack", -0.3f, 0},
        {"status:time_limit, val_abnormal:3, rate:0.5", {1}, "time_limit", "", 3, 0},
        {"status:sleep, val_abnormal:3", {1, 3}, "sleep", "", 0, 0},  // the second unit sleeps already
    };
    // A status sticks when the roll is below the rate in percent: 0.73 lets 41 and 72 through but
    // not 99, 0.5 only 41, and 0 none. Without a rate no roll can prevent it. An attack status
    // turns the sign, 0.3 to -0.3. A virus has 10000 as its value and val_abnormal as its rate.
    for (const auto& row : cases) {
        SkillDuel duel({{Fighter::Green, 10000, 0, 100},
                        {Fighter::Green, 10000, 0, 100},
                        {Fighter::Green, 10000, 0, 100}},
                       {{Fighter::Green, 5000, 1000, 0}}, 30000);
        NodeBase* sleeps = duel.addStatus<SleepStatusNode>(duel.unit(2), "effect", "sleep");
        duel.useSkill(duel.enemy(1), "[effect:damage_abnormal, target:unit_all, val:0.5, turn:3, " +
                                         std::string(row.text) + "]");
        EXPECT_EQ(30000 - duel.party()->getCurrentHp(), 1200) << row.text;
        // One roll for each unit, even if the rate is 0 or missing or the unit sleeps already.
        EXPECT_EQ(duel.draws(RandomKey::Battle), 3) << row.text;
        std::vector<int> afflicted;
        for (int i = 1; i <= 3; ++i) {
            for (auto* status : duel.unit(i)->GetChildren<StatusNodeBase>()) {
                if (status == sleeps) continue;
                afflicted.push_back(i);
                EXPECT_EQ(status->getEffect(), row.effect);
                EXPECT_EQ(status->getStatus(), row.status);
                EXPECT_EQ(status->getValue(), row.val);
                EXPECT_EQ(status->GetModel()->GetValue<float>("rate"), row.rate);
                EXPECT_EQ(status->getTurn(), 3);
            }
        }
        EXPECT_EQ(afflicted, row.afflicted) << row.text;
        const Message* shown = duel.last(MessageType::EnemyToUnitEnhance);
        // The message is sent only if a status has stuck, and has one record for each unit
        // afflicted.
        ASSERT_EQ(shown != nullptr, !row.afflicted.empty()) << row.text;
        if (shown) {
            EXPECT_EQ(records(shown).size(), row.afflicted.size());
            EXPECT_EQ(shown->GetValue<float>("delay_time"), 1);
        }
    }
}

}  // namespace

/*
 * Sends enemy attacks at the party and follows them through colors, barriers and defence to the
 * party's hit points and the counters they set off. The attack helper enters the enemy's attack
 * state, hands the controller a hand-made message and lets the duel hear everything posted.
 * CounterDiary stands in for real counters by writing its owner's index into the shared string
 * counters, so that string tells who struck back and in what order. It lives on between tests, so
 * each test that reads it clears it first.
 */
#include "Classes/Battle/Common/Damage/DamageMessage.h"
#include "Classes/Battle/Common/Status/Barrier/AttributeBarrierStatusNode.h"
#include "Classes/Battle/Common/Status/Barrier/DamageBarrierStatusNode.h"
#include "Classes/Battle/Common/Status/Counter/CounterStatusNodeBase.h"
#include "Classes/Battle/Common/Status/Enhance/DamageUpStatusNode.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "tests/battle/Common/Duel.h"

#include <gtest/gtest.h>

using namespace Battle;

namespace {

std::string counters;
class CounterDiary : public CounterStatusNodeBase {
public:
    CounterDiary() : CounterStatusNodeBase("CounterDiary") {}
    void invokeCounter(CharacterNode* owner, CharacterNode*) override {
        counters += std::to_string(owner->getIndex());
    }
};

void attack(Duel& duel, const char* targets, int count, int damage) {
    duel.begin(StateId::EnemyAttack);
    Message message(MessageType::EnemyAttack);
    message.SetValue("attacker", duel.enemy(1));
    message.SetValue("target", targets);
    message.SetValue("count", count);
    message.SetValue("damage", damage);
    duel.damage().onEnemyAttack(&message);
    duel.hearAll();
}

TEST(EnemyDamageTest, AnAttackMeetsColoursDefenceAndBarriers) {
    Duel duel({{Fighter::Red, 2000, 0, 100}, {Fighter::Yellow, 2000, 0, 120}, {Fighter::Blue, 1000, 0, 50}},
              {{Fighter::Green, 1000, 800, 0}});
    duel.addStatus<DamageUpStatusNode>(duel.enemy(1), "val", 1.2f, "status", "attack");
    // Meant for skills, so the factor 9 must not show up in a normal attack.
    duel.addStatus<DamageUpStatusNode>(duel.enemy(1), "val", 9.0f, "status", "skill");
    auto* barrier = duel.addStatus<DamageBarrierStatusNode>(duel.unit(2), "val", 500.0f, "count", 500,
                                                            "alwaysActivation", 1);
    duel.addStatus<AttributeBarrierStatusNode>(duel.unit(3), "val", 0.25f, "color", "green");
    for (int i = 1; i <= 3; ++i) duel.addStatus<CounterDiary>(duel.unit(i));
    counters.clear();

    attack(duel, "unit_all", 1, 800);
    // The party starts with 5000 and loses 360 + 660. The second unit's barrier takes its 1296 and
    // breaks, being good for 500.
    EXPECT_EQ(duel.party()->getCurrentHp(), 3980);
    EXPECT_EQ(barrier->getIsBarrierBreak(), 1);
    // The shielded second unit wasn't hurt and doesn't strike back; from the next attack on,
    // without its barrier, it does.
    EXPECT_EQ(counters, "13");
    const auto& hits = duel.last(MessageType::PartyDamage)->GetValue<std::vector<DamageInfo>>("damage_info");
    ASSERT_EQ(hits.size(), 3u);
    // Color and attribute barrier come first, then defence, then the attack's 1.2. Red: 800 x 0.5
    // - 100 = 300, giving 360. Yellow: 800 x 1.5 - 120 = 1080, giving 1296. Blue: 800 x 0.75 - 50
    // = 550, giving 660. Taking defence off before the barrier would give blue 675.
    EXPECT_EQ(hits[0].value, 360);
    EXPECT_EQ(hits[1].value, 1296);
    EXPECT_EQ(hits[2].value, 660);
    EXPECT_EQ(duel.last(MessageType::PartyDamage)->GetValue<std::string>("damage_type"), "normal");
    EXPECT_EQ(duel.last(MessageType::SimpleEnemyAttack)->GetValue<std::string>("animation"), "parallel");

    attack(duel, "unit_all", 1, 800);
    // Now all three hits count: 3980 - 2316 = 1664. The third attack does more than that, and the
    // hit points stop at 0.
    EXPECT_EQ(duel.party()->getCurrentHp(), 1664);
    EXPECT_EQ(counters, "13123");

    attack(duel, "unit_all", 1, 800);
    EXPECT_EQ(duel.party()->getCurrentHp(), 0);
    EXPECT_EQ(duel.count(MessageType::PartyDead), 1);
    EXPECT_EQ(counters, "13123") << "the dead don't strike back";
}

TEST(EnemyDamageTest, EachRepetitionFindsItsOwnTarget) {
    Duel duel({{Fighter::Red, 9000, 0, 0}, {Fighter::Red, 9000, 0, 0}, {Fighter::Red, 9000, 0, 0}},
              {{Fighter::None, 1000, 0, 0}});
    const auto hits = duel.damage().getNormalAttackToParty(duel.enemy(1), "unit_one", 30, 10);
    ASSERT_EQ(hits.size(), 30u);
    // With three units to choose from, 30 repetitions landing on a single one would mean the
    // target was picked once for all.
    EXPECT_TRUE(std::any_of(hits.begin(), hits.end(),
                            [&](const DamageInfo& hit) { return hit.target != hits[0].target; }));
    EXPECT_TRUE(duel.damage().getNormalAttackToParty(duel.enemy(1), "unit_one", 0, 10).empty());
}

TEST(EnemyDamageTest, EnemiesAnswerOnceUnitsForEachHit) {
    Duel duel({{Fighter::Red, 9000, 0, 0}}, {{Fighter::Red, 1000, 0, 0}});
    duel.addStatus<CounterDiary>(duel.enemy(1));
    duel.addStatus<CounterDiary>(duel.unit(1));
    auto answers = [&](int state) {
        counters.clear();
        duel.enter(state);
        // Drops whatever entering the state may have written, so that only the two invoke calls
        // below are recorded.
        counters.clear();
        for (int i = 0; i < 2; ++i) {
            duel.damage().addEnemyCounterTarget(duel.enemy(1), duel.unit(1));
            duel.damage().addUnitCounterTarget(duel.unit(1), duel.enemy(1));
        }
        duel.damage().invokeEnemyCounter();
        // Takes the enemies' answers out and empties the diary, so the units' answers start from
        // nothing.
        const std::string byEnemies = std::exchange(counters, "");
        duel.damage().invokeUnitCounter();
        return byEnemies + "/" + counters;
    };
    // Both sides are entered twice. After a skill the enemy answers once in spite of that; in the
    // enemy's attack the unit answers twice; in other states like PuzzleEnd the entries lead to
    // nothing.
    EXPECT_EQ(answers(StateId::Skill), "1/");
    EXPECT_EQ(answers(StateId::EnemyAttack), "/11");
    EXPECT_EQ(answers(StateId::PuzzleEnd), "/");
}

TEST(EnemyDamageTest, ASkillsDamageCanBeNothing) {
    Duel duel({{Fighter::Red, 100, 0, 0}}, {{Fighter::Red, 1000, 0, 0}});
    DamageInfo hit;
    hit.invoker = duel.enemy(1);
    hit.target = duel.unit(1);
    hit.value = 10;
    hit.damageUpRate = 0.05f;
    // 10 x 0.05 is 0.5, which is cut to 0. Without allowZero it is lifted to 1. The zero case has
    // to run first, because both passes hit the same party.
    for (auto [allowZero, left] : {std::pair(true, 100), std::pair(false, 99)}) {
        std::vector<DamageInfo> hits{hit};
        duel.damage().AddSkillDamageToParty(hits, false, true, true, "anti", allowZero);
        EXPECT_EQ(duel.party()->getCurrentHp(), left);
    }
}

}  // namespace

#include "Classes/Battle/Common/Status/Counter/CounterStatusNodeBase.h"
#include "tests/battle/Common/Duel.h"

#include <gtest/gtest.h>

using namespace Battle;

namespace {

struct Fight : Duel {
    Fight()
        : Duel({{Fighter::Red, 3000, 1001, 100}, {Fighter::Blue, 3000, 500, 100}},
               {{Fighter::Green, 9000, 500, 300}, {Fighter::Blue, 9000, 500, 300}}, 6000) {}
    long long lost(int index) const { return 9000 - enemy(index)->getHp(); }
};

TEST(CounterTest, UnitsAnswerTheAttackersTheyCareAbout) {
    const struct {
        const char *effect, *target, *condition, *counterTarget;
        long long lostByFirst, lostBySecond;
    } cases[] = {
        {"counter", "", "", "", 1951, 0},
        {"counter", "enemy_green", "", "", 1951, 0},
        {"counter", "enemy_blue", "", "", 0, 0},
        {"counter_new", "", "enemy_all", "attacker", 450, 0},  // the second unit strikes
        {"counter_new", "", "enemy_all", "enemy_blue", 0, 450},
        {"counter_new", "", "enemy_blue", "attacker", 0, 0},
    };
    for (const auto& row : cases) {
        Fight fight;
        fight.giveStatus(fight.unit(1), row.effect, "val", 1.5f, "index", 2, "target", row.target,
                         "invoke_condition", row.condition, "counter_target", row.counterTarget);
        fight.unit(1)->invokeCounter(fight.enemy(1));
        EXPECT_EQ(fight.lost(1), row.lostByFirst) << row.effect << row.target << row.condition;
        EXPECT_EQ(fight.lost(2), row.lostBySecond) << row.effect << row.target << row.condition;
    }
}

TEST(CounterTest, ASkillsCounterTakesTheOlderOnesPlace) {
    Fight fight;
    fight.giveStatus(fight.unit(1), "counter", "skill_kind_type", 2);
    fight.giveStatus(fight.unit(1), "counter_new");
    auto* last = fight.giveStatus(fight.unit(1), "counter");
    const auto counters = fight.unit(1)->GetChildren<CounterStatusNodeBase>();
    ASSERT_EQ(counters.size(), 2u);
    EXPECT_EQ(counters[1], last);
}

TEST(CounterTest, AnEnemysCounterEndsWithIt) {
    Fight fight;
    fight.giveStatus(fight.enemy(1), "enemy_counter", "val", 1.0f, "index", 2, "invoke_condition", "unit_red",
                     "counter_target", "attacker");
    fight.enemy(1)->invokeCounter(fight.unit(2));
    EXPECT_EQ(fight.party()->getCurrentHp(), 6000);
    fight.enemy(1)->invokeCounter(fight.unit(1));
    EXPECT_EQ(fight.party()->getCurrentHp(), 6000 - 650);  // blue beats red

    fight.enter(StateId::PlayerInput);
    EXPECT_EQ(fight.enemy(1)->GetChildren<CounterStatusNodeBase>().size(), 1u);
    fight.enemy(2)->damaged(9000, false);
    fight.hearAll();
    fight.hearAll();
    EXPECT_EQ(fight.enemy(1)->GetChildren<CounterStatusNodeBase>().size(), 0u);
}

}  // namespace

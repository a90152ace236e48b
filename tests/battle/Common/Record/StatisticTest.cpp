#include "Classes/Battle/Common/Damage/DamageMessage.h"
#include "Classes/Battle/Common/Record/ScoreNode.h"
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/Puzzle/Block/BlockType.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/runtime/Director.h"
#include "tests/battle/Common/Duel.h"

#include <gtest/gtest.h>

#include <ctime>

using namespace Battle;

namespace {

struct StatisticTest : testing::Test {
    Duel duel{{{Fighter::Red, 1000, 0, 0}, {Fighter::Blue, 1000, 0, 0}}, {{Fighter::Red, 1000, 0, 0}}};
    StatisticNode& statistic = *StatisticNode::getInstance();

    int number(const char* name) const { return duel.statistic->GetValue<int>(name); }
    long long bigNumber(const char* name) const { return duel.statistic->GetValue<long long>(name); }
    void postHits(int type, std::vector<DamageInfo> hits, const char* damageType = nullptr) {
        auto* message = new Message(type);
        message->SetValue("damage_info", hits);
        if (damageType) message->SetValue("damage_type", damageType);
        duel.post(message);
    }
    DamageInfo hit(long long value, CharacterNode* invoker = nullptr) const {
        DamageInfo record;
        record.invoker = invoker;
        record.value = value;
        return record;
    }
};

TEST_F(StatisticTest, TapsAreCounted) {
    duel.enter(StateId::Puzzle);
    for (int panels : {5, 0, 3, 8}) {
        std::vector<BurstBlockInfo> bursts(static_cast<std::size_t>(panels));
        if (panels) bursts[0].blockType = BlockType::Bomb;
        auto* message = new Message(MessageType::BlockBurstEnd);
        message->SetValue("burst_infos", bursts);
        statistic.GetManager()->GetState(StateId::Puzzle)->OnMessage(message);
        delete message;
    }
    EXPECT_EQ(number("tap_total"), 4);
    EXPECT_EQ(number("block_break_total"), 16);
    EXPECT_EQ(number("block_break_average"), 4);
    EXPECT_EQ(number("block_break_min"), 3) << "after a tap without panels the least begins anew";
    EXPECT_EQ(number("block_break_max"), 8);
    EXPECT_EQ(number("bomb_break_total"), 3);
}

TEST_F(StatisticTest, SkillsAreCountedForTheUnitsOnly) {
    duel.enter(StateId::PuzzleEnd);
    duel.messages.clear();
    auto use = [&](auto* user) {
        auto* message = new Message(MessageType::InvokeSkill);
        message->SetValue("skill_user", user);
        duel.post(message);
    };
    use(duel.unit(2));
    use(duel.enemy(1));
    EXPECT_EQ(number("unit02_skill_total"), 1);
    EXPECT_EQ(number("skill_total"), 1);
    EXPECT_EQ(number("skill_in_turn"), 1);

    duel.begin(StateId::Skill);
    postHits(MessageType::SkillEffectAnimation, {hit(30, duel.unit(1)), hit(40, duel.unit(1))});
    postHits(MessageType::SkillEffectAnimation, {hit(900, duel.enemy(1))});
    postHits(MessageType::SkillEffectAnimation, {hit(1LL << 31, duel.unit(2))});
    postHits(MessageType::SkillEffectAnimation, {});
    EXPECT_EQ(number("unit01_skill_damage_max"), 70);
    EXPECT_EQ(number("skill_damage_max"), 70);
    EXPECT_EQ(number("unit02_skill_damage_max"), 0);
}

TEST_F(StatisticTest, DamageAndHealingAddUpByTurn) {
    for (long long damage : {100, 0, 51}) statistic.onEnemyDamaged(damage);
    postHits(MessageType::PartyDamage, {hit(70), hit(30)}, "normal");
    postHits(MessageType::PartyDamage, {hit(500)}, "spend");
    postHits(MessageType::EnemyColorGain, {hit(60)});
    EXPECT_EQ(bigNumber("attack_total"), 151);
    EXPECT_EQ(bigNumber("attack_average"), 75);
    EXPECT_EQ(bigNumber("attack_max"), 100);
    EXPECT_EQ(number("attack_count"), 2);
    EXPECT_EQ(bigNumber("damage_total"), 100);
    EXPECT_EQ(bigNumber("enemy_heal_total"), 60);
    EXPECT_EQ(bigNumber("enemy_actual_heal_total"), 0);

    duel.enter(StateId::PartyRotate);
    EXPECT_EQ(bigNumber("attack_prev_turn"), 151);
    EXPECT_EQ(bigNumber("attack_in_turn"), 0);
    EXPECT_EQ(bigNumber("attack_max_in_turn"), 151);
    EXPECT_EQ(number("total_turn"), 2);
}

TEST_F(StatisticTest, ATeamsDamageInATotalWarHasALimit) {
    duel.area->SetValue("quest_type", 15);
    statistic.onEnemyDamaged(99'999'999'990);
    statistic.onEnemyDamaged(50);
    EXPECT_EQ(statistic.getTotalWarAddDamageInTurn(), 100'000'000'000);
    EXPECT_EQ(statistic.getTotalWarTotalDamageInTurn(), 0);
    EXPECT_EQ(bigNumber("attack_total"), 100'000'000'040);
}

TEST_F(StatisticTest, ADefeatCostsThePointsOfTheFloor) {
    ScoreNode* score = statistic.GetChildren<ScoreNode>().at(0);
    statistic.onEnemyDamaged(300);
    EXPECT_EQ(score->getFloorAttackPoint(), 300);
    duel.enter(StateId::Gameover);
    EXPECT_EQ(score->getFloorAttackPoint(), 0);
    EXPECT_EQ(score->getFloorClearTurn(), 0);
}

TEST_F(StatisticTest, TimeInTheBackgroundIsNoPlayTime) {
    auto* events = engine::Director::getInstance()->getEventDispatcher();
    auto pass = [&](int seconds) {
        duel.statistic->SetValue("play_time_in_time", std::time(nullptr) - seconds);
    };
    pass(100);
    events->dispatchCustomEvent("NOTICE_APP_DID_ENTER_BACKGROUND");
    EXPECT_NEAR(number("play_time_in_sec"), 100, 2);
    EXPECT_EQ(duel.statistic->GetValue<std::time_t>("play_time_in_time"), 0);
    events->dispatchCustomEvent("NOTICE_APP_WILL_ENTER_FOREGROUND");
    EXPECT_NEAR(number("play_time_in_sec"), 100, 2);
    pass(-3600);  // the clock has been set back
    events->dispatchCustomEvent("NOTICE_APP_WILL_ENTER_FOREGROUND");
    EXPECT_NEAR(number("play_time_in_sec"), 100, 2);
}

}  // namespace

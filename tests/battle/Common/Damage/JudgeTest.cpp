// Who is dead, and what the damage controller does as the turn goes by.
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "tests/battle/Common/Duel.h"

#include <gtest/gtest.h>

using namespace Battle;

namespace {

TEST(JudgeTest, TheDeadAreTold) {
    Duel duel({{Fighter::Red, 100, 0, 0}},
              {{Fighter::Red, 10, 0, 0}, {Fighter::Red, 10, 0, 0}, {Fighter::Red, 10, 0, 0}});
    // Run once with everybody alive, to show that the judge alone posts nothing.
    duel.enter(StateId::EnemyDeadJudge);
    EXPECT_EQ(duel.count(MessageType::EnemyDead), 0);
    duel.enemy(1)->damaged(10, false);
    duel.enemy(2)->damaged(10, false);
    duel.enter(StateId::EnemyDeadJudge);
    // Two bodies and one message for the group make three.
    EXPECT_EQ(duel.count(MessageType::EnemyDead), 3) << "one for each body, one for all who died now";

    duel.enter(StateId::EnemyAllDeadJudge);
    EXPECT_EQ(duel.count(MessageType::EnemyAllDead), 0);
    // A chosen target must not outlive the enemies: the index goes back to -1 once all are dead.
    BattleNode::getInstance()->setTargetEnemyIndex(2);
    duel.enemy(3)->damaged(10, false);
    duel.enter(StateId::EnemyAllDeadJudge);
    EXPECT_EQ(duel.count(MessageType::EnemyAllDead), 1);
    EXPECT_EQ(duel.root->GetValue<int>("target_enemy_index"), -1);
}

// The teams count from 0 to 2. Losing with team 0 or 1 asks for a rotation and sets the change
// flag; only losing with team 2 is reported as the party's death.
TEST(JudgeTest, InATotalWarTheNextTeamTakesOver) {
    for (int team : {0, 1, 2}) {
        Duel duel({{Fighter::Red, 100, 0, 0}}, {{Fighter::Red, 10, 0, 0}});
        duel.root->SetValue("total_war_id", 1);
        duel.root->SetValue("total_war_current_team_index", team);
        duel.party()->damaged(100);
        // Forgets what the damage itself posted, so the counts below belong to the judge.
        duel.messages.clear();
        duel.enter(StateId::PartyDeadJudge);
        const bool isLast = team == 2;
        EXPECT_EQ(duel.count(MessageType::PartyDead), isLast);
        EXPECT_EQ(duel.count(MessageType::ToTeamRotate), !isLast);
        EXPECT_EQ(duel.root->GetValue<int>("total_war_change_team"), !isLast);
    }
}

// The party begins with 40 of its 100 hit points. The first status change after the start fills
// them up, unless first_turn_update marks the battle as resumed.
TEST(JudgeTest, OnlyANewBattleFillsTheHitPoints) {
    for (bool isResumed : {false, true}) {
        Duel duel({{Fighter::Red, 100, 0, 0}}, {{Fighter::Red, 10, 0, 0}}, 40);
        duel.root->SetValue("first_turn_update", isResumed ? 1 : 0);
        duel.enter(StateId::BattleStart);
        duel.post(new Message(MessageType::PartyStatusChanged));
        EXPECT_EQ(duel.party()->getCurrentHp(), isResumed ? 40 : 100);
    }
}

}  // namespace

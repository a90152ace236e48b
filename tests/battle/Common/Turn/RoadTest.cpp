// The roads of a battle through its states, with everybody else played by a script.
#include "Classes/Battle/Common/Damage/DamageController.h"
#include "Classes/Battle/Common/Damage/FeverMessage.h"
#include "Classes/Battle/Common/Enemy/AreaNode.h"
#include "Classes/Battle/Common/Enemy/FloorNode.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/debug/SampleBattle.h"
#include "libs/framework/Battle/Message.h"

#include <gtest/gtest.h>

#include <deque>
#include <map>

using namespace Battle;

namespace {

// What somebody posts when a state begins, before asking for the next one: {{21, 1002}} is a death at the
// first visit to state 21, a 0 stands for a visit without news.
using Script = std::vector<std::pair<int, int>>;

// Takes the current floor, the damage controller and BattleNode off the states and listens in
// their place, so the script can answer for them. At each beginning, begin writes down the state's
// id, posts the message waiting for this visit and asks for the next state. run hands back the ids
// as one line.
class Road : public IStateDelegate {
public:
    explicit Road(int floors = 2) : models(floors), battle(models.root) {
        BattleNode::getInstance()->getAreaNode()->getCurrentFloor()->removeStateDelegate();
        battle.removeDelegateFromAllStates(battle.getDamageController());
        battle.removeDelegateFromAllStates(BattleNode::getInstance());
        // The ids lie scattered up to 90000, so numbers without a state are skipped.
        for (int id = 0; id <= StateId::InitializeEnd; ++id) {
            if (State* state = battle.GetState(id))
                state->SetDelegator(State::PhaseBegin, this, &Road::begin);
        }
    }

    std::string start() {
        battle.goToNextState();
        return run();
    }
    // From the player's turn, entered anew, to where the battle rests.
    std::string turn(const Script& script) {
        // Each state has its own queue, one entry per visit. What a turn leaves unused stays there
        // for the next turn on the same Road.
        for (auto [state, message] : script) messages[state].push_back(message);
        battle.ChangeState(StateId::PlayerInput);
        return run();
    }

    // The battle is built on models.root, so models has to be declared before it.
    SampleBattle models;
    BattleManager battle;

private:
    std::string run() {
        road.clear();
        // 200 steps of 0.02 make 4 seconds of battle time. A road that needs longer comes back cut
        // short, without an error.
        for (int i = 0; i < 200; ++i) battle.Update(0.02f);
        return road;
    }
    void begin() {
        int id = battle.getCurrentState().getStateId();
        road += (road.empty() ? "" : " ") + std::to_string(id);
        // Gives the unit a tap for the coming turn, or the zero from PuzzleEndNoTapsLeft would
        // still stand in the model.
        if (id == StateId::PartyRotate) models.unit->SetValue("current_tap_count", 1);
        std::deque<int>& posts = messages[id];
        if (posts.empty() && id == StateId::PlayerInput) return;  // waits for the player
        if (!posts.empty()) {
            int message = posts.front();
            posts.pop_front();
            // No puzzle is played here, so the count is set to match the news before it is posted.
            if (message == MessageType::PuzzleEndNoTapsLeft) models.unit->SetValue("current_tap_count", 0);
            if (message == MessageType::FeverEffectEnd) {
                battle.PostMessage(new Message(MessageType::FeverPuzzleEnd));
            }
            if (message != 0) battle.PostMessage(new Message(message));
        }
        battle.goToNextState();
    }

    std::map<int, std::deque<int>> messages;
    std::string road;
};

TEST(RoadTest, ABattleStarts) {
    // With a single floor the first is also the last, and the road takes 4 in place of 2.
    EXPECT_EQ(Road(2).start(), "90000 1 2 5 10008 6 7 8 9");
    EXPECT_EQ(Road(1).start(), "90000 1 4 5 10008 6 7 8 9");
}

TEST(RoadTest, ABattleThatWasSavedAtItsEndEndsAtOnce) {
    Road lost;
    // A side without hp is noticed after state 5, where an ordinary start goes on to 10008.
    lost.models.unit->GetParent()->SetValue("hp", 0LL);
    EXPECT_EQ(lost.start(), "90000 1 2 5 10000 10002 10003 10005");
    Road won;
    won.models.area->children()[0]->children()[0]->children()[0]->SetValue("hp", 0LL);
    EXPECT_EQ(won.start(), "90000 1 2 5 10004 10005");
}

TEST(RoadTest, WhatHappensDecidesTheRoad) {
    struct Case {
        const char* name;
        Script script;
        const char* road;
    };
    // In the first case, 21 at state 9 leads to 14, and 24 there lets the road go from 8 to 15,
    // where the 23 of the second case brings it back to 9. The 0 lets the first visit to 21 pass
    // without news, by way of 22; the second visit posts 19 and goes on to 34. Without the 0, 19
    // would come at once and 22 would be missing, as in the time bomb's case.
    const Case kCases[] = {
        {"one enemy attacks",
         {{9, 21}, {14, 24}, {21, 0}, {21, 19}},
         "9 14 8 15 16 19 30 27 32 20 21 22 21 34 28 33 9000 9002 9003 35 37 36 42 48 8 9"},
        {"a tap is left", {{9, 21}, {14, 23}}, "9 14 8 9"},
        {"a time bomb counts",
         {{9, 50}, {16, 92}, {21, 19}},
         "9 15 16 17 16 19 30 27 32 20 21 34 28 33 9000 9002 9003 35 37 36 42 48 8 9"},
        {"an enemy's skill",
         {{9, 50}, {21, 1000}, {21, 19}},
         "9 15 16 19 30 27 32 20 21 23 24 21 34 28 33 9000 9002 9003 35 37 36 42 48 8 9"},
        {"the floor is cleared, the last one follows",
         {{9, 21}, {14, 24}, {30, 1003}, {21, 19}, {9003, 1004}, {47, 2003}},
         "9 14 8 15 16 19 30 31 27 32 20 21 34 28 33 9000 9002 9003 43 44 47 4 5 37 36 42 48 6 7 8 9"},
        {"the floor is cleared, others follow",
         {{9, 21}, {14, 24}, {30, 1003}, {21, 19}, {9003, 1004}},
         "9 14 8 15 16 19 30 31 27 32 20 21 34 28 33 9000 9002 9003 43 44 47 2 3 5 37 36 42 48 6 7 8 9"},
        {"a skill kills the last enemy of the last floor",
         {{9, 36}, {30, 1003}, {9003, 1004}, {47, 2006}},
         "9 11 12 30 31 9000 9002 9003 34 43 44 47 10004 10005"},
        {"a skill kills nobody", {{9, 36}}, "9 11 12 30 9000 9002 9003 8 9"},
        {"a laser", {{9, 36}, {12, 95}, {50, 96}}, "9 11 12 49 50 30 9000 9002 9003 8 9"},
        {"fever",
         {{9, 34}, {1004, 7003}, {21, 19}},
         "9 1001 1002 1003 1004 1006 30 27 32 20 21 34 28 33 9000 9002 9003 35 37 36 42 48 8 9"},
        {"the party dies", {{9, 50}, {22, 1002}}, "9 15 16 19 30 27 32 20 21 22 10000 10002 10003 10005"},
        {"and goes on",
         {{9, 50}, {22, 1002}, {10000, 2002}},
         "9 15 16 19 30 27 32 20 21 22 10000 10001 9000 9002 9003 37 36 42 48 8 9"},
        {"the turns are used up",
         {{9, 50}, {21, 19}, {37, 20067}},
         "9 15 16 19 30 27 32 20 21 34 28 33 9000 9002 9003 35 37 10006 10007 10005"},
    };
    for (const Case& c : kCases) {
        SCOPED_TRACE(c.name);
        // A new battle for each case, since hp, floor and unused messages would carry over. The
        // opening isn't in the expected road, because run clears it.
        Road road;
        road.start();
        EXPECT_EQ(road.turn(c.script), c.road);
    }
}

TEST(RoadTest, AfterASkillWithoutTapsTheTurnGoesOn) {
    Road road;
    road.start();
    road.models.unit->SetValue("current_tap_count", 0);
    // With a tap left, 9003 is followed by 8 and 9 after such a skill; without one, by 15. The 33
    // characters end inside the id that follows 16.
    EXPECT_EQ(road.turn({{9, 36}, {21, 19}}).substr(0, 33), "9 11 12 30 9000 9002 9003 15 16 1");
}

TEST(RoadTest, TheNextTeamTakesOverInATotalWar) {
    Road road;
    road.start();
    // With both values set, 37 leads through 38 39 40 9004 51 41 to the usual 42, not through 36.
    road.models.root->SetValue("total_war_id", 1);
    road.models.root->SetValue("total_war_change_team", 1);
    EXPECT_EQ(road.turn({{9, 50}, {21, 19}}),
              "9 15 16 19 30 27 32 20 21 34 28 33 9000 9002 9003 35 37 38 39 40 9004 51 41 42 48 8 9");
}

TEST(RoadTest, RankingsAndScoresAreShownAfterTheFloor) {
    Road road;
    road.start();
    road.models.area->SetValue("stage_type", 1);
    EXPECT_NE(road.turn({{9, 36}, {9003, 1004}}).find(" 44 46 47 "), std::string::npos);
    // stage_type is still 1, so quest_type 7 goes before it: 45 stands where 46 was.
    road.models.area->SetValue("quest_type", 7);
    EXPECT_NE(road.turn({{9, 36}, {9003, 1004}}).find(" 44 45 47 "), std::string::npos);
}

}  // namespace

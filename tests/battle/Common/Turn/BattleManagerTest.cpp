#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/debug/SampleBattle.h"
#include "libs/framework/Battle/Message.h"

#include <gtest/gtest.h>

#include <memory>

using namespace Battle;

namespace {

constexpr float kFrame = 1.0f / 60;

// A battle in one state, and a diary of what its states and messages do.
class Diary : public IStateDelegate {
public:
    explicit Diary(int state) : battle(SampleBattle().root) {
        battle.ChangeState(state);
        while (!battle.getCurrentState().isRunning(state)) battle.Update(kFrame);
        for (int id : {StateId::Puzzle, StateId::AbilitySkillDamage}) {
            State* watched = battle.GetState(id);
            watched->SetDelegator(State::PhaseBegin, this, &Diary::begin);
            watched->SetDelegator(State::PhaseEnd, this, &Diary::end);
            watched->SetDelegator(State::PhaseExit, this, &Diary::exit);
        }
        battle.GetState(StateId::Any)->SetDelegatorM(State::PhaseMessage, this, &Diary::hear);
    }
    void post(int type) { battle.PostMessage(new Message(type)); }
    // Frames until the state changes.
    int framesUntilChange() {
        StateSnapshot before = battle.getCurrentState();
        int frames = 0;
        while (frames < 1000 && battle.getCurrentState().isState(before.getStateId())) {
            battle.Update(kFrame);
            ++frames;
        }
        return frames;
    }

    BattleManager battle;
    std::string text;
    bool isEndHeld = false;

private:
    void begin() { text += " begin"; }
    void end() {
        text += " end";
        if (isEndHeld) battle.LockStateTransition();
    }
    void exit() { text += " exit"; }
    void hear(Message* message) {
        if (message->GetType() != MessageType::NextState) text += " " + std::to_string(message->GetType());
    }
};

TEST(BattleManagerTest, AnAnimationHoldsTheStateAndItChangesOnce) {
    Diary diary(StateId::Puzzle);
    diary.battle.LockStateTransition();
    for (int i = 0; i < 100; ++i) {
        diary.battle.goToNextState();
        if (i == 1) diary.post(MessageType::UnitAttack);
        if (i == 2) diary.post(MessageType::UnitBlockCracked);
        diary.battle.Update(kFrame);
    }
    EXPECT_EQ(diary.text, "");
    diary.battle.UnlockStateTransition();
    for (int i = 0; i < 5; ++i) diary.battle.Update(kFrame);
    EXPECT_EQ(diary.text, " end 5 29 exit begin");
}

TEST(BattleManagerTest, TwoRequestsInOneFrameEndOneState) {
    Diary diary(StateId::Puzzle);
    diary.isEndHeld = true;
    for (int i = 0; i < 2; ++i) diary.battle.goToNextState();
    diary.battle.Update(kFrame);
    diary.battle.UnlockStateTransition();
    for (int i = 0; i < 5; ++i) diary.battle.Update(kFrame);
    EXPECT_EQ(diary.text, " end exit begin");
}

TEST(BattleManagerTest, ALaterRequestMayStillChangeTheTarget) {
    Diary diary(StateId::Puzzle);
    diary.battle.goToNextState();
    diary.post(MessageType::PartyDead);
    diary.battle.goToNextState();
    diary.framesUntilChange();
    EXPECT_TRUE(diary.battle.getCurrentState().isBeginning(StateId::PartyDead));
    EXPECT_EQ(diary.text, " end 1002 exit");
}

TEST(BattleManagerTest, StatusChangesAreHandledOnceBetweenRequests) {
    Diary diary(StateId::PlayerInput);
    for (int i = 0; i < 3; ++i) diary.post(MessageType::PartyStatusChanged);
    diary.battle.goToNextState();
    for (int i = 0; i < 2; ++i) diary.post(MessageType::PartyStatusChanged);
    diary.battle.Update(kFrame);
    EXPECT_EQ(diary.text, " 51 51 101 101");
}

TEST(BattleManagerTest, ATimedAdvanceWaitsForTheLaterOfItsTimeAndTheThirdUpdate) {
    for (auto [seconds, frames] : {std::pair(0.01f, 3), std::pair(0.5f, 30)}) {
        Diary diary(StateId::Puzzle);
        diary.battle.goToNextStateAfter(seconds);
        EXPECT_TRUE(diary.battle.isNextStateTimerRunning());
        EXPECT_NEAR(diary.framesUntilChange(), frames + 1, 1) << seconds;  // the switch takes a frame more
    }
}

TEST(BattleManagerTest, TheOldBattleMayEndAfterTheNextHasBegun) {
    auto first = std::make_unique<BattleManager>(SampleBattle().root);
    auto second = std::make_unique<BattleManager>(SampleBattle().root);
    first.reset();
    EXPECT_EQ(BattleManager::getInstance(), second.get());
    BattleManager::destroyInstance();
    second.release();
    EXPECT_EQ(BattleManager::getInstance(), nullptr);
}

// What is posted in a state decides where the next request leads; the state's own id: nowhere.
TEST(BattleManagerTest, MessagesDecideTheNextState) {
    using std::vector;
    const struct {
        int state;
        vector<int> messages;
        int next;
    } cases[] = {
        {9, {}, 9},
        {9, {21}, 14},
        {9, {20061}, 9000},
        {9, {20063}, 9004},  // two states have this code: the later one counts
        {1, {20061}, 2},     // it doesn't listen
        {8, {9521}, 30},
        {8, {71, 9521}, 29},
        {8, {9521, 71}, 29},
        {1004, {7003}, 1004},
        {1004, {7003, 7004}, 1006},
        {1004, {7004, 7003}, 1006},
        {14, {1002, 24}, 8},
    };
    for (const auto& [state, messages, next] : cases) {
        SCOPED_TRACE(std::to_string(state) + " with " + testing::PrintToString(messages));
        Diary diary(state);
        for (int type : messages) diary.post(type);
        diary.battle.goToNextState();
        for (int i = 0; i < 4 && diary.battle.getCurrentState().isState(state); ++i) {
            diary.battle.Update(kFrame);
        }
        EXPECT_EQ(diary.battle.getCurrentState().getStateId(), next);
    }
}

TEST(BattleManagerTest, TheBoardHoldsTheSkillUntilItsActionsEnd) {
    Diary diary(StateId::Skill);
    diary.post(MessageType::BoardSkillActionStart);
    diary.battle.Update(kFrame);
    diary.battle.goToNextState();
    for (int i = 0; i < 10; ++i) diary.battle.Update(kFrame);
    EXPECT_TRUE(diary.battle.getCurrentState().isRunning(StateId::Skill));
    diary.post(MessageType::BoardSkillActionEnd);
    EXPECT_LT(diary.framesUntilChange(), 5);
    EXPECT_TRUE(diary.battle.getCurrentState().isState(StateId::EnemyCounter));
}

}  // namespace

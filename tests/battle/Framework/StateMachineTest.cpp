/*
 * Drives a machine with two diary states and checks the order in which states, messages and
 * listeners get their turn. A change of state is itself a message in the queue, seen as "M2 C2",
 * and it is spread over two updates: the old state ends in one, and the exit and the new beginning
 * follow in the next. A lock holds such changes back, along with whatever was posted behind them.
 * Listeners may come, go or die during a call.
 */
#include "tests/battle/Framework/BattleMachine.h"

using namespace battletest;

namespace {

class StateMachineTest : public testing::Test {
protected:
    StateMachineTest() {
        registerFighter();
        machine = std::make_unique<Machine>(std::map<int, State*>{{1, new DiaryState}, {2, new DiaryState}},
                                            new FighterModel("R"));
        machine->currentState = machine->GetState(1);
        takeDiary();
    }
    std::string update() {
        std::string entries = machine->update();
        // The root's own lines aren't the point here.
        std::string kept;
        // Copies the entries one by one and skips those that start with R, so "M70 R70 C70 U"
        // becomes "M70 C70 U". Behind the last entry there is no space, and the min keeps the end
        // inside the text.
        for (std::size_t at = 0; at < entries.size();) {
            std::size_t end = std::min(entries.find(' ', at), entries.size());
            if (entries[at] != 'R') kept += (kept.empty() ? "" : " ") + entries.substr(at, end - at);
            at = end + 1;
        }
        return kept;
    }

    std::unique_ptr<Machine> machine;
};

struct Listener : IStateDelegate {
    explicit Listener(std::string name) : name(std::move(name)) {}
    void onBegin() { note(name); }
    void onUpdate(float) {
        note(name);
        if (then) then();
    }
    std::string name;
    std::function<void()> then;
};

}  // namespace

TEST_F(StateMachineTest, TurnsComeInOrderAndAnimationsHoldThem) {
    machine->LockStateTransition();
    machine->post(70);
    machine->ChangeState(2);
    machine->post(71);
    // Message 70 was posted before the change and goes through. The change stops at the lock, and
    // 71 waits behind it, so the order is kept.
    EXPECT_EQ(update(), "M70 C70 U");
    machine->UnlockStateTransition();
    // After the end no "U" follows: a state that has ended isn't updated any more.
    EXPECT_EQ(update(), "E M2 C2 M71 C71");
    machine->post(72);
    // The frame of the change handles no messages, so 72 waits one update longer.
    EXPECT_EQ(update(), "X B");
    EXPECT_EQ(update(), "M72 C72 U");

    machine->ChangeState(2);  // a state may follow itself
    EXPECT_EQ(update(), "E M2 C2");
    // The lock also works between the end of one state and the beginning of the next.
    machine->LockStateTransition();
    machine->post(73);
    EXPECT_EQ(update(), "");
    machine->UnlockStateTransition();
    machine->UnlockStateTransition();  // once too often: no harm
    EXPECT_EQ(update(), "X B");
    machine->ChangeState(99);
    // There is no state 99: its message passes through the queue, but nothing ends and the current
    // state carries on.
    EXPECT_EQ(update(), "M73 C73 M2 C2 U");
}

TEST_F(StateMachineTest, RepeatedMessagesCollapse) {
    machine->collapsedMessageTypes = {51};
    machine->collapseResetMessageTypes = {3};
    for (int type : {51, 51, 60, 60, 51, 3, 51, 51}) machine->post(type);
    // The second and third 51 are dropped, even with the 60s in between. The 3 lifts the block, so
    // the next 51 passes and the last is dropped again. Type 60 isn't listed and comes twice.
    EXPECT_EQ(update(), "M51 C51 M60 C60 M60 C60 M3 C3 M51 C51 U");
    // The memory of a collapsed type doesn't reach into the next update.
    machine->post(51);
    EXPECT_EQ(update(), "M51 C51 U");
}

TEST_F(StateMachineTest, ListenersComeAndGoWhileTheyAreCalled) {
    State& state = *machine->GetState(1);
    Listener a("a"), c("c"), d("d");
    auto b = std::make_unique<Listener>("b");
    for (Listener* one : {&a, b.get(), &c}) state.SetDelegatorF(State::PhaseUpdate, one, &Listener::onUpdate);
    // Registers b a second time, so its destruction has to clear away all that was kept for it.
    state.SetDelegatorF(State::PhaseUpdate, b.get(), &Listener::onUpdate);
    state.SetDelegatorF(State::PhaseBegin, &a, &Listener::onUpdate);  // there is no time to take: refused
    a.then = [&] {
        // The callback runs in each update, but b may be destroyed and d added only the first
        // time.
        if (!b) return;
        b.reset();
        state.SetDelegatorF(State::PhaseUpdate, &d, &Listener::onUpdate);
    };
    // Listener b dies before its turn and is left out. The newcomer d has to wait for the next
    // update.
    EXPECT_EQ(update(), "U a c");
    EXPECT_EQ(update(), "U a c d");
    state.removeDelegate(&a);
    EXPECT_EQ(update(), "U c d");
}

TEST_F(StateMachineTest, WhoeverTakesNothingMayListenToEachPhase) {
    Listener a("a");
    State& state = *machine->GetState(1);
    state.SetDelegator(State::PhaseMessage, &a, &Listener::onBegin);
    state.SetDelegator(State::PhaseUpdate, &a, &Listener::onBegin);
    machine->post(70);
    EXPECT_EQ(update(), "M70 a C70 U a");
}

TEST_F(StateMachineTest, AListenerMayOutliveTheBattle) {
    Listener listener("a");
    // The local listener is destroyed after the machine, so its destructor must not reach for the
    // state it was registered with.
    machine->GetState(2)->SetDelegator(State::PhaseBegin, &listener, &Listener::onBegin);
    machine.reset();
}

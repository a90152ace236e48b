#pragma once

#include "Classes/Battle/Common/Turn/Timer.h"
#include "Classes/Battle/Puzzle/Burst/SequentialBurstController.h"

// The steps of a sequence: Crack, BurstWait, Burst, AllBurstEnd, Wait.
class SequentialBurstController::PuzzleState : public SimpleState::StateBase<SequentialBurstController*> {
public:
    using StateBase::StateBase;
};

class SequentialBurstController::StateFactory
    : public SimpleState::IStateFactory<SequentialBurstController*> {
public:
    std::unique_ptr<SimpleState::StateBase<SequentialBurstController*>> create(
        SequentialBurstController* owner, int stateId) override;
};

class SequentialBurstController::WaitState : public PuzzleState {
public:
    explicit WaitState(SequentialBurstController* owner) : PuzzleState(owner, Wait, true) {}
    void begin() override;
};

// Until the wave has been everywhere.
class SequentialBurstController::CrackState : public PuzzleState {
public:
    explicit CrackState(SequentialBurstController* owner, int stateId = Crack)
        : PuzzleState(owner, stateId, true) {}
    void begin() override;
    void update(float seconds) override;

private:
    bool isCracked = false;
};

// The laser has cracked its targets already.
class SequentialBurstController::RangeCrackState : public CrackState {
public:
    explicit RangeCrackState(SequentialBurstController* owner) : CrackState(owner, RangeCrack) {}
    void begin() override {}
};

// A breath before the burst, deeper for long chains.
class SequentialBurstController::BurstWaitState : public PuzzleState, public Battle::TimerListener {
public:
    explicit BurstWaitState(SequentialBurstController* owner)
        : PuzzleState(owner, BurstWait, true), timer(0, this) {}
    void begin() override;
    void update(float seconds) override;
    void OnTimer(int id) override {}

private:
    Battle::Timer timer;
};

// One group after the other, each link by link.
class SequentialBurstController::BurstState : public PuzzleState, public Battle::TimerListener {
public:
    explicit BurstState(SequentialBurstController* owner)
        : PuzzleState(owner, Burst, true), interval(Interval, this), endWait(EndWait, this) {}
    void begin() override;
    void update(float seconds) override;
    void OnTimer(int id) override;

private:
    enum Timer { Interval = 0, EndWait = 1 };
    enum class Phase { Bursting, Ending, Over };

    bool startBurst();
    bool burst();
    void burstInLayer(Block* block);
    void finish();

    Blocks currentGroup;
    std::size_t groupIndex = 0;  // groups started so far
    int layer = -1;              // the chain depth that bursts next
    bool bombBurst = false;      // its explosion is shown a little longer ...
    bool harmBurst = false;      // ... unless one of these covers it
    bool nextIsCrackBomb = false;
    Phase phase = Phase::Bursting;
    Battle::Timer interval, endWait;
};

class SequentialBurstController::AllBurstEndState : public PuzzleState {
public:
    explicit AllBurstEndState(SequentialBurstController* owner) : PuzzleState(owner, AllBurstEnd, false) {}
    void begin() override;
};

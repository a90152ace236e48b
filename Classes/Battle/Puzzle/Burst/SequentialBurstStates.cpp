/*
 * Leads a burst through cracking, a pause, the layers of each group and the report. The states
 * share the owner's lists: burstGroups holds what has cracked, BurstState works through it by
 * chainDepth, and AllBurstEndState reports the result. A state asks for its successor with
 * setNextState(), and the rest of its current update still runs before the switch.
 */
#include "Classes/Battle/Puzzle/Burst/SequentialBurstStates.h"

#include "Classes/Battle/Puzzle/Block/Block.h"
#include "Classes/Battle/Puzzle/Block/BlockConditions.h"
#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"
#include "Classes/Battle/Puzzle/Burst/SonicEffect.h"

namespace {

constexpr float kLayerSeconds = 1.0f / 30;
constexpr float kCrackBombSeconds = 0.1f;  // around a crack bomb
constexpr float kBombEndSeconds = 0.4f;

}  // namespace

std::unique_ptr<SimpleState::StateBase<SequentialBurstController*>>
SequentialBurstController::StateFactory::create(SequentialBurstController* owner, int stateId) {
    switch (stateId) {
        case Wait:
            return std::make_unique<WaitState>(owner);
        case Crack:
            return std::make_unique<CrackState>(owner);
        case BurstWait:
            return std::make_unique<BurstWaitState>(owner);
        case Burst:
            return std::make_unique<BurstState>(owner);
        case AllBurstEnd:
            return std::make_unique<AllBurstEndState>(owner);
        case RangeCrack:
            return std::make_unique<RangeCrackState>(owner);
        default:
            return nullptr;
    }
}

void SequentialBurstController::WaitState::begin() {
    owner->firstBlock = nullptr;
    owner->sonicEffect = nullptr;
}

void SequentialBurstController::CrackState::begin() {
    owner->frozenBlocks.clear();
    owner->durableBlocks.clear();
    if (owner->firstBlock) owner->crackableBlock(owner->firstBlock);
}

void SequentialBurstController::CrackState::update(float seconds) {
    if (owner->burstGroups.empty()) {
        // Nothing bursts, yet the battle waits for a report.
        owner->setNextState(AllBurstEnd);
        return;
    }
    // Tested before it is refreshed, which gives one update of delay: if update 5 finds all
    // cracked, update 6 asks for the wait and update 7 enters it.
    if (isCracked) owner->setNextState(BurstWait);
    isCracked = owner->isAllCracked();
}

void SequentialBurstController::BurstWaitState::begin() {
    // A chain count of 10 gives 0.3 + 0.25 = 0.55 seconds, a count of 0 the bare 0.3.
    timer.Start(static_cast<float>(0.3 + 0.025 * owner->chainCount));
}

void SequentialBurstController::BurstWaitState::update(float seconds) {
    if (!timer.IsCounting()) owner->setNextState(Burst);
    timer.Update(seconds);
}

void SequentialBurstController::BurstState::begin() {
    owner->clearLineEffect();
    // Emptied here so that finish() finds only what was added during the burst.
    owner->frozenBlocks.clear();
    owner->durableBlocks.clear();
    if (!startBurst()) phase = Phase::Ending;
}

bool SequentialBurstController::BurstState::startBurst() {
    if (groupIndex >= owner->burstGroups.size()) return false;
    // A copy, since burst() shrinks it layer by layer. The lookup by index also finds groups
    // appended after the burst began.
    currentGroup = *std::next(owner->burstGroups.begin(), static_cast<std::ptrdiff_t>(groupIndex++));
    layer = 0;
    interval.Start(kLayerSeconds);
    return true;
}

void SequentialBurstController::BurstState::update(float seconds) {
    switch (phase) {
        case Phase::Bursting:
            // The order of the tests matters: with the interval over, burst() takes a layer, and
            // only an exhausted group lets startBurst() fetch the next.
            if (!interval.IsCounting() && !burst() && !startBurst()) phase = Phase::Ending;
            break;
        case Phase::Ending:
            if (owner->isAllBurstEnd()) phase = Phase::Over;
            break;
        case Phase::Over:
            // endWait is idle at first, so finish() runs at once; if it starts the wait, OnTimer()
            // leads on.
            if (!endWait.IsCounting()) finish();
            break;
    }
    interval.Update(seconds);
    endWait.Update(seconds);
}

bool SequentialBurstController::BurstState::burst() {
    if (currentGroup.empty()) return false;
    const bool breaksIce = BlockConditions::Burst::isBurstBreakableFreezePanel();
    nextIsCrackBomb = false;
    Blocks burstingNow, later;
    for (const RefPtr<Block>& block : currentGroup) {
        if (!block->isOnBoard()) continue;
        if (breaksIce && !block->isDurableStatus()) block->data.setFrozenCount(0);
        // Depths 0, 1, 1, 3 burst as one, two, none and one panel; the empty layer still takes its
        // interval. Durable panels whose layer has come go into neither list and drop out of the
        // group unburst.
        if (block->chainDepth > layer) {
            later.push_back(block);
            // An unfrozen crack bomb in the next layer lengthens the pause before it;
            // burstInLayer() does the same for the pause after.
            if (block->chainDepth == layer + 1 && block->getBlockType() == BlockType::CrackBomb &&
                !block->isFrozenStatus()) {
                nextIsCrackBomb = true;
            }
        } else if (!block->isDurableStatus()) {
            burstingNow.push_back(block);
        }
    }
    currentGroup = std::move(later);
    for (const RefPtr<Block>& block : burstingNow) burstInLayer(block);
    ++layer;
    interval.Start(nextIsCrackBomb ? kCrackBombSeconds : kLayerSeconds);
    return true;
}

void SequentialBurstController::BurstState::burstInLayer(Block* block) {
    switch (block->getBlockType()) {
        case BlockType::Bomb:
        case BlockType::Resonance:
            bombBurst = true;
            break;
        case BlockType::Damage:
        case BlockType::Paint:
        case BlockType::Poison:
            harmBurst = true;
            break;
        default:
            break;
    }
    if (block->getBlockType() == BlockType::CrackBomb && !block->isFrozenStatus()) {
        owner->burstCrackBomb(block);
        nextIsCrackBomb = true;
    } else {
        owner->burstBlock(block);
    }
}

void SequentialBurstController::BurstState::finish() {
    const bool isPending = !owner->frozenBlocks.empty() || !owner->durableBlocks.empty();
    owner->frozenBlocks.clear();
    owner->durableBlocks.clear();
    // Must happen before the report, since reportBursts() empties the list.
    owner->ownerLayer->setBrokenBlockKinds(owner->brokenFrozenBlocks);
    // A Bomb with a Poison panel gets no extra wait, a Bomb alone 0.4 seconds; pending panels
    // force the wait in either case.
    if ((bombBurst && !harmBurst) || isPending) {
        endWait.Start(kBombEndSeconds);
    } else {
        owner->setNextState(AllBurstEnd);
    }
}

void SequentialBurstController::BurstState::OnTimer(int id) {
    // The end of Interval needs nothing here, because update() polls it.
    if (id == EndWait) owner->setNextState(AllBurstEnd);
}

void SequentialBurstController::AllBurstEndState::begin() {
    owner->reportBursts();
    owner->setNextState(Wait);
}

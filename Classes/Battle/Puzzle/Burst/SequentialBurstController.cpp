/*
 * Runs a burst from its start to the report. Both start methods empty what the last run left and
 * pick the state; after that update() drives the state machine, and the states call the helpers
 * here. Cracked panels wait in burstGroups, burstBlock() records them in burstInfos and
 * burstBlocks, and reportBursts() passes the records on and empties the lists.
 */
#include "Classes/Battle/Puzzle/Burst/SequentialBurstController.h"

#include "Classes/Battle/Puzzle/Block/Block.h"
#include "Classes/Battle/Puzzle/Block/BlockConditions.h"
#include "Classes/Battle/Puzzle/Board/ChargePanel.h"
#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"
#include "Classes/Battle/Puzzle/Burst/BlockLine.h"
#include "Classes/Battle/Puzzle/Burst/BlockNumber.h"
#include "Classes/Battle/Puzzle/Burst/BurstRules.h"
#include "Classes/Battle/Puzzle/Burst/SequentialBurstStates.h"
#include "Classes/Battle/Puzzle/Burst/SonicEffect.h"

#include <algorithm>
#include <utility>

using BlockState = Block::BlockState;

namespace {

bool isCracked(const Block* block) {
    const BlockState state = block->getCurrentState();
    return state == BlockState::Cracked || state == BlockState::Bursting || state == BlockState::BurstEnd;
}

}  // namespace

SequentialBurstController::SequentialBurstController(PuzzleLayer* board)
    : BurstControllerBase(board), stateManager(this, std::make_unique<StateFactory>()) {
    setNextState(Wait);
}

SequentialBurstController::~SequentialBurstController() {
    if (sonicEffect) sonicEffect->cancel();
}

void SequentialBurstController::update(float seconds) {
    // The switch comes first: a state asked for during one update begins in the next, after the
    // old one has finished its own update.
    stateManager.changeToNextState();
    stateManager.update(seconds);
}

void SequentialBurstController::OnBurstLicenseUnlock() {
    setBurstLicense(true);
    setBurstWait(false);
}

bool SequentialBurstController::isBurstFinished() {
    const auto* state = stateManager.getCurrentState();
    return state && state->stateId == Wait && !previewBlock;
}

void SequentialBurstController::initBurstParameters() {
    // brokenFrozenBlocks and unbreakableBlocks are left out, since reportBursts() empties them at
    // the end of a run.
    firstBlock = nullptr;
    markedBlocks.clear();
    burstGroups.clear();
    crackBombInfos.clear();
    frozenBlocks.clear();
    durableBlocks.clear();
    burstInfos.clear();
    burstBlocks.clear();
    reachedResonanceBlocks.clear();
    crackCount = burstCount = chainCount = 0;
}

void SequentialBurstController::startFirstCrack(Block* block) {
    initBurstParameters();
    clearLineEffect();
    // Must follow initBurstParameters(), which clears it, and precede the state change, as
    // CrackState::begin() starts from it.
    firstBlock = block;
    changeState(Crack);
}

void SequentialBurstController::startFirstRangeCrack(const std::list<Block*>& blocks) {
    initBurstParameters();
    changeState(RangeCrack);
    const bool breaksIce = BlockConditions::Touch::isTouchBreakableFreezePanel();
    Blocks group;
    for (Block* block : blocks) {
        // A panel cracked earlier in this loop is no longer Idle, so a second entry for it is
        // skipped.
        if (!block->isOnBoard() || block->getCurrentState() != BlockState::Idle) continue;
        showColorGain(block);
        if (block->isDurableStatus()) {
            block->crack();
            continue;
        }
        // Noted before the thaw below, which would wipe out the frozen status it depends on.
        if (block->isFrozenStatus() && block->data.laserBreak) noteBrokenFrozenBlock(block);
        if (breaksIce) block->data.setFrozenCount(0);
        // All depths are 0, so BurstState takes the whole group in one layer.
        block->chainDepth = 0;
        block->crackedBy = block->data.laserBreak ? BlockType::Laser : BlockType::Normal;
        markedBlocks.push_back(block);
        block->crack();
        // It stays in markedBlocks, though not in the group, so that resetMarks() frees it again.
        if (block->getCurrentState() == BlockState::Idle) continue;  // it has withstood
        if (!BlockNumber::isChainOption()) showNewNumber(block, false, -1);
        if (block->getBlockType() == BlockType::CrackBomb) crackBombInfos.push_back({block, {}});
        group.push_back(block);
    }
    // Pushed even when empty: CrackState::update() then passes through the wait and the burst
    // instead of going straight to the report.
    burstGroups.push_back(std::move(group));
}

bool SequentialBurstController::isAllCracked() const {
    if (!frozenBlocks.empty() || !durableBlocks.empty()) return false;
    for (const Blocks& group : burstGroups) {
        for (const RefPtr<Block>& block : group) {
            if (block->isOnBoard() && !isCracked(block)) return false;
        }
    }
    return true;
}

bool SequentialBurstController::isAllBurstEnd() const {
    return std::all_of(burstBlocks.begin(), burstBlocks.end(),
                       [](const RefPtr<Block>& block) { return hasBurst(block); });
}

void SequentialBurstController::noteBurstPosition(const Block* block) {
    const BlockType type = block->data.getType();
    const BlockAttribute colour = block->data.getAttribute();
    // Each call overwrites the last, so the final panel of either kind sets the position. A
    // colourless panel other than a Jammer or Worm changes neither.
    if (colour == BlockAttribute::Heal) {
        healBlockBurstPos = block->getPosition();
    } else if (colour != BlockAttribute::None || type == BlockType::Jammer || type == BlockType::Worm) {
        blockBurstPos = block->getPosition();
    }
}

bool SequentialBurstController::burstBlock(Block* block) {
    const BlockType crackerType = block->crackedBy;
    if (block->getBlockType() == BlockType::Resonance) {
        burstInfos.emplace_back().init(block);
        burstBlocks.push_back(block);
        noteBurstPosition(block);
        block->burst();
        notifyBlockBurst(block);
        return true;
    }

    if (block->getCurrentState() == BlockState::Cracked) block->burst();
    // A refused panel stays out of burstBlocks, so isAllBurstEnd() does not wait for it.
    if (!recordBurst(block, crackerType, burstInfos, burstCount)) return false;
    burstBlocks.push_back(block);
    if (block->getCurrentState() != BlockState::Waiting) noteBurstPosition(block);
    notifyBlockBurst(block);
    return true;
}

// Whatever stays on the board can join a chain again.
void SequentialBurstController::resetMarks() {
    for (const RefPtr<Block>& block : markedBlocks) {
        if (block->getCurrentState() == BlockState::Idle) block->resetChain();
    }
    markedBlocks.clear();
    unbreakableBlocks.clear();
}

void SequentialBurstController::reportBursts() {
    resetMarks();
    ownerLayer->playFeverBackgroundWhiteout(false);
    // std::exchange empties burstInfos before the listeners run, while burstCount keeps its value
    // for getBurstCount() until the next start.
    notifyAllBlockBurstEnd(std::exchange(burstInfos, {}), burstCount);
    for (const RefPtr<Block>& block : burstBlocks) {
        const bool stays = dynamic_cast<ChargePanel*>(block.get()) != nullptr;
        if (!stays && block->getCurrentState() == BlockState::BurstEnd) block->coercionDestroy();
    }
    countTapHack(burstBlocks);
    burstBlocks.clear();
    burstGroups.clear();
    crackBombInfos.clear();
    brokenFrozenBlocks.clear();
    closeNumbers();
}

void SequentialBurstController::OnEventCallback(Node* layer, const std::string& name) {
    ownerLayer->playFeverBackgroundWhiteout(true);
}

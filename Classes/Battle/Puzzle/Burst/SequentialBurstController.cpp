#include "Classes/Battle/Puzzle/Burst/SequentialBurstController.h"

#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/Puzzle/Block/Block.h"
#include "Classes/Battle/Puzzle/Block/BlockConditions.h"
#include "Classes/Battle/Puzzle/Block/PanelHarm.h"
#include "Classes/Battle/Puzzle/Board/ChargePanel.h"
#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"
#include "Classes/Battle/Puzzle/Burst/BlockLine.h"
#include "Classes/Battle/Puzzle/Burst/BlockNumber.h"
#include "Classes/Battle/Puzzle/Burst/SequentialBurstStates.h"
#include "Classes/Battle/Puzzle/Burst/SonicEffect.h"

#include <algorithm>
#include <utility>

using BlockState = Block::BlockState;

namespace {

constexpr std::uint16_t kCountsAsPlain = 0x20;  // cleared for panels that count for more, or less
constexpr int kArmedLocalZ = 700;

bool isCracked(const Block* block) {
    const BlockState state = block->getCurrentState();
    return state == BlockState::Cracked || state == BlockState::Bursting || state == BlockState::BurstEnd;
}

bool hasBurst(Block* block) {
    const BlockState state = block->getCurrentState();
    if (state == BlockState::BurstEnd || state == BlockState::Destroyed) return true;
    // Crash panels may stay for another tap, armed ones until the board fires them.
    return state == (block->getBlockType() == BlockType::Bomb ? BlockState::Idle : BlockState::Waiting);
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
    firstBlock = block;
    changeState(Crack);
}

void SequentialBurstController::startFirstRangeCrack(const std::list<Block*>& blocks) {
    initBurstParameters();
    changeState(RangeCrack);
    const bool breaksIce = BlockConditions::Touch::isTouchBreakableFreezePanel();
    Blocks group;
    for (Block* block : blocks) {
        if (!block->isOnBoard() || block->getCurrentState() != BlockState::Idle) continue;
        showColorGain(block);
        if (block->isDurableStatus()) {
            block->crack();
            continue;
        }
        if (block->isFrozenStatus() && block->data.laserBreak) noteBrokenFrozenBlock(block);
        if (breaksIce) block->data.setFrozenCount(0);
        block->chainDepth = 0;
        block->crackedBy = block->data.laserBreak ? BlockType::Laser : BlockType::Normal;
        markedBlocks.push_back(block);
        block->crack();
        if (block->getCurrentState() == BlockState::Idle) continue;  // it has withstood
        if (!BlockNumber::isChainOption()) showNewNumber(block, false, -1);
        if (block->getBlockType() == BlockType::CrackBomb) crackBombInfos.push_back({block, {}});
        group.push_back(block);
    }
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
                       [](const RefPtr<Block>& block) { return !block->isOnBoard() || hasBurst(block); });
}

void SequentialBurstController::noteBurstPosition(const Block* block) {
    const BlockType type = block->data.getType();
    const BlockAttribute colour = block->data.getAttribute();
    if (colour == BlockAttribute::Heal) {
        healBlockBurstPos = block->getPosition();
    } else if (colour != BlockAttribute::None || type == BlockType::Jammer || type == BlockType::Worm) {
        blockBurstPos = block->getPosition();
    }
}

void SequentialBurstController::addRecord(Block* block, BlockType crackerType) {
    BurstBlockInfo& record = burstInfos.emplace_back();
    record.init(block);
    record.crackerType = crackerType;
    burstBlocks.push_back(block);
}

bool SequentialBurstController::burstBlock(Block* block) {
    const BlockType crackerType = block->crackedBy;
    const BlockType type = block->getBlockType();
    if (type == BlockType::Resonance) {
        addRecord(block, crackerType);
        noteBurstPosition(block);
        block->burst();
        notifyBlockBurst(block);
        return true;
    }

    if (block->getCurrentState() == BlockState::Cracked) block->burst();
    const BlockState state = block->getCurrentState();
    if (state == BlockState::Waiting) {  // a big crash panel: it goes off after this burst
        addRecord(block, crackerType);
        burstInfos.back().blockType = BlockType::Bomb;
        notifyBlockBurst(block);
        return true;
    }
    if (state != BlockState::Bursting && state != BlockState::BurstEnd) return false;

    addRecord(block, crackerType);
    if (type == BlockType::ColorBreak || type == BlockType::Paint) {
        if (type == BlockType::Paint) ++burstCount;
        block->data.setType(type == BlockType::Paint ? BlockType::RemainPaint : BlockType::RemainColorBreak);
        block->updateAppearance();
        block->setLocalZOrder(kArmedLocalZ);
    } else {
        ++burstCount;
        if (block->data.enhanced && (type == BlockType::Normal || type == BlockType::CrackBomb)) {
            burstInfos.back().burstStatus &= static_cast<std::uint16_t>(~kCountsAsPlain);
        }
        noteBurstPosition(block);
    }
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
    notifyAllBlockBurstEnd(std::exchange(burstInfos, {}), burstCount);
    for (const RefPtr<Block>& block : burstBlocks) {
        const bool stays = dynamic_cast<ChargePanel*>(block.get()) != nullptr;
        if (!stays && block->getCurrentState() == BlockState::BurstEnd) block->coercionDestroy();
    }
    countTapHack();
    burstBlocks.clear();
    burstGroups.clear();
    brokenFrozenBlocks.clear();
    closeNumbers();
}

void SequentialBurstController::countTapHack() {
    int taps = 0;
    for (const RefPtr<Block>& block : burstBlocks) {
        if (block->getBlockType() != BlockType::Hacking || !harmsParty(block)) continue;
        taps = std::max(taps, static_cast<int>(block->data.getBlockValue()));
    }
    auto* unit = Battle::PartyNode::currentUnit();
    if (taps > 0 && unit) unit->tapHackCount = taps;
}

void SequentialBurstController::OnEventCallback(Node* layer, const std::string& name) {
    ownerLayer->playFeverBackgroundWhiteout(true);
}

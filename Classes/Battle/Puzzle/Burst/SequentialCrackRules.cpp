// What a tap and the blasts in its burst do to each kind of panel.
#include "Classes/Battle/Common/Damage/Arithmetic.h"
#include "Classes/Battle/Common/Node/PuzzleNode.h"
#include "Classes/Battle/Common/Status/Board/CrashConditionStatusNode.h"
#include "Classes/Battle/Common/Status/Board/CrashPanelCountStatusNode.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/Puzzle/Block/Block.h"
#include "Classes/Battle/Puzzle/Block/BlockConditions.h"
#include "Classes/Battle/Puzzle/Block/BlockUtility.h"
#include "Classes/Battle/Puzzle/Board/PuzzleCondition.h"
#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"
#include "Classes/Battle/Puzzle/Burst/BlockNumber.h"
#include "Classes/Battle/Puzzle/Burst/BurstRules.h"
#include "Classes/Battle/Puzzle/Burst/ChainProbe.h"
#include "Classes/Battle/Puzzle/Burst/NormalChainProbe.h"
#include "Classes/Battle/Puzzle/Burst/RadiusDecision.h"
#include "Classes/Battle/Puzzle/Burst/SequentialBurstController.h"
#include "Classes/Battle/Puzzle/Burst/ShieldedBlast.h"
#include "Classes/Battle/Puzzle/Burst/SonicEffect.h"

#include <algorithm>

using Battle::PuzzleNode;
using BlockState = Block::BlockState;

namespace {

constexpr int kLargestBlockValue = 127;

template <class List>
bool takeOut(List& blocks, const Block* block) {
    const auto found = std::find(blocks.begin(), blocks.end(), block);
    if (found == blocks.end()) return false;
    blocks.erase(found);
    return true;
}

// The value of the crash panel that a chain of so many panels leaves; 5 and less: it leaves none.
int crashPanelValue(int count) {
    const auto* unit = Battle::PartyNode::currentUnit();
    const auto* board = PuzzleNode::getInstance();
    const int bombCount = board->getBlockBombCount(), crashCount = board->getBlockCrashCount();
    const int offset = 12 - bombCount;

    const auto conditions = Battle::activeStatuses<Battle::CrashConditionStatusNode>(unit);
    if (!conditions.empty()) {
        long long value = count + offset;
        for (auto* status : conditions) value -= status->getChangedValue();
        return Battle::Arithmetic::saturate(value);
    }
    const auto counts = Battle::activeStatuses<Battle::CrashPanelCountStatusNode>(unit);
    if (counts.empty()) return count + offset;
    long long bigFrom = bombCount, smallFrom = crashCount;
    for (auto* status : counts) {
        bigFrom += status->getSpecialCount() - 12LL - offset;
        smallFrom += status->getCreateCount() - 6LL - offset;
    }
    if (count >= bigFrom) return std::max(count, 12);
    return count >= smallFrom ? std::clamp(count, 6, 11) : count;
}

}  // namespace

void SequentialBurstController::crackableBlock(Block* block) {
    if (!BlockConditions::Touch::isTouchableType(block->getBlockType())) return;
    crackableNormalBlock(block);
    block->onCheckCrackable();
}

void SequentialBurstController::crackableNormalBlock(Block* block) {
    if (!block->isOnBoard() || block->getCurrentState() != BlockState::Idle) return;
    NormalChainProbe probe;
    std::list<Block*> chain = probe.probeTap(block, false);
    const std::list<Block*> whole = chain;
    markedBlocks.assign(whole.begin(), whole.end());

    crackCount = countBreakingBlocks(chain);
    for (Block* candidate : probe.getChangeBlockList()) {
        if (!isChangedBlock(crackCount, candidate)) continue;
        notifyChangeBlock(candidate);
        ownerLayer->startFeverBackgroundLoop();
    }
    const bool breaksIce = BlockConditions::Touch::isTouchBreakableFreezePanel();
    for (Block* linked : chain) {
        linked->crackedBy = BlockType::Normal;
        if (breaksIce && linked->isFrozenStatus() && !linked->isDurableStatus() && linked->isBreakable()) {
            noteBrokenFrozenBlock(linked);
        }
    }
    removeWithstandingBlocks(block, chain);
    ownerLayer->setChainBlocks({unbreakableBlocks.begin(), unbreakableBlocks.end()});
    for (Block* breaking : chain) {
        showColorGain(breaking);
        if (breaking->getBlockType() == BlockType::CrackBomb) crackBombInfos.push_back({breaking, {}});
    }
    burstGroups.emplace_back(chain.begin(), chain.end());
    startSonicEffect(block, whole);
    if (!block->isFrozenStatus() && !block->isDurableStatus()) showChainNumber(block, chain.size() == 1);
    block->crack();
}

int SequentialBurstController::countBreakingBlocks(const std::list<Block*>& chain) const {
    const bool breaksIce = BlockConditions::Touch::isTouchBreakableFreezePanel();
    return static_cast<int>(std::count_if(chain.begin(), chain.end(), [=](const Block* block) {
        return !block->isDurableStatus() && (breaksIce || !block->isFrozenStatus());
    }));
}

// Frozen and durable panels wait for the wave, which cracks them without breaking them. So do magnets.
void SequentialBurstController::removeWithstandingBlocks(Block* tapped, std::list<Block*>& chain) {
    const bool breaksIce = BlockConditions::Touch::isTouchBreakableFreezePanel();
    chain.remove_if([&](Block* block) {
        if (breaksIce && !block->isDurableStatus()) block->data.setFrozenCount(0);
        if (block->isFrozenStatus()) {
            if (block != tapped) frozenBlocks.push_back(block);
        } else if (block->isDurableStatus()) {
            if (block != tapped) durableBlocks.push_back(block);
        } else if (!block->isBreakable()) {
            unbreakableBlocks.push_back(block);
        } else {
            return false;
        }
        return true;
    });
}

bool SequentialBurstController::isChangedBlock(int count, Block* candidate) {
    const int value = crashPanelValue(count);
    if (value <= 5) return false;
    const auto* unit = Battle::PartyNode::currentUnit();
    candidate->data.setBlockValue(static_cast<unsigned>(std::min(value, kLargestBlockValue)));
    candidate->data.setType(BlockType::Resonance);
    if (unit) candidate->data.setUnitIndex(unit->getIndex());
    candidate->updateAppearance();
    return true;
}

void SequentialBurstController::noteBrokenFrozenBlock(const Block* block) {
    brokenFrozenBlocks.push_back({block->data.getAttribute(), block->data.getType()});
}

bool SequentialBurstController::findBlock(const std::list<Blocks>& groups, const Block* block) {
    return std::any_of(groups.begin(), groups.end(), [=](const Blocks& group) {
        return std::find(group.begin(), group.end(), block) != group.end();
    });
}

void SequentialBurstController::leaveGroups(const Block* block) {
    for (Blocks& group : burstGroups) takeOut(group, block);
}

SequentialBurstController::CrackBombBlockInfo* SequentialBurstController::findCrackBomb(const Block* bomb) {
    const auto found = std::find_if(crackBombInfos.begin(), crackBombInfos.end(),
                                    [=](const CrackBombBlockInfo& info) { return info.block == bomb; });
    return found == crackBombInfos.end() ? nullptr : &*found;
}

// With the bomb first. Crack bombs that it reaches add their own blasts.
std::list<Block*> SequentialBurstController::crackableCrackBombBlock(Block* bomb) {
    if (bomb->getBlockType() != BlockType::CrackBomb || bomb->isFrozenStatus()) return {};
    if (!findCrackBomb(bomb) && bomb->getCurrentState() != BlockState::Idle) return {};

    ChainProbe probe;
    probe.excludeTypes = {BlockType::RemainBurst, BlockType::Resonance};
    excludeUnbreakable(probe);
    probe.excludeConditions = {[this](Block* block) { return findBlock(burstGroups, block); }};

    const bool isSealed = PuzzleNode::getInstance()->isDisBombAttribute(bomb->getBlockAttribute());
    const float rate = isSealed ? 0
                                : PuzzleCondition::getInstance().getBombBurstRangeRate(
                                      static_cast<int>(bomb->data.getBlockValue()));
    RadiusDecision decision(rate * Block::BombExplosiveRange, true);
    std::list<Block*> blast = probe.probeBlocks(bomb, &decision);
    markedBlocks.insert(markedBlocks.end(), blast.begin(), blast.end());

    const bool breaksIce = BlockConditions::Burst::isBurstBreakableFreezePanel();
    for (const Block* block : blast) {
        if (breaksIce && block->isFrozenStatus() && !block->isDurableStatus() && block->isBreakable()) {
            noteBrokenFrozenBlock(block);
        }
    }
    removeShieldedBlocks(bomb, blast);
    std::list<Block*> taken = {bomb};
    for (Block* block : blast) {
        if (block != bomb) crackInBlast(bomb, block, taken);
    }
    for (Block* block : taken) showColorGain(block);
    return taken;
}

void SequentialBurstController::crackInBlast(Block* bomb, Block* block, std::list<Block*>& taken) {
    if (bomb->data.enhanced) block->data.enhanced = true;
    if (bomb->data.statusEnhanced) block->data.statusEnhanced = true;
    if (BlockConditions::Burst::isBurstBreakableFreezePanel() && !block->isDurableStatus()) {
        block->data.setFrozenCount(0);
    }
    switch (block->getBlockType()) {
        case BlockType::Magnet:
            block->crack();
            block->resetChain();
            break;
        case BlockType::Durable: {
            const bool isHit = block->data.bomBreak && block->isDurableBreakableStatus();
            const bool isLastHit = isHit && !block->isDurableStatus();
            if (isHit) block->crack();
            block->setBomBreak(false);
            if (isLastHit) {
                taken.push_back(block);
            } else {
                block->resetChain();
            }
            break;
        }
        case BlockType::CrackBomb:
            if (!block->isFrozenStatus()) {
                if (!findCrackBomb(block)) taken.splice(taken.end(), crackableCrackBombBlock(block));
                break;
            }
            [[fallthrough]];
        default:
            taken.push_back(block);
    }
}

void SequentialBurstController::burstCrackBomb(Block* bomb) {
    if (!findCrackBomb(bomb)) return;
    const std::list<Block*> blast = crackableCrackBombBlock(bomb);
    findCrackBomb(bomb)->blocks.assign(blast.begin(), blast.end());
    burstBlock(bomb);
    for (Block* block : blast) {
        if (block == bomb) continue;
        const bool isFrozen = block->isFrozenStatus();
        if (block->getCurrentState() == BlockState::Idle) block->crack();
        if (isFrozen) {  // it has only thawed
            frozenBlocks.push_back(block);
            continue;
        }
        block->crackedBy = BlockType::CrackBomb;
        burstBlock(block);
        if (!BlockNumber::isChainOption()) showNewNumber(block, false, -1);
    }
}

void SequentialBurstController::startSonicEffect(Block* start, const std::list<Block*>& chain) {
    if (chain.size() < 2) return;
    std::list<Block*> byDepth = chain;
    BlockUtility::sortBlockDepth(byDepth, true);
    sonicEffect = SonicEffect::create();
    sonicEffect->setPosition(start->getPosition());
    ownerLayer->addChild(sonicEffect, SonicEffect::kLocalZ);
    sonicEffect->start(start, {byDepth.begin(), byDepth.end()}, this);
}

void SequentialBurstController::onReachBlock(SonicEffect* effect, Block* block) {
    const bool isFrozen = takeOut(frozenBlocks, block), isDurable = takeOut(durableBlocks, block);
    if (!block->isOnBoard()) return;
    addLine(block);
    block->crack();
    if (isFrozen || isDurable) return;
    if (block->getCurrentState() == BlockState::Idle) leaveGroups(block);  // it has withstood

    if (block->getBlockType() == BlockType::Resonance) {
        reachedResonanceBlocks.push_back(block);
    } else if (!effect->isLastSonic()) {
        const std::vector<Block*> waiting = effect->getWaitBlocks();
        const bool isLast = std::none_of(waiting.begin(), waiting.end(),
                                         [this](const Block* next) { return findBlock(burstGroups, next); });
        showChainNumber(block, isLast);
    }
}

void SequentialBurstController::onFinishSonic(SonicEffect* effect, Block* block) {
    // The last number stands on the crash panel.
    Blocks order;
    const bool isResonance = block->getBlockType() == BlockType::Resonance;
    if (!isResonance && !block->isFrozenStatus() && !block->isDurableStatus()) order.push_back(block);
    for (const RefPtr<Block>& reached : reachedResonanceBlocks) {
        if (reached != block) order.push_back(reached);
    }
    if (isResonance) order.push_back(block);
    for (const RefPtr<Block>& next : order) {
        if (next->isOnBoard()) showChainNumber(next, next == order.back());
    }
}

/*
 * Decides what a burst panel adds to the records and the count, whether it is still being waited
 * for, and what it does to the current unit. recordBurst copies the panel before it arms it,
 * because arming overwrites the type that the record needs. An armed panel stays on the board and
 * can come through recordBurst again, under its new type.
 */
#include "Classes/Battle/Puzzle/Burst/BurstRules.h"

#include "Classes/Battle/Common/Node/PuzzleNode.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/Puzzle/Block/Block.h"
#include "Classes/Battle/Puzzle/Block/PanelHarm.h"
#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"
#include "Classes/Battle/Puzzle/Burst/BurstBlockInfo.h"

#include <algorithm>

using BlockState = Block::BlockState;

namespace {

constexpr std::uint16_t kCountsAsPlain = 0x20;  // cleared for panels that count for more, or less
constexpr int kArmedLocalZ = 700;

void arm(Block* block, BlockType armedType) {
    block->data.setType(armedType);
    block->updateAppearance();
    block->setLocalZOrder(kArmedLocalZ);
}

}  // namespace

bool recordBurst(Block* block, BlockType cracker, std::vector<BurstBlockInfo>& records, int& count) {
    const BlockState state = block->getCurrentState();
    if (state != BlockState::Waiting && state != BlockState::Bursting && state != BlockState::BurstEnd) {
        return false;
    }
    BurstBlockInfo& record = records.emplace_back();
    record.init(block);
    record.crackerType = cracker;
    // Recorded as a Bomb whatever type the panel has, and without raising the count.
    if (state == BlockState::Waiting) {  // a big crash panel: it goes off after this burst
        record.blockType = BlockType::Bomb;
        return true;
    }
    switch (record.blockType) {
        case BlockType::ColorBreak:
            // A colour break that can't be armed falls out of the switch and counts: 4 becomes 5.
            // An armed one leaves the count at 4.
            if (!PuzzleLayer::canArm(block)) break;
            arm(block, BlockType::RemainColorBreak);
            return true;
        case BlockType::Paint:
            // Paint counts at once, armed or not. If it comes back as RemainPaint it adds a second
            // record but no second count.
            ++count;
            if (PuzzleLayer::canArm(block)) arm(block, BlockType::RemainPaint);
            return true;
        case BlockType::RemainPaint:  // has counted when it was armed
            return true;
        case BlockType::Normal:
        case BlockType::CrackBomb:
            // The status starts at 0xFFFF, so this leaves 0xFFDF and all other bits set.
            if (block->data.enhanced) record.burstStatus &= static_cast<std::uint16_t>(~kCountsAsPlain);
            break;
        default:
            break;
    }
    ++count;
    return true;
}

bool hasBurst(Block* block) {
    // Asked before the state, since a panel that has left the board may still hold Cracked or
    // Bursting.
    if (!block->isOnBoard()) return true;
    const BlockState state = block->getCurrentState();
    return state != BlockState::Cracked && state != BlockState::Bursting;
}

void showColorGain(Block* block) {
    if (Battle::PuzzleNode::getInstance()->isColorGainTarget(block->getBlockType(),
                                                             block->getBlockAttribute())) {
        block->setColorGained(true);
    }
}

void countTapHack(const std::vector<RefPtr<Block>>& burst) {
    int taps = 0;
    for (const RefPtr<Block>& block : burst) {
        if (block->getBlockType() != BlockType::Hacking || !harmsParty(block)) continue;
        // The greatest value counts, not the sum: panels of 2 and 3 give 3.
        taps = std::max(taps, static_cast<int>(block->data.getBlockValue()));
    }
    auto* unit = Battle::PartyNode::currentUnit();
    // A new count replaces the unit's old one, even a higher one. Without a harmful hacking panel
    // the old one stays.
    if (taps > 0 && unit) unit->tapHackCount = taps;
}

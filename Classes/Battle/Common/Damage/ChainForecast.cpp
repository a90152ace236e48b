#include "Classes/Battle/Common/Damage/DamageController.h"
#include "Classes/Battle/Common/Node/PuzzleNode.h"
#include "Classes/Battle/Common/Status/EnhanceBlockStatusNode.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/Puzzle/Block/Block.h"
#include "Classes/Battle/Puzzle/Block/BlockConditions.h"
#include "Classes/Battle/Puzzle/Block/BlockUtility.h"

namespace Battle {
namespace {

BlockAttribute weakColor(BlockAttribute color) {
    switch (color) {
        case BlockAttribute::Red:
            return BlockAttribute::Blue;
        case BlockAttribute::Green:
            return BlockAttribute::Red;
        case BlockAttribute::Blue:
            return BlockAttribute::Yellow;
        case BlockAttribute::Yellow:
            return BlockAttribute::Green;
        default:
            return BlockAttribute::None;
    }
}

// These count only while the party may break them.
bool isObstacle(BlockType type) {
    return type == BlockType::Paint || (type != BlockType::Durable && BlockUtility::isBadStatusBlock(type));
}

bool neverCounts(BlockType type) {
    return type == BlockType::RemainBurst || type == BlockType::RemainPaint || type == BlockType::Magnet ||
           type == BlockType::Laser;
}

float enhancement(BlockAttribute color) {
    for (auto* status : activeStatuses<EnhanceBlockStatusNode>(PartyNode::currentUnit())) {
        if (status->getBlockAttribute() == color) return status->getEnhanceBlockValue();
    }
    return 1;
}

}  // namespace

float DamageController::blockToCountRelativeValue(Block* block) {
    const BlockType type = block->getBlockType(), cracker = block->crackedBy;
    const BlockAttribute color = block->getBlockAttribute();
    const auto* board = PuzzleNode::getInstance();
    if (type == BlockType::RemainColorBreak && block->getCurrentState() == Block::BlockState::Cracked)
        return -1;
    if (BlockConditions::DisPanel::isTargetType(type) && board->isDisPanelAttribute(color)) return 0;
    if (type == BlockType::CrackBomb && board->isDisBombAttribute(color)) return 0;
    if (block->data.colorGained) return 0;
    if (isObstacle(type)) {
        const bool isTarget = cracker == BlockType::Laser ? BlockConditions::Touch::isTouchBreakTarget(type)
                                                          : BlockConditions::Burst::isBurstBreakTarget(type);
        if (!isTarget) return 0;
    }
    if (block->isFrozenStatus() && !BlockConditions::Touch::isTouchBreakableFreezePanel()) return -1;
    if (block->isDurableStatus() || neverCounts(type)) return -1;
    const bool isPlain = type == BlockType::Normal || type == BlockType::Resonance;
    return blockToCountRelativeValue(type, color, cracker, isPlain ? enhancement(color) : 1);
}

float DamageController::blockToCountRelativeValue(BlockType type, BlockAttribute attribute, BlockType cracker,
                                                  float value) {
    if (neverCounts(type)) return 0;
    const auto* unit = PartyNode::currentUnit();
    const BlockAttribute own = unit ? unit->getAttribute() : BlockAttribute::None;
    if (type != BlockType::Jammer && own != BlockAttribute::None) {
        if (attribute == own) value *= 2;
        if (attribute == weakColor(own)) value *= 0.5f;
    }
    if (attribute == BlockAttribute::Heal) return value;
    if (cracker == BlockType::RemainColorBreak) return 3 * value;
    return cracker == BlockType::Laser ? 2 * value : value;
}

long long DamageController::getEnhanceCommandDamageOnCounts(long long, int) {
    return {};
}

}  // namespace Battle

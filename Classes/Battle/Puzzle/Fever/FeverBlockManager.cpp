/*
 * Fills block records with a fresh serial, a place and a colour, and turns them into panels on the
 * puzzle layer. The colours come from a list fixed at construction, and every record made here
 * draws from it. A group's centre goes through generateFeverBlock, while its ring is built by the
 * caller from a random record and handed to generateBlock.
 */
#include "Classes/Battle/Puzzle/Fever/FeverBlockManager.h"

#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"
#include "Classes/Battle/Puzzle/Fever/FeverRandom.h"

#include <algorithm>

using Battle::BlockData;

namespace {

constexpr int kBlocksZ = 500;
constexpr float kDegreesPerRadian = 57.29578f;
constexpr BlockAttribute kAttributes[] = {BlockAttribute::Red, BlockAttribute::Green, BlockAttribute::Blue,
                                          BlockAttribute::Yellow, BlockAttribute::Heal};

}  // namespace

FeverBlockManager::FeverBlockManager() {
    Battle::BattleNode* battle = Battle::BattleNode::getInstance();
    for (BlockAttribute attribute : kAttributes) {
        if (battle && battle->isBlockAvailable(attribute)) feverAttributes.push_back(attribute);
    }
    // Without a battle, or with no colour available in it, all five are used, so the list is not
    // empty afterwards.
    if (feverAttributes.empty()) feverAttributes.assign(std::begin(kAttributes), std::end(kAttributes));
}

BlockAttribute FeverBlockManager::chooseBlockAttribute(FeverBlockType type) {
    const auto heal = std::find(feverAttributes.begin(), feverAttributes.end(), BlockAttribute::Heal);
    const bool heals = heal != feverAttributes.end();
    const int count = static_cast<int>(feverAttributes.size()) - (heals ? 1 : 0);
    // Heal is the last of the colours.
    if ((heals && type == FeverBlockType::Heal) || count == 0) return BlockAttribute::Heal;
    // Since heal sits at the end and is left out of count, the draw can't hit it: with red, blue
    // and heal, count is 2 and the index is 0 or 1.
    return feverAttributes[static_cast<std::size_t>(feverRandom(count))];
}

BlockData FeverBlockManager::preGenerateBlockData(int x, int y, FeverBlockType type) {
    countupSerial();
    BlockData record;
    record.setSerialId(serial);
    record.x = static_cast<float>(x);
    record.y = static_cast<float>(y);
    record.setAttribute(chooseBlockAttribute(type));
    return record;
}

BlockData FeverBlockManager::generateRandomBlockData(BlockType type, FeverBlockType feverType) {
    countupSerial();
    BlockData record;
    record.setSerialId(serial);
    record.setType(type);
    record.x = static_cast<float>(300 + feverRandom(40));
    record.y = 700;
    record.setAttribute(chooseBlockAttribute(feverType));
    return record;
}

Block* FeverBlockManager::generateFeverBlock(int x, int y, FeverBlockType type, bool mini) {
    BlockData record = preGenerateBlockData(x, y, type);
    // A heal panel keeps its kind even when a mini one is asked for.
    if (mini && record.getAttribute() != BlockAttribute::Heal) type = FeverBlockType::MiniSkill;
    record.setBlockValue(static_cast<unsigned int>(type));
    record.setType(BlockType::Fever);
    // The qualified name runs the base class's version, not the override below.
    return BlockManager::generateBlock(record);
}

Block* FeverBlockManager::generateBlock(BlockData& record) {
    record.world = world;
    // A serial belongs to one panel, so an earlier holder goes before the map entry is
    // overwritten.
    if (Block* holder = findBlockById(record.getSerialId())) removeBlock(holder);
    Block* block = Block::create(this, record);
    if (!block) return nullptr;
    block->setPosition(record.x, record.y);
    // The angle is in radians and the node wants degrees turning the other way: 0.5 gives about
    // -28.6.
    block->setRotation(-record.getAngle() * kDegreesPerRadian);
    puzzleLayer->addChild(block, kBlocksZ);
    blocks[record.getSerialId()] = block;
    return block;
}

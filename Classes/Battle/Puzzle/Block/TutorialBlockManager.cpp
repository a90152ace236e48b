/*
 * Steers which panels the guided battle gets, by the current state of TutorialBattleNode. Up to
 * state 13 a request for panels lays out a fixed board; later ones go to BlockManager, while
 * chooseBlockAttribute picks the colours step by step. Single panels pass through
 * generateTutorialBlock, which also hands on the grey of those already lying there.
 */
#include "Classes/Battle/Puzzle/Block/TutorialBlockManager.h"

#include "Classes/Battle/Common/Node/TutorialBattleNode.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/Puzzle/Block/TutorialBlock.h"
#include "Classes/models/Battle/RandomGenerator.h"

#include <algorithm>

using Battle::BlockData;
using Battle::TutorialBattleNode;

namespace {

constexpr int kBlockMax = 46, kFirstLessonEnds = 13;

// From the floor up. Chains of one colour lie side by side.
constexpr const char* kFirstBoard[] = {"rrbbbbbb", "rryyyrrr", "gggggrrr",
                                       "bbbbyyyy", "yyyybbbb", "rrr  rrr"};

BlockAttribute colorOf(char letter) {
    switch (letter) {
        case 'r':
            return BlockAttribute::Red;
        case 'g':
            return BlockAttribute::Green;
        case 'b':
            return BlockAttribute::Blue;
        default:
            return BlockAttribute::Yellow;
    }
}

}  // namespace

Block* TutorialBlockManager::createBlock(const BlockData& record) {
    // The static casts to TutorialBlock below rely on this.
    return TutorialBlock::create(this, record);
}

BlockData TutorialBlockManager::generateBlock(int x, int y, BlockType type) {
    return generateBlock(x, y, type, chooseBlockAttribute());
}

BlockData TutorialBlockManager::generateBlock(int x, int y, BlockType type, BlockAttribute attribute) {
    BlockData record = makeRecord(x, y, type, attribute);
    generateTutorialBlock(record);
    return record;
}

Block* TutorialBlockManager::generateBlock(BlockData& record) {
    // Overwrites the attribute that the caller's record came with.
    record.setAttribute(chooseBlockAttribute());
    return generateTutorialBlock(record);
}

void TutorialBlockManager::generateBlocks(std::vector<BlockData> records) {
    for (BlockData& record : records) generateStashedBlock(record);
}

Block* TutorialBlockManager::generateTutorialBlock(BlockData& record) {
    // A serial id belongs to one block, so its former holder has to go before the new one is
    // placed.
    if (Block* holder = findBlockById(record.getSerialId())) removeBlock(holder);
    // One grey panel is enough to make the newcomer grey. Asked after the removal, so the former
    // holder doesn't count.
    const bool isDimmed = std::any_of(blocks.begin(), blocks.end(), [](const auto& entry) {
        return static_cast<TutorialBlock*>(entry.second)->isGrayout();
    });
    Block* block = placeBlock(record);
    if (block && isDimmed) static_cast<TutorialBlock*>(block)->setGrayout(true);
    return block;
}

void TutorialBlockManager::generateBlocksWithinArea(Rect area, int count) {
    generateBlocksWithinArea(area, count, BlockType::Normal);
}

void TutorialBlockManager::generateBlocksWithinArea(Rect area, int count, BlockType type) {
    // Area and count are ignored here; the fixed board brings its own.
    if (TutorialBattleNode::getCurrentState() <= kFirstLessonEnds) return layOutFirstBoard();
    BlockManager::generateBlocksWithinArea(area, count, type);
}

// Places five full rows of 8 and a last one of 6, which makes 46, the same as kBlockMax.
void TutorialBlockManager::layOutFirstBoard() {
    const float step = Block::kDiameter * Block::BlockScale;
    int row = 0;
    for (const char* line : kFirstBoard) {
        ++row;
        for (int column = 1; line[column - 1]; ++column) {
            // A gap still takes up its column: in the last row 4 and 5 stay empty and the next
            // panel stands in column 6.
            if (line[column - 1] == ' ') continue;
            generateBlock(static_cast<int>(static_cast<float>(column) * step),
                          static_cast<int>(static_cast<float>(row) * step), BlockType::Normal,
                          colorOf(line[column - 1]));
        }
    }
}

int TutorialBlockManager::getBlockMax() {
    return TutorialBattleNode::getCurrentState() <= 0 ? 0 : kBlockMax;
}

// States up to 13 give Red, 14 to 30 Blue, 31 to 38 the rarest colour, 39 to 44 Heal. Beyond that,
// about half the panels take the unit's own colour and the rest are left to BlockManager.
BlockAttribute TutorialBlockManager::chooseBlockAttribute() {
    const int step = TutorialBattleNode::getCurrentState();
    if (step <= kFirstLessonEnds) return BlockAttribute::Red;
    if (step <= 30) return BlockAttribute::Blue;
    if (step <= 38) return chooseRarestColor();
    if (step <= 44) return BlockAttribute::Heal;
    // Free play is kind to beginners.
    const Battle::UnitNode* unit = Battle::PartyNode::currentUnit();
    const BlockAttribute own = unit ? unit->getAttribute() : BlockAttribute::None;
    // Without a unit, or with one of Heal, the choice falls to BlockManager whatever the roll
    // says.
    const bool isColor = own != BlockAttribute::None && own != BlockAttribute::Heal;
    // Drawn even if isColor is false, so the Board generator moves on in both cases.
    const bool isKind = RandomGenerator::getInstance(RandomKey::Board)->getRandomInt(100) < 50;
    return isKind && isColor ? own : BlockManager::chooseBlockAttribute();
}

BlockAttribute TutorialBlockManager::chooseRarestColor() const {
    constexpr BlockAttribute kColors[] = {BlockAttribute::Red, BlockAttribute::Blue, BlockAttribute::Green,
                                          BlockAttribute::Yellow};
    const auto count = [this](BlockAttribute color) {
        return std::count_if(blocks.begin(), blocks.end(), [color](const auto& entry) {
            return entry.second->getBlockAttribute() == color;
        });
    };
    // The first of equals wins: with 5 red, 3 blue, 3 green and 9 yellow it is Blue, and on an
    // empty board Red. Heal panels aren't counted.
    return *std::min_element(std::begin(kColors), std::end(kColors),
                             [&](auto a, auto b) { return count(a) < count(b); });
}

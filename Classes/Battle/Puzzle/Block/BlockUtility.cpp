#include "Classes/Battle/Puzzle/Block/BlockUtility.h"

#include "Classes/Battle/Common/Node/PuzzleNode.h"
#include "Classes/Battle/Puzzle/Block/Block.h"
#include "Classes/Battle/Puzzle/Block/BlockConditions.h"
#include "Classes/Battle/Puzzle/Block/BlockKind.h"
#include "Classes/models/Battle/RandomGenerator.h"
#include "libs/Quorvane/Text/Localized.h"
#include "platform/engine/effect/DrawNode.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>

using Battle::BlockData;
using Battle::PuzzleNode;
using Types = BlockConditions::Types;

namespace {

struct Group {
    const char* word;
    std::vector<std::string> names;
};

const std::vector<Group>& groups() {
    static const std::vector<Group> groups = {
        {"block_positive", {"crack_bomb", "crash", "color_break", "magnet", "paint"}},
        {"block_negative",
         {"jammer", "color_jammer", "time_bomb", "fix_time_bomb", "damage", "hacking", "poison", "worm"}},
        {"block_wormIgnore",
         {"jammer", "color_jammer", "time_bomb", "fix_time_bomb", "damage", "magnet", "paint", "durable",
          "poison", "hacking", "worm"}}};
    return groups;
}

std::string textKey(BlockType type, BlockAttribute attribute) {
    if (type != BlockType::Normal) return BlockNames::of(type).text;
    static constexpr const char* kColors[] = {"NORMAL", "RED", "GREEN", "BLUE", "YELLOW", "HEAL"};
    auto color = static_cast<std::size_t>(attribute);
    return color < std::size(kColors) ? kColors[color] : "";
}

template <class Key>
void sortBy(std::list<Block*>& blocks, bool ascending, Key key) {
    blocks.sort([=](Block* a, Block* b) { return ascending ? key(a) < key(b) : key(a) > key(b); });
}

}  // namespace

BlockType BlockUtility::getBlockType(const std::string& name) {
    return Types::getTypeFromName(name);
}

BlockAttribute BlockUtility::getBlockAttribute(const std::string& name) {
    return Types::getAttributeFromName(name);
}

BlockType BlockUtility::getBlockType(const std::string& name, const std::string& color) {
    BlockType type = getBlockType(name);
    if (type != BlockType::None) return type;
    bool hasColor =
        getBlockAttribute(name) != BlockAttribute::None || getBlockAttribute(color) != BlockAttribute::None;
    return hasColor ? BlockType::Normal : BlockType::None;
}

std::string BlockUtility::getBlockName(BlockType type) {
    return Types::getNameFromType(type);
}

std::string BlockUtility::getAttributeName(BlockAttribute attribute) {
    return Types::getNameFromfAttribute(attribute);
}

std::string BlockUtility::getDescriptionBlockStatusName(const std::string& status) {
    return Types::getDescriptionBlockStatusNameFromStatus(status);
}

bool BlockUtility::isBadStatusBlock(BlockType type) {
    return Types::isBadStatusType(type);
}

FeverBlockType BlockUtility::getFeverBlockType(const std::string& name) {
    if (name == "normal") return FeverBlockType::Normal;
    if (name == "skill") return FeverBlockType::Skill;
    if (name == "MiniSkill") return FeverBlockType::MiniSkill;
    if (name == "heal") return FeverBlockType::Heal;
    if (name == "bomb") return FeverBlockType::Bomb;
    return FeverBlockType::None;
}

std::vector<std::string> BlockUtility::getBlockTypeNameList(const std::string& word) {
    for (const Group& group : groups()) {
        if (word == group.word) return group.names;
    }
    return {word};
}

std::vector<BlockType> BlockUtility::getBlockTypeList(const std::string& word) {
    std::vector<BlockType> types;
    for (const std::string& name : getBlockTypeNameList(word)) types.push_back(getBlockType(name));
    return types;
}

bool BlockUtility::isTargetBlock(Block* block, const std::string& name) {
    BlockType target = getBlockType(name);
    BlockAttribute color = getBlockAttribute(name);
    if (target == BlockType::None && color != BlockAttribute::None) target = BlockType::Normal;
    if (color != BlockAttribute::None && block->getBlockAttribute() != color) return false;
    return isMeantBy(block->getBlockType(), target);
}

bool BlockUtility::containsTargetBlock(Block* block, const std::vector<std::string>& words) {
    for (const std::string& word : words) {
        for (const std::string& name : getBlockTypeNameList(word)) {
            if (isTargetBlock(block, name)) return true;
        }
    }
    return false;
}

std::string BlockUtility::getBlockTypeText(BlockType type, BlockAttribute attribute,
                                           const std::string& section) {
    const std::string key = textKey(type, attribute);
    return key.empty() ? "" : Quorvane::Localized::textOf(section, "BLOCK_TYPE_" + key);
}

std::string BlockUtility::getLogBlockTypeText(BlockType type, BlockAttribute attribute) {
    return getBlockTypeText(type, attribute, "LogBlockType");
}

void BlockUtility::moveOntoBoard(BlockData& record) {
    constexpr float kWidth = 640, kHeight = 1500, kRadius = Block::kDiameter / 2;
    auto within = [](float value, float end) {
        const bool isInside = value >= 0 && value <= end;  // no number isn't
        if (isInside) return value;
        return value > end ? end - kRadius : kRadius;
    };
    record.x = within(record.x, kWidth);
    record.y = within(record.y, kHeight);
    if (!std::isfinite(record.getAngle())) record.setAngle(0);
    if (!std::isfinite(record.scale)) record.scale = 1;
}

void BlockUtility::setBlockStatusFlags(BlockData& record) {
    PuzzleNode* board = PuzzleNode::getInstance();
    BlockType type = record.getType();
    BlockAttribute color = record.getAttribute();
    bool isBomb = type == BlockType::CrackBomb;
    record.grayOut = (isBomb || type == BlockType::Normal) && board->isDisPanelAttribute(color);
    record.disBomb = isBomb && board->isDisBombAttribute(color);
    record.enhanced = board->isEnhancedBlockType(type, color);
    if (record.enhanced) record.enhanceValue = board->getEnhanceBlockValue(type, color);
    record.statusEnhanced = board->isStatusPanelBlock(type, color);
    record.darkOut = board->isDarkPanelActive();
    if (record.getVirus() && record.virusValueRate == 0 && record.virusValueFix == 0) {
        board->getDropVirusParameter(record.virusValueRate, record.virusValueFix);
    }
}

void BlockUtility::setBlockStatusFlags(Block* block) {
    BlockData& record = block->data;
    setBlockStatusFlags(record);
    block->setGrayOut(record.grayOut);
    block->setDarkOut(record.darkOut);
    block->setEnhanced(record.enhanced);
    block->setDisBomb(record.disBomb);
    block->setStatusEnhanced(record.statusEnhanced, nullptr);
}

void BlockUtility::sortBlockDepth(std::list<Block*>& blocks, bool ascending) {
    sortBy(blocks, ascending, [](Block* block) { return block->chainDepth; });
}

void BlockUtility::sortBlockId(std::list<Block*>& blocks, bool ascending) {
    sortBy(blocks, ascending, [](Block* block) { return block->data.getSerialId(); });
}

std::list<Block*> BlockUtility::getDeepestBlocks(const std::list<Block*>& blocks) {
    int deepest = -1;
    for (Block* block : blocks) deepest = std::max(deepest, block->chainDepth);
    std::list<Block*> found;
    for (Block* block : blocks) {
        if (block->chainDepth == deepest) found.push_back(block);
    }
    return found;
}

Block* BlockUtility::getChainFarthestBlock(Block* from, const std::list<Block*>& blocks) {
    if (!from) return nullptr;
    Block* farthest = nullptr;
    float most = 0;
    for (Block* block : getDeepestBlocks(blocks)) {
        float distance = (block->getPosition() - from->getPosition()).lengthSquared();
        if (distance > most || (block == from && !farthest)) {
            farthest = block;
            most = distance;
        }
    }
    return farthest;
}

int BlockUtility::getBlockEvaluation(int count) {
    return count < 4 ? 0 : std::min(count, 12);
}

std::vector<Block*> BlockUtility::chooseObjectsRandomly(std::vector<Block*> blocks, int count,
                                                        bool useBattleRandom) {
    if (count < 0 || count >= static_cast<int>(blocks.size())) return blocks;
    std::vector<Block*> chosen;
    for (; count > 0; --count) {
        int size = static_cast<int>(blocks.size());
        int index = useBattleRandom ? RandomGenerator::ofBoard(RandomKey::Roulette)->getRandomInt(size)
                                    : std::rand() % size;
        chosen.push_back(blocks[static_cast<std::size_t>(index)]);
        blocks.erase(blocks.begin() + index);
    }
    return chosen;
}

void BlockUtility::drawConnectBlockTwoLines(engine::DrawNode* drawing, float width, Block* a, Block* b) {
    Vec2 from = a->getPosition(), to = b->getPosition();
    Vec2 along = to - from;
    float length = along.length();
    if (length == 0) return;
    Vec2 aside = Vec2(-along.y, along.x) * (width / 2 / length);
    for (Vec2 offset : {aside, -aside}) {
        drawing->drawSegment(from + offset, to + offset, 1, {1, 0, 0, 1});
    }
}

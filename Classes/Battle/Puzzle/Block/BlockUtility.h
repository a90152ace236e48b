#pragma once

#include "Classes/Battle/Puzzle/Block/BlockType.h"

#include <list>
#include <string>
#include <vector>

class Block;
namespace Battle {
class BlockData;
}
namespace engine {
class DrawNode;
}

// What the rest of the battle asks about panels.
class BlockUtility {
public:
    // Names in skill and status texts
    static BlockType getBlockType(const std::string& name);
    static BlockAttribute getBlockAttribute(const std::string& name);
    // Normal when the name, or else the colour, only names a colour.
    static BlockType getBlockType(const std::string& name, const std::string& color);
    static std::string getBlockName(BlockType type);
    static std::string getAttributeName(BlockAttribute attribute);
    static std::string getDescriptionBlockStatusName(const std::string& status);
    static bool isBadStatusBlock(BlockType type);  // the obstacles
    static FeverBlockType getFeverBlockType(const std::string& name);

    // Some words stand for several kinds: "block_positive", "block_negative", "block_wormIgnore".
    static std::vector<std::string> getBlockTypeNameList(const std::string& word);
    static std::vector<BlockType> getBlockTypeList(const std::string& word);
    static bool isTargetBlock(Block* block, const std::string& name);
    static bool containsTargetBlock(Block* block, const std::vector<std::string>& words);

    // Texts for the player; "" for a kind without one.
    static std::string getBlockTypeText(BlockType type, BlockAttribute attribute, const std::string& section);
    static std::string getLogBlockTypeText(BlockType type, BlockAttribute attribute);

    // Stored boards, and those of other players, may say anything.
    static void moveOntoBoard(Battle::BlockData& record);

    // What the statuses in force do to a new panel.
    static void setBlockStatusFlags(Battle::BlockData& record);
    static void setBlockStatusFlags(Block* block);

    // Panels of a chain. Equal ones keep their order.
    static void sortBlockDepth(std::list<Block*>& blocks, bool ascending);
    static void sortBlockId(std::list<Block*>& blocks, bool ascending);  // nobody calls it yet
    static std::list<Block*> getDeepestBlocks(const std::list<Block*>& blocks);
    static Block* getChainFarthestBlock(Block* from, const std::list<Block*>& blocks);
    static int getBlockEvaluation(int count);  // 0, or 4 to 12

    // So many of them, in the order drawn. All for a negative number. From random stream 2, or else from a
    // source that no battle depends on.
    static std::vector<Block*> chooseObjectsRandomly(std::vector<Block*> blocks, int count,
                                                     bool useBattleRandom);

    // Two parallel lines, so far apart. Nobody calls it yet.
    static void drawConnectBlockTwoLines(engine::DrawNode* drawing, float width, Block* a, Block* b);
};

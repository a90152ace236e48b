/*
 * Checks the helpers that turn words from skill data into kinds of panels, measure chains and put
 * the statuses in force on new records. The word tests use plain calls and two panels on a board;
 * the chain tests set the depths by hand, and the last one reads the statuses under the board
 * node.
 */
#include "Classes/Battle/Common/Status/Board/DisPanelStatusNode.h"
#include "Classes/Battle/Common/Status/Drop/DropVirusStatusNode.h"
#include "Classes/Battle/Puzzle/Block/BlockUtility.h"
#include "Classes/models/Battle/RandomGenerator.h"
#include "tests/battle/Puzzle/BoardBox.h"

TEST(BlockUtilityTest, WordsNamePanels) {
    EXPECT_EQ(BlockUtility::getBlockTypeList("block_positive"),
              (std::vector{BlockType::CrackBomb, BlockType::Bomb, BlockType::ColorBreak, BlockType::Magnet,
                           BlockType::Paint}));
    EXPECT_EQ(BlockUtility::getBlockTypeList("block_negative").size(), 8u);
    EXPECT_EQ(BlockUtility::getBlockTypeList("block_wormIgnore").size(), 11u);
    // A colour says nothing about the kind, so the list holds the single entry None and isn't
    // empty.
    EXPECT_EQ(BlockUtility::getBlockTypeList("block_red"), std::vector{BlockType::None});

    // A word for a kind wins over a colour. If there is only a colour, in either place, a normal
    // panel is meant; if neither word is known, None.
    EXPECT_EQ(BlockUtility::getBlockType("jammer", "block_red"), BlockType::Jammer);
    EXPECT_EQ(BlockUtility::getBlockType("block_red", ""), BlockType::Normal);
    EXPECT_EQ(BlockUtility::getBlockType("?", "block_red"), BlockType::Normal);
    EXPECT_EQ(BlockUtility::getBlockType("?", "?"), BlockType::None);

    BoardBox box;
    Block* red = box.put(BlockAttribute::Red, 100, 200);
    Block* jammer = box.put(BlockType::ColorJammer, BlockAttribute::Red, 200, 200);
    // A colour word means normal panels of that colour, so the red jammer doesn't match block_red.
    // The word jammer does cover the coloured jammer.
    for (auto [word, isRed, isJammer] : {std::tuple("block_red", true, false),
                                         {"normal", true, false},
                                         {"jammer", false, true},
                                         {"block_green", false, false},
                                         {"?", false, false}}) {
        EXPECT_EQ(BlockUtility::isTargetBlock(red, word), isRed) << word;
        EXPECT_EQ(BlockUtility::isTargetBlock(jammer, word), isJammer) << word;
    }
    // One matching word is enough. A normal panel belongs to neither group.
    EXPECT_TRUE(BlockUtility::containsTargetBlock(jammer, {"block_positive", "block_negative"}));
    EXPECT_FALSE(BlockUtility::containsTargetBlock(red, {"block_positive", "block_negative"}));
}

TEST(BlockUtilityTest, TheFarthestPanelOfAChain) {
    BoardBox box;
    std::list<Block*> chain;
    for (auto [x, depth] : {std::pair(100, 0), {200, 1}, {300, 2}, {400, 2}}) {
        chain.push_back(box.put(BlockAttribute::Red, static_cast<float>(x), 200));
        chain.back()->chainDepth = depth;
    }
    Block* first = chain.front();
    Block* last = chain.back();
    // Two panels share the greatest depth of 2, at 300 and 400; the one at 400 lies farther from
    // the start at 100. A missing start or an empty chain gives no panel.
    EXPECT_EQ(BlockUtility::getChainFarthestBlock(first, chain), last);
    EXPECT_EQ(BlockUtility::getChainFarthestBlock(first, {first}), first);
    EXPECT_EQ(BlockUtility::getChainFarthestBlock(nullptr, chain), nullptr);
    EXPECT_EQ(BlockUtility::getChainFarthestBlock(first, {}), nullptr);
    EXPECT_EQ(BlockUtility::getDeepestBlocks(chain).size(), 2u);

    BlockUtility::sortBlockDepth(chain, false);
    std::vector<int> numbers;
    for (Block* block : chain) numbers.push_back(block->data.getSerialId());
    // False puts the deepest first. Panels 3 and 4 both have depth 2, so the sort must be stable.
    EXPECT_EQ(numbers, (std::vector{3, 4, 2, 1}));  // equal ones keep their order
}

TEST(BlockUtilityTest, ChainsAreRated) {
    // Chains below 4 rate 0, even with a negative count, and from 12 on the rating no longer
    // rises.
    for (auto [count, level] : {std::pair(-5, 0), {3, 0}, {4, 4}, {12, 12}, {40, 12}}) {
        EXPECT_EQ(BlockUtility::getBlockEvaluation(count), level) << count;
    }
}

TEST(BlockUtilityTest, NewPanelsTakeTheStatusesInForce) {
    BoardBox box;
    box.addStatus<Battle::DropVirusStatusNode>(box.boardNode(), "val", 2.9f, "vals", "fix");
    box.addStatus<Battle::DisPanelStatusNode>(box.boardNode(), "attribute", 1);
    Battle::BlockData record;
    record.setType(BlockType::Normal);
    record.setAttribute(BlockAttribute::Red);
    // The record already has a virus here, and the call adds the strength that the status gives:
    // 2.9 is cut to the whole number 2.
    record.setVirus(1);
    BlockUtility::setBlockStatusFlags(record);
    EXPECT_TRUE(record.grayOut);
    EXPECT_EQ(record.virusValueFix, 2);
    record.setType(BlockType::Bomb);
    record.virusValueRate = 0.5f;
    record.virusValueFix = 0;
    // The same record goes through again, so the flag has to be cleared as well as set: the bomb
    // is still red but isn't grayed out. With a rate already present, the fixed value stays 0.
    BlockUtility::setBlockStatusFlags(record);
    EXPECT_FALSE(record.grayOut);
    EXPECT_EQ(record.virusValueFix, 0);
}

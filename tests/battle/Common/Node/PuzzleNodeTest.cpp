#include "Classes/Battle/Common/Node/PuzzleNode.h"
#include "Classes/Battle/Common/Status/Board/ColorGainStatusNode.h"
#include "Classes/Battle/Common/Status/Board/DisHeartStatusNode.h"
#include "Classes/Battle/Common/Status/Board/DisPanelStatusNode.h"
#include "Classes/Battle/Common/Status/Board/EnhanceBlockStatusNode.h"
#include "Classes/Battle/Common/Status/Board/InvalidateDisPanelStatusNode.h"
#include "Classes/Battle/Common/Status/Board/StatusPanelStatusNode.h"
#include "Classes/Battle/Common/Status/Drop/DropVirusStatusNode.h"
#include "Classes/Battle/Puzzle/Block/BlockType.h"
#include "tests/battle/Common/Duel.h"

#include <gtest/gtest.h>

using namespace Battle;

namespace {

const auto kRed = BlockAttribute::Red, kBlue = BlockAttribute::Blue, kHeart = BlockAttribute::Heal;
const auto kNormal = BlockType::Normal, kBomb = BlockType::CrackBomb;

struct PuzzleNodeTest : testing::Test {
    Duel duel{{{Fighter::Red, 1000, 0, 0}, {Fighter::Blue, 1000, 0, 0}}, {{Fighter::Red, 1000, 0, 0}}};
    PuzzleNode& board = *PuzzleNode::getInstance();
};

TEST_F(PuzzleNodeTest, ThresholdsFollowTheStage) {
    EXPECT_EQ(board.getBlockCrashCount(), 6);
    EXPECT_EQ(board.getBlockBombCount(), 12);
    board.GetModel()->SetValue("crash_panel_materials", 8);
    EXPECT_EQ(board.getBlockCrashCount(), 8);
    EXPECT_EQ(board.getBlockBombCount(), 14);
    EXPECT_EQ(board.getCrashPanelMaterialsOffset(), 2);
    EXPECT_FLOAT_EQ(board.getBlockRatio(kHeart), 0.2f);
    EXPECT_EQ(board.getBlockRatio(BlockAttribute::None), 0);
}

TEST_F(PuzzleNodeTest, PanelsAreEnhancedForTheUnitInFront) {
    EXPECT_TRUE(board.isEnhanceBlockUnweakened(kNormal, kRed));
    duel.addStatus<EnhanceBlockStatusNode>(duel.unit(2), "block_type", "block_red", "color", "red", "val",
                                           3.0f);
    EXPECT_TRUE(board.hasActiveEnhanceBlockStatus());
    EXPECT_EQ(board.getEnhanceBlockValue(kNormal, kRed), 1) << "another unit's";
    for (float value : {0.5f, 2.0f}) {
        duel.addStatus<EnhanceBlockStatusNode>(duel.unit(1), "block_type", "block_red", "color", "red", "val",
                                               value);
    }
    EXPECT_EQ(board.getEnhanceBlockValue(kNormal, kRed), 0.5f) << "the first";
    EXPECT_EQ(board.getEnhanceBlockValue(kNormal, kBlue), 1);
    EXPECT_FALSE(board.isEnhanceBlockUnweakened(kNormal, kRed));
    EXPECT_TRUE(board.isEnhancedTargetType(kNormal));
    EXPECT_FALSE(board.isEnhancedTargetType(kBomb));
    EXPECT_EQ(board.getEnhanceBlockAttributes(), (std::vector{kRed, kRed}));

    EXPECT_EQ(board.getStatusPanelEnhanceValue(kNormal, kRed), 1);
    for (float value : {0.5f, 2.0f}) {
        duel.addStatus<StatusPanelStatusNode>(duel.unit(1), "block_type", "block_red", "color", "red", "val",
                                              value);
    }
    EXPECT_EQ(board.getStatusPanelEnhanceValue(kNormal, kRed), 2) << "the newest";
    EXPECT_TRUE(board.hasActiveStatusPanel());
}

TEST_F(PuzzleNodeTest, SealsOnTheBoardCanBeLifted) {
    duel.addStatus<DisHeartStatusNode>(&board, "effect", "dis_heart");
    duel.addStatus<DisPanelStatusNode>(&board, "attribute", 1);
    EXPECT_TRUE(board.hasDisHeartStatus());
    EXPECT_EQ(board.getStatusNodes().size(), 2u);
    EXPECT_EQ(board.getDisPanelAttributes(nullptr, false), (std::vector{kRed, kHeart}));
    duel.addStatus<InvalidateDisPanelStatusNode>(duel.unit(1), "block_type", "heal");
    EXPECT_EQ(board.getDisPanelAttributes(nullptr, false), std::vector{kRed});
    EXPECT_EQ(board.getDisPanelAttributes(duel.unit(2), false), (std::vector{kRed, kHeart}));
    EXPECT_EQ(board.getDisPanelAttributes(nullptr, true), (std::vector{kRed, kHeart}));
}

TEST_F(PuzzleNodeTest, EnemiesGainFromAColourWhileTheyLive) {
    duel.addStatus<ColorGainStatusNode>(duel.enemy(1), "color", "red");
    EXPECT_TRUE(board.isColorGainTarget(kNormal, kRed));
    EXPECT_FALSE(board.isColorGainTarget(kNormal, kBlue));
    EXPECT_FALSE(board.isColorGainTarget(kBomb, kRed));
    duel.enemy(1)->damaged(1000, true);
    EXPECT_FALSE(board.isColorGainTarget(kNormal, kRed));
}

}  // namespace

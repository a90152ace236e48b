/*
 * Adds statuses to a BoardBox and reads back through the PuzzleCondition singleton what they do to
 * the colour shares, the reach of bombs and the chain a bomb needs. The singleton outlives the
 * boxes, so what it answers depends on the box set up last.
 */
#include "Classes/Battle/Common/Status/Board/ChangeBombRangeStatusNode.h"
#include "Classes/Battle/Common/Status/Board/CrashConditionStatusNode.h"
#include "Classes/Battle/Common/Status/Board/CrashPanelCountStatusNode.h"
#include "Classes/Battle/Common/Status/Drop/ChangePanelRatioStatusNode.h"
#include "Classes/Battle/Common/Status/Drop/InvalidateChangePanelRatioStatusNode.h"
#include "Classes/Battle/Puzzle/Board/PuzzleCondition.h"
#include "tests/battle/Puzzle/BoardBox.h"

using Ratio = Battle::ChangePanelRatioStatusNode;

namespace {

constexpr int kSkill = 1, kAbility = 2;

float share(BlockAttribute color) {
    return PuzzleCondition::getInstance().getBlockGenRatios()[static_cast<std::size_t>(color)];
}

}  // namespace

TEST(PuzzleConditionTest, StatusesChangeTheColours) {
    BoardBox box;
    auto addRed = [&box](int kind, float ratio) {
        box.addStatus<Ratio>(box.party(), "status", "red", "val", ratio, "skill_kind_type", kind);
    };
    // Each share is a ratio divided by the sum of all. An ability of 0.5 takes the place of 0.2,
    // and the sum grows from 1 to 1.3. The second adds another 0.3, giving 0.8 of 1.6. The skill
    // leaves 0.6 of 1.4, and Heal shrinks along with the sum.
    EXPECT_FLOAT_EQ(share(BlockAttribute::Red), 0.2f);
    addRed(kAbility, 0.5f);
    EXPECT_FLOAT_EQ(share(BlockAttribute::Red), 0.5f / 1.3f);
    addRed(kAbility, 0.5f);
    EXPECT_FLOAT_EQ(share(BlockAttribute::Red), 0.8f / 1.6f);
    addRed(kSkill, 0.6f);  // takes the place of both
    EXPECT_FLOAT_EQ(share(BlockAttribute::Red), 0.6f / 1.4f);
    EXPECT_FLOAT_EQ(share(BlockAttribute::Heal), 0.2f / 1.4f);

    BoardBox shielded;
    shielded.addStatus<Ratio>(shielded.party(), "status", "red", "val", 0.6f);
    shielded.addStatus<Battle::InvalidateChangePanelRatioStatusNode>(shielded.party(), "color", "red");
    // The shield cancels the 0.6 added before it.
    EXPECT_FLOAT_EQ(share(BlockAttribute::Red), 0.2f);
}

TEST(PuzzleConditionTest, BombsReachAsFarAsTheyAreStrong) {
    BoardBox box;
    const auto& condition = PuzzleCondition::getInstance();
    EXPECT_EQ(condition.getBombBurstRangeRate(0), 0);
    EXPECT_EQ(condition.getBombBurstRangeRate(12), 1);
    EXPECT_EQ(condition.getBombBurstRangeRate(100), 4.4f);
    // This is no exact inverse of the function above: 12 gives the rate 1, but the rate 1 gives
    // 13. A negative rate still gives 1.
    for (auto [rate, size] : {std::pair(-1.0f, 1.0f), {0.5f, 12.0f}, {1.0f, 13.0f}, {4.4f, 46.0f}}) {
        EXPECT_EQ(condition.getBombSizeFromBurstRangeRate(rate), size) << rate;
    }
    EXPECT_EQ(condition.getChangeBombBurstRangeRate(), 1);
    box.addStatus<Battle::ChangeBombRangeStatusNode>(box.unit(), "val", 1.5f);
    EXPECT_EQ(condition.getChangeBombBurstRangeRate(), 1.5f);
    EXPECT_EQ(condition.getBombBurstRangeRate(12), 1.5f);
}

TEST(PuzzleConditionTest, ABombNeedsALongChain) {
    BoardBox box;
    const auto& condition = PuzzleCondition::getInstance();
    EXPECT_EQ(condition.getBombCount(), 6);
    box.addStatus<Battle::CrashPanelCountStatusNode>(box.unit(), "val", 8.0f);
    EXPECT_EQ(condition.getBombCount(), 8);
    // Here -20 ends at 1, not below it.
    box.addStatus<Battle::CrashConditionStatusNode>(box.unit(), "val", -20.0f);  // the other no longer counts
    EXPECT_EQ(condition.getBombCount(), 1);
}

TEST(PuzzleConditionTest, ItKnowsNoBoardAfterTheBattle) {
    { BoardBox box; }
    EXPECT_EQ(PuzzleCondition::getInstance().getPuzzleNode(), nullptr);
    // With a board and no status it was 6.
    EXPECT_EQ(PuzzleCondition::getInstance().getBombCount(), 12);
}

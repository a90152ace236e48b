/*
 * Holds the tables of what each kind of panel allows: touching, breaking, freezing, chaining and
 * changing. The rules are static and read the running battle, so each test first sets up a box and
 * then changes the unit's statuses or the battle's state. The answers are collected as lists of
 * kind numbers, so that a new kind or a changed rule shows up as a different text.
 */
#include "Classes/Battle/Common/Status/Board/PanelBreakStatusNode.h"
#include "Classes/Battle/Common/Status/Tolerance/ToleranceStatusNode.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Puzzle/Block/BlockConditions.h"
#include "tests/battle/Puzzle/BoardBox.h"

using Battle::PanelBreakStatusNode;
using Battle::ToleranceStatusNode;
using Burst = BlockConditions::Burst;
using Touching = BlockConditions::Touch;

namespace {

// The numbers of the kinds for which the rule says yes.
std::string kindsWith(bool (*isAllowed)(BlockType)) {
    std::string kinds;
    // Tries each value of a byte, also those without a named kind, so a rule that says yes to
    // unknown numbers would be noticed. The trailing space keeps two joined lists apart.
    for (int type = 0; type < 256; ++type) {
        if (isAllowed(static_cast<BlockType>(type))) kinds += std::to_string(type) + " ";
    }
    return kinds;
}

}  // namespace

TEST(BlockRulesTest, EachKindHasItsRules) {
    BoardBox box;
    EXPECT_EQ(kindsWith(Touching::isTouchableType), "2 3 9 11 16 19 20 255 ");
    EXPECT_EQ(kindsWith(Touching::isUnTouchableType), "4 5 6 12 14 18 21 ");
    EXPECT_EQ(kindsWith(Touching::isNeedShowCrackPreviewType), "1 2 3 9 11 16 19 20 255 ");
    EXPECT_EQ(kindsWith(BlockConditions::Physics::isSelectedFrozenType),
              "1 2 3 4 5 6 9 11 12 14 16 18 19 20 21 255 ");
    EXPECT_EQ(kindsWith(BlockConditions::NormalChainProbe::isProbeableType),
              "2 3 5 6 9 11 12 14 16 19 20 255 ");
    EXPECT_EQ(kindsWith(BlockConditions::ChangeBlockSkill::isChangeableToSomeType), "3 255 ");
    EXPECT_EQ(kindsWith(BlockConditions::DarkOut::isTargetType), "1 2 3 9 14 255 ");
    EXPECT_EQ(kindsWith(BlockConditions::StatusEnhanceBlock::isTargetType), "2 3 4 5 6 11 18 255 ");
    // Without a status nothing in these two groups can be broken, by touch or by burst; the next
    // test adds what allows it.
    EXPECT_EQ(kindsWith(Touching::isTouchBreakTarget) + kindsWith(Burst::isBurstBreakTarget), "");
}

TEST(BlockRulesTest, StatusesLetTheUnitBreakMore) {
    struct Case {
        const char* name;
        const char* status;  // its kind of panel, and how it may break
        const char* option;
        const char* byTouch;
        const char* byBurst;
    };
    // The option picks the way: touch, burst or all for both. A status for time bombs also covers
    // the fixed ones (5 and 6) and one for jammers the coloured ones (4 and 18), but color_jammer
    // gives 18 alone.
    for (const Case& c : {Case{"fixed time bombs are time bombs", "time_bomb", "touch", "5 6 ", ""},
                          Case{"coloured jammers are jammers", "jammer", "burst", "", "4 18 "},
                          Case{"but not the other way round", "color_jammer", "all", "18 ", "18 "},
                          Case{"poison asks for a tolerance", "poison", "all", "", ""},
                          Case{"hacking panels break by bursts only", "hacking", "all", "", "20 "},
                          Case{"no kind: frozen panels", "", "all", "0 ", "0 "}}) {
        // A new box for each case, or the statuses of earlier cases would still be in force and
        // add their kinds.
        BoardBox box;
        box.addStatus<PanelBreakStatusNode>(box.unit(), "block_type", c.status, "option", c.option);
        EXPECT_EQ(kindsWith(Touching::isTouchBreakTarget), c.byTouch) << c.name;
        EXPECT_EQ(kindsWith(Burst::isBurstBreakTarget), c.byBurst) << c.name;
    }
    BoardBox box;
    // This box has no break status: the tolerance alone makes poison breakable. The expected text
    // holds 19 twice, once for touch and once for burst.
    auto* tolerance = box.addStatus<ToleranceStatusNode>(box.unit(), "target", "poison", "val", -1.0f);
    EXPECT_EQ(kindsWith(Touching::isTouchBreakTarget) + kindsWith(Burst::isBurstBreakTarget), "19 19 ");
    // A tolerance with nothing left no longer counts, even while its node is still on the unit.
    tolerance->setToleranceCount(0);
    EXPECT_EQ(kindsWith(Touching::isTouchBreakTarget), "");
}

TEST(BlockRulesTest, TheLaserTouchesEverything) {
    BoardBox box;
    // The state overrules the table: nothing is untouchable any more, while bursts neither break
    // nor use tolerances. Being touchable still doesn't mean that the laser breaks a worm.
    box.enterState(Battle::StateId::Laser);
    EXPECT_TRUE(Touching::isTouchableType(BlockType::Worm));
    EXPECT_EQ(kindsWith(Touching::isUnTouchableType), "");
    EXPECT_TRUE(Touching::isTouchToleranceTarget(BlockType::Jammer));
    EXPECT_EQ(kindsWith(Burst::isBurstBreakTarget) + kindsWith(Burst::isBurstToleranceTarget), "");
    EXPECT_FALSE(Touching::isTouchBreakTargetInLaserBreak(BlockType::Worm));
}

TEST(BlockRulesTest, VirusTolerancesAreCounted) {
    BoardBox box;
    auto* tolerance =
        box.addStatus<ToleranceStatusNode>(box.unit(), "target", "virus", "val", 1.0f, "count", 3);
    auto* endless = box.addStatus<ToleranceStatusNode>(box.unit(), "target", "virus", "val", -1.0f);
    // A call for another kind has to leave the virus tolerance alone, so its three taps remain.
    Touching::initToleranceTapCount(BlockType::Poison);
    EXPECT_EQ(tolerance->getTapCount(), 3);
    Touching::initToleranceTapCount(BlockType::Virus);
    // Together with the call before, this takes the taps from 3 to 1.
    Touching::checkToleranceTapCount(BlockType::Virus);
    EXPECT_EQ(tolerance->getTapCount(), 1);
    Touching::checkToleranceCount(BlockType::Virus);
    // The count has to stop at 0. Going on to -1 would turn a used-up tolerance into an endless
    // one, which reads -1 and is never reduced.
    Touching::checkToleranceCount(BlockType::Virus);  // used up by now
    EXPECT_EQ(tolerance->getToleranceCount(), 0);
    EXPECT_EQ(tolerance->getTapCount(), 0);
    EXPECT_EQ(endless->getToleranceCount(), -1);
    EXPECT_EQ(endless->getTapCount(), 0);
}

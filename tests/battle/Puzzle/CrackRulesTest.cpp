#include "Classes/Battle/Common/Status/Board/CrashConditionStatusNode.h"
#include "Classes/Battle/Common/Status/Board/CrashPanelCountStatusNode.h"
#include "Classes/Battle/Common/Status/Board/DimensionShieldStatusNodeBase.h"
#include "Classes/Battle/Common/Status/Board/MulticolorChainStatusNode.h"
#include "Classes/Battle/Common/Status/Board/PanelBreakStatusNode.h"
#include "Classes/Battle/Common/Status/Tolerance/ToleranceStatusNode.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/Puzzle/Block/BlockManager.h"
#include "Classes/Battle/Puzzle/Block/MinimumBlockInfo.h"
#include "tests/battle/Puzzle/BoardBox.h"

#include <functional>

using Battle::MessageType::BlockBurstEnd;

namespace {

constexpr BlockAttribute kRed = BlockAttribute::Red, kGreen = BlockAttribute::Green;

void putRow(BoardBox& box, int count) {
    for (int i = 0; i < count; ++i) box.put(kRed, 70 + 100.0f * static_cast<float>(i), 200);
}

}  // namespace

TEST(CrackRulesTest, StatusesChangeTheLengthThatLeavesACrashPanel) {
    struct Case {
        const char* name;
        int length;
        std::function<void(BoardBox&)> prepare;
        unsigned value;  // of the crash panel; 0: none
    };
    auto condition = [](float change) {
        return [=](BoardBox& box) {
            box.addStatus<Battle::CrashConditionStatusNode>(box.unit(), "val", change);
        };
    };
    auto counts = [](float small, float big) {
        return [=](BoardBox& box) {
            box.addStatus<Battle::CrashPanelCountStatusNode>(box.unit(), "val", small, "rate", big);
        };
    };
    const Case cases[] = {
        {"five are too few", 5, [](BoardBox&) {}, 0},
        {"two fewer needed", 4, condition(-2), 6},
        {"... but not three", 3, condition(-2), 0},
        {"as few as can be", 3, condition(-1e30f), 127},
        {"small ones from three", 3, counts(3, 12), 6},
        {"big ones from four", 4, counts(3, 4), 12},
        {"a condition rules out the counts", 4, [&](BoardBox& box) { condition(1)(box), counts(3, 4)(box); },
         0},
    };
    for (const Case& c : cases) {
        BoardBox box;
        putRow(box, c.length);
        c.prepare(box);
        box.tapFirst();
        const Block* last = box.panels.back();
        const bool stays = last->isOnBoard() && last->data.getType() != BlockType::Normal;
        EXPECT_EQ(stays ? last->data.getBlockValue() : 0, c.value) << c.name;
    }
}

TEST(CrackRulesTest, SomePanelsWithstandTheChain) {
    BoardBox box;
    putRow(box, 5);
    box.panels[1]->setFrozenStatus(1);
    box.panels[2]->data.setType(BlockType::Durable);
    box.panels[2]->data.setBlockValue(3);
    box.panels[2]->updateAppearance();
    EXPECT_EQ(box.tapFirst(), "1: 255/255, 4: 255/255, 5: 255/255");
    EXPECT_FALSE(box.panels[1]->isFrozenStatus());
    EXPECT_EQ(box.panels[2]->data.getBlockValue(), 2u);
    EXPECT_EQ(box.board->getBlockManager()->getReserveCount(), 3);
    for (int i : {1, 2}) {
        EXPECT_EQ(box.panels[i]->getCurrentState(), Block::BlockState::Idle);
        EXPECT_EQ(box.panels[i]->chainDepth, -1);
        EXPECT_EQ(box.panels[i]->chainParent, nullptr);
    }
}

TEST(CrackRulesTest, WhereTheUnitBreaksIceItCounts) {
    BoardBox box;
    putRow(box, 3);
    box.panels[1]->setFrozenStatus(1);
    box.addStatus<Battle::PanelBreakStatusNode>(box.unit(), "block_type", "freeze", "option", "all");
    EXPECT_EQ(box.tapFirst(), "1: 255/255, 2: 255/255, 3: 255/255");
    ASSERT_EQ(box.board->getBrokenBlockKinds().size(), 1u);
    EXPECT_EQ(box.board->getBrokenBlockKinds()[0].attribute, kRed);
}

TEST(CrackRulesTest, CrackBombsTakeOthersAlong) {
    // The second bomb lies in the blast of the first, the last panel only in that of the second.
    auto put = [](BoardBox& box) {
        box.put(BlockType::CrackBomb, kRed, 100, 200, 12);
        box.put(kGreen, 190, 230);
        box.put(BlockType::CrackBomb, kGreen, 220, 170, 12);
        box.put(kGreen, 340, 200);
        box.put(kRed, 600, 200);
    };
    {
        BoardBox box;
        put(box);
        EXPECT_EQ(box.tapFirst(), "1: 3/255, 2: 255/3, 3: 3/3, 4: 255/3");
        EXPECT_TRUE(box.panels[4]->isOnBoard());
    }
    {
        BoardBox box;
        put(box);
        box.addStatus<Battle::DimensionShieldStatusNodeBase>(box.boardNode(), "x", 220.0f, "y", 170.0f, "w",
                                                             20.0f, "h", 20.0f);
        EXPECT_EQ(box.tapFirst(), "1: 3/255, 2: 255/3") << "a shield lies over the second bomb";
        EXPECT_EQ(box.panels[2]->chainDepth, -1);
    }
}

TEST(CrackRulesTest, StatusesLetOtherColoursJoin) {
    BoardBox box;
    box.put(kRed, 100, 200);
    box.put(kGreen, 200, 200);
    box.put(BlockAttribute::Blue, 300, 200);
    box.addStatus<Battle::MulticolorChainStatusNode>(box.unit(), "color", "block_green", "status", "normal");
    EXPECT_EQ(box.tapFirst(), "1: 255/255, 2: 255/255");

    for (const char* type : {"jammer", "color_jammer"}) {
        BoardBox jammed;
        jammed.put(kRed, 100, 200);
        jammed.put(BlockType::ColorJammer, kGreen, 200, 200);
        jammed.addStatus<Battle::MulticolorChainStatusNode>(jammed.unit(), "block_type", type);
        EXPECT_EQ(jammed.tapFirst(), "1: 255/255, 2: 18/255") << type;
    }
}

TEST(CrackRulesTest, HackingPanelsTakeTapsUnlessTheUnitStandsIt) {
    for (bool isProtected : {false, true}) {
        BoardBox box;
        box.put(BlockType::Hacking, kRed, 100, 200, 2);
        box.put(BlockType::Hacking, kRed, 200, 200, 3);
        if (isProtected) {
            box.addStatus<Battle::ToleranceStatusNode>(box.unit(), "target", "hacking", "val", -1.0f);
        }
        box.tapFirst();
        EXPECT_EQ(Battle::PartyNode::currentUnit()->tapHackCount, isProtected ? 0 : 3);
    }
}

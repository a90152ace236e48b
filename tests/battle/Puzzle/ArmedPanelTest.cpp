// Panels that go off after the burst that armed them.
#include "Classes/Battle/Common/Status/Board/PanelBreakStatusNode.h"
#include "Classes/Battle/Common/Status/Drop/DropBlockStatusNode.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/Puzzle/Block/BlockManager.h"
#include "Classes/Battle/Puzzle/Block/Bomb/BombBlockCore.h"
#include "Classes/Battle/Puzzle/Block/MinimumBlockInfo.h"
#include "Classes/Battle/Puzzle/Burst/PaintProbe.h"
#include "Classes/Battle/Puzzle/Burst/RemainBurstController.h"
#include "tests/battle/Puzzle/BoardBox.h"

using Battle::MessageType::BlockBurstEnd;

namespace {

constexpr BlockAttribute kRed = BlockAttribute::Red, kGreen = BlockAttribute::Green;

// Broken panels are replaced from a reserve, so right after a burst this tells how many have been
// broken.
int countNewPanels(const BoardBox& box) {
    return box.board->getBlockManager()->getReserveCount();
}

}  // namespace

TEST(ArmedPanelTest, ABigCrashPanelBlowsUpWhatIsAroundIt) {
    BoardBox box;
    // The two green panels lie 129 to the right and 131 above. The reach for a value of 12 falls
    // between these numbers, so the first is hit and the second isn't.
    box.put(BlockType::Bomb, kRed, 320, 200, 12);
    box.put(kGreen, 449, 200);
    box.put(kGreen, 320, 331);
    // Each entry reads as a running number, then the kind that broke and the kind that broke it,
    // with 255 for an ordinary panel or tap. The blast itself is the "7/7" and doesn't raise the
    // number: the crash panel is 1, and the neighbour becomes 2.
    EXPECT_EQ(box.tapFirst(), "1: 2/255, 1: 7/7, 2: 255/7");
    EXPECT_TRUE(box.panels[2]->isOnBoard());
    // One for the crash panel and one for the neighbour it hit.
    EXPECT_EQ(countNewPanels(box), 2);
    box.step(2);
    EXPECT_FALSE(box.panels[0]->isOnBoard());
    EXPECT_EQ(box.count(BlockBurstEnd), 1);
}

TEST(ArmedPanelTest, AColourBreakStrikesAllOfItsColour) {
    BoardBox box;
    box.put(BlockType::ColorBreak, kRed, 100, 200);
    box.put(kRed, 300, 200);
    box.put(kRed, 500, 200);
    box.put(kGreen, 300, 400);
    // Unlike a crash panel, the colour break reports its own going off last, after the panels it
    // struck. The green panel is missing because only red is struck.
    EXPECT_EQ(box.tapFirst(), "1: 9/255, 2: 255/10, 3: 255/10, 1: 10/10");
    EXPECT_EQ(countNewPanels(box), 3);
    // The position is that of the last panel struck, not of the one tapped, and it is given in
    // world coordinates.
    EXPECT_EQ(box.last(BlockBurstEnd)->GetValue<Vec2>("last_burst_pos"),
              box.board->convertToWorldSpace({500, 200}));
}

TEST(ArmedPanelTest, TheyGoOffOneAfterTheOther) {
    // The crash panel takes the colour break along, which strikes the far one of its colour.
    BoardBox box;
    // The colour break lies 100 away and within reach. The panel at 500 is 400 away, so only the
    // colour break can get at it.
    box.put(BlockType::Bomb, kRed, 100, 200, 12);
    box.put(BlockType::ColorBreak, kGreen, 200, 200);
    box.put(kGreen, 500, 200);
    // The second panel is broken by the blast (9/7), but the third already counts as the colour
    // break's work (255/10).
    EXPECT_EQ(box.tapFirst(), "1: 2/255, 1: 7/7, 2: 9/7, 3: 255/10, 2: 10/10");
}

TEST(ArmedPanelTest, SomePanelsWithstandABlast) {
    for (bool breaksIce : {false, true}) {
        BoardBox box;
        // The four others all lie 100 away, so whatever stays on the board does so because of its
        // kind and not because of the distance.
        box.put(BlockType::Bomb, kRed, 320, 200, 12);
        Block* frozen = box.put(kGreen, 420, 200);
        frozen->setFrozenStatus(1);
        Block* durable = box.put(BlockType::Durable, kGreen, 220, 200, 3);
        Block* magnet = box.put(BlockType::Magnet, kGreen, 320, 300, 7);
        Block* jammer = box.put(BlockType::Jammer, BlockAttribute::None, 320, 100);
        if (breaksIce) {
            // With this status the frozen panel breaks in the same blast instead of only losing
            // its ice.
            box.addStatus<Battle::PanelBreakStatusNode>(box.unit(), "block_type", "freeze", "option", "all");
        }
        EXPECT_EQ(box.tapFirst(), breaksIce ? "1: 2/255, 1: 7/7, 2: 255/7" : "1: 2/255, 1: 7/7");
        EXPECT_FALSE(frozen->isFrozenStatus());
        // The blast takes one layer off, from 3 to 2.
        EXPECT_EQ(durable->data.getBlockValue(), 2u);
        // The crash panel isn't counted here, so without the status the list stays empty.
        EXPECT_EQ(box.board->getBrokenBlockKinds().size(), breaksIce ? 1u : 0u);
        for (Block* block : {durable, magnet, jammer}) {
            EXPECT_TRUE(block->isOnBoard());
            // Having been hit must leave no trace: the panels are idle again, belong to no chain
            // and carry no mark of the blast, as if they had not been touched.
            EXPECT_EQ(block->getCurrentState(), Block::BlockState::Idle);
            EXPECT_EQ(block->chainDepth, -1);
            EXPECT_EQ(block->chainParent, nullptr);
            EXPECT_FALSE(block->data.bomBreak);
        }
    }
}

TEST(ArmedPanelTest, CrackBombsPassABlastOn) {
    // Both crack bombs lie in each other's reach, the last panel only in that of the second.
    auto putRest = [](BoardBox& box) {
        box.put(BlockType::CrackBomb, kGreen, 200, 200, 12);
        box.put(BlockType::CrackBomb, kGreen, 300, 200, 12);
        box.put(BlockAttribute::Blue, 420, 200);
    };
    {
        BoardBox box;
        box.put(BlockType::Bomb, kRed, 100, 200, 12);
        putRest(box);
        // The crash panel reaches only the first crack bomb. From there on the chain keeps the
        // cause 7 of the first blast.
        EXPECT_EQ(box.tapFirst(), "1: 2/255, 1: 7/7, 2: 3/7, 3: 3/7, 4: 255/7");
    }
    {
        BoardBox box;
        box.put(BlockType::ColorBreak, kGreen, 300, 400);
        putRest(box);
        // Both crack bombs are green and are struck by colour (3/10). The blue panel can only be
        // hit by a crack bomb, so its cause is 3.
        EXPECT_EQ(box.tapFirst(), "1: 9/255, 2: 3/10, 3: 3/10, 4: 255/3, 1: 10/10");
    }
}

TEST(ArmedPanelTest, APaintPanelPaintsItsSectors) {
    constexpr unsigned kRedBit = 1, kBombBit = 32;
    BoardBox box;
    box.put(kRed, 220, 200);
    // The value is a set of bits, and each bit that is set gets an equal sector. With two bits the
    // upper half paints red and the lower half makes bombs.
    Block* paint = box.put(BlockType::Paint, kRed, 320, 200, kRedBit + kBombBit);
    paint->data.setCountDown(2);
    // It lies 10 to the right and 100 up, in the upper half. The next one is 10 to the left and
    // 120 down, in the lower half.
    Block* above = box.put(kGreen, 330, 300);
    Block* below = box.put(BlockType::TimeBomb, kGreen, 310, 80, 3);
    Block* locked = box.put(BlockType::Durable, kGreen, 420, 150, 3);
    Block* farAway = box.put(kGreen, 600, 210);
    // The tap on the ordinary red panel takes the paint panel along as number 2. Painting breaks
    // nothing, so the number stays there.
    EXPECT_EQ(box.tapFirst(), "1: 255/255, 2: 14/255, 2: 15/15");

    EXPECT_EQ(above->data.getType(), BlockType::Normal);
    EXPECT_EQ(above->data.getAttribute(), kRed);
    EXPECT_EQ(below->data.getType(), BlockType::Bomb);
    // The new bomb gets a value of its own and doesn't keep the 3 of the time bomb it was.
    EXPECT_EQ(below->data.getBlockValue(), 8u);
    EXPECT_EQ(below->data.getUnitIndex(), 1);
    EXPECT_NE(dynamic_cast<BombBlockCore*>(below->getCore()), nullptr) << "it must look like one, too";
    EXPECT_EQ(locked->data.getType(), BlockType::Durable);
    EXPECT_EQ(farAway->data.getAttribute(), kGreen);
}

TEST(ArmedPanelTest, TheyMayLeaveBeforeTheyGoOff) {
    for (BlockType type : {BlockType::Bomb, BlockType::ColorBreak, BlockType::Paint}) {
        BoardBox box;
        // Counts what hangs on the board before there are any panels, so that leftovers can be
        // told apart at the end.
        const int furniture = box.board->getChildrenCount();
        box.put(kRed, 100, 200);
        // The RefPtr keeps the block alive while its state is polled, even if the board were to
        // drop it.
        RefPtr<Block> armed = box.put(type, kRed, 200, 200, 12);
        box.put(BlockAttribute::Blue, 400, 200);
        box.tap(box.panels[0]);
        ASSERT_TRUE(box.stepUntil([&] { return armed->getCurrentState() == Block::BlockState::Waiting; }, 3));
        box.stepSeconds(0.9f);
        // Takes the panel away after it was armed but before it goes off. The burst must still
        // come to its end without it.
        armed->coercionDestroy();
        // This reference and the box's list are given up, so that nothing in the test holds on to
        // the removed panel.
        armed = nullptr;
        box.panels.clear();
        EXPECT_TRUE(box.stepUntil([&] { return box.count(BlockBurstEnd) > 0; }, 3));
        // No further panels may appear, or the two counts below could be taken from a board that
        // is still changing.
        box.board->getBlockManager()->stopGenerateBlock();
        box.stepSeconds(2);
        const int panels = static_cast<int>(box.board->getBlockManager()->allBlocks().size());
        EXPECT_EQ(box.board->getChildrenCount(), furniture + panels) << "something of it stays on the board";
    }
}

TEST(ArmedPanelTest, TargetsMayLeaveWhileTheyAreStruck) {
    // The numbers of frames hit different moments of the strike, from its very beginning to well
    // into it.
    for (int frames : {1, 12, 20, 30}) {
        BoardBox box;
        Block* panel = box.put(BlockType::RemainColorBreak, kRed, 100, 200);
        for (float x : {200.0f, 300.0f, 400.0f, 500.0f}) box.put(kRed, x, 300);
        box.board->startBurst(panel);
        box.step(frames);
        // Number 0 is the tapped panel, so these are the first and the last of its four targets.
        box.panels[1]->coercionDestroy();
        box.panels[4]->coercionDestroy();
        EXPECT_TRUE(box.stepUntil([&] { return box.count(BlockBurstEnd) > 0; }, 4)) << frames;
        EXPECT_FALSE(box.board->isBurstRunning());
    }
}

TEST(ArmedPanelTest, SectorsOfPaintStartAtTheRight) {
    BoardBox box;
    Block* paint = box.put(BlockType::Paint, kRed, 300, 200);
    struct Case {
        unsigned colors;
        Vec2 place;  // from the paint panel
        int sector;  // -1: none
    };
    // Sectors run anticlockwise from the right. With three colours each takes 120 degrees: {-50,
    // 20} lies at about 158 degrees and so in sector 1. With seven, {50, -10} lies at about 349
    // degrees, which divided by 51.4 gives sector 6. A place exactly on the starting line, as {70,
    // 0}, belongs to none, nor does one too far away, and without colours there are no sectors.
    for (const Case& c :
         {Case{1, {50, 3}, 0}, Case{1, {-50, -50}, 0}, Case{3, {0, 50}, 0}, Case{3, {-60, -5}, 1},
          Case{3, {70, 0}, -1}, Case{0b111, {-50, 20}, 1}, Case{0b1111, {20, -50}, 3},
          Case{0b1111111, {50, -10}, 6}, Case{1, {400, 3}, -1}, Case{0, {50, 3}, -1}}) {
        paint->data.setBlockValue(c.colors);
        Block* block = box.put(kGreen, 300 + c.place.x, 200 + c.place.y);
        int found = -1, sector = 0;
        // There is one list for each sector, and only this block is offered, so the index of the
        // list that isn't empty is the sector.
        for (const auto& blocks : PaintProbe::decisionPaintedRange(paint, {block}, 81)) {
            if (!blocks.empty()) found = sector;
            ++sector;
        }
        EXPECT_EQ(found, c.sector) << c.colors << " " << c.place.x << " " << c.place.y;
    }
}

TEST(ArmedPanelTest, WhereTwoPlayTheyWaitForPermission) {
    class Patient : public RemainBurstController {
    public:
        using RemainBurstController::RemainBurstController;
        // Does nothing when the wait begins, so the controller stays there until the test itself
        // gives the permission.
        void OnBurstWaitEvent() override {}
    };
    BoardBox box;
    Block* panel = box.put(BlockType::RemainBurst, kRed, 100, 200, 12);
    Patient controller(box.board);
    controller.setBurstLicense(false);
    controller.startFirstCrack(panel);
    controller.update(1);
    // A whole second has passed, and the panel still waits: without permission time alone doesn't
    // set it off.
    EXPECT_TRUE(controller.isBurstWait());
    EXPECT_FALSE(controller.isBurstFinished());
    EXPECT_EQ(panel->getCurrentState(), Block::BlockState::Waiting);
    controller.OnBurstLicenseUnlock();
    // The permission takes effect in the next update, not in the call that grants it.
    controller.update(1);
    EXPECT_TRUE(controller.isBurstFinished());
    EXPECT_EQ(panel->getCurrentState(), Block::BlockState::BurstEnd);
}

TEST(ArmedPanelTest, ATapEndsWithinHalfAMinuteWhateverFallsIn) {
    struct Rain {
        const char* kind;
        float rate, value;
    };
    // At a rate of 1 the falling panels keep bringing new material for the chain. The 31 has five
    // bits set, which gives a paint panel five sectors.
    for (const Rain& rain : {Rain{"color_break", 1, 6}, {"crash", 1, 20}, {"paint", 1, 31}}) {
        BoardBox box;
        box.addStatus<Battle::DropBlockStatusNode>(box.boardNode(), "block_type", rain.kind, "rate",
                                                   rain.rate, "val", rain.value, "max_time_count", 2,
                                                   "max_count", -1);
        box.board->generateInitialBlocks();
        box.stepSeconds(5);
        for (int tap = 0; tap < 3; ++tap) {
            box.enterState(Battle::StateId::PlayerInput);
            // The old messages must go, or the end of the last tap's burst would be taken for the
            // end of this one.
            box.messages.clear();
            box.board->startBurst(box.board->findTouchedBlock({320, 150}));
            EXPECT_TRUE(box.stepUntil([&] { return box.count(BlockBurstEnd) > 0; }, 30))
                << rain.kind << ", tap " << tap;
            box.stepSeconds(3);
        }
    }
}

// Whatever a board holds, each tap on it ends, and only panels are left.
TEST(ArmedPanelTest, NoBoardStopsTheBattle) {
    // Each seed gives another board, and the same seed is meant to bring a failure back, which is
    // why it stands in the messages.
    for (unsigned long seed : {1, 2}) {
        BoardBox box(seed);
        const int furniture = box.board->getChildrenCount();
        for (const char* kind :
             {"crash", "crack_bomb", "color_break", "paint", "durable", "jammer", "color_jammer", "time_bomb",
              "fix_time_bomb", "worm", "damage", "poison", "hacking", "magnet"}) {
            const float value = std::string(kind) == "crash" ? 14 : 3;
            box.addStatus<Battle::DropBlockStatusNode>(box.boardNode(), "block_type", kind, "rate", 0.06f,
                                                       "val", value, "max_time_count", 2, "max_count", -1);
        }
        box.board->generateInitialBlocks();
        box.stepSeconds(5);
        for (int tap = 0; tap < 8; ++tap) {
            SCOPED_TRACE("seed " + std::to_string(seed) + ", tap " + std::to_string(tap));
            box.enterState(Battle::StateId::PlayerInput);
            box.messages.clear();
            Block* target = nullptr;
            // Tries six places from 60 to 510 along one row and takes the first with a panel that
            // can be touched, since not every place need have one.
            for (float x = 60; !target && x < 600; x += 90) target = box.board->findTouchedBlock({x, 150});
            ASSERT_NE(target, nullptr);
            box.board->startBurst(target);
            // An ASSERT, because a burst that hangs would make the remaining taps meaningless.
            ASSERT_TRUE(box.stepUntil([&] { return box.count(BlockBurstEnd) > 0; }, 60));
            box.stepSeconds(3);
        }
        // After eight taps the board may hold its furniture and the living panels. Anything more
        // was left behind by an effect or a broken panel.
        const int panels = static_cast<int>(box.board->getBlockManager()->allBlocks().size());
        EXPECT_EQ(box.board->getChildrenCount(), furniture + panels) << "seed " << seed;
    }
}

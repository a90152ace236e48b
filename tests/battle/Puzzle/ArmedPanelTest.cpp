// Panels that go off after the burst that armed them.
#include "Classes/Battle/Common/Status/PanelBreakStatusNode.h"
#include "Classes/Battle/Puzzle/Block/BlockManager.h"
#include "Classes/Battle/Puzzle/Block/MinimumBlockInfo.h"
#include "Classes/Battle/Puzzle/Burst/RemainBurstController.h"
#include "platform/engine/base/SettingsStore.h"
#include "tests/battle/Puzzle/BoardBox.h"

namespace {

constexpr BlockAttribute kRed = BlockAttribute::Red, kGreen = BlockAttribute::Green;
constexpr int kBurstMessage = 28;

// Taps the first panel and tells what burst: "1: 255/255" is a panel's number, its kind, and whose effect
// broke it.
std::string tapFirst(BoardBox& box) {
    box.tap(box.panels[0]);
    if (!box.stepUntil([&] { return box.count(kBurstMessage) > 0; }, 8)) return "no end";
    std::string text;
    for (const BurstBlockInfo& record :
         box.last(kBurstMessage)->GetValue<std::vector<BurstBlockInfo>>("burst_infos")) {
        text += (text.empty() ? "" : ", ") + std::to_string(record.block->data.getSerialId()) + ": " +
                std::to_string(static_cast<int>(record.blockType)) + "/" +
                std::to_string(static_cast<int>(record.crackerType));
    }
    return text;
}

int countNewPanels(const BoardBox& box) {
    return box.board->getBlockManager()->getReserveCount();
}

}  // namespace

TEST(ArmedPanelTest, ABigCrashPanelBlowsUpWhatIsAroundIt) {
    BoardBox box;
    box.put(BlockType::Bomb, kRed, 320, 200, 12);
    box.put(kGreen, 449, 200);
    box.put(kGreen, 320, 331);
    EXPECT_EQ(tapFirst(box), "1: 2/255, 1: 7/7, 2: 255/7");
    EXPECT_TRUE(box.panels[2]->isOnBoard());
    EXPECT_EQ(countNewPanels(box), 2);
    box.step(2);
    EXPECT_FALSE(box.panels[0]->isOnBoard());
    EXPECT_EQ(box.count(kBurstMessage), 1);
}

TEST(ArmedPanelTest, AColourBreakStrikesAllOfItsColour) {
    BoardBox box;
    box.put(BlockType::ColorBreak, kRed, 100, 200);
    box.put(kRed, 300, 200);
    box.put(kRed, 500, 200);
    box.put(kGreen, 300, 400);
    EXPECT_EQ(tapFirst(box), "1: 9/255, 2: 255/10, 3: 255/10, 1: 10/10");
    EXPECT_EQ(countNewPanels(box), 3);
    EXPECT_EQ(box.last(kBurstMessage)->GetValue<Vec2>("last_burst_pos"),
              box.board->convertToWorldSpace({500, 200}));
}

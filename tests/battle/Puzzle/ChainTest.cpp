#include "Classes/Battle/Puzzle/Block/BlockManager.h"
#include "Classes/Battle/Puzzle/Burst/AreaDecision.h"
#include "Classes/Battle/Puzzle/Burst/NormalChainProbe.h"
#include "Classes/Battle/Puzzle/Burst/RadiusDecision.h"
#include "Classes/Battle/Puzzle/Burst/RadiusLineDecision.h"
#include "tests/battle/Puzzle/BoardBox.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

constexpr BlockAttribute kRed = BlockAttribute::Red, kBlue = BlockAttribute::Blue;

// "1:0 2:1": the panels' numbers with their depths.
std::string describe(const std::list<Block*>& chain) {
    std::string text;
    for (const Block* block : chain) {
        text += (text.empty() ? "" : " ") + std::to_string(block->data.getSerialId()) + ":" +
                std::to_string(block->chainDepth);
    }
    return text;
}

std::string probe(Block* tapped) {
    return describe(NormalChainProbe().probeTap(tapped, true));
}

}  // namespace

TEST(ChainTest, LinksWhatTheEyeExpects) {
    struct Case {
        const char* name;
        float blueHeight;  // of a panel above the gap between the first two; 0: none
        int tapped;
        const char* chain;
    };
    const Case cases[] = {
        {"from the end", 0, 1, "1:0 2:1 3:2"},
        {"from the middle", 0, 2, "1:1 2:0 3:1"},
        {"another panel lies across the line", 243, 1, "1:0"},
        {"the others still link", 243, 3, "2:1 3:0"},
        {"it just clears the line", 244, 1, "1:0 2:1 3:2"},
    };
    for (const Case& c : cases) {
        BoardBox box;
        Block* reds[] = {box.put(kRed, 100, 200), box.put(kRed, 200, 200), box.put(kRed, 300, 200)};
        if (c.blueHeight > 0) box.put(kBlue, 150, c.blueHeight);
        EXPECT_EQ(probe(reds[c.tapped - 1]), c.chain) << c.name;
    }
}

TEST(ChainTest, ReachesLessThan170Points) {
    for (float distance : {169.0f, 170.0f}) {
        BoardBox box;
        Block* first = box.put(kRed, 100, 200);
        box.put(kRed, 100 + distance, 200);
        EXPECT_EQ(probe(first), distance < 170 ? "1:0 2:1" : "1:0");
    }
}

#include "Classes/Battle/Common/Status/ChangePanelMaxStatusNode.h"
#include "Classes/Battle/Common/Status/DropBlockStatusNode.h"
#include "Classes/Battle/Puzzle/Block/BlockConditions.h"
#include "Classes/Battle/Puzzle/Block/BlockManager.h"
#include "tests/battle/Puzzle/BoardBox.h"

using Battle::DropBlockStatusNode;

namespace {

// "210 yellow, 265 jammer": where it falls, and what it is.
std::string describe(const std::vector<Battle::BlockData>& records) {
    static const char* const kColors[] = {"", "red", "green", "blue", "yellow", "heal"};
    std::string text;
    for (const Battle::BlockData& record : records) {
        if (!text.empty()) text += ", ";
        text += std::to_string(static_cast<int>(record.x));
        std::string color = kColors[static_cast<int>(record.getAttribute())];
        if (!color.empty()) text += " " + color;
        std::string type = BlockConditions::Types::getNameFromType(record.getType());
        if (type != "normal") text += " " + type;
    }
    return text;
}

}  // namespace

TEST(BlockGenerationTest, TheSameSeedDropsTheSamePanels) {
    BoardBox box(100);
    auto records = box.board->getBlockManager()->generateRandomBlockDataList(10, BlockType::None);
    EXPECT_EQ(
        describe(records),
        "210 yellow, 265 blue, 345 blue, 242 red, 428 red, 264 red, 448 green, 344 blue, 391 heal, 434 red");
    EXPECT_EQ(records.front().getSerialId(), 1);
    EXPECT_EQ(records.back().getSerialId(), 10);
    EXPECT_EQ(records.back().y, 1000);
}

TEST(BlockGenerationTest, SkillsDropOtherKinds) {
    BoardBox box(100);
    for (auto [type, rate] : {std::pair("jammer", 0.3f), std::pair("time_bomb", 0.2f)}) {
        box.addStatus<DropBlockStatusNode>(box.boardNode(), "block_type", type, "rate", rate, "max_count",
                                           -1);
    }
    EXPECT_EQ(
        describe(box.board->getBlockManager()->generateRandomBlockDataList(10, BlockType::None)),
        "210 jammer, 469 blue, 242 jammer, 250 jammer, 448 green, 444 red, 434 red, 217 green, 210 jammer, "
        "239 green time_bomb");
}

/*
 * Pins down how much room a panel's record has and how a board travels as JSON text. The first
 * test pushes values past the limits of the setters and reads back what remains. The second parses
 * text into a parameter and compares the text written from it.
 */
#include "Classes/Battle/Puzzle/Block/BlockData.h"
#include "libs/framework/Battle/Parameter.h"

#include <cJSON.h>
#include <gtest/gtest.h>

using Battle::BlockData;
using Blocks = std::vector<BlockData>;

TEST(BlockDataTest, SettersKeepWhatTheRecordHasRoomFor) {
    BlockData block;
    // The high bits are dropped, not clamped: nine bits stay of the serial id, so -1 reads 511 and
    // 512 reads 0. Seven stay of the value (130 - 128 = 2) and one of the frozen count.
    block.setSerialId(-1);
    EXPECT_EQ(block.getSerialId(), 511);
    block.setSerialId(512);
    EXPECT_EQ(block.getSerialId(), 0);
    block.setBlockValue(130);
    EXPECT_EQ(block.getBlockValue(), 2u);
    block.setFrozenCount(3);
    EXPECT_EQ(block.getFrozenCount(), 1u);
    block.setFrozenCount(block.getFrozenCount() - 1);
    EXPECT_EQ(block.getFrozenCount(), 0u);
    block.setType(BlockType::Normal);
    EXPECT_EQ(block.getType(), BlockType::Normal);

    // Whole turns are taken off, the sign stays and two decimals remain: 725.5 - 720 = 5.5. NAN
    // has to become 0.
    struct {
        float set, get;
    } angles[] = {{725.5f, 5.5f}, {-360, 0}, {0.123f, 0.12f}, {-359.5f, -359.5f}, {std::ldexp(360.0f, 80), 0},
                  {NAN, 0}};
    for (auto [set, get] : angles) {
        block.setAngle(set);
        EXPECT_FLOAT_EQ(block.getAngle(), get) << set;
    }
}

TEST(BlockDataTest, TheBoardComesBackFromItsText) {
    Drelm::Framework::Battle::Parameter<Blocks> parameter("blocks", {BlockData()});
    auto parse = [&](const char* text) {
        cJSON* json = cJSON_Parse(text);
        parameter.Parse(json);
        cJSON_Delete(json);
        return parameter.GetValueAsString();
    };
    std::string text = parse(
        R"([{"type":255,"x":312.4567,"attri":3,"angle":1.5,"frozenCount":3,"darkOut":2,"virusPanel":true},)"
        R"({"ID":12,"scale":0.5,"countDown":9,"startedCountDown":1,"virusValueFix":-5,"value":"9"}])");
    // Missing fields are written with their defaults, such as id 511. The string "9" doesn't count
    // as a number, so value stays 0.
    EXPECT_EQ(
        text,
        R"([{"id":511,"type":255,"x":312.457,"y":0,"attri":3,"angle":1.5,"value":0,"unitIndex":0,"scale":1,)"
        R"("frozenCount":1,"virusPanel":1,"virusValueRate":0,"virusValueFix":0,"darkOut":1,"grayOut":0,)"
        R"("countDown":0,"startedCountDown":0},{"id":12,"type":0,"x":0,"y":0,"attri":0,"angle":0,"value":0,)"
        R"("unitIndex":0,"scale":0.5,"frozenCount":0,"virusPanel":0,"virusValueRate":0,"virusValueFix":-5,)"
        R"("darkOut":0,"grayOut":0,"countDown":9,"startedCountDown":1}])");
    EXPECT_EQ(parse(text.c_str()), text);
    EXPECT_EQ(parse("[]"), "[]");
}

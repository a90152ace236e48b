#include "host/CommandLine.h"

#include <gtest/gtest.h>

namespace {

TEST(CommandLineTest, RefusesWhatItCannotRead) {
    const std::vector<std::vector<std::string>> refused = {
        {"--bogus"},
        {"--frames"},
        {"--frames", "0"},
        {"--frames", "-3"},
        {"--frames", "10x"},
        {"--tap", "1,2"},
        {"--tap", "1@5"},
        {"--tap", "1,2,3@5"},
        {"--tap", "1,2@0"},
        {"--size", "640"},
        {"--size", "640x0"},
        {"--size", "640x1136px"},
        {"--drag", "1,2@5"},
        {"--scene", ""},
        {"--timeline", "In"},
        {"--pay", "maybe"},
        {"--clock", "tomorrow"},
        {"--clock", "2026-12-31", "--join"},
        {"--seed", "3"},
        {"--player", "-1"},
        {"--join", "--server", "http://game.test/"},
        {"--battle", "a.json", "--seed", "3x"},
        {"--battle", "a.json", "--tap-at-rest", "320"},
    };
    for (const auto& arguments : refused) {
        EXPECT_FALSE(CommandLine().parse(arguments)) << testing::PrintToString(arguments);
    }
}

TEST(CommandLineTest, ReadsAWholeLine) {
    CommandLine line;
    ASSERT_TRUE(line.parse({"--headless",   "--frames",   "300",
                            "--tap",        "10.5,20@3",  "--drag",
                            "1,2,-30,4@90", "--size",     "640x1280",
                            "--layout",     "Title.ccbi", "--timeline",
                            "In",           "--server",   "https://game.test/",
                            "--battle",     "a.json",     "--tap-at-rest",
                            "320,200.5",    "--seed",     "7",
                            "--max-frames", "900",        "com.morrowick.tessarune://room/17"}));
    EXPECT_TRUE(line.headless);
    EXPECT_EQ(line.frames, 300u);
    ASSERT_EQ(line.taps.size(), 2u);
    EXPECT_EQ(line.taps[0].point, engine::Vec2(10.5f, 20));
    EXPECT_EQ(line.taps[1].frame, 90u);
    EXPECT_EQ(line.taps[1].way, engine::Vec2(-30, 4));
    EXPECT_EQ(line.frameSize, engine::Size(640, 1280));
    EXPECT_EQ(line.tapAtRest, engine::Vec2(320, 200.5f));
    EXPECT_EQ(line.seed, "7");
    EXPECT_EQ(line.maxFrames, 900u);
    EXPECT_EQ(line.timeline, "In");
    EXPECT_EQ(line.server, "https://game.test/");
    EXPECT_EQ(line.link, "com.morrowick.tessarune://room/17");
}

}  // namespace

#include "Classes/models/Battle/RandomGenerator.h"

#include <gtest/gtest.h>

#include <random>

TEST(RandomGeneratorTest, TheSeedDecidesAll) {
    RandomGenerator stream(RandomKey::Battle);
    stream.initialize(1);
    EXPECT_EQ(stream.getCallCount(), 50);
    std::vector<int> drawn;
    for (int i = 0; i < 3; ++i) drawn.push_back(stream.getRandomInt(100));
    EXPECT_EQ(drawn, (std::vector{41, 99, 72}));
    EXPECT_EQ(stream.getCallCount(), 53);
    auto [key, text] = stream.getSaveString();
    EXPECT_EQ(key, "PRELOADED_RANDOM_VALUES_1");
    EXPECT_EQ(text.substr(0, 28), "{4005303368,491263,550290313");
    EXPECT_EQ(text.substr(text.size() - 10), "365262088}");
    EXPECT_EQ(std::count(text.begin(), text.end(), ','), 49);

    std::mt19937 reference(7);
    stream.initialize((1UL << 32) + 7);
    for (int i = 0; i < 200; ++i) ASSERT_EQ(stream.getRandom(), reference()) << i;
}

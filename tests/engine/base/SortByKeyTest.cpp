/*
 * Checks that sortByKey calls its key function once for each element, and that sortByRank orders
 * by rank first and compares keys only where ranks are equal. In both, elements that remain equal
 * keep their order.
 */
#include "platform/engine/base/SortByKey.h"

#include <gmock/gmock.h>

#include <string>

TEST(SortByKeyTest, EachElementIsAskedOnceAndEqualOnesKeepTheirOrder) {
    std::vector<std::string> names = {"otter", "fox", "hare", "owl", "badger"};
    int asked = 0;
    auto length = [&](const std::string& name) { return ++asked, name.size(); };
    engine::sortByKey(names, length);
    EXPECT_THAT(names, testing::ElementsAre("fox", "owl", "hare", "otter", "badger"));
    EXPECT_EQ(asked, 5);
    engine::sortByKey(names, length, std::greater<>());
    // The order is reversed, but "fox" still stands before "owl", since both have length 3.
    EXPECT_THAT(names, testing::ElementsAre("badger", "otter", "hare", "fox", "owl"));
}

TEST(SortByKeyTest, RanksDecideAndEqualOnesAreCompared) {
    // Many of these numbers share their low byte, such as 2, 258 and 514, and 2^40 needs more than
    // 32 bits. Ranks must therefore be used in full width.
    const std::uint64_t high = std::uint64_t{1} << 40;
    std::vector<std::uint64_t> numbers = {high + 3, 515, 2, high, 259, 258, 3, 514};
    const auto itself = [](std::uint64_t number) { return number; };
    engine::sortByRank(numbers, itself, itself, std::less<>());
    EXPECT_THAT(numbers, testing::ElementsAre(2, 3, 258, 259, 514, 515, high, high + 3));

    const auto half = [](std::uint64_t number) { return number / 2; };
    // Halving gives 2 and 3 the same rank 1, and the comparison then puts 3 first. 2^40 and 2^40 +
    // 3 differ in rank, so they stay ascending despite std::greater.
    engine::sortByRank(numbers, itself, half, std::greater<>());
    EXPECT_THAT(numbers, testing::ElementsAre(3, 2, 259, 258, 515, 514, high, high + 3));
    const auto never = [](std::uint64_t, std::uint64_t) { return false; };
    engine::sortByRank(numbers, itself, half, never);
    EXPECT_THAT(numbers, testing::ElementsAre(3, 2, 259, 258, 515, 514, high, high + 3)) << "as they stood";
    numbers.clear();
    engine::sortByRank(numbers, itself, half, never);
}

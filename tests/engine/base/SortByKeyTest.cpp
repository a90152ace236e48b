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
    EXPECT_THAT(names, testing::ElementsAre("badger", "otter", "hare", "fox", "owl"));
}

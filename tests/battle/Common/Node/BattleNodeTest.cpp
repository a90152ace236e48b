#include "tests/battle/Common/Duel.h"

#include <gtest/gtest.h>

using namespace Battle;

namespace {

TEST(BattleNodeTest, TapsFillTheFeversGauge) {
    Duel duel({{Fighter::Red, 100, 0, 0}}, {{Fighter::Red, 100, 0, 0}});
    BattleNode* battle = BattleNode::getInstance();
    auto gaugeAfter = [&](int panels) {
        battle->setFeverPoint(battle->getFeverPoint() + panels, true);
        return std::to_string(battle->getFeverLevel()) + "/" + std::to_string(battle->getFeverPoint());
    };
    EXPECT_EQ(gaugeAfter(25), "2/5");
    EXPECT_EQ(gaugeAfter(18), "3/11");
    EXPECT_EQ(gaugeAfter(40), "5/17");
    battle->setFeverLevel(0);
    battle->setFeverPoint(0, false);
    EXPECT_EQ(gaugeAfter(30), "1/5");
    EXPECT_EQ(BattleNode::getMaxFeverPoint(99), 5890);
}

}  // namespace

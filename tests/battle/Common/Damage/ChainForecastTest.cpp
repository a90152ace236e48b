/*
 * Lays panels on a test board and checks the hit count and the kinds of count that the damage
 * controller forecasts for them. ForecastBox hands over the whole board as one chain, in the order
 * the panels were put down. Each test changes the same board step by step, so every expectation
 * rests on the panels and statuses added before it.
 */
#include "Classes/Battle/Common/Damage/DamageController.h"
#include "Classes/Battle/Common/Status/Board/DisPanelStatusNode.h"
#include "Classes/Battle/Common/Status/Board/EnhanceBlockStatusNode.h"
#include "Classes/Battle/Puzzle/Block/BlockType.h"
#include "tests/battle/Puzzle/BoardBox.h"

#include <gtest/gtest.h>

using Kind = Battle::DamageController::CountType;

namespace {

constexpr auto kRed = BlockAttribute::Red, kBlue = BlockAttribute::Blue, kGreen = BlockAttribute::Green,
               kHeart = BlockAttribute::Heal;

struct ForecastBox : BoardBox {
    Battle::DamageController::CountData forecast() {
        std::list<Block*> chain(panels.begin(), panels.end());
        return battle->getDamageController()->getPreviewCountData(chain);
    }
};

}  // namespace

TEST(ChainForecastTest, ColorsCountAsInATap) {
    ForecastBox box;
    box.put(kHeart, 100, 100);
    EXPECT_EQ(box.forecast(), (Battle::DamageController::CountData{0, {}}));
    box.put(kBlue, 200, 100);
    box.put(kBlue, 300, 100);
    box.put(kRed, 400, 100);
    EXPECT_EQ(box.forecast().first, 3);
    EXPECT_EQ(box.forecast().second, (std::vector{Kind::Normal, Kind::ColorBonus, Kind::WeakColor}));
    box.addStatus<Battle::EnhanceBlockStatusNode>(box.unit(), "color", "red", "val", 2.5f);
    EXPECT_EQ(box.forecast().first, 6);
    EXPECT_EQ(box.forecast().second.back(), Kind::PowerUp);
}

TEST(ChainForecastTest, WhatWontBreakLowersTheCount) {
    ForecastBox box;
    for (float x : {100.0f, 200.0f, 300.0f}) box.put(kGreen, x, 100);
    EXPECT_EQ(box.forecast().first, 3);
    // A fourth green lowers the forecast from 3 to 2 instead of raising it. The frozen and
    // color-gained panels below lower it further, even to -1, so callers can't take the count as
    // non-negative.
    box.put(BlockType::Durable, kGreen, 400, 100, 3);
    EXPECT_EQ(box.forecast().first, 2);
    box.panels[0]->setFrozenStatus(1);
    EXPECT_EQ(box.forecast().first, 0);
    box.panels[1]->setColorGained(true);
    EXPECT_EQ(box.forecast().first, -1);
    EXPECT_EQ(box.forecast().second, std::vector{Kind::Normal});
}

TEST(ChainForecastTest, SealedColorsDontCount) {
    ForecastBox box;
    for (float x : {100.0f, 200.0f, 300.0f}) box.put(kGreen, x, 100);
    box.put(kBlue, 400, 100);
    // Attribute 2 shuts out the three greens, which leaves the blue panel's single count.
    box.addStatus<Battle::DisPanelStatusNode>(box.boardNode(), "attribute", 2);
    EXPECT_EQ(box.forecast().first, 1);
    EXPECT_EQ(box.forecast().second, (std::vector{Kind::Normal, Kind::WeakColor}));
}

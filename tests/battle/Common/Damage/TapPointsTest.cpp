/*
 * Checks how a tap's panels become attack points, in three steps that are tested apart. A curve
 * turns a count into a multiplier of the attack, getCountData() weighs the panels into one count
 * and names the kinds that took part, and createOneTapAttackPointData() sorts the panels by what
 * broke them. The unit is red throughout, which decides how much a panel of each colour is worth.
 */
#include "Classes/Battle/Common/Status/Board/EnhanceBlockStatusNode.h"
#include "Classes/Battle/Puzzle/Block/BlockType.h"
#include "tests/battle/Common/Damage/Taps.h"

#include <gmock/gmock.h>

using Battle::DamageController;
using Kind = DamageController::CountType;
using testing::ElementsAre;

namespace {

constexpr auto kRed = BlockAttribute::Red, kGreen = BlockAttribute::Green, kBlue = BlockAttribute::Blue,
               kYellow = BlockAttribute::Yellow, kHeart = BlockAttribute::Heal;

}  // namespace

TEST(TapPointsTest, TheCurveOfCounts) {
    // The multiplier rises more slowly than the count, and is 0 for no panels or fewer. The
    // comparison is exact, so even a change in the last digits of the curve fails here.
    struct {
        int count;
        float multiplier;
    } cases[] = {{-1, 0},         {0, 0},           {1, 1},           {2, 1.6285683f},
                 {3, 2.0668879f}, {10, 4.4212031f}, {46, 13.528133f}, {100, 25.848934f}};
    for (const auto& [count, multiplier] : cases) {
        EXPECT_EQ(DamageController::getDamageMultiplierBasedOnCounts(count), multiplier) << count;
    }
    // 700 * 4.4212031 is 3094.84, and the fraction is cut off. A count of 0 still gives the least
    // damage, 1.
    EXPECT_EQ(DamageController::getDamageBasedOnCounts(700, 10), 3094);
    EXPECT_EQ(DamageController::getDamageBasedOnCounts(700, 0), 1);
    // The second argument is the new count, the third what was counted before it. Nothing new
    // after nothing gives the least damage of 1, but nothing new after 5 adds 0.
    EXPECT_EQ(DamageController::getDamageBasedOnRelativeCounts(700, 0, 0), 1);
    EXPECT_EQ(DamageController::getDamageBasedOnRelativeCounts(700, 0, 5), 0);
    // Two taps give together what one would.
    EXPECT_EQ(DamageController::getDamageBasedOnRelativeCounts(700, 7, 10) + 3094,
              DamageController::getDamageBasedOnCounts(700, 17));
}

TEST(TapPointsTest, WhatPanelsCountFor) {
    AppDuel duel({{Fighter::Red, 1000, 700, 0}}, {{Fighter::Green, 2000, 1, 0}});
    Tap unbroken = panels(1, kRed);
    // Every bit is set except the lowest, without which a panel doesn't count as broken.
    unbroken[0].burstStatus = 0xFFFE;
    struct {
        const char* name;
        Tap tap;
        int count;
        std::vector<Kind> kinds;
    } cases[] = {
        {"hearts", panels(5, kHeart), 0, {}},
        {"own, weak, plain",
         panels(4, kRed) + panels(2, kBlue) + panels(1, kGreen),
         10,
         {Kind::Normal, Kind::ColorBonus, Kind::WeakColor}},
        {"rounded up", panels(3, kBlue), 2, {Kind::Normal, Kind::WeakColor}},
        {"laser",
         panels(3, kYellow) + panels(1, kRed, BlockType::Laser),
         7,
         {Kind::Normal, Kind::ColorBonus, Kind::Laser}},
        {"jammer in a colour break",
         panels(1, kRed, BlockType::RemainColorBreak, BlockType::Jammer),
         3,
         {Kind::Normal, Kind::ColorBreak}},
        {"spent burst", panels(1, kRed, BlockType::Normal, BlockType::RemainBurst), 0, {}},
        {"not broken", unbroken, 0, {}},
    };
    for (const auto& [name, tap, count, kinds] : cases) {
        const auto data = duel.damage().getCountData(tap);
        EXPECT_EQ(data.first, count) << name;
        EXPECT_EQ(data.second, kinds) << name;
    }
    // These statuses stay on the unit, so they come after the table, whose green and yellow panels
    // they would mark too. A value above 1 is told as PowerUp, one below as PowerDown.
    duel.addStatus<Battle::EnhanceBlockStatusNode>(duel.unit(1), "color", "green", "val", 1.5f);
    duel.addStatus<Battle::EnhanceBlockStatusNode>(duel.unit(1), "color", "yellow", "val", 0.5f);
    EXPECT_THAT(duel.damage().getCountData(panels(1, kGreen) + panels(1, kYellow)).second,
                ElementsAre(Kind::Normal, Kind::PowerUp, Kind::PowerDown));
}

TEST(TapPointsTest, PanelsAreSortedByWhatBrokeThem) {
    AppDuel duel({{Fighter::Red, 1000, 700, 0}}, {{Fighter::Green, 2000, 1, 0}});
    auto sort = [&](const Tap& tap) { return duel.damage().createOneTapAttackPointData(tap); };
    auto tap = sort(panels(2, kGreen) + panels(1, kRed) + panels(1, kHeart) +
                    panels(3, kBlue, BlockType::CrackBomb) + panels(2, kHeart, BlockType::CrackBomb) +
                    panels(1, kRed, BlockType::Laser) + panels(1, kHeart, BlockType::Laser) +
                    panels(1, kHeart, BlockType::RemainColorBreak) + panels(4, kRed, BlockType::RemainBurst) +
                    panels(1, kRed, BlockType::Normal, BlockType::Jammer));
    // The colour is that of the first panel, here green, although more red ones follow.
    EXPECT_EQ(tap.attackColor, 2);
    // The two green panels and the red one. The heart and the jammer were broken in the same way
    // but have counts of their own.
    EXPECT_EQ(tap.chainCount, 3);
    EXPECT_EQ(tap.healCount, 1);
    EXPECT_EQ(tap.crackBombCount, 3);
    EXPECT_EQ(tap.crackBombHealCount, 2);
    EXPECT_EQ(tap.laserCount, 1);
    EXPECT_EQ(tap.laserHealCount, 1);
    EXPECT_EQ(tap.colorBreakHealCount, 1);
    EXPECT_EQ(tap.remainBurstCount, 4);
    EXPECT_EQ(tap.jammerCount, 1);

    EXPECT_EQ(sort(panels(1, kHeart) + panels(2, kRed)).attackColor, 0);  // a heart came first

    Tap enhanced = panels(2, kHeart) + panels(1, kHeart, BlockType::RemainBurst) + panels(1, kYellow);
    for (BurstBlockInfo& record : enhanced) record.burstStatus = 0xFFFF & ~BurstBlockInfo::Plain;
    tap = sort(enhanced);
    // Enhanced panels are counted on top of the usual counts: the heart from the burst is both in
    // enhancedBombHealCount and in remainBurstHealCount.
    EXPECT_EQ(tap.enhancedChainHealCount, 2);
    EXPECT_EQ(tap.enhancedBombHealCount, 1);
    EXPECT_EQ(tap.enhancedYellowCount, 1);
    EXPECT_EQ(tap.remainBurstHealCount, 1);
}

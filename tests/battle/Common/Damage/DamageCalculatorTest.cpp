/*
 * Loads the damage tables from CSV files and checks which numbers they may replace and which row a
 * count leads to. The tables are static and shared by the whole program, so TuningBox copies them
 * when it is made and puts them back when it goes. Its AppBox takes the files a test writes, and
 * isUnchanged compares the current tables with the copy.
 */
#include "Classes/Battle/Common/Damage/DamageCalculator.h"
#include "platform/engine/base/Files.h"
#include "tests/support/AppBox.h"

#include <gtest/gtest.h>

#include <cstring>

using Battle::DamageCalculator;

namespace {

// All numbers as they were once the test is over
struct TuningBox {
    struct Tables {
        float blockBreak[DamageCalculator::kBlockBreakRows][6], settings[5], players[4][3], units[4];
    };
    TuningBox() { copy(before); }
    ~TuningBox() {
        std::memcpy(DamageCalculator::blockBreakTable, before.blockBreak, sizeof before.blockBreak);
        std::memcpy(DamageCalculator::damageSettings, before.settings, sizeof before.settings);
        std::memcpy(DamageCalculator::playerRateTable, before.players, sizeof before.players);
        std::memcpy(DamageCalculator::controlUnitRateTable, before.units, sizeof before.units);
    }
    static void copy(Tables& tables) {
        std::memcpy(tables.blockBreak, DamageCalculator::blockBreakTable, sizeof tables.blockBreak);
        std::memcpy(tables.settings, DamageCalculator::damageSettings, sizeof tables.settings);
        std::memcpy(tables.players, DamageCalculator::playerRateTable, sizeof tables.players);
        std::memcpy(tables.units, DamageCalculator::controlUnitRateTable, sizeof tables.units);
    }
    bool isUnchanged() const {
        Tables now;
        copy(now);
        // Comparing bytes works because Tables holds nothing but float arrays, so there is no
        // padding with random content.
        return std::memcmp(&now, &before, sizeof now) == 0;
    }

    AppBox app;
    Tables before;
};

}  // namespace

TEST(DamageCalculatorTest, TheFilesToBeginWithHoldTheBuiltInNumbers) {
    TuningBox box;
    for (const char* name :
         {"blockBreakTable.csv", "damageSetting.csv", "PlayerRateTable.csv", "ControlUnitRateTable.csv"}) {
        const std::string text = engine::Files::readText(AppBox::assetsFolder() + "/debug/tuning/" + name);
        ASSERT_FALSE(text.empty()) << name;
        box.app.write(name, text);
    }
    // With the tables zeroed, only numbers that really came from the files can make them equal to
    // the copy again.
    std::memset(DamageCalculator::blockBreakTable, 0, sizeof DamageCalculator::blockBreakTable);
    std::memset(DamageCalculator::damageSettings, 0, sizeof DamageCalculator::damageSettings);
    std::memset(DamageCalculator::playerRateTable, 0, sizeof DamageCalculator::playerRateTable);
    std::memset(DamageCalculator::controlUnitRateTable, 0, sizeof DamageCalculator::controlUnitRateTable);
    DamageCalculator calculator;
    EXPECT_TRUE(calculator.canLoad() && calculator.load() && calculator.onLoaded());
    EXPECT_TRUE(box.isUnchanged());
}

TEST(DamageCalculatorTest, ShortFilesAndRowsChangeNothing) {
    TuningBox box;
    EXPECT_TRUE(DamageCalculator().load());  // no file at all
    std::string tooShort = "header\n";
    // Each file here falls short in its own way: too few rows, or rows with too few cells. None of
    // the nines may reach a table.
    for (int i = 0; i < 45; ++i) tooShort += "9,9,9,9,9,9\n";
    box.app.write("blockBreakTable.csv", tooShort);
    box.app.write("PlayerRateTable.csv", "header\n9,9\n9,,9\n9\n9,9\n");
    box.app.write("damageSetting.csv", "a,9\nb,9\nc,9\nd,9\n");
    box.app.write("ControlUnitRateTable.csv", "header\n9\n9\n9\n");
    EXPECT_TRUE(DamageCalculator().load());
    EXPECT_TRUE(box.isUnchanged());

    // This file has no header, so its first row sets entry 0. Rows without a number keep the old
    // value, as entry 1 stays 0.1, and the empty cell before 2.5 is passed over.
    box.app.write("damageSetting.csv", "crash,0.3\nb\nc\nd\ne,,2.5\n");
    box.app.write("ControlUnitRateTable.csv", "header\n0.3\n0.6\n0.9\n1.2,7,7\n5\n");
    EXPECT_TRUE(DamageCalculator().load());
    EXPECT_EQ(DamageCalculator::damageSettings[0], 0.3f);
    EXPECT_EQ(DamageCalculator::damageSettings[1], 0.1f);
    EXPECT_EQ(DamageCalculator::damageSettings[4], 2.5f);
    EXPECT_EQ(DamageCalculator::controlUnitRate(1), 0.3f);
    // Unit 9 is past the four rows and gets the last one, 1.2. The fifth row in the file, 5, is
    // ignored.
    EXPECT_EQ(DamageCalculator::controlUnitRate(9), 1.2f);
}

TEST(DamageCalculatorTest, RowsByCount) {
    EXPECT_EQ(DamageCalculator::blockBreakRow(60)[DamageCalculator::kAttack], 6);
    EXPECT_EQ(DamageCalculator::blockBreakRow(0)[DamageCalculator::kHeal], 0.563f);
    EXPECT_EQ(DamageCalculator::playerRateRow(0)[0], 1);
    // Row 7 doesn't exist in a table of four, yet the lookup has to give a usable row.
    EXPECT_EQ(DamageCalculator::playerRateRow(7)[2], 0.83f);
}

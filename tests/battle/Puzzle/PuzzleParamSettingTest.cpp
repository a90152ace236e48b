/*
 * Writes puzzleSetting.csv into an AppBox and checks which cells load() takes over and which it
 * leaves alone. The numbers are static and outlive the test, so a last file sets the changed ones
 * again.
 */
#include "Classes/Battle/Puzzle/Fever/PuzzleParamSetting.h"
#include "tests/support/AppBox.h"

#include <gtest/gtest.h>

using Setting = PuzzleParamSetting;

TEST(PuzzleParamSettingTest, AFileReplacesNumbers) {
    AppBox app;
    EXPECT_FALSE(Setting().load());
    app.write("puzzleSetting.csv",
              "FEVER_PANEL_MAKE_TIME,0.2\r\n"
              "SOLO_FEVER_TIME,,7.5\n"  // empty cells don't count
              "multi_fever_time,1\n"
              "FEVER_NORMAL_GROUP_COUNT,5.9\n"
              "FEVER_HEART_PANEL_RATE\n"
              "FEVER_PANEL_GRAVITY,?\n");
    EXPECT_TRUE(Setting().load());
    EXPECT_FLOAT_EQ(Setting::FEVER_PANEL_MAKE_TIME, 0.2f);
    EXPECT_FLOAT_EQ(Setting::SOLO_FEVER_TIME, 7.5f);
    // Names must match in case, so the 1 is ignored. A fraction is cut off for a count, 5.9 to 5,
    // and a name without a value changes nothing.
    EXPECT_FLOAT_EQ(Setting::MULTI_FEVER_TIME, 8);
    EXPECT_EQ(Setting::FEVER_NORMAL_GROUP_COUNT, 5);
    EXPECT_FLOAT_EQ(Setting::FEVER_HEART_PANEL_RATE, 0.5f);
    EXPECT_FLOAT_EQ(Setting::FEVER_PANEL_GRAVITY, -20) << "no number, and nothing would fall";

    // These would stop the fever board.
    app.write("puzzleSetting.csv",
              "FEVER_PANEL_MAKE_TIME,0.0005\nFEVER_PANEL_MAKE_TIME,nan\nFEVER_NORMAL_GROUP_COUNT,0\n");
    // True although each number is refused; the values of the first file stay.
    EXPECT_TRUE(Setting().load());
    EXPECT_FLOAT_EQ(Setting::FEVER_PANEL_MAKE_TIME, 0.2f);
    EXPECT_EQ(Setting::FEVER_NORMAL_GROUP_COUNT, 5);

    app.write("puzzleSetting.csv",
              "FEVER_PANEL_MAKE_TIME,0.12\nSOLO_FEVER_TIME,5.5\nFEVER_NORMAL_GROUP_COUNT,7\nFEVER_PANEL_"
              "GRAVITY,-20\n");
    EXPECT_TRUE(Setting().load());
}

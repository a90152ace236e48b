/*
 * Checks that a condition's word is what follows its first underscore, or the whole text without
 * one, and that colour words are told apart by case.
 */
#include "Classes/Battle/Common/Unit/AbilityUtility.h"

#include <gtest/gtest.h>

TEST(AbilityUtilityTest, ReadsTheWordsOfConditions) {
    // "a_b_red" is cut once and leaves "b_red", which is no colour and gives 0.
    const struct {
        const char *text, *type;
        int color;
    } cases[] = {{"unit_red", "red", 1},  {"pink", "pink", 5}, {"unit_Red", "Red", 0},
                 {"a_b_red", "b_red", 0}, {"unit_", "", 0},    {"enemy_dragon", "dragon", 0}};
    for (const auto& row : cases) {
        EXPECT_EQ(Battle::AbilityUtility::getType(row.text), row.type);
        EXPECT_EQ(Battle::AbilityUtility::getTribe(row.text), row.type);
        EXPECT_EQ(Battle::AbilityUtility::getUnitColor(row.text), row.color) << row.text;
    }
}

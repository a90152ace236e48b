/*
 * Checks the lookup from stored unit numbers to type and tribe words, which hands back a text
 * unchanged when it has no word for it.
 */
#include "Classes/Battle/Common/Unit/FlexibleDefines.h"

#include <gtest/gtest.h>

TEST(FlexibleDefinesTest, TurnsStoredNumbersIntoWords) {
    const FlexibleDefines& defines = FlexibleDefines::getInstance();
    // The conversions go from number to word, whatever their names say. 5 is known only as a
    // tribe, so as a type it stays "5"; "01" is matched as text and found in neither.
    const struct {
        const char *text, *type, *tribe;
        bool isTribe;
    } cases[] = {{"0", "", "", true},
                 {"4", "heal", "machine", true},
                 {"5", "5", "god", true},
                 {"7", "7", "7", false},
                 {"01", "01", "01", false},
                 {"", "", "", false},
                 {"heal", "heal", "heal", false}};
    for (const auto& row : cases) {
        EXPECT_EQ(defines.convertUnitTypeToNumber(row.text), row.type) << row.text;
        EXPECT_EQ(defines.convertUnitTribeToNumber(row.text), row.tribe) << row.text;
        EXPECT_EQ(defines.isDefinedTribeNumber(row.text), row.isTribe) << row.text;
    }
}

/*
 * Checks the words for kinds and colours in both directions, and the texts shown to the player.
 * The first test needs no battle or app; the second loads the localized texts first.
 */
#include "Classes/Battle/Puzzle/Block/BlockConditions.h"
#include "libs/Quorvane/Text/Localized.h"
#include "tests/support/AppBox.h"

#include <gtest/gtest.h>

using Types = BlockConditions::Types;

TEST(BlockTypesTest, NamesOfKindsAndColours) {
    EXPECT_EQ(Types::getTypeFromName("fix_time_bomb"), BlockType::FixTimeBomb);
    // Upper and lower case matter: an unknown spelling gives None instead of an error.
    EXPECT_EQ(Types::getTypeFromName("Normal"), BlockType::None);
    EXPECT_EQ(Types::getNameFromType(BlockType::Worm), "worm");
    EXPECT_EQ(Types::getTypeFromName("virus"), BlockType::Virus);
    // The way back isn't symmetric: "virus" is read as a kind, but that kind is written as
    // "normal", like others without a word of their own.
    EXPECT_EQ(Types::getNameFromType(BlockType::Virus), "normal");
    EXPECT_EQ(Types::getNameFromType(BlockType::Resonance), "normal");
    EXPECT_TRUE(Types::isBadStatusType(BlockType::Durable));
    EXPECT_FALSE(Types::isBadStatusType(BlockType::Magnet));
    EXPECT_EQ(Types::getAttributeFromName("pink"), BlockAttribute::Heal);
    EXPECT_EQ(Types::getAttributeFromName("block_blue"), BlockAttribute::Blue);
    EXPECT_EQ(Types::getAttributeFromName("Red"), BlockAttribute::None);
}

TEST(BlockTypesTest, TextsAreThere) {
    AppBox app;
    Quorvane::Localized::initTexts();
    EXPECT_EQ(Types::getNameFromfAttribute(BlockAttribute::Heal), "Heal");
    // Random has no text of its own and shares that of None.
    EXPECT_EQ(Types::getNameFromfAttribute(BlockAttribute::Random),
              Types::getNameFromfAttribute(BlockAttribute::None));
    EXPECT_EQ(Types::getDescriptionBlockStatusNameFromStatus("protect"), "frozen panels");
}

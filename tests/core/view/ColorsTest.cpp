/*
 * Checks that colour texts, literal or named, become the right colour and that unusable ones fall
 * back to white.
 */
#include "libs/Quorvane/View/Colors.h"
#include "tests/support/AppBox.h"

using engine::Color3B;
using Quorvane::Colors;

TEST(ColorsTest, LiteralsNamesAndNonsense) {
    AppBox app;
    // Each pair of hex digits is read up to its first bad character: in #1gzz0a, 1g gives 1, zz
    // gives 0 and 0a gives 10.
    struct {
        const char* text;
        Color3B color;
    } const cases[] = {
        {"#FFD62C", {255, 214, 44}}, {"#00f0ff", {0, 240, 255}},   {"#1gzz0a", {1, 0, 10}},
        {"black", {0, 0, 0}},        {"FFD62C", {255, 255, 255}},  {"#FFD62", {255, 255, 255}},
        {"", {255, 255, 255}},       {"no such", {255, 255, 255}},
    };
    for (const auto& c : cases) EXPECT_EQ(Colors::toColor(c.text), c.color) << c.text;
    EXPECT_EQ(Colors::colorFromName("no such"), "");
    // Every colour that code asks for by name is in the file.
    for (const char* name : {"red", "green", "blue", "yellow", "orange", "white", "black"}) {
        EXPECT_EQ(Colors::colorFromName(name).size(), 7u) << name;
    }
}

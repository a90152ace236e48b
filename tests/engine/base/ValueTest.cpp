/*
 * Pins down how a Value of one kind answers when it is read as another, and how values compare,
 * copy and nest. The conversions run as a table with one row per value and one column per reader.
 * The later tests take references into a value through asMap() and asVector() and write or assign
 * through them, so they also fix how long such a reference stays usable.
 */
#include "platform/engine/base/ReleasePool.h"
#include "platform/engine/base/Value.h"

#include <cmath>
#include <limits>

using engine::lookup;
using engine::Value;
using engine::ValueMap;
using engine::ValueMapIntKey;
using engine::ValueVector;
using Type = Value::Type;

TEST(ValueTest, ConvertsBetweenKinds) {
    constexpr long long lowest = std::numeric_limits<long long>::min();
    constexpr long long highest = std::numeric_limits<long long>::max();
    constexpr double infinity = std::numeric_limits<double>::infinity();
    // Numbers outside the target range stop at its nearest end: 3000000000 reads as 2147483647.
    // Text is read as far as it makes sense for the kind asked for, so "-1e3" gives -1 as an
    // integer, which stops at the e, but -1000 as a double. As a bool, text is false just for "0"
    // and "false"; the empty text counts as true.
    const struct {
        Value value;
        int asInt;
        long long asLong;
        double asDouble;
        bool asBool;
        std::string asString;
    } cases[] = {
        {Value(), 0, 0, 0, false, ""},
        {static_cast<unsigned char>(200), 200, 200, 200, true, "200"},
        {-5, -5, -5, -5, true, "-5"},
        {3000000000LL, 2147483647, 3000000000LL, 3e9, true, "3000000000"},
        {0.5f, 0, 0, 0.5, true, "0.5"},
        {0.1f, 0, 0, static_cast<double>(0.1f), true, "0.1"},
        {7.0, 7, 7, 7, true, "7"},
        {-7.9, -7, -7, -7.9, true, "-7.9"},
        {-0.0, 0, 0, 0, false, "0"},
        {0.1 + 0.2, 0, 0, 0.1 + 0.2, true, "0.30000000000000004"},
        {1e20, 2147483647, highest, 1e20, true, "100000000000000000000"},
        {-infinity, -2147483647 - 1, lowest, -infinity, true, "-inf"},
        {true, 1, 1, 1, true, "true"},
        {false, 0, 0, 0, false, "false"},
        {"", 0, 0, 0, true, ""},
        {"0", 0, 0, 0, false, "0"},
        {"false", 0, 0, 0, false, "false"},
        {" 12.75 points", 12, 12, 12.75, true, " 12.75 points"},
        {"-1e3", -1, -1, -1000, true, "-1e3"},
        {"+4", 4, 4, 4, true, "+4"},
        {"--4", 0, 0, 0, true, "--4"},
        {"99999999999999999999", 2147483647, highest, 1e20, true, "99999999999999999999"},
        {"-99999999999999999999", -2147483647 - 1, lowest, -1e20, true, "-99999999999999999999"},
        {"1e999", 1, 1, infinity, true, "1e999"},
        {"1e-999", 1, 1, 0, true, "1e-999"},
        {"infinity", 0, 0, 0, true, "infinity"},
        {ValueVector{Value(1)}, 0, 0, 0, false, ""},
        {ValueMap{{"a", Value(1)}}, 0, 0, 0, false, ""},
    };
    for (const auto& row : cases) {
        SCOPED_TRACE(row.asString);
        EXPECT_EQ(row.value.asInt(), row.asInt);
        EXPECT_EQ(row.value.asLong(), row.asLong);
        EXPECT_EQ(row.value.asDouble(), row.asDouble);
        EXPECT_EQ(row.value.asFloat(), static_cast<float>(row.asDouble));
        EXPECT_EQ(row.value.asBool(), row.asBool);
        EXPECT_EQ(row.value.asString(), row.asString);
    }
    // NaN has no row in the table because it is unequal to itself, so the asDouble() comparison
    // there would fail.
    EXPECT_EQ(Value(std::nan("")).asInt(), 0);
}

TEST(ValueTest, NumbersReadBackEqualFromTheirText) {
    for (float number : {0.1f, 1.0f / 3, 16777216.0f, 1e-30f, 3.4028235e38f, 0.0009765626f}) {
        EXPECT_EQ(Value(Value(number).asString()).asFloat(), number);
        // The quotient is computed in double and compared exactly, so the text must carry enough
        // digits for a double and not just for a float.
        EXPECT_EQ(Value(Value(-1.0 / number).asString()).asDouble(), -1.0 / number);
    }
}

TEST(ValueTest, KeepsItsKindInCopies) {
    const ValueVector values{Value(),
                             static_cast<unsigned char>(1),
                             1,
                             1L,
                             1LL,
                             1u,
                             1.0f,
                             1.0,
                             true,
                             "1",
                             ValueVector(),
                             ValueMap(),
                             ValueMapIntKey()};
    // Listed in the order of the values above. An unsigned number becomes a longInteger, since one
    // above 2147483647 would not fit an int.
    const std::vector<Type> kinds{Type::none,        Type::byte,        Type::integer,  Type::longInteger,
                                  Type::longInteger, Type::longInteger, Type::floating, Type::doubleFloating,
                                  Type::boolean,     Type::string,      Type::vector,   Type::map,
                                  Type::intKeyMap};
    ValueVector copies = values;
    for (std::size_t i = 0; i < kinds.size(); ++i) EXPECT_EQ(copies[i].getType(), kinds[i]) << i;
    EXPECT_EQ(copies, values);
    // Equality includes the kind: the same number held as integer and as longInteger is not equal.
    EXPECT_NE(Value(1), Value(1LL));
}

TEST(ValueTest, CopiesAreDeepAndAPartCanReplaceTheWhole) {
    Value original(ValueMap{{"list", ValueVector{"a", "b"}}});
    Value copy = original;
    copy.asMap()["list"].asVector()[1] = "changed";
    EXPECT_EQ(original.asMap()["list"].asVector()[1].asString(), "b");

    // The right side lives inside the value that is being overwritten. Assignment has to secure
    // the part before it lets go of the old map, or it would read freed memory; the move below has
    // the same trap.
    original = original.asMap()["list"].asVector()[0];
    EXPECT_EQ(original, Value("a"));
    copy = std::move(copy.asMap()["list"]);
    EXPECT_EQ(copy.asVector()[1], Value("changed"));
}

TEST(ValueTest, AnotherKindGivesAFreshEmptyContainerAndStaysWhatItWas) {
    Value value;
    ValueMap& map = value.asMap();
    map["key"] = 1;
    // The index adds "deeper" as a null entry, and the write then lands in a container that does
    // not belong to that entry. So the map ends with two entries, one of them still null.
    map["deeper"].asMap()["key"] = 2;
    EXPECT_TRUE(value.isNull());
    EXPECT_TRUE(value.asMap().empty());
    EXPECT_TRUE(map["deeper"].isNull());
    EXPECT_TRUE(Value("text").asVector().empty());
    EXPECT_TRUE(lookup(map, "missing").isNull());
    EXPECT_EQ(map.size(), 2u);
    // Comes after the last use of `map`, which refers to a container that `value` does not hold.
    engine::ReleasePool::drain();
}

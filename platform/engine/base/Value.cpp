/*
 * Holds one value of a changing type and converts it on request. Small types lie in the value
 * itself, while texts and containers lie on the heap, owned by one Value and copied in depth. The
 * type says which member of the data may be read, so both change together. Conversions don't fail:
 * numbers are held within the wanted type's limits, texts are read as far as they make a number,
 * and a wrong type gives zero or something empty.
 */
#include "platform/engine/base/Value.h"

#include "platform/engine/base/Ref.h"

#include <charconv>
#include <cmath>
#include <limits>

namespace engine {
namespace {

// Toward zero; the nearest limit when out of range, 0 for "not a number".
template <class Whole>
Whole wholePart(double number) {
    // Converting "not a number" to a whole type is undefined in C++, as is any value out of range.
    if (std::isnan(number)) return 0;
    constexpr auto lowest = std::numeric_limits<Whole>::min();
    constexpr auto highest = std::numeric_limits<Whole>::max();
    if (number <= static_cast<double>(lowest)) return lowest;
    // The highest long long has no exact double and rounds up to 2^63. Thus "at least" is needed
    // here: 2^63 itself no longer fits, and the doubles below it do.
    if (number >= static_cast<double>(highest)) return highest;
    return static_cast<Whole>(number);
}

// Clamps instead of wrapping: as a byte, 300 becomes 255 and -5 becomes 0.
template <class Whole>
Whole withinLimits(long long number) {
    constexpr long long lowest = std::numeric_limits<Whole>::min();
    constexpr long long highest = std::numeric_limits<Whole>::max();
    return static_cast<Whole>(number < lowest ? lowest : number > highest ? highest : number);
}

const char* pastSpaces(const char* text) {
    while (*text == ' ' || (*text >= '\t' && *text <= '\r')) ++text;
    return text;
}

// Reads as far as digits go: " 42px" gives 42, "3.9" gives 3, and a text without leading digits 0.
// Beyond the range it gives the limit on the side of the sign.
long long leadingInteger(const std::string& text) {
    const char* start = pastSpaces(text.c_str());
    bool negative = *start == '-';
    // from_chars takes a minus but no plus, so the plus is skipped by hand. The check after it
    // keeps "+-5" from being read as -5.
    if (*start == '+') {
        ++start;
        if (*start == '-') return 0;
    }
    long long number = 0;
    auto result = std::from_chars(start, text.c_str() + text.size(), number);
    if (result.ec == std::errc::result_out_of_range) {
        return negative ? std::numeric_limits<long long>::min() : std::numeric_limits<long long>::max();
    }
    return number;
}

// Reads straight to the wanted type: a detour by double can miss the nearest float.
template <class Number>
Number leadingNumber(const std::string& text) {
    const char* start = pastSpaces(text.c_str());
    bool negative = *start == '-';
    // The sign is taken off here and put back at the end, so the steps between deal with the size
    // alone.
    if (negative || *start == '+') ++start;
    if (!((*start >= '0' && *start <= '9') || *start == '.')) return 0;  // no signs in a row, "inf" or "nan"
    Number number = 0;
    auto result = std::from_chars(start, text.c_str() + text.size(), number);
    if (result.ec == std::errc::result_out_of_range) {
        // Tells too large from too small; the C library does so whatever its decimal separator is.
        number = static_cast<Number>(std::strtod(start, nullptr)) > 1
                     ? std::numeric_limits<Number>::infinity()
                     : 0;
    }
    return negative ? -number : number;
}

// The shortest digits that read back as the same number, so a float survives the way through a
// text. Whole numbers are written out, since the shortest form of 100000 would be "1e+05". The
// largest double has 309 digits, which the buffer holds.
template <class Number>
std::string shortestText(Number number) {
    if (number == 0) return "0";  // also the negative zero
    char buffer[400];
    bool whole = std::isfinite(number) && number == std::trunc(number);
    auto end = whole ? std::to_chars(buffer, buffer + sizeof buffer, number, std::chars_format::fixed).ptr
                     : std::to_chars(buffer, buffer + sizeof buffer, number).ptr;
    return std::string(buffer, end);
}

// Something to refer to when a value of another type is asked for a container it may change. Each
// call makes a new empty one, whose life autorelease() settles; what is written there doesn't
// reach the Value.
template <class Container>
Container& shortLived() {
    struct Holder : Ref {
        Container container;
    };
    auto* holder = new Holder;
    holder->autorelease();
    return holder->container;
}

// One for each container type. Sharing it works because callers only get it as const.
template <class Container>
const Container& alwaysEmpty() {
    static const Container* const container = new Container;
    return *container;
}

}  // namespace

Value::Value(std::string v) : type(Type::string) {
    data.string = new std::string(std::move(v));
}
Value::Value(ValueVector v) : type(Type::vector) {
    data.vector = new ValueVector(std::move(v));
}
Value::Value(ValueMap v) : type(Type::map) {
    data.map = new ValueMap(std::move(v));
}
Value::Value(ValueMapIntKey v) : type(Type::intKeyMap) {
    data.intKeyMap = new ValueMapIntKey(std::move(v));
}

// Copies the data as it is, which is enough for small types. For the others that is still the
// other value's pointer, so the switch must replace it with a copy of its own; a heap type missing
// there would be deleted twice.
Value::Value(const Value& other) : type(other.type), data(other.data) {
    switch (type) {
        case Type::string:
            data.string = new std::string(*other.data.string);
            break;
        case Type::vector:
            data.vector = new ValueVector(*other.data.vector);
            break;
        case Type::map:
            data.map = new ValueMap(*other.data.map);
            break;
        case Type::intKeyMap:
            data.intKeyMap = new ValueMapIntKey(*other.data.intKeyMap);
            break;
        default:
            break;
    }
}

Value& Value::operator=(const Value& other) {
    // The copy is complete before this value changes, so the other may lie inside this one's
    // container, and a failed allocation leaves this value as it was.
    if (this != &other) *this = Value(other);
    return *this;
}

Value& Value::operator=(Value&& other) noexcept {
    // Through a third value: the other one may lie inside what this one holds.
    Value taken(std::move(other));
    // The old contents go to `taken` and end with it, after this value is already whole again.
    std::swap(type, taken.type);
    std::swap(data, taken.data);
    return *this;
}

void Value::clear() {
    switch (type) {
        case Type::string:
            delete data.string;
            break;
        case Type::vector:
            delete data.vector;
            break;
        case Type::map:
            delete data.map;
            break;
        case Type::intKeyMap:
            delete data.intKeyMap;
            break;
        default:
            break;
    }
    // Without this a second clear would delete the same pointer again.
    type = Type::none;
}

unsigned char Value::asByte() const {
    return withinLimits<unsigned char>(asLong());
}
int Value::asInt() const {
    return withinLimits<int>(asLong());
}

// The common path for whole numbers. Fractions are cut toward zero, so -2.7 gives -2. A text is
// read as an integer: "1e3" gives 1 here but 1000 from asDouble.
long long Value::asLong() const {
    switch (type) {
        case Type::byte:
            return data.byte;
        case Type::integer:
            return data.integer;
        case Type::longInteger:
            return data.longInteger;
        case Type::floating:
            return wholePart<long long>(data.floating);
        case Type::doubleFloating:
            return wholePart<long long>(data.doubleFloating);
        case Type::boolean:
            return data.boolean;
        case Type::string:
            return leadingInteger(*data.string);
        default:
            return 0;
    }
}

float Value::asFloat() const {
    if (type == Type::floating) return data.floating;
    if (type == Type::string) return leadingNumber<float>(*data.string);
    return static_cast<float>(asDouble());
}

double Value::asDouble() const {
    switch (type) {
        case Type::floating:
            return static_cast<double>(data.floating);
        case Type::doubleFloating:
            return data.doubleFloating;
        case Type::string:
            return leadingNumber<double>(*data.string);
        default:
            // A long long beyond 2^53 may be rounded here, as a double has no more digits for it.
            return static_cast<double>(asLong());
    }
}

bool Value::asBool() const {
    switch (type) {
        case Type::boolean:
            return data.boolean;
        case Type::string:
            // These are the texts that asString makes of a zero and of false, so a boolean or
            // number keeps its truth on the way through a text.
            return *data.string != "0" && *data.string != "false";
        default:
            return asDouble() != 0;
    }
}

std::string Value::asString() const {
    switch (type) {
        case Type::byte:
        case Type::integer:
        case Type::longInteger:
            return std::to_string(asLong());
        case Type::floating:
            return shortestText(data.floating);
        case Type::doubleFloating:
            return shortestText(data.doubleFloating);
        case Type::boolean:
            return data.boolean ? "true" : "false";
        case Type::string:
            return *data.string;
        default:
            return "";
    }
}

// The reference points into this value and ends when it is cleared or assigned. Changes through it
// stick only if the type fits.
ValueVector& Value::asVector() {
    return type == Type::vector ? *data.vector : shortLived<ValueVector>();
}
ValueMap& Value::asMap() {
    return type == Type::map ? *data.map : shortLived<ValueMap>();
}
ValueMapIntKey& Value::asIntKeyMap() {
    return type == Type::intKeyMap ? *data.intKeyMap : shortLived<ValueMapIntKey>();
}
const ValueVector& Value::asVector() const {
    return type == Type::vector ? *data.vector : alwaysEmpty<ValueVector>();
}
const ValueMap& Value::asMap() const {
    return type == Type::map ? *data.map : alwaysEmpty<ValueMap>();
}
const ValueMapIntKey& Value::asIntKeyMap() const {
    return type == Type::intKeyMap ? *data.intKeyMap : alwaysEmpty<ValueMapIntKey>();
}

// Compares without converting: the integer 1 and the double 1.0 differ. Containers compare element
// by element, by this same rule.
bool Value::operator==(const Value& other) const {
    if (type != other.type) return false;
    switch (type) {
        case Type::none:
            return true;
        case Type::byte:
            return data.byte == other.data.byte;
        case Type::integer:
            return data.integer == other.data.integer;
        case Type::longInteger:
            return data.longInteger == other.data.longInteger;
        case Type::floating:
            return data.floating == other.data.floating;
        case Type::doubleFloating:
            return data.doubleFloating == other.data.doubleFloating;
        case Type::boolean:
            return data.boolean == other.data.boolean;
        case Type::string:
            return *data.string == *other.data.string;
        case Type::vector:
            return *data.vector == *other.data.vector;
        case Type::map:
            return *data.map == *other.data.map;
        case Type::intKeyMap:
            return *data.intKeyMap == *other.data.intKeyMap;
    }
    return false;
}

// Unlike the map's own operator[], this adds nothing for an absent key and works on a const map.
// The result for such a key is one shared empty value; otherwise it refers into the map and lasts
// as long as the entry.
const Value& lookup(const ValueMap& map, const std::string& key) {
    static const Value* const null = new Value;
    auto found = map.find(key);
    return found == map.end() ? *null : found->second;
}

}  // namespace engine

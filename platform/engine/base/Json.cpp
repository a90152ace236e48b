/*
 * Parses JSON by recursive descent into a Value, and writes text as a quoted JSON string.
 * parseJson sets one Reader on the text; readValue picks a method by the next character, and
 * objects and arrays call it again for what they contain, so nested values are built directly in
 * their parent's slot. The methods share the cursor `at`; one that succeeds leaves it just past
 * what it read. A fault returns false up the whole chain, and parseJson turns the reader's message
 * and position into the error.
 */
#include "platform/engine/base/Json.h"

#include "platform/engine/base/Text.h"

#include <charconv>
#include <limits>

namespace engine {
namespace {

// Objects and arrays recurse, so this bounds the call stack: 500 levels are read, the 501st `[` or
// `{` is a fault.
constexpr int kDeepest = 500;

// Fills values in place. At the first fault it stops, with the position where it stands.
class Reader {
public:
    Reader(const std::string& text, JsonNumbers numbers)
        : begin(text.data()), end(begin + text.size()), at(begin), numbers(numbers) {}

    bool readAll(Value& out) {
        if (text(3) == "\xEF\xBB\xBF") at += 3;
        if (!readValue(out)) return false;
        skipSpaces();
        return at == end || numbers == JsonNumbers::allDouble || fail("more text after the end");
    }

    std::size_t position() const { return static_cast<std::size_t>(at - begin); }
    const char* fault() const { return problem; }

private:
    bool fail(const char* what) {
        problem = what;
        return false;
    }
    // Up to `length` characters from the cursor, fewer near the end, so comparing with a literal
    // never reads past the text.
    std::string_view text(std::size_t length) const {
        return {at, std::min(length, static_cast<std::size_t>(end - at))};
    }
    void skipSpaces() {
        while (at < end && (*at == ' ' || *at == '\n' || *at == '\r' || *at == '\t')) ++at;
    }
    // Past spaces; true, and past the character, when it is the next one.
    bool skip(char wanted) {
        skipSpaces();
        if (at == end || *at != wanted) return false;
        ++at;
        return true;
    }

    bool readValue(Value& out) {
        skipSpaces();
        if (at == end) return fail("the text ends too early");
        switch (*at) {
            case '{':
                return readObject(out);
            case '[':
                return readArray(out);
            case '"': {
                std::string string;
                if (!readString(string)) return false;
                out = Value(std::move(string));
                return true;
            }
            case 't':
                return readWord("true", true, out);
            case 'f':
                return readWord("false", false, out);
            case 'n':
                return readWord("null", Value(), out);
            // Also takes characters that start no value, such as the `]` after the comma in
            // `[1,]`; readNumber reports them as a missing value.
            default:
                return readNumber(out);
        }
    }

    bool readWord(std::string_view word, Value value, Value& out) {
        if (text(word.size()) != word) return fail("unknown word");
        at += word.size();
        out = std::move(value);
        return true;
    }

    bool readObject(Value& out) {
        if (++depth > kDeepest) return fail("nested too deeply");
        ++at;
        out = Value(ValueMap());
        ValueMap& map = out.asMap();
        if (!skip('}')) {
            do {
                // Only looks at the quote, because readString expects the cursor to stand on it.
                skipSpaces();
                if (at == end || *at != '"') return fail("a key in quotes is missing");
                std::string key;
                if (!readString(key)) return false;
                if (!skip(':')) return fail("':' is missing");
                // The slot is made before its value is read. A repeated key gets the same slot,
                // and readValue replaces its content whole, so `{"a":{"b":1},"a":{}}` leaves an
                // empty map under a.
                if (!readValue(map[std::move(key)])) return false;
            } while (skip(','));
            if (!skip('}')) return fail("',' or '}' is missing");
        }
        --depth;
        return true;
    }

    bool readArray(Value& out) {
        if (++depth > kDeepest) return fail("nested too deeply");
        ++at;
        out = Value(ValueVector());
        ValueVector& vector = out.asVector();
        if (!skip(']')) {
            vector.reserve(4);  // most are points, colours and keys
            do {
                vector.emplace_back();
                // The reference holds while the element is read, as nested values grow their own
                // vectors and not this one.
                if (!readValue(vector.back())) return false;
            } while (skip(','));
            if (!skip(']')) return fail("',' or ']' is missing");
        }
        --depth;
        return true;
    }

    // Collects up to 15 digits from both sides of the point as one integer and divides by a power
    // of ten: `-12.50` gives 1250 with 2 decimals, so -1250 / 100 = -12.5. Longer numbers and
    // those with an exponent go to readLongNumber, with `at` still on the first character.
    bool readNumber(Value& out) {
        const char* start = at;
        const char* next = *at == '-' ? at + 1 : at;
        if (next == end || *next < '0' || *next > '9') return fail("a value is missing");
        // Most numbers have few digits and no exponent: those are exact without the general reader.
        constexpr int mostDigits = 15;
        long long digits = 0;
        int count = 0, decimals = 0;
        auto take = [&] {
            for (; next < end && *next >= '0' && *next <= '9' && count < mostDigits; ++next, ++count) {
                digits = digits * 10 + (*next - '0');
            }
        };
        take();
        // Also true when 15 digits were taken and a 16th follows; isShort then sends the number
        // on.
        bool isWhole = next == end || *next != '.';
        if (!isWhole) {
            const char* point = next++;
            take();
            decimals = static_cast<int>(next - point) - 1;
        }
        bool isShort =
            next == end || ((*next < '0' || *next > '9') && *next != 'e' && *next != 'E' && *next != '.');
        if (!isShort || (!isWhole && decimals == 0)) return readLongNumber(out);
        at = next;
        if (*start == '-') digits = -digits;
        if (isWhole && numbers == JsonNumbers::wholeAsInteger) {
            out = wholeValue(digits);
        } else {
            // Integers of 15 digits and these powers are exact as doubles, so the single division
            // rounds just once and gives the nearest double.
            static const double powers[] = {1,   1e1, 1e2,  1e3,  1e4,  1e5,  1e6,  1e7,
                                            1e8, 1e9, 1e10, 1e11, 1e12, 1e13, 1e14, 1e15};
            // An integer has no negative zero, so `-0` needs its sign put back.
            out = Value(*start == '-' && digits == 0 ? -0.0 : static_cast<double>(digits) / powers[decimals]);
        }
        return true;
    }

    // Tries a whole number first. `1e3` and numbers beyond long long become doubles: for
    // 12345678901234567890 the first from_chars reports overflow, and the second reads the same
    // characters again from `at`.
    bool readLongNumber(Value& out) {
        long long whole = 0;
        auto result = std::from_chars(at, end, whole);
        bool isWhole = result.ptr == end || (*result.ptr != '.' && *result.ptr != 'e' && *result.ptr != 'E');
        if (isWhole && result.ec == std::errc() && numbers == JsonNumbers::wholeAsInteger) {
            at = result.ptr;
            out = wholeValue(whole);
            return true;
        }
        double number = 0;
        result = std::from_chars(at, end, number);
        if (result.ec != std::errc()) return fail("a number out of range");
        at = result.ptr;
        out = Value(number);
        return true;
    }

    // An int where it fits, else a long long: 2147483647 is an int, 2147483648 is not.
    static Value wholeValue(long long number) {
        bool isSmall = number >= std::numeric_limits<int>::min() && number <= std::numeric_limits<int>::max();
        return isSmall ? Value(static_cast<int>(number)) : Value(number);
    }

    // Expects the cursor on the opening quote. Plain stretches are copied in one piece, and each
    // backslash hands over to readEscape.
    bool readString(std::string& out) {
        const char* opening = at++;
        for (;;) {
            const char* start = at;
            while (at < end && *at != '"' && *at != '\\') ++at;
            out.append(start, at);
            if (at == end) {
                at = opening;
                return fail("a text without its closing quote");
            }
            if (*at++ == '"') return true;
            if (!readEscape(out)) return false;
        }
    }

    bool readEscape(std::string& out) {
        char code = at < end ? *at++ : '\0';
        switch (code) {
            case '"':
            case '\\':
            case '/':
                out += code;
                return true;
            case 'b':
                out += '\b';
                return true;
            case 'f':
                out += '\f';
                return true;
            case 'n':
                out += '\n';
                return true;
            case 'r':
                out += '\r';
                return true;
            case 't':
                out += '\t';
                return true;
            case 'u':
                break;
            default:
                --at;
                return fail("unknown escape");
        }
        char32_t unit = 0;
        if (!readUnit(unit)) return fail("\\u needs four hexadecimal digits");
        // Characters above U+FFFF come as two escapes: D83D and DE00 give 0x10000 + (0x3D << 10) +
        // 0x200 = 0x1F600.
        if (unit >= 0xD800 && unit < 0xDC00 && text(2) == "\\u") {
            const char* second = at;
            at += 2;
            char32_t low = 0;
            if (readUnit(low) && low >= 0xDC00 && low < 0xE000) {
                unit = 0x10000 + ((unit & 0x3FF) << 10) + (low & 0x3FF);
            } else {
                // Not a low half: goes back, so that readString reads this escape on its own.
                at = second;
            }
        }
        // Half of a pair, as a cut name can leave behind, is dropped and doesn't cost the rest of the text.
        if (unit != 0 && (unit < 0xD800 || unit >= 0xE000)) appendUtf8(out, unit);
        return true;
    }

    bool readUnit(char32_t& unit) {
        unsigned value = 0;
        auto result = std::from_chars(at, at + text(4).size(), value, 16);
        if (result.ec != std::errc() || result.ptr != at + 4) return false;
        at += 4;
        unit = value;
        return true;
    }

    const char* const begin;
    const char* const end;
    const char* at;
    JsonNumbers numbers;
    int depth = 0;
    const char* problem = "";
};

}  // namespace

bool parseJson(const std::string& text, Value& out, JsonNumbers numbers, std::string* error) {
    Reader reader(text, numbers);
    if (reader.readAll(out)) return true;
    // Values are filled in place, so part of a tree may stand here.
    out = Value();
    if (error) *error = std::string(reader.fault()) + " at " + describePlace(text, reader.position());
    return false;
}

// Bytes from 0x80 up, as in UTF-8, pass unchanged. They are negative where char is signed, and
// without the cast in the test they would count as control characters.
std::string jsonQuoted(const std::string& text) {
    static const char digits[] = "0123456789abcdef";
    std::string quoted = "\"";
    for (char character : text) {
        if (character == '"' || character == '\\') {
            quoted += '\\';
            quoted += character;
        } else if (static_cast<unsigned char>(character) < 0x20) {
            // A newline, 0x0a, gets the digits 0 and a after this prefix.
            quoted += "\\u00";
            quoted += digits[character >> 4];
            quoted += digits[character & 15];
        } else {
            quoted += character;
        }
    }
    return quoted += '"';
}

}  // namespace engine

/*
 * Fills printf-style patterns and holds the byte-level rules that String, StringUtil and Number
 * share. fill gives the pattern to a Filler, which copies plain text and, at a "%", parses the
 * conversion, picks an argument and prints it by its kind. All output goes through one bounded
 * buffer, so long results are shortened, not refused. A conversion that can't be filled stays in
 * the result as written. The other functions work on views and return new texts, treating an empty
 * separator or search text as "nothing to find".
 */
#include "libs/Quorvane/Text/TextRules.h"

#include <algorithm>
#include <charconv>
#include <cstdio>
#include <cstring>

namespace Quorvane::text {
namespace {

// Only ASCII letters change, whatever the locale, so the bytes of longer UTF-8 characters pass
// untouched.
char upper(char c) {
    return c >= 'a' && c <= 'z' ? static_cast<char>(c - 'a' + 'A') : c;
}

char lower(char c) {
    return c >= 'A' && c <= 'Z' ? static_cast<char>(c - 'A' + 'a') : c;
}

}  // namespace

// Writes one filled pattern into a buffer on the stack.
class Filler {
public:
    // The work is done in the constructor, and result only copies the buffer. The pattern is read
    // as a C string, up to its first zero byte.
    Filler(const std::string& pattern, std::initializer_list<Argument> arguments)
        : first(arguments.begin()), next(arguments.begin()), last(arguments.end()) {
        const char* position = pattern.c_str();
        while (room() > 0) {
            const char* percent = std::strchr(position, '%');
            if (!percent) {
                add(position, std::strlen(position));
                break;
            }
            add(position, static_cast<std::size_t>(percent - position));
            position = percent + 1;
            if (*position == '%') {
                add("%", 1);
                ++position;
            } else if (const char* end = convert(position)) {
                position = end;
            } else {
                // Only the sign is written. The scan goes on right behind it, so the rest of the
                // unfilled conversion is copied as plain text.
                add("%", 1);
            }
        }
    }

    std::string result() const {
        std::string_view text(buffer, size);
        // Only a text cut by add can end inside a character, so the last one is examined only
        // then.
        return std::string(text.substr(0, cut ? wholeCharacters(text) : size));
    }

private:
    // A conversion without its "%", taken apart.
    struct Conversion {
        // The flags "-", "0" and "+". A blank is none: "100% damage" is plain text.
        bool left = false, zeros = false, plus = false;
        int width = 0;
        int precision = -1;  // none
        int argument = 0;    // by number, as translations need it: "%2$s"; 0 is the next one
        char letter = 0;
    };

    // The buffer has one byte beyond this limit, for the zero that snprintf writes.
    std::size_t room() const { return kLongestResult - size; }

    // Copies what fits and remembers that something was lost. With a full buffer it does nothing
    // but set the mark.
    void add(const char* text, std::size_t length) {
        if (length > room()) {
            length = room();
            cut = true;
        }
        std::memcpy(buffer + size, text, length);
        size += length;
    }

    static int readNumber(const char*& position) {
        int number = 0;
        for (; *position >= '0' && *position <= '9'; ++position) {
            // Further digits are consumed but not counted, so the number can't overflow: "123456"
            // reads as 12345.
            if (number < 10000) number = number * 10 + (*position - '0');  // beyond any buffer
        }
        return number;
    }

    // Null when there is no conversion here.
    static const char* parse(const char* position, Conversion& conversion) {
        const char* afterNumber = position;
        // The digits are tried on a copy of the position. In "%5d" no "$" follows, so the 5 is
        // read again below as the width.
        if (int number = readNumber(afterNumber); number > 0 && *afterNumber == '$') {
            conversion.argument = number;
            position = afterNumber + 1;
        }
        // isFlag also serves as the step: 1 past a flag, 0 at the first other character. "#" is
        // accepted without effect.
        for (bool isFlag = true; isFlag; position += isFlag) {
            switch (*position) {
                case '-':
                    conversion.left = true;
                    break;
                case '0':
                    conversion.zeros = true;
                    break;
                case '+':
                    conversion.plus = true;
                    break;
                case '#':
                    break;
                default:
                    isFlag = false;
            }
        }
        conversion.width = readNumber(position);
        // A point without digits means precision 0, not none.
        if (*position == '.') conversion.precision = readNumber(++position);
        while (*position && std::strchr("hlqjztL", *position)) ++position;
        // Length letters such as "ll" have been skipped by now, because the argument knows its own
        // kind and size.
        conversion.letter = *position;
        // "c", "o", "p" and "n" count as conversions here, but no printer below accepts them, so
        // they stay as text.
        return *position && std::strchr("diuoxXcsfFeEgGaApn", *position) ? position + 1 : nullptr;
    }

    // The end of the filled conversion, or null when it stays as text.
    const char* convert(const char* position) {
        Conversion conversion;
        const char* end = parse(position, conversion);
        // A number beyond the arguments leaves the conversion as text: "%3$s" with two arguments.
        if (!end || conversion.argument > last - first) return nullptr;
        if (conversion.argument > 0) return print(conversion, first[conversion.argument - 1]) ? end : nullptr;
        // The argument is used up even when print refuses it. After a "%d" that meets a string,
        // the following conversion gets the argument after that string. Numbered conversions don't
        // move `next`.
        return next != last && print(conversion, *next++) ? end : nullptr;
    }

    // False when the letter doesn't suit the kind of argument; nothing has been written then.
    // Integers aren't converted for "%f", nor numbers for "%s".
    bool print(const Conversion& conversion, const Argument& value) {
        switch (value.kind) {
            case Argument::Kind::integer:
                return printInteger(conversion, value);
            case Argument::Kind::floating:
                return printFloating(conversion, value.number);
            case Argument::Kind::string:
                break;
        }
        if (conversion.letter != 's') return false;
        std::string_view text = value.string;
        if (conversion.precision >= 0 && static_cast<std::size_t>(conversion.precision) < text.size()) {
            text = text.substr(0, static_cast<std::size_t>(conversion.precision));
            // Precision counts bytes, so it may split a character. "%.4s" on two characters of
            // three bytes each keeps 4 bytes, then 3.
            text = text.substr(0, wholeCharacters(text));
        }
        pad(conversion, "", text, false);
        return true;
    }

    bool printInteger(const Conversion& conversion, const Argument& value) {
        char digits[24];
        char* end = digits;
        std::string_view sign = "";
        if (std::strchr("diu", conversion.letter)) {  // the number that it is, with its own sign
            sign = value.negative ? "-" : conversion.plus ? "+" : "";
            // 0 - bits, in unsigned arithmetic, gives the magnitude even of the lowest number,
            // whose positive counterpart the signed type can't hold.
            end = std::to_chars(digits, std::end(digits), value.negative ? 0 - value.bits : value.bits).ptr;
        } else if (std::strchr("xX", conversion.letter)) {
            // Shifting left and back clears the bits above the argument's own width. A four-byte
            // -1 shifts by 32 and gives "ffffffff", not sixteen digits.
            int unused = 64 - value.width * 8;
            end = std::to_chars(digits, std::end(digits), value.bits << unused >> unused, 16).ptr;
            if (conversion.letter == 'X') {
                std::transform(digits, end, digits, upper);
            }
        } else {
            return false;
        }
        pad(conversion, sign, std::string_view(digits, static_cast<std::size_t>(end - digits)), true);
        return true;
    }

    // Blanks before or after, or zeros between sign and digits.
    void pad(const Conversion& conversion, std::string_view sign, std::string_view body, bool isNumber) {
        int length = static_cast<int>(std::min(sign.size() + body.size(), kLongestResult));
        // For a number, precision is the least count of digits: "%.3d" makes 5 "005".
        int zeros = isNumber ? std::max(conversion.precision - static_cast<int>(body.size()), 0) : 0;
        // May be negative when the text is wider than the width; repeat ignores that.
        int blanks = conversion.width - length - zeros;
        // The fill becomes zeros, placed behind the sign: "%05d" of -42 has 2 to fill and gives
        // "-0042". "-" or a precision switches this off, as in printf.
        if (isNumber && conversion.zeros && !conversion.left && conversion.precision < 0)
            std::swap(zeros, blanks);
        if (!conversion.left) repeat(' ', blanks);
        add(sign.data(), sign.size());
        repeat('0', zeros);
        add(body.data(), body.size());
        if (conversion.left) repeat(' ', blanks);
    }

    void repeat(char character, int count) {
        if (count <= 0) return;
        // Fill characters are single bytes, so shortening them can't split a character and `cut`
        // stays unset.
        std::size_t length = std::min(static_cast<std::size_t>(count), room());
        std::memset(buffer + size, character, length);
        size += length;
    }

    bool printFloating(const Conversion& conversion, double value) {
        if (!std::strchr("fFeEgGaA", conversion.letter)) return false;
        // Nine characters at most: "%", three flags, "*.*", the letter and the closing zero.
        char format[10];
        char* end = format;
        *end++ = '%';
        if (conversion.left) *end++ = '-';
        if (conversion.zeros) *end++ = '0';
        if (conversion.plus) *end++ = '+';
        // Width and precision are passed as arguments. A precision of -1 counts as none for
        // snprintf, which then uses its default of six.
        for (char c : {'*', '.', '*', conversion.letter, '\0'}) *end++ = c;
#pragma GCC diagnostic push
#pragma GCC diagnostic ignored "-Wformat-nonliteral"
        int written =
            std::snprintf(buffer + size, room() + 1, format, conversion.width, conversion.precision, value);
#pragma GCC diagnostic pop
        // snprintf returns the length it would have needed, so the size may grow only by what had
        // room.
        if (written > 0) size += std::min(static_cast<std::size_t>(written), room());
        return true;
    }

    // Kept beside `next` because numbered conversions count from the start.
    const Argument* const first;
    const Argument* next;
    const Argument* last;
    std::size_t size = 0;
    bool cut = false;
    // Left uninitialized; only the first `size` bytes hold text.
    char buffer[kLongestResult + 1];
};

std::string fill(const std::string& pattern, std::initializer_list<Argument> arguments) {
    return Filler(pattern, arguments).result();
}

// The length of the text without a character that is incomplete at its end. For "a" and two bytes
// of a three-byte character it finds the lead byte at 1, sees that 1 + 3 exceeds 3, and returns 1.
std::size_t wholeCharacters(std::string_view text) {
    std::size_t start = text.size();
    // A UTF-8 character has at most four bytes. If none of the last four is a lead byte, the text
    // is kept whole.
    for (int back = 0; back < 4 && start > 0; ++back) {
        auto byte = static_cast<unsigned char>(text[--start]);
        if ((byte & 0xC0) == 0x80) continue;
        std::size_t length = byte >= 0xF0 ? 4 : byte >= 0xE0 ? 3 : byte >= 0xC0 ? 2 : 1;
        return start + length > text.size() ? start : text.size();
    }
    return text.size();
}

std::vector<std::string> split(std::string_view text, std::string_view separator) {
    std::vector<std::string> fields;
    std::size_t position = 0;
    // An empty separator would match at the same position forever.
    if (!separator.empty()) {
        for (std::size_t hit; (hit = text.find(separator, position)) != text.npos;) {
            fields.emplace_back(text.substr(position, hit - position));
            position = hit + separator.size();
        }
    }
    // Runs without a hit as well, so callers get at least one field, perhaps an empty one.
    fields.emplace_back(text.substr(position));
    return fields;
}

std::string replace(std::string_view text, std::string_view from, std::string_view to) {
    std::string result;
    std::size_t position = 0;
    if (!from.empty()) {
        for (std::size_t hit; (hit = text.find(from, position)) != text.npos;) {
            result += text.substr(position, hit - position);
            result += to;
            // The search resumes behind the match in the source, so inserted text isn't searched
            // again: replacing "a" by "aa" ends.
            position = hit + from.size();
        }
    }
    return result += text.substr(position);
}

std::string groupThousands(std::string_view digits) {
    std::size_t sign = !digits.empty() && digits[0] == '-';
    std::string result;
    result.reserve(digits.size() + digits.size() / 3);
    for (std::size_t i = 0; i < digits.size(); ++i) {
        // i > sign keeps a comma from following the minus: "-123456" has 6 characters left at i =
        // 1, but gets its comma only at i = 4.
        if (i > sign && (digits.size() - i) % 3 == 0) result += ',';
        result += digits[i];
    }
    return result;
}

std::string encodeUrl(std::string_view text, bool spaceAsPlus) {
    constexpr char hex[] = "0123456789abcdef";
    std::string result;
    // Room for the worst case, in which each byte becomes three characters.
    result.reserve(text.size() * 3);
    for (char character : text) {
        auto byte = static_cast<unsigned char>(character);
        bool letter = (byte >= 'A' && byte <= 'Z') || (byte >= 'a' && byte <= 'z');
        // strchr also finds the terminating zero of its list, so a zero byte must be ruled out
        // first; it is written as "%00".
        if (letter || (byte >= '0' && byte <= '9') || (byte && std::strchr("-._~", byte))) {
            result += character;
        } else if (byte == ' ' && spaceAsPlus) {
            result += '+';
        } else {
            // Works byte by byte, with lowercase digits: "é" in UTF-8 becomes "%c3%a9".
            result += {'%', hex[byte >> 4], hex[byte & 15]};
        }
    }
    return result;
}

bool isAllDigits(std::string_view text) {
    // The test for emptiness is needed because a search in an empty text finds no wrong character
    // either.
    return !text.empty() && text.find_first_not_of("0123456789") == text.npos;
}

std::string toUpper(std::string text) {
    std::transform(text.begin(), text.end(), text.begin(), upper);
    return text;
}

std::string toLower(std::string text) {
    std::transform(text.begin(), text.end(), text.begin(), lower);
    return text;
}

}  // namespace Quorvane::text

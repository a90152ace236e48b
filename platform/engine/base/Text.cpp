/*
 * Converts texts between UTF-8, UTF-16 and base64, and turns a byte position into a line and
 * column. Reading UTF-8 goes through one strict decoder, which both the conversion to UTF-16 and
 * the counting of code points use; the way back joins surrogate pairs and appends each code point.
 * The functions share no state but constant tables.
 */
#include "platform/engine/base/Text.h"

#include <algorithm>
#include <array>
#include <cstdint>
#include <iterator>

namespace engine {
namespace {

constexpr char32_t kInvalid = 0xFFFFFFFF;

// The code point at `position`, which moves past it; kInvalid for anything that isn't strict UTF-8.
char32_t nextCodePoint(const std::string& text, std::size_t& position) {
    auto byte = [&](std::size_t index) { return static_cast<unsigned char>(text[index]); };
    unsigned char first = byte(position++);
    if (first < 0x80) return first;
    int more = first >= 0xF0 ? 3 : first >= 0xE0 ? 2 : 1;
    // 0x80 to 0xBF can't start a sequence, 0xC0 and 0xC1 could only start overlong ones, and above
    // 0xF4 lies nothing up to U+10FFFF. The length check keeps the loop below inside the text.
    if (first < 0xC2 || first > 0xF4 || position + static_cast<std::size_t>(more) > text.size())
        return kInvalid;
    // The mask keeps the first byte's payload: 5, 4 or 3 bits for 1, 2 or 3 more bytes. E2 82 AC
    // gives 2, then 0x82, then 0x20AC.
    char32_t point = first & (0x3F >> more);
    for (int i = 0; i < more; ++i) {
        unsigned char next = byte(position++);
        if ((next & 0xC0) != 0x80) return kInvalid;
        point = point << 6 | (next & 0x3F);
    }
    constexpr char32_t smallest[] = {0, 0x80, 0x800, 0x10000};
    // Refuses what fits the bit pattern but has a shorter form, such as E0 80 80, and surrogates,
    // such as ED A0 80.
    if (point < smallest[more] || point > 0x10FFFF || (point >= 0xD800 && point < 0xE000)) return kInvalid;
    return point;
}

constexpr char kAlphabet[] = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";

std::array<std::int8_t, 256> decodingTable() {
    std::array<std::int8_t, 256> table;
    table.fill(-1);
    for (int i = 0; i < 64; ++i)
        table[static_cast<unsigned char>(kAlphabet[i])] = static_cast<std::int8_t>(i);
    return table;
}

}  // namespace

bool utf8ToUtf16(const std::string& text, std::u16string& out) {
    std::u16string units;
    // Enough for any input: up to three bytes make one unit, four make two.
    units.reserve(text.size());
    for (std::size_t position = 0; position < text.size();) {
        char32_t point = nextCodePoint(text, position);
        if (point == kInvalid) {
            out.clear();
            return false;
        }
        if (point < 0x10000) {
            units += static_cast<char16_t>(point);
        } else {
            // 0xD7C0 is 0xD800 less 0x40, which takes off the 0x10000 in the same step. U+1F600
            // gives 0xD7C0 + 0x7D = 0xD83D, then 0xDE00.
            units += static_cast<char16_t>(0xD7C0 + (point >> 10));
            units += static_cast<char16_t>(0xDC00 + (point & 0x3FF));
        }
    }
    out = std::move(units);
    return true;
}

bool utf16ToUtf8(const std::u16string& units, std::string& out) {
    std::string text;
    text.reserve(units.size() * 3);
    for (std::size_t i = 0; i < units.size(); ++i) {
        char32_t point = units[i];
        if (point >= 0xD800 && point < 0xE000) {
            bool paired = point < 0xDC00 && i + 1 < units.size() && (units[i + 1] & 0xFC00) == 0xDC00;
            if (!paired) {
                out.clear();
                return false;
            }
            // Also steps over the second half, so the loop doesn't meet it alone. D83D DE00 gives
            // 0x10000 + 0xF400 + 0x200 = 0x1F600.
            point = 0x10000 + ((point & 0x3FF) << 10) + (units[++i] & 0x3FF);
        }
        appendUtf8(text, point);
    }
    out = std::move(text);
    return true;
}

// Doesn't check the value: callers pass a code point up to U+10FFFF that is no surrogate.
void appendUtf8(std::string& text, char32_t point) {
    auto add = [&](char32_t byte) { text += static_cast<char>(byte); };
    if (point < 0x80) return add(point);
    if (point < 0x800) {
        add(0xC0 | point >> 6);
    } else {
        if (point < 0x10000) {
            add(0xE0 | point >> 12);
        } else {
            add(0xF0 | point >> 18);
            add(0x80 | (point >> 12 & 0x3F));
        }
        add(0x80 | (point >> 6 & 0x3F));
    }
    add(0x80 | (point & 0x3F));
}

std::size_t utf8Length(const std::string& text) {
    std::size_t length = 0;
    // An empty text gives 0 as well, so 0 alone doesn't prove the text invalid.
    for (std::size_t position = 0; position < text.size(); ++length) {
        if (nextCodePoint(text, position) == kInvalid) return 0;
    }
    return length;
}

std::string base64Decode(const std::string& text) {
    static const std::array<std::int8_t, 256> table = decodingTable();
    std::string bytes;
    bytes.reserve(text.size() / 4 * 3 + 3);
    std::uint32_t bits = 0;
    int count = 0;
    for (char character : text) {
        // One character carries 6 bits, less than a byte. With "=" after it the whole result is
        // empty; a text that merely ends there keeps the bytes before.
        if (character == '=' && count == 1) return "";
        if (character == '=') break;
        int value = table[static_cast<unsigned char>(character)];
        if (value < 0) continue;
        bits = bits << 6 | static_cast<std::uint32_t>(value);
        if (++count == 4) {
            bytes += static_cast<char>(bits >> 16);
            bytes += static_cast<char>(bits >> 8);
            bytes += static_cast<char>(bits);
            count = 0;
        }
    }
    // Three characters hold 18 bits, two of them spare; two hold 12, four spare. "TWE=" gives
    // 79236: shifted by 10 that is 77, "M", and by 2 its low byte is 97, "a". The casts drop bits
    // left from earlier groups.
    if (count >= 2) bytes += static_cast<char>(bits >> (count == 3 ? 10 : 4));
    if (count == 3) bytes += static_cast<char>(bits >> 2);
    return bytes;
}

std::string base64Encode(const std::string& bytes) {
    std::string text;
    text.reserve((bytes.size() + 2) / 3 * 4);
    for (std::size_t i = 0; i < bytes.size(); i += 3) {
        std::uint32_t bits = 0;
        for (std::size_t k = 0; k < 3; ++k) {
            bits = bits << 8 | (i + k < bytes.size() ? static_cast<unsigned char>(bytes[i + k]) : 0u);
        }
        text += kAlphabet[bits >> 18];
        text += kAlphabet[bits >> 12 & 63];
        text += i + 1 < bytes.size() ? kAlphabet[bits >> 6 & 63] : '=';
        text += i + 2 < bytes.size() ? kAlphabet[bits & 63] : '=';
    }
    return text;
}

std::string describePlace(const std::string& text, std::size_t position) {
    auto here = text.begin() + static_cast<std::ptrdiff_t>(std::min(position, text.size()));
    auto lines = std::count(text.begin(), here, '\n');
    auto lineStart = std::find(std::make_reverse_iterator(here), text.rend(), '\n').base();
    return "line " + std::to_string(lines + 1) + ", column " + std::to_string(here - lineStart + 1);
}

}  // namespace engine

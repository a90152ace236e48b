/*
 * Turns numbers and times into display texts, measures and cuts UTF-8, and takes delimited texts
 * apart. Number and text:: do the formatting, searching and splitting, while the methods here add
 * their own limits and edge cases. Questions about characters beyond ASCII are answered on UTF-16
 * units, so the text is converted first and a failed conversion has its own answer. The scanning
 * methods use the text's length, not npos, for "not found".
 */
#include "libs/Quorvane/Text/StringUtil.h"

#include "libs/Quorvane/Text/Number.h"
#include "platform/engine/base/Files.h"
#include "platform/engine/base/Text.h"
#include "platform/engine/node/Node.h"

#include <algorithm>
#include <cstdlib>
#include <cstring>
#include <ctime>
#include <typeinfo>

namespace Quorvane {

std::string StringUtil::intToString(int value) {
    return Number::toString(value);
}

std::string StringUtil::intToString(long long value) {
    return Number::toString(value);
}

std::string StringUtil::intToCommaSeparateString(int value) {
    return Number::toStringWithCommas(value);
}

std::string StringUtil::int64ToCommaSeparateString(long long value) {
    return Number::toStringWithCommas(value);
}

std::string StringUtil::convertSimpleDislay(long long value) {
    // Negative values end here too, whatever their size, and are written in full.
    if (value < 100000) return intToString(value);
    static constexpr const char* suffixes[] = {"k", "m", "b"};
    // The tier is chosen before rounding: 999,999 reads 1000.00k.
    int tier = value >= 1000000000 ? 2 : value >= 1000000 ? 1 : 0;
    double shown = static_cast<double>(value);
    // One division for k, two for m, three for b: 1,500,000 has tier 1 and becomes 1.5, shown as
    // "1.50m".
    for (int i = 0; i <= tier; ++i) shown /= 1000;
    return Number::toString(static_cast<float>(shown), "%.2f") + suffixes[tier];
}

std::string StringUtil::convertSecToTime(int seconds) {
    seconds = std::max(seconds, 0);
    // Minutes aren't carried into hours: 3600 gives "60:00".
    return Number::format(seconds / 60, seconds % 60, "%02d:%02d");
}

std::string StringUtil::formatDate(long time, const char* format) {
    std::tm fields{};
    std::time_t moment = time;
    char buffer[256];
    // localtime_r fills the caller's struct, not a shared one, so threads don't disturb each
    // other. The result is in the device's time zone.
    if (!format || !localtime_r(&moment, &fields)) return "";
    // strftime returns 0 when the result doesn't fit the buffer, which makes the text empty.
    return std::string(buffer, std::strftime(buffer, sizeof buffer, format, &fields));
}

int StringUtil::toInt(const std::string& text) {
    // Reads as far as the digits go: "12ab" gives 12, and a text without a leading number gives 0.
    return std::atoi(text.c_str());
}

float StringUtil::toFloat(const std::string& text) {
    return static_cast<float>(std::atof(text.c_str()));
}

int StringUtil::length(const char* text) {
    return text ? static_cast<int>(engine::utf8Length(text)) : 0;
}

int StringUtil::byteCount(const char* text) {
    return text ? static_cast<int>(std::strlen(text)) : 0;
}

// Counts the leading one bits: 0xE3 is 11100011, so 3. ASCII has none and counts as 1; a
// continuation byte, 10xxxxxx, also gives 1.
int StringUtil::utf8size(unsigned char lead) {
    int ones = 0;
    while (ones < 8 && (lead & (0x80 >> ones))) ++ones;
    return std::max(ones, 1);
}

std::string StringUtil::subString(const std::string& text, int count) {
    if (length(text.c_str()) < count) return text;
    std::u16string units;
    if (!engine::utf8ToUtf16(text, units)) return "";
    // Shortens only, since resizing to more would append zero units. A negative count acts as 0.
    units.resize(std::min(units.size(), static_cast<std::size_t>(std::max(count, 0))));
    // 0xD800 to 0xDBFF is the first half of a pair. Last in line, it has lost its second half: "a"
    // and an emoji cut to 2 units leave just "a".
    if (!units.empty() && (units.back() & 0xFC00) == 0xD800) units.pop_back();
    std::string result;
    engine::utf16ToUtf8(units, result);
    return result;
}

bool StringUtil::hasEmoji(const char* text) {
    static constexpr char16_t ranges[][2] = {
        {0xE001, 0xF8FF},  // private use
        {0x20A0, 0x214F},  // currency, combining marks for symbols, letterlike symbols
        {0x4DC0, 0x4DFF},  // hexagrams
        {0x2190, 0x245F},  // arrows to optical character recognition
        {0x2500, 0x2BFF},  // box drawing to miscellaneous symbols and arrows
        {0x0300, 0x036F},  // combining marks, also the next two
        {0x1DC0, 0x1DFF}, {0xFE20, 0xFE2F}, {0xD800, 0xDFFF},  // everything outside the basic plane
        {0x00A9, 0x00A9}, {0x00AE, 0x00AE},                    // copyright, registered
        {0x3200, 0x32FF},                                      // enclosed letters and months
    };
    std::u16string units;
    if (!text) return false;
    if (!engine::utf8ToUtf16(text, units)) return true;
    // One unit within one range is enough. The ranges are wider than emoji: "€", U+20AC, is found
    // by the second one.
    return std::any_of(units.begin(), units.end(), [](char16_t unit) {
        return std::any_of(std::begin(ranges), std::end(ranges), [unit](const char16_t(&range)[2]) {
            return unit >= range[0] && unit <= range[1];
        });
    });
}

std::string& StringUtil::replace(std::string& text, const char* from, const char* to) {
    // With a null on either side the text stays as it is.
    if (from && to) text = text::replace(text, from, to);
    return text;
}

std::string StringUtil::convertToDelimString(const std::string& text, char delimiter, int groupSize) {
    if (groupSize <= 0) return text;
    std::string result;
    for (std::size_t i = 0; i < text.size(); ++i) {
        // Counting from the end leaves the short group in front: "1234567" by 3 gives "1 234 567".
        // The check for i > 0 prevents a leading delimiter, the one above a division by zero.
        if (i > 0 && (text.size() - i) % static_cast<std::size_t>(groupSize) == 0) result += delimiter;
        result += text[i];
    }
    return result;
}

std::string StringUtil::convertToRawString(const std::string& text, char delimiter) {
    // A lone char has no terminating zero, so the view is given its length.
    return text::replace(text, std::string_view(&delimiter, 1), "");
}

std::vector<std::string> StringUtil::split(const std::string& text, char separator) {
    std::vector<std::string> fields = text::split(text, std::string_view(&separator, 1));
    // back() needs no check, as text::split returns at least one field. Only one empty field goes:
    // "a,," still gives "a" and "".
    if (fields.back().empty()) fields.pop_back();
    return fields;
}

std::vector<std::string> StringUtil::split(const std::string& text, const std::string& separator) {
    // Without this, the whole text would be the only field and pop_back would remove it.
    if (separator.empty()) return {text};
    // A separator that begins in the text and is completed by the one put behind it ends a field as well.
    std::vector<std::string> fields = text::split(text + separator, separator);
    // Removes what follows the last separator, which is the one added here. For "a,b," that leaves
    // "a", "b" and "".
    fields.pop_back();
    return fields;
}

// `position` must be that of the opening character: depth starts at 1 and the search behind it. In
// "{a{b}c}" from 0, the inner pair raises and lowers depth, and the answer is 6.
std::size_t StringUtil::getBlockEnd(const std::string& text, char open, char close, std::size_t position) {
    int depth = 1;
    for (std::size_t i = position + 1; i < text.size(); ++i) {
        if (text[i] == close && --depth == 0) return i;
        if (text[i] == open) ++depth;
    }
    return text.size();
}

std::size_t StringUtil::getNextComma(const std::string& text, std::size_t position) {
    auto find = [&text](char character, std::size_t from) {
        // Turning npos into the length lets the positions below be compared, with "missing" as the
        // largest.
        return std::min(text.find(character, from), text.size());
    };
    std::size_t comma = find(',', position);
    std::size_t brace = find('{', position);
    std::size_t bracket = find('[', position);
    if (comma < std::min(brace, bracket)) return comma;
    // In "{1,2},3" the brace at 0 comes before the comma at 2; the block ends at 4, so the answer
    // is 5. Blocks after this one aren't skipped.
    if (brace < bracket) return find(',', getBlockEnd(text, '{', '}', brace));
    if (bracket < text.size()) return find(',', getBlockEnd(text, '[', ']', bracket));
    // Reached only when comma, brace and bracket are all missing, so this is the text's length.
    return comma;
}

std::string StringUtil::getClassName(const engine::Node* node) {
    if (!node) return "";
    const char* name = typeid(*node).name();
    // Some compilers put a "*" before the name as a mark of their own.
    return *name == '*' ? name + 1 : name;
}

void StringUtil::writeToFile(const std::string& name, const std::string& content) {
    engine::Files::writeBytes(engine::Files::writablePath() + name, content);
}

std::string StringUtil::readFromFile(const std::string& name) {
    return engine::Files::readBytes(engine::Files::writablePath() + name);
}

}  // namespace Quorvane

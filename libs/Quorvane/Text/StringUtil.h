#pragma once

#include "libs/Quorvane/Text/TextRules.h"

namespace engine {
class Node;
}

namespace Quorvane {

// More on texts in UTF-8, with rules of its own where String has an operation of a like name. Any thread.
class StringUtil {
public:
    static std::string intToString(int value);
    static std::string intToString(long long value);
    static std::string intToCommaSeparateString(int value);
    static std::string int64ToCommaSeparateString(long long value);
    static std::string formatNumber(int value) { return intToCommaSeparateString(value); }
    // From 100,000 up in thousands, millions or thousands of millions: "123.46k", "1.50m", "2.50b".
    static std::string convertSimpleDislay(long long value);
    static std::string convertSecToTime(int seconds);  // "01:05"; negative counts as 0
    static std::string formatDate(long time, const char* format);

    static bool isNumber(const std::string& text) { return text::isAllDigits(text); }
    static int toInt(const std::string& text);
    static float toFloat(const std::string& text);

    // Characters of the text, 0 when it isn't valid UTF-8; byteCount counts its bytes.
    static int length(const char* text);
    static int byteCount(const char* text);
    static bool isNullOrEmpty(const char* text) { return !text || !*text; }
    // Bytes of the character that starts with this one.
    static int utf8size(unsigned char lead);  // nobody calls it yet
    // The first characters. One outside the basic plane counts as two, and is dropped when cut.
    static std::string subString(const std::string& text, int count);
    // Emoji, and other symbols that names must not hold. Also true for invalid UTF-8.
    static bool hasEmoji(const char* text);

    // Changes the text itself, and returns it.
    static std::string& replace(std::string& text, const char* from, const char* to);
    static std::string toUpper(std::string text) { return text::toUpper(std::move(text)); }
    static std::string toLower(std::string text) { return text::toLower(std::move(text)); }
    static std::string url_encode(const std::string& text, bool spaceAsPlus) {
        return text::encodeUrl(text, spaceAsPlus);
    }

    // Groups of bytes counted from the end, for ids and codes: "123 456 789". The other takes the delimiters
    // out.
    static std::string convertToDelimString(const std::string& text, char delimiter, int groupSize);
    static std::string convertToRawString(const std::string& text, char delimiter);

    // Drops an empty last field, so "a,b," gives two and "" none.
    static std::vector<std::string> split(const std::string& text, char separator);
    // Keeps every field: "a,b," gives three, "" gives one.
    static std::vector<std::string> split(const std::string& text, const std::string& separator);

    // Where the block that opens at `position` closes; the text's length when it doesn't.
    static std::size_t getBlockEnd(const std::string& text, char open, char close, std::size_t position);
    // The next comma outside the first {} or [] block.
    static std::size_t getNextComma(const std::string& text, std::size_t position);  // nobody calls it yet

    // The class name as the compiler spells it; "" for null.
    static std::string getClassName(const engine::Node* node);

    // Files in the writable folder. Errors aren't reported: nothing is written, or "" is read.
    static void writeToFile(const std::string& name, const std::string& content);  // nobody calls it yet
    static std::string readFromFile(const std::string& name);                      // nobody calls it yet
};

}  // namespace Quorvane

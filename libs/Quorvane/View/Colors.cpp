/*
 * Parses "#RRGGBB" texts into colours and looks other texts up in a table that is read from a file
 * on first use.
 */
#include "libs/Quorvane/View/Colors.h"

#include "platform/engine/base/Files.h"

#include <cctype>

using engine::Color3B;

namespace Quorvane {
namespace {

constexpr const char* kFile = "colors.plist";

bool isLiteral(const std::string& text) {
    // Only length and "#" are checked; hexPair copes with wrong digits, so "5G" gives 5.
    return text.size() == 7 && text[0] == '#';
}

// Up to the first character that is no digit.
std::uint8_t hexPair(const char* digits) {
    int value = 0;
    for (int i = 0; i < 2 && std::isxdigit(static_cast<unsigned char>(digits[i])); ++i) {
        int letter = std::tolower(static_cast<unsigned char>(digits[i]));
        value = value * 16 + (letter <= '9' ? letter - '0' : letter - 'a' + 10);
    }
    return static_cast<std::uint8_t>(value);
}

}  // namespace

Color3B Colors::toColor(const std::string& text, const Color3B& otherwise) {
    const std::string literal = isLiteral(text) ? text : colorFromName(text);
    // A name must lead straight to a literal; a name that stands for another name gives the
    // fallback.
    if (!isLiteral(literal)) return otherwise;
    return Color3B(hexPair(&literal[1]), hexPair(&literal[3]), hexPair(&literal[5]));
}

std::string Colors::colorFromName(const std::string& name) {
    static auto& table = *new engine::ValueMap;
    // Read again at each lookup for as long as it is empty.
    if (table.empty() && engine::Files::exists(kFile)) table = engine::Files::readValueMap(kFile);
    return engine::lookup(table, name).asString();
}

}  // namespace Quorvane

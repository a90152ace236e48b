/*
 * Turns a bitmap font's JSON file into a FontAtlas and answers later requests for the same full
 * path from memory. Entries are never removed and the map's nodes don't move, so callers may keep
 * the pointer. A failed read is not remembered: the next request looks at the file again.
 */
#include "platform/engine/text/FontAtlasCache.h"

#include "platform/engine/base/Files.h"
#include "platform/engine/base/Json.h"
#include "platform/engine/base/Log.h"

#include <algorithm>
#include <unordered_map>

namespace engine {
namespace {

std::uint8_t channel(const ValueVector& list, std::size_t index, int otherwise) {
    const int value = index < list.size() ? list[index].asInt() : otherwise;
    // Clamped before the cast, which would wrap otherwise: 300 gives 255, not 44, and -5 gives 0.
    return static_cast<std::uint8_t>(std::min(255, std::max(0, value)));
}

}  // namespace

const FontAtlas* FontAtlasCache::getFontAtlasFNT(const std::string& file) {
    static auto* fonts = new std::unordered_map<std::string, FontAtlas>;
    const std::string path = Files::fullPath(file);
    auto found = fonts->find(path);
    if (found != fonts->end()) return &found->second;

    Value content;
    std::string error;
    if (!Files::exists(path)) {
        log(LogPriority::warning, "Font", "%s is missing", file.c_str());
        return nullptr;
    }
    if (!parseJson(Files::readText(path), content, JsonNumbers::wholeAsInteger, &error) ||
        content.getType() != Value::Type::map) {
        log(LogPriority::warning, "Font", "%s: %s", path.c_str(), error.empty() ? "no font" : error.c_str());
        return nullptr;
    }
    FontAtlas font;
    const ValueMap& map = content.asMap();
    const float size = lookup(map, "size").asFloat();
    // A size of 0 or less keeps the default of 24.
    if (size > 0) font.size = size;
    const Value &color = lookup(map, "color"), &outline = lookup(map, "outline");
    if (color.getType() == Value::Type::vector) {
        const ValueVector& c = color.asVector();
        font.color = {channel(c, 0, 255), channel(c, 1, 255), channel(c, 2, 255)};
    }
    if (outline.getType() == Value::Type::vector) {
        const ValueVector& c = outline.asVector();
        font.outline = {channel(c, 0, 0), channel(c, 1, 0), channel(c, 2, 0), channel(c, 3, 255)};
        // Without a fifth value the rim is 2 wide; a negative one becomes 0, which draws no rim.
        font.outlineWidth = c.size() > 4 ? std::max(0.0f, c[4].asFloat()) : 2;
    }
    for (const auto& [letter, other] : lookup(map, "letters").asMap())
        font.letters[letter[0]] = other.asString();
    return &fonts->emplace(path, font).first->second;
}

// Replaces byte by byte. A byte without an entry passes unchanged, so a UTF-8 sequence survives
// unless a key starts with one of its bytes.
std::string FontAtlas::shown(const std::string& text) const {
    std::string result;
    for (char letter : text) {
        const auto other = letters.find(letter);
        result += other == letters.end() ? std::string(1, letter) : other->second;
    }
    return result;
}

}  // namespace engine

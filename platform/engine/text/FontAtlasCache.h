#pragma once

#include "platform/engine/base/Color.h"

#include <map>
#include <string>

namespace engine {

// What a bitmap font's file says: {"size": 36, "color": [255, 185, 0], "outline": [r, g, b, a, width]}. Its
// letters are drawn with the bold default face. Some may stand for others: "letters": {"h": "♥"}.
struct FontAtlas {
    float size = 24;
    Color3B color = Color3B::white;
    Color4B outline;
    float outlineWidth = 0;
    std::map<char, std::string> letters;

    std::string shown(const std::string& text) const;
};

// Bitmap fonts by file, read once and kept.
class FontAtlasCache {
public:
    static const FontAtlas* getFontAtlasFNT(const std::string& file);  // null when missing or malformed
};

}  // namespace engine

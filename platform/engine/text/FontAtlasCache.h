#pragma once

#include "platform/engine/base/Color.h"

#include <string>

namespace engine {

// What a bitmap font's file says: {"size": 36, "color": [255, 185, 0], "outline": [r, g, b, a, width]}. Its
// letters are drawn with the bold default face.
struct FontAtlas {
    float size = 24;
    Color3B color = Color3B::white;
    Color4B outline;
    float outlineWidth = 0;
};

// Bitmap fonts by file, read once and kept.
class FontAtlasCache {
public:
    static const FontAtlas* getFontAtlasFNT(const std::string& file);  // null when missing or malformed
};

}  // namespace engine

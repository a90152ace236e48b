#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

namespace engine {

class FontFace;

// A font of any size, with stand-ins for the letters it lacks. Measuring needs nothing else.
class Font {
public:
    struct Glyph {
        FontFace* face = nullptr;  // null: never looked for
        std::uint32_t index = 0;
        float advance = 0;  // for a font size of 1
        bool visible = true;
    };

    // Finds a file on the search paths, else a font by name, else the default one: never fails. System fonts
    // and font files share this, since callers mix the two.
    static Font& find(const std::string& nameOrFile);

    const Glyph& glyph(char32_t point) {
        if (point >= kMostPoints) point = kReplacement;
        const std::unique_ptr<Page>& page = pages[point >> 8];
        return page && (*page)[point & 255].face ? (*page)[point & 255] : look(point);
    }

private:
    static constexpr char32_t kMostPoints = 0x110000, kReplacement = 0xFFFD;
    using Page = std::array<Glyph, 256>;

    explicit Font(std::vector<std::string> files);
    const Glyph& look(char32_t point);

    std::vector<FontFace*> faces;
    std::array<std::unique_ptr<Page>, (kMostPoints >> 8)> pages;
};

}  // namespace engine

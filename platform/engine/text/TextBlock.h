#pragma once

#include "platform/engine/text/Font.h"

#include <cstddef>
#include <string>
#include <vector>

namespace engine {

struct TextStyle {
    Font* font = nullptr;
    float size = 12;
    float kerning = 0;     // added between letters
    float lineHeight = 0;  // 0: the font's own

    float lineStep() const;
    // From a line's top to the letters' foot.
    float baseline() const;
};

// A text cut into lines. Measuring and drawing share it, so that they can't disagree.
class TextBlock {
public:
    struct Letter {
        const Font::Glyph* glyph;
        char32_t point;
        float advance;
    };
    struct Line {
        std::size_t first, end;  // letters
        float width;
    };

    // Lines end at "\n", and, with a width above 0, where the next word would leave it: at spaces, and
    // between letters of scripts without spaces. Broken UTF-8 is skipped.
    void lay(const std::string& text, const TextStyle& style, float width);

    const std::vector<Letter>& getLetters() const { return letters; }
    const std::vector<Line>& getLines() const { return lines; }
    float getWidth() const;

private:
    void decode(const std::string& text, const TextStyle& style);
    void addLine(std::size_t first, std::size_t end, bool wrapped, float kerning);
    std::size_t endOfWord(std::size_t from) const;
    bool mayBreakBefore(std::size_t index) const;

    std::vector<Letter> letters;
    std::vector<Line> lines;
};

}  // namespace engine

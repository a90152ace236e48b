/*
 * Writes one centred line of text onto a canvas with whichever system fonts hold its letters.
 * drawText splits the text into code points, picks a face for each and adds up their widths at
 * size 1, since the size that fits follows from that sum. It then walks the letters twice, rims
 * before fills, and hands each glyph to stamp, which blends it in pixel by pixel. The faces stay
 * open for the thread's later calls.
 */
#include "tools/pictures/Lettering.h"

#include "platform/engine/text/SystemFonts.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_GLYPH_H
#include FT_STROKER_H

namespace pictures {
namespace {

// One set of faces for each drawing thread: FreeType's are not to be shared.
struct Faces {
    FT_Library library = nullptr;
    std::vector<FT_Face> faces;

    Faces() {
        FT_Init_FreeType(&library);
        for (const std::string& file : engine::systemFontFiles(true)) {
            FT_Face face = nullptr;
            if (FT_New_Face(library, file.c_str(), 0, &face) == 0) faces.push_back(face);
        }
    }
};

// Decodes UTF-8: a lead byte starts a point with its payload bits, and each continuation byte
// shifts six more in. C3 A9 gives 3, then 3 << 6 | 0x29 = 0xE9.
std::vector<unsigned> codePoints(const std::string& text) {
    std::vector<unsigned> points;
    for (unsigned char c : text) {
        if ((c & 0xC0) == 0x80 && !points.empty())
            points.back() = points.back() << 6 | (c & 0x3F);
        else
            points.push_back(c < 0x80 ? c : c < 0xE0 ? c & 0x1F : c < 0xF0 ? c & 0x0F : c & 0x07);
    }
    return points;
}

template <class ColorAt>
void stamp(Canvas& canvas, FT_Glyph glyph, float x, float y, const ColorAt& colorAt) {
    // On success this swaps the outline for a bitmap and frees the outline, so the caller's own
    // pointer is no longer valid after stamp.
    if (FT_Glyph_To_Bitmap(&glyph, FT_RENDER_MODE_NORMAL, nullptr, 1) != 0) return;
    auto* image = reinterpret_cast<FT_BitmapGlyph>(glyph);
    const int left = static_cast<int>(std::lround(x)) + image->left,
              top = static_cast<int>(std::lround(y)) - image->top;
    for (int row = 0; row < static_cast<int>(image->bitmap.rows); ++row) {
        for (int column = 0; column < static_cast<int>(image->bitmap.width); ++column) {
            const int px = left + column, py = top + row;
            const unsigned char cover = image->bitmap.buffer[row * image->bitmap.pitch + column];
            if (cover && px >= 0 && py >= 0 && px < canvas.width && py < canvas.height)
                canvas.blend(px, py, colorAt(static_cast<float>(py)), static_cast<float>(cover) / 255);
        }
    }
    FT_Done_Glyph(glyph);
}

}  // namespace

void drawText(Canvas& canvas, const std::string& text, float centreX, float centreY, float mostWidth,
              Lettering style) {
    thread_local Faces fonts;
    struct Letter {
        FT_Face face;
        FT_UInt index;
        float advance;  // for size 1
    };
    std::vector<Letter> letters;
    float width = 0;
    for (unsigned point : codePoints(text)) {
        for (FT_Face face : fonts.faces) {
            const FT_UInt index = FT_Get_Char_Index(face, point);
            // Index 0 means that the face lacks the character. The first face that has it wins,
            // and a character found in none is dropped.
            if (!index) continue;
            FT_Load_Glyph(face, index, FT_LOAD_NO_SCALE);
            letters.push_back(
                {face, index,
                 static_cast<float>(face->glyph->advance.x) / static_cast<float>(face->units_per_EM)});
            width += letters.back().advance;
            break;
        }
    }
    if (letters.empty()) return;
    // With a width of 10 at size 1 and 200 to fill, a wanted 24 becomes 20. The floor of 6 wins
    // even where the text then runs wider than mostWidth.
    const float size = std::max(6.0f, std::min(style.size, mostWidth / width));

    const float baseline = centreY + size * 0.36f;
    const Color foot = style.foot.a > 0 ? style.foot : style.color;
    const Vertical face{style.color, foot, baseline - size * 0.7f, baseline};

    // All rims first, so that none covers a neighbour's letter.
    for (const bool rim : {true, false}) {
        if (rim && style.rimWidth <= 0) continue;
        float x = centreX - width * size / 2;
        for (const Letter& letter : letters) {
            // At 72 dpi a point is a pixel, given in 64ths. It is set for each letter, since
            // neighbours may come from different faces.
            FT_Set_Char_Size(letter.face, 0, static_cast<FT_F26Dot6>(size * 64), 72, 72);
            FT_Glyph glyph = nullptr;
            if (FT_Load_Glyph(letter.face, letter.index, FT_LOAD_TARGET_LIGHT | FT_LOAD_NO_BITMAP) == 0 &&
                FT_Get_Glyph(letter.face->glyph, &glyph) == 0) {
                if (rim) {
                    FT_Stroker stroker = nullptr;
                    FT_Stroker_New(fonts.library, &stroker);
                    FT_Stroker_Set(stroker, static_cast<FT_Fixed>(style.rimWidth * 64),
                                   FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
                    // The outer border is the whole letter grown by rimWidth, so the second pass
                    // has to fill the letter over it.
                    FT_Glyph_StrokeBorder(&glyph, stroker, false, true);
                    FT_Stroker_Done(stroker);
                }
                stamp(canvas, glyph, x, baseline, [&](float y) { return rim ? style.rim : face(0, y); });
            }
            x += letter.advance * size;
        }
    }
}

}  // namespace pictures

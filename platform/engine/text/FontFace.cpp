/*
 * Reads font files through FreeType and turns single glyphs into coverage bitmaps. Lookup,
 * measuring and rendering all go through open(), which loads the file on the first call and
 * remembers a failure, so a bad file costs one attempt and then answers 0 or false. Faces stay for
 * the life of the process, so their pointers can be kept.
 */
#include "platform/engine/text/FontFace.h"

#include "platform/engine/base/Log.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_ADVANCES_H
#include FT_GLYPH_H
#include FT_STROKER_H

#include <memory>
#include <unordered_map>

namespace engine {
namespace {

FT_Library library() {
    static FT_Library shared = [] {
        FT_Library made = nullptr;
        FT_Init_FreeType(&made);
        return made;
    }();
    return shared;
}

FT_F26Dot6 fixed(float value) {
    // FreeType counts in 1/64 here: 12.3 gives 787. Adding a half rounds to the nearest only from
    // 0 upwards.
    return static_cast<FT_F26Dot6>(value * 64 + 0.5f);
}

}  // namespace

FontFace* FontFace::get(const std::string& path) {
    static auto* faces = new std::unordered_map<std::string, std::unique_ptr<FontFace>>;
    std::unique_ptr<FontFace>& face = (*faces)[path];
    // The lookup above has already inserted the empty slot, so size() counts it and the first path
    // gets id 0.
    if (!face) face.reset(new FontFace(path, static_cast<int>(faces->size()) - 1));
    return face.get();
}

FT_FaceRec_* FontFace::open() {
    if (!tried) {
        tried = true;
        if (FT_New_Face(library(), path.c_str(), 0, &face) != 0) {
            log(LogPriority::warning, "Font", "%s is no readable font", path.c_str());
            face = nullptr;
        } else if (!FT_IS_SCALABLE(face)) {
            FT_Done_Face(face);
            face = nullptr;
        }
    }
    return face;
}

std::uint32_t FontFace::indexOf(char32_t point) {
    return open() ? FT_Get_Char_Index(face, point) : 0;
}

float FontFace::advanceOf(std::uint32_t index) {
    FT_Fixed units = 0;
    if (!open() || FT_Get_Advance(face, index, FT_LOAD_NO_SCALE, &units) != 0) return 0;
    // An advance of 1024 units in an em of 2048 gives 0.5, which is 12 at size 24.
    return static_cast<float>(units) / static_cast<float>(face->units_per_EM);
}

bool FontFace::render(std::uint32_t index, float size, float rim, GlyphBitmap& bitmap) {
    FT_Glyph glyph = nullptr;
    // At 72 dpi one point is one pixel. Embedded bitmaps are refused, as the stroker needs an
    // outline.
    if (!open() || FT_Set_Char_Size(face, 0, fixed(size), 72, 72) != 0 ||
        FT_Load_Glyph(face, index, FT_LOAD_TARGET_LIGHT | FT_LOAD_NO_BITMAP) != 0 ||
        FT_Get_Glyph(face->glyph, &glyph) != 0) {
        return false;
    }
    FT_Stroker stroker = nullptr;
    if (rim > 0 && FT_Stroker_New(library(), &stroker) == 0) {
        FT_Stroker_Set(stroker, fixed(rim), FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
        // Takes the outer border only and frees the glyph it replaces.
        FT_Glyph_StrokeBorder(&glyph, stroker, false, true);
        FT_Stroker_Done(stroker);
    }
    const bool rendered = FT_Glyph_To_Bitmap(&glyph, FT_RENDER_MODE_NORMAL, nullptr, true) == 0;
    if (rendered) {
        auto* image = reinterpret_cast<FT_BitmapGlyph>(glyph);
        const FT_Bitmap& from = image->bitmap;
        bitmap.left = image->left;
        bitmap.top = image->top;
        bitmap.width = static_cast<int>(from.width);
        bitmap.height = static_cast<int>(from.rows);
        bitmap.coverage.clear();
        for (unsigned row = 0; row < from.rows; ++row) {
            // Rows may be padded, so the pitch and not the width leads to the next one.
            const unsigned char* start = from.buffer + static_cast<std::ptrdiff_t>(row) * from.pitch;
            bitmap.coverage.insert(bitmap.coverage.end(), start, start + from.width);
        }
    }
    FT_Done_Glyph(glyph);
    return rendered && !bitmap.coverage.empty();
}

}  // namespace engine

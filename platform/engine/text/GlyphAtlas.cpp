/*
 * Renders a glyph once for each face, size and rim and packs it into shared textures, row by row.
 * find() answers from its map or else renders, asks place() for a spot and uploads the pixels.
 * When a letter needs a page beyond the last one allowed, all pages and entries are dropped and
 * the generation grows, so a reference from find() may not outlive the next call.
 */
#include "platform/engine/text/GlyphAtlas.h"

#include <algorithm>
#include <cstring>

namespace engine {

GlyphAtlas& GlyphAtlas::get() {
    static auto* atlas = new GlyphAtlas;
    return *atlas;
}

const GlyphAtlas::Entry& GlyphAtlas::find(FontFace* face, std::uint32_t index, float size, float rim) {
    const auto sixtyFourths = [](float value) {
        return static_cast<std::uint64_t>(std::max(0.0f, value) * 64 + 0.5f);
    };
    // From the top: 8 bits for the face, 20 for the glyph, 20 for the size and 16 for the rim, the
    // last two in 1/64, so size 24 is stored as 1536.
    const std::uint64_t key = (static_cast<std::uint64_t>(face->id) << 56) |
                              (static_cast<std::uint64_t>(index) << 36) |
                              ((sixtyFourths(size) & 0xFFFFF) << 16) | (sixtyFourths(rim) & 0xFFFF);
    auto found = entries.find(key);
    if (found != entries.end()) return found->second;

    Entry entry;
    GlyphBitmap bitmap;
    int x = 0, y = 0;
    if (face->render(index, size, rim, bitmap) && place(bitmap.width, bitmap.height, x, y)) {
        std::vector<std::uint8_t> pixels(bitmap.coverage.size() * 4);
        for (std::size_t i = 0; i < bitmap.coverage.size(); ++i)
            std::memset(&pixels[i * 4], bitmap.coverage[i], 4);
        pages.back()->updateRegion(x, y, bitmap.width, bitmap.height, pixels.data());
        entry = {pages.back(), x, y, bitmap.left, bitmap.top, bitmap.width, bitmap.height};
    }
    // Failures are stored too, so a space isn't rendered again for each label.
    return entries[key] = entry;
}

bool GlyphAtlas::place(int width, int height, int& x, int& y) {
    // A clear pixel around each letter, or its neighbours would shine in when it is scaled.
    if (width + 2 > kPageSide || height + 2 > kPageSide) return false;
    if (rowX + width + 1 > kPageSide) {
        rowY += rowHeight;
        rowX = 1;
        rowHeight = 0;
    }
    // Checked after the row change, as the new row decides whether the page still has room.
    if (pages.empty() || rowY + height + 1 > kPageSide) {
        if (pages.size() == kMostPages) {
            pages.clear();
            entries.clear();
            ++emptied;
        }
        pages.emplace_back(Texture::create(kPageSide, kPageSide));
        rowX = rowY = 1;
        rowHeight = 0;
    }
    x = rowX;
    y = rowY;
    rowX += width + 1;
    rowHeight = std::max(rowHeight, height + 1);
    return true;
}

}  // namespace engine

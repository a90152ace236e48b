#pragma once

#include "platform/engine/base/RefPtr.h"
#include "platform/engine/drawing/Texture.h"
#include "platform/engine/text/FontFace.h"

#include <cstdint>
#include <unordered_map>
#include <vector>

namespace engine {

// Drawn letters, white, side by side in a few textures that all labels share.
class GlyphAtlas {
public:
    struct Entry {
        Texture* page = nullptr;                       // null: nothing to see, as for a space
        int x = 0, y = 0;                              // in the page, from the top
        int left = 0, top = 0, width = 0, height = 0;  // around the pen, as in GlyphBitmap
    };

    static GlyphAtlas& get();

    const Entry& find(FontFace* face, std::uint32_t index, float size, float rim);
    // Grows when the atlas has been emptied: what was found before must be looked for again. Textures that
    // labels still hold keep their letters.
    unsigned generation() const { return emptied; }

private:
    static constexpr int kPageSide = 1024, kMostPages = 6;

    bool place(int width, int height, int& x, int& y);

    std::unordered_map<std::uint64_t, Entry> entries;
    std::vector<RefPtr<Texture>> pages;
    int rowX = 0, rowY = 0, rowHeight = 0;
    unsigned emptied = 0;
};

}  // namespace engine

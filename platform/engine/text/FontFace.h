#pragma once

#include <cstdint>
#include <string>
#include <vector>

struct FT_FaceRec_;

namespace engine {

// How much of each pixel a letter covers, with its place around the pen's position on the baseline.
struct GlyphBitmap {
    int left = 0, top = 0, width = 0, height = 0;  // `top` counts upwards from the baseline
    std::vector<std::uint8_t> coverage;
};

// One font file. Opened when its first letter is asked for and kept from then on; main thread only.
class FontFace {
public:
    // One object for each path; a file that can't be read is a face without letters.
    static FontFace* get(const std::string& path);

    std::uint32_t indexOf(char32_t point);  // 0: the face lacks it
    float advanceOf(std::uint32_t index);   // for a font size of 1
    // With a rim, the letter grown by it. False when there is nothing to draw.
    bool render(std::uint32_t index, float size, float rim, GlyphBitmap& bitmap);

    const int id;  // counts from 0

private:
    FontFace(std::string path, int id) : id(id), path(std::move(path)) {}
    FT_FaceRec_* open();

    std::string path;
    FT_FaceRec_* face = nullptr;
    bool tried = false;
};

}  // namespace engine

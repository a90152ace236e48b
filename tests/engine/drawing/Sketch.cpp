/*
 * Translates between pictures and text so that the drawing tests can state pixels as letters.
 * pictureOf() turns letters into pixels and sketch() does the reverse, both through the table
 * kLetters; a colour without an entry there comes out as '?'.
 */
#include "tests/engine/drawing/Sketch.h"

#include "platform/engine/drawing/Image.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/drawing/Texture.h"

using engine::Image;

namespace {

struct Letter {
    char letter;
    std::uint8_t r, g, b, a;
};

// Colours are already multiplied by their alpha, so the half transparent letters hold 128 and not
// 255.
constexpr Letter kLetters[] = {
    {'.', 0, 0, 0, 0},     {'R', 255, 0, 0, 255},   {'G', 0, 255, 0, 255},
    {'B', 0, 0, 255, 255}, {'Y', 255, 255, 0, 255}, {'W', 255, 255, 255, 255},
    {'r', 128, 0, 0, 128}, {'g', 0, 128, 0, 128},   {'b', 0, 0, 128, 128},
};

// Rounding in blending may shift a channel slightly, so 127 still counts as 128. The levels 0, 128
// and 255 lie too far apart to be confused.
bool near(int a, int b) {
    return std::abs(a - b) <= 3;
}

}  // namespace

std::string sketch(const Image& image) {
    std::string text;
    for (int y = 0; y < image.getHeight(); ++y) {
        for (int x = 0; x < image.getWidth(); ++x) {
            const std::uint8_t* pixel = &image.getData()[std::size_t(y * image.getWidth() + x) * 4];
            char found = '?';
            for (const Letter& l : kLetters) {
                // Alpha is not compared, so '.' also stands for opaque black. Tests that care
                // about alpha read the bytes themselves.
                if (near(pixel[0], l.r) && near(pixel[1], l.g) && near(pixel[2], l.b)) found = l.letter;
            }
            text += found;
        }
        text += '\n';
    }
    return text;
}

Image* pictureOf(const std::string& letters) {
    // The first line sets the width, so the text needs a line break after at least one letter, and
    // the other lines must be as long.
    int width = static_cast<int>(letters.find('\n'));
    std::vector<std::uint8_t> pixels;
    for (char letter : letters) {
        for (const Letter& l : kLetters) {
            if (l.letter == letter) pixels.insert(pixels.end(), {l.r, l.g, l.b, l.a});
        }
    }
    // Line breaks have no entry in the table and add no pixels. "RG\nBW\n" gives 16 bytes, and 16
    // / 4 / 2 = 2 rows.
    int height = static_cast<int>(pixels.size()) / 4 / width;
    return Image::create(width, height, std::move(pixels));
}

engine::Texture* textureOf(const std::string& letters) {
    return engine::Texture::create(pictureOf(letters));
}

void savePicture(const std::string& letters, const std::string& path) {
    // A failed ASSERT returns from this helper alone; the calling test records the failure and
    // goes on.
    ASSERT_TRUE(pictureOf(letters)->saveToFile(path));
}

engine::Sprite* box(const engine::Color3B& color, Rect rect) {
    engine::Sprite* sprite = engine::Sprite::create();
    sprite->setTextureRect(Rect({}, rect.size));
    // With the anchor in the corner, the position is the rectangle's lower left and not its
    // middle.
    sprite->setAnchorPoint({});
    sprite->setPosition(rect.origin);
    sprite->setColor(color);
    return sprite;
}

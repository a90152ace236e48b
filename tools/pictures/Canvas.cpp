/*
 * Works on finished pixels: blends single ones, lays one canvas into or over another, and writes a
 * canvas as a PNG. The shape fills in the header end in blend, which takes straight colours and
 * stores them premultiplied; the copies and blendTo pass such pixels on as they are. save divides
 * by alpha again, since PNG holds straight colours. blend and copyTo need coordinates within the
 * canvas, while copyWithRimTo and blendTo clip at the target's edges.
 */
#include "tools/pictures/Canvas.h"

#include <png.h>

#include <cstdio>

namespace pictures {

// Rises from 0 at `from` to 1 at `to`, flat at both ends; the two must differ. From 0 to 1, v =
// 0.25 gives 0.0625 * 2.5 = 0.156.
float smoothstep(float from, float to, float v) {
    const float t = clamp01((v - from) / (to - from));
    return t * t * (3 - 2 * t);
}

Color fromHue(float hue, float saturation, float value) {
    auto channel = [&](float offset) {
        // Only the fraction of the hue counts, so 1.25 equals 0.25. Hue 0 gives k = 5, 3 and 1,
        // and min(k, 4 - k) = -1, 1 and 1: red stays full, green and blue fall by the saturation.
        const float k = std::fmod(offset + (hue - std::floor(hue)) * 6, 6.0f);
        return value - value * saturation * clamp01(std::min(k, 4 - k));
    };
    return {channel(5), channel(3), channel(1), 1};
}

void Canvas::blend(int x, int y, const Color& color, float cover) {
    const float alpha = color.a * cover;
    Color& pixel = at(x, y);
    pixel.r = color.r * alpha + pixel.r * (1 - alpha);
    pixel.g = color.g * alpha + pixel.g * (1 - alpha);
    pixel.b = color.b * alpha + pixel.b * (1 - alpha);
    pixel.a = alpha + pixel.a * (1 - alpha);
}

void Canvas::copyTo(Canvas& target, int x, int y) const {
    for (int row = 0; row < height; ++row) {
        const auto from = pixels.begin() + static_cast<std::ptrdiff_t>(row) * width;
        std::copy(from, from + width, &target.at(x, y + row));
    }
}

void Canvas::copyWithRimTo(Canvas& target, int x, int y) const {
    // Row -1 and row `height` are the rim, read from the nearest real row; the limits drop what
    // lies outside the target.
    for (int row = std::max(-1, -y); row <= std::min(height, target.height - 1 - y); ++row) {
        for (int column = std::max(-1, -x); column <= std::min(width, target.width - 1 - x); ++column) {
            const int fromRow = std::clamp(row, 0, height - 1), fromColumn = std::clamp(column, 0, width - 1);
            target.at(x + column, y + row) = pixels[static_cast<std::size_t>(fromRow * width + fromColumn)];
        }
    }
}

void Canvas::blendTo(Canvas& target, int x, int y) const {
    for (int row = 0; row < height; ++row) {
        for (int column = 0; column < width; ++column) {
            const Color& from = pixels[static_cast<std::size_t>(row * width + column)];
            if (from.a <= 0 || x + column < 0 || x + column >= target.width || y + row < 0 ||
                y + row >= target.height)
                continue;
            Color& to = target.at(x + column, y + row);
            // The source is premultiplied already, so only what lies below is scaled.
            const float rest = 1 - from.a;
            to = {from.r + to.r * rest, from.g + to.g * rest, from.b + to.b * rest, from.a + to.a * rest};
        }
    }
}

bool Canvas::save(const std::string& path) const {
    std::vector<std::uint8_t> bytes(pixels.size() * 4);
    auto byte = [](float v) { return static_cast<std::uint8_t>(clamp01(v) * 255 + 0.5f); };
    for (std::size_t i = 0; i < pixels.size(); ++i) {
        const Color& p = pixels[i];
        // A clear pixel has no colour to bring back and stays 0. Red 0.25 at alpha 0.5 becomes
        // 0.5, so byte 128.
        const float divisor = p.a > 0 ? 1 / p.a : 0;
        bytes[i * 4] = byte(p.r * divisor);
        bytes[i * 4 + 1] = byte(p.g * divisor);
        bytes[i * 4 + 2] = byte(p.b * divisor);
        bytes[i * 4 + 3] = byte(p.a);
    }
    std::vector<png_bytep> rows;
    for (int y = 0; y < height; ++y)
        rows.push_back(&bytes[static_cast<std::size_t>(y) * static_cast<std::size_t>(width) * 4]);

    std::FILE* file = std::fopen(path.c_str(), "wb");
    if (!file) return false;
    png_structp png = png_create_write_struct(PNG_LIBPNG_VER_STRING, nullptr, nullptr, nullptr);
    png_infop info = png_create_info_struct(png);
    // libpng jumps back here on an error. The vectors are filled before this point, and the file
    // is closed on this path too.
    if (setjmp(png_jmpbuf(png))) {
        png_destroy_write_struct(&png, &info);
        std::fclose(file);
        return false;
    }
    png_init_io(png, file);
    png_set_IHDR(png, info, static_cast<png_uint_32>(width), static_cast<png_uint_32>(height), 8,
                 PNG_COLOR_TYPE_RGBA, PNG_INTERLACE_NONE, PNG_COMPRESSION_TYPE_DEFAULT,
                 PNG_FILTER_TYPE_DEFAULT);
    // Speed before size: the files only live in the build folder.
    png_set_compression_level(png, 1);
    png_set_filter(png, PNG_FILTER_TYPE_BASE, PNG_FILTER_SUB);
    png_set_rows(png, info, rows.data());
    png_write_png(png, info, PNG_TRANSFORM_IDENTITY, nullptr);
    png_destroy_write_struct(&png, &info);
    // Buffered bytes may only reach the disk now, so a failed close counts as a failed save.
    return std::fclose(file) == 0;
}

}  // namespace pictures

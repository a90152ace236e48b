// A canvas for shapes given as distances: negative inside, positive outside, in pixels, y running down.
#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <string>
#include <vector>

namespace pictures {

struct Color {
    float r = 0, g = 0, b = 0, a = 1;

    Color withAlpha(float alpha) const { return {r, g, b, a * alpha}; }
};
inline const Color kWhite{1, 1, 1, 1}, kBlack{0, 0, 0, 1}, kClear{0, 0, 0, 0};

inline float clamp01(float v) {
    return std::min(1.0f, std::max(0.0f, v));
}
inline float mix(float a, float b, float t) {
    return a + (b - a) * t;
}
inline Color mix(const Color& a, const Color& b, float t) {
    return {mix(a.r, b.r, t), mix(a.g, b.g, t), mix(a.b, b.b, t), mix(a.a, b.a, t)};
}
inline Color lighter(const Color& c, float amount) {
    return mix(c, {1, 1, 1, c.a}, amount);
}
inline Color darker(const Color& c, float amount) {
    return mix(c, {0, 0, 0, c.a}, amount);
}
float smoothstep(float from, float to, float v);
Color fromHue(float hue, float saturation, float value);  // hue from 0 to 1

class Canvas {
public:
    Canvas(int width, int height)
        : width(width),
          height(height),
          pixels(static_cast<std::size_t>(width) * static_cast<std::size_t>(height), kClear) {}

    const int width, height;

    // Blends fill(x, y) where shape(x, y) is inside; the edge is `soft` pixels wide.
    template <class Shape, class Fill>
    void fill(const Shape& shape, const Fill& fill, float soft = 1) {
        fillArea(0, 0, static_cast<float>(width), static_cast<float>(height), shape, fill, soft);
    }
    // The same within a rectangle, for small things on a large canvas.
    template <class Shape, class Fill>
    void fillArea(float left, float top, float right, float bottom, const Shape& shape, const Fill& fill,
                  float soft = 1) {
        const int x0 = std::max(0, static_cast<int>(left)),
                  x1 = std::min(width, static_cast<int>(std::ceil(right)));
        const int y0 = std::max(0, static_cast<int>(top)),
                  y1 = std::min(height, static_cast<int>(std::ceil(bottom)));
        // Most shapes fill little of their rectangle: blocks that are far from them are left out.
        for (int top0 = y0; top0 < y1; top0 += kBlock) {
            for (int left0 = x0; left0 < x1; left0 += kBlock) {
                if (isFar(shape, static_cast<float>(left0), static_cast<float>(top0), soft)) continue;
                for (int y = top0; y < std::min(y1, top0 + kBlock); ++y) {
                    for (int x = left0; x < std::min(x1, left0 + kBlock); ++x) {
                        const float px = static_cast<float>(x) + 0.5f, py = static_cast<float>(y) + 0.5f;
                        const float cover = 0.5f - shape(px, py) / soft;
                        if (cover > 0) blend(x, y, colorAt(fill, px, py), std::min(1.0f, cover));
                    }
                }
            }
        }
    }

    void blend(int x, int y, const Color& color, float cover);
    void copyTo(Canvas& target, int x, int y) const;  // replaces what is there
    // Around the copy its edge comes once more: who scales or turns it reads that too.
    void copyWithRimTo(Canvas& target, int x, int y) const;
    void blendTo(Canvas& target, int x, int y) const;  // lies on top of it
    // Makes everything outside the shape clear.
    template <class Shape>
    void keepInside(const Shape& shape) {
        for (int y = 0; y < height; ++y) {
            for (int x = 0; x < width; ++x) {
                const float cover =
                    clamp01(0.5f - shape(static_cast<float>(x) + 0.5f, static_cast<float>(y) + 0.5f));
                Color& p = at(x, y);
                if (cover < 1) p = {p.r * cover, p.g * cover, p.b * cover, p.a * cover};
            }
        }
    }

    // False when the file can't be written.
    bool save(const std::string& path) const;

private:
    static constexpr int kBlock = 8;

    // Whether a shape stays out of the block: seen from its middle, and from its corners, since flat shapes
    // give much more than their distance.
    template <class Shape>
    static bool isFar(const Shape& shape, float left, float top, float soft) {
        constexpr float kSize = kBlock, kReach = 4 * 0.71f * kSize;
        return shape(left + kSize / 2, top + kSize / 2) > kReach + soft && shape(left, top) > soft &&
               shape(left + kSize, top) > soft && shape(left, top + kSize) > soft &&
               shape(left + kSize, top + kSize) > soft;
    }

    static const Color& colorAt(const Color& color, float, float) { return color; }
    template <class Fill>
    static Color colorAt(const Fill& fill, float x, float y) {
        return fill(x, y);
    }

    Color& at(int x, int y) {
        return pixels[static_cast<std::size_t>(y) * static_cast<std::size_t>(width) +
                      static_cast<std::size_t>(x)];
    }

    std::vector<Color> pixels;  // premultiplied
};

// A fill running from one colour at the top to another at the bottom.
struct Vertical {
    Color top, bottom;
    float from, to;

    Color operator()(float, float y) const { return mix(top, bottom, clamp01((y - from) / (to - from))); }
};

}  // namespace pictures

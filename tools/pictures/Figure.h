// Solid bodies with an outline, lit from the upper left, in a square from -1 to 1.
#pragma once

#include "tools/pictures/Painters.h"

#include <array>

namespace pictures {

inline const Color kInk{0.1f, 0.08f, 0.16f, 1}, kBone{0.98f, 0.95f, 0.84f, 1}, kMaw{0.36f, 0.06f, 0.14f, 1};

// Draws solid parts: an outline, light from the upper left, shadow at the lower right.
class Figure {
public:
    Figure(Canvas& canvas, const Style& style, float share)
        : pen(canvas, static_cast<float>(canvas.width) / 2, static_cast<float>(canvas.height) / 2,
              static_cast<float>(std::min(canvas.width, canvas.height)) / 2 * share, 2),
          skin(style.color) {
        accent = style.second;
        glow = lighter(mix(style.color, Color{1, 0.95f, 0.5f, 1}, 0.3f), 0.3f);
    }

    // A square inside this one, for a small thing: outlines stay as thick, and only its area is looked at.
    Figure within(float x, float y, float size, float reach = 1.2f) const {
        Figure inner(*this, pen.within(x, y, size, reach));
        inner.size = this->size * size;
        return inner;
    }

    template <class Shape>
    void part(const Shape& shape, const Color& color, float light = 0.035f) const {
        pen.fill(shape, kInk, 0.032f / size);
        flat(shape, color, light);
    }
    // Without an outline
    template <class Shape>
    void flat(const Shape& shape, const Color& color, float light = 0.035f) const {
        light /= size;
        pen.fill(shape, pen.shade(lighter(color, 0.16f), darker(color, 0.1f)));
        pen.fill(
            [&](float x, float y) { return std::max(shape(x, y), -shape(x + light * 2, y + light * 2.4f)); },
            darker(mix(color, Color{0.2f, 0.1f, 0.45f, 1}, 0.25f), 0.25f).withAlpha(0.75f));
        pen.fill([&](float x, float y) { return std::max(shape(x, y), -shape(x - light * 0.8f, y - light)); },
                 lighter(color, 0.6f).withAlpha(0.8f));
    }
    template <class Shape>
    void plain(const Shape& shape, const Color& color, float grow = 0, float softPixels = 1) const {
        pen.fill(shape, color, grow, softPixels);
    }
    template <class Shape>
    void shine(const Shape& shape, const Color& color, float reach) const {
        pen.fill(shape, color.withAlpha(0.5f), reach, pen.scaleInPixels() * reach * 1.6f);
        pen.fill(shape, kInk, 0.028f);
        pen.fill(shape, pen.shade(lighter(color, 0.25f), color));
    }

    // A slanted eye that glows; `side` is -1 for the left one.
    void glare(float x0, float y0, float size, float side, const Color& color) const {
        auto eye = [=](float x, float y) {
            const float ax = (x - x0) * side, ay = y - y0;
            return std::max(ellipse(ax, ay, size, size * 0.82f), -(ay + size * 0.25f + ax * 0.55f) * 0.88f);
        };
        pen.fill(eye, kInk, 0.03f);
        pen.fill(eye, pen.shade(lighter(color, 0.7f), color));
        pen.fill(
            [=](float x, float y) {
                return std::max(
                    ellipse(x - x0 + side * size * 0.2f, y - y0 - size * 0.12f, size * 0.2f, size * 0.5f),
                    eye(x, y));
            },
            kInk);
    }
    // A grin full of teeth, as wide as 2 * w.
    void grin(float y0, float w, float h, int teeth) const {
        auto mouth = [=](float x, float y) {
            return std::max(ellipse(x, y - y0, w, h), -ellipse(x, y - y0 + h * 0.85f, w * 1.25f, h));
        };
        pen.fill(mouth, kInk, 0.026f);
        pen.fill(mouth, kMaw);
        pen.fill(
            [=](float x, float y) {
                const float step = 2 * w / static_cast<float>(teeth);
                const float saw = std::fabs(std::remainder(x, step)) * 2 / step;  // 0 to 1
                const float upper = y - (y0 + h * 0.02f + (1 - saw) * h * 0.62f - x * x / w * 0.35f);
                return std::max(mouth(x, y), upper * 0.6f);
            },
            kBone);
    }
    void shadow(float width) const {
        pen.fill([=](float x, float y) { return ellipse(x, y - 0.94f, width, 0.05f); }, kInk.withAlpha(0.3f),
                 0, 5);
    }

    const Pen pen;
    Color skin, accent, glow;

private:
    Figure(const Figure& whole, const Pen& pen)
        : pen(pen), skin(whole.skin), accent(whole.accent), glow(whole.glow) {}

    float size = 1;
};

// A part drawn elsewhere and smaller than it is described.
struct Place {
    float x, y, size;

    template <class Shape>
    auto operator()(const Shape& shape) const {
        return [=](float px, float py) { return shape((px - x) / size, (py - y) / size) * size; };
    }
};

// In Heroes.cpp: round eyes with two lights, `apart` from the middle.
void paintEyes(const Figure&, const Place& at, float apart, float y, float size, const Color& iris);

// A limb along a curve, thinner towards its end.
struct Limb {
    std::array<Point, 18> points;
    float thick, thin;

    Limb(Point a, Point b, Point c, Point d, float thick, float thin) : thick(thick), thin(thin) {
        for (std::size_t i = 0; i < points.size(); ++i) {
            const float t = share(i), u = 1 - t;
            const float wa = u * u * u, wb = 3 * u * u * t, wc = 3 * u * t * t, wd = t * t * t;
            points[i] = {a.x * wa + b.x * wb + c.x * wc + d.x * wd,
                         a.y * wa + b.y * wb + c.y * wc + d.y * wd};
        }
    }
    static float share(std::size_t i) { return static_cast<float>(i) / 17; }
    float width(std::size_t i) const { return mix(thick, thin, share(i)); }
    float operator()(float x, float y) const {
        float nearest = 9;
        for (std::size_t i = 0; i + 1 < points.size(); ++i)
            nearest = std::min(nearest, line(x, y, points[i], points[i + 1], width(i)));
        return nearest;
    }
};

template <class Shape>
auto mirrored(const Shape& shape) {
    return [=](float x, float y) { return shape(std::fabs(x), y); };
}

}  // namespace pictures

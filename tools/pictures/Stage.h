// Battle stages, seen from behind the party: a far end in the upper half of the picture, and from there
// ground up to the viewer's feet, on which both sides stand.
#pragma once

#include "tools/pictures/Painters.h"

#include <type_traits>

namespace pictures {

constexpr float kHorizon = 0.42f;   // all lengths are shares of the picture's height
constexpr float kEyeLevel = 0.36f;  // where lines on the ground would meet
constexpr float kPixel = 0.0016f;

Color rgb(unsigned value);  // 0xrrggbb

// Soft patches from 0 to 1, about one in each unit, with finer ones inside.
float patches(float x, float y);

// Bricks, flagstones, boards: rows one unit high of pieces one unit long, each row shifted by half a piece.
struct Piece {
    float tone;   // its own shade, from 0 to 1
    float joint;  // how much of the pixel is the gap between two
};
// Where gaps get finer than a pixel, what is left is their share of the area.
Piece pieceAt(float x, float row, Point halfGap, Point pixel);

// The same for ground that runs away from the viewer.
struct Ground {
    float across, along;                // place on it; along falls with the distance
    Point pixelFor(Point scale) const;  // what a pixel of the picture covers, in units of scaled places
    float near;
};
Ground groundAt(float x, float y);

// Draws with x from the middle and y from the top.
class Stage {
public:
    Stage(Canvas& canvas, const Style& style);

    template <class Shape, class Fill>
    void fill(float left, float top, float right, float bottom, const Shape& shape, const Fill& fill,
              float softPixels = 1.2f) {
        const float middle = edge * height;
        canvas.fillArea(
            middle + left * height, top * height, middle + right * height, bottom * height,
            [&](float x, float y) { return shape((x - middle) / height, y / height) * height; },
            [&](float x, float y) { return colorAt(fill, (x - middle) / height, y / height); }, softPixels);
    }
    template <class Fill>
    void fillAll(const Fill& color) {
        fill(
            -edge, 0, edge, 1, [](float, float) { return -1.0f; }, color);
    }
    template <class Fill>
    void ball(float x, float y, float radius, const Fill& color, float softPixels = 1.2f) {
        const float reach = radius + softPixels / height;
        fill(
            x - reach, y - reach, x + reach, y + reach,
            [=](float px, float py) { return circle(px - x, py - y, radius); }, color, softPixels);
    }
    template <class Fill>
    void stroke(Point a, Point b, float halfWidth, const Fill& color) {
        const float reach = halfWidth + 2 / height;
        fill(
            std::min(a.x, b.x) - reach, std::min(a.y, b.y) - reach, std::max(a.x, b.x) + reach,
            std::max(a.y, b.y) + reach, [=](float x, float y) { return line(x, y, a, b, halfWidth); }, color);
    }
    template <class Fill>
    void slab(float left, float top, float right, float bottom, float corner, const Fill& color) {
        fill(
            left - 0.01f, top - 0.01f, right + 0.01f, bottom + 0.01f,
            [=](float x, float y) {
                return box(x - (left + right) / 2, y - (top + bottom) / 2, (right - left) / 2,
                           (bottom - top) / 2, corner);
            },
            color);
    }

    void shine(float x, float y, float radius, const Color& color);  // fades in all directions
    void shafts(int count, const Color& color);                      // light falling in from above
    // The sides and the front lie in shadow, so that what stands before them is seen well.
    void vignette(const Color& color);

    Dice dice;
    const Color theme;
    const float edge;  // half the width

private:
    template <class Fill>
    static Color colorAt(const Fill& fill, float x, float y) {
        if constexpr (std::is_same_v<Fill, Color>) {
            return fill;
        } else {
            return fill(x, y);
        }
    }

    Canvas& canvas;
    const float height;
};

void paintClearing(Stage& stage);
void paintTower(Stage& stage);  // under water
void paintValley(Stage& stage);
void paintWorkshop(Stage& stage);

using Scene = void (*)(Stage& stage);
Scene findScene(const std::string& name);  // null for an unknown one

}  // namespace pictures

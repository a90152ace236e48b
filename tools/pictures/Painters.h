// What can be drawn, by the name that a picture list uses.
#pragma once

#include "tools/pictures/Canvas.h"
#include "tools/pictures/PictureList.h"

#include <string>

namespace pictures {

using Painter = void (*)(Canvas& canvas, const Style& style);

Painter findPainter(const std::string& kind);  // null for an unknown kind

// Draws in a square from -1 to 1 of any size and place on a canvas.
class Pen {
public:
    // A shape may leave the square: up to `reach` it is drawn.
    Pen(Canvas& canvas, float centreX, float centreY, float halfSize, float reach = 1.2f)
        : canvas(canvas), cx(centreX), cy(centreY), scale(halfSize), reach(reach) {}
    // The largest square in the middle of the canvas, `share` of it used.
    explicit Pen(Canvas& canvas, float share = 1)
        : Pen(canvas, static_cast<float>(canvas.width) / 2, static_cast<float>(canvas.height) / 2,
              static_cast<float>(std::min(canvas.width, canvas.height)) / 2 * share) {}

    template <class Shape, class Fill>
    void fill(const Shape& shape, const Fill& fill, float grow = 0, float softPixels = 1) const {
        const float far = scale * (reach + grow);
        canvas.fillArea(
            cx - far, cy - far, cx + far, cy + far,
            [&](float x, float y) { return (shape((x - cx) / scale, (y - cy) / scale) - grow) * scale; },
            fill, softPixels);
    }
    // From one colour at the square's top to another at its bottom.
    Vertical shade(const Color& top, const Color& bottom) const {
        return {top, bottom, cy - scale, cy + scale};
    }
    Pen within(float x, float y, float size, float reach) const {
        return {canvas, cx + x * scale, cy + y * scale, scale * size, reach};
    }
    float pixels(float count) const { return count / scale; }  // as a length in the square
    float scaleInPixels() const { return scale; }

private:
    Canvas& canvas;
    float cx, cy, scale, reach;
};

// Small, repeatable random numbers: the same picture on every machine.
class Dice {
public:
    explicit Dice(unsigned seed) : state(seed * 2654435761u + 1013904223u) {
        next();
        next();
    }
    float next() {  // 0 to 1
        state ^= state << 13;
        state ^= state >> 17;
        state ^= state << 5;
        return static_cast<float>(state >> 8) / 16777216.0f;
    }
    float between(float from, float to) { return from + (to - from) * next(); }
    int below(int count) { return std::min(count - 1, static_cast<int>(next() * static_cast<float>(count))); }

private:
    unsigned state;
};

// In Elements.cpp.
void paintTongue(Canvas&, const Style&);
void paintSplash(Canvas&, const Style&);
void paintSpray(Canvas&, const Style&);
void paintFork(Canvas&, const Style&);

void paintLesson(Canvas&, const Style&);  // in Lesson.cpp

// In Nest.cpp.
void paintEgg(Canvas&, const Style&);
void paintHen(Canvas&, const Style&);
void paintNest(Canvas&, const Style&);

// In Creatures.cpp, Heroes.cpp, Leviathan.cpp, Monsters.cpp, Scenery.cpp and Stage.cpp.
void paintFace(Canvas&, const Style&);
void paintCreature(Canvas&, const Style&);
bool paintHeroFace(Canvas&, const Style&);  // false when the style names no hero
bool paintHero(Canvas&, const Style&);
void paintMonster(Canvas&, const Style&);
void paintBackground(Canvas&, const Style&);
void paintBanner(Canvas&, const Style&);
void paintStage(Canvas&, const Style&);

}  // namespace pictures

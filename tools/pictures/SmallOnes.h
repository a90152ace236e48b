// Sprites, charms and others that are little more than a face: alike in thumbnails and whole.
#pragma once

#include "tools/pictures/Figure.h"

namespace pictures {

bool paintSmallOne(const Figure&, const Style&);  // false when the style names none of them

using SmallOne = void (*)(const Figure&, const Style&);
SmallOne findSprite(const std::string& thing);  // null for an unknown one
SmallOne findNeighbour(const std::string& species);

// Eyes, cheeks and a mouth, `size` as half of their width.
void paintLook(const Figure&, float x, float y, float size, const Color& iris, bool isLaughing = false);

// From its stalk to its tip, pointed at both.
struct Leaf {
    Leaf(Point from, Point to, float halfWidth) : middle{(from.x + to.x) / 2, (from.y + to.y) / 2} {
        const float half = length(to.x - from.x, to.y - from.y) / 2;
        along = {(to.x - from.x) / 2 / half, (to.y - from.y) / 2 / half};
        radius = (half * half + halfWidth * halfWidth) / (2 * halfWidth);
        aside = radius - halfWidth;
    }
    float operator()(float x, float y) const {
        const float u = (x - middle.x) * along.x + (y - middle.y) * along.y;
        const float v = (y - middle.y) * along.x - (x - middle.x) * along.y;
        return circle(u, std::fabs(v) + aside, radius);
    }

    Point middle, along;
    float radius, aside;
};

}  // namespace pictures

#pragma once

#include "tools/pictures/Canvas.h"

#include <string>

namespace pictures {

struct Lettering {
    float size = 24;
    Color color = kWhite, rim = kClear;
    float rimWidth = 0;
    Color foot = kClear;  // the colour that the letters reach at their feet, unless clear
};

// One line, centred on a point; a text wider than `mostWidth` is written smaller.
void drawText(Canvas& canvas, const std::string& text, float centreX, float centreY, float mostWidth,
              Lettering style);

}  // namespace pictures

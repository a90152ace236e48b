#pragma once

#include "Classes/models/Unit/UnitColor.h"
#include "platform/engine/Names.h"

#include <string>

namespace engine {
class Sprite;
}

// What the thumbnails of units share: the picture in a box, and the frame around it.

// The frame of what has no colour.
constexpr auto kGreyFrame = static_cast<UnitColor>(5);

struct UnitFrame {
    std::string file, highlightFile;  // empty: no frame
};
UnitFrame unitFrameOf(UnitColor color, bool exAwake);

// Fills the box, now and when the file has come.
void showUnitPicture(engine::Sprite* picture, const std::string& file, const Size& box);
// The layout's timeline for a unit of this rarity.
const char* timelineForRarity(int rarity);

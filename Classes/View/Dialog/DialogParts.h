#pragma once

#include "platform/engine/base/Geometry.h"
#include "platform/engine/base/Vector.h"

#include <functional>
#include <string>

namespace engine {
class Node;
}
namespace Quorvane {
class MultiColorLabel;
}
class ItemThumbnailViewModel;
class ThumbnailViewModel;
class UnitModel;

// What several dialogs put into their content.

// A text with markup, centred, about its middle.
Quorvane::MultiColorLabel* dialogText(const std::string& text);

// The pictures of units in rows from the top. What is higher than the room scrolls.
struct UnitRows {
    int columns;
    engine::Size step;  // from one picture to the next
    float scale;        // of a picture of 100
    float width, leastHeight, mostHeight;
    bool showsAutoEnhance = true;  // a mark on those that grow by themselves
};
// From its lower left corner. `held`: a long press on a unit.
engine::Node* dialogUnits(const engine::Vector<ThumbnailViewModel*>& units, const UnitRows& rows,
                          const std::function<void(UnitModel*)>& held = nullptr);
// A dialog's content: the units, and below them the text.
engine::Node* dialogUnitsAndText(const engine::Vector<ThumbnailViewModel*>& units, const UnitRows& rows,
                                 const std::string& text);

// What an item is, how many the player has, and until when. Null without its layout.
engine::Node* dialogItem(const ItemThumbnailViewModel& item);

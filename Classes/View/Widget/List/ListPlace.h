#pragma once

#include "platform/engine/Names.h"

namespace engine {
class ScrollView;
}
namespace Quorvane {
class ScrollBar;
}

// Puts a list where a layout keeps room for it, with a bar at its right edge while there is something to
// scroll.
Quorvane::ScrollBar* placeList(Node* room, engine::ScrollView* list);

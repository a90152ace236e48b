#pragma once

#include "platform/engine/base/Geometry.h"

namespace engine {

class Node;

// What a finger can reach. Hidden nodes take part in touches, so each widget asks for itself.
bool isVisibleToRoot(const Node* node);
// False where a scroll view around the node hides the point (world coordinates).
bool isInSight(const Node* node, Vec2 world);
// Whether the finger is scrolling something that the node lies in.
bool isBeingScrolled(const Node* node);

}  // namespace engine

#pragma once

#include "platform/engine/Names.h"

namespace engine {
class ScrollView;
}

namespace Quorvane {

// Where nodes lie on the screen, in world coordinates. Scales count, mirrored nodes included; rotation
// doesn't.
class CCNodeUtil {
public:
    static Rect getNodeRect(const Node* node);
    static Rect getViewRect(const engine::ScrollView* view);  // the part of its content that is seen
    // A scroll view is hit where it is seen, any other node on its content size, edges included.
    static bool hitTest(const Node* node, Vec2 worldPoint);

    // Hangs it, as it is and with all that runs on it, into another node.
    static void moveInto(Node* parent, Node* node, Vec2 position = Vec2());

    // For the node and everything below it.
    static void setCascadeOpacityEnabledRecursive(Node* node, bool enabled);
};

}  // namespace Quorvane

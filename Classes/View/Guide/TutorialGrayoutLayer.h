#pragma once

#include "Classes/View/Guide/TutorialArrow.h"

// Darkens the screen but for one node, and points an arrow at it. It only draws: `GuidedTap` restricts the
// touches. One is shown at a time, and it goes with its target.
class TutorialGrayoutLayer {
public:
    using Direction = TutorialArrow::Direction;

    // A picture of the node lies above the dimming, and the node is hidden until `hide`. `offset` moves the
    // arrow up.
    static void show(Node* node, Direction direction, float offset);
    // The node stays in sight through a hole of that size (in the node's own space).
    static void showTarget(Node* node, const Size& size, Direction direction, float offset);
    static void hide();

    static Node* getTarget();  // null while nothing is dimmed
    static bool isTarget(const Node* node);
    static bool isPictured(const Node* node);  // hidden by `show`, its picture in its place
    // On the stage: of the node and its ancestors, but for the topmost.
    static float getScale(const Node* node);
};

#pragma once

#include "platform/engine/Names.h"
#include "platform/engine/node/Node.h"

// The arrow that says what to tap. It stands on its tip.
class TutorialArrow : public Node {
public:
    // Where the arrow is.
    enum class Direction : int { Below, Above };

    // The one of the guided battle: it follows its target, and leaves with it.
    static void show(Node* target, Direction direction);  // without a target all stays as it is
    static void hide();
    static Node* getTarget();  // null while there is no arrow

    // For whoever moves one by himself.
    bool init(Direction direction, float offset, const Size& targetSize);
    void follow(const Node* target);

    static Vec2 placeOf(const Node* target);  // in the window

private:
    using Node::init;

    Direction direction = Direction::Below;
    float offset = 0;  // upwards
    Size targetSize;
};

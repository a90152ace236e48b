/*
 * Offers a node whose end points and look are fixed on creation; create() hands them to init().
 */
#pragma once

#include "platform/engine/Names.h"
#include "platform/engine/node/Node.h"

// The line between two linked panels.
class BlockLine : public Node {
public:
    enum LineType { Normal = 0, MulticolorChain = 1 };
    static constexpr int kLocalZ = 800;

    static BlockLine* create(Vec2 from, Vec2 to, LineType type);
    bool init(Vec2 from, Vec2 to, LineType type);
};

/*
 * Draws a link as one stretched image, centred halfway between its two points.
 */
#include "Classes/Battle/Puzzle/Burst/BlockLine.h"

#include "platform/engine/base/Make.h"
#include "platform/engine/drawing/NineSlice.h"

BlockLine* BlockLine::create(Vec2 from, Vec2 to, LineType type) {
    return engine::make<BlockLine>(from, to, type);
}

bool BlockLine::init(Vec2 from, Vec2 to, LineType type) {
    if (!Node::init()) return false;
    const Vec2 way = to - from;
    setPosition((from + to) / 2);
    auto* sprite =
        engine::NineSlice::create(type == MulticolorChain ? "asset/images/ui/conect_line_Mchain.png"
                                                          : "asset/images/ui/conect_line.png",
                                  Rect(0, 0, 77, 22), Rect(38.5f, 11, 1, 1));
    // With x before y, the angle runs clockwise from straight up; less 90, a link to the right
    // gets 0.
    sprite->setRotation(engine::radiansToDegrees(std::atan2(way.x, way.y)) - 90);
    // Adds 11 beyond each end: points 100 apart give 122.
    sprite->setPreferredSize({way.length() + 22, 22});
    addChild(sprite);
    return true;
}

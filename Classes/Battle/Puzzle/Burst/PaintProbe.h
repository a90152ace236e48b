#pragma once

#include "Classes/Battle/Puzzle/Burst/ChainProbeBase.h"
#include "platform/engine/Names.h"

#include <list>
#include <vector>

// Finds what a paint panel paints: the disc around it is cut into as many equal sectors as it has colours,
// from the right counter-clockwise.
class PaintProbe : public ChainProbeBase {
public:
    // Marks nothing, and leaves the paint panel out.
    std::list<Block*> probeBlocks(Block* paint, DecisionBase* decision) override;

    // The blocks by sector. Those on a border belong to none.
    static std::vector<std::list<Block*>> decisionPaintedRange(Block* paint, const std::list<Block*>& blocks,
                                                               float radius);

    static Vec2 rangeRotation(Vec2 centre, Vec2 point, float degrees);  // counter-clockwise
    static bool collidedTriangleAndDot(Vec2 dot, Vec2 a, Vec2 b, Vec2 c);
};

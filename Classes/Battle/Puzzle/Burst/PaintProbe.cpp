#include "Classes/Battle/Puzzle/Burst/PaintProbe.h"

#include "Classes/Battle/Puzzle/Block/BlockManager.h"
#include "Classes/Battle/Puzzle/Burst/DecisionBase.h"

#include <bitset>
#include <cmath>

namespace {

constexpr float kOuterRadius = 1.5f;  // so that the straight edges lie outside the reach
constexpr int kWidestTriangle = 60;   // degrees

float cross(Vec2 a, Vec2 b) {
    return a.x * b.y - a.y * b.x;
}

}  // namespace

std::list<Block*> PaintProbe::probeBlocks(Block* paint, DecisionBase* decision) {
    std::list<Block*> reached;
    if (!paint->getManager()) return reached;
    for (const auto& [id, block] : paint->getManager()->allBlocks()) {
        if (block->getCurrentState() == Block::BlockState::Idle && block->chainDepth == -1 &&
            decision->decisionBlock(paint, block)) {
            reached.push_back(block);
        }
    }
    return reached;
}

std::vector<std::list<Block*>> PaintProbe::decisionPaintedRange(Block* paint, const std::list<Block*>& blocks,
                                                                float radius) {
    const int count = static_cast<int>(std::bitset<7>(paint->data.getBlockValue()).count());
    std::vector<std::list<Block*>> sectors(static_cast<std::size_t>(count));
    if (count == 0) return sectors;
    const float angle = 360.0f / static_cast<float>(count);
    const int triangles = std::max(1, static_cast<int>(std::ceil(angle / kWidestTriangle)));

    const Vec2 centre = paint->getPosition();
    const Vec2 start = centre + Vec2(kOuterRadius * radius, 0);
    Vec2 from = start;
    for (int i = 0; i < count * triangles; ++i) {
        const Vec2 to =
            rangeRotation(centre, start, static_cast<float>(i + 1) * angle / static_cast<float>(triangles));
        for (Block* block : blocks) {
            if (collidedTriangleAndDot(block->getPosition(), centre, from, to)) {
                sectors[static_cast<std::size_t>(i / triangles)].push_back(block);
            }
        }
        from = to;
    }
    return sectors;
}

// In double precision, so that panels exactly on a border are in no sector.
Vec2 PaintProbe::rangeRotation(Vec2 centre, Vec2 point, float degrees) {
    const double angle = degrees * 3.14159265358979 / 180, sine = std::sin(angle), cosine = std::cos(angle);
    const double x = point.x - centre.x, y = point.y - centre.y;
    return {static_cast<float>(centre.x + x * cosine - y * sine),
            static_cast<float>(centre.y + x * sine + y * cosine)};
}

bool PaintProbe::collidedTriangleAndDot(Vec2 dot, Vec2 a, Vec2 b, Vec2 c) {
    const float ab = cross(b - a, dot - b), bc = cross(c - b, dot - c), ca = cross(a - c, dot - a);
    return (ab > 0 && bc > 0 && ca > 0) || (ab < 0 && bc < 0 && ca < 0);
}

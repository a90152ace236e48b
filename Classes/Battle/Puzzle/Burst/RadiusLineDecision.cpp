#include "Classes/Battle/Puzzle/Burst/RadiusLineDecision.h"

#include "Classes/Battle/Puzzle/Block/BlockManager.h"

#include <box2d/box2d.h>

#include <algorithm>
#include <cmath>

namespace {

constexpr double kPi = 3.14159265359;
constexpr float kMetresPerPoint = 1 / Block::kPointsPerMetre;

b2Vec2 metres(Vec2 points) {
    return {points.x * kMetresPerPoint, points.y * kMetresPerPoint};
}

b2EdgeShape edgeBeside(b2Vec2 from, b2Vec2 to, Vec2 offset) {
    const b2Vec2 aside(offset.x, offset.y);
    b2EdgeShape edge;
    edge.SetTwoSided(from + aside, to + aside);
    return edge;
}

bool touches(const b2EdgeShape& edge, const b2CircleShape& circle, const b2Transform& transform) {
    b2Manifold manifold;
    manifold.pointCount = 0;
    b2Transform atOrigin;
    atOrigin.SetIdentity();
    b2CollideEdgeAndCircle(&manifold, &edge, atOrigin, &circle, transform);
    return manifold.pointCount > 0;
}

}  // namespace

RadiusLineDecision::RadiusLineDecision()
    : RadiusLineDecision(Block::ChainRange, false, Block::ChainLineWidth, Block::ChainLineLength) {}

bool RadiusLineDecision::decision(Block* from, Block* to) {
    const float distanceSquared = (to->getPosition() - from->getPosition()).lengthSquared();
    return distanceSquared < lineLength * lineLength && !decisionLine(from, to);
}

bool RadiusLineDecision::decisionLine(Block* from, Block* to) {
    if (!from->getManager()) return false;
    const b2Vec2 start = metres(from->getPosition()), end = metres(to->getPosition());
    const auto degrees = static_cast<float>(std::atan2(start.x - end.x, start.y - end.y) * 180 / kPi);
    const float half = lineWidth * kMetresPerPoint * 0.5f;
    const b2EdgeShape left = edgeBeside(start, end, getVec2FromAngle(half, degrees + 90));
    const b2EdgeShape right = edgeBeside(start, end, getVec2FromAngle(half, degrees - 90));

    rememberObstacles(from->getManager());
    const b2Vec2 low = b2Min(start, end), high = b2Max(start, end);
    const float margin = half + 2 * left.m_radius;
    for (const Obstacle& obstacle : obstacles) {
        // Only the few panels near the line can touch it.
        const float reach = obstacle.reach + margin;
        if (obstacle.x < low.x - reach || obstacle.x > high.x + reach) continue;
        if (obstacle.y < low.y - reach || obstacle.y > high.y + reach) continue;
        if (obstacle.block == from || obstacle.block == to) continue;
        const b2Transform& transform = obstacle.block->data.body->GetTransform();
        if (touches(left, *obstacle.circle, transform) || touches(right, *obstacle.circle, transform))
            return true;
    }
    return false;
}

void RadiusLineDecision::rememberObstacles(const BlockManager* manager) {
    if (manager == rememberedManager) return;
    rememberedManager = manager;
    obstacles.clear();
    for (const auto& [id, block] : manager->allBlocks()) {
        const b2Body* body = block->data.body;
        for (const b2Fixture* fixture = body ? body->GetFixtureList() : nullptr; fixture;
             fixture = fixture->GetNext()) {
            if (fixture->GetType() != b2Shape::e_circle) continue;
            const auto* circle = static_cast<const b2CircleShape*>(fixture->GetShape());
            const b2Vec2 centre = body->GetWorldPoint(circle->m_p);
            obstacles.push_back({block, circle, centre.x, centre.y, circle->m_radius});
        }
    }
}

Vec2 RadiusLineDecision::getVec2FromAngle(float length, float degrees) {
    if (degrees > 360) degrees -= 360;
    if (degrees < 0) degrees += 360;
    const double radians = degrees * kPi / 180;
    return {static_cast<float>(length * std::sin(radians)), static_cast<float>(length * std::cos(radians))};
}

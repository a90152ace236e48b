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

    // Only the few panels near the line can touch it.
    const b2Vec2 low = b2Min(start, end), high = b2Max(start, end);
    const auto isNear = [&, margin = half + 2 * left.m_radius](b2Vec2 centre, float radius) {
        const float reach = radius + margin;
        return centre.x > low.x - reach && centre.x < high.x + reach && centre.y > low.y - reach &&
               centre.y < high.y + reach;
    };

    for (const auto& [id, block] : from->getManager()->allBlocks()) {
        const b2Body* body = block->data.body;
        if (block == from || block == to || !body) continue;
        for (const b2Fixture* fixture = body->GetFixtureList(); fixture; fixture = fixture->GetNext()) {
            if (fixture->GetType() != b2Shape::e_circle) continue;
            const auto& circle = static_cast<const b2CircleShape&>(*fixture->GetShape());
            if (!isNear(body->GetPosition(), circle.m_radius + circle.m_p.Length())) continue;
            const b2Transform& transform = body->GetTransform();
            if (touches(left, circle, transform) || touches(right, circle, transform)) return true;
        }
    }
    return false;
}

Vec2 RadiusLineDecision::getVec2FromAngle(float length, float degrees) {
    if (degrees > 360) degrees -= 360;
    if (degrees < 0) degrees += 360;
    const double radians = degrees * kPi / 180;
    return {static_cast<float>(length * std::sin(radians)), static_cast<float>(length * std::cos(radians))};
}

#include "Classes/Battle/Puzzle/Burst/RadiusDecision.h"

#include "Classes/Battle/Puzzle/Block/Block.h"

#include <box2d/box2d.h>

bool RadiusDecision::decision(Block* from, Block* to) {
    float reach = radius;
    const b2Body* body = to->data.body;
    if (addTargetRadius && body && body->GetFixtureList()) {
        reach += Block::kPointsPerMetre * body->GetFixtureList()->GetShape()->m_radius;
    }
    return (to->getPosition() - from->getPosition()).lengthSquared() <= reach * reach;
}

#pragma once

#include "Classes/Battle/Puzzle/Burst/DecisionBase.h"

// Reaches the panels around one, as an explosion does.
class RadiusDecision : public DecisionBase {
public:
    // In points. With addTargetRadius it is enough that the other panel's rim lies within the radius.
    RadiusDecision(float radius, bool addTargetRadius) : radius(radius), addTargetRadius(addTargetRadius) {}
    bool decision(Block* from, Block* to) override;
    float getRadius() const { return radius; }

private:
    float radius;
    bool addTargetRadius;
};

#pragma once

#include "Classes/Battle/Puzzle/Burst/RadiusDecision.h"
#include "platform/engine/Names.h"

#include <vector>

class BlockManager;
class b2CircleShape;

// The rule of the ordinary chain: two panels link when they are near each other and no third one lies across
// the narrow strip between their centres. Whatever is on the board stands in the way, also a panel that is
// already cracking.
//
// For one probe: it remembers where the panels lie.
class RadiusLineDecision : public RadiusDecision {
public:
    RadiusLineDecision();  // as a tap links
    RadiusLineDecision(float radius, bool addTargetRadius, float lineWidth, float lineLength)
        : RadiusDecision(radius, addTargetRadius), lineWidth(lineWidth), lineLength(lineLength) {}

    bool decision(Block* from, Block* to) override;
    virtual bool decisionLine(Block* from, Block* to);  // does something obstruct it?

    // 0 degrees is up, 90 to the right.
    static Vec2 getVec2FromAngle(float length, float degrees);

private:
    struct Obstacle {
        const Block* block;
        const b2CircleShape* circle;
        float x, y, reach;  // metres: centre and radius
    };
    void rememberObstacles(const BlockManager* manager);

    float lineWidth, lineLength;  // points
    const BlockManager* rememberedManager = nullptr;
    std::vector<Obstacle> obstacles;
};

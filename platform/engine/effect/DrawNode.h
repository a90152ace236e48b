#pragma once

#include "platform/engine/node/Node.h"

#include <vector>

namespace engine {

// Lines and dots that stay until cleared.
class DrawNode : public Node {
public:
    static DrawNode* create();

    void drawSegment(Vec2 from, Vec2 to, float radius, const Color4F& color);
    void drawDot(Vec2 centre, float radius, const Color4F& color);
    void clear();
    void draw() override;

private:
    struct Shape {
        Vec2 from, to;
        float radius;
        Color4F color;
    };
    std::vector<Shape> shapes;
};

// Round points in the current node's space, for use inside visit().
void drawPoints(const std::vector<Vec2>& points, float size, const Color4F& color);

}  // namespace engine

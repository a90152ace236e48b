#pragma once

#include "platform/engine/Names.h"
#include "platform/engine/node/Node.h"

#include <functional>

namespace engine {
class DrawNode;
}

// The white line with which a colour break strikes a panel: it grows until it arrives, and goes.
class ColorBreakLineEffect : public Node {
public:
    static constexpr int kLocalZ = 1010;

    static ColorBreakLineEffect* create();
    bool init() override;
    void start(Vec2 from, Vec2 to, std::function<void()> onArrival);
    void update(float seconds) override;

private:
    Vec2 delta;
    float elapsed = 0;
    engine::DrawNode* drawNode = nullptr;
    std::function<void()> onEnd;
};

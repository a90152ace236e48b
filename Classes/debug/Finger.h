#pragma once

#include "platform/engine/Names.h"
#include "platform/engine/base/RefPtr.h"

#include <functional>
#include <string>

// Taps what it aims at as a player would, for tours and tests: as soon as the touch ends up there. While
// somebody else takes it, a dialog or a screen that waits, the finger lifts without effect and tries again.
//
//     while (!finger.tap([] { return ...; })) step a frame;
//     step a frame;  // in it the finger lifts
class Finger {
public:
    using Aim = std::function<Node*()>;  // null: it isn't there yet

    // Once before each frame until it answers true.
    bool tap(const Aim& aim);
    bool isDown() const { return target; }
    // Why it hasn't yet: "a dialog takes it".
    const std::string& whyNot() const { return reason; }

private:
    engine::RefPtr<Node> target;  // while the finger is down
    Vec2 point;
    std::string reason;
};

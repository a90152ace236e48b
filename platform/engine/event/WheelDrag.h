#pragma once

#include "platform/engine/base/Geometry.h"

namespace engine {

class Fingers;

// Turns a mouse wheel into a finger of its own: a burst of turns over a scroll view is one drag from the
// pointer, ended by a cancel, so that lists scroll and settle and nothing is tapped. It can pinch as well.
class WheelDrag {
public:
    explicit WheelDrag(Fingers& fingers) : fingers(fingers) {}

    void turn(Vec2 point, float notches, bool pinch);
    void step();  // once a frame
    void stop();

private:
    enum class Kind { none, drag, pinch };
    void start(Vec2 point, float notches, bool pinch);

    Fingers& fingers;
    Kind kind = Kind::none;
    Vec2 origin, direction;         // of the finger, when the wheel turns up
    float reached = 0, wanted = 0;  // the finger's way from the origin, or the distance of two
    double lastTurn = 0;
};

}  // namespace engine

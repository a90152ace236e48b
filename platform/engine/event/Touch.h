#pragma once

#include "platform/engine/base/Geometry.h"
#include "platform/engine/base/Ref.h"

namespace engine {

// One object per finger from began to ended, valid to the end of that frame. Locations are design points with
// the origin at the bottom left; only `…InView` has it at the top left.
class Touch : public Ref {
public:
    int getId() const { return id; }
    Vec2 getLocation() const { return toWorld(point); }
    Vec2 getPreviousLocation() const { return toWorld(previous); }
    Vec2 getStartLocation() const { return toWorld(start); }
    Vec2 getDelta() const { return getLocation() - getPreviousLocation(); }
    Vec2 getLocationInView() const { return point; }

    // Since the finger last moved.
    unsigned long framesAtRest() const;

    // View coordinates. The first call sets the start too.
    void setTouchInfo(int id, float x, float y);

private:
    static Vec2 toWorld(Vec2 viewPoint);

    int id = 0;
    bool started = false;
    Vec2 point, previous, start;
    unsigned long movedInFrame = 0;
};

}  // namespace engine

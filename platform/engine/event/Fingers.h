#pragma once

#include "platform/engine/base/Geometry.h"
#include "platform/engine/base/RefPtr.h"
#include "platform/engine/event/Touch.h"

#include <vector>

namespace engine {

// The fingers on the glass and the touch that each of them makes. A finger may be down without one: it is
// ignored until it lifts. Design points, origin at the bottom left.
class Fingers {
public:
    void began(int id, Vec2 point, bool ignored = false);
    void moved(int id, Vec2 point);
    void ended(int id, Vec2 point);
    void cancelled(int id);
    void cancelAll();

    bool isAnyDown() const { return !fingers.empty(); }
    // While off, a finger that lands beside another one is ignored.
    void setMultipleEnabled(bool on);
    bool isMultipleEnabled() const { return multiple; }

private:
    struct Finger {
        int id;
        RefPtr<Touch> touch;
    };
    std::vector<Finger>::iterator find(int id);
    RefPtr<Touch> lift(int id);

    std::vector<Finger> fingers;  // in the order of landing
    bool multiple = false;
};

}  // namespace engine

#pragma once

#include "libs/Quorvane/View/FrameRate/FrameRate.h"

namespace Quorvane {

// The frame rate of the whole program. Here it is a fixed one, whatever is asked for.
class FrameRateManager {
public:
    static FrameRateManager* getInstance();

    FrameRate getMaximumFrameRate() const;
    // What needs a rate while it moves registers it; the caller keeps it.
    void add(FrameRate* rate) {}
    void remove(FrameRate* rate) {}
};

}  // namespace Quorvane

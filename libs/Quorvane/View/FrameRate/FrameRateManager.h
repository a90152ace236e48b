#pragma once

#include "libs/Quorvane/View/FrameRate/FrameRate.h"

#include <memory>

namespace Quorvane {

// The frame rate of the whole program: a fixed one, or one that floats with what moves on screen. It rises at
// once and falls after a frame's wait. A fixed rate costs nothing in a frame. Main thread.
class FrameRateManager {
public:
    static FrameRateManager* getInstance();

    // Not on this platform: there the maximum is the rate, and the minimum follows it.
    static bool isDynamicFrameRateSupported();
    static void supportDynamicFrameRateForTest(bool on);

    FrameRate getMinimumFrameRate() const;  // nobody calls it yet
    FrameRate getMaximumFrameRate() const;
    void setMinimumFrameRate(const FrameRate& rate);
    void setMaximumFrameRate(const FrameRate& rate);
    void setFixedFrameRate(const FrameRate& rate);

    // What needs a rate for a while registers it. The caller keeps it, and may change it.
    void add(FrameRate* rate);
    void remove(FrameRate* rate);

private:
    class Private;

    FrameRateManager();
    ~FrameRateManager();

    std::unique_ptr<Private> state;
};

}  // namespace Quorvane

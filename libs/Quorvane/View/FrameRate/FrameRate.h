#pragma once

namespace Quorvane {

// How often something on screen needs a new frame, kept as a frame's duration.
class FrameRate {
public:
    FrameRate() = default;
    static FrameRate withFramesPerSecond(float fps) { return FrameRate(fps > 0 ? 1 / fps : 0); }
    static FrameRate withFrameDuration(float seconds) { return FrameRate(seconds); }

    float getFrameDuration() const { return duration; }
    bool isValid() const { return duration > 0; }  // an invalid one asks for nothing

private:
    explicit FrameRate(float seconds) : duration(seconds > 0 ? seconds : 0) {}

    float duration = 0;
};

}  // namespace Quorvane

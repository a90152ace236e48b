#pragma once

namespace Quorvane {

// How often something on screen needs a new frame, kept as a frame's duration. Whoever needs a rate registers
// one with the FrameRateManager; that ends with the object. A copy isn't registered.
class FrameRate {
public:
    FrameRate() = default;  // invalid: asks for nothing
    FrameRate(const FrameRate& other) : duration(other.duration) {}
    FrameRate& operator=(const FrameRate& other) {
        duration = other.duration;
        return *this;
    }
    virtual ~FrameRate();

    static FrameRate withFramesPerSecond(float fps);
    static FrameRate withFrameDuration(float seconds);
    static FrameRate current();  // the frame loop's
    // The one at which a movement over so many points advances by the smallest step that an eye sees.
    static FrameRate bestForMovement(float dx, float dy, float seconds);

    // What isn't above 0 is invalid.
    void setFramesPerSecond(float fps) { setFrameDuration(fps > 0 ? 1 / fps : 0); }
    void setFrameDuration(float seconds) { duration = seconds > 0 ? seconds : 0; }
    void setInvalid() { duration = 0; }
    float getFramesPerSecond() const { return isValid() ? 1 / duration : 0; }
    float getFrameDuration() const { return duration; }
    bool isValid() const { return duration > 0; }
    bool isInvalid() const { return !isValid(); }

    // Takes the other rate if that is faster, or slower. Where one of them is invalid, the valid one is
    // taken, or stays.
    FrameRate& increaseTo(const FrameRate& other);
    FrameRate& decreaseTo(const FrameRate& other);

    // By speed. An invalid rate counts as faster than any other.
    bool operator<(const FrameRate& other) const { return duration > other.duration; }
    bool operator==(const FrameRate& other) const { return duration == other.duration; }
    bool operator!=(const FrameRate& other) const { return !(*this == other); }
    bool operator<=(const FrameRate& other) const { return *this < other || *this == other; }
    bool operator>(const FrameRate& other) const { return !(*this <= other); }
    bool operator>=(const FrameRate& other) const { return !(*this < other); }

private:
    friend class FrameRateManager;

    float duration = 0;
    bool registered = false;
};

}  // namespace Quorvane

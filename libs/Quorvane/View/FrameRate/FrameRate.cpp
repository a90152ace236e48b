/*
 * Makes rates out of speeds, durations and movements, and merges two into one. It all comes down
 * to a duration in seconds, where 0 means invalid and a larger value means slower.
 */
#include "libs/Quorvane/View/FrameRate/FrameRate.h"

#include "libs/Quorvane/View/FrameRate/FrameRateManager.h"
#include "platform/engine/runtime/Device.h"
#include "platform/engine/runtime/Director.h"

#include <algorithm>
#include <cmath>

namespace Quorvane {
namespace {

constexpr float kSmallestStep = 0.2f;  // millimetres
constexpr float kMillimetresPerInch = 25.4f;

}  // namespace

FrameRate::~FrameRate() {
    if (registered) FrameRateManager::getInstance()->remove(this);
}

FrameRate FrameRate::withFramesPerSecond(float fps) {
    FrameRate rate;
    rate.setFramesPerSecond(fps);
    return rate;
}

FrameRate FrameRate::withFrameDuration(float seconds) {
    FrameRate rate;
    rate.setFrameDuration(seconds);
    return rate;
}

FrameRate FrameRate::current() {
    return withFrameDuration(static_cast<float>(engine::Director::getInstance()->getAnimationInterval()));
}

FrameRate FrameRate::bestForMovement(float dx, float dy, float seconds) {
    if ((dx == 0 && dy == 0) || seconds <= 0) return {};
    const auto* director = engine::Director::getInstance();
    const engine::Size points = director->getVisibleSize(), pixels = director->getWinSizeInPixels();
    const float way =
        std::max(std::abs(dx) / points.width * pixels.width, std::abs(dy) / points.height * pixels.height);
    const float pixelsPerMillimetre = static_cast<float>(engine::Device::getDPI()) / kMillimetresPerInch;
    // At 254 dots per inch a pixel is 0.1 mm, so the step is 0.2 mm. A way of 1000 pixels is then
    // 100 mm or 500 steps; in 10 seconds that asks for 50 frames per second.
    const float step = std::max(1 / pixelsPerMillimetre, kSmallestStep);
    return withFramesPerSecond(way / pixelsPerMillimetre / step / seconds);
}

FrameRate& FrameRate::increaseTo(const FrameRate& other) {
    // The other rate must be valid because 0 compares as the fastest and would win.
    if (isInvalid() || (other.isValid() && other > *this)) duration = other.duration;
    return *this;
}

FrameRate& FrameRate::decreaseTo(const FrameRate& other) {
    // An invalid 0 loses to a valid duration; 0.02 and 0.05 give 0.05.
    duration = std::max(duration, other.duration);
    return *this;
}

}  // namespace Quorvane

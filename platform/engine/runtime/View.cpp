/*
 * Fits a design area of fixed size into a frame of any shape: one scale for both axes, and the
 * rest split evenly into borders.
 */
#include "platform/engine/runtime/View.h"

#include "platform/engine/base/Log.h"
#include "platform/engine/runtime/Application.h"

#include <algorithm>

namespace engine {

View* View::create(const std::string& name) {
    auto* view = new View;
    view->frameSize = view->designSize = runOptions().frameSize;
    view->autorelease();
    return view;
}

Size View::getFrameSize() const {
    return frameSize;
}
void View::setFrameSize(const Size& pixels) {
    // Sizes below one pixel are ignored and the last good one stays, which keeps the scale above
    // 0.
    if (pixels.width >= 1 && pixels.height >= 1) frameSize = pixels;
}
Size View::getDesignSize() const {
    return designSize;
}

void View::setDesignSize(float width, float height) {
    // Written as a negation so that NaN is refused too.
    if (!(width > 0 && height > 0)) {
        logAssertion("A design size of %g x %g", static_cast<double>(width), static_cast<double>(height));
        return;
    }
    designSize = Size(width, height);
}

float View::getScale() const {
    // The tighter axis decides: a design of 960 x 640 in a frame of 1920 x 1080 gets min(2,
    // 1.6875), is shown 1620 wide and starts at x = 150.
    return std::min(frameSize.width / designSize.width, frameSize.height / designSize.height);
}

Rect View::getViewport() const {
    Size shown = designSize * getScale();
    // A design size in whole points misses the frame's shape by a hair: no border for that.
    constexpr float kHair = 2;
    if (frameSize.width - shown.width < kHair) shown.width = frameSize.width;
    if (frameSize.height - shown.height < kHair) shown.height = frameSize.height;
    return Rect(Vec2((frameSize - shown) / 2), shown);
}

}  // namespace engine

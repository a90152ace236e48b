#pragma once

#include "platform/engine/base/Geometry.h"
#include "platform/engine/base/Ref.h"

#include <string>

namespace engine {

// The surface the game is shown on: a window or a frame without one, as the run options say. The design area
// is always shown whole, with borders where the frame has another shape.
class View : public Ref {
public:
    static View* create(const std::string& name);

    Size getFrameSize() const;  // pixels
    // A window has another size now. The design area stays as large as it is, in points.
    void setFrameSize(const Size& pixels);
    void setDesignSize(float width, float height);
    Size getDesignSize() const;
    float getScale() const;    // pixels to a design point
    Rect getViewport() const;  // where the design area lies in the frame, in pixels from the lower left

protected:
    View() = default;

    Size frameSize, designSize;
};

}  // namespace engine

#pragma once

#include "platform/engine/base/Geometry.h"
#include "platform/engine/base/RefPtr.h"

#include <memory>
#include <string>

struct SDL_Window;

namespace engine {

class Image;

// What frames are drawn on. Without one nothing is drawn and no GL function is called.
//
//     surface->beginFrame(viewport, designSize);
//     scene->visit();
//     surface->endFrame();
class Surface {
public:
    enum class Kind { window, offscreen };

    // Sizes are pixels. Null with a log line when there is no display or no GL.
    static std::unique_ptr<Surface> create(Kind kind, const std::string& title, const Size& pixels);
    virtual ~Surface() = default;

    // The real size, which the window system may have chosen.
    virtual Size getPixelSize() const = 0;
    // Clears everything to black and lets the renderer draw design points into the viewport (pixels, from the
    // lower left); the borders around it stay black.
    virtual void beginFrame(const Rect& viewport, const Size& designSize) = 0;
    // Flushes the renderer and shows the frame.
    virtual void endFrame() = 0;
    // The last frame, upright; null when it can't be read.
    virtual RefPtr<Image> capture() = 0;
    // For the event loop; null off-screen.
    virtual SDL_Window* getWindow() const { return nullptr; }
};

}  // namespace engine

/*
 * Opens an OpenGL ES 2 context, through SDL for a window or through EGL for off-screen work, and
 * draws each frame into a target of its own. `beginFrame` fits that target to the surface's size,
 * clears it and hands it to the renderer; `endFrame` finishes the renderer's work and then
 * presents. A window copies the target to its back buffer and swaps, while off-screen the picture
 * just stays there. `capture` reads the target, so it works alike for both.
 */
#include "platform/engine/drawing/Surface.h"

#include "platform/engine/base/Log.h"
#include "platform/engine/drawing/GLPainter.h"
#include "platform/engine/drawing/Image.h"
#include "platform/engine/drawing/Renderer.h"

#include <EGL/egl.h>
#include <EGL/eglext.h>
#include <SDL.h>

#include <cmath>

namespace engine {

namespace {

void logFailure(const char* what, const char* reason) {
    log(LogPriority::error, "Surface", "%s: %s", what, reason);
}

}  // namespace

// What both kinds have in common: frames are drawn into a picture of our own, which a window then shows. A
// subclass makes its context current, then calls `start`.
class GLSurface : public Surface {
public:
    void beginFrame(const Rect& viewport, const Size& designSize) override {
        fitTarget();
        painter->clear(target.framebuffer, {0, 0, 0, 1});
        auto pixel = [](float value) { return static_cast<int>(std::lround(value)); };
        Renderer::get().beginFrame(target,
                                   {pixel(viewport.getMinX()), pixel(viewport.getMinY()),
                                    pixel(viewport.size.width), pixel(viewport.size.height)},
                                   designSize);
    }

    void endFrame() override {
        // The renderer has to finish the target first, or `present` would copy a picture that
        // still lacks queued drawing.
        Renderer::get().endTarget();
        present();
    }

    RefPtr<Image> capture() override {
        Renderer::get().flush();
        const int width = target.width, height = target.height;
        std::vector<std::uint8_t> rows = GLPainter::readPixels(target.framebuffer, {0, 0, width, height});
        std::vector<std::uint8_t> upright;
        upright.reserve(rows.size());
        // GL hands out the lowest row first, so the rows are copied from last to first: with a
        // height of 3 that is 2, 1, 0. The test comes before the decrement, which lets an unsigned
        // counter reach row 0 and stop.
        for (std::size_t length = std::size_t(width) * 4, row = std::size_t(height); row-- > 0;) {
            upright.insert(upright.end(), &rows[row * length], &rows[row * length] + length);
        }
        // Some blend functions leave the alpha below 1, which no screen shows.
        for (std::size_t i = 3; i < upright.size(); i += 4) upright[i] = 255;
        return Image::create(width, height, std::move(upright));
    }

protected:
    void start() { painter = std::make_unique<GLPainter>(); }
    // Subclass destructors call this before they delete their context. Left to the base class, the
    // painter would go only after the context was gone.
    void stop() { painter.reset(); }
    virtual void present() {}

    GLTarget target;

private:
    // A window may have changed its size, and a hidden one may have none.
    void fitTarget() {
        const Size size = getPixelSize();
        const int width = std::max(1, static_cast<int>(size.width));
        const int height = std::max(1, static_cast<int>(size.height));
        // The usual case: same size, same target. Off-screen it is the only case, as
        // `getPixelSize` there reports the target's own size.
        if (target.width == width && target.height == height) return;
        if (target.texture) painter->giveBack(target);
        target = painter->takeTarget(width, height);
    }

    std::unique_ptr<GLPainter> painter;
};

namespace {

class WindowSurface : public GLSurface {
public:
    ~WindowSurface() override {
        // Painter, context, window: each goes before what it depends on. The checks matter because
        // `open` may have stopped halfway.
        stop();
        if (context) SDL_GL_DeleteContext(context);
        if (window) SDL_DestroyWindow(window);
    }

    bool open(const std::string& title, Size pixels) {
        if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) return fail("no display");
        // SDL reads these attributes when it creates the window and the context, so they must be
        // set before both. No depth buffer is asked for: the window only receives the finished
        // picture.
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 2);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
        SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);
        // A phone's screen is taller than many monitors.
        SDL_Rect desktop;
        if (SDL_GetDisplayUsableBounds(0, &desktop) == 0) {
            // Shrinks to fit but never enlarges, and leaves 5% of the height free. On a 1920 by
            // 1080 desktop a request for 1080 by 1920 gives the smaller of 1.78 and 0.534, so the
            // window becomes about 577 by 1026.
            float fit = std::min(static_cast<float>(desktop.w) / pixels.width,
                                 static_cast<float>(desktop.h) * 0.95f / pixels.height);
            if (fit < 1) pixels = pixels * fit;
        }
        window = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                                  static_cast<int>(pixels.width), static_cast<int>(pixels.height),
                                  SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
        if (!window) return fail("no window");
        context = SDL_GL_CreateContext(window);
        if (!context) return fail("no OpenGL ES 2");
        SDL_GL_SetSwapInterval(1);
        start();
        return true;
    }

    Size getPixelSize() const override {
        // The drawable, not the window size: on a high-density display it can have more pixels
        // than the window has units.
        int width = 0, height = 0;
        SDL_GL_GetDrawableSize(window, &width, &height);
        return {static_cast<float>(width), static_cast<float>(height)};
    }
    SDL_Window* getWindow() const override { return window; }

protected:
    void present() override {
        GLPainter::current()->show(target);
        SDL_GL_SwapWindow(window);
    }

private:
    static bool fail(const char* what) {
        logFailure(what, SDL_GetError());
        return false;
    }

    SDL_Window* window = nullptr;
    SDL_GLContext context = nullptr;
};

// No window system at all: a context without a surface, and a picture of our own to draw into.
class OffscreenSurface : public GLSurface {
public:
    ~OffscreenSurface() override {
        stop();
        if (display == EGL_NO_DISPLAY) return;
        // A context that is still current would not really be destroyed until it is released.
        eglMakeCurrent(display, EGL_NO_SURFACE, EGL_NO_SURFACE, EGL_NO_CONTEXT);
        if (context != EGL_NO_CONTEXT) eglDestroyContext(display, context);
    }

    bool open(const Size& pixels) {
        // An extension, so it is looked up at run time. When it is absent `display` stays empty
        // and the next check ends `open`.
        auto getDisplay =
            reinterpret_cast<PFNEGLGETPLATFORMDISPLAYEXTPROC>(eglGetProcAddress("eglGetPlatformDisplayEXT"));
        if (getDisplay) display = getDisplay(EGL_PLATFORM_SURFACELESS_MESA, EGL_DEFAULT_DISPLAY, nullptr);
        if (display == EGL_NO_DISPLAY || !eglInitialize(display, nullptr, nullptr))
            return fail("no EGL device");
        eglBindAPI(EGL_OPENGL_ES_API);
        // A surface type of 0 accepts any configuration; EGL would otherwise insist on one that
        // can draw to windows.
        const EGLint wanted[] = {EGL_SURFACE_TYPE, 0, EGL_RENDERABLE_TYPE, EGL_OPENGL_ES2_BIT, EGL_NONE};
        EGLConfig config = nullptr;
        EGLint found = 0;
        eglChooseConfig(display, wanted, &config, 1, &found);
        const EGLint version[] = {EGL_CONTEXT_CLIENT_VERSION, 2, EGL_NONE};
        // If no configuration was found the context stays empty, so the check below covers both
        // failures.
        if (found) context = eglCreateContext(display, config, EGL_NO_CONTEXT, version);
        if (context == EGL_NO_CONTEXT || !eglMakeCurrent(display, EGL_NO_SURFACE, EGL_NO_SURFACE, context)) {
            return fail("no OpenGL ES 2 without a window");
        }
        start();
        // Taken here and not in the first `beginFrame`, because `getPixelSize` answers from the
        // target.
        target =
            GLPainter::current()->takeTarget(static_cast<int>(pixels.width), static_cast<int>(pixels.height));
        return true;
    }

    Size getPixelSize() const override {
        return {static_cast<float>(target.width), static_cast<float>(target.height)};
    }

private:
    static bool fail(const char* what) {
        char code[32];
        std::snprintf(code, sizeof code, "EGL error %#x", static_cast<unsigned>(eglGetError()));
        logFailure(what, code);
        return false;
    }

    EGLDisplay display = EGL_NO_DISPLAY;
    EGLContext context = EGL_NO_CONTEXT;
};

}  // namespace

std::unique_ptr<Surface> Surface::create(Kind kind, const std::string& title, const Size& pixels) {
    if (pixels.width < 1 || pixels.height < 1) return nullptr;
    if (kind == Kind::window) {
        auto surface = std::make_unique<WindowSurface>();
        if (surface->open(title, pixels)) return surface;
    } else {
        auto surface = std::make_unique<OffscreenSurface>();
        if (surface->open(pixels)) return surface;
    }
    return nullptr;
}

}  // namespace engine

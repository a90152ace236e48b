#pragma once

#include "platform/engine/drawing/Batch.h"

#include <cstdint>
#include <vector>

namespace engine {

// A texture to draw into, with its own framebuffer.
struct GLTarget {
    int width = 0, height = 0;
    unsigned texture = 0, framebuffer = 0, stencil = 0;
    bool hasStencil = false;  // it is attached
};

// The only place that knows how batches become OpenGL ES 2 calls. One exists while a surface does; its
// context is current on the main thread from the first to the last call.
class GLPainter {
public:
    GLPainter();
    ~GLPainter();
    // Null without a surface.
    static GLPainter* current();
    // Tells contexts apart: names made in an earlier one are worth nothing. Never 0.
    unsigned getContext() const { return context; }

    // Everything that holds for a whole batch besides its texture and colours.
    struct Settings {
        unsigned framebuffer = 0;
        PixelRect viewport;
        Mat4 projection;
        bool clipped = false;
        PixelRect clip;
        int stencilTested = 0;  // these bits must be set for a pixel to be drawn
        int stencilWritten =
            0;  // when drawing a stencil: sets or clears this bit and leaves the colours alone
        bool stencilClears = false;
        float stencilAlpha = -1;  // only where the picture's alpha is above this
    };
    void draw(const Settings& settings, const Batch& batch);
    // Copies a finished frame to the window.
    void show(const GLTarget& frame) const;
    void clear(unsigned framebuffer, const Color4F& color);
    void clearStencilBit(const Settings& settings, int bit, bool set);

    // Transparent. Used ones are kept for a while: buttons ask for the same sizes over and over.
    GLTarget takeTarget(int width, int height);
    void giveBack(const GLTarget& target);
    // Few targets need one, and a software renderer is better off without.
    static void addStencil(GLTarget& target);
    void removeStencil(GLTarget& target) const;

    static std::vector<std::uint8_t> readPixels(unsigned framebuffer, const PixelRect& area);
    unsigned createTexture(int width, int height, const std::uint8_t* pixels) const;
    void updateRows(unsigned texture, int width, int firstRow, int rows, const std::uint8_t* pixels) const;
    static void deleteTexture(unsigned texture);

private:
    // 0 when it can't be built.
    unsigned programFor(Program& program) const;

    unsigned context, indexBuffer = 0, white = 0;
    unsigned pictureProgram[2][2] = {};  // [limited to a part of the texture][tinted]
    unsigned colorProgram = 0, stencilProgram = 0;
    // Mesa's software renderer draws upright quads several times as fast, and leaves out what solid pictures
    // hide, on three conditions: textures have blue first, no stencil is attached, and quads that are turned
    // or blended in another way than most come in a pass of their own.
    bool isSoftware = false;
    bool drewSlowly = false;
    std::vector<GLTarget> spare;  // oldest first
};

}  // namespace engine

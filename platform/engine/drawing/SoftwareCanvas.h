#pragma once

#include "platform/engine/drawing/Batch.h"

#include <vector>

namespace engine {

class Image;

// A plain pixel buffer that quads are copied into without GL: nearest pixel, one colour a quad, no programs
// and no stencils. Every machine gets the same bytes. Drawing is only noted down until somebody asks for the
// pixels.
class SoftwareCanvas {
public:
    SoftwareCanvas(int width, int height);
    ~SoftwareCanvas();

    void clear(const Color4B& color);
    void draw(const Batch& batch, const PixelRect& clip);
    // Row 0 is the bottom, as in a GL render target.
    Image& getImage();

private:
    struct Command {
        Batch batch;
        PixelRect clip;
    };
    void paint(const Command& command, const Image* picture);

    RefPtr<Image> image;
    std::vector<Command> commands;
};

}  // namespace engine

/*
 * Redirects drawing into a texture between begin() and end() and can copy the result out as an
 * image. The pixels live either in a canvas in memory or in a GL target, which prepareTarget()
 * settles before the renderer gets the texture as its innermost target. Targets are a stack there,
 * so pairs of begin() and end() must nest.
 */
#include "platform/engine/drawing/RenderTexture.h"

#include "platform/engine/drawing/GLPainter.h"
#include "platform/engine/drawing/Image.h"
#include "platform/engine/drawing/Renderer.h"
#include "platform/engine/drawing/SoftwareCanvas.h"
#include "platform/engine/drawing/Sprite.h"

namespace engine {

RenderTexture* RenderTexture::create(int width, int height) {
    return create(width, height, PixelFormat::RGBA8888);
}

RenderTexture* RenderTexture::create(int width, int height, PixelFormat format, unsigned depthStencilFormat) {
    Texture* texture = Texture::create(width, height);
    if (!texture) return nullptr;
    texture->setPixelFormat(format);
    RenderTexture* node = new RenderTexture;
    node->autorelease();
    node->texture = texture;
    node->sprite = Sprite::createWithTexture(texture);
    node->sprite->setFlippedY(true);
    node->setCascadeOpacityEnabled(true);
    node->setCascadeColorEnabled(true);
    node->addChild(node->sprite);
    return node;
}

RenderTexture* RenderTexture::createInMemory(int width, int height) {
    RenderTexture* node = create(width, height);
    // Only noted here; the canvas is made by the first begin().
    if (node) node->inMemory = true;
    return node;
}

RenderTexture::~RenderTexture() = default;

// A canvas, once made, stays for good, even if a painter turns up later. A GL target is kept as
// long as its context is the current one; after that a new, transparent one replaces it.
void RenderTexture::prepareTarget() {
    GLPainter* painter = GLPainter::current();
    if (texture->canvas) return;
    if (inMemory || !painter) {
        texture->canvas =
            std::make_unique<SoftwareCanvas>(texture->getPixelsWide(), texture->getPixelsHigh());
    } else if (!texture->target || texture->glContext != painter->getContext()) {
        texture->forgetGLName();
        texture->target = std::make_unique<GLTarget>(
            painter->takeTarget(texture->getPixelsWide(), texture->getPixelsHigh()));
        // The texture goes by the target's own GL name, so what is drawn shows up in sprites
        // without a copy.
        texture->glName = texture->target->texture;
        texture->glContext = painter->getContext();
    }
}

void RenderTexture::begin() {
    // Repeated calls do nothing, and so does end() without begin(), which keeps the renderer's
    // stack balanced.
    if (drawing) return;
    drawing = true;
    // What is waiting to be drawn may show this texture as it was.
    Renderer::get().flush();
    // Must come first: beginTexture takes the pointers to the canvas or target that this creates.
    prepareTarget();
    Renderer::get().beginTexture(texture);
}

void RenderTexture::beginWithClear(float r, float g, float b, float a) {
    // Checked here too, or a second call would wipe what has been drawn since the first.
    if (drawing) return;
    begin();
    if (texture->canvas) {
        auto byte = [](float value) {
            return static_cast<std::uint8_t>(std::min(std::max(value, 0.0f), 1.0f) * 255);
        };
        texture->canvas->clear({byte(r), byte(g), byte(b), byte(a)});
    } else {
        // Without a canvas there is a painter, as prepareTarget() falls back to a canvas
        // otherwise.
        GLPainter::current()->clear(texture->target->framebuffer, {r, g, b, a});
    }
}

void RenderTexture::end() {
    if (!drawing) return;
    drawing = false;
    Renderer::get().endTarget();
    // A GL target was drawn into directly; only a canvas needs this note of changed rows.
    if (texture->canvas) texture->changedBottom = texture->getPixelsHigh();
}

Image* RenderTexture::newImage(bool flip) {
    // Quads still waiting may belong in this picture, also between begin() and end().
    Renderer::get().flush();
    int width = texture->getPixelsWide(), height = texture->getPixelsHigh();
    std::size_t rowLength = std::size_t(width) * 4;
    // Starts as zeros, so without an image to copy the result is transparent.
    std::vector<std::uint8_t> pixels(rowLength * std::size_t(height));
    if (Image* drawn = texture->getImage()) {
        const std::uint8_t* source = drawn->getData().data();
        for (int row = 0; row < height; ++row) {
            int from = flip ? height - 1 - row : row;
            std::copy_n(source + std::size_t(from) * rowLength, rowLength,
                        &pixels[std::size_t(row) * rowLength]);
        }
    }
    return Image::create(width, height, std::move(pixels));
}

}  // namespace engine

#pragma once

#include "platform/engine/node/Node.h"

namespace engine {

class Image;
class Sprite;
class Texture;
enum class PixelFormat;

// A picture that nodes are drawn into. Its texture is upside down for those who take it (they flip their
// sprites); the node itself shows it upright, centred on its position. Works in the middle of a touch
// handler:
//
//     picture->begin();
//     node->visit();  // under its own transform, without its ancestors'
//     picture->end();
class RenderTexture : public Node {
public:
    static RenderTexture* create(int width, int height);  // transparent; null for an empty size
    // The format is only reported, and a stencil comes when one is needed.
    static RenderTexture* create(int width, int height, PixelFormat format, unsigned depthStencilFormat = 0);
    // Never drawn by GL, so that every machine reads the same pixels: for masks that decide what a touch
    // hits. It knows sprites and colour rectangles, but no shaders and no stencils. Without a display all are
    // of this kind.
    static RenderTexture* createInMemory(int width, int height);

    ~RenderTexture() override;

    void begin();
    void beginWithClear(float r, float g, float b, float a);
    void end();
    Sprite* getSprite() const { return sprite; }
    // The pixels, in the release pool. With `flip`, row 0 is the top.
    Image* newImage(bool flip = true);

private:
    void prepareTarget();

    RefPtr<Texture> texture;
    RefPtr<Sprite> sprite;
    bool inMemory = false, drawing = false;
};

}  // namespace engine

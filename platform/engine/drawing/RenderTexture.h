#pragma once

#include "platform/engine/node/Node.h"

namespace engine {

class Image;
class Sprite;

// A picture that nodes are drawn into. Its texture is upside down for those who take it (they flip their sprites);
// the node itself shows it upright, centred on its position. Works in the middle of a touch handler.
class RenderTexture : public Node {
public:
    static RenderTexture* create(int width, int height);  // null for an empty size

    void begin();
    void beginWithClear(float r, float g, float b, float a);
    void end();
    Sprite* getSprite() const { return sprite; }
    // With `flip`, row 0 is the top. Without a display the pixels come from a small software canvas.
    Image* newImage(bool flip = true);

    void visit() override;

private:
    RefPtr<Sprite> sprite;
};

}  // namespace engine

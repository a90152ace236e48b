#pragma once

#include "platform/engine/base/Geometry.h"
#include "platform/engine/base/Ref.h"
#include "platform/engine/base/RefPtr.h"
#include "platform/engine/drawing/Texture.h"

#include <string>

namespace engine {

// A named part of a texture.
class SpriteFrame : public Ref {
public:
    static SpriteFrame* create(const std::string& file, const Rect& rect);  // null for a missing file
    static SpriteFrame* createWithTexture(Texture* texture, const Rect& rect);
    static SpriteFrame* createWithTexture(Texture* texture, const Rect& rect, bool rotated, Vec2 offset,
                                          const Size& originalSize);

    Texture* getTexture() const { return texture; }
    const Rect& getRect() const { return rect; }  // in the texture, top-left origin
    bool isRotated() const { return rotated; }    // stored turned clockwise by 90 degrees
    Vec2 getOffset() const { return offset; }     // of the trimmed part's centre from the untrimmed one's
    const Size& getOriginalSize() const { return originalSize; }
    const std::string& getName() const { return name; }
    void setName(const std::string& value) { name = value; }

private:
    RefPtr<Texture> texture;
    Rect rect;
    bool rotated = false;
    Vec2 offset;
    Size originalSize;
    std::string name;
};

}  // namespace engine

/*
 * Builds frames that tie a rectangle to its texture; the shorter factories fill in the defaults
 * and end in the longest one.
 */
#include "platform/engine/drawing/SpriteFrame.h"

#include "platform/engine/drawing/TextureCache.h"

namespace engine {

SpriteFrame* SpriteFrame::create(const std::string& file, const Rect& rect) {
    Texture* texture = TextureCache::getInstance()->addImage(file);
    return texture ? createWithTexture(texture, rect) : nullptr;
}

SpriteFrame* SpriteFrame::createWithTexture(Texture* texture, const Rect& rect) {
    // Not turned and not trimmed: the original size is the part's own.
    return createWithTexture(texture, rect, false, {}, rect.size);
}

SpriteFrame* SpriteFrame::createWithTexture(Texture* texture, const Rect& rect, bool rotated, Vec2 offset,
                                            const Size& originalSize) {
    SpriteFrame* frame = new SpriteFrame;
    frame->texture = texture;
    frame->rect = rect;
    frame->rotated = rotated;
    frame->offset = offset;
    frame->originalSize = originalSize;
    // The caller gets no reference of its own and must retain a frame it wants to keep.
    frame->autorelease();
    return frame;
}

}  // namespace engine

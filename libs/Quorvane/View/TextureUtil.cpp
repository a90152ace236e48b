#include "libs/Quorvane/View/TextureUtil.h"

#include "platform/engine/drawing/RenderTexture.h"
#include "platform/engine/drawing/Sprite.h"

using engine::Sprite;

namespace Quorvane {

Sprite* TextureUtil::toSprite(engine::Node* node) {
    const engine::Size size = node->getContentSize();
    auto* picture =
        engine::RenderTexture::create(static_cast<int>(size.width), static_cast<int>(size.height));
    if (!picture) return Sprite::create();
    picture->begin();
    node->visit();
    picture->end();
    Sprite* sprite = Sprite::createWithTexture(picture->getSprite()->getTexture());
    sprite->setFlippedY(true);
    return sprite;
}

engine::Texture* TextureUtil::toTexture(engine::Node* node) {
    return toSprite(node)->getTexture();
}

}  // namespace Quorvane

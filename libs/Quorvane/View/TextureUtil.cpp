/*
 * Draws a node into a render texture of its content size and hands the result out as a sprite or
 * as a bare texture.
 */
#include "libs/Quorvane/View/TextureUtil.h"

#include "platform/engine/drawing/RenderTexture.h"
#include "platform/engine/drawing/Renderer.h"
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
    // Render textures come out upside down, and the sprite turns the picture back. `toTexture`
    // passes on the texture alone, without this flip.
    sprite->setFlippedY(true);
    return sprite;
}

engine::Texture* TextureUtil::toTexture(engine::Node* node) {
    return toSprite(node)->getTexture();
}

engine::Texture* TextureUtil::toOwnTexture(engine::Node* node) {
    const engine::Size size = node->getContentSize();
    auto* picture =
        engine::RenderTexture::create(static_cast<int>(size.width), static_cast<int>(size.height));
    // A node scaled to zero has a transform without an inverse, which is needed below.
    if (!picture || node->getScaleX() == 0 || node->getScaleY() == 0) return nullptr;
    auto& renderer = engine::Renderer::get();
    picture->begin();
    // Cancels the position, scale and rotation that `visit` applies, so a node standing at (100,
    // 50) is still drawn from its own origin.
    renderer.pushTransform(node->getNodeToParentTransform().inverse());
    node->visit();
    renderer.popTransform();
    picture->end();
    return picture->getSprite()->getTexture();
}

}  // namespace Quorvane

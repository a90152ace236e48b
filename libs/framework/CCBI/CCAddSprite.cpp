/*
 * Sets additive blending after the base class has taken a new frame, so that this blending has the
 * last word; a null frame changes nothing.
 */
#include "libs/framework/CCBI/CCAddSprite.h"

#include "platform/engine/base/Make.h"

namespace Drelm::Framework::CCBI {

CCAddSprite* CCAddSprite::create() {
    return engine::make<CCAddSprite>();
}

void CCAddSprite::setSpriteFrame(engine::SpriteFrame* frame) {
    if (!frame) return;
    Sprite::setSpriteFrame(frame);
    setBlendFunc(engine::BlendFunc::additive);
}

}  // namespace Drelm::Framework::CCBI

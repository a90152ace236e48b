/*
 * Makes sprites that draw with the spiral shader and passes it their twist. The three factories
 * differ only in how they initialise the sprite; finish does the rest for them. Centre and range
 * are merely stored until setTwist sends them along with the strength.
 */
#include "Classes/View/Widget/SpiralSprite.h"

#include "platform/engine/base/Make.h"
#include "platform/engine/drawing/Program.h"

// When initialising failed, null goes back and the half-made sprite is released with the caller's
// reference. The shader is set only on a sprite that is ready.
SpiralSprite* SpiralSprite::finish(const RefPtr<SpiralSprite>& made, bool isReady) {
    if (!isReady) return nullptr;
    made->setProgram(engine::ShaderCache::getInstance()->getProgram("shader_spiral"));
    return engine::pooled(made);
}

SpiralSprite* SpiralSprite::create(const std::string& file) {
    auto made = RefPtr<SpiralSprite>::adopt(new SpiralSprite);
    return finish(made, made->initWithFile(file));
}

SpiralSprite* SpiralSprite::createWithTexture(engine::Texture* texture) {
    auto made = RefPtr<SpiralSprite>::adopt(new SpiralSprite);
    return finish(made, made->initWithTexture(texture));
}

SpiralSprite* SpiralSprite::createWithTexture(engine::Texture* texture, const Rect& rect, bool rotated) {
    auto made = RefPtr<SpiralSprite>::adopt(new SpiralSprite);
    return finish(made, made->initWithTexture(texture, rect, rotated));
}

void SpiralSprite::setTwist(float value) {
    setUniform("f_Radius", twistRange);
    setUniform("f_SpiralStrength", value);
    setUniform("v_Center", centerRate);
}

#pragma once

#include "platform/engine/drawing/Sprite.h"

// A picture that can be twisted around a point of it. Nothing shows one yet.
class SpiralSprite : public engine::Sprite {
public:
    static SpiralSprite* create(const std::string& file);  // null without the picture
    static SpiralSprite* createWithTexture(engine::Texture* texture);
    static SpiralSprite* createWithTexture(engine::Texture* texture, const Rect& rect, bool rotated = false);

    // Both show with the next twist. The centre and the reach count in the picture's size, from its upper
    // left corner.
    virtual void setCenterRate(Vec2 value) { centerRate = value; }
    virtual Vec2 getCenterRate() const { return centerRate; }
    virtual void setTwistRange(float value) { twistRange = value; }
    virtual float getTwistRange() const { return twistRange; }
    // In radians, at the centre.
    virtual void setTwist(float value);

private:
    static SpiralSprite* finish(const RefPtr<SpiralSprite>& made, bool isReady);

    Vec2 centerRate;
    float twistRange = 0;
};

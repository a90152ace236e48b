#pragma once

#include "platform/engine/node/Node.h"

namespace engine {

class Sprite;

// Shows a share of a sprite: a bar from a midpoint, or a clockwise pie from the top.
class ProgressTimer : public Node {
public:
    enum class Type { radial, bar };

    static ProgressTimer* create(Sprite* sprite);
    virtual bool initWithSprite(Sprite* sprite);

    void setType(Type value) { type = value; }
    Type getType() const { return type; }
    void setPercentage(float value);  // kept within 0 to 100
    float getPercentage() const { return percentage; }
    void setMidpoint(Vec2 value) { midpoint = value; }
    void setBarChangeRate(Vec2 value) { barChangeRate = value; }
    void setSprite(Sprite* value);
    Sprite* getSprite() const { return sprite; }
    void setColor(const Color3B& value) override;
    void setOpacity(std::uint8_t value) override;
    void draw() override;

private:
    void takeLook();  // callers also colour and fade the sprite itself

    RefPtr<Sprite> sprite;
    Type type = Type::radial;
    float percentage = 0;
    Vec2 midpoint{0.5f, 0.5f}, barChangeRate{1, 1};
};

}  // namespace engine

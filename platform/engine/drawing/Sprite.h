#pragma once

#include "platform/engine/drawing/SpriteFrame.h"
#include "platform/engine/node/Node.h"

namespace engine {

// A picture or a part of one. For a missing picture the creators log its name and return an empty sprite;
// only the `init…` operations answer false. Without a texture but with a rectangle it is a solid one in its
// colour.
class Sprite : public Node {
public:
    static Sprite* create();
    static Sprite* create(const std::string& file);
    static Sprite* create(const std::string& file, const Rect& rect);
    static Sprite* createWithSpriteFrame(SpriteFrame* frame);
    static Sprite* createWithSpriteFrameName(const std::string& name);
    static Sprite* createWithTexture(Texture* texture);
    static Sprite* createWithTexture(Texture* texture, const Rect& rect, bool rotated = false);

    Sprite();
    bool init() override;
    virtual bool initWithFile(const std::string& file);
    virtual bool initWithFile(const std::string& file, const Rect& rect);
    virtual bool initWithTexture(Texture* texture);
    virtual bool initWithTexture(Texture* texture, const Rect& rect, bool rotated = false);
    virtual bool initWithSpriteFrame(SpriteFrame* frame);
    virtual bool initWithSpriteFrameName(const std::string& name);

    virtual void setTexture(const std::string& path);  // shows the whole picture and takes its size
    virtual void setTexture(Texture* texture);         // keeps rectangle and size
    Texture* getTexture() const { return texture; }
    virtual void setTextureRect(const Rect& rect) { setTextureRect(rect, false, rect.size); }
    // Also sets the content size. For a part stored turned, the rectangle's size is the one shown.
    virtual void setTextureRect(const Rect& rect, bool rotated, const Size& untrimmedSize);
    const Rect& getTextureRect() const { return rect; }
    bool isTextureRectRotated() const { return rotated; }
    // Null or unknown leaves the sprite as it was.
    virtual void setSpriteFrame(SpriteFrame* frame);
    virtual void setSpriteFrame(const std::string& name);
    SpriteFrame* getSpriteFrame() const;  // an equal one

    void setFlippedX(bool on) { flippedX = on; }
    void setFlippedY(bool on) { flippedY = on; }
    bool isFlippedX() const { return flippedX; }
    bool isFlippedY() const { return flippedY; }
    void setBlendFunc(const BlendFunc& func) { blend = func; }
    BlendFunc getBlendFunc() const { return blend; }

    void draw() override;

private:
    RefPtr<Texture> texture;
    Rect rect;
    Size untrimmedSize;
    Vec2 offset;
    bool rotated = false, flippedX = false, flippedY = false;
    BlendFunc blend;
};

}  // namespace engine

#pragma once

#include "platform/engine/drawing/SpriteFrame.h"
#include "platform/engine/node/Node.h"

namespace engine {

// A picture whose corners keep their size while the middle stretches. Insets are distances from the picture's
// edges, a third each by default; the centre rectangle has its origin at the top left.
class NineSlice : public Node {
public:
    static NineSlice* create();
    static NineSlice* create(const std::string& file, const Rect& rect = {}, const Rect& capInsets = {});
    static NineSlice* createWithSpriteFrame(SpriteFrame* frame, const Rect& capInsets = {});
    static NineSlice* createWithSpriteFrameName(const std::string& name, const Rect& capInsets = {});

    NineSlice();
    virtual bool initWithFile(const std::string& file, const Rect& rect = {}, const Rect& capInsets = {});
    virtual bool initWithSpriteFrame(SpriteFrame* frame, const Rect& capInsets = {});

    // Resets size and insets to the frame's own.
    virtual void setSpriteFrame(SpriteFrame* frame);
    SpriteFrame* getSpriteFrame() const { return frame; }
    void setPreferredSize(const Size& size) { setContentSize(size); }
    Size getPreferredSize() const { return getContentSize(); }
    Size getOriginalSize() const;
    void setCapInsets(const Rect& centre);
    Rect getCapInsets() const;
    void setInsetLeft(float value) { left = value; }
    void setInsetTop(float value) { top = value; }
    void setInsetRight(float value) { right = value; }
    void setInsetBottom(float value) { bottom = value; }
    float getInsetLeft() const { return left; }
    float getInsetTop() const { return top; }
    float getInsetRight() const { return right; }
    float getInsetBottom() const { return bottom; }
    void setBlendFunc(const BlendFunc& func) { blend = func; }
    BlendFunc getBlendFunc() const { return blend; }

    void draw() override;

private:
    RefPtr<SpriteFrame> frame;
    float left = 0, top = 0, right = 0, bottom = 0;
    BlendFunc blend;
};

}  // namespace engine

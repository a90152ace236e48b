#pragma once

#include "platform/engine/event/Listener.h"
#include "platform/engine/node/Node.h"

namespace engine {

enum class TouchMode { allAtOnce, oneByOne };

// As large as the window, its anchor ignored for the position. It takes touches itself only in the mode
// `oneByOne`; in the default mode the switch is nothing but readable state.
class Layer : public Node {
public:
    static Layer* create();
    Layer();
    ~Layer() override;
    bool init() override;

    virtual void setTouchEnabled(bool on);
    virtual bool isTouchEnabled() const { return touchEnabled; }
    virtual void setTouchMode(TouchMode mode);
    virtual TouchMode getTouchMode() const { return touchMode; }
    virtual void setSwallowsTouches(bool on);
    virtual bool isSwallowsTouches() const { return swallowsTouches; }

    virtual bool onTouchBegan(Touch* touch, Event* event) { return true; }
    virtual void onTouchMoved(Touch* touch, Event* event) {}
    virtual void onTouchEnded(Touch* touch, Event* event) {}
    virtual void onTouchCancelled(Touch* touch, Event* event) {}
    // The scenes call these on their topmost dialog.
    virtual void onKeyPressed(KeyCode code, Event* event) {}
    virtual void onKeyReleased(KeyCode code, Event* event) {}

protected:
    virtual void registerTouchListener();

    RefPtr<TouchListener> touchListener;

private:
    bool touchEnabled = false, swallowsTouches = true;
    TouchMode touchMode = TouchMode::allAtOnce;
};

// A filled rectangle; the colour's alpha is the opacity.
class ColorLayer : public Layer {
public:
    static ColorLayer* create(const Color4B& color);
    static ColorLayer* create(const Color4B& color, float width, float height);
    virtual bool initWithColor(const Color4B& color);
    virtual bool initWithColor(const Color4B& color, float width, float height);
    void setBlendFunc(const BlendFunc& func) { blend = func; }
    BlendFunc getBlendFunc() const { return blend; }
    void draw() override;

private:
    BlendFunc blend;
};

}  // namespace engine

#pragma once

#include "platform/engine/Names.h"
#include "platform/engine/node/Layer.h"

#include <functional>
#include <string>

namespace engine {
class Label;
class Sprite;
class Texture;
}  // namespace engine

namespace Quorvane {

// A button made in code: a picture, a text or both. It calls back when a touch that began on it is let go on
// it, and lets touches pass while there is nobody to call.
class Button : public engine::Layer {
public:
    using Handler = void (Ref::*)(Ref* sender);

    static Button* create();
    Button();
    ~Button() override;
    bool init() override;

    // Both are called when both are set. The target isn't held.
    void setTarget(Ref* target, Handler handler);
    void setTarget(std::function<void()> callback);
    void setEnable(bool on) { enabled = on; }

    // The button takes the size of what is set last.
    void setText(const std::string& text, float size);
    void setText(const std::string& text);
    std::string getText() const;
    void setTextColor(const engine::Color3B& color);
    void setImageFile(const std::string& file);
    void setImageTexture(engine::Texture* texture);  // null changes nothing
    void resetTextureSize();                         // the whole picture, as large as fits
    void createLabel();
    void createImage();

    void setContentSize(const Size& size) override;
    void setSwallowsTouches(bool on) override;
    bool isSwallowsTouches() const override { return swallows; }
    // In place of the scene graph's order; 0: no touches any more.
    void setFixedPriority(int priority);

    bool onTouchBegan(Touch* touch, Event* event) override;
    void onTouchEnded(Touch* touch, Event* event) override;

protected:
    engine::Label* label = nullptr;
    engine::Sprite* image = nullptr;

private:
    RefPtr<engine::TouchListener> makeListener();
    bool isHit(Touch* touch) const;

    Ref* target = nullptr;
    Handler handler = nullptr;
    std::function<void()> callback;
    RefPtr<engine::TouchListener> listener;
    bool enabled = true, swallows = true;
};

}  // namespace Quorvane

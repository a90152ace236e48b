#pragma once

#include "platform/engine/Names.h"
#include "platform/engine/base/WeakPtr.h"
#include "platform/engine/node/Layer.h"

#include <string>

namespace engine {
class ClippingNode;
}

namespace Quorvane {

enum class MarqueeMode : int {
    Always,           // scrolls whatever the content's width
    Never,            // slides in once and stays
    WhenOverflowing,  // scrolls what is wider than the window
};

// One line in a window, which scrolls through it when it is too long. The position is the window's middle,
// also for the children.
class MarqueeLabel : public engine::Layer {
public:
    using Handler = void (Ref::*)(Ref* sender);

    static MarqueeLabel* create();
    static MarqueeLabel* create(const std::string& text, float size);
    static MarqueeLabel* createWithColor(const std::string& text, float size);  // with markup
    static MarqueeLabel* create(Node* content);
    MarqueeLabel();
    ~MarqueeLabel() override;
    // The window is as large as the content.
    virtual bool init(Node* content);

    // The window stays as it is.
    void setString(Node* content);
    void setString(const std::string& text, float size);
    void setStringWithColor(const std::string& text, float size);
    void setStringWithColor(const std::string& text, float size, const engine::Color3B& color);

    void setContentSize(const Size& size) override;  // the window's
    Size getContentSize() const override;
    // How long the content takes for a window's width.
    void setSpeed(float seconds);
    float getSpeed() const { return speed; }
    void setMarqueeMode(MarqueeMode mode);
    MarqueeMode getMarqueeMode() const { return mode; }
    // Behind the window, where the caller has placed it.
    void setBackground(Node* node);
    Node* getBackground() const { return background; }

    // Hears of taps. It isn't held. Without one, touches go to what lies below.
    void setTarget(Ref* target, Handler handler);
    bool onTouchBegan(Touch* touch, Event* event) override;
    void onTouchEnded(Touch* touch, Event* event) override;

private:
    bool init() override;  // ends the program: a marquee is made around something
    void resetAction();

    Node* background = nullptr;
    engine::ClippingNode* clipping = nullptr;
    RefPtr<engine::ColorLayer> window;  // the stencil
    Node* content = nullptr;
    float speed = 10;
    MarqueeMode mode = MarqueeMode::WhenOverflowing;
    engine::WeakPtr<Ref> target;
    Handler handler = nullptr;
};

}  // namespace Quorvane

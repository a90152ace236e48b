#pragma once

#include "libs/framework/UI/IUIInputDelegate.h"
#include "platform/engine/node/Node.h"

#include <functional>
#include <string>

namespace engine {
class Label;
class NineSlice;
class Sprite;
}  // namespace engine
class ResponsiveUINodeButton;

// A chip that is on or off: a text, a picture, or a text with an icon at its left. Only the player's taps
// call back, after the change.
class ToggleLabelButton : public Node, public Drelm::Framework::UI::IUIInputDelegate {
public:
    using Callback = std::function<void(ToggleLabelButton*)>;

    static ToggleLabelButton* create();
    static ToggleLabelButton* create(const std::string& text, const Size& size);
    static ToggleLabelButton* create(engine::Sprite* picture, const Size& size);
    static ToggleLabelButton* create(engine::Sprite* icon, const std::string& text, const Size& size);
    bool init() override;

    void setOn(bool on);
    bool isOn() const { return on; }
    void setEnabled(bool enabled);
    bool isEnabled() const;
    void setCallback(Callback function) { callback = std::move(function); }
    void setContentSize(const Size& size) override;
    void OnTouchEnded(Touch* touch, Node* node) override;
    Node* getButton() const;  // what a finger taps; for tutorials

protected:
    void setText(const std::string& text, float fontSize = 21);

private:
    void colorText();

    bool on = false;
    Callback callback;
    ResponsiveUINodeButton* button = nullptr;
    engine::NineSlice *offBoard = nullptr, *onBoard = nullptr, *veil = nullptr;
    engine::Sprite *icon = nullptr, *picture = nullptr;
    engine::Label* label = nullptr;
};

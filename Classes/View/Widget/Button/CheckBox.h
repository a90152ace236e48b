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

// A box to tick at the right of a plate with a text or a picture; without the plate it stands before its
// text. Only the player's taps call back, after the change.
class CheckBox : public Node, public Drelm::Framework::UI::IUIInputDelegate {
public:
    using Callback = std::function<void(CheckBox*)>;

    static CheckBox* create();
    static CheckBox* create(const std::string& text, const Size& size, float fontSize);
    static CheckBox* create(engine::Sprite* picture, const Size& size);
    bool init() override;

    void setOn(bool on);
    bool isOn() const { return on; }
    void setEnabled(bool enabled);
    void setBackground(bool hasPlate);
    void setSwallowsTouches(bool on);
    void setCallback(Callback function) { callback = std::move(function); }
    void setContentSize(const Size& size) override;
    void OnTouchEnded(Touch* touch, Node* node) override;

private:
    bool on = false, enabled = true;
    Callback callback;
    ResponsiveUINodeButton* button = nullptr;
    engine::NineSlice *plate = nullptr, *plateVeil = nullptr;
    engine::Sprite *box = nullptr, *boxVeil = nullptr, *mark = nullptr, *picture = nullptr;
    engine::Label* label = nullptr;
};

#pragma once

#include "Classes/View/Widget/Button/PressFeedback.h"
#include "libs/framework/UI/UINodeButton.h"
#include "libs/framework/UI/UISpriteButton.h"

// A button of a layout that glows and sounds by itself. Its handler hears of the tap before the sound, and
// may reload the list, remove the button or leave the screen.
template <class Base>
class ResponsiveTouchButton : public Base, public PressFeedback {
public:
    ResponsiveTouchButton() : PressFeedback(this) {}

    bool onTouchBegan(engine::Touch* touch, engine::Event* event) override;
    void onTouchEnded(engine::Touch* touch, engine::Event* event) override;
    void onTouchCancelled(engine::Touch* touch, engine::Event* event) override;
    void onEnter() override;
    void onExit() override;
    void setTouchEnabled(bool on) override;

private:
    bool pressed = false;  // while enabled, and not given up since
};

extern template class ResponsiveTouchButton<Drelm::Framework::UI::Component::UINodeButton>;
extern template class ResponsiveTouchButton<Drelm::Framework::UI::Component::UISpriteButton>;

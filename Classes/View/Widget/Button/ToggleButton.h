#pragma once

#include "platform/engine/widget/Control.h"

namespace engine {
class Sprite;
}

// A switch: a thumb that slides over a green and a grey track. A tap turns it over, the finger may drag the
// thumb. Every `setOn` sends value-changed, also when nothing changed.
class ToggleButton : public engine::Control {
public:
    static ToggleButton* create();  // on; null without its pictures
    bool init() override;

    void setOn(bool on, bool animated = false);
    bool isOn() const { return on; }
    void setEnabled(bool enabled) override;

    bool onTouchBegan(Touch* touch, Event* event) override;
    void onTouchMoved(Touch* touch, Event* event) override;
    void onTouchEnded(Touch* touch, Event* event) override;
    void onTouchCancelled(Touch* touch, Event* event) override { onTouchEnded(touch, event); }
    void updateTweenAction(float value, const std::string& key) override { slideTo(value); }

private:
    void slideTo(float place);
    void showPictures(bool held);

    engine::Sprite *onTrack = nullptr, *offTrack = nullptr, *thumb = nullptr;
    float slider = 0, offPlace = 0;  // 0: on
    float grip = 0;                  // from the thumb's place to the finger
    bool on = true, moved = false;
};

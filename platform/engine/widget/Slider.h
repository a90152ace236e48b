#pragma once

#include "platform/engine/widget/Control.h"

namespace engine {

class Sprite;

// A thumb on a track, for a value between two bounds. Every setter sends value-changed, also when nothing
// changed: labels beside the slider are refreshed through it.
class Slider : public Control {
public:
    // Picture files.
    static Slider* create(const std::string& track, const std::string& progress, const std::string& thumb);
    Slider();
    virtual bool initWithSprites(Sprite* track, Sprite* progress, Sprite* thumb);

    // Equal bounds are legal; a maximum below the minimum gives the minimum.
    void setMinimumValue(float value);
    void setMaximumValue(float value);
    void setValue(float newValue);
    float getValue() const { return value; }

    void setEnabled(bool on) override;
    bool isTouchInside(Touch* touch) const override;
    bool onTouchBegan(Touch* touch, Event* event) override;
    void onTouchMoved(Touch* touch, Event* event) override;
    void onTouchEnded(Touch* touch, Event* event) override;
    void onTouchCancelled(Touch* touch, Event* event) override;

private:
    void apply(float newValue);
    void layOut();
    float valueAt(Touch* touch) const;

    Sprite *track = nullptr, *progress = nullptr, *thumb = nullptr;
    Rect progressRect;
    float minimum = 0, maximum = 1, value = 0;
    bool sending = false;
};

}  // namespace engine

#pragma once

#include "platform/engine/widget/Control.h"

namespace engine {
class Sprite;
class Texture;
}  // namespace engine

// A switch: a thumb that slides over a green and a grey track. A tap turns it over, the finger may drag the
// thumb. Every `setOn` sends value-changed, also when nothing changed.
class ToggleButton : public engine::Control {
public:
    static ToggleButton* create();  // on; null without its pictures
    // With pictures of the caller's. The tracks are as wide as the mask, which gives the switch its size.
    static ToggleButton* create(engine::Sprite* mask, engine::Sprite* on, engine::Sprite* onDisabled,
                                engine::Sprite* off, engine::Sprite* offDisabled, engine::Sprite* thumb,
                                engine::Sprite* thumbDisabled, engine::Sprite* thumbActive);
    bool initWithMaskSprite(engine::Sprite* mask, engine::Sprite* on, engine::Sprite* onDisabled,
                            engine::Sprite* off, engine::Sprite* offDisabled, engine::Sprite* thumb,
                            engine::Sprite* thumbDisabled, engine::Sprite* thumbActive);

    void setOn(bool on, bool animated = false);
    bool isOn() const { return on; }
    void setEnabled(bool enabled) override;

    bool onTouchBegan(Touch* touch, Event* event) override;
    void onTouchMoved(Touch* touch, Event* event) override;
    void onTouchEnded(Touch* touch, Event* event) override;
    void onTouchCancelled(Touch* touch, Event* event) override { onTouchEnded(touch, event); }
    void updateTweenAction(float value, const std::string& key) override { slideTo(value); }

private:
    struct Look {
        RefPtr<engine::Texture> onTrack, offTrack, thumb;
    };

    void slideTo(float place);
    void show(const Look& look);

    engine::Sprite *onTrack = nullptr, *offTrack = nullptr, *thumb = nullptr;
    Look enabledLook, disabledLook, heldLook;
    float slider = 0, offPlace = 0;  // 0: on
    float grip = 0;                  // from the thumb's place to the finger
    bool on = true, moved = false;
};

/*
 * Joins a button and the press feedback in one object, which is both the control that is touched
 * and the node that glows.
 */
#pragma once

#include "Classes/View/Widget/Button/PressFeedback.h"
#include "libs/Quorvane/View/Button.h"

// A button made in code that glows and sounds by itself.
class ResponsiveButton : public Quorvane::Button, public PressFeedback {
public:
    static ResponsiveButton* create();
    // The Button base is constructed first, so `this` is already usable as a node; PressFeedback
    // just stores the pointer.
    ResponsiveButton() : PressFeedback(this) {}

    bool onTouchBegan(engine::Touch* touch, engine::Event* event) override;
    void onTouchEnded(engine::Touch* touch, engine::Event* event) override;
    void onTouchCancelled(engine::Touch* touch, engine::Event* event) override;
    void onEnter() override;
    void onExit() override;
};

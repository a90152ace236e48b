/*
 * Ties the touch and stage events of a Button to PressFeedback. An accepted touch starts the glow,
 * its end fades the glow and sounds, and a cancelled touch only fades it.
 */
#include "Classes/View/Widget/Button/ResponsiveButton.h"

#include "platform/engine/base/Make.h"

ResponsiveButton* ResponsiveButton::create() {
    return engine::make<ResponsiveButton>();
}

bool ResponsiveButton::onTouchBegan(Touch* touch, Event* event) {
    if (!Button::onTouchBegan(touch, event)) return false;
    beginPress();
    return true;
}

// It sounds wherever the finger lifts, as pages' selectors are used to.
void ResponsiveButton::onTouchEnded(Touch* touch, Event* event) {
    // The handler run by the base may remove this button; the reference keeps it alive for the two
    // calls after it.
    RefPtr<ResponsiveButton> kept = this;
    Button::onTouchEnded(touch, event);
    fadeHighlight();
    playTapSound();
}

void ResponsiveButton::onTouchCancelled(Touch* touch, Event* event) {
    Button::onTouchCancelled(touch, event);
    fadeHighlight();
}

void ResponsiveButton::onEnter() {
    Button::onEnter();
    enterStage();
}

void ResponsiveButton::onExit() {
    // The glow and its updates end while the button is still on the stage.
    leaveStage();
    Button::onExit();
}

/*
 * Adds glow and tap sound to the layout buttons given as `Base`. A touch that begins while the
 * button is enabled sets `pressed`; at its end the sound depends on that flag, on how far the
 * finger moved and on where it lifted. This is decided before the base handles the end, and the
 * sound is played after it.
 */
#include "Classes/View/Widget/Button/ResponsiveTouchButton.h"

#include "platform/engine/event/Touch.h"
#include "platform/engine/widget/Sight.h"

#include <cmath>
#include <utility>

namespace {

// Further away the finger has swiped.
constexpr float kTapDistance = 50;

bool isTap(const Touch* touch) {
    // Each axis is measured by itself: a move of (50, 50) is still a tap, one of (51, 0) is not.
    const Vec2 way = touch->getLocation() - touch->getStartLocation();
    return std::abs(way.x) <= kTapDistance && std::abs(way.y) <= kTapDistance;
}

}  // namespace

template <class Base>
bool ResponsiveTouchButton<Base>::onTouchBegan(Touch* touch, Event* event) {
    if (!Base::onTouchBegan(touch, event)) return false;
    pressed = this->GetEnabled();
    // The base may accept a touch on a disabled button, too; that one neither glows nor sounds.
    if (pressed && this->isRunning()) beginPress();
    return true;
}

template <class Base>
void ResponsiveTouchButton<Base>::onTouchEnded(Touch* touch, Event* event) {
    RefPtr<Node> kept = this;
    fadeHighlight();
    // All this is read before the handler runs, because the handler may move or remove the button.
    // The exchange stands first so that `pressed` is reset whatever the other checks say.
    const bool sounds = std::exchange(pressed, false) && isTap(touch) &&
                        this->IsHitUIComponent(touch->getLocation()) && !engine::isBeingScrolled(this);
    Base::onTouchEnded(touch, event);
    // Coming after the handler, the sound can still be silenced by its call to cancelAction().
    if (sounds) playTapSound();
}

template <class Base>
void ResponsiveTouchButton<Base>::onTouchCancelled(Touch* touch, Event* event) {
    pressed = false;
    fadeHighlight();
    Base::onTouchCancelled(touch, event);
}

template <class Base>
void ResponsiveTouchButton<Base>::onEnter() {
    Base::onEnter();
    enterStage();
}

template <class Base>
void ResponsiveTouchButton<Base>::onExit() {
    leaveStage();
    Base::onExit();
}

// The end of a touch that it holds never comes then.
template <class Base>
void ResponsiveTouchButton<Base>::setTouchEnabled(bool on) {
    Base::setTouchEnabled(on);
    if (!on) fadeHighlight();
}

// The method bodies are only in this file, so another base needs its line here and an extern one
// in the header.
template class ResponsiveTouchButton<Drelm::Framework::UI::Component::UINodeButton>;
template class ResponsiveTouchButton<Drelm::Framework::UI::Component::UISpriteButton>;

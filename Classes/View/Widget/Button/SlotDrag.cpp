/*
 * Turns a held touch on one of a page's slots into a drag that can end in a swap. A touch that
 * begins on a slot sets source and starts a timer; when that fires, lift puts a picture of the
 * button under the finger, moves then go to drag, and the release asks the page to swap. The field
 * image tells the phases apart: null while waiting, set once lifted. Release, cancel and leaving
 * the stage all go through end, which brings both fields back to rest.
 */
#include "Classes/View/Widget/Button/SlotDrag.h"

#include "Classes/View/Widget/Button/ResponsiveUINodeButton.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/Quorvane/View/GestureCancel.h"
#include "libs/Quorvane/View/TextureUtil.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Listener.h"
#include "platform/engine/event/Touch.h"

#include <cmath>
#include <utility>

namespace {

constexpr const char* kHold = "SlotDrag::hold";

}  // namespace

bool SlotDrag::isOn(const Node* node, const Vec2& point) {
    // The bounding box is in the parent's coordinates, so the point is brought there first; the
    // node must have a parent.
    return node->getBoundingBox().containsPoint(node->getParent()->convertToNodeSpace(point));
}

int SlotDrag::slotAt(const Vec2& point, bool isDrop) const {
    // The lowest index wins where the page accepts a point for several slots.
    for (int slot = 0; slot < static_cast<int>(buttons.size()); ++slot) {
        if (page->isAt(slot, point, isDrop)) return slot;
    }
    return -1;
}

bool SlotDrag::init(Page* owner, const std::vector<ResponsiveUINodeButton*>& slots) {
    constexpr float kHoldSeconds = 0.25f, kStray = 50;
    if (!Node::init()) return false;
    page = owner;
    buttons = slots;
    auto* touches = engine::TouchListener::create();
    touches->onTouchBegan = [this](Touch* touch, Event*) {
        if (source >= 0) return false;  // another finger
        const Vec2 point = touch->getLocation();
        source = slotAt(point, false);
        if (source < 0) return false;
        scheduleOnce([this, point](float) { lift(point); }, kHoldSeconds, kHold);
        return true;
    };
    touches->onTouchMoved = [this](Touch* touch, Event*) {
        // Before the lift, straying more than 50 along either axis gives up the hold; a way of
        // (50, 50) still keeps it. source stays set until the touch ends, so a second finger is
        // still refused.
        const Vec2 way = touch->getLocation() - touch->getStartLocation();
        if (image)
            drag(touch->getLocation());
        else if (std::abs(way.x) > kStray || std::abs(way.y) > kStray)
            unschedule(kHold);
    };
    touches->onTouchEnded = [this](Touch* touch, Event*) {
        // Both are read before end() clears source and image. Without a lifted picture the target
        // is -1, so a short tap swaps nothing.
        const int from = source, to = image ? slotAt(touch->getLocation(), true) : -1;
        end();
        if (to < 0 || to == from) return;
        Quorvane::AudioManager::getInstance()->playEffect("sse_036");
        page->swap(from, to);
    };
    touches->onTouchCancelled = [this](Touch*, Event*) { end(); };
    getEventDispatcher()->addListener(touches, this);
    return true;
}

void SlotDrag::lift(const Vec2& point) {
    constexpr int kAbove = 100;
    ResponsiveUINodeButton* button = buttons[static_cast<std::size_t>(source)];
    // From now on this is no tap, nor a swipe.
    if (page->ownsTouch()) Quorvane::GestureCancel::send();
    button->clear();
    engine::Texture* picture = Quorvane::TextureUtil::toOwnTexture(button);
    auto* sprite = picture ? engine::Sprite::createWithTexture(picture) : engine::Sprite::create();
    sprite->setFlippedY(true);
    sprite->setPosition(getParent()->convertToNodeSpace(point));
    getParent()->addChild(sprite, kAbove);
    image = sprite;
    Quorvane::AudioManager::getInstance()->playEffect("sse_035");
    page->slotLifted();
}

void SlotDrag::drag(const Vec2& point) {
    image->setPosition(getParent()->convertToNodeSpace(point));
    // Off all slots this is -1, which matches no button, so every highlight goes out.
    const int under = slotAt(point, true);
    for (int slot = 0; slot < static_cast<int>(buttons.size()); ++slot)
        buttons[static_cast<std::size_t>(slot)]->setHighlight(slot == under);
}

void SlotDrag::end() {
    unschedule(kHold);
    source = -1;
    // The field is emptied first while the local reference keeps the picture alive through its
    // removal; a second end() finds nothing left to remove.
    const RefPtr<Node> dropped = std::exchange(image, nullptr);
    if (!dropped) return;
    dropped->removeFromParent();
    for (ResponsiveUINodeButton* button : buttons) button->setHighlight(false);
}

void SlotDrag::onExit() {
    end();
    Node::onExit();
}

// How a member is dragged to another place of the team: held for a moment, its picture follows the finger.
#include "Classes/View/Team/Formation/TeamView.h"
#include "Classes/View/Team/Formation/UnitPanel.h"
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

// Names the pending hold, so that a stray move or the end of the touch can cancel it before it
// fires.
constexpr const char* kHold = "TeamView::reserveBeginSwap";

}  // namespace

// Gives the first place under the point, or -1. An empty place has no panel, so its button's box
// decides; that box lies in the parent's space, hence the conversion. With a panel, isDrop picks
// between its two tests.
int TeamFormationView::TeamView::slotAt(const Vec2& point, bool isDrop) const {
    for (int slot = 0; slot < static_cast<int>(slotButtons.size()); ++slot) {
        Node* button = slotButtons[static_cast<std::size_t>(slot)];
        const UnitPanel* panel = getUnitPanel(slot);
        const bool isHit =
            !panel   ? button->getBoundingBox().containsPoint(button->getParent()->convertToNodeSpace(point))
            : isDrop ? panel->isUnder(point)
                     : panel->contains(point);
        if (isHit) return slot;
    }
    return -1;
}

// A touch passes through two states: waiting, with dragSource set and no dragImage, then dragging,
// once the hold has made the image. Both are cleared by endDrag.
void TeamFormationView::TeamView::enableSwap() {
    constexpr float kHoldSeconds = 0.25f, kStray = 50;
    auto* touches = engine::TouchListener::create();
    touches->onTouchBegan = [this](Touch* touch, Event*) {
        if (dragSource >= 0) return false;  // another finger
        const Vec2 point = touch->getLocation();
        dragSource = slotAt(point, false);
        if (dragSource < 0) return false;
        scheduleOnce([this, point](float) { beginDrag(point); }, kHoldSeconds, kHold);
        return true;
    };
    touches->onTouchMoved = [this](Touch* touch, Event*) {
        // Before the image exists, more than 50 along either axis calls off the hold: (30, 40)
        // still waits, (51, 0) doesn't. dragSource stays set, so other fingers are refused until
        // this one is lifted.
        const Vec2 way = touch->getLocation() - touch->getStartLocation();
        if (dragImage)
            drag(touch->getLocation());
        else if (std::abs(way.x) > kStray || std::abs(way.y) > kStray)
            unschedule(kHold);
    };
    touches->onTouchEnded = [this](Touch* touch, Event*) {
        // Both are read before endDrag, which resets them. Without an image there was no drag, and
        // -1 ends it here.
        const int from = dragSource, to = dragImage ? slotAt(touch->getLocation(), true) : -1;
        endDrag();
        if (to < 0) return;
        if (to == from) return putBack(from);
        Quorvane::AudioManager::getInstance()->playEffect("sse_036");
        swap(from, to);
    };
    touches->onTouchCancelled = [this](Touch*, Event*) { endDrag(); };
    getEventDispatcher()->addListener(touches, this);
}

void TeamFormationView::TeamView::beginDrag(const Vec2& point) {
    constexpr int kAbove = 100;
    ResponsiveUINodeButton* button = slotButtons[static_cast<std::size_t>(dragSource)];
    // From now on this is no tap, nor a swipe.
    Quorvane::GestureCancel::send();
    button->clear();
    engine::Texture* picture = Quorvane::TextureUtil::toOwnTexture(button);
    // Without a texture an empty sprite stands in, because a set dragImage is what marks the drag
    // as running.
    auto* image = picture ? engine::Sprite::createWithTexture(picture) : engine::Sprite::create();
    image->setFlippedY(true);
    image->setPosition(convertToNodeSpace(point));
    addChild(image, kAbove);
    dragImage = image;
    Quorvane::AudioManager::getInstance()->playEffect("sse_035");
    owner->restPages();
}

void TeamFormationView::TeamView::drag(const Vec2& point) {
    dragImage->setPosition(convertToNodeSpace(point));
    // Off the places this is -1, which equals no slot, so every highlight goes out.
    const int under = slotAt(point, true);
    for (int slot = 0; slot < static_cast<int>(slotButtons.size()); ++slot)
        slotButtons[static_cast<std::size_t>(slot)]->setHighlight(slot == under);
}

// Fits either state and may run twice: without an image there are no drag highlights to undo.
void TeamFormationView::TeamView::endDrag() {
    unschedule(kHold);
    dragSource = -1;
    const RefPtr<Node> image = std::exchange(dragImage, nullptr);
    if (!image) return;
    image->removeFromParent();
    for (ResponsiveUINodeButton* button : slotButtons) button->setHighlight(false);
}

// A page can leave the stage in the middle of a touch; the pending hold and the image must not
// outlast that.
void TeamFormationView::TeamView::onExit() {
    endDrag();
    Layer::onExit();
}

// The host holds a place for a moment, and it follows his finger to where its unit shall fight.
#include "Classes/Keeper/Coop/CoopRoomKeeperHost.h"
#include "Classes/View/Coop/RoomSlots.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Listener.h"
#include "platform/engine/event/Touch.h"

#include <cmath>

using Quorvane::AudioManager;

namespace {

constexpr const char* kHold = "CoopRoomView::reserveBeginSwap";
constexpr int kInTheHand = 100;

}  // namespace

void RoomSlots::listenForDrags() {
    constexpr float kHoldSeconds = 0.25f, kTremble = 50;
    auto* listener = engine::TouchListener::create();
    listener->onTouchBegan = [this](Touch* touch, Event*) {
        const Vec2 point = touch->getLocation();
        dragged = placeUnder(point);
        if (!canSwap(dragged)) return false;
        scheduleOnce([this](float) { lift(); }, kHoldSeconds, kHold);
        return true;
    };
    listener->onTouchMoved = [this](Touch* touch, Event*) {
        const Vec2 way = touch->getLocation() - touch->getStartLocation();
        if (isLifted) {
            places[dragged]->setPosition(home + way);
            const int target = placeUnder(touch->getLocation());
            for (int i = 0; i < kPlaces; ++i) {  // where it would land swells
                if (i != dragged) places[i]->setScale(i == target && canSwap(i) ? 1.04f : 1);
            }
        } else if (std::abs(way.x) > kTremble || std::abs(way.y) > kTremble)
            unschedule(kHold);
    };
    listener->onTouchEnded = [this](Touch* touch, Event*) { drop(placeUnder(touch->getLocation())); };
    listener->onTouchCancelled = [this](Touch*, Event*) { drop(-1); };
    getEventDispatcher()->addListener(listener, this);
}

// Pictures of units have a touch of their own.
int RoomSlots::placeUnder(Vec2 point) const {
    for (int i = 0; i < kPlaces; ++i) {
        if (isLifted && i == dragged) continue;
        const Node* place = places[i];
        if (!place->getBoundingBox().containsPoint(place->getParent()->convertToNodeSpace(point))) continue;
        const Node* unit = slots[i]->GetUIComponent("thumb");
        const bool isOnUnit =
            unit->getBoundingBox().containsPoint(unit->getParent()->convertToNodeSpace(point));
        return isOnUnit && !isLifted ? -1 : i;
    }
    return -1;
}

bool RoomSlots::canSwap(int place) const {
    return place >= 0 && static_cast<std::size_t>(place) < room->getUnits().size() && room->isReadyToBattle();
}

void RoomSlots::lift() {
    isLifted = true;
    home = places[dragged]->getPosition();
    places[dragged]->setLocalZOrder(kInTheHand);
    places[dragged]->setScale(1.06f);
    AudioManager::getInstance()->playEffect("sse_035");
}

void RoomSlots::drop(int target) {
    unschedule(kHold);
    const int source = dragged;
    dragged = -1;
    if (!std::exchange(isLifted, false)) return;
    for (Node* place : places) place->setScale(1);
    places[source]->setPosition(home);
    places[source]->setLocalZOrder(0);
    if (target == source || !canSwap(target)) return;
    AudioManager::getInstance()->playEffect("sse_036");
    static_cast<CoopRoomKeeperHost*>(room)->swapIndex(source, target);
}

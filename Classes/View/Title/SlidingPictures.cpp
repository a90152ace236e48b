#include "Classes/View/Title/SlidingPictures.h"

#include "Classes/View/Widget/Button/ResponsiveUISpriteButton.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/action/Containers.h"
#include "platform/engine/action/Eases.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/event/Touch.h"

#include <cmath>
#include <utility>

using Drelm::Framework::UI::UILayer;
using Drelm::Framework::UI::Component::UIInputComponent;
using engine::EaseExponentialOut;
using engine::MoveTo;

namespace {

constexpr float kSeconds = 0.5f, kSwipeDistance = 50;
constexpr char kSwipeSound[] = "sse_037";

float wayOf(const Touch* touch) {
    return touch->getLocation().x - touch->getStartLocation().x;
}

}  // namespace

bool SlidingPictures::init(const std::string& file) {
    if (!Layer::init()) return false;
    layout = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(file);
    if (!layout) return false;
    addChild(layout);
    for (const char* arrow : {"btn_BannerLeft", "btn_BannerRight"}) layout->AddInputDelegate(arrow, this);
    const char* const names[kPlaces] = {"left", "center", "right"};
    for (int place = 0; place < kPlaces; ++place) {
        Frame& frame = frames[place];
        frame.node = layout->GetUIComponent(names[place]);
        frame.picture = layout->GetUIComponent<engine::Sprite>(std::string("tmp_Banner_") + names[place]);
        if (!frame.node || !frame.picture) return false;
        rest[place] = frame.node->getPosition();
        frame.node->setVisible(false);
    }
    setTouchMode(engine::TouchMode::oneByOne);
    setTouchEnabled(true);
    return true;
}

int SlidingPictures::wrapped(int index) const {
    const int count = countPictures();
    return (index % count + count) % count;
}

void SlidingPictures::showFromStart() {
    selectIndex = 0;
    const bool isOn = countPictures() > 0;
    for (int place = 0; place < kPlaces; ++place) {
        frames[place].node->setVisible(isOn);
        if (isOn) showPicture(frames[place].picture, wrapped(place - Center));
    }
    if (isOn) resetPositions();
}

void SlidingPictures::resetPositions() {
    for (int place = 0; place < kPlaces; ++place) {
        frames[place].node->setPosition(rest[place]);
        frames[place].node->setScale(scaleOf(wrapped(selectIndex + place - Center), place == Center));
        frames[place].node->setLocalZOrder(place == Center ? 1 : 0);
    }
}

void SlidingPictures::slide(bool toNext) {
    if (countPictures() == 0) return;
    const int previous = selectIndex, next = wrapped(previous + (toNext ? 1 : -1));
    selectionChanges(previous, next);
    for (const Frame& frame : frames) frame.node->stopAllActions();
    resetPositions();
    selectIndex = next;

    const Place out = toNext ? Left : Right, in = toNext ? Right : Left;
    auto move = [this](const Frame& frame, Place to, int index) {
        // Large pictures, which are shown smaller, come to their size sooner.
        auto* grow = engine::ScaleTo::create(kSeconds * scaleOf(index, true), scaleOf(index, to == Center));
        frame.node->runAction(
            EaseExponentialOut::create(engine::Spawn::create(MoveTo::create(kSeconds, rest[to]), grow)));
    };
    move(frames[Center], out, previous);
    move(frames[in], Center, next);

    // The one that leaves comes in again from the other side, with another picture.
    const Frame leaving = frames[out];
    const Vec2 away(leaving.node->getContentSize().width * (toNext ? -1.0f : 1.0f), 0);
    auto* comeBack = engine::CallFunc::create([this, leaving, in, away, toNext] {
        const int index = wrapped(selectIndex + (toNext ? 1 : -1));
        leaving.node->setPosition(rest[in] - away);
        leaving.node->setScale(scaleOf(index, false));
        showPicture(leaving.picture, index);
        pictureHasComeIn();
    });
    leaving.node->runAction(EaseExponentialOut::create(engine::Sequence::create(
        MoveTo::create(kSeconds / 2, rest[out] + away), comeBack, MoveTo::create(kSeconds / 2, rest[in]))));

    frames[out] = std::exchange(frames[Center], frames[in]);
    frames[in] = leaving;
    for (int place = 0; place < kPlaces; ++place) frames[place].node->setLocalZOrder(place == Center ? 1 : 0);
}

// ---- Touches ----

void SlidingPictures::onTouchMoved(Touch* touch, Event*) {
    for (int place = 0; place < kPlaces; ++place) {
        frames[place].node->setPositionX(rest[place].x + wayOf(touch) / 2);
    }
}

void SlidingPictures::onTouchEnded(Touch* touch, Event*) {
    const float way = wayOf(touch);
    if (std::abs(way) <= kSwipeDistance) return tapped();
    Quorvane::AudioManager::getInstance()->playEffect(kSwipeSound);
    slide(way < 0);
}

void SlidingPictures::OnTouchEnded(Touch*, Node* node) {
    const std::string name = UIInputComponent::nameOf(node);
    if (name == "btn_BannerLeft") slide(false);
    if (name == "btn_BannerRight") slide(true);
}

void SlidingPictures::OnSwiped(Touch* touch, Node* node) {
    const float way = wayOf(touch);
    if (std::abs(way) <= kSwipeDistance) return;
    if (auto* button = dynamic_cast<ResponsiveUISpriteButton*>(node)) button->cancelAction();
    slide(way < 0);
    Quorvane::AudioManager::getInstance()->playEffect(kSwipeSound);
}

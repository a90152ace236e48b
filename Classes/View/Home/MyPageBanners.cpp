#include "Classes/View/Home/MyPageBanners.h"

#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Widget/Button/ResponsiveUISpriteButton.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Resource/ImageStore.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/action/Eases.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/event/Touch.h"

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;
using Drelm::Framework::UI::Component::UIInputComponent;
using engine::MoveTo;
using engine::Sequence;
using engine::Spawn;

namespace {

constexpr float kSecondsPerBanner = 3, kSlideSeconds = 1;
constexpr float kSwipeDistance = 50;
constexpr float kSideScale = 0.8f;

void playSound(const char* name) {
    Quorvane::AudioManager::getInstance()->playEffect(name);
}

// A list that has become shorter still has the place.
std::size_t wrapped(int index, std::size_t count) {
    const int length = static_cast<int>(count);
    return static_cast<std::size_t>((index % length + length) % length);
}

float swipe(const Touch* touch) {
    return touch->getLocation().x - touch->getStartLocation().x;
}

}  // namespace

bool MyPageView::Banners::init() {
    if (!Layer::init()) return false;
    stageLayer = CCBManager::getInstance()->readFile<UILayer>("View/MyPage_BannerStage_home.ccbi");
    if (!stageLayer) return false;
    addChild(stageLayer);
    for (const char* arrow : {"btn_BannerLeft", "btn_BannerRight"}) stageLayer->AddInputDelegate(arrow, this);
    const char* const names[kPlaces] = {"left", "center", "right"};
    for (int place = 0; place < kPlaces; ++place) {
        Frame& frame = frames[place];
        frame.node = stageLayer->GetUIComponent(names[place]);
        frame.picture = stageLayer->GetUIComponent<engine::Sprite>(std::string("tmp_Banner_") + names[place]);
        rest[place] = frame.node->getPosition();
        frame.node->setVisible(false);
    }
    setTouchMode(engine::TouchMode::oneByOne);
    setTouchEnabled(true);
    return true;
}

void MyPageView::Banners::onEnter() {
    Layer::onEnter();
    schedule(&Banners::bannerSlideLeft, kSecondsPerBanner);
}

void MyPageView::Banners::onExit() {
    stopSliding();
    Layer::onExit();
}

void MyPageView::Banners::stopSliding() {
    unschedule(&Banners::bannerSlideLeft);
}

void MyPageView::Banners::show(engine::Sprite* picture, int banner) const {
    const auto& banners = MyPageKeeper::getBanners();
    if (!banners.empty())
        picture->setTexture(ImageStore::getImage(banners[wrapped(banner, banners.size())].url));
}

void MyPageView::Banners::updateImages() {
    const bool isOn = !MyPageKeeper::getBanners().empty() && My::player()->isTutorialCompleted();
    if (isOn) {
        bannerIndex = 0;
        for (int place = 0; place < kPlaces; ++place) show(frames[place].picture, place - Center);
    }
    for (const Frame& frame : frames) frame.node->setVisible(isOn);
    for (const char* arrow : {"btn_BannerLeft", "btn_BannerRight"}) stageLayer->setShown(arrow, isOn);
}

void MyPageView::Banners::resetBannerPosition() {
    for (int place = 0; place < kPlaces; ++place) {
        frames[place].node->setPosition(rest[place]);
        frames[place].node->setScale(place == Center ? 1 : kSideScale);
    }
}

void MyPageView::Banners::bannerSlideLeft(float) {
    slide(true);
}

void MyPageView::Banners::bannerSlideRight() {
    slide(false);
}

void MyPageView::Banners::slide(bool toLeft) {
    const std::size_t count = MyPageKeeper::getBanners().size();
    if (count == 0) return;
    bannerIndex = static_cast<int>(wrapped(bannerIndex + (toLeft ? 1 : -1), count));
    for (const Frame& frame : frames) frame.node->stopAllActions();
    resetBannerPosition();

    const Place out = toLeft ? Left : Right, in = toLeft ? Right : Left;
    auto move = [this](const Frame& frame, Place to) {
        auto* way = Spawn::create(MoveTo::create(kSlideSeconds, rest[to]),
                                  engine::ScaleTo::create(kSlideSeconds, to == Center ? 1 : kSideScale));
        frame.node->runAction(engine::EaseExponentialOut::create(way));
    };
    move(frames[Center], out);
    move(frames[in], Center);

    const Frame leaving = frames[out];
    const Vec2 away(leaving.node->getContentSize().width * (toLeft ? -1.0f : 1.0f), 0);
    auto* comeBack = engine::CallFunc::create([this, leaving, in, away, toLeft] {
        leaving.node->setPosition(rest[in] - away);
        show(leaving.picture, bannerIndex + (toLeft ? 1 : -1));
    });
    leaving.node->runAction(engine::EaseExponentialOut::create(
        Sequence::create(MoveTo::create(kSlideSeconds / 2, rest[out] + away), comeBack,
                         MoveTo::create(kSlideSeconds / 2, rest[in]))));

    frames[out] = frames[Center];
    frames[Center] = frames[in];
    frames[in] = leaving;
}

bool MyPageView::Banners::onTouchBegan(Touch* touch, Event*) {
    const Frame& middle = frames[Center];
    const Node* around = middle.picture->getParent();
    if (!middle.node->isVisible() || middle.node->getNumberOfRunningActions() > 0 ||
        !middle.picture->getBoundingBox().containsPoint(around->convertToNodeSpace(touch->getLocation()))) {
        return false;
    }
    stopSliding();
    return true;
}

void MyPageView::Banners::onTouchMoved(Touch* touch, Event*) {
    for (int place = 0; place < kPlaces; ++place) {
        frames[place].node->setPositionX(rest[place].x + swipe(touch) / 2);
    }
}

void MyPageView::Banners::onTouchEnded(Touch* touch, Event*) {
    const float way = swipe(touch);
    if (way > kSwipeDistance || way < -kSwipeDistance) {
        playSound("sse_037");
        return slide(way < 0);
    }
    resetBannerPosition();
    openBanner();
}

void MyPageView::Banners::openBanner() const {
    const auto& banners = MyPageKeeper::getBanners();
    if (banners.empty()) return;
    playSound("sse_036");
    DefaultTransition::transitTo(banners[wrapped(bannerIndex, banners.size())].jumpTo);
}

void MyPageView::Banners::OnTouchEnded(Touch*, Node* node) {
    stopSliding();
    slide(UIInputComponent::nameOf(node) == "btn_BannerRight");
}

void MyPageView::Banners::OnSwiped(Touch* touch, Node* node) {
    const float way = swipe(touch);
    if (std::abs(way) <= kSwipeDistance) return;
    if (auto* button = dynamic_cast<ResponsiveUISpriteButton*>(node)) button->cancelAction();
    stopSliding();
    playSound("sse_037");
    slide(way < 0);
}

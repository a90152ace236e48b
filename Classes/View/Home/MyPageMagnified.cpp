// The team alone, to be looked at closely: it can be dragged and pinched, and all else moves out of the way.
#include "Classes/View/Home/MyPageView.h"
#include "Classes/View/Main/Footer.h"
#include "Classes/View/Main/Header.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/models/Mission/Missions.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/View/List/ScrollView.h"
#include "libs/framework/UI/UILayer.h"
#include "libs/framework/UI/UISpriteButton.h"
#include "platform/engine/action/Eases.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Listener.h"
#include "platform/engine/event/Touch.h"
#include "platform/engine/runtime/Director.h"

#include <cmath>

using Drelm::Framework::UI::Component::UISpriteButton;
using engine::CallFunc;
using engine::DelayTime;
using engine::FadeIn;
using engine::FadeOut;
using engine::Sequence;

namespace {

constexpr int kPriority = -100;
constexpr float kMoveSeconds = 0.2f, kButtonSeconds = 3, kFadeSeconds = 0.5f, kGrace = 0.25f;
constexpr float kZoom = 2, kMostZoom = 9;
const char* const kOwnButtons[] = {"btn_Magnified_Return", "btn_Hint"};
const char* const kUsualButtons[] = {"btn_Menu_Anchor", "btn_Magnified"};
const char* const kPanels[] = {"guide_mission", "recommend_quest"};
const char* const kRingMarks[] = {"ico_CarouselPosi_1", "ico_CarouselPosi_2", "ico_CarouselPosi_3"};

CallFunc* use(UISpriteButton* button, bool on) {
    return CallFunc::create([button, on] { button->setTouchEnabled(on); });
}

void setBars(bool shown) {
    if (Header* header = Header::getInstance()) header->setVisible(shown);
    if (Footer* footer = Footer::getInstance()) footer->setVisible(shown);
}

}  // namespace

void MyPageView::magnify() {
    if (!normalView) return;
    normalView = false;
    setBars(false);
    Quorvane::Internal::DeviceWrapper::enableMultiTouch();

    Node* team = layout->GetUIComponent("CarouselNode");
    if (!magnifiedScrollView) {
        const Size window = engine::Director::getInstance()->getWinSize();
        Node* container = Node::create();
        container->setContentSize(window);
        RefPtr<Node> kept = team;
        team->removeFromParentAndCleanup(false);
        container->addChild(team);
        magnifiedScrollView = Quorvane::ScrollView::create(window, container);
        magnifiedScrollView->setBounceable(false);
        magnifiedScrollView->setDirection(engine::ScrollDirection::both);
        magnifiedScrollView->setMinScale(1);
        magnifiedScrollView->setMaxScale(kMostZoom);
        constexpr int kBelowLayout = -10;
        addChild(magnifiedScrollView, kBelowLayout);
        magnifiedScrollView->setZoomScale(kZoom);
        magnifiedContainerPosition = container->getPosition();
    }
    // At this zoom it is as large as before.
    team->setScale(1 / kZoom);
    magnifiedScrollView->setZoomScale(kZoom);
    magnifiedScrollView->getContainer()->setPosition(magnifiedContainerPosition);
    magnifiedScrollView->setTouchEnabled(true);
    magnifiedScrollView->setFixedPriority(kPriority);
    magnifiedScrollView->setSwallowsTouches(false);

    for (const char* name : kUsualButtons) layout->setShown(name, false);
    for (const char* name : kPanels) layout->GetChildLayer(name)->setVisible(false);
    for (const char* name : kRingMarks) layout->GetUIComponent(name)->setVisible(false);
    const float height = getContentSize().height;
    movedNodes.clear();
    for (const auto& [name, way] :
         {std::pair("ButtonAnchor", -height), {"PartyStage", height}, {"UnitInfo", -height}}) {
        Node* node = layout->GetUIComponent(name);
        node->stopAllActions();
        node->setScale(1);
        movedNodes.push_back({node, node->getPosition(), way});
        node->runAction(Sequence::create(
            engine::EaseExponentialIn::create(engine::MoveBy::create(kMoveSeconds, Vec2(0, way))),
            engine::Hide::create()));
    }
    for (const char* name : kOwnButtons) {
        auto* button = layout->GetUIComponent<UISpriteButton>(name);
        layout->setShown(name, true);
        button->setOpacity(255);
        button->setScale(1);
        button->setTouchEnabled(false);
        button->setFixedPriority(kPriority - 1);
        button->stopAllActions();
        button->runAction(Sequence::create(DelayTime::create(kGrace), use(button, true),
                                           DelayTime::create(kButtonSeconds), use(button, false),
                                           FadeOut::create(kFadeSeconds)));
    }
    watchTaps();
}

// A short tap brings the two buttons back, once they are gone.
void MyPageView::watchTaps() {
    constexpr float kLongestTap = 0.5f, kFurthest = 10;
    magnifiedTouchListener = engine::TouchListener::create();
    magnifiedTouchListener->setSwallowTouches(true);
    magnifiedTouchListener->onTouchBegan = [this](Touch*, Event*) {
        holdTime = 0;
        schedule(&MyPageView::holdMonitoring);
        return true;
    };
    magnifiedTouchListener->onTouchCancelled = [this](Touch*, Event*) {
        unschedule(&MyPageView::holdMonitoring);
    };
    magnifiedTouchListener->onTouchEnded = [this](Touch* touch, Event*) {
        unschedule(&MyPageView::holdMonitoring);
        const Vec2 way = touch->getLocation() - touch->getStartLocation();
        if (holdTime <= kLongestTap && std::abs(way.x) <= kFurthest && std::abs(way.y) <= kFurthest)
            showMagnifiedButtons();
    };
    getEventDispatcher()->addListener(magnifiedTouchListener, kPriority);
}

void MyPageView::holdMonitoring(float seconds) {
    if (!normalView) holdTime += seconds;
}

void MyPageView::showMagnifiedButtons() {
    for (const char* name : kOwnButtons) {
        if (layout->GetUIComponent(name)->getOpacity() != 0) return;
    }
    for (const char* name : kOwnButtons) {
        auto* button = layout->GetUIComponent<UISpriteButton>(name);
        button->runAction(Sequence::create(FadeIn::create(kFadeSeconds), use(button, true),
                                           DelayTime::create(kButtonSeconds), use(button, false),
                                           FadeOut::create(kFadeSeconds)));
    }
}

// At once when a dialog comes, or the screen goes: they would get no touch.
void MyPageView::leaveMagnified(bool animated) {
    if (normalView || !magnifiedTouchListener) return;
    normalView = true;
    setBars(true);
    Quorvane::Internal::DeviceWrapper::disableMultiTouch();
    if (MainScene* scene = MainScene::currentScene()) scene->closeModal(explanation);
    for (const char* name : kOwnButtons) {
        auto* button = layout->GetUIComponent<UISpriteButton>(name);
        button->stopAllActions();
        button->setFixedPriority(0);
        button->setTouchEnabled(true);
        layout->setShown(name, false);
    }
    // Not at once: the tap that led here may have been a double one.
    for (const char* name : kUsualButtons) layout->setShown(name, true);
    for (const char* name : {"btn_Menu", "btn_Magnified"}) {
        auto* button = layout->GetUIComponent<UISpriteButton>(name);
        button->stopAllActions();
        button->setTouchEnabled(!animated);
        if (animated) button->runAction(Sequence::create(DelayTime::create(kGrace), use(button, true)));
    }
    for (const char* name : kPanels) layout->GetChildLayer(name)->setVisible(true);
    for (const Moved& moved : movedNodes) {
        moved.node->stopAllActions();
        moved.node->setVisible(true);
        if (animated)
            moved.node->runAction(
                engine::EaseExponentialOut::create(engine::MoveTo::create(kMoveSeconds, moved.home)));
        else
            moved.node->setPosition(moved.home);
    }
    for (const char* name : kRingMarks)
        layout->GetUIComponent(name)->setVisible(!Missions::hasActiveGuideMission());
    layout->GetUIComponent("CarouselNode")->setScale(1);
    magnifiedScrollView->setZoomScale(1);
    magnifiedScrollView->getContainer()->setPosition(Vec2());
    magnifiedScrollView->setFixedPriority(0);
    magnifiedScrollView->setTouchEnabled(false);
    getEventDispatcher()->removeListener(magnifiedTouchListener);
    magnifiedTouchListener = nullptr;
    unschedule(&MyPageView::holdMonitoring);
}

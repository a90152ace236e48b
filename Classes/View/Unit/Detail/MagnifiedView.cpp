/*
 * Shows one unit's picture across the whole window, turned by a quarter, in a view that scrolls
 * and zooms. The touch listener works alongside the scroll view: it follows the fingers on the
 * screen and tells taps and long presses from drags and pinches. A tap ends in tapped, which
 * brings back hidden buttons or starts the crash skill's animation, while a timer starts the
 * skill's. The visibility of the buttons decides which of these gestures count.
 */
#include "Classes/View/Unit/Detail/MagnifiedView.h"

#include "Classes/Battle/View/Message/UnitDetailCutinLayer.h"
#include "Classes/View/Main/Bars.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Unit/Detail/OperationExplanationDialog.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/View/List/ScrollView.h"
#include "libs/Quorvane/View/QuorSprite.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Listener.h"
#include "platform/engine/event/Touch.h"
#include "platform/engine/runtime/Director.h"

using Quorvane::Internal::DeviceWrapper;
using View = UnitDetailView::MagnifiedView;

namespace {

// Key of the pending long press: the touch handlers cancel the timer by this same name.
constexpr const char* kHold = "UnitDetailView::MagnifiedView::onPressed";
constexpr int kButtons = 10, kCutin = 1000;
constexpr int kSkillCutinTag = 10000;

// Measures each axis by itself from where the finger came down: a way of (8, 8) is still no drag,
// (11, 0) is one.
bool isDrag(const Touch* touch) {
    constexpr float kFurthest = 10;
    const Vec2 way = touch->getLocation() - touch->getStartLocation();
    return std::abs(way.x) > kFurthest || std::abs(way.y) > kFurthest;
}

}  // namespace

bool View::init(UnitModel* shown) {
    if (!shown || !ViewBase::init()) return false;
    unit = shown;
    addPicture();
    addButtons();
    listen();
    return true;
}

void View::addPicture() {
    constexpr float kLeastZoom = 1, kFirstZoom = 1.5f, kMostZoom = 3.5f;
    const Size window = engine::Director::getInstance()->getWinSize();
    picture = unit->getSprite(true);
    picture->setPosition(Vec2(window) * 0.5f);
    picture->setRotation(90);
    Node* container = Node::create();
    container->setContentSize(window);
    container->addChild(picture);
    auto* scrollView = Quorvane::ScrollView::create(window, container);
    scrollView->setBounceable(false);
    scrollView->setDirection(engine::ScrollDirection::both);
    scrollView->setMinScale(kLeastZoom);
    scrollView->setMaxScale(kMostZoom);
    // The scroll view must let touches through, or the listener set up in listen would miss those
    // that drag and zoom the picture.
    scrollView->setSwallowsTouches(false);
    addChild(scrollView);
    scrollView->setZoomScale(kFirstZoom);
}

// On the phone's side they stand on the left, above and below.
void View::addButtons() {
    constexpr float kMargin = 10;
    auto read = [this](const char* name) {
        auto* layout = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(
            std::string("asset/interface/ui/duv_MagnifiedView_") + name + ".ccbi");
        addChild(layout, kButtons);
        return layout;
    };
    const Size window = engine::Director::getInstance()->getWinSize();
    backButton = read("BackButton");
    backButton->setPosition(Vec2(window) - Vec2(backButton->getContentSize()) - Vec2(kMargin, 0));
    backButton->whenTapped("back_button", [] { DefaultTransition::popToPrevious(true); });
    buttons = read("Buttons");
    buttons->setPosition(window.width - buttons->getContentSize().width - kMargin, 2 * kMargin);
    buttons->whenTapped("hidden_button", [this] { showButtons(false); });
    buttons->whenTapped("operation_button", [] { OperationExplanationDialog::show(); });
}

void View::showButtons(bool on) {
    buttonsVisible = on;
    backButton->setVisible(on);
    buttons->setVisible(on);
}

void View::onEnter() {
    ViewBase::onEnter();
    // Fingers lifted while the view was away may never have been reported. A stale id would keep
    // the next single touch from counting as one finger.
    fingers.clear();
    Bars::hide();
    DeviceWrapper::enableMultiTouch();
}

void View::onExit() {
    DeviceWrapper::disableMultiTouch();
    ViewBase::onExit();
}

// ---- Touches ----

void View::listen() {
    constexpr float kHoldSeconds = 0.5f;
    auto* touches = engine::TouchListener::create();
    touches->setSwallowTouches(true);
    touches->onTouchBegan = [this](Touch* touch, Event*) {
        // A second finger ends the long press that the first one began.
        unschedule(kHold);
        // Must be read before the insert below. It stays false after a second finger until all are
        // lifted and a new one comes down, so neither finger of a pinch ends as a tap.
        isOneFinger = fingers.empty();
        fingers.insert(touch->getId());
        if (isOneFinger && buttonsVisible && isOnPicture(touch))
            scheduleOnce([this](float) { showSkillCutin(); }, kHoldSeconds, kHold);
        // Claims the touch even off the picture, so that its later moves and its end are reported
        // here too.
        return true;
    };
    touches->onTouchMoved = [this](Touch* touch, Event*) {
        if (isDrag(touch)) unschedule(kHold);
    };
    touches->onTouchEnded = [this](Touch* touch, Event*) {
        unschedule(kHold);
        fingers.erase(touch->getId());
        if (isOneFinger && !isDrag(touch)) tapped(touch);
    };
    // A cancelled touch is forgotten like a lifted one but never counts as a tap.
    touches->onTouchCancelled = [this](Touch* touch, Event*) {
        unschedule(kHold);
        fingers.erase(touch->getId());
    };
    getEventDispatcher()->addListener(touches, this);
}

bool View::isOnPicture(const Touch* touch) const {
    // The point is converted into the picture's own space, so the plain rectangle fits despite the
    // rotation, the scrolling and the zoom.
    return Rect(Vec2(), picture->getContentSize())
        .containsPoint(picture->convertToNodeSpace(touch->getLocation()));
}

void View::tapped(const Touch* touch) {
    // With the buttons hidden, a tap does nothing but bring them back, wherever it lands.
    if (!buttonsVisible) return showButtons(true);
    // Lifting the finger after a long press also arrives here as a tap. The tag reveals that the
    // skill's animation is still there, so the crash skill does not start on top of it.
    if (isOnPicture(touch) && !getChildByTag(kSkillCutinTag)) showCutin();
}

// ---- Its skills, as in battles. Materials show none, even if they have some. ----

bool View::isMaterial() const {
    return unit->isEnhanceMaterial() || unit->isAwakeMaterial();
}

void View::showCutin() {
    if (isMaterial() || !unit->getCrashSkill()) return;
    auto* cutin = engine::make<Battle::UnitDetailCutinLayer>();
    addChild(cutin, kCutin);
    cutin->startCutinAnimation(unit);
}

void View::showSkillCutin() {
    if (isMaterial() || !unit->getSkill()) return;
    auto* cutin = engine::make<Battle::UnitDetailCutinLayer>();
    addChild(cutin, kCutin, kSkillCutinTag);
    cutin->onInvokeUnitSkillAnimation(unit);
}

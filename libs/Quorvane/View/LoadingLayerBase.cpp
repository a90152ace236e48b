/*
 * Keeps one loading layer above the running scene and settles when it comes and goes. The decision
 * rests on the file-wide `shown`, shared by two kinds of callers: `show` and `hideLoading` set and
 * clear `asked`, while holds raise and lower `holds`. The layer goes when the last hold ends
 * without `asked`, when `hideLoading` finds no hold, or when showing is suspended. After a
 * suspension `resumeShowLoading` brings back what is held, not what was asked for.
 */
#include "libs/Quorvane/View/LoadingLayerBase.h"

#include "libs/Quorvane/View/StageHold.h"
#include "libs/Quorvane/View/TouchInterceptor.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/runtime/Director.h"

namespace Quorvane {
namespace {

constexpr int kZOrder = 100000009;

struct Shown {
    LoadingLayerBase* layer = nullptr;
    Scene* root = nullptr;  // where it was added; only compared
    bool suspended = false;
    bool asked = false;  // by `show`
    int holds = 0;
    bool showsHold = false;  // at this moment
    std::function<void()> showOne;
};
Shown shown;

Scene* runningScene() {
    return engine::Director::getInstance()->getRunningScene();
}

}  // namespace

LoadingLayerBase::LoadingLayerBase() = default;

LoadingLayerBase::~LoadingLayerBase() {
    stopTakingTouches();
    if (shown.layer == this) shown.layer = nullptr;
}

bool LoadingLayerBase::init() {
    return initWithColor(engine::Color4B(0, 0, 0, 80));
}

void LoadingLayerBase::show() {
    if (shown.suspended) return;
    // A `show` that comes out of `showHeld` leaves `asked` alone, so the end of the last hold can
    // still take the layer away. The flag is set before the check for a layer, so asking for one
    // that a hold already shows makes it outlast that hold.
    if (!shown.showsHold) shown.asked = true;
    if (shown.layer) return;
    shown.layer = this;
    shown.root = runningScene();
    if (!shown.root) return;
    shown.root->addChild(this, kZOrder);
    initPosition();
}

std::shared_ptr<void> LoadingLayerBase::hold(Node* owner, std::function<void()> showOne) {
    auto begin = [showOne = std::move(showOne)] {
        ++shown.holds;
        shown.showOne = showOne;
        showHeld();
    };
    auto end = [] {
        // With two holds the first end brings the count from 2 to 1 and `hideLoading` leaves the
        // layer up; the second brings it to 0 and removes it.
        --shown.holds;
        if (!shown.asked) hideLoading();
    };
    return std::make_shared<StageHold>(owner, begin, end);
}

void LoadingLayerBase::showHeld() {
    if (shown.holds == 0 || shown.layer) return;
    shown.showsHold = true;
    shown.showOne();
    shown.showsHold = false;
}

void LoadingLayerBase::hideLoading() {
    shown.asked = false;
    if (shown.holds == 0 || shown.suspended) remove();
}

void LoadingLayerBase::remove() {
    // An old scene takes its indicator along.
    LoadingLayerBase* layer = runningScene() == shown.root ? shown.layer : nullptr;
    // Forgotten even when the scene has changed, so that the next `show` is not turned away by a
    // layer of the old scene.
    shown.layer = nullptr;
    if (!layer) return;
    layer->stopAllActions();
    layer->removeFromParent();
}

bool LoadingLayerBase::isShowing() {
    return shown.layer && shown.layer->getParent();
}

bool LoadingLayerBase::isAskedFor() {
    return isShowing() && shown.asked;
}

bool LoadingLayerBase::isWaiting() {
    return isShowing() || shown.suspended;
}

void LoadingLayerBase::suspendShowLoading() {
    shown.suspended = true;
    hideLoading();
}

void LoadingLayerBase::resumeShowLoading() {
    shown.suspended = false;
    showHeld();
}

void LoadingLayerBase::initPosition() {
    const Size window = engine::Director::getInstance()->getWinSize();
    setContentSize(window);
    if (window.width < window.height)
        setPortraitLayout();
    else
        setLandscapeLayout();
}

void LoadingLayerBase::onEnter() {
    ColorLayer::onEnter();
    listener = engine::TouchListener::create();
    listener->setSwallowTouches(true);
    listener->onTouchBegan = [this](Touch* touch, Event* event) { return onTouchBegan(touch, event); };
    getEventDispatcher()->addListener(listener, TouchInterceptor::getPriority());
    getEventDispatcher()->addListener(
        engine::CustomEventListener::create("NOTICE_ORIENTATION_CHANGED",
                                            [this](engine::CustomEvent*) { initPosition(); }),
        this);
}

void LoadingLayerBase::onExit() {
    getEventDispatcher()->removeListenersFor(this);
    // This listener was added by priority, not for the node, so it is taken off separately.
    stopTakingTouches();
    shown.layer = nullptr;
    shown.asked = false;
    ColorLayer::onExit();
}

void LoadingLayerBase::stopTakingTouches() {
    if (listener) getEventDispatcher()->removeListener(listener);
    listener = nullptr;
}

}  // namespace Quorvane

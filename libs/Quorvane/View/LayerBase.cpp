/*
 * Picks a portrait or landscape layout from the window size on entering, and again after each
 * orientation notice. Both paths end in initPosition(), which stores the orientation before it
 * calls the layout hook.
 */
#include "libs/Quorvane/View/LayerBase.h"

#include "platform/engine/action/InstantActions.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/runtime/Director.h"

namespace Quorvane {

void LayerBase::onEnter() {
    Layer::onEnter();
    auto* turned = engine::CustomEventListener::create(
        "NOTICE_ORIENTATION_CHANGED", [this](engine::CustomEvent*) { onOrientationChanged(); });
    // Entering registers the listener anew, so an override of onExit() must still reach the base,
    // or listeners pile up.
    getEventDispatcher()->addListener(turned, this);
    initPosition();
}

void LayerBase::onExit() {
    getEventDispatcher()->removeListenersFor(this);
    Layer::onExit();
}

// Later in the frame the window has its new size.
void LayerBase::onOrientationChanged() {
    runAction(engine::CallFunc::create([this] { initPosition(); }));
}

void LayerBase::initPosition() {
    const Size window = engine::Director::getInstance()->getWinSize();
    // A square window counts as landscape.
    orientation = window.width < window.height ? Portrait : Landscape;
    if (orientation == Portrait)
        setPortraitLayout();
    else
        setLandscapeLayout();
}

}  // namespace Quorvane

/*
 * Puts a full-screen colour layer with a content node on a parent, a modal host or the plain
 * running scene, and takes it off again the matching way. After init, show adds the dialog; its
 * first onEnter places the content, listens for turns of the screen and calls dialogWillShow,
 * which gives the layer its colour. Answers go to the target through report.
 */
#include "libs/Quorvane/View/Dialog/DialogLayerBase.h"

#include "libs/Quorvane/View/Dialog/ModalHost.h"
#include "libs/Quorvane/View/Scene/HierarchicalScene.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/runtime/Director.h"

#include <cstdlib>

namespace Quorvane {

using engine::Director;

DialogLayerBase::DialogLayerBase() = default;
DialogLayerBase::~DialogLayerBase() = default;

bool DialogLayerBase::init() {
    std::abort();
}

bool DialogLayerBase::init(Ref* receiver, Selector member) {
    // Fully transparent until dialogWillShow sets shownColor.
    if (!initWithColor(engine::Color4B(0, 0, 0, 0))) return false;
    content = Node::create();
    addChild(content);
    setTouchMode(engine::TouchMode::oneByOne);
    setTouchEnabled(true);
    target = receiver;
    selector = member;
    setTag(zOrder);
    return true;
}

// ---- Coming and going ----

void DialogLayerBase::show(Node* parent, Node* owner) {
    Scene* scene = Director::getInstance()->getRunningScene();
    // One that is about to come keeps it; with the old one it would go.
    Scene* next = owner ? nullptr : HierarchicalScene::currentScene();
    if (dynamic_cast<ModalHost*>(next)) scene = next;
    auto* host = dynamic_cast<ModalHost*>(scene);
    // Remembered only without a parent; with one, close goes by getParent instead.
    if (!parent) stage = scene;
    if (parent)
        parent->addChild(this, zOrder);
    else if (host && owner)
        host->showModal(this, owner);
    else if (host)
        host->showModal(this);
    else if (scene)
        scene->addChild(this, zOrder);
    getEventDispatcher()->dispatchCustomEvent("NOTICE_SHOW_DIALOG");
}

// The scene hears of it also while the dialog's screen is covered, or it would bring the dialog back.
void DialogLayerBase::close() {
    Node* shownOn = stage ? stage.get() : getParent();
    if (auto* host = dynamic_cast<ModalHost*>(shownOn)) return host->closeModal(this);
    // Must come before the removal is started, as it would stop that action too.
    stopAllActions();
    runAction(engine::RemoveSelf::create());
}

void DialogLayerBase::setFixedPriority(int priority) {
    fixedPriority = priority;
    getEventDispatcher()->setPriority(this, priority);
}

void DialogLayerBase::onEnter() {
    ColorLayer::onEnter();
    initPosition();
    // A host may take the dialog off and bring it back, which enters it again. The position is
    // worked out each time, as the window may have turned meanwhile; the listener and
    // dialogWillShow are for the first time only.
    if (wasShown) return;
    wasShown = true;
    auto* turned = engine::CustomEventListener::create("NOTICE_ORIENTATION_CHANGED",
                                                       [this](engine::CustomEvent*) { initPosition(); });
    getEventDispatcher()->addListener(turned, this);
    dialogWillShow();
}

void DialogLayerBase::dialogWillShow() {
    setColor(engine::Color3B(shownColor.r, shownColor.g, shownColor.b));
    setOpacity(shownColor.a);
}

// ---- Layout ----

void DialogLayerBase::initPosition() {
    const Size window = Director::getInstance()->getWinSize();
    // A square window counts as landscape.
    if (window.width < window.height)
        setPortraitLayout();
    else
        setLandscapeLayout();
}

void DialogLayerBase::setPortraitLayout() {
    const Size window = Director::getInstance()->getWinSize();
    // In a window of 640 by 960, the usual 50 and 50 percent give 320 and 480, the centre.
    content->setPosition(window.width * contentPosition.x / 100, window.height * contentPosition.y / 100);
}

void DialogLayerBase::setLandscapeLayout() {
    // Named with its class, so a subclass that overrides only the portrait layout doesn't change
    // this one.
    DialogLayerBase::setPortraitLayout();
}

// ---- Answers ----

void DialogLayerBase::onKeyReleased(engine::KeyCode code, Event*) {
    if (code == engine::KeyCode::back) close();
}

void DialogLayerBase::report(ButtonID button) {
    // The weak pointer is null once the target has gone, and the answer is then dropped.
    if (target && selector) (target.get()->*selector)(this, button);
}

}  // namespace Quorvane

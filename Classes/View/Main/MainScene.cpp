#include "Classes/View/Main/MainScene.h"

#include "Classes/Notification/EnergyNotifier.h"
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Main/CaptionBar.h"
#include "Classes/View/Main/Footer.h"
#include "Classes/View/Main/Header.h"
#include "Classes/View/Main/Order.h"
#include "Classes/View/Main/TouchEffectLayer.h"
#include "Classes/View/Profile/SelectCustomTitleView.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Widget/ResourceDownloadingLayer.h"
#include "Classes/models/Guide/TutorialStep.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Player/RecoveryTimer.h"
#include "Classes/models/Profile/CustomTitleModel.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/String.h"
#include "libs/Quorvane/View/LoadingLayerBase.h"
#include "libs/Quorvane/View/TouchInterceptor.h"
#include "libs/framework/CCBI/CCParticleSystemQuadForCCB.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/drawing/TextureCache.h"
#include "platform/engine/event/Event.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Listener.h"
#include "platform/engine/node/Layer.h"
#include "platform/engine/runtime/Director.h"

#include <utility>

using engine::Director;
using Quorvane::Localized;
using Quorvane::Internal::DeviceWrapper;

namespace {

MainScene* newest = nullptr;
MainScene* leaving = nullptr;  // while it tells its screens

class Leaving {
public:
    explicit Leaving(MainScene* scene) : before(std::exchange(leaving, scene)) {}
    ~Leaving() { leaving = before; }

private:
    MainScene* before;
};

void refuseToGoBack() {
    DeviceWrapper::showSystemMessage(Localized::textOf("MainScene", "MESSAGE_CANNOT_BACK"));
}

bool isBusy() {
    return Quorvane::LoadingLayerBase::isShowing() || TouchInterceptor::isIntercepted() ||
           ResourceDownloadingLayer::isShowing();
}

}  // namespace

MainScene* MainScene::scene(engine::Layer* first, bool) {
    DefaultTransition::init();
    auto scene = RefPtr<MainScene>::adopt(new MainScene);
    if (!scene->init()) return nullptr;
    scene->addBars(true);
    scene->addBackground();
    EnergyTimer::getInstance()->start();
    RaidTicketTimer::getInstance()->start();
    auto energyChanged = [](engine::CustomEvent*) { EnergyNotifier::subscribe(); };
    scene->getEventDispatcher()->addListener(
        engine::CustomEventListener::create("NOTIFY_ENERGY_UPDATED", energyChanged), scene);
    scene->hearTitles();
    scene->pushLayer(first, false, nullptr);
    scene->addChild(engine::make<TouchEffectLayer>(), ZOrder::kTouchEffect);
    Quorvane::AudioManager::getInstance()->playCurrentBgm();
    scene->scheduleUpdateBackground();
    scene->scheduleUpdateBgm();
    return engine::pooled(scene);
}

MainScene::MainScene() {
    newest = this;
}

MainScene::~MainScene() {
    if (newest == this) newest = nullptr;
    getEventDispatcher()->removeListener(keys);
    Drelm::Framework::CCBI::CCParticleSystemQuadForCCB::releaseValueMapCache();  // new files may have come
}

bool MainScene::init() {
    if (!HierarchicalScene::init()) return false;
    registerEventListenerKeyboard();
    hearSwipes();
    return true;
}

void MainScene::onExit() {
    Leaving mine(this);
    HierarchicalScene::onExit();
}

void MainScene::cleanup() {
    Leaving mine(this);
    HierarchicalScene::cleanup();
    engine::TextureCache::getInstance()->removeUnusedTextures();
}

MainScene* MainScene::currentScene() {
    return newest;
}

MainScene* MainScene::speaking() {
    return leaving ? leaving : newest;
}

Header* MainScene::getHeader() {
    return speaking() ? speaking()->header : nullptr;
}

Footer* MainScene::getFooter() {
    return speaking() ? speaking()->footer : nullptr;
}

CaptionBar* MainScene::getCaptionBar() {
    return speaking() ? speaking()->caption : nullptr;
}

// ---- What stands around the screens ----

void MainScene::addBars(bool visible) {
    resetHeader(this);
    resetFooter(this);
    resetCaptionBar(this);
    if (visible) return;
    if (header) header->setVisible(false, false);
    if (footer) footer->setVisible(false, false);
    if (caption) caption->setVisible(false, false, false);
}

void MainScene::createCommonUi() {
    if (newest) newest->addBars(false);
}

void MainScene::resetHeader(MainScene* scene) {
    if (scene->header) scene->removeFloater(scene->header);
    scene->header = engine::make<Header>();
    if (!scene->header) return;
    scene->header->setPositionY(scene->header->getPositionY() - DeviceWrapper::getMarginTop());
    scene->addFloater(scene->header, ZOrder::kHeaderAndFooter);
}

void MainScene::resetFooter(MainScene* scene) {
    if (scene->footer) scene->removeFloater(scene->footer);
    scene->footer = Footer::create();
    if (!scene->footer) return;
    scene->footer->setPosition(0, DeviceWrapper::getMarginBottom());
    scene->addFloater(scene->footer, ZOrder::kHeaderAndFooter);
}

void MainScene::resetCaptionBar(MainScene* scene) {
    if (scene->caption) scene->removeFloater(scene->caption);
    scene->caption = engine::make<CaptionBar>();
    if (scene->caption) scene->addFloater(scene->caption, ZOrder::kCaptionBar);
}

// ---- Dialogs ----

void MainScene::showModal(engine::Layer* layer) {
    if (!layer) return;
    addChild(layer, ZOrder::kDialogs);
    modals.pushBack(layer);
    getEventDispatcher()->putOnTop(layer);
}

void MainScene::showModal(engine::Layer* layer, Node* owner) {
    if (layer && owner) owned[owner].pushBack(layer);
    showModal(layer);
}

void MainScene::closeModal(engine::Layer* layer) {
    if (!layer) return;
    const RefPtr<engine::Layer> alive = layer;
    forgetOwned(layer);
    if (!modals.contains(layer)) return;
    modals.eraseObject(layer);
    layer->stopAllActions();
    layer->runAction(engine::RemoveSelf::create());
}

void MainScene::closeAllModals() {
    while (!modals.empty()) closeModal(modals.back());
}

void MainScene::closeForeignModals() {
    Node* screen = getCurrentLayer();
    if (!screen) return closeAllModals();
    const auto isHeldUp = [](Node* node) {
        auto* delegate = dynamic_cast<Delegate*>(node);
        return delegate && !delegate->canBack();
    };
    // What the one below has to tell may have come while a first link was leading away from it.
    bool waits = isHeldUp(screen) || isHeldUp(getPreviousLayer());
    Vector<engine::Layer*>& own = owned[screen];
    for (engine::Layer* modal : Vector<engine::Layer*>(modals)) {
        waits = waits || own.contains(modal);
        if (!waits) {
            closeModal(modal);
            continue;
        }
        forgetOwned(modal);
        own.pushBack(modal);  // in the order in which they lie
    }
}

void MainScene::cleanModalStack() {
    for (std::size_t i = modals.size(); i-- > 0;) {
        const RefPtr<engine::Layer> modal = modals[i];
        if (modal->getParent()) continue;
        forgetOwned(modal);
        modals.eraseObject(modal);
    }
}

void MainScene::forgetOwned(engine::Layer* layer) {
    for (auto& entry : owned) {
        while (entry.second.contains(layer)) entry.second.eraseObject(layer);
    }
}

engine::Layer* MainScene::getModalByName(const std::string& name) const {
    for (engine::Layer* modal : modals) {
        if (modal->getName() == name) return modal;
    }
    return nullptr;
}

engine::Layer* MainScene::getModalByTag(int tag) const {
    for (engine::Layer* modal : modals) {
        if (modal->getTag() == tag) return modal;
    }
    return nullptr;
}

// A screen's dialogs leave with it and come back on top of everything.
void MainScene::removeLayer() {
    cleanModalStack();  // or those that have left by themselves would come back, too
    if (auto entry = owned.find(getOutgoingNode()); entry != owned.end()) {
        for (engine::Layer* modal : entry->second) {
            modal->removeFromParentAndCleanup(false);
            modals.eraseObject(modal);
        }
    }
    HierarchicalScene::removeLayer();
}

// What the old screen's buttons would call dies with it.
void MainScene::addLayer() {
    if (getOutgoingNode()) clearCallbacks();
    if (auto entry = owned.find(getIncomingNode()); entry != owned.end()) {
        for (engine::Layer* modal : entry->second) {
            if (!modal->getParent()) showModal(modal);
        }
    }
    HierarchicalScene::addLayer();
}

void MainScene::clearCallbacks() {
    if (caption) caption->clearCallbacks();
    if (footer) footer->setBackButtonCallback(nullptr);
}

void MainScene::screenGone(Node* screen) {
    auto entry = owned.extract(screen);
    if (entry.empty()) return;
    for (engine::Layer* modal : entry.mapped()) {
        modals.eraseObject(modal);
        modal->removeFromParent();
        modal->cleanup();
    }
}

// ---- Overlays ----

void MainScene::onOverlayBegin() {
    if (caption) caption->stash();
    if (footer) footer->stash();
    clearCallbacks();
}

void MainScene::onOverlayEnd(bool byLayerChange) {
    if (caption) byLayerChange ? caption->clearStashed() : caption->popStashed();
    if (footer) byLayerChange ? footer->clearStashed() : footer->popStashed();
}

// ---- Touches ----

void MainScene::addSwipeListener(engine::TouchListener* listener) {
    swipeListeners.pushBack(listener);
}

void MainScene::removeSwipeListener(engine::TouchListener* listener) {
    swipeListeners.eraseObject(listener);
}

// Copies are called: a listener may take itself off.
void MainScene::hearSwipes() {
    Node* node = Node::create();
    addFloater(node, ZOrder::kSwipes);
    auto* all = engine::TouchListener::create();
    all->onTouchBegan = [this](Touch* touch, Event* event) {
        for (auto* listener : Vector<engine::TouchListener*>(swipeListeners))
            listener->onTouchBegan(touch, event);
        return true;
    };
    auto hand = [this](auto callback) {
        return [this, callback](Touch* touch, Event* event) {
            for (auto* listener : Vector<engine::TouchListener*>(swipeListeners))
                (listener->*callback)(touch, event);
        };
    };
    all->onTouchMoved = hand(&engine::TouchListener::onTouchMoved);
    all->onTouchEnded = hand(&engine::TouchListener::onTouchEnded);
    all->onTouchCancelled = hand(&engine::TouchListener::onTouchCancelled);
    getEventDispatcher()->addListener(all, node);
}

// ---- The back key ----

void MainScene::registerEventListenerKeyboard() {
    getEventDispatcher()->removeListener(keys);
    keys = engine::KeyListener::create();
    // Two scenes exist while one fades into the other.
    keys->onKeyPressed = [this](engine::KeyCode key, Event* event) {
        if (Director::getInstance()->getRunningScene() == this) onKeyPressed(key, event);
    };
    keys->onKeyReleased = [this](engine::KeyCode key, Event* event) {
        if (Director::getInstance()->getRunningScene() == this) onKeyReleased(key, event);
    };
    getEventDispatcher()->addListener(keys, TouchPriority::kKeys);
}

void MainScene::onKeyPressed(engine::KeyCode key, Event* event) {
    cleanModalStack();
    if (modals.empty()) return;
    const RefPtr<engine::Layer> top = modals.back();
    top->onKeyPressed(key, event);
}

// A double press that closes a dialog must not lead away from the screen below it.
void MainScene::onKeyReleased(engine::KeyCode key, Event* event) {
    constexpr float kRestSeconds = 0.5f;
    constexpr const char* kRest = "MainScene::onKeyReleased";
    cleanModalStack();
    if (isBusy()) return refuseToGoBack();
    const bool isBack = key == engine::KeyCode::back;
    if (isBack && isScheduled(kRest)) return;
    getEventDispatcher()->dispatchCustomEvent("morrowick::cancel");
    if (const RefPtr<engine::Layer> top = topDialog()) {
        if (isBack) scheduleOnce([](float) {}, kRestSeconds, kRest);
        return top->onKeyReleased(key, event);
    }
    if (isBack) goBack();
}

engine::Layer* MainScene::topDialog() {
    if (!modals.empty()) return modals.back();
    const Node* screen = getCurrentLayer();
    if (!screen) return nullptr;
    const Vector<Node*>& children = screen->getChildren();
    for (std::size_t i = children.size(); i-- > 0;) {
        auto* dialog = dynamic_cast<DialogLayer*>(children[i]);
        if (dialog && dialog->getTag() == ZOrder::kDialogs) return dialog;
    }
    return nullptr;
}

void MainScene::goBack() {
    if (auto* screen = dynamic_cast<Delegate*>(getCurrentLayer())) {
        if (screen->overrideBack()) return;
        if (!screen->canBack()) return refuseToGoBack();
    }
    const PlayerModel* player = My::player();
    if (!player->isTutorialCompleted() && player->getTutorialProgress() != TutorialStep::NotStarted)
        return refuseToGoBack();
    DefaultTransition::goBack();
}

// ---- News ----

void MainScene::hearTitles() {
    auto achieved = [](engine::CustomEvent* event) {
        const auto* title = static_cast<CustomTitleModel*>(event->getUserData());
        auto text = [](const char* key) { return Localized::textOf("MainScene", key); };
        DialogLayer::showTwoButtonDialog(
            Quorvane::String::format(title->getTitle(), text("MESSAGE_ACHIEVE_TITLE")), text("ACHIEVE_OK"),
            text("ACHIEVE_CANCEL"), [](auto*, auto button) {
                if (button != DialogLayer::Button1 || !newest) return;
                newest->closeForeignModals();  // the titles would open below them
                DefaultTransition::pushTo(SelectCustomTitleView::create(), true);
            });
    };
    getEventDispatcher()->addListener(engine::CustomEventListener::create("NOTIFY_ACHIEVE_TITLE", achieved),
                                      this);
}

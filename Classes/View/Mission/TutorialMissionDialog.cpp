#include "Classes/View/Mission/TutorialMissionDialog.h"

#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/View/TouchInterceptor.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UIInputComponent.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/action/Eases.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Listener.h"
#include "platform/engine/runtime/Director.h"

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;
using Quorvane::Localized;

namespace {

constexpr engine::Color4B kVeil(255, 255, 255, 204);

}  // namespace

TutorialMissionDialog* TutorialMissionDialog::showTutorialComplete(std::function<void()> closed) {
    return show(false, std::move(closed));
}

TutorialMissionDialog* TutorialMissionDialog::showWelcome(std::function<void()> closed) {
    return show(true, std::move(closed));
}

TutorialMissionDialog* TutorialMissionDialog::show(bool isWelcome, std::function<void()> closed) {
    auto* dialog = engine::make<TutorialMissionDialog>(isWelcome, std::move(closed));
    if (!dialog) return nullptr;
    if (MainScene* scene = MainScene::currentScene()) {
        scene->showModal(dialog);
    } else {
        engine::Director::getInstance()->getRunningScene()->addChild(dialog);
    }
    return dialog;
}

bool TutorialMissionDialog::init(bool isWelcome, std::function<void()> whenClosed) {
    if (!ColorLayer::initWithColor(kVeil)) return false;
    layout = CCBManager::getInstance()->readFile<UILayer>("View/Tutorial_Mission_Dialog_S.ccbi");
    if (!layout) return false;
    layout->setPosition(Vec2(getContentSize()) * 0.5f);
    layout->setShown("tutorial_comp", !isWelcome);
    layout->setShown("welcome", isWelcome);
    layout->setShown("comp", false);
    layout->setText("message",
                    Localized::textOf("MissionView", isWelcome ? "MESSAGE_WELCOME" : "MESSAGE_TUTORIAL_COMPLETE"));
    layout->AddInputDelegate("btn_close", this);
    addChild(layout);
    auto* all = engine::TouchListener::create();
    all->setSwallowTouches(true);
    all->onTouchBegan = [](Touch*, Event*) { return true; };
    engine::Director::getInstance()->getEventDispatcher()->addListener(all, this);
    closed = std::move(whenClosed);
    return true;
}

void TutorialMissionDialog::onEnter() {
    ColorLayer::onEnter();
    setOpacity(0);
    setScale(0.5f);
    runAction(engine::FadeTo::create(0.2f, kVeil.a));
    runAction(engine::EaseElasticOut::create(engine::ScaleTo::create(0.5f, 1), 0.22f));
}

void TutorialMissionDialog::OnTouchEnded(Touch*, Node* node) {
    if (Drelm::Framework::UI::Component::UIInputComponent::nameOf(node) == "btn_close") close();
}

void TutorialMissionDialog::onKeyReleased(engine::KeyCode code, Event*) {
    if (code != engine::KeyCode::back) return;
    if (!LoadingLayer::isShowing() && !TouchInterceptor::isIntercepted()) return close();
    Quorvane::Internal::DeviceWrapper::showSystemMessage(Localized::textOf("MainScene", "MESSAGE_CANNOT_BACK"));
}

// It closes first, so that the next one may open.
void TutorialMissionDialog::close() {
    RefPtr<Node> kept = this;
    auto tell = std::exchange(closed, nullptr);
    if (MainScene* scene = MainScene::currentScene()) {
        scene->closeModal(this);
    } else {
        removeFromParent();
    }
    if (tell) tell();
}

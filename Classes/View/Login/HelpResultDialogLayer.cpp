#include "Classes/View/Login/HelpResultDialogLayer.h"

#include "Classes/View/Main/MainScene.h"
#include "Classes/models/Friend/FriendModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UIInputComponent.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/action/Eases.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Listener.h"

#include <utility>

using Quorvane::Number;

HelpResultDialogLayer* HelpResultDialogLayer::showDialog(const Vector<FriendModel*>& helpers,
                                                         const Completion& done) {
    MainScene* scene = MainScene::currentScene();
    auto* dialog = scene ? engine::make<HelpResultDialogLayer>(helpers, done) : nullptr;
    if (dialog) scene->showModal(dialog);
    return dialog;
}

bool HelpResultDialogLayer::init(const Vector<FriendModel*>& helpers, const Completion& done) {
    if (!initWithColor(engine::Color4B(255, 255, 255, 204))) return false;
    completion = done;
    layout = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<Drelm::Framework::UI::UILayer>(
        "View/Title_FriendHelp.ccbi");
    if (!layout) return false;
    addChild(layout);
    int links = 0;
    for (const FriendModel* helper : helpers) links += helper->getLink();
    layout->setText("dialogName", "ZUZEV SYSTEM");
    layout->setText("headerLabel", Quorvane::Localized::textOf("HelpResultDialogLayer", "HEADER_LABEL"));
    layout->setText("helpCount", Number::toString(static_cast<int>(helpers.size())));
    layout->setText("getLinks", Number::toString(links));
    layout->setText("totalLinks", Number::toString(My::player()->getLink()));
    for (const char* button : {"buttonOK", "dialogClose"}) layout->AddInputDelegate(button, this);
    auto* touches = engine::TouchListener::create();
    touches->setSwallowTouches(true);
    touches->onTouchBegan = [](Touch*, Event*) { return true; };
    getEventDispatcher()->addListener(touches, this);
    return true;
}

void HelpResultDialogLayer::onEnter() {
    ColorLayer::onEnter();
    Node* body = layout->GetUIComponent("centerNode");
    body->setScale(0.5f);
    body->runAction(engine::EaseElasticOut::create(engine::ScaleTo::create(0.5f, 1), 0.22f));
}

void HelpResultDialogLayer::OnTouchEnded(Touch*, Node* node) {
    const std::string name = Drelm::Framework::UI::Component::UIInputComponent::nameOf(node);
    if (name != "buttonOK" && name != "dialogClose") return;
    const RefPtr<HelpResultDialogLayer> kept = this;
    const Completion done = std::exchange(completion, nullptr);
    if (MainScene* scene = MainScene::currentScene()) scene->closeModal(this);
    if (done) done();
}

#include "Classes/View/Home/OperationExplanationDialog.h"

#include "Classes/View/Main/MainScene.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "libs/framework/UI/UINodeButton.h"
#include "platform/engine/action/Eases.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Listener.h"
#include "platform/engine/runtime/Director.h"

using Drelm::Framework::UI::Component::UINodeButton;

MyPageView::OperationExplanationDialog* MyPageView::OperationExplanationDialog::show() {
    auto* dialog = engine::make<OperationExplanationDialog>();
    if (!dialog) return nullptr;
    if (MainScene* scene = MainScene::currentScene())
        scene->showModal(dialog);
    else
        engine::Director::getInstance()->getRunningScene()->addChild(dialog);
    return dialog;
}

// Ahead of the team, which takes touches before everything else.
bool MyPageView::OperationExplanationDialog::init() {
    constexpr int kPriority = -110;
    if (!initWithColor({255, 255, 255, 204})) return false;
    contentLayer = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(
        "View/MagnifiedView_Operation_Vertical.ccbi");
    if (!contentLayer) return false;
    const Size window = engine::Director::getInstance()->getWinSize();
    contentLayer->setPosition(window.width / 2, window.height / 2);
    addChild(contentLayer);
    contentLayer->AddInputDelegate("close_button", this);
    if (auto* button = contentLayer->GetUIComponent<UINodeButton>("close_button"))
        button->setFixedPriority(kPriority - 1);
    touchListener = engine::TouchListener::create();
    touchListener->setSwallowTouches(true);
    touchListener->onTouchBegan = [](Touch*, Event*) { return true; };
    getEventDispatcher()->addListener(touchListener, kPriority);
    return true;
}

MyPageView::OperationExplanationDialog::~OperationExplanationDialog() {
    if (touchListener) getEventDispatcher()->removeListener(touchListener);
}

void MyPageView::OperationExplanationDialog::onEnter() {
    ColorLayer::onEnter();
    constexpr float kSeconds = 0.5f, kPeriod = 0.22f;
    contentLayer->setScale(0.5f);
    contentLayer->runAction(engine::EaseElasticOut::create(engine::ScaleTo::create(kSeconds, 1), kPeriod));
}

void MyPageView::OperationExplanationDialog::OnTouchEnded(Touch*, Node* node) {
    if (Drelm::Framework::UI::Component::UIInputComponent::nameOf(node) == "close_button") close();
}

void MyPageView::OperationExplanationDialog::close() {
    if (MainScene* scene = MainScene::currentScene())
        scene->closeModal(this);
    else
        removeFromParent();
}

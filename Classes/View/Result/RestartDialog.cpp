#include "Classes/View/Result/RestartDialog.h"

#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Result/TutorialBattleResultWeaponView.h"
#include "Classes/models/Guide/TutorialModel.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UIInputComponent.h"
#include "platform/engine/action/Eases.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/runtime/Director.h"

using Drelm::Framework::UI::Component::UIInputComponent;

BattleResultWeaponView::RestartDialog* BattleResultWeaponView::RestartDialog::show(const Chosen& chosen,
                                                                                   Node* owner) {
    if (TutorialModel::getRunningFunction() == TutorialModel::Function::Accessor)
        return TutorialBattleResultWeaponView::TutorialRestartDialog::show(chosen, owner);
    return present(engine::make<RestartDialog>(chosen), owner);
}

BattleResultWeaponView::RestartDialog* BattleResultWeaponView::RestartDialog::present(RestartDialog* dialog,
                                                                                      Node* owner) {
    if (!dialog) return nullptr;
    if (MainScene* scene = MainScene::currentScene())
        scene->showModal(dialog, owner);
    else
        engine::Director::getInstance()->getRunningScene()->addChild(dialog);
    return dialog;
}

bool BattleResultWeaponView::RestartDialog::init(const Chosen& chosen) {
    constexpr engine::Color4B kVeil(255, 255, 255, 204);
    if (!ColorLayer::initWithColor(kVeil)) return false;
    callback = chosen;
    contentLayer = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(
        "View/Common_UI_Dialog_QuestRetry.ccbi");
    if (!contentLayer) return false;
    contentLayer->setPosition(Vec2(getContentSize()) * 0.5f);
    addChild(contentLayer);
    for (const char* button : {"RetryNoChange", "RetryChange", "NextButton"})
        contentLayer->AddInputDelegate(button, this);
    contentLayer->setText("lab_Retry", Quorvane::Localized::textOf("BattleResultWeaponView", "RETRY"));
    setTouchMode(engine::TouchMode::oneByOne);
    setTouchEnabled(true);
    return true;
}

void BattleResultWeaponView::RestartDialog::onEnter() {
    constexpr float kSeconds = 0.5f, kPeriod = 0.22f;
    ColorLayer::onEnter();
    contentLayer->setScale(0.5f);
    contentLayer->runAction(engine::EaseElasticOut::create(engine::ScaleTo::create(kSeconds, 1), kPeriod));
}

void BattleResultWeaponView::RestartDialog::close() {
    MainScene* scene = MainScene::currentScene();
    if (scene && getParent() == scene)
        scene->closeModal(this);
    else
        removeFromParent();
}

void BattleResultWeaponView::RestartDialog::onKeyReleased(engine::KeyCode code, Event*) {
    if (code != engine::KeyCode::back) return;
    Quorvane::Internal::DeviceWrapper::showSystemMessage(
        Quorvane::Localized::textOf("MainScene", "MESSAGE_CANNOT_BACK"));
}

void BattleResultWeaponView::RestartDialog::OnTouchEnded(Touch*, Node* node) {
    callback(UIInputComponent::nameOf(node));
}

#include "Classes/View/Title/ConfirmDownloadDialog.h"

#include "Classes/View/Main/MainScene.h"
#include "Classes/models/Text/Formatter.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/View/Text/MultiColorLabel.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UIInputComponent.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/action/Eases.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Listener.h"
#include "platform/engine/runtime/Director.h"

#include <algorithm>
#include <utility>

using Drelm::Framework::UI::UILayer;
using Drelm::Framework::UI::Component::UIInputComponent;
using Quorvane::Localized;

bool DownloadQuestion::init(const std::string& file, std::vector<std::string> buttonNames, int cancel) {
    constexpr engine::Color4B kVeil(255, 255, 255, 204);
    if (!initWithColor(kVeil)) return false;
    dialogLayer = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(file);
    if (!dialogLayer) return false;
    dialogLayer->setPosition(Vec2(engine::Director::getInstance()->getWinSize() / 2));
    addChild(dialogLayer);
    buttons = std::move(buttonNames);
    cancelAnswer = cancel;
    for (const std::string& button : buttons) dialogLayer->AddInputDelegate(button, this);
    auto* touches = engine::TouchListener::create();
    touches->setSwallowTouches(true);
    touches->onTouchBegan = [this](Touch* touch, Event* event) { return onTouchBegan(touch, event); };
    getEventDispatcher()->addListener(touches, this);
    return true;
}

void DownloadQuestion::present(std::function<void(int)> answered) {
    callback = std::move(answered);
    if (MainScene* scene = MainScene::currentScene())
        scene->showModal(this);
    else if (Scene* running = engine::Director::getInstance()->getRunningScene())
        running->addChild(this);
}

void DownloadQuestion::onEnter() {
    ColorLayer::onEnter();
    dialogLayer->setScale(0.5f);
    dialogLayer->runAction(engine::EaseElasticOut::create(engine::ScaleTo::create(0.5f, 1), 0.22f));
}

void DownloadQuestion::setSize(const char* label, double bytes) {
    dialogLayer->setText(label, Formatter::toDownloadSize(bytes, Formatter::SizeUnit::KB));
}

void DownloadQuestion::OnTouchEnded(Touch*, Node* node) {
    const auto found = std::find(buttons.begin(), buttons.end(), UIInputComponent::nameOf(node));
    if (found != buttons.end()) answer(static_cast<int>(found - buttons.begin()));
}

void DownloadQuestion::onKeyReleased(engine::KeyCode key, Event*) {
    if (key != engine::KeyCode::back) return;
    if (cancelAnswer >= 0) return answer(cancelAnswer);
    Quorvane::Internal::DeviceWrapper::showSystemMessage(Localized::textOf("MainScene", "MESSAGE_CANNOT_BACK"));
}

// Two taps in one frame are one answer.
void DownloadQuestion::answer(int number) {
    const auto answered = std::exchange(callback, nullptr);
    if (!answered) return;
    RefPtr<DownloadQuestion> kept = this;
    answered(number);
    auto* scene = dynamic_cast<MainScene*>(getParent());
    scene ? scene->closeModal(this) : removeFromParent();
}

// ---- Everything, or the least ----

ConfirmDownloadDialog* ConfirmDownloadDialog::show(Callback callback, double allSize, double minSize) {
    auto* dialog = engine::make<ConfirmDownloadDialog>();
    if (!dialog) return nullptr;
    dialog->setDLSize(allSize, minSize);
    dialog->present([callback = std::move(callback)](int answer) {
        callback(static_cast<ConfirmButtonType>(answer));
    });
    return dialog;
}

bool ConfirmDownloadDialog::init() {
    if (!DownloadQuestion::init("View/Common_UI_Dialog_DataTraffic.ccbi",
                                {"btn_left", "btn_center", "btn_right"}, Cancel))
        return false;
    auto text = [](const char* key) {
        return Localized::textOf("TitleView", std::string("CONFIRM_RESOURCE_UPDATE_") + key);
    };
    for (const auto& [name, key] : {std::pair("all_size_label", "ALL_LABEL"), std::pair("min_size_label", "MIN_LABEL"),
                                    std::pair("labLeftBtn", "ALL_BUTTON"), std::pair("labCenterBtn", "MIN_BUTTON"),
                                    std::pair("labRightBtn", "CANCEL_BUTTON"), std::pair("Title", "TITLE")}) {
        if (dialogLayer->getOptionalComponent(name)) dialogLayer->setText(name, text(key));
    }
    constexpr engine::Color3B kInk(65, 66, 88);
    for (const auto& [name, key] :
         {std::pair("color_label_message", "MESSAGE"), std::pair("color_label_attention", "ATTENTION")}) {
        auto* label = dialogLayer->GetUIComponent<Quorvane::MultiColorLabel>(name);
        if (!label) continue;
        label->setDefaultColor(kInk);
        label->setString(text(key));
    }
    return true;
}

void ConfirmDownloadDialog::setDLSize(double allSize, double minSize) {
    setSize("all_download_size", allSize);
    setSize("min_download_size", minSize);
}

// ---- High resolution, or normal ----

ConfirmDownloadHighResolutionDialog* ConfirmDownloadHighResolutionDialog::show(Callback callback, double highSize,
                                                                               double normalSize) {
    auto* dialog = engine::make<ConfirmDownloadHighResolutionDialog>();
    if (!dialog) return nullptr;
    dialog->setDLSize(highSize, normalSize);
    dialog->present([callback = std::move(callback)](int answer) {
        callback(static_cast<ConfirmButtonType>(answer));
    });
    return dialog;
}

bool ConfirmDownloadHighResolutionDialog::init() {
    constexpr int kNoWayBack = -1;
    return DownloadQuestion::init("View/Common_UI_Dialog_High_Resolution_Select.ccbi",
                                  {"btn_high", "btn_normal"}, kNoWayBack);
}

void ConfirmDownloadHighResolutionDialog::setDLSize(double highSize, double normalSize) {
    setSize("high_data_download_size", highSize);
    setSize("normal_data_download_size", normalSize);
}

// How screens ask the player.
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Dialog/TutorialCustomDialogLayer.h"
#include "libs/Quorvane/Application/GameHooks.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/runtime/Director.h"

namespace {

std::string text(const char* key) {
    return Quorvane::Localized::textOf("DialogLayer", key);
}

}  // namespace

void DialogLayer::setDialogType(DialogType type) {
    const bool asks = type == DialogType::YesNo;
    setDialogType(type, text(asks ? "BUTTON_YES" : "BUTTON_OK"), text(asks ? "BUTTON_NO" : "BUTTON_CANCEL"),
                  "");
}

DialogLayer* DialogLayer::showDialog(const std::string& message, DialogType type, const std::string& caption1,
                                     const std::string& caption2, const std::string& caption3,
                                     const Receiver& receiver, Node* parent, bool animated, bool autoClose) {
    const auto dialog = RefPtr<DialogLayer>::adopt(
        TutorialCustomDialogLayer::isNeeded() ? new TutorialCustomDialogLayer : new DialogLayer);
    if (!dialog->init(message, receiver.target, receiver.selector, receiver.callback)) return nullptr;
    dialog->autoClose = autoClose;
    dialog->setDialogType(type, caption1, caption2, caption3);
    dialog->animated = animated;
    engine::pooled(dialog);
    dialog->show(parent);
    return dialog;
}

DialogLayer* DialogLayer::showZeroButtonDialog(const std::string& message, Node* parent, bool animated,
                                               bool autoClose) {
    return showDialog(message, DialogType::ZeroButton, "", "", "", nullptr, parent, animated, autoClose);
}

DialogLayer* DialogLayer::showOneButtonDialog(const std::string& message, const std::string& caption,
                                              const Receiver& receiver, Node* parent, bool animated,
                                              bool autoClose) {
    return showDialog(message, DialogType::OneButton, caption, "", "", receiver, parent, animated, autoClose);
}

DialogLayer* DialogLayer::showTwoButtonDialog(const std::string& message, const std::string& caption1,
                                              const std::string& caption2, const Receiver& receiver,
                                              Node* parent, bool animated, bool autoClose) {
    return showDialog(message, DialogType::TwoButton, caption1, caption2, "", receiver, parent, animated,
                      autoClose);
}

DialogLayer* DialogLayer::showThreeButtonDialog(const std::string& message, const std::string& caption1,
                                                const std::string& caption2, const std::string& caption3,
                                                const Receiver& receiver, Node* parent, bool animated,
                                                bool autoClose) {
    return showDialog(message, DialogType::ThreeButton, caption1, caption2, caption3, receiver, parent,
                      animated, autoClose);
}

DialogLayer* DialogLayer::showOKDialog(const std::string& message, const Receiver& receiver, Node* parent,
                                       bool animated, bool autoClose) {
    return showDialog(message, DialogType::OK, text("BUTTON_OK"), "", "", receiver, parent, animated,
                      autoClose);
}

DialogLayer* DialogLayer::showOKCancelDialog(const std::string& message, const Receiver& receiver,
                                             Node* parent, bool animated, bool autoClose) {
    return showDialog(message, DialogType::OKCancel, text("BUTTON_OK"), text("BUTTON_CANCEL"), "", receiver,
                      parent, animated, autoClose);
}

DialogLayer* DialogLayer::showYesNoDialog(const std::string& message, const Receiver& receiver, Node* parent,
                                          bool animated, bool autoClose) {
    return showDialog(message, DialogType::YesNo, text("BUTTON_YES"), text("BUTTON_NO"), "", receiver, parent,
                      animated, autoClose);
}

DialogLayer* DialogLayer::showCancelOKDialog(const std::string& message, const Callback& callback,
                                             Node* parent, bool animated) {
    return showDialog(message, DialogType::CancelOK, text("BUTTON_OK"), text("BUTTON_CANCEL"), "", callback,
                      parent, animated);
}

DialogLayer* DialogLayer::showCustomButtonDialog(const std::string& message, const std::string& pictureFile,
                                                 const Receiver& receiver, Node* parent, bool animated,
                                                 bool autoClose) {
    DialogLayer* dialog = showOneButtonDialog(message, "", receiver, parent, animated, autoClose);
    Node* button = dialog ? dialog->layout->GetUIComponent("btnCenter1") : nullptr;
    if (!button) return dialog;
    auto* picture = engine::Sprite::create(pictureFile);
    picture->setPosition(Vec2(picture->getContentSize()) * 0.5f);
    button->removeAllChildren();
    button->addChild(picture);
    button->setContentSize(picture->getContentSize());
    return dialog;
}

DialogLayer* DialogLayer::showFatalErrorDialog() {
    DialogLayer* dialog = showOKDialog(text("FATAL_ERROR"), nullptr);
    if (dialog) dialog->setTarget(dialog, static_cast<Selector>(&DialogLayer::goBackToTitle));
    return dialog;
}

void DialogLayer::goBackToTitle(DialogLayerBase*, ButtonID) {
    if (Scene* title = Quorvane::GameHooks::shared().createTitleScene())
        engine::Director::getInstance()->replaceScene(
            engine::FadeTransition::create(0.5f, title, engine::Color3B::white));
}

#include "Classes/View/Dialog/AnimationDialogLayer.h"

#include "libs/Quorvane/Text/Localized.h"
#include "platform/engine/base/Make.h"

AnimationDialogLayer* AnimationDialogLayer::showDialog(
    Node* animation, const std::string& message, DialogType type, const std::string& caption1,
    const std::string& caption2, const std::string& caption3, const Callback& callback, const Size& size,
    const engine::Color4B& color, const std::string& title, bool closeButtonVisible, Node* parent) {
    auto* dialog = engine::make<AnimationDialogLayer>(animation, message, callback);
    if (!dialog) return nullptr;
    dialog->setDialogType(type, caption1, caption2, caption3);
    dialog->setDialogSize(size);
    dialog->setTitle(title);
    dialog->setCloseButtonVisible(closeButtonVisible);
    dialog->setBackgroundColor(color);
    dialog->show(parent);
    return dialog;
}

AnimationDialogLayer* AnimationDialogLayer::showCancelDialog(Node* animation, const std::string& message,
                                                             const Callback& callback, const Size& size,
                                                             const engine::Color4B& color,
                                                             const std::string& title,
                                                             bool closeButtonVisible, Node* parent) {
    return showDialog(animation, message, DialogType::OK,
                      Quorvane::Localized::textOf("DialogLayer", "BUTTON_CANCEL"), "", "", callback, size,
                      color, title, closeButtonVisible, parent);
}

bool AnimationDialogLayer::init(Node* node, const std::string& message, const Callback& callback) {
    if (!DialogLayer::init(message, nullptr, nullptr, callback)) return false;
    animation = node;
    contents->getParent()->addChild(animation);
    return true;
}

// The animation takes the upper part of the message's room.
void AnimationDialogLayer::setDialogSize(const Size& size) {
    DialogLayer::setDialogSize(size);
    if (!animation) return;
    const Size room = contents->getContentSize();
    contents->setContentSize(Size(room.width, room.height - animation->getContentSize().height));
    placeMessage();
    const Vec2 anchor = contents->getAnchorPoint();
    const Vec2 corner(contents->getPositionX() - room.width * anchor.x,
                      contents->getPositionY() + contents->getContentSize().height * (1 - anchor.y));
    animation->setPosition(corner + animation->getAnchorPointInPoints());
}

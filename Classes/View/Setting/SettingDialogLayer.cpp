/*
 * Frame and helpers shared by the setting dialogs. show makes the dialog, lets it build itself and
 * then presents it; build calls buildFrame first, since the helpers that add switches or texts
 * need the layout and section it sets. A tap on an answer button goes through allows, and a
 * permitted one reaches closed and then the caller's callback. Handlers for controls are wrapped
 * in small objects, because a control calls a member function and can't take a std::function.
 */
#include "Classes/View/Setting/SettingDialogLayer.h"

#include "Classes/View/Widget/Button/ToggleButton.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/View/Text/MultiColorLabel.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UIInputComponent.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/text/Label.h"
#include "platform/engine/widget/Control.h"

#include <algorithm>

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;

// Controls call member functions only.
class SettingDialogLayer::Listener : public Ref {
public:
    explicit Listener(std::function<void(Ref*)> function) : function(std::move(function)) {}
    void call(Ref* control, engine::ControlEvent) { function(control); }

private:
    std::function<void(Ref*)> function;
};

bool SettingDialogLayer::buildFrame(const Frame& frame, const engine::Color4B& background) {
    section = frame.section;
    const Captions& captions = frame.captions;
    const char* words = captions.section ? captions.section : section;
    okCaption = Quorvane::Localized::textOf(words, captions.ok);
    cancelCaption = Quorvane::Localized::textOf(words, captions.cancel);
    auto answered = [this](auto*, ButtonID button) {
        // Comes before the callback, which thus finds whatever closed has stored.
        closed(button);
        if (afterAnswer) afterAnswer();
    };
    if (!init("", nullptr, nullptr, answered)) return false;
    setBackgroundColor(background);
    setDialogSize(frame.size);
    messageLabel->setVisible(false);
    options = CCBManager::getInstance()->readFile<UILayer>(frame.layout);
    if (!options) return false;
    const Size room = contents->getContentSize();
    options->setPosition(contents->getPosition() + Vec2(room.width / 2, room.height / 2) + frame.offset);
    layout->addChild(options);
    return true;
}

void SettingDialogLayer::showButtons() {
    setDialogType(DialogType::OKCancel, okCaption, cancelCaption, "");
}

void SettingDialogLayer::OnTouchEnded(Touch* touch, Node* node) {
    const std::string name = Drelm::Framework::UI::Component::UIInputComponent::nameOf(node);
    // Nodes without a name and those named dialogClose or hint go straight to the base class,
    // without asking allows.
    const bool isAnswer = !name.empty() && name != "dialogClose" && name != "hint";
    if (isAnswer && (loading || !allows(static_cast<ButtonID>(node->getTag())))) return;
    DialogLayer::OnTouchEnded(touch, node);
}

SettingDialogLayer* SettingDialogLayer::present() {
    showButtons();
    // show's RefPtr lets go when show returns. The added hold, given back by the autorelease pool,
    // keeps the pointer good for the caller until then.
    retain();
    autorelease();
    DialogLayerBase::show();
    return this;
}

void SettingDialogLayer::adjustScale(Node* node) {
    const Size room = node->getParent()->getContentSize(), size = node->getContentSize();
    // The smaller ratio keeps the whole node inside: a node of 80 by 50 in a room of 100 by 40
    // gives min(1.25, 0.8) = 0.8. Smaller nodes grow. It needs a parent, so place calls it after
    // addChild.
    node->setScale(std::min(room.width / size.width, room.height / size.height));
}

bool SettingDialogLayer::place(engine::Control* control, const char* anchor,
                               std::function<void(Ref*)> changed) {
    Node* node = options->GetUIComponent(anchor);
    if (!node || !control) return false;
    const Size room = node->getContentSize();
    control->setPosition(room.width / 2, room.height / 2);
    node->addChild(control);
    adjustScale(control);
    if (changed) {
        auto listener = RefPtr<Listener>::adopt(new Listener(std::move(changed)));
        // Held here so that it lives as long as the dialog.
        listeners.pushBack(listener);
        control->addTarget(listener, static_cast<engine::ControlHandler>(&Listener::call),
                           engine::ControlEvent::valueChanged);
    }
    return true;
}

ToggleButton* SettingDialogLayer::addSwitch(const char* anchor, bool on, std::function<void(bool)> changed) {
    ToggleButton* button = ToggleButton::create();
    // Set before the handler is attached, so the first state doesn't count as a change.
    if (button) button->setOn(on);
    std::function<void(Ref*)> tell;
    if (changed) tell = [changed](Ref* control) { changed(static_cast<ToggleButton*>(control)->isOn()); };
    return place(button, anchor, tell) ? button : nullptr;
}

std::string SettingDialogLayer::text(const char* key) const {
    return Quorvane::Localized::textOf(section, key);
}

engine::Label* SettingDialogLayer::say(const char* label, const char* key) {
    auto* found = options->GetUIComponent<engine::Label>(label);
    if (found) found->setString(text(key));
    return found;
}

/*
 * Builds the common dialog around one or two edit boxes and hands their text to the caller along
 * with the button. Each show function goes the same way: make wraps the caller's function, the
 * boxes are added, and present puts the dialog on screen. The boxes are remembered in members
 * because the answer arrives later and reads them through the dialog pointer it is given. Only the
 * extension dialog has a validator, which sees a tap before the common dialog does and can swallow
 * it.
 */
#include "Classes/View/Dialog/TextBoxDialogLayer.h"

#include "libs/Quorvane/View/Text/MultiColorLabel.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UIInputComponent.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/drawing/NineSlice.h"
#include "platform/engine/widget/EditBox.h"

using Drelm::Framework::UI::UILayer;
using Drelm::Framework::UI::Component::UIInputComponent;
using engine::EditBox;

namespace {

// For the dialogs that put their boxes straight into the contents; a layout's own node gives the
// size otherwise.
constexpr Size kBox(377, 43);

}  // namespace

// Returns a dialog without a box and not yet shown: the caller has to add the box before present,
// since the answer reads from it. The function passed in is called unchecked, so it must not be
// empty.
TextBoxDialogLayer* TextBoxDialogLayer::make(const Callback& answered, const engine::Color4B& veil) {
    auto* dialog = engine::make<TextBoxDialogLayer>("", nullptr, nullptr,
                                                    [answered](DialogLayerBase* dialog, ButtonID button) {
                                                        // The back key is no answer.
                                                        if (!static_cast<DialogLayer*>(dialog)->isCanceled())
                                                            answered(dialog, button);
                                                    });
    if (dialog) dialog->setBackgroundColor(veil);
    return dialog;
}

void TextBoxDialogLayer::present() {
    setDialogType(DialogType::OKCancel);
    show();
}

// `height`: where in its place, from 0 at the bottom to 1.
EditBox* TextBoxDialogLayer::addBox(Node* place, const Size& size, float height) {
    constexpr engine::Color3B kColor(65, 66, 88);
    auto* made = EditBox::create(size, engine::NineSlice::create("00_common/bgi_BasicForm.png"));
    made->setFont("00_common/FZY3B--B51-0.ttf", 22);
    made->setFontColor(kColor);
    made->setInputMode(engine::EditBoxInputMode::singleLine);
    made->setReturnType(engine::EditBoxReturnType::done);
    // The position is the box's middle: in a place 200 high, 0.75 puts it at 150 and 0.25 at 50.
    made->setPosition(place->getContentSize().width / 2, place->getContentSize().height * height);
    place->addChild(made);
    return made;
}

// Swaps the message for a layout and lays the box over its node "edit_box", at that node's size.
// Null when the layout can't be read or has no such node; box is unset then, and the dialog must
// not be presented.
UILayer* TextBoxDialogLayer::showIn(const std::string& layoutFile, const std::string& placeholder) {
    messageLabel->setVisible(false);
    auto* content = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(layoutFile);
    Node* place = content ? content->GetUIComponent("edit_box") : nullptr;
    if (!place) return nullptr;
    setContent(content);
    box = addBox(place, place->getContentSize(), 0.5f);
    box->setPlaceHolder(placeholder);
    return content;
}

TextBoxDialogLayer* TextBoxDialogLayer::showDialog(const std::string& text, const Answered& answered,
                                                   const engine::Color4B& veil) {
    auto* dialog = make(
        [answered](DialogLayerBase* dialog, ButtonID button) {
            // Read at the moment of the answer, so the caller gets what the player left in the
            // box, not the text it started with.
            answered(dialog, button, static_cast<TextBoxDialogLayer*>(dialog)->box->getText());
        },
        veil);
    if (!dialog) return nullptr;
    dialog->box = dialog->addBox(dialog->contents, kBox, 0.5f);
    dialog->box->setText(text);
    dialog->present();
    return dialog;
}

// Works as showDialog does, with both texts in one answer, whichever of them was changed.
TextBoxDialogLayer* TextBoxDialogLayer::showTwoBoxDialog(const std::string& first, const std::string& second,
                                                         const AnsweredTwice& answered,
                                                         const engine::Color4B& veil) {
    auto* dialog = make(
        [answered](DialogLayerBase* dialog, ButtonID button) {
            auto* mine = static_cast<TextBoxDialogLayer*>(dialog);
            answered(dialog, button, mine->box->getText(), mine->secondBox->getText());
        },
        veil);
    if (!dialog) return nullptr;
    // Heights count from the bottom, so the first text stands above the second.
    dialog->box = dialog->addBox(dialog->contents, kBox, 0.75f);
    dialog->box->setText(first);
    dialog->secondBox = dialog->addBox(dialog->contents, kBox, 0.25f);
    dialog->secondBox->setText(second);
    dialog->present();
    return dialog;
}

TextBoxDialogLayer* TextBoxDialogLayer::showDialogWithCaption(const std::string& caption,
                                                              const std::string& placeholder,
                                                              const Answered& answered,
                                                              const engine::Color4B& veil) {
    auto* dialog = make(
        [answered](DialogLayerBase* dialog, ButtonID button) {
            answered(dialog, button, static_cast<TextBoxDialogLayer*>(dialog)->box->getText());
        },
        veil);
    // One null covers both failures, no dialog and no usable layout; in either case nothing is
    // shown.
    UILayer* content = dialog ? dialog->showIn("View/Unit_Formation_Changename.ccbi", placeholder) : nullptr;
    if (!content) return nullptr;
    content->setText("message", caption);
    dialog->present();
    return dialog;
}

TextBoxDialogLayer* TextBoxDialogLayer::showExtensionDialog(const std::string& placeholder,
                                                            const Answered& answered,
                                                            const Validator& validator,
                                                            const engine::Color4B& veil,
                                                            const std::string& layoutFile, int maxLength) {
    auto* dialog = make(
        [answered](DialogLayerBase* dialog, ButtonID button) {
            answered(dialog, button, static_cast<TextBoxDialogLayer*>(dialog)->box->getText());
        },
        veil);
    if (!dialog || !dialog->showIn(layoutFile, placeholder)) return nullptr;
    // Possible only after showIn, which creates the box.
    dialog->box->setMaxLength(maxLength);
    dialog->validator = validator;
    dialog->present();
    return dialog;
}

// Asks the validator before the common dialog handles the tap. Returning early means that the tap
// never gets there, so the dialog stays open with the text still in its box.
void TextBoxDialogLayer::OnTouchEnded(Touch* touch, Node* node) {
    const std::string name = UIInputComponent::nameOf(node);
    // Nodes without a name, the close button and the hint aren't answers, so they pass without
    // being checked. For the others the node's tag is taken as the button's ID.
    const bool isAnswer = !name.empty() && name != "dialogClose" && name != "hint";
    if (isAnswer && validator && !validator(this, static_cast<ButtonID>(node->getTag()), box->getText()))
        return;
    DialogLayer::OnTouchEnded(touch, node);
}

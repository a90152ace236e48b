/*
 * Builds message dialogs with a text and a row of buttons, measured from the text where no height
 * is given. The three show functions make the dialog, add its buttons and call show, in that
 * order, because the buttons are placed when the dialog first enters. Each button carries its
 * ButtonID as its tag, which is how a press, the back key and a replacement find out which button
 * is meant. Positions count from the dialog's centre.
 */
#include "libs/Quorvane/View/Dialog/SimpleDialogLayerBase.h"

#include "libs/Quorvane/View/Button.h"
#include "libs/Quorvane/View/LabelFactory.h"
#include "platform/engine/base/Make.h"

#include <algorithm>
#include <cstdlib>

namespace Quorvane {
namespace {

constexpr float kMargin = 30, kUsualWidth = 500, kLeastHeight = 350, kButtonGap = 40;
constexpr const char* kButtonImage = "dialog/ButtonBaseActive.png";

}  // namespace

SimpleDialogLayerBase* SimpleDialogLayerBase::showOKDialog(const Size& size, const std::string& text,
                                                           Ref* target, Selector selector) {
    auto* dialog = engine::make<SimpleDialogLayerBase>(size, text, target, selector);
    if (!dialog) return nullptr;
    dialog->addButton("OK", kButtonImage, OK)->show();
    return dialog;
}

SimpleDialogLayerBase* SimpleDialogLayerBase::showOKCancelDialog(const Size& size, const std::string& text,
                                                                 Ref* target, Selector selector) {
    auto* dialog = engine::make<SimpleDialogLayerBase>(size, text, target, selector);
    if (!dialog) return nullptr;
    // The button added first stands on the left.
    dialog->addButton("キャンセル", kButtonImage, Cancel)->addButton("OK", kButtonImage, OK)->show();
    return dialog;
}

SimpleDialogLayerBase* SimpleDialogLayerBase::showYesNoDialog(const Size& size, const std::string& text,
                                                              Ref* target, Selector selector) {
    auto* dialog = engine::make<SimpleDialogLayerBase>(size, text, target, selector);
    if (!dialog) return nullptr;
    dialog->addButton("いいえ", kButtonImage, No)->addButton("はい", kButtonImage, Yes)->show();
    return dialog;
}

SimpleDialogLayerBase::SimpleDialogLayerBase() = default;
SimpleDialogLayerBase::~SimpleDialogLayerBase() = default;

bool SimpleDialogLayerBase::init(Ref*, Selector) {
    // A dialog of this kind needs a size and a text, so init with a target alone ends the program.
    std::abort();
}

bool SimpleDialogLayerBase::init(const Size& size, const std::string& text, Ref* receiver, Selector member) {
    if (!DialogLayerBase::init(receiver, member)) return false;
    // Fills all three fields; the background, the label and later the buttons are laid out from
    // them.
    determineSize(size, text, dialogSize, contentRect, textSize);
    backgroundNode = getBackgroundNode(dialogSize);
    content->addChild(backgroundNode, 0);
    buttonsLayer = engine::Layer::create();
    content->addChild(buttonsLayer, 1);
    auto* label =
        LabelFactory::create(text, fontSize, textSize, engine::HAlign::center, engine::VAlign::center);
    // contentRect counts from the dialog's lower left corner, while content has its origin in the
    // centre, hence the half height taken off. A dialog 350 high has its text begin at 30 + 290 -
    // 175 = 145.
    const float top = contentRect.origin.y + contentRect.size.height - dialogSize.height / 2;
    label->setPosition(0, top - textSize.height / 2);
    buttonsLayer->addChild(label);
    return true;
}

// ---- Sizes ----

void SimpleDialogLayerBase::determineSize(const Size& requested, const std::string& text, Size& dialog,
                                          Rect& inner, Size& message) {
    const float width = requested.width != 0 ? requested.width : kUsualWidth;
    // Three margins, above the text, between text and buttons and below the buttons, plus the row
    // of buttons.
    const float bands = 3 * kMargin + buttonAreaHeight;
    // A given height is kept and the text gets what the bands leave. A height of 0 means as high
    // as the text needs.
    if (requested.height != 0) {
        dialog = Size(width, requested.height);
        message = Size(width - 2 * kMargin, requested.height - bands);
    } else {
        // This label is made only to be measured: its width is fixed, 440 for the usual 500, and
        // its height of 0 leaves that open.
        message = LabelFactory::create(text, fontSize, Size(width - 2 * kMargin, 0), engine::HAlign::center,
                                       engine::VAlign::center)
                      ->getContentSize();
        dialog = Size(message.width + 2 * kMargin, message.height + bands);
    }
    // Applies to given and measured heights alike. The text area grows with the dialog, so the
    // centred text stays in the middle of its space.
    if (dialog.height < kLeastHeight) {
        dialog.height = kLeastHeight;
        message = Size(dialog.width - 2 * kMargin, kLeastHeight - bands);
    }
    inner = Rect(kMargin, kMargin, dialog.width - 2 * kMargin, dialog.height - 2 * kMargin);
}

Node* SimpleDialogLayerBase::getBackgroundNode(const Size&) {
    return Node::create();
}

// ---- Buttons ----

SimpleDialogLayerBase* SimpleDialogLayerBase::addButton(const std::string& text, const std::string& image,
                                                        ButtonID id) {
    // A second button with the same id replaces the first. It must leave both lists, or
    // layoutButtons would still count it.
    if (auto* old = buttonsLayer->getChildByTag<Button*>(id)) {
        buttons.eraseObject(old);
        buttonsLayer->removeChild(old);
    }
    Button* button = getButtonNode(text, image, id);
    buttonsLayer->addChild(button);
    buttons.pushBack(button);
    return this;
}

Button* SimpleDialogLayerBase::getButtonNode(const std::string& text, const std::string& image, ButtonID id) {
    Button* button = Button::create();
    if (!text.empty()) button->setText(text);
    // Set after the text, so the button ends up with the picture's size; if the picture can't be
    // loaded, the text's size remains.
    if (!image.empty()) button->setImageFile(image);
    button->setTag(id);
    // The cast turns a member of this class into one of Ref, which holds only because the target
    // passed along is this same dialog.
    button->setTarget(this, static_cast<Button::Handler>(&SimpleDialogLayerBase::buttonClicked));
    return button;
}

void SimpleDialogLayerBase::layoutButtons(float buttonWidth, float buttonHeight) {
    // For a dialog 350 high and buttons 80 high this is -175 + 30 + 40 = -105, which leaves the
    // margin free below them.
    const float y = -dialogSize.height / 2 + kMargin + buttonHeight / 2;
    // Half the distance between the two centres: buttons 200 wide stand at -120 and 120, with the
    // gap of 40 between their edges.
    const float beside = (buttonWidth + kButtonGap) / 2;
    if (buttons.size() == 1) buttons.front()->setPosition(0, y);
    // Only one or two buttons are placed here; other numbers keep the positions they have.
    if (buttons.size() != 2) return;
    buttons.front()->setPosition(-beside, y);
    buttons.back()->setPosition(beside, y);
}

void SimpleDialogLayerBase::dialogWillShow() {
    // Width and height are the largest found among the buttons, not necessarily of the same one,
    // so that buttons of unequal size share one row without overlapping.
    Size largest;
    for (const Button* button : buttons) {
        const Size size = button->getContentSize();
        largest = Size(std::max(largest.width, size.width), std::max(largest.height, size.height));
    }
    layoutButtons(largest.width, largest.height);
    DialogLayerBase::dialogWillShow();
}

// ---- Answers ----

void SimpleDialogLayerBase::buttonClicked(Ref* sender) {
    // The dialog is already closing when the target hears of the button.
    close();
    report(static_cast<ButtonID>(static_cast<Button*>(sender)->getTag()));
}

void SimpleDialogLayerBase::onKeyReleased(engine::KeyCode code, Event* event) {
    DialogLayerBase::onKeyReleased(code, event);
    if (code != engine::KeyCode::back) return;
    // The back key gives the first of these answers that the dialog has a button for: No in a
    // yes/no dialog, OK where that is the only button. With none of them it closes without a
    // report.
    for (ButtonID id : {Cancel, No, OK}) {
        if (buttonsLayer->getChildByTag(id)) return report(id);
    }
}

}  // namespace Quorvane

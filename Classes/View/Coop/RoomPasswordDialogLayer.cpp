/*
 * Asks for a room's password in a dialog with OK and Cancel, and holds OK back until enough
 * characters are entered. The input field is made by a static function that needs no dialog, so
 * the filter dialog uses the same field in its own layout. The text stays in the field, from which
 * the caller reads it.
 */
#include "Classes/View/Coop/RoomPasswordDialogLayer.h"

#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/View/Text/MultiColorLabel.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UIInputComponent.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/drawing/NineSlice.h"
#include "platform/engine/widget/EditBox.h"

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;
using Drelm::Framework::UI::Component::UIInputComponent;

namespace {

// Serves both as the field's greatest length and as the least that OK accepts, so only exactly
// this length gets through.
constexpr int kDigits = 4;

std::string text(const char* key) {
    return Quorvane::Localized::textOf("RoomPasswordDialogLayer", key);
}

}  // namespace

RoomPasswordDialogLayer* RoomPasswordDialogLayer::showDialog(const Receiver& receiver,
                                                             const engine::Color4B& veil) {
    auto* dialog = engine::make<RoomPasswordDialogLayer>(receiver, veil);
    if (!dialog) return nullptr;
    dialog->setDialogType(DialogType::OKCancel, text("OK"), text("CANCEL"), "");
    dialog->show();
    return dialog;
}

bool RoomPasswordDialogLayer::init(const Receiver& receiver, const engine::Color4B& veil) {
    const Size kSize(528, 411);
    if (!DialogLayer::init("", receiver.target, receiver.selector, receiver.callback)) return false;
    setDialogSize(kSize);
    setBackgroundColor(veil);
    messageLabel->setVisible(false);
    auto* board = CCBManager::getInstance()->readFile<UILayer>("View/Quest_WatchwordsDialog.ccbi");
    // The field sits in this layout; without it init() fails and showDialog() returns null.
    if (!board) return false;
    board->setPosition(contents->getPosition() + Vec2(contents->getContentSize()) * 0.5f - Vec2(0, 30));
    layout->addChild(board);
    box = addPasswordBox(board);
    return true;
}

engine::EditBox* RoomPasswordDialogLayer::addPasswordBox(UILayer* layout) {
    constexpr engine::Color3B kInk(65, 66, 88), kOff(145, 145, 156);
    constexpr const char *kFont = "00_common/FZY3B--B51-0.ttf", *kBoard = "00_common/bgi_BasicForm.png";
    constexpr float kFontSize = 25;
    // The layout must have this node. The field takes its size and is centred in it, so the layout
    // alone decides where and how large it is.
    Node* place = layout->GetUIComponent("editboxAnchor");
    // The disabled look is the same picture, coloured grey and made paler. The filter dialog shows
    // it while the room isn't for friends.
    auto* disabled = engine::NineSlice::create(kBoard);
    disabled->setColor(kOff);
    disabled->setOpacity(90);
    auto* made =
        engine::EditBox::create(place->getContentSize(), engine::NineSlice::create(kBoard), disabled);
    made->setFont(kFont, kFontSize);
    made->setFontColor(kInk);
    made->setPlaceholderFont(kFont, kFontSize);
    made->setPlaceHolder(text("PLACE_HOLDER"));
    made->setMaxLength(kDigits);
    // This chooses the kind of keyboard and is no check of the text, so a caller who needs digits
    // has to test for them.
    made->setInputMode(engine::EditBoxInputMode::decimal);
    made->setReturnType(engine::EditBoxReturnType::done);
    made->setPosition(Vec2(place->getContentSize()) * 0.5f);
    place->addChild(made);
    return made;
}

// The field is a child of the dialog's layout, so this must be read while the dialog still exists.
std::string RoomPasswordDialogLayer::getInputedRoomPassword() const {
    return box->getText();
}

void RoomPasswordDialogLayer::OnTouchEnded(Touch* touch, Node* node) {
    box->closeKeyboard();
    // Only the OK button is held back: "12" brings the error, and the return keeps this dialog
    // open for another try. Cancel passes on to the base whatever has been entered.
    if (UIInputComponent::nameOf(node) == "btnLeft2" && box->getText().size() < kDigits) {
        showOKDialog(text("PASSWORD_LENGTH_ERROR"), nullptr);
        return;
    }
    DialogLayer::OnTouchEnded(touch, node);
}

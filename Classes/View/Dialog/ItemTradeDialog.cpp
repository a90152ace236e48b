/*
 * Builds a dialog from the layout file, fills it with a reward's picture, a title and a text, and
 * reports the answer through a callback. Both show methods go through make(), which fills the
 * dialog only once init() has succeeded, then choose the buttons and show it. The setters write
 * straight into the layout that init() has read.
 */
#include "Classes/View/Dialog/ItemTradeDialog.h"

#include "Classes/View/Widget/Thumbnail/RewardPicture.h"
#include "Classes/models/Gift/GiftItemModel.h"
#include "libs/Quorvane/View/Text/MultiColorLabel.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"

using Drelm::Framework::UI::UILayer;

ItemTradeDialog* ItemTradeDialog::make(GiftItemModel* model, const std::string& title,
                                       const std::string& text, const Result& result) {
    // The result goes in here, because init() wraps it into the base class's button callback.
    auto* dialog = engine::make<ItemTradeDialog>(result);
    if (!dialog) return nullptr;
    dialog->setModel(model);
    dialog->setItemTitle(title);
    dialog->setDescription(text);
    return dialog;
}

ItemTradeDialog* ItemTradeDialog::showOKDialog(Node*, GiftItemModel* model, const std::string& title,
                                               const std::string& description, const Result& result) {
    ItemTradeDialog* dialog = make(model, title, description, result);
    if (!dialog) return nullptr;
    dialog->setDialogType(DialogType::OK);
    dialog->show();
    return dialog;
}

ItemTradeDialog* ItemTradeDialog::showYesNoDialog(Node*, GiftItemModel* model, const std::string& title,
                                                  const std::string& description, const Result& result) {
    ItemTradeDialog* dialog = make(model, title, description, result);
    if (!dialog) return nullptr;
    dialog->setDialogType(DialogType::YesNo);
    dialog->show();
    return dialog;
}

bool ItemTradeDialog::init(const Result& result) {
    // Takes its own copy of the result, which has to last until a button is pressed. An empty one
    // is allowed and means that nobody waits for the answer.
    auto answered = [result](DialogLayerBase* dialog, ButtonID button) {
        // The same test serves both kinds of dialog: OK and Yes accept, whatever else comes
        // refuses.
        if (result)
            result(static_cast<ItemTradeDialog*>(dialog), button == OK || button == Yes ? Accepted : Refused);
    };
    if (!DialogLayer::init("", nullptr, nullptr, answered)) return false;
    offer = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>("View/ItemTradeDialog.ccbi");
    description = offer ? offer->GetUIComponent<Quorvane::MultiColorLabel>("description") : nullptr;
    // Covers a missing layout as well as a layout without the label, so that the setters needn't
    // check either.
    if (!description) return false;
    description->setDefaultColor({65, 66, 88});
    description->setDefaultSize(20);
    description->setDimensions(440, 110);
    description->setHorizontalAlignment(engine::HAlign::center);
    // Last, so that a failed init() leaves no half-made content in the dialog.
    setContent(offer);
    return true;
}

void ItemTradeDialog::setModel(GiftItemModel* model) {
    if (model) showReward(offer, *model);
}

void ItemTradeDialog::setItemTitle(const std::string& text) {
    offer->setText("title", text);
}

void ItemTradeDialog::setDescription(const std::string& text) {
    description->setString(text);
}

/*
 * Builds the OK dialog that shows a product's picture and title with a message beneath.
 * showOKDialog makes it and shows it over the store screen; init hides the dialog's usual label
 * and puts a board loaded from a layout in its place. The closed callback runs when the dialog is
 * answered.
 */
#include "Classes/View/ItemStore/ExchangeDialog.h"

#include "Classes/View/ItemStore/ProductRow.h"
#include "Classes/models/Text/Formatter.h"
#include "libs/Quorvane/View/Text/MultiColorLabel.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/drawing/NineSlice.h"

using Drelm::Framework::UI::UILayer;

ItemStoreView::ExchangeDialog* ItemStoreView::ExchangeDialog::showOKDialog(ItemStoreView* screen,
                                                                           ItemStoreProductModel* product,
                                                                           const std::string& message,
                                                                           std::function<void()> closed) {
    auto* dialog = engine::make<ExchangeDialog>(product, message, std::move(closed));
    if (!dialog) return nullptr;
    dialog->setDialogType(DialogType::OK);
    dialog->show(nullptr, screen);
    return dialog;
}

bool ItemStoreView::ExchangeDialog::init(ItemStoreProductModel* product, const std::string& message,
                                         std::function<void()> closed) {
    constexpr float kRaised = 20;
    auto answered = [closed = std::move(closed)](auto*, auto) {
        // An empty std::function throws when called, so callers may pass none.
        if (closed) closed();
    };
    if (!DialogLayer::init("", nullptr, nullptr, answered)) return false;
    setDialogSize(Size(528, 490));
    setBackgroundColor({255, 255, 255, 204});
    messageLabel->setVisible(false);
    auto* board = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(
        "View/MyPage_MissionDialog.ccbi");
    // A missing layout makes init fail, and showOKDialog then returns null, so callers have to
    // check.
    if (!board) return false;
    // Half the frame's size leads to its middle, plus 20 upwards: for a frame of 528 by 490, 264
    // across and 265 up.
    board->setPosition(frame->getPosition() + Vec2(frame->getContentSize()) * 0.5f + Vec2(0, kRaised));
    layout->addChild(board);
    showProduct(board, *product);
    board->setText("title", Formatter::getGiftTitleFrom(product));
    auto* text =
        Quorvane::MultiColorLabel::createInPlaceOf(board->GetUIComponent<engine::Label>("description"));
    text->setHorizontalAlignment(engine::HAlign::center);
    text->setString(message);
    return true;
}

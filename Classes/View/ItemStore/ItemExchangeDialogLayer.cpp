/*
 * Lets the player choose a quantity with a slider and shows what it will cost. init loads the
 * board, limits the slider to getMost() and draws the first state; each move of the slider then
 * comes back through refleshDisplay, which updates the labels and writes the quantity into the
 * product. On Yes that same product goes to the screen's requestExchange, so the product itself
 * carries the chosen count.
 */
#include "Classes/View/ItemStore/ItemExchangeDialogLayer.h"

#include "Classes/View/Dialog/CountSlider.h"
#include "Classes/View/ItemStore/ProductRow.h"
#include "Classes/models/Text/Formatter.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/String.h"
#include "libs/Quorvane/View/Text/MultiColorLabel.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/drawing/NineSlice.h"

#include <algorithm>

using Drelm::Framework::UI::UILayer;
using Quorvane::Localized;

static std::string text(const char* key) {
    return Localized::textOf("ItemStoreDialogLayer", key);
}

ItemExchangeDialogLayer* ItemExchangeDialogLayer::showYesNoDialog(ItemStoreView* screen,
                                                                  ItemStoreProductModel* product,
                                                                  const StoreCurrency& currency) {
    auto* dialog = engine::make<ItemExchangeDialogLayer>(screen, product, currency);
    if (!dialog) return nullptr;
    dialog->setDialogType(DialogType::YesNo);
    dialog->show(nullptr, screen);
    return dialog;
}

bool ItemExchangeDialogLayer::init(ItemStoreView* screen, ItemStoreProductModel* chosen,
                                   const StoreCurrency& paid) {
    constexpr float kLowered = 45;
    // Bound to the life of the screen, which does the exchange, and not to that of this dialog.
    // The reference keeps the product alive until the answer.
    auto request = engine::whileAlive(
        screen, [screen, kept = RefPtr<ItemStoreProductModel>(chosen)] { screen->requestExchange(kept); });
    auto answered = [request](auto*, ButtonID button) mutable {
        if (button == Yes) request();
    };
    if (!DialogLayer::init("", nullptr, nullptr, answered)) return false;
    // Both members must be set before getMost() and refleshDisplay() read them below.
    product = chosen;
    currency = paid;
    setDialogSize(Size(550, 615));
    board = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(
        "View/Unit_Exchange_ItemQuantityDialog.ccbi");
    if (!board) return false;
    board->setPosition(frame->getPosition() + Vec2(frame->getContentSize()) * 0.5f - Vec2(0, kLowered));
    layout->addChild(board);
    showProduct(board, *product);
    board->setText("title",
                   Quorvane::String::format(Formatter::getGiftTitleFrom(chosen), text("EXCHANGE_COST")));
    board->setText("description", text("HOW_MANY"));
    priceLabel = board->GetUIComponent<Quorvane::MultiColorLabel>("label_requier_point");
    if (!priceLabel) return false;
    priceLabel->setDefaultColor({65, 66, 88});
    priceLabel->setDefaultSize(30);
    priceLabel->setHorizontalAlignment(engine::HAlign::center);
    // The slider has already moved when it calls, so the display only reads its count; moving it
    // again from here could set off another call.
    slider = CountSlider::create(board, [this] { refleshDisplay(0, false); }, {"Slider", "_disabled"});
    if (!slider) return false;
    slider->setMost(getMost());
    board->setText("min_label", "1");
    board->setText("max_label", std::to_string(getMost()));
    // Fills in the quantity and price before the player touches anything, and gives the product a
    // quantity even if the slider is never moved.
    refleshDisplay(0, true);
    return true;
}

// The smallest of three limits: 999 at once, the times still available if the product is limited,
// and what the player can pay. With 2500 owned at a price of 300, 2500 / 300 gives 8; with 5 times
// left the answer is 5. A price of 0 sets no limit and mustn't be divided by.
int ItemExchangeDialogLayer::getMost() const {
    constexpr long long kAtOnce = 999;
    const int price = product->getCurrencyValue();
    const bool isLimited = product->getLimitType() != ItemStoreProductModel::LimitType::None;
    return static_cast<int>(std::min({kAtOnce, isLimited ? product->getAvailableTimes() : kAtOnce,
                                      price > 0 ? currency.owned / price : kAtOnce}));
}

void ItemExchangeDialogLayer::refleshDisplay(int delta, bool moveSlider) {
    // A call that comes while CountSlider::create is still running finds no slider yet and is
    // passed over.
    if (!slider) return;
    if (moveSlider) slider->setCount(slider->getCount() + delta);
    // Read back from the slider instead of computed, so that the labels and the product agree with
    // what it really shows.
    const int count = slider->getCount();
    product->setExchangeQuantity(count);
    board->setText("label_exchange_quantity", std::to_string(count));
    const bool isItem = product->getCurrency() == ItemStoreProductModel::Currency::Items;
    const std::string name = currency.name + (isItem ? Localized::textOf("ItemStoreView", "ITEM") : "");
    // Widened before multiplying: 999 times 3,000,000 is 2,997,000,000, more than a 32-bit int
    // holds.
    const long long price = static_cast<long long>(count) * product->getCurrencyValue();
    priceLabel->setString(Quorvane::String::format(name, std::to_string(price), text("REQUIER_CURRENCY")));
}

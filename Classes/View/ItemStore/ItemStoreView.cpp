/*
 * Runs the screen of one exchange store. init builds the table and the purse and asks the keeper
 * for products if the store has none; onEnter or successInquire then picks the latest record of
 * the store and fills the list. The table indexes products, while rows, purse and the check before
 * a trade share holdings, so both must be renewed before cells are made. Buttons in a row lead to
 * details or to the exchange dialogs, and requestExchange hands the trade to the keeper.
 */
#include "Classes/View/ItemStore/ItemStoreView.h"

#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/ItemStore/ExchangeDialog.h"
#include "Classes/View/ItemStore/ExchangeItemsDetailDialog.h"
#include "Classes/View/ItemStore/ItemExchangeDialogLayer.h"
#include "Classes/View/ItemStore/ProductRow.h"
#include "Classes/View/ItemStore/StoreSortDialogLayer.h"
#include "Classes/View/Main/Bars.h"
#include "Classes/View/Main/CaptionBar.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Widget/List/DeviceMargins.h"
#include "Classes/View/Widget/List/ListPlace.h"
#include "Classes/View/Widget/List/ListRow.h"
#include "Classes/View/Widget/List/ListTips.h"
#include "Classes/View/Widget/List/ResponsiveRootNode.h"
#include "Classes/View/Widget/List/ResponsiveTableView.h"
#include "Classes/View/Widget/List/ResponsiveTableViewTransitions.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/View/Widget/Panel/PurseBar.h"
#include "Classes/View/Widget/Thumbnail/RewardGrid.h"
#include "Classes/models/Gift/GiftItemModel.h"
#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Resource/ImageStore.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/Quorvane/Notification/NotificationChecker.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/Text/String.h"
#include "libs/Quorvane/View/List/ScrollBar.h"
#include "libs/Quorvane/View/QuorSprite.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "libs/framework/UI/UINodeButton.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/runtime/Scheduler.h"

#include <algorithm>

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;
using Drelm::Framework::UI::Component::UINodeButton;
using engine::whileAlive;

namespace {

constexpr const char *kFilter = "STORE_FILTER_INFO", *kOrder = "STORE_SORT_ORDER";

std::string text(const char* key) {
    return Quorvane::Localized::textOf("ItemStoreView", key);
}

}  // namespace

bool ItemStoreView::init(ItemStoreModel* model) {
    constexpr int kAbove = 10;
    // A null model is refused here, so the other methods use store without a check.
    if (!ViewBase::init() || !model) return false;
    store = model;
    keeper = ItemStoreKeeper::create();
    keeper->setDelegate(this);
    auto* layout = CCBManager::getInstance()->readFile<UILayer>("View/ScrollViewAnchor.ccbi");
    purse = engine::make<PurseBar>();
    if (!layout || !purse) return false;
    makeTable(layout);
    addChild(purse, kAbove);
    // With products at hand nothing is requested; onEnter finds products still empty and fills the
    // list.
    if (!store->getProducts().empty()) return true;
    // Taken before the request, so that an answer finds it set and can clear it. While it is set,
    // onEnter leaves the list alone.
    loading = LoadingLayer::hold(this);
    keeper->inquire();
    return true;
}

void ItemStoreView::makeTable(UILayer* layout) {
    constexpr float kSpaceAbove = 20, kSpaceBelow = 35;
    addChild(layout);
    Node* place = layout->GetUIComponent("scrollViewAnchor");
    table = ResponsiveTableView::create(this, fitBetweenMargins(place), nullptr, kSpaceAbove, kSpaceBelow);
    scrollBar = placeList(place, table);
}

void ItemStoreView::onEnter() {
    ViewBase::onEnter();
    Bars{Footer::ItemStore, "ITEM_STORE", text("CAPTION")}.show();
    // Keeps the old record alive until the comparison below; otherwise a new record could land at
    // the same address and pass for the old one.
    const RefPtr<ItemStoreModel> before = store;
    takeStore();
    showButtons();
    Quorvane::AudioManager::getInstance()->playCurrentBgm();
    // The task captures the dispatcher and not the view, so it doesn't depend on the view still
    // being there when it runs.
    getScheduler()->post(
        [dispatcher = getEventDispatcher()] { dispatcher->dispatchCustomEvent("NOTIFY_SHOP_UPDATED"); });
    // The answer is still out, and successInquire will fill the list.
    if (loading) return;
    // A replaced record makes the products on show outdated, so the list is rebuilt and scrolled
    // back. With the same record only amounts are renewed and the cells in use refilled, which
    // leaves the scroll position as it was.
    if (products.empty() || store != before) return updateContents();
    updatePossession();  // back in the same list
    table->updateAllUsedCells();
}

// What the player has seen here is no longer new.
void ItemStoreView::onExit() {
    constexpr int kBatch = 500;
    // Marked on leaving, not on entering: holdings notes what is new when it is built, so the
    // marks stay while the player looks and are gone when onEnter builds it again.
    NotificationChecker::check(NotificationChecker::ItemStoreProduct, store->getNotificationIds(), kBatch);
    // The caption bar is shared with other views, so the buttons are taken off here and put back
    // by showButtons on the next entry.
    if (CaptionBar* caption = CaptionBar::getInstance()) caption->setCustomView(nullptr);
    ViewBase::onExit();
}

// Runs on entry and again after an inquiry, because the new record may bring bonus items and with
// them the bonus button.
void ItemStoreView::showButtons() {
    CaptionBar* caption = CaptionBar::getInstance();
    auto* buttons = CCBManager::getInstance()->readFile<UILayer>("View/Unit_FilterItem3.ccbi");
    if (!caption || !buttons) return;
    buttons->whenTapped("sort", whileAlive(this, [this] { showSortDialog(); }));
    if (Node* bonus = createBonusButton()) buttons->addChild(bonus);
    caption->setCustomView(buttons);
}

// Some draws bring teams that find more of what this store takes.
Node* ItemStoreView::createBonusButton() {
    constexpr float kBesideSort = -150, kSide = 48;
    const std::vector<int> items = store->getFormationBonusItems();
    if (items.empty()) return nullptr;
    auto* button = CCBManager::getInstance()->readFile<UILayer>("View/ItemStore_HowGetBonus.ccbi");
    if (!button) return nullptr;
    button->setPositionX(kBesideSort);
    // Captures nothing of the view, so it needs no whileAlive, unlike the sort button.
    button->whenTapped(
        "manual", [] { DefaultTransition::transitTo(TransitViews::GachaList, DefaultTransition::kTab); });
    std::string picture;
    // The first item that has both a record and a picture gives the button its look. With ids 4, 7
    // and 9, where 4 has no record, 7 is taken and 9 is never looked at.
    for (int id : items) {
        const ItemModel* item = ItemModel::createFromId(id, false);
        if (!item || item->getImageFilename().empty()) continue;
        picture = ImageStore::getImage(item->getImageFilename());
        break;
    }
    for (const char* name : {"shadow", "item"})
        showFitted(button->GetUIComponent<Quorvane::QuorSprite>(name), picture, kSide);
    return button;
}

// ---- The list ----

void ItemStoreView::successInquire() {
    loading = nullptr;
    takeStore();
    // If the answer comes while the view is off stage, the caption bar may belong to another view;
    // onEnter shows the buttons later.
    if (isRunning()) showButtons();
    updateContents();
}

void ItemStoreView::failInquire(int code) {
    giveUp(loading, code);
}

// Every list that arrives brings new records. A store without a number is any of its kind.
void ItemStoreView::takeStore() {
    // The first match wins, and without a match the old record stays. A store with id 12 takes
    // only record 12; one with id -1 takes the first record of its type and from then on goes by
    // that record's own id.
    for (ItemStoreModel* one : My::stores()) {
        const bool isSame =
            store->getId() < 0 ? one->getType() == store->getType() : one->getId() == store->getId();
        if (!isSame) continue;
        store = one;
        return;
    }
}

// The order matters: updatePossession walks through products, and the cells made on reload read
// holdings. Filter and order are loaded from the saved settings each time, so a caller that
// changes them must save first.
void ItemStoreView::updateContents() {
    products =
        listStoreProducts(store->getProducts(), StoreFilterInfo::load(kFilter), StoreSortInfo::load(kOrder));
    updatePossession();
    table->reloadData();
    scrollBar->resetPosition();
    ResponsiveTableViewTransitions::transit(table, nullptr);
    showListTips(this, products.empty() ? text("MESSAGE_NO_ITEM") : "");
}

void ItemStoreView::updatePossession() {
    // Built anew because StoreHoldings remembers amounts once read; keeping the old one would show
    // what the player had before a trade. References into the old one end here.
    holdings.emplace(*store);
    // Compares addresses: currencyOf returns the same remembered entry for the same currency.
    // Three products priced in chips, chips and polygon give two entries in the purse, in the
    // order of first appearance.
    std::set<const StoreCurrency*> shown;
    std::vector<StoreCurrency> currencies;
    for (const ItemStoreProductModel* product : products) {
        const StoreCurrency& currency = holdings->currencyOf(*product);
        if (shown.insert(&currency).second) currencies.push_back(currency);
    }
    purse->show(currencies);
}

engine::TableViewCell* ItemStoreView::tableCellAtIndex(engine::TableView* list, long index) {
    const ListRow row = listRow(list, index, "View/Unit_Exchange_Item_new.ccbi");
    // The button handlers keep this reference, so a product outlives a rebuilt list for as long as
    // a row can still be tapped for it.
    const RefPtr<ItemStoreProductModel> product = products[static_cast<std::size_t>(index)];
    row.root->setEnabled(false);  // only its buttons are to be pressed
    fillProductRow(row.content, product, *holdings);
    for (const auto& [name, act] : {std::pair("btnDetail", &ItemStoreView::showDetail),
                                    std::pair("btnExchange", &ItemStoreView::askToExchange)}) {
        // A touch that begins on a button is passed on as well, so the list can still be dragged
        // from there.
        row.content->GetUIComponent<UINodeButton>(name)->setSwallowsTouches(false);
        row.content->whenTapped(name,
                                whileAlive(this, [this, product, act = act] { (this->*act)(product); }));
    }
    return row.cell;
}

// ---- What the player can do ----

void ItemStoreView::showSortDialog() {
    // The kinds on offer come from the whole store, not from the filtered list, so a kind that is
    // filtered out can be chosen again.
    StoreSortDialogLayer::showDialog(
        StoreFilterInfo::load(kFilter), StoreSortInfo::load(kOrder), findStoreTypes(store->getProducts()),
        whileAlive(this, [this](const StoreFilterInfo& filter, const StoreSortInfo& sort) {
            // Both are saved before updateContents, which reads them back from the settings.
            filter.save(kFilter);
            sort.save(kOrder);
            updateContents();
        }));
}

void ItemStoreView::showDetail(ItemStoreProductModel* product) {
    if (product->isSet()) {
        ExchangeItemsDetailDialog::showDialog(product, this);
        return;
    }
    // Outside a set only the first reward counts, and a product without rewards shows nothing.
    GiftItemModel* reward = product->getItems().empty() ? nullptr : product->getItems().front();
    if (!reward) return;
    // Relies on the order of GiftType: whatever lies after None up to and including Title can be
    // told about.
    if (reward->getType() > GiftType::None && reward->getType() <= GiftType::Title) tellAbout(reward);
}

void ItemStoreView::askToExchange(ItemStoreProductModel* product) {
    const StoreCurrency& currency = holdings->currencyOf(*product);
    // Sold out is tested first, so a product that is both sold out and too dear is refused for its
    // limit, not for its price.
    if (product->isSoldOut()) {
        ExchangeDialog::showOKDialog(this, product, text("EXCHANGE_OVERLIMIT"), nullptr);
    } else if (!holdings->canPay(*product)) {
        const std::string message = Quorvane::String::format(
            currency.name, Quorvane::Number::separate(product->getCurrencyValue()),
            Quorvane::Number::separate(currency.owned), text("EXCHANGE_CURRENCY_SHORTAGE"));
        ExchangeDialog::showOKDialog(this, product, message, nullptr);
    } else {
        ItemExchangeDialogLayer::showYesNoDialog(this, product, currency);
    }
}

void ItemStoreView::requestExchange(ItemStoreProductModel* product) {
    // After a change of date the player is sent to log in again and nothing is requested.
    if (DefaultTransition::reloginIfDateChanged()) return;
    loading = LoadingLayer::hold(this);
    // Keeps the product alive until the keeper answers, even if the list is rebuilt meanwhile.
    traded = product;
    keeper->trade(product);
}

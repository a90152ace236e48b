/*
 * Lists the stores open to the player and leads to the one that is tapped. init asks the keeper
 * for them; the answer fills stores and then builds either the table or a hint that there are
 * none. The table takes its rows from stores by index, and a tap uses the same index to push an
 * ItemStoreView. When the view becomes active again, the rows are refreshed. onEnter and onExit
 * look after the shared footer, caption and background.
 */
#include "Classes/View/ItemStore/ItemStoreListView.h"

#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/ItemStore/ItemStoreView.h"
#include "Classes/View/ItemStore/StoreRow.h"
#include "Classes/View/Main/Bars.h"
#include "Classes/View/Main/CaptionBar.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Widget/List/DeviceMargins.h"
#include "Classes/View/Widget/List/ListPlace.h"
#include "Classes/View/Widget/List/ListRow.h"
#include "Classes/View/Widget/List/ListTips.h"
#include "Classes/View/Widget/List/ResponsiveTableView.h"
#include "Classes/View/Widget/List/ResponsiveTableViewTransitions.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/models/Player/My.h"
#include "libs/Quorvane/Application/BuildSettings.h"
#include "libs/Quorvane/Internal/BrowserWrapper.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/runtime/Scheduler.h"

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;
using Quorvane::HierarchicalScene;
using Quorvane::Localized;

bool ItemStoreListView::init() {
    if (!ViewBase::init()) return false;
    keeper = ItemStoreKeeper::create();
    keeper->setDelegate(this);
    // Taken before the request goes out, so that even an immediate answer finds a hold to release.
    loading = LoadingLayer::hold(this);
    keeper->inquire();
    return true;
}

void ItemStoreListView::onEnter() {
    ViewBase::onEnter();
    const HierarchicalScene* scene = HierarchicalScene::currentScene();
    Bars{Footer::ItemStore, "ITEM_STORE_LIST", Localized::textOf("ItemStoreView", "CAPTION"),
         scene && scene->getPreviousLayer()}
        .show();
    // The player is already here, so this view's own button is off until onExit turns it on again.
    // The footer is shared, and without that step the button would stay dead on other screens.
    if (Footer* footer = Footer::getInstance()) footer->setButtonEnabled(Footer::ItemStore, false);
    auto* help = CCBManager::getInstance()->readFile<UILayer>("View/Unit_Exchange_WhatExchange.ccbi");
    // Both the bar and the layout can be missing; the screen then goes without the help button.
    if (CaptionBar* caption = CaptionBar::getInstance(); caption && help) {
        help->whenTapped("manual", [] {
            Quorvane::BrowserWrapper::showWebView(Quorvane::BuildSettings::itemStoreHelpPage);
        });
        caption->setCustomView(help);
    }
    // Posted and not dispatched on the spot, so that listeners don't run in the middle of onEnter.
    // The task holds the dispatcher and not this view, which might have gone by then.
    getScheduler()->post(
        [dispatcher = getEventDispatcher()] { dispatcher->dispatchCustomEvent("NOTIFY_SHOP_UPDATED"); });
    if (MainScene* main = MainScene::currentScene()) main->setNormalBackGround();
}

void ItemStoreListView::onExit() {
    if (Footer* footer = Footer::getInstance()) footer->setButtonEnabled(Footer::ItemStore, true);
    ViewBase::onExit();
}

// What the player has traded shows at once.
void ItemStoreListView::nodeActivated(bool) {
    // There is no table before the answer has come, nor when no store is listed.
    if (table) table->updateAllUsedCells();
}

void ItemStoreListView::failInquire(int code) {
    giveUp(loading, code);
}

void ItemStoreListView::successInquire() {
    loading = nullptr;
    // Emptied first, so that another answer wouldn't list stores twice. A row's index counts in
    // this filtered list and not in My::stores(), so the table's methods must look up here.
    stores.clear();
    for (ItemStoreModel* store : My::stores()) {
        if (isStoreListed(*store)) stores.pushBack(store);
    }
    // With nothing to list no table is made, and table stays null for nodeActivated to notice.
    if (!stores.empty()) return makeTable();
    showListTips(this, Localized::textOf("ItemStoreView", "NO_STORE_EXISTS"));
}

void ItemStoreListView::makeTable() {
    constexpr float kSpaceAbove = 20;
    auto* layout = CCBManager::getInstance()->readFile<UILayer>("View/ScrollViewAnchor.ccbi");
    addChild(layout);
    Node* place = layout->GetUIComponent("scrollViewAnchor");
    table = ResponsiveTableView::create(this, fitBetweenMargins(place), nullptr, kSpaceAbove);
    table->setDelegate(this);
    placeList(place, table);
    ResponsiveTableViewTransitions::transit(table, nullptr);
}

engine::TableViewCell* ItemStoreListView::tableCellAtIndex(engine::TableView* list, long index) {
    const ListRow row = listRow(list, index, "View/ShopView_ListItem.ccbi");
    // The index is used unchecked; it fits as long as the table's number of rows follows stores.
    fillStoreRow(row.content, *stores[static_cast<std::size_t>(index)]);
    return row.cell;
}

void ItemStoreListView::tableCellTouched(engine::TableView*, engine::TableViewCell* cell) {
    // The cell's index is its row in stores, the same one that filled it in tableCellAtIndex.
    DefaultTransition::pushTo(ItemStoreView::create(stores[static_cast<std::size_t>(cell->getIndex())]),
                              true);
}

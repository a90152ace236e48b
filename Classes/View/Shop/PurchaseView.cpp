#include "Classes/View/Shop/PurchaseView.h"

#include "Classes/View/Main/Bars.h"
#include "Classes/View/Main/CaptionBar.h"
#include "Classes/View/Shop/FirstTimeCampaignDialogLayer.h"
#include "Classes/View/Shop/ProductRow.h"
#include "Classes/View/Widget/List/DeviceMargins.h"
#include "Classes/View/Widget/List/ListPlace.h"
#include "Classes/View/Widget/List/ListRow.h"
#include "Classes/View/Widget/List/ResponsiveTableView.h"
#include "Classes/View/Widget/List/ResponsiveTableViewTransitions.h"
#include "Classes/models/Resource/ImageStore.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/View/LabelFactory.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/base/SortByKey.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/text/Label.h"

#include <tuple>

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;
using Quorvane::PurchaseModel;
using ProductType = PurchaseModel::ProductType;
using Campaign = PurchaseModel::CampaignType;

PurchaseView* PurchaseView::create(PurchaseKeeper* keeper) {
    return engine::make<PurchaseView>(keeper);
}

bool PurchaseView::init(PurchaseKeeper* server) {
    constexpr float kTopSpace = 20, kNoticeSize = 32;
    if (!ViewBase::init()) return false;
    auto* layout = CCBManager::getInstance()->readFile<UILayer>(getLayoutFile());
    if (!layout) return false;
    addChild(layout);
    if (!Quorvane::MyBase::application()->isPurchaseAllowed()) {
        auto* notice = Quorvane::LabelFactory::create(
            Quorvane::Localized::textOf("PurchaseView", "SHOP_UNAVAILABLE"), kNoticeSize);
        notice->setPosition(Vec2(engine::Director::getInstance()->getWinSize()) * 0.5f);
        notice->setColor(getNoticeColor());
        addChild(notice);
        return true;
    }
    Node* place = layout->GetUIComponent("scrollViewAnchor");
    table = ResponsiveTableView::create(this, fitBetweenMargins(place), nullptr, kTopSpace, 0);
    table->setDelegate(this);
    placeList(place, table);
    if (server) enterStore(this, server, ProductType::Currency);
    return true;
}

void PurchaseView::onEnter() {
    ViewBase::onEnter();
    Bars{Footer::Shop, "PURCHASE_BITS", Quorvane::Localized::textOf("PurchaseView", "CAPTION")}.show();
    Quorvane::AudioManager::getInstance()->playCurrentBgm();
    if (keeper) showCampaignBanner();
}

// ---- Products ----

void PurchaseView::dropUsedUp() {
    auto& products = keeper->getProducts();
    for (PurchaseModel* product : PurchaseModel::List(products)) {
        if (!product->isAvailable()) products.eraseObject(product);
    }
}

void PurchaseView::productsArrived() {
    dropUsedUp();
    engine::sortByKey(keeper->getProducts(), [](const PurchaseModel* product) {
        return std::tuple(product->getType() == ProductType::Reward,
                          product->getCampaignType() == Campaign::None, product->getQuantity());
    });
    table->reloadData();
    table->setGLContentOffset(Vec2());
    ResponsiveTableViewTransitions::transit(table, nullptr);
    showCampaignBanner();
}

void PurchaseView::bought() {
    dropUsedUp();
    table->updateContents();
    showCampaignBanner();
}

long PurchaseView::numberOfCellsInTableView(engine::TableView*) {
    return keeper ? static_cast<long>(keeper->getProducts().size()) : 0;
}

engine::TableViewCell* PurchaseView::tableCellAtIndex(engine::TableView* list, long index) {
    auto row = listRow(list, index, "View/Shop_BuyItem.ccbi");
    showProductRow(row.content, *keeper->getProducts()[static_cast<std::size_t>(index)]);
    return row.cell;
}

void PurchaseView::tableCellTouched(engine::TableView*, engine::TableViewCell* cell) {
    buy(keeper->getProducts()[static_cast<std::size_t>(cell->getIndex())]);
}

// Of the first offer for beginners, beside the caption.
void PurchaseView::showCampaignBanner() {
    CaptionBar* bar = CaptionBar::getInstance();
    if (!bar) return;
    bar->setCustomView(nullptr);
    for (const PurchaseModel* product : keeper->getProducts()) {
        if (product->getCampaignType() != Campaign::Display || product->getBanner().empty()) continue;
        auto* banner = CCBManager::getInstance()->readFile<UILayer>("View/Shop_BuyItem03.ccbi");
        if (!banner) return;
        banner->setPicture("banner", ImageStore::getImage(product->getBanner()));
        banner->whenTapped("banner", [] { FirstTimeCampaignDialogLayer::showDialog(); });
        return bar->setCustomView(banner);
    }
}

#include "Classes/View/Shop/PayLoginListView.h"

#include "Classes/View/Main/Bars.h"
#include "Classes/View/Shop/PurchaseDetailDialogLayer.h"
#include "Classes/View/Widget/List/DeviceMargins.h"
#include "Classes/View/Widget/List/ListPlace.h"
#include "Classes/View/Widget/List/ListRow.h"
#include "Classes/View/Widget/List/ListTips.h"
#include "Classes/View/Widget/List/ResponsiveTableView.h"
#include "Classes/View/Widget/List/ResponsiveTableViewTransitions.h"
#include "Classes/models/Resource/ImageStore.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UIInputComponent.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/base/SortByKey.h"

using Drelm::Framework::UI::Component::UIInputComponent;
using Quorvane::PurchaseModel;

PayLoginListView* PayLoginListView::create() {
    return engine::make<PayLoginListView>();
}

bool PayLoginListView::init() {
    constexpr float kTopSpace = 20;
    if (!ViewBase::init()) return false;
    auto* layout = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<Drelm::Framework::UI::UILayer>(
        "View/ScrollViewAnchor.ccbi");
    if (!layout) return false;
    addChild(layout);
    Node* place = layout->GetUIComponent("scrollViewAnchor");
    table = ResponsiveTableView::create(this, fitBetweenMargins(place), nullptr, kTopSpace, 0);
    table->setDelegate(this);
    placeList(place, table);
    enterStore(this, PurchaseKeeper::create(false), PurchaseKeeper::ProductType::PayLogin);
    return true;
}

void PayLoginListView::onEnter() {
    ViewBase::onEnter();
    Bars{Footer::Shop, "PAYLOGIN", Quorvane::Localized::textOf("PayLoginListView", "CAPTION")}.show();
}

void PayLoginListView::productsArrived() {
    engine::sortByKey(keeper->getProducts(),
                      [](const PurchaseModel* product) { return product->getPriceInStore(); });
    table->reloadData();
    table->setGLContentOffset(Vec2());
    ResponsiveTableViewTransitions::transit(table, nullptr);
    if (keeper->getProducts().empty())
        showListTips(this, Quorvane::Localized::textOf("ShopView", "MONTHLYPACK_IS_NOT_READY"));
}

long PayLoginListView::numberOfCellsInTableView(engine::TableView*) {
    return keeper ? static_cast<long>(keeper->getProducts().size()) : 0;
}

engine::TableViewCell* PayLoginListView::tableCellAtIndex(engine::TableView* list, long index) {
    const PurchaseModel* product = keeper->getProducts()[static_cast<std::size_t>(index)];
    auto row = listRow(list, index, "View/Shop_GachaTicket_Banner.ccbi");
    row.content->setPicture("banner", ImageStore::getImage(product->getBannerInDetailPage()));
    row.content->setText("price", product->getDisplayPrice());
    // It only looks like one: the whole row is the button.
    if (auto* button = row.content->getOptionalComponent<UIInputComponent>("purchase_button"))
        button->setTouchEnabled(false);
    return row.cell;
}

void PayLoginListView::tableCellTouched(engine::TableView*, engine::TableViewCell* cell) {
    PurchaseDetailDialogLayer::showDialog(keeper->getProducts()[static_cast<std::size_t>(cell->getIndex())],
                                          this, nullptr);
}

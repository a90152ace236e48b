#include "Classes/View/Shop/OfferListView.h"

#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Shop/OfferBanner.h"
#include "Classes/View/Shop/PurchaseDetailDialogLayer.h"
#include "Classes/View/Shop/PurchaseView.h"
#include "Classes/View/Widget/List/ListTips.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "libs/Quorvane/Thread/ThreadHelper.h"
#include "platform/engine/base/SortByKey.h"
#include "platform/engine/base/WhileAlive.h"

#include <utility>

using Quorvane::PurchaseModel;
using Campaign = PurchaseModel::CampaignType;
using Limit = PurchaseModel::LimitType;
using ProductType = PurchaseModel::ProductType;

namespace {

// Plain bundles have a list of their own.
bool isAdvertised(const PurchaseModel* product) {
    return product->isAvailableWithoutTimes() && !product->getBanner().empty() &&
           (product->getLimitType() == Limit::PurchaseBonus || product->getCampaignType() == Campaign::Once ||
            product->getType() != ProductType::Currency);
}

bool isPurchaseAllowed() {
    return Quorvane::MyBase::application()->isPurchaseAllowed();
}

}  // namespace

void OfferListView::addRows() {
    items.clear();
    first = nullptr;
    if (!isPurchaseAllowed()) return;
    PurchaseModel::List products = OfferBanner::allProducts();
    const bool isShop = !getGroup();
    engine::sortByKey(products, [isShop](const PurchaseModel* product) {
        return std::pair(isShop ? product->getGroupDisplayOrder() : 0, -product->getPriority());
    });
    BasicMenuList::Items soldOut;
    std::optional<int> lastGroup;
    for (PurchaseModel* product : products) {
        if (!isAdvertised(product)) continue;
        if (!isShop && product->getGroupId() != getGroup()) continue;
        const auto group = isShop ? OfferBanner::groupOf(product) : std::nullopt;
        if (group && std::exchange(lastGroup, group) == group) continue;
        if (!first) first = product;
        const bool isGone = group ? OfferBanner::isGroupSoldOut(*group) : OfferBanner::isSoldOut(product);
        (isGone ? soldOut : items).pushBack(makeRow(product));
    }
    for (BasicMenuList::BasicMenuListItem* item : soldOut) items.pushBack(item);
}

BasicMenuList::BasicMenuListItem* OfferListView::makeRow(PurchaseModel* product) {
    constexpr float kWidth = 579.5f, kHeight = 194.75f, kGroupHeight = 135.75f;
    const RefPtr<PurchaseModel> offer = product;
    const bool isShop = !getGroup(), isGroup = isShop && OfferBanner::groupOf(product);
    auto* row = BasicMenuList::BasicMenuListItem::create();
    row->kind = BasicMenuList::Custom;
    row->nodeSize = Size(kWidth, isGroup ? kGroupHeight : kHeight);
    row->createNode = [offer, isGroup, isShop] {
        return isGroup ? OfferBanner::createForGroup(offer) : OfferBanner::create(offer, isShop);
    };
    row->onTap = [this, offer, isGroup] { isGroup ? openGroup(offer->getGroupId()) : open(offer); };
    return row;
}

void OfferListView::open(PurchaseModel* product) {
    if (product->getType() == ProductType::Currency)
        DefaultTransition::pushTo(PurchaseView::create(PurchaseKeeper::create(false)), true);
    else
        PurchaseDetailDialogLayer::showDialog(product, this, engine::whileAlive(this, [this] { refresh(); }));
}

// ---- As it is now ----

void OfferListView::refresh() {
    addRows();
    list->updateContents();
    list->transit(nullptr);
    showListTips(this, items.empty() && isPurchaseAllowed() ? text("NO_PACK_EXISTS") : "");
}

void OfferListView::onEnter() {
    ViewBase::onEnter();
    refresh();
    getBars().show();
    markSeen();
    Quorvane::postCustomEvent("NOTIFY_SHOP_UPDATED", nullptr);
}

bool OfferListView::isHere(const PurchaseModel* product) const {
    return getGroup() ? product->getGroupId() == getGroup() : !OfferBanner::groupOf(product);
}

// Whatever the footer's badge tells of, and can be bought.
void OfferListView::markSeen() const {
    for (const PurchaseModel* pack : PurchaseModel::getPayLoginProducts()) {
        if (isHere(pack) && !OfferBanner::isSoldOut(pack)) OfferBanner::markSeen(pack);
    }
    for (const PurchaseModel* product : PurchaseModel::getCampaignedProducts()) {
        const bool isTold = product->getType() == ProductType::Currency ||
                            product->getCampaignType() == Campaign::Periodic || !product->getBanner().empty();
        if (isHere(product) && isTold && product->isAvailable()) OfferBanner::markSeen(product);
    }
}

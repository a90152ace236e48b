#include "Classes/View/Shop/OfferListView.h"

#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Shop/PurchaseDetailDialogLayer.h"
#include "Classes/View/Shop/PurchaseView.h"
#include "Classes/View/Widget/List/ListTips.h"
#include "Classes/models/Resource/ImageStore.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "libs/Quorvane/Notification/NotificationChecker.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Thread/ThreadHelper.h"
#include "libs/Quorvane/Time/TimeSpan.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/SortByKey.h"
#include "platform/engine/base/WhileAlive.h"

#include <algorithm>
#include <tuple>

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;
using Quorvane::PurchaseModel;
using Campaign = PurchaseModel::CampaignType;
using GroupType = PurchaseModel::GroupType;
using Limit = PurchaseModel::LimitType;
using ProductType = PurchaseModel::ProductType;

namespace {

constexpr float kWidth = 579.5f, kHeight = 194.75f, kGroupHeight = 135.75f;

int groupOf(const PurchaseModel* product) {
    return product->getGroupType() == GroupType::Direct ? 0 : product->getGroupId();
}

bool isSoldOut(const PurchaseModel* product) {
    return product->getAvailableTimes() < 1;
}

// Plain bundles have a list of their own.
bool isAdvertised(const PurchaseModel* product) {
    return product->isAvailableWithoutTimes() && !product->getBanner().empty() &&
           (product->getLimitType() == Limit::PurchaseBonus || product->getCampaignType() == Campaign::Once ||
            product->getType() != ProductType::Currency);
}

PurchaseModel::List allProducts() {
    PurchaseModel::List products(PurchaseModel::getPayLoginProducts());
    for (PurchaseModel* product : PurchaseModel::getCampaignedProducts()) products.pushBack(product);
    return products;
}

// ---- What the player has seen: of packs for each day all together, of others each in its time ----

std::string seenKey(const PurchaseModel* product) {
    return product->getId() + product->getStart().toString();
}

bool canBuyDailyPack() {
    const auto& packs = PurchaseModel::getPayLoginProducts();
    return std::any_of(packs.begin(), packs.end(),
                       [](const PurchaseModel* pack) { return !isSoldOut(pack); });
}

bool isNew(const PurchaseModel* product) {
    if (product->getLimitType() == Limit::PurchaseBonus)
        return canBuyDailyPack() && !NotificationChecker::isChecked(NotificationChecker::PayLoginBonus, "");
    return !NotificationChecker::isChecked(NotificationChecker::ShopProduct, seenKey(product));
}

// ---- Banners ----

void showMarks(UILayer* banner, bool isNews, bool isGone) {
    banner->setShown("new_badge", isNews);
    banner->setShown("soldout_badge", isGone);
    banner->setShown("gray", isGone);
}

std::string remainingText(const Quorvane::DateTime& end) {
    static constexpr const char* kUnits[] = {"EVENT_REMAIN_SECONDS", "EVENT_REMAIN_MINUTES",
                                             "EVENT_REMAIN_HOURS", "EVENT_REMAIN_DAYS",
                                             "EVENT_REMAIN_MONTHS"};
    const Quorvane::TimeSpan left = end.getTimeSpan();
    const auto text = [](const char* key) { return Quorvane::Localized::textOf("ShopView", key); };
    return text("EVENT_REMAIN") + std::to_string(left.value) + text(kUnits[static_cast<int>(left.unit)]);
}

Node* makeBanner(const PurchaseModel* product) {
    auto* banner = CCBManager::getInstance()->readFile<UILayer>("View/Shop_BannerItem.ccbi");
    if (!banner) return Node::create();
    const bool isTimed = !product->getEnd().isUnlimited() && !isSoldOut(product);
    banner->setPicture("btn_quest_banner", ImageStore::getImage(product->getBanner()));
    banner->setShown("Timer", isTimed);
    if (isTimed) banner->setText("TimerLabel", remainingText(product->getEnd()));
    showMarks(banner, isNew(product), isSoldOut(product));
    return banner;
}

Node* makeGroupBanner(const PurchaseModel* first) {
    auto* banner = CCBManager::getInstance()->readFile<UILayer>("View/Shop_Pack_button.ccbi");
    if (!banner) return Node::create();
    const bool isPicture = first->getGroupType() == GroupType::CollectionBanner;
    banner->setShown("btn_shop_ui", !isPicture);
    banner->setShown("btn_shop_banner", isPicture);
    if (isPicture) {
        banner->setPicture("btn_shop_banner", ImageStore::getImage(first->getGroupBanner()));
    } else {
        banner->setPicture("icon", ImageStore::getImage(first->getGroupIcon()));
        banner->setText("lab_GroupText", first->getGroupName());
    }
    bool isNews = false, isGone = true;
    for (const PurchaseModel* product : allProducts()) {
        if (groupOf(product) != groupOf(first)) continue;
        isNews |= isNew(product);
        isGone &= isSoldOut(product);
    }
    showMarks(banner, isNews, isGone);
    return banner;
}

bool isGroupSoldOut(int group) {
    const auto products = allProducts();
    return std::all_of(products.begin(), products.end(), [group](const PurchaseModel* product) {
        return groupOf(product) != group || isSoldOut(product);
    });
}

}  // namespace

void OfferListView::addRows() {
    items.clear();
    if (!Quorvane::MyBase::application()->isPurchaseAllowed()) return;
    PurchaseModel::List products = allProducts();
    const bool isShop = getGroup() == 0;
    engine::sortByKey(products, [isShop](const PurchaseModel* product) {
        return std::tuple(isShop ? product->getGroupDisplayOrder() : 0, -product->getPriority());
    });
    BasicMenuList::Items soldOut;
    int lastGroup = 0;
    for (PurchaseModel* product : products) {
        const int group = groupOf(product);
        if (!isAdvertised(product) || (!isShop && group != getGroup())) continue;
        if (isShop && group != 0 && std::exchange(lastGroup, group) == group) continue;
        const bool isGone = isShop && group != 0 ? isGroupSoldOut(group) : isSoldOut(product);
        (isGone ? soldOut : items).pushBack(makeRow(product));
    }
    for (BasicMenuList::BasicMenuListItem* item : soldOut) items.pushBack(item);
}

BasicMenuList::BasicMenuListItem* OfferListView::makeRow(PurchaseModel* product) {
    const RefPtr<PurchaseModel> offer = product;
    const bool isGroup = getGroup() == 0 && groupOf(product) != 0;
    auto* row = BasicMenuList::BasicMenuListItem::create();
    row->kind = BasicMenuList::Custom;
    row->nodeSize = Size(kWidth, isGroup ? kGroupHeight : kHeight);
    row->createNode = [offer, isGroup] { return isGroup ? makeGroupBanner(offer) : makeBanner(offer); };
    row->onTap = [this, offer, isGroup] { isGroup ? openGroup(groupOf(offer)) : open(offer); };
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
    const bool isAllowed = Quorvane::MyBase::application()->isPurchaseAllowed();
    showListTips(this, items.empty() && isAllowed ? text("NO_PACK_EXISTS") : "");
}

void OfferListView::onEnter() {
    ViewBase::onEnter();
    getBars().show();
    refresh();
    markSeen();
    Quorvane::postCustomEvent("NOTIFY_SHOP_UPDATED", nullptr);
}

void OfferListView::markSeen() const {
    bool hasDailyPack = false;
    for (const PurchaseModel* product : allProducts()) {
        if (groupOf(product) != getGroup() || !product->isAvailable()) continue;
        if (product->getLimitType() == Limit::PurchaseBonus)
            hasDailyPack |= !isSoldOut(product);
        else
            NotificationChecker::check(NotificationChecker::ShopProduct, seenKey(product));
    }
    if (hasDailyPack) NotificationChecker::check(NotificationChecker::PayLoginBonus, "");
}

#include "Classes/View/Shop/OfferBanner.h"

#include "Classes/models/Resource/ImageStore.h"
#include "libs/Quorvane/Notification/NotificationChecker.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Time/TimeSpan.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Files.h"
#include "platform/engine/text/Label.h"

#include <algorithm>

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;
using Quorvane::Localized;
using Quorvane::PurchaseModel;
using GroupType = PurchaseModel::GroupType;
using Limit = PurchaseModel::LimitType;

namespace {

std::string text(const char* key) {
    return Localized::textOf("ShopView", key);
}

std::string seenKey(const PurchaseModel* product) {
    return product->getId() + product->getStart().toString();
}

bool isNew(const PurchaseModel* product) {
    if (product->getLimitType() != Limit::PurchaseBonus)
        return !NotificationChecker::isChecked(NotificationChecker::ShopProduct, seenKey(product));
    const auto& packs = PurchaseModel::getPayLoginProducts();
    return !std::all_of(packs.begin(), packs.end(), OfferBanner::isSoldOut) &&
           !NotificationChecker::isChecked(NotificationChecker::PayLoginBonus, "");
}

void showMarks(UILayer* banner, bool isNews, bool isGone) {
    banner->setShown("new_badge", isNews);
    banner->setShown("soldout_badge", isGone);
    banner->setShown("gray", isGone);
}

void showTimeLeft(UILayer* timer, const Quorvane::DateTime& end) {
    struct Unit {
        const char *timeline, *text;
    };
    static constexpr Unit kUnits[] = {{"min", "EVENT_REMAIN_SECONDS"},
                                      {"min", "EVENT_REMAIN_MINUTES"},
                                      {"h", "EVENT_REMAIN_HOURS"},
                                      {"day", "EVENT_REMAIN_DAYS"},
                                      {"day", "EVENT_REMAIN_MONTHS"}};
    const Quorvane::TimeSpan left = end.getTimeSpan();
    const Unit& unit = kUnits[static_cast<int>(left.unit)];
    timer->playTimeline(unit.timeline);
    timer->setText("TimerLabel", text("EVENT_REMAIN") + std::to_string(left.value) + text(unit.text));
}

// Korean names keep the font of the layout.
void showGroupName(engine::Label* label, const std::string& name) {
    constexpr const char* kFont = "00_common/FZY3B--B51-0.ttf";
    constexpr engine::Color4B kBrown(75, 41, 20, 255), kYellow(247, 239, 117, 255);
    if (!label) return;
    label->setString(name);
    if (Localized::currentLanguage() == "ko") return label->setColor({kBrown.r, kBrown.g, kBrown.b});
    const float size = label->getSystemFontSize();
    if (engine::Files::exists(kFont)) {
        label->setTTFConfig({kFont, size});
        label->setAdditionalKerning(-5);
        label->setLineHeight(size + 1);
    }
    label->setTextColor(kYellow);
    label->setColor(engine::Color3B::white);
    label->enableOutline(kBrown, 3);
}

}  // namespace

engine::Node* OfferBanner::create(const PurchaseModel* product, bool showsTimeLeft) {
    auto* banner = CCBManager::getInstance()->readFile<UILayer>("View/Shop_BannerItem.ccbi");
    if (!banner) return engine::Node::create();
    banner->playTimeline("Default Timeline");
    banner->setPicture("btn_quest_banner", ImageStore::getImage(product->getBanner()));
    const bool isTimed = showsTimeLeft && !product->getEnd().isUnlimited() && !isSoldOut(product);
    banner->setShown("Timer", isTimed);
    if (isTimed) showTimeLeft(banner->GetChildLayer("Timer"), product->getEnd());
    showMarks(banner, isNew(product), isSoldOut(product));
    return banner;
}

engine::Node* OfferBanner::createForGroup(const PurchaseModel* first) {
    auto* banner = CCBManager::getInstance()->readFile<UILayer>("View/Shop_Pack_button.ccbi");
    if (!banner) return engine::Node::create();
    const bool isPicture = first->getGroupType() == GroupType::CollectionBanner;
    banner->setShown("btn_shop_ui", !isPicture);
    banner->setShown("btn_shop_banner", isPicture);
    if (isPicture) {
        banner->setPicture("btn_shop_banner", ImageStore::getImage(first->getGroupBanner()));
    } else {
        banner->setPicture("icon", ImageStore::getImage(first->getGroupIcon()));
        showGroupName(banner->GetUIComponent<engine::Label>("lab_GroupText"), first->getGroupName());
    }
    const auto products = allProducts();
    const bool isNews = std::any_of(products.begin(), products.end(), [first](const PurchaseModel* product) {
        return groupOf(product) == groupOf(first) && isNew(product);
    });
    showMarks(banner, isNews, isGroupSoldOut(first->getGroupId()));
    return banner;
}

PurchaseModel::List OfferBanner::allProducts() {
    PurchaseModel::List products(PurchaseModel::getPayLoginProducts());
    for (PurchaseModel* product : PurchaseModel::getCampaignedProducts()) products.pushBack(product);
    return products;
}

std::optional<int> OfferBanner::groupOf(const PurchaseModel* product) {
    if (product->getGroupType() == GroupType::Direct) return std::nullopt;
    return product->getGroupId();
}

bool OfferBanner::isGroupSoldOut(int group) {
    const auto products = allProducts();
    return std::all_of(products.begin(), products.end(), [group](const PurchaseModel* product) {
        return groupOf(product) != group || isSoldOut(product);
    });
}

void OfferBanner::markSeen(const PurchaseModel* product) {
    if (product->getLimitType() == Limit::PurchaseBonus)
        NotificationChecker::check(NotificationChecker::PayLoginBonus, "");
    else
        NotificationChecker::check(NotificationChecker::ShopProduct, seenKey(product));
}

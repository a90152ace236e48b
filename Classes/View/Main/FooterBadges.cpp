// What waits behind the tabs: something new, something free, something that the player can afford now.
#include "Classes/View/ItemStore/StoreRow.h"
#include "Classes/View/Main/Footer.h"
#include "Classes/View/Widget/Badge.h"
#include "Classes/models/Gacha/GachaBadgeModel.h"
#include "Classes/models/Gacha/GachaElement.h"
#include "Classes/models/Gacha/GachaModel.h"
#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/ItemStore/ItemStoreModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/GuerillaAreaModel.h"
#include "Classes/models/Resource/ImageStore.h"
#include "Classes/models/Shop/PurchaseModel.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "libs/Quorvane/Notification/NotificationChecker.h"
#include "libs/framework/UI/UILayer.h"

#include <algorithm>
#include <memory>

using Drelm::Framework::UI::UILayer;
using Quorvane::DateTime;
using Quorvane::PurchaseModel;
using BadgeType = GachaBadgeModel::GachaBadgeType;

namespace {

struct BadgePicture {
    const char* node;
    std::string file;  // in place of the node's own; "": that stays

    // The node names are compared by address. That works because setGachaBadges() names each node
    // by one literal in its loop; a name put together at run time wouldn't match.
    bool operator==(const BadgePicture& other) const { return node == other.node && file == other.file; }
};

// Shows the pictures, one for each run of the timeline.
void takeTurns(UILayer* badge, const std::vector<const char*>& all, const std::vector<BadgePicture>& pictures,
               const char* turning) {
    // Copies are captured, as the function lives on in the end callback after takeTurns() has
    // returned. pictures must not be empty: the index is taken modulo its size.
    auto showOne = [badge, all, pictures](std::size_t shown) {
        for (const char* node : all) badge->setShown(node, false);
        const BadgePicture& picture = pictures[shown % pictures.size()];
        badge->setShown(picture.node, true);
        if (!picture.file.empty()) badge->setPicture(picture.node, picture.file);
    };
    badge->setVisible(true);
    badge->playTimeline(pictures.size() > 1 ? turning : "Default Timeline");
    showOne(0);
    // One picture needs no turns. With two, the counter starts at 1 because 0 is on show already,
    // and goes 1, 2, 3: the second picture, the first, the second. It sits behind a shared
    // pointer, so copies of the callback go on counting together.
    if (pictures.size() < 2) return;
    // Each run gets a copy of the function.
    badge->setTimelineEndCallback(
        [showOne, next = std::make_shared<std::size_t>(1)](const std::string&) { showOne((*next)++); });
}

void clear(UILayer* badge) {
    // The callback goes too, or the next end of the timeline could bring back an old picture.
    badge->setTimelineEndCallback(nullptr);
    badge->setVisible(false);
}

// ---- Draws ----

GachaModel* gachaOf(const GachaBadgeModel* badge) {
    return My::gachaOf(badge->getGachaId());
}

bool canDrawForNothing(GachaModel* gacha) {
    if (!gacha) return false;
    const auto& elements = gacha->getElements();
    // An element without a limit is enough by itself; one with a limit needs a drawable time above
    // zero. No elements means no.
    return std::any_of(elements.begin(), elements.end(), [](const GachaModel::Element* element) {
        return element->getLimitType() == GachaModel::Element::LimitType::None ||
               element->getDrawableTime() > 0;
    });
}

// Of those that cost links, the one that stays longest.
const GachaModel* linkGacha() {
    // The whole run from start to end counts, not what is left of it from now.
    auto period = [](const GachaModel* gacha) {
        const DateTime start = gacha->getStartDate(), end = gacha->getEndDate();
        return DateTime::getTimeSpanIn(Quorvane::TimeUnits::Seconds, &start, &end);
    };
    // Without a gacha of this type the search isn't even begun. The comparison is strict, so of
    // two equally long ones the first found stays.
    const GachaModel* longest = My::gachaOf(GachaType::Link);
    if (!longest) return nullptr;
    for (const GachaModel* gacha : My::gachas()) {
        const auto* single = gacha->getElementOfCount(1);
        if (single && single->getType() == GachaType::Link && period(gacha) > period(longest))
            longest = gacha;
    }
    return longest;
}

bool canPayLinks(const GachaModel* gacha) {
    const auto* single = gacha ? gacha->getElementOfCount(1) : nullptr;
    // A cost of 0 doesn't count as payable here. With a cost of 5, five links are enough and four
    // aren't.
    return single && single->getCost() > 0 && My::player()->getLink() >= single->getCost();
}

// ---- Stores ----

bool isUnseen(const PurchaseModel* product) {
    // The start is part of the key, so a product that comes back with a new start counts as unseen
    // again.
    return product->isAvailable() &&
           !NotificationChecker::isChecked(NotificationChecker::ShopProduct,
                                           product->getId() + product->getStart().toString());
}

}  // namespace

bool Footer::addBadges() {
    const std::pair<Badge**, const char*> badges[] = {{&unitBadge, "badge_unit"},
                                                      {&questBadge, "badge_quest"},
                                                      {&linkGachaBadge, "badge_link_gacha"},
                                                      {&itemStoreBadge, "badge_item_store"}};
    for (const auto& [badge, anchor] : badges) {
        Node* place = layout->GetUIComponent(anchor);
        *badge = Badge::create();
        if (!place || !*badge) return false;
        (*badge)->showExclamation();
        (*badge)->setVisible(false);
        place->addChild(*badge);
    }
    shopBadge = layout->GetChildLayer("badge_shop");
    gachaBadge = layout->GetChildLayer("badge_gacha");
    return shopBadge && gachaBadge;
}

void Footer::updateBadges() {
    // Everything goes off first, so the return below leaves no badge on while the tutorial lasts.
    for (Badge* badge : {unitBadge, questBadge, linkGachaBadge, itemStoreBadge}) badge->setVisible(false);
    clear(shopBadge);
    clear(gachaBadge);
    if (!My::player()->isTutorialCompleted()) return;
    questBadge->setVisible(GuerillaAreaModel::isAppearingNow());
    setGachaBadges();
    setShopBadges();
    const auto& stores = My::stores();
    itemStoreBadge->setVisible(std::any_of(stores.begin(), stores.end(), [](const ItemStoreModel* store) {
        return isStoreListed(*store) && hasUnseenProducts(*store);
    }));
}

void Footer::setGachaBadges() {
    // updateBadges() has cleared it already, but this method can also be called alone.
    clear(gachaBadge);
    std::vector<BadgePicture> pictures;
    const DateTime now = DateTime::now(true);
    for (const GachaBadgeModel* badge : My::gachaBadges()) {
        // Both ends belong to the period: a badge counts in the very moment it starts or ends.
        if (now < badge->getStartDate() || badge->getEndDate() < now) continue;
        // node stays null if no case fits, for example a free badge whose gacha can't be drawn;
        // such a picture isn't added below.
        BadgePicture picture{};
        if (badge->getBadgeType() == BadgeType::Free && canDrawForNothing(gachaOf(badge)))
            picture = {"gacha_badge_free", ""};
        else if (badge->getBadgeType() == BadgeType::Event && gachaOf(badge))
            picture = {"gacha_badge_event", badge->getFilename().empty()
                                                ? "07_gacha/ico_event_Footer_gacha.png"
                                                : ImageStore::getImage(badge->getFilename())};
        else if (badge->getBadgeType() == BadgeType::Other && !eventDress)
            picture = {"gacha_badge_collabo", ""};
        // Two free badges make one turn, while two events with different files make two, since the
        // file is part of the comparison.
        const bool isNew = std::find(pictures.begin(), pictures.end(), picture) == pictures.end();
        if (picture.node && isNew) pictures.push_back(picture);
    }
    if (!pictures.empty())
        takeTurns(gachaBadge,
                  {"gacha_badge_free", "gacha_badge_event", "gacha_badge_collabo", "gacha_badge_new"},
                  pictures, "switching");
    // The link badge is the last resort, shown only if the gacha badge has nothing to say.
    linkGachaBadge->setVisible(pictures.empty() && canPayLinks(linkGacha()));
}

void Footer::setShopBadges() {
    using Campaign = PurchaseModel::CampaignType;
    using Product = PurchaseModel::ProductType;
    clear(shopBadge);
    if (!Quorvane::MyBase::application()->isPurchaseAllowed()) return;
    const auto sales = PurchaseModel::getCampaignedProducts(Product::Currency, Campaign::Periodic);
    const bool hasSale = std::any_of(sales.begin(), sales.end(), isUnseen);
    const auto& packs = PurchaseModel::getCampaignedProducts();
    bool hasNew = std::any_of(packs.begin(), packs.end(), [](const PurchaseModel* pack) {
        // A currency product counts as a pack only if its campaign is of the Once kind; a periodic
        // one belongs to the sales above.
        const bool isPack = pack->getCampaignType() == Campaign::Once || pack->getType() != Product::Currency;
        return isPack && !pack->getBanner().empty() && isUnseen(pack);
    });
    const auto& logins = PurchaseModel::getPayLoginProducts();
    // One login product with times left is enough, as long as the notice hasn't been checked off.
    const bool hasLogin = std::any_of(logins.begin(), logins.end(), [](const PurchaseModel* login) {
        return login->getAvailableTimes() > 0;
    });
    hasNew = hasNew || (hasLogin && !NotificationChecker::isChecked(NotificationChecker::PayLoginBonus, ""));
    // The sale comes first; with both there, they take turns in this order.
    std::vector<BadgePicture> pictures;
    if (hasSale) pictures.push_back({"shop_badge_sale", ""});
    if (hasNew) pictures.push_back({"shop_badge_new", ""});
    if (!pictures.empty()) takeTurns(shopBadge, {"shop_badge_sale", "shop_badge_new"}, pictures, "Switching");
}

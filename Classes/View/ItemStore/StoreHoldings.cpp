/*
 * Answers what the player owns, can pay and hasn't seen yet, for the products of one store. The
 * constructor notes the new products; currencies and units are looked up on first use and
 * remembered. Amounts therefore don't follow a trade, and the caller has to build a new object for
 * that.
 */
#include "Classes/View/ItemStore/StoreHoldings.h"

#include "Classes/models/Gift/GiftItemModel.h"
#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Profile/CustomTitleModel.h"
#include "libs/Quorvane/Notification/NotificationChecker.h"

StoreHoldings::StoreHoldings(const ItemStoreModel& store) {
    constexpr int kBatch = 500;
    constexpr auto kKind = NotificationChecker::ItemStoreProduct;
    // If the whole store is already checked, the separate questions for each product are spared
    // and nothing counts as new.
    if (NotificationChecker::isChecked(kKind, store.getNotificationIds(), kBatch)) return;
    for (const ItemStoreProductModel* product : store.getProducts()) {
        if (!NotificationChecker::isChecked(kKind, store.getNotificationId(*product)))
            newProducts.insert(product->getStoreProductId());
    }
}

bool StoreHoldings::isNew(const ItemStoreProductModel& product) const {
    return newProducts.count(product.getStoreProductId()) > 0;
}

const StoreCurrency& StoreHoldings::currencyOf(const ItemStoreProductModel& product) {
    const bool isItem = product.getCurrency() == ItemStoreProductModel::Currency::Items;
    // The id matters only for items: prices in items 7 and 9 get two entries, while prices in
    // another currency share one whatever their ids are.
    const std::pair key(product.getCurrency(), isItem ? product.getCurrencyId() : 0);
    const auto known = currencies.find(key);
    return known != currencies.end() ? known->second
                                     : currencies.emplace(key, StoreCurrency::of(product)).first->second;
}

bool StoreHoldings::canPay(const ItemStoreProductModel& product) {
    // Owning exactly the price is enough: 300 owned pays for 300.
    return currencyOf(product).owned >= product.getCurrencyValue();
}

StoreHoldings::Held StoreHoldings::of(const GiftItemModel& reward) {
    const PlayerModel* player = My::player();
    switch (reward.getType()) {
        case GiftType::Polygon:
            return {player->getPolygon()};
        case GiftType::Bit:
            return {player->getBit()};
        case GiftType::Link:
            return {player->getLink()};
        case GiftType::Ghost:
            return {player->getGhosts()};
        case GiftType::Title: {
            // Read anew: the player may just have bought it.
            const auto* title =
                reward.getTitle() ? CustomTitleModel::create(reward.getTitle()->getId()) : nullptr;
            // A title can be had once, so the count is 1 or 0.
            return {title && title->isAchieved() ? 1 : 0};
        }
        case GiftType::Unit:
            return reward.getUnit() ? ofUnit(reward.getUnit()) : Held();
        case GiftType::Item: {
            const ItemModel* held = reward.getItem() ? My::itemOf(reward.getItem()->getCode()) : nullptr;
            return {held ? held->getCount() : 0};
        }
        default:
            return {};
    }
}

StoreHoldings::Held StoreHoldings::ofUnit(UnitModel* unit) {
    // Materials are kept as stacks, so the count is read from the stack of that id, and there is
    // no best one.
    if (unit->isEnhanceMaterial() || unit->isAwakeMaterial()) {
        const UnitModel* stack = My::materialFolderOf(unit->getId());
        return {stack ? stack->getCount() : 0};
    }
    // Goes through the folder once, at the first question about such a unit, instead of once for
    // each row.
    if (!units) {
        units.emplace();
        for (UnitModel* own : My::folder()) {
            // Counted by base unit: three with the same base id and bugs of 10, 40 and 20 give a
            // count of 3 and the one with 40 as best. On a tie the earlier one stays.
            Held& line = (*units)[own->getBaseUnitId()];
            ++line.count;
            if (!line.best || own->getBug() > line.best->getBug()) line.best = own;
        }
    }
    const auto line = units->find(unit->getBaseUnitId());
    return line == units->end() ? Held() : line->second;
}

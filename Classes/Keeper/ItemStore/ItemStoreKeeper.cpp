#include "Classes/Keeper/ItemStore/ItemStoreKeeper.h"

#include "Classes/Keeper/Answer/Rewards.h"
#include "Classes/models/Gift/GiftItemModel.h"
#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/ItemStore/StoreCurrency.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Profile/CustomTitleModel.h"
#include "platform/engine/base/SortByKey.h"

#include <algorithm>

using Quorvane::DateTime;
using Quorvane::Fields;
using Currency = ItemStoreProductModel::Currency;

namespace {

constexpr int kFolderOverflow = 2003;

bool isAffordable(const ItemStoreProductModel* product) {
    const bool isLeft =
        product->getLimitType() == ItemStoreProductModel::LimitType::None || product->getAvailableTimes() > 0;
    // Nobody is reminded of the chips of total wars.
    return isLeft && product->getCurrency() != Currency::TotalWarChips &&
           StoreCurrency::of(*product).owned >= product->getCurrencyValue();
}

ItemStoreModel* toStore(const Fields& entry) {
    ItemStoreModel* store = ItemStoreModel::create();
    store->setId(entry.number("id"));
    store->setName(entry.text("name"));
    store->setIcon(entry.text("icon"));
    store->setBanner(entry.text("banner"));
    store->setDescription(entry.text("description"));
    store->setStartDateTime(DateTime::fromString(entry.text("start_date")));
    store->setEndDateTime(DateTime::fromString(entry.text("end_date")));
    store->setType(ItemStoreModel::toType(entry.text("type")));
    auto& products = store->getProducts();
    for (const Fields& item : entry.list("items")) {
        if (ItemStoreProductModel* product = ItemStoreKeeper::toProductModel(item))
            products.pushBack(product);
    }
    store->setExchangeAtLogin(std::any_of(products.begin(), products.end(), isAffordable));
    store->setHideInvalidStore(entry.flag("appear_when_item_having_flg"));
    store->setRemindStore(entry.flag("is_remind"));
    return store;
}

// What was gained stands in the result, what the player has now beside it: balances and items in the result
// may be only what came. Of bits its word counts.
Fields blockOf(const Fields& answer) {
    engine::ValueMap block = answer.part("result").raw().asMap();
    for (const char* name :
         {"ghosts", "raid_chips", "total_war_chips", "polygons", "items", "bugmax_units_count"})
        block[name] = answer.raw(name);
    block.emplace("bits", answer.raw("bits"));
    return Fields(Value(std::move(block)));
}

}  // namespace

void ItemStoreKeeper::inquire() {
    auto done = [this](const Fields& answer) {
        Vector<ItemStoreModel*> stores;
        for (const Fields& entry : answer.list("stores")) stores.pushBack(toStore(entry));
        My::stores() = std::move(stores);
        if (delegate) delegate->successInquire();
        dispatchCustomEvent("NOTIFY_SHOP_UPDATED");
    };
    ask("stores/list", {}, done, [this](int code) {
        if (delegate) delegate->failInquire(code);
    });
}

ItemStoreProductModel* ItemStoreKeeper::toProductModel(const Fields& entry) {
    if (!entry.isMap()) return nullptr;
    ItemStoreProductModel* product = ItemStoreProductModel::create();
    product->setStoreProductId(entry.number("product_id"));
    product->setName(entry.text("name"));
    product->setPriority(entry.number("priority"));
    product->setNew(entry.flag("new"));
    product->setStart(DateTime::fromString(entry.text("start_date")));
    product->setEnd(DateTime::fromString(entry.text("end_date")));
    product->setBannerFile(entry.text("banner_file"));
    product->setIconFile(entry.text("icon_file"));

    const Fields production = entry.part("production");
    const std::string kind = production.text("type");
    product->setProductType(ItemStoreProductModel::toProductType(kind));
    auto& rewards = product->getItems();
    if (kind == "handout_set") {
        for (const Fields& handout : entry.list("handouts")) {
            rewards.pushBack(createGiftItem(handout, handout.text("type"), handout.number("value"),
                                            handout.number("count")));
            rewards.back()->setPriority(handout.number("priority"));
        }
        engine::sortByKey(rewards, [](const GiftItemModel* reward) { return -reward->getPriority(); });
    } else {
        rewards.pushBack(createGiftItem(production, kind, production.number("type_value"),
                                        production.number("type_count")));
    }

    product->setCurrency(ItemStoreProductModel::toCurrency(entry.text("currency")));
    product->setCurrencyId(entry.number("currency_id"));
    product->setCurrencyValue(entry.number("currency_value"));
    const Fields limit = entry.part("limitinfo");
    product->setLimitType(ItemStoreProductModel::toLimitType(limit.text("limit_type")));
    product->setLimitTimes(limit.number("limit_value"));
    product->setAvailableTimes(limit.number("availability_limit"));
    product->setLimitDate(DateTime::fromString(limit.text("availability_limit_date")));
    return product;
}

GiftItemModel* ItemStoreKeeper::createGiftItem(const Fields& entry, const std::string& kind, int value,
                                               int count) {
    GiftItemModel* reward = GiftItemModel::create(
        kind, value, count, entry.number("level"), entry.number("hp_plus"), entry.number("attack_plus"),
        entry.number("defense_plus"), entry.number("heal_plus"), entry.number("limit_plus"),
        entry.number("skill_level"), entry.number("bug"), entry.number("potential_points"),
        entry.number("potential_bug"));
    if (reward->getType() == GiftType::Unit) reward->setQuantity(std::max(count, 1));
    return reward;
}

void ItemStoreKeeper::trade(ItemStoreProductModel* product) {
    if (static_cast<int>(My::folder().size()) > My::player()->getFolderSize()) {
        if (delegate) delegate->failTrade(kFolderOverflow);
        return;
    }
    auto done = [this](const Fields& answer) {
        applyTrade(answer);
        if (delegate) delegate->successTrade();
    };
    send("stores/trade",
         {{"product_id", product->getStoreProductId()}, {"trade_count", product->getExchangeQuantity()}},
         done, [this](int code) {
             if (delegate) delegate->failTrade(code);
         });
}

void ItemStoreKeeper::applyTrade(const Fields& answer) {
    acquiredUnits = applyRewards(blockOf(answer)).units;
    for (ItemStoreModel* store : My::stores()) {
        for (ItemStoreProductModel* product : store->getProducts()) {
            if (product->getStoreProductId() == answer.number("product_id"))
                product->setAvailableTimes(product->getAvailableTimes() - answer.number("trade_count"));
        }
    }
    const std::vector<Fields> titles = answer.part("result").list("titles");
    if (titles.empty()) return;
    CustomTitleModel::insertPlayerTitles(answer.part("result").values("titles"));
    static RefPtr<CustomTitleModel> announced;  // until the listeners have heard of it
    announced = CustomTitleModel::create(titles.front().number());
    if (announced) dispatchCustomEvent("NOTIFY_ACHIEVE_TITLE", announced.get());
}

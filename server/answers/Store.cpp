// Exchange stores: what they have stands in world/stores.txt.
#include "server/Dates.h"
#include "server/Missions.h"
#include "server/Records.h"
#include "server/Rules.h"
#include "server/answers/Answers.h"

#include <algorithm>

namespace world {

namespace {

// Lists the stores that are open with their products, and trades a product for a currency or for
// items. What a product brings stands in its handout rows or, if it has none, in the product row
// itself. The player's trades map counts how often each was traded; listing and trading both read
// it through leftOf.
constexpr int kTooPoor = 9905, kLimitReached = 5003;
constexpr const char* kNever = "2970-01-01 09:00:00";

// How often the player may still trade it; a limit of 0 means always.
int leftOf(const Call& call, const Rows::Row& product) {
    const auto traded = call.player.trades.find(product.number("product_id"));
    const int times = traded == call.player.trades.end() ? 0 : traded->second;
    // Also 0 for a product without a limit, so the result alone does not mean sold out; trade
    // looks at limit_value first.
    return std::max(product.number("limit_value") - times, 0);
}

// The game names currencies in the plural, prices are paid in the singular.
std::string purseOf(const Call& call, const Rows::Row& product) {
    const std::string currency = product.text("currency");
    if (currency == "items")
        return call.rows.one("items", {{"item_id", product.number("currency_id")}}).text("item_code");
    // Cuts off the last letter, so "bits" becomes "bit". The test for empty text keeps the length
    // from going below 0.
    return currency.empty() ? "" : currency.substr(0, currency.size() - 1);
}

std::vector<Rows::Row> contentsOf(const Call& call, const Rows::Row& product) {
    return call.rows.all("store_handouts", {{"product_id", product.number("product_id")}});
}

Json record(const Call& call, const Rows::Row& product) {
    const int limit = product.number("limit_value");
    const std::string until = product.text("limit_date");
    Json entry = product.json();
    // The row's own columns come first, and the fields set from here on replace or extend them in
    // the form that the game expects.
    entry["new"] = product.number("new") == 1;
    entry["production"] = Json{{"type", product.text("type")},
                               {"type_value", product.number("value")},
                               {"type_count", std::max(product.number("count"), 1)},
                               {"level", 1}};
    entry["handouts"] = Json::List();
    for (const Rows::Row& content : contentsOf(call, product)) entry["handouts"].add(content.json());
    entry["limitinfo"] = Json{{"limit_type", limit > 0 ? "term" : ""},
                              {"limit_value", limit},
                              {"availability_limit", leftOf(call, product)},
                              {"availability_limit_date", until.empty() ? kNever : until}};
    return entry;
}

Json listStores(Call& call) {
    Json stores = Json::List();
    for (const Rows::Row& store : call.rows.all("stores")) {
        if (!Rows::isOpen(store, call.now)) continue;
        Json entry = store.json();
        // A store without an end is given one that moves along with the day.
        if (!store.has("end_date")) entry["end_date"] = endOfTomorrow(call.now);
        entry["items"] = Json::List();
        for (const Rows::Row& product : call.rows.all("store_products", {{"store_id", store.number("id")}}))
            entry["items"].add(record(call, product));
        entry["appear_when_item_having_flg"] = store.number("hides") == 1;
        entry["is_remind"] = store.number("is_remind") == 1;
        stores.add(entry);
    }
    return {{"stores", stores}};
}

Json trade(Call& call) {
    const int id = call.asked["product_id"].number(), times = call.asked["trade_count"].number();
    const Rows::Row product = call.rows.one("store_products", {{"product_id", id}});
    // A count below 1 would make the price zero or negative.
    if (!product || times < 1) return call.refuse(kTooPoor);
    if (product.number("limit_value") > 0 && leftOf(call, product) < times) return call.refuse(kLimitReached);
    // Multiplied in 64 bits, since a large count times the price may not fit an int.
    if (!pay(call, purseOf(call, product), std::int64_t{times} * product.number("currency_value")))
        return call.refuse(kTooPoor);
    // Counted only after the payment went through, so a refused trade does not use up the limit.
    call.player.trades[id] += times;
    Gains gains(call);
    std::vector<Rows::Row> given = contentsOf(call, product);
    // The product then stands for its own contents, as both kinds of row are read through the same
    // type, value and count.
    if (given.empty()) given = {product};
    for (const Rows::Row& row : given) {
        Reward reward;
        reward.type = row.text("type");
        reward.value = row.number("value");
        reward.count = std::max(row.number("count"), 1);
        reward.level = 1;
        // A row with a count of 3, traded twice, is added two times and brings 6.
        for (int i = 0; i < times; ++i) gains.add(reward);
    }
    count(call, "store_trade_count", "", times);
    // Built after the gains were added, so the balances show both the price paid and what the
    // trade brought.
    return {{"product_id", id},
            {"trade_count", times},
            {"ghosts", call.player.ghosts},
            {"raid_chips", call.player.raid_chips},
            {"total_war_chips", call.player.totalWar.chips},
            {"bits", call.player.bits},
            {"polygons", polygons(call.player)},
            {"items", items(call.player)},
            {"result", gains.block()}};
}

}  // namespace

void addStoreAnswers(Answers& answers) {
    answers["stores/list"] = listStores;
    answers["stores/trade"] = trade;
}

}  // namespace world

// What is sold for money: world/shop.txt.
#include "server/Dates.h"
#include "server/Records.h"
#include "server/Rules.h"
#include "server/answers/Answers.h"

#include <algorithm>
#include <utility>

namespace world {

namespace {

constexpr int kClosed = 5101, kUsedUp = 5102, kLowRank = 5103, kNoReceipt = -9000;

std::string monthOf(std::time_t moment) {
    return dateText(moment).substr(0, 7);
}

// ---- Limits ----

// A pack that gives something each day runs for some days, the first of them included.
int remainingDays(const Call& call, const Rows::Row& product) {
    const auto bought = call.player.purchases.bought.find(product.text("product_id"));
    if (product.number("days") == 0 || bought == call.player.purchases.bought.end()) return 0;
    return std::max(bought->second.day + product.number("days") - gameDay(call.now), 0);
}

// While one such pack runs, the game sells no other.
bool isOffered(const Call& call, const Rows::Row& product) {
    const std::vector<Rows::Row> all = call.rows.all("shop_products");
    return product.number("days") == 0 || remainingDays(call, product) > 0 ||
           std::none_of(all.begin(), all.end(),
                        [&](const Rows::Row& other) { return remainingDays(call, other) > 0; });
}

// In the period that now runs.
int timesBought(const Call& call, const Rows::Row& product) {
    constexpr int kWeek = 7, kMonday = 4;  // the first of 1970
    const auto found = call.player.purchases.bought.find(product.text("product_id"));
    if (found == call.player.purchases.bought.end()) return 0;
    const Bought& bought = found->second;
    const std::string limit = product.text("limit_type");
    const int today = gameDay(call.now);
    if (limit == "purchase_bonus") return remainingDays(call, product) > 0 ? 1 : 0;
    const bool isOver = (limit == "day" && bought.day != today) ||
                        (limit == "week" && (bought.day - kMonday) / kWeek != (today - kMonday) / kWeek) ||
                        (limit == "month" && monthOf(beginOfGameDay(bought.day)) != monthOf(call.now));
    return isOver ? 0 : bought.times;
}

int whyNot(const Call& call, const Rows::Row& product) {
    if (!product || !Rows::isOpen(product, call.now)) return kClosed;
    if (call.player.rank < product.number("need_rank")) return kLowRank;
    const int most = product.number("limit_value");
    return most > 0 && timesBought(call, product) >= most ? kUsedUp : 0;
}

// ---- What there is ----

// What a pack for each day brings from the first to the last, with what comes at once.
void addWholeTime(const Call& call, const Rows::Row& product, Json& gifts) {
    const auto add = [&gifts](const std::string& type, int value) {
        gifts.add(Json{{"gift_type", type}, {"gift_value_goog", value}, {"gift_count_goog", 1}});
    };
    if (product.number("quantity") > 0) add("polygon", product.number("quantity"));
    for (const Rows::Row& gift :
         call.rows.all("shop_daily_gifts", {{"product_id", product.text("product_id")}}))
        add(gift.text("type"), gift.number("value") * gift.number("count") * product.number("days"));
}

Json record(const Call& call, const Rows::Row& product) {
    Json entry = product.json(), gifts = Json::List();
    for (const Rows::Row& gift : call.rows.all("shop_gifts", {{"product_id", product.text("product_id")}}))
        gifts.add(gift.json());
    if (product.has("days")) addWholeTime(call, product, gifts);
    entry["packs"] = gifts;
    entry["market"] = "goog";
    entry["limit_purchase_time"] = timesBought(call, product);
    if (!product.has("end_date")) entry["end_date"] = endOfTomorrow(call.now);
    return entry;
}

Json giftOf(const Rows::Row& gift) {
    return {{"image_filename", gift.text("image_filename")}, {"gift_value", gift.number("value")}};
}

// The same each day.
Json dailyPacks(const Call& call) {
    Json packs = Json::List();
    for (const Rows::Row& gift : call.rows.all("shop_daily_gifts")) {
        const Rows::Row product = call.rows.one("shop_products", {{"product_id", gift.text("product_id")}});
        const int left = remainingDays(call, product);
        if (left == 0) continue;
        Json today = Json::List(), tomorrow = Json::List();
        today.add(giftOf(gift));
        if (left > 1) tomorrow.add(giftOf(gift));
        packs.add(Json{{"product_id", product.text("product_id")},
                       {"remaining_days", left},
                       {"day", product.number("days") - left + 1},
                       {"today", today},
                       {"tomorrow", tomorrow}});
    }
    return packs;
}

// All of them: the game may still show what was offered at the login, and tells itself why it sells no second
// pack.
Json listProducts(Call& call) {
    Json products = Json::List();
    for (const Rows::Row& product : call.rows.all("shop_products")) products.add(record(call, product));
    const Purchases& purchases = call.player.purchases;
    return {{"list", products},
            {"purchase_amount", purchases.amount},
            {"purchase_amount_lastmodified_at", dateText(purchases.last_at)},
            {"purchase_bonuses", dailyPacks(call)}};
}

// The plain bundles aren't worth a word.
void tellOffers(Call& call, Json& answer) {
    Json offers = Json::List();
    for (const Rows::Row& product : call.rows.all("shop_products")) {
        const bool isPlain = !product.has("limit_type") && !product.has("display_type");
        if (!isPlain && isOffered(call, product)) offers.add(record(call, product));
    }
    answer["campaign_products"] = Json{{"goog", offers}};
    answer["purchase_time"] = call.player.purchases.purchase_time;
}

void tellDailyPacks(Call& call, Json& answer) {
    answer["purchase_bonuses"] = dailyPacks(call);
}

// ---- Buying ----

Json validate(Call& call) {
    const Rows::Row product =
        call.rows.one("shop_products", {{"product_id", call.asked["product_id"].string()}});
    const int code = whyNot(call, product);
    return code == 0 ? Json::Map() : call.refuse(code);
}

// Polygons and items are there at once. The rest waits in the gift box, for no answer could bring it.
void give(Call& call, const Rows::Row& product) {
    call.player.polygons.polygon += product.number("quantity");
    call.player.polygons.polygon_addition += product.number("addition");
    Gains gains(call);
    for (const Rows::Row& row : call.rows.all("shop_gifts", {{"product_id", product.text("product_id")}})) {
        Gift gift;
        gift.title = product.text("name");
        gift.detail = "From the shop";
        gift.reward.type = row.text("gift_type");
        gift.reward.value = row.number("gift_value_goog");
        gift.reward.count = row.number("gift_count_goog");
        gift.reward.level = row.number("level");
        if (gift.reward.type == "item")
            gains.add(gift.reward);
        else
            addGift(call, gift);
    }
}

// A pack's gift of the day, at its first login; on the day of the purchase at once.
void giveDailyGifts(Call& call) {
    const int today = gameDay(call.now);
    for (const Rows::Row& row : call.rows.all("shop_daily_gifts")) {
        const Rows::Row product = call.rows.one("shop_products", {{"product_id", row.text("product_id")}});
        if (remainingDays(call, product) == 0) continue;
        if (std::exchange(call.player.purchases.gifts[product.text("product_id")], today) == today) continue;
        Gift gift;
        gift.title = product.text("name");
        gift.detail = "From the shop";
        gift.reward.type = row.text("type");
        gift.reward.value = row.number("value");
        gift.reward.count = row.number("count");
        addGift(call, gift);
    }
}

void note(Call& call, const Rows::Row& product) {
    Purchases& purchases = call.player.purchases;
    const int times = timesBought(call, product) + 1;
    purchases.bought[product.text("product_id")] = {times, gameDay(call.now)};
    ++purchases.purchase_time;
    if (monthOf(purchases.last_at) != monthOf(call.now)) purchases.amount = 0;
    purchases.amount += static_cast<std::int64_t>(product.real("price"));
    purchases.last_at = call.now;
}

// A receipt that has been paid counts, even if the offer has closed meanwhile. Whoever brings his own again
// hears what he has; nobody gets anything for another's. One for a product that this world doesn't know stays
// unfinished: the game would give up a payment that has no receipt.
Json supply(Call& call, const std::string& receipt) {
    const Json data = Json::parse(receipt);
    const std::string order = data["orderId"].string();
    const Rows::Row product = call.rows.one("shop_products", {{"product_id", data["productId"].string()}});
    if (order.empty()) return call.refuse(kNoReceipt);
    if (!product) return call.refuse(kClosed);
    const auto [entry, isNew] = call.world.receipts.players.emplace(order, call.player.player_id);
    if (entry->second != call.player.player_id) return call.refuse(kNoReceipt);
    if (isNew) {
        note(call, product);
        give(call, product);
        giveDailyGifts(call);
    }
    return {{"polygons", polygons(call.player)},
            {"items", items(call.player)},
            {"order_id", order},
            {"receipt_id", data["purchaseToken"].string()}};
}

Json supplyGoogle(Call& call) {
    return supply(call, call.asked["purchase_data"].string());
}

Json supplyAmazon(Call& call) {
    return supply(call, call.asked["receipt_id"].string());
}

void welcomeBuyers(Call& call, Json& answer) {
    giveDailyGifts(call);
    tellOffers(call, answer);
}

}  // namespace

void addPurchaseAnswers(Answers& answers) {
    answers["shop/purchase/list_products"] = listProducts;
    answers["shop/purchase/validate_product"] = validate;
    answers["shop/purchase/supply_polygon_goog"] = supplyGoogle;
    answers["shop/purchase/supply_polygon_amzn"] = supplyAmazon;
    answers.also["auth/login"].push_back(welcomeBuyers);
    answers.also["mypage/get_banners_and_tips"].push_back(tellDailyPacks);
}

}  // namespace world

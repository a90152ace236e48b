/*
 * Creates products, turns them into value maps and back, decides whether one can be bought now,
 * and holds the two lists of offers. Saving and loading share one walk over the members, each,
 * while the toValue and fromValue overloads choose the conversion by a member's type. The filters
 * build new lists from the shared one and leave it as it is, whereas sorting reorders the shared
 * list in place.
 */
#include "Classes/models/Shop/PurchaseModel.h"

#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/StringUtil.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/base/SortByKey.h"

#include <type_traits>

namespace Quorvane {

namespace {

// Keeps the order of the source, so a list filtered after sortProductsInPriority is still in order
// of priority.
template <class Condition>
PurchaseModel::List select(const PurchaseModel::List& products, Condition condition) {
    PurchaseModel::List selected;
    for (PurchaseModel* product : products) {
        if (condition(product)) selected.pushBack(product);
    }
    return selected;
}

engine::Value toValue(const std::string& text) {
    return text;
}
engine::Value toValue(float number) {
    return number;
}
// Dates travel as text, and the matching fromValue parses that text again, so the two must agree
// on the format.
engine::Value toValue(const DateTime& date) {
    return date.toString();
}
// Takes enums and int and nothing else, so a member of a new type fails to compile until it gets
// its own conversion. LimitType::Week, for example, is stored as 3.
template <class T, class = std::enable_if_t<std::is_enum_v<T> || std::is_same_v<T, int>>>
engine::Value toValue(T number) {
    return static_cast<int>(number);
}

void fromValue(const engine::Value& value, std::string& text) {
    text = value.asString();
}
void fromValue(const engine::Value& value, float& number) {
    number = value.asFloat();
}
void fromValue(const engine::Value& value, DateTime& date) {
    date = DateTime::fromString(value.asString());
}
// The counterpart of the template above: a stored 3 becomes LimitType::Week again when the member
// is of that type.
template <class T, class = std::enable_if_t<std::is_enum_v<T> || std::is_same_v<T, int>>>
void fromValue(const engine::Value& value, T& number) {
    number = static_cast<T>(value.asInt());
}

}  // namespace

PurchaseModel* PurchaseModel::create() {
    return engine::pooled(engine::RefPtr<PurchaseModel>::adopt(new PurchaseModel));
}

// The texts are those of the language in use at the time of the call. Without a row for it the
// product still comes back, with both fields empty, so the result needs no check for a missing
// description.
PurchaseModel* PurchaseModel::create(const std::string& market, const std::string& productId) {
    PurchaseModel* product = create();
    const auto rows = SQLiteManager::getInstance()->getValuesForKeys(
        "SELECT coalesce(description, ''), coalesce(image_filename, '') FROM mst.purchase_descriptions_i18n "
        "WHERE market = ? AND product_id = ? AND language = ?",
        {market, productId, Localized::currentLanguage()});
    if (rows.empty()) return product;
    product->state.descriptionInDetailPage = rows.front()[0];
    product->state.bannerInDetailPage = rows.front()[1];
    return product;
}

// S is State when loading and const State when saving, which lets one list serve both directions.
// A member added to State must be added here too, or it is lost between saving and loading. The
// names are the keys of the stored map, so a renamed one no longer finds values saved under the
// old name.
template <class S, class Visitor>
void PurchaseModel::each(S& state, Visitor visit) {
    visit("market", state.market);
    visit("identifier", state.identifier);
    visit("type", state.type);
    visit("itemCode", state.itemCode);
    visit("name", state.name);
    visit("paidQuantity", state.paidQuantity);
    visit("additionalQuantity", state.additionalQuantity);
    visit("nameInStore", state.nameInStore);
    visit("descriptionInStore", state.descriptionInStore);
    visit("priceInStore", state.priceInStore);
    visit("displayPrice", state.displayPrice);
    visit("currency", state.currency);
    visit("orderId", state.orderId);
    visit("campaignType", state.campaignType);
    visit("originalPrice", state.originalPrice);
    visit("discountedPrice", state.discountedPrice);
    visit("icon", state.icon);
    visit("banner", state.banner);
    visit("poster", state.poster);
    visit("needRank", state.needRank);
    visit("limitType", state.limitType);
    visit("start", state.start);
    visit("end", state.end);
    visit("limitValue", state.limitValue);
    visit("purchaseCount", state.purchaseCount);
    visit("priority", state.priority);
    visit("groupId", state.groupId);
    visit("groupName", state.groupName);
    visit("groupType", state.groupType);
    visit("groupBanner", state.groupBanner);
    visit("groupIcon", state.groupIcon);
    visit("groupDisplayOrder", state.groupDisplayOrder);
    visit("descriptionInDetailPage", state.descriptionInDetailPage);
    visit("bannerInDetailPage", state.bannerInDetailPage);
}

engine::ValueMap PurchaseModel::toValueMap() const {
    engine::ValueMap map;
    each(state, [&map](const char* name, const auto& member) { map[name] = toValue(member); });
    return map;
}

PurchaseModel* PurchaseModel::createFromValueMap(const engine::ValueMap& map) {
    PurchaseModel* product = create();
    each(product->state,
         [&map](const char* name, auto& member) { fromValue(engine::lookup(map, name), member); });
    return product;
}

// ---- Who may buy it ----

bool PurchaseModel::isAvailable() const {
    // These two types ignore the count. For the others a limit of 3 with 3 purchases leaves 0
    // times, and the product is not available.
    const bool isUnlimited =
        state.limitType == LimitType::None || state.limitType == LimitType::PurchaseBonus;
    return (isUnlimited || getAvailableTimes() > 0) && isAvailableWithoutTimes();
}

bool PurchaseModel::isAvailableWithoutTimes() const {
    // The player is looked up only when a rank is required.
    if (state.needRank > 0 && My::player()->getRank() < state.needRank) return false;
    const DateTime now = DateTime::now(true);
    // Both ends belong to the period, and the defaults of State, min and max, leave it open on
    // both sides.
    return state.start <= now && now <= state.end;
}

// ---- The lists ----

PurchaseModel::List& PurchaseModel::getCampaignedProducts() {
    // Made on first use and never deleted, so the reference stays valid until the program ends.
    // Callers who change it change the list for everyone.
    static auto* campaignedProducts = new List;
    return *campaignedProducts;
}

PurchaseModel::List PurchaseModel::getCampaignedProducts(ProductType type) {
    return select(getCampaignedProducts(),
                  [type](PurchaseModel* product) { return product->getType() == type; });
}

PurchaseModel::List PurchaseModel::getCampaignedProducts(CampaignType type) {
    return select(getCampaignedProducts(),
                  [type](PurchaseModel* product) { return product->getCampaignType() == type; });
}

PurchaseModel::List PurchaseModel::getCampaignedProducts(ProductType type, CampaignType campaign) {
    return select(getCampaignedProducts(type),
                  [campaign](PurchaseModel* product) { return product->getCampaignType() == campaign; });
}

// The id must match exactly, capitals included, unlike in getPayLoginProduct. Of several products
// with the same id the first in the list is returned, and null if there is none.
PurchaseModel* PurchaseModel::getCampaignedProduct(const std::string& id) {
    const List& products = getCampaignedProducts();
    auto found = std::find_if(products.begin(), products.end(),
                              [&id](PurchaseModel* product) { return product->state.identifier == id; });
    return found == products.end() ? nullptr : *found;
}

PurchaseModel::List& PurchaseModel::getPayLoginProducts() {
    static auto* payLoginProducts = new List;
    return *payLoginProducts;
}

PurchaseModel* PurchaseModel::getPayLoginProduct(const std::string& id) {
    // Both sides are put in lower case, the wanted id just once before the loop.
    const std::string wanted = StringUtil::toLower(id);
    for (PurchaseModel* product : getPayLoginProducts()) {
        if (StringUtil::toLower(product->state.identifier) == wanted) return product;
    }
    return nullptr;
}

void PurchaseModel::sortProductsInPriority() {
    // The negated key turns the order round: priorities 5 and 10 become -5 and -10, so 10 comes
    // first.
    engine::sortByKey(getCampaignedProducts(),
                      [](PurchaseModel* product) { return -product->getPriority(); });
}

}  // namespace Quorvane

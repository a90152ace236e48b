// A product as the server describes it.
#include "Classes/Keeper/Answer/RewardRecord.h"
#include "Classes/Keeper/Shop/PurchaseWrapper.h"
#include "Classes/models/Storage/Words.h"

namespace Quorvane::Internal {

using CampaignType = PurchaseModel::CampaignType;
using GroupType = PurchaseModel::GroupType;
using LimitType = PurchaseModel::LimitType;
using ProductType = PurchaseModel::ProductType;

namespace {

constexpr Word<LimitType> kLimits[] = {
    {"once", LimitType::Once},   {"day", LimitType::Day},   {"week", LimitType::Week},
    {"month", LimitType::Month}, {"term", LimitType::Term}, {"purchase_bonus", LimitType::PurchaseBonus},
};
constexpr Word<GroupType> kGroups[] = {
    {"collection_banner", GroupType::CollectionBanner},
    {"collection_ui", GroupType::CollectionUi},
};

ProductType typeOf(const Fields& record, LimitType limit) {
    if (limit == LimitType::None) return ProductType::Currency;
    if (limit == LimitType::PurchaseBonus) return ProductType::PayLogin;
    if (!record.text("pack_code").empty()) return ProductType::Pack;
    return record.text("product_type") == "polygon" ? ProductType::Currency : ProductType::Limited;
}

CampaignType campaignOf(const Fields& record, LimitType limit) {
    if (record.has("display_type")) {
        return record.number("display_delay") != 0 ? CampaignType::DelayedDisplay : CampaignType::Display;
    }
    if (limit == LimitType::None) return CampaignType::None;
    return limit == LimitType::Once ? CampaignType::Once : CampaignType::Periodic;
}

void addGifts(const Fields& record, const char* name, engine::Vector<GiftModel*>& gifts) {
    if (!record.isList(name)) return;
    for (const Fields& entry : record.list(name)) {
        if (!entry.isMap()) continue;
        GiftModel* gift = GiftModel::create();
        gift->setGiftId(entry.text("gift_id"));
        GiftItemModel::Numbers numbers = readRewardNumbers(entry);
        numbers.value = entry.number("gift_value_goog");
        numbers.count = entry.number("gift_count_goog");
        gift->setItem(entry.text("gift_type"), numbers);
        if (gift->getItem()) gifts.pushBack(gift);
    }
}

DateTime dateOf(const Fields& record, const char* name, const DateTime& ifEmpty) {
    const std::string text = record.text(name);
    return text.empty() ? ifEmpty : DateTime::fromString(text);
}

}  // namespace

PurchaseModel* PurchaseWrapper::toPurchaseModel(const Fields& record) {
    const std::string market = record.text("market"), id = record.text("product_id");
    const LimitType limit = valueOfWord(kLimits, record.text("limit_type"), LimitType::None);
    PurchaseModel* product = PurchaseModel::create(market, id);
    product->setMarket(market);
    product->setId(id);
    product->setType(typeOf(record, limit));
    product->setItemCode(record.text("product_type"));
    product->setName(record.text("name"));
    product->setPaidQuantity(record.number("quantity"));
    product->setAdditionalQuantity(record.number("addition"));
    product->setIcon(record.text("icon_file"));
    product->setOriginalPrice(record.real("price"));
    product->setDiscountedPrice(record.real("discount"));
    product->setBanner(record.text("banner_file"));
    product->setPoster(record.text("dialog_file"));
    product->setNeedRank(record.number("need_rank"));
    product->setCampaignType(campaignOf(record, limit));
    product->setLimitType(limit);
    product->setStart(dateOf(record, "start_date", DateTime::min()));
    product->setEnd(dateOf(record, "end_date", DateTime::max()));
    product->setPurchaseCount(record.number("limit_purchase_time"));
    product->setLimitValue(record.number("limit_value"));
    product->setPriority(record.number("priority"));

    engine::Vector<GiftModel*> gifts;
    addGifts(record, "bonuses", gifts);
    addGifts(record, "packs", gifts);
    product->setBonuses(gifts);

    product->setGroupId(record.number("group_id"));
    product->setGroupName(record.text("group_name"));
    product->setGroupType(valueOfWord(kGroups, record.text("group_type"), GroupType::Direct));
    product->setGroupBanner(record.text("group_banner_filename"));
    product->setGroupIcon(record.text("group_icon_filename"));
    product->setGroupDisplayOrder(record.number("group_display_order"));
    return product;
}

}  // namespace Quorvane::Internal

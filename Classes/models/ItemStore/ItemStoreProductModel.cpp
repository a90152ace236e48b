#include "Classes/models/ItemStore/ItemStoreProductModel.h"

#include "Classes/models/Gift/GiftItemModel.h"
#include "Classes/models/Storage/Words.h"

namespace {

using Product = ItemStoreProductModel;

constexpr Word<Product::ProductType> kTypes[] = {
    {"unit", Product::ProductType::Unit}, {"polygon", Product::ProductType::Polygon},
    {"bit", Product::ProductType::Bit},   {"link", Product::ProductType::Link},
    {"item", Product::ProductType::Item},
};

constexpr Word<Product::Currency> kCurrencies[] = {
    {"ghosts", Product::Currency::Ghosts},
    {"raid_chips", Product::Currency::RaidChips},
    {"polygons", Product::Currency::Polygons},
    {"bits", Product::Currency::Bits},
    {"total_war_chips", Product::Currency::TotalWarChips},
    {"items", Product::Currency::Items},
};

constexpr Word<Product::LimitType> kLimits[] = {
    {"once", Product::LimitType::Once}, {"day", Product::LimitType::Day},
    {"week", Product::LimitType::Week}, {"month", Product::LimitType::Month},
    {"term", Product::LimitType::Term},
};

}  // namespace

ItemStoreProductModel::ItemStoreProductModel() = default;
ItemStoreProductModel::~ItemStoreProductModel() = default;

ItemStoreProductModel* ItemStoreProductModel::create() {
    auto* model = new ItemStoreProductModel;
    model->autorelease();
    return model;
}

ItemStoreProductModel::ProductType ItemStoreProductModel::toProductType(const std::string& text) {
    return valueOfWord(kTypes, text, ProductType::Other);
}

ItemStoreProductModel::Currency ItemStoreProductModel::toCurrency(const std::string& text) {
    return valueOfWord(kCurrencies, text, Currency::Ghosts);
}

ItemStoreProductModel::LimitType ItemStoreProductModel::toLimitType(const std::string& text) {
    return valueOfWord(kLimits, text, LimitType::None);
}

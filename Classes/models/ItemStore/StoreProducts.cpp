#include "Classes/models/ItemStore/StoreProducts.h"

#include "Classes/models/Gift/GiftItemModel.h"
#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/ItemStore/StoreComparer.h"
#include "Classes/models/ItemStore/StoreCurrency.h"
#include "Classes/models/Unit/UnitModel.h"

#include <algorithm>
#include <functional>
#include <map>

namespace {

using Product = ItemStoreProductModel;
using Currency = Product::Currency;
using Condition = std::function<bool(const Product&)>;

void keep(StoreProducts& products, const Condition& condition) {
    StoreProducts kept;
    for (Product* product : products) {
        if (condition(*product)) kept.pushBack(product);
    }
    products = kept;
}

UnitModel* unitOf(const Product& product) {
    return product.isSet() || product.getItems().empty() ? nullptr : product.getItems().front()->getUnit();
}

// Ghosts and the chips of the total war share a place among the prices.
int groupOf(const Product& product) {
    switch (product.getCurrency()) {
        case Currency::RaidChips:
            return -2;
        case Currency::Polygons:
            return -3;
        case Currency::Bits:
            return -4;
        case Currency::Items:
            return product.getCurrencyId();
        default:
            return -1;
    }
}

// An item whose time is over pays for nothing.
Condition affordable() {
    return [owned = std::map<int, long long>()](const Product& product) mutable {
        if (product.isSoldOut()) return false;
        const bool isItem = product.getCurrency() == Currency::Items;
        const int key = isItem ? product.getCurrencyId() : -1 - static_cast<int>(product.getCurrency());
        if (!owned.count(key)) {
            owned[key] =
                isItem && !ItemModel::createFromId(key, false) ? 0 : StoreCurrency::of(product).owned;
        }
        return owned[key] >= product.getCurrencyValue();
    };
}

Condition colored(const std::vector<UnitColor>& colors) {
    return [&colors](const Product& product) {
        UnitModel* unit = unitOf(product);
        return !unit || std::find(colors.begin(), colors.end(), unit->getColor()) != colors.end();
    };
}

Condition named(const std::string& text) {
    return [&text](const Product& product) {
        if (product.getItems().empty()) return true;
        UnitModel* unit = unitOf(product);
        return unit && unit->getName().find(text) != std::string::npos;
    };
}

void sortByPrice(StoreProducts& products, bool ascending) {
    std::map<int, std::size_t> places;  // of the currencies
    for (const Product* product : products) places.emplace(groupOf(*product), places.size());
    const StoreComparer::Order byPrice = StoreComparer::getComparer(StoreSortOrder::Price, ascending);
    std::stable_sort(products.begin(), products.end(), [&](const Product* a, const Product* b) {
        const std::size_t left = places[groupOf(*a)], right = places[groupOf(*b)];
        return left != right ? left < right : byPrice(a, b);
    });
}

}  // namespace

std::vector<StoreFilterType> findStoreTypes(const StoreProducts& products) {
    std::vector<StoreFilterType> types;
    const auto has = [&types](StoreFilterType type) {
        return std::find(types.begin(), types.end(), type) != types.end();
    };
    // What is a material in two ways counts as one until another such product comes.
    for (const Product* product : products) {
        for (int number = 0; number <= static_cast<int>(StoreFilterType::Bit); ++number) {
            const auto type = static_cast<StoreFilterType>(number);
            if (!StoreComparer::isOfType(*product, type) || has(type)) continue;
            types.push_back(type);
            break;
        }
    }
    std::sort(types.begin(), types.end());
    return types;
}

StoreProducts listStoreProducts(const StoreProducts& all, const StoreFilterInfo& filter,
                                const StoreSortInfo& sort) {
    StoreProducts products = all;
    if (filter.enableExchange) keep(products, affordable());
    const std::vector<UnitColor> colors = filter.selectedColors();
    if (!colors.empty() && colors.back() != StoreFilterInfo::kAllColors) keep(products, colored(colors));
    if (!filter.unitNameText.empty()) keep(products, named(filter.unitNameText));

    const std::vector<StoreFilterType> offered = findStoreTypes(all);
    std::vector<StoreFilterType> types;
    std::copy_if(filter.types.begin(), filter.types.end(), std::back_inserter(types),
                 [&](auto type) { return std::find(offered.begin(), offered.end(), type) != offered.end(); });
    products = StoreComparer::filterByTypes(products, types);

    const bool byPrice = sort.selected == StoreSortOrder::Price;
    std::stable_sort(products.begin(), products.end(),
                     StoreComparer::getComparer(StoreSortOrder::Priority, byPrice || sort.ascending));
    if (byPrice) sortByPrice(products, sort.ascending);
    std::stable_partition(products.begin(), products.end(),
                          [](const Product* product) { return !product->isSoldOut(); });
    return products;
}

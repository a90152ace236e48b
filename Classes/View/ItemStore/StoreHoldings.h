#pragma once

#include "Classes/models/ItemStore/ItemStoreModel.h"
#include "Classes/models/ItemStore/StoreCurrency.h"
#include "Classes/models/Unit/UnitModel.h"

#include <map>
#include <optional>
#include <set>

// What the player has of what a store sells and asks for, and which products are new to him. Found once for
// all rows; made again when something of it has changed.
class StoreHoldings {
public:
    explicit StoreHoldings(const ItemStoreModel& store);

    const StoreCurrency& currencyOf(const ItemStoreProductModel& product);
    bool canPay(const ItemStoreProductModel& product);

    struct Held {
        long long count = 0;
        UnitModel* best = nullptr;  // the one with the most bugs, where units are counted one by one
    };
    Held of(const GiftItemModel& reward);

    bool isNew(const ItemStoreProductModel& product) const;

private:
    Held ofUnit(UnitModel* unit);

    std::map<std::pair<ItemStoreProductModel::Currency, int>, StoreCurrency> currencies;
    std::optional<std::map<int, Held>> units;  // by line
    std::set<int> newProducts;
};

#pragma once

#include "Classes/models/ItemStore/StoreSettings.h"
#include "platform/engine/base/Vector.h"

#include <functional>

class ItemStoreProductModel;

// How an exchange store's products are chosen and ordered. An order says true when the first is listed before
// the second. Null comes first.
class StoreComparer {
public:
    using Products = engine::Vector<ItemStoreProductModel*>;
    using Order = std::function<bool(const ItemStoreProductModel* a, const ItemStoreProductModel* b)>;

    static bool compareByPriority(const ItemStoreProductModel* a, const ItemStoreProductModel* b);
    // The cheapest first, equal prices by priority.
    static bool compareByPrice(const ItemStoreProductModel* a, const ItemStoreProductModel* b);
    static Order getComparer(StoreSortOrder order, bool ascending);

    static bool isOfType(const ItemStoreProductModel& product, StoreFilterType type);  // a set is of none
    // No types: all products. Null always passes.
    static Products filterByTypes(const Products& products, const std::vector<StoreFilterType>& types);
};

#pragma once

class ItemStoreProductModel;

// The orders of an exchange store's products: true when the first is listed before the second. Null comes
// first.
class StoreComparer {
public:
    static bool compareByPriority(const ItemStoreProductModel* a, const ItemStoreProductModel* b);
    // The cheapest first, equal prices by priority.
    static bool compareByPrice(const ItemStoreProductModel* a, const ItemStoreProductModel* b);
};

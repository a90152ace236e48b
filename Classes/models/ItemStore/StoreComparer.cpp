#include "Classes/models/ItemStore/StoreComparer.h"

#include "Classes/models/ItemStore/ItemStoreProductModel.h"

bool StoreComparer::compareByPriority(const ItemStoreProductModel* a, const ItemStoreProductModel* b) {
    if (!a || !b) return !a && b;
    return a->getPriority() > b->getPriority();
}

bool StoreComparer::compareByPrice(const ItemStoreProductModel* a, const ItemStoreProductModel* b) {
    if (!a || !b || a->getCurrencyValue() == b->getCurrencyValue()) return compareByPriority(a, b);
    return a->getCurrencyValue() < b->getCurrencyValue();
}

#include "Classes/models/ItemStore/StoreComparer.h"

#include "Classes/models/Gift/GiftItemModel.h"
#include "Classes/models/ItemStore/ItemStoreProductModel.h"
#include "Classes/models/Unit/UnitModel.h"

#include <algorithm>

bool StoreComparer::compareByPriority(const ItemStoreProductModel* a, const ItemStoreProductModel* b) {
    if (!a || !b) return !a && b;
    return a->getPriority() > b->getPriority();
}

bool StoreComparer::compareByPrice(const ItemStoreProductModel* a, const ItemStoreProductModel* b) {
    if (!a || !b || a->getCurrencyValue() == b->getCurrencyValue()) return compareByPriority(a, b);
    return a->getCurrencyValue() < b->getCurrencyValue();
}

StoreComparer::Order StoreComparer::getComparer(StoreSortOrder order, bool ascending) {
    const auto compare = order == StoreSortOrder::Price ? compareByPrice : compareByPriority;
    if (ascending) return compare;
    return [compare](const auto* a, const auto* b) { return compare(b, a); };
}

bool StoreComparer::isOfType(const ItemStoreProductModel& product, StoreFilterType type) {
    if (product.isSet() || product.getItems().empty()) return false;
    const GiftItemModel& reward = *product.getItems().front();
    const UnitModel* unit = reward.getType() == GiftType::Unit ? reward.getUnit() : nullptr;
    switch (type) {
        case StoreFilterType::Unit:
            return unit && !unit->isEnhanceMaterialForStore() && !unit->isAwakeMaterialForStore();
        case StoreFilterType::EnhanceMaterial:
            return unit && unit->isEnhanceMaterialForStore();
        case StoreFilterType::AwakeMaterial:
            return unit && unit->isAwakeMaterialForStore();
        case StoreFilterType::Item:
            return reward.getType() == GiftType::Item;
        case StoreFilterType::Polygon:
            return reward.getType() == GiftType::Polygon;
        case StoreFilterType::Bit:
            return reward.getType() == GiftType::Bit;
    }
    return false;
}

StoreComparer::Products StoreComparer::filterByTypes(const Products& products,
                                                     const std::vector<StoreFilterType>& types) {
    Products passed;
    for (ItemStoreProductModel* product : products) {
        const auto fits = [product](StoreFilterType type) { return isOfType(*product, type); };
        if (!product || types.empty() || std::any_of(types.begin(), types.end(), fits))
            passed.pushBack(product);
    }
    return passed;
}

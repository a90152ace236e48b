#pragma once

#include "Classes/models/ItemStore/ItemStoreProductModel.h"
#include "Classes/models/ItemStore/StoreSettings.h"

// What an exchange store lists, out of all that it has.
using StoreProducts = engine::Vector<ItemStoreProductModel*>;

// The kinds that occur: only those can be asked for.
std::vector<StoreFilterType> findStoreTypes(const StoreProducts& products);

// By price each currency stands by itself, that of the most important product first. What is sold out comes
// last.
StoreProducts listStoreProducts(const StoreProducts& products, const StoreFilterInfo& filter,
                                const StoreSortInfo& sort);

/*
 * Checks the orders that StoreComparer gives to std::sort: by priority from high to low and by
 * price from low to high, with null pointers in front.
 */
#include "Classes/models/ItemStore/ItemStoreProductModel.h"
#include "Classes/models/ItemStore/StoreComparer.h"
#include "tests/support/AppBox.h"

#include <gtest/gtest.h>

TEST(StoreComparerTest, OrdersProducts) {
    AppBox app;
    auto product = [](int price, int priority) {
        auto* model = ItemStoreProductModel::create();
        model->setCurrencyValue(price);
        model->setPriority(priority);
        return model;
    };
    auto *cheap = product(50, 5), *first = product(100, 9), *last = product(100, 1);
    std::vector<ItemStoreProductModel*> products{last, cheap, nullptr, first};
    using Products = std::vector<ItemStoreProductModel*>;
    std::sort(products.begin(), products.end(), StoreComparer::compareByPriority);
    EXPECT_EQ(products, (Products{nullptr, first, cheap, last}));
    std::sort(products.begin(), products.end(), StoreComparer::compareByPrice);
    // The two products at 100 come out with priority 9 before 1.
    EXPECT_EQ(products, (Products{nullptr, cheap, first, last}));
    // std::sort requires that nothing comes before itself, null included.
    EXPECT_FALSE(StoreComparer::compareByPrice(nullptr, nullptr));
    EXPECT_FALSE(StoreComparer::compareByPrice(first, first));
}

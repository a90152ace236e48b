#pragma once

#include "Classes/models/Shop/PurchaseModel.h"

#include <optional>

namespace engine {
class Node;
}

// Banners of what is sold for money, and what the player has seen of it.
class OfferBanner {
public:
    using Product = Quorvane::PurchaseModel;

    static engine::Node* create(const Product* product, bool showsTimeLeft);
    // Of the group to which it belongs.
    static engine::Node* createForGroup(const Product* product);

    // Packs that give something each day, then all other offers.
    static Product::List allProducts();
    // Some products share a banner; the others have no group.
    static std::optional<int> groupOf(const Product* product);
    static bool isSoldOut(const Product* product) { return product->getAvailableTimes() < 1; }
    static bool isGroupSoldOut(int group);

    // Packs for each day are seen all together, others each in its time.
    static void markSeen(const Product* product);
};

#pragma once

#include "Classes/models/ItemStore/ItemStoreProductModel.h"

#include <string>

// What a product of an exchange store is paid with. For items this asks the database: once for each list.
struct StoreCurrency {
    static StoreCurrency of(const ItemStoreProductModel& product);

    std::string name, icon;     // as the player reads it; a picture's file
    long long owned = 0;        // that the player has
    std::string ownMiniIcon{};  // "": the same picture

    const std::string& getMiniIcon() const { return ownMiniIcon.empty() ? icon : ownMiniIcon; }
};

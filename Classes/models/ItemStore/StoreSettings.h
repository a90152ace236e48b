#pragma once

#include "Classes/models/Unit/UnitColor.h"

#include <map>
#include <string>
#include <vector>

// What a product is, by the first thing that it gives.
enum class StoreFilterType { Unit, EnhanceMaterial, AwakeMaterial, Item, Polygon, Bit };

enum class StoreSortOrder { Priority, Price };

// Which products a store shows. A plain value, as the one below: the dialog edits a copy.
struct StoreFilterInfo {
    static constexpr auto kAllColors = static_cast<UnitColor>(6);

    std::vector<StoreFilterType> types;  // none: all
    std::map<UnitColor, bool> colors = {{UnitColor::Red, true},
                                        {UnitColor::Green, true},
                                        {UnitColor::Blue, true},
                                        {UnitColor::Yellow, true},
                                        {kAllColors, true}};
    std::string unitNameText;     // part of a unit's name
    bool enableExchange = false;  // only what the player can have now

    std::vector<UnitColor> selectedColors() const;

    // On this device. Without an entry: as new.
    static StoreFilterInfo load(const std::string& key);
    void save(const std::string& key) const;
};

// In which order. Ascending means the highest priority first, or the lowest price.
struct StoreSortInfo {
    StoreSortOrder selected = StoreSortOrder::Priority;
    bool ascending = true;

    static StoreSortInfo load(const std::string& key);
    void save(const std::string& key) const;
};

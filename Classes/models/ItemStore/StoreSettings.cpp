#include "Classes/models/ItemStore/StoreSettings.h"

#include "Classes/models/Storage/StoredChoices.h"

using engine::lookup;

std::vector<UnitColor> StoreFilterInfo::selectedColors() const {
    return chosenOf(colors);
}

StoreFilterInfo StoreFilterInfo::load(const std::string& key) {
    StoreFilterInfo info;
    TemporaryStoreModel* entry = TemporaryStoreModel::create(key);
    if (!entry) return info;
    const engine::ValueMap map = entry->getValueAsMap();
    for (const engine::Value& type : lookup(map, "types").asVector())
        info.types.push_back(static_cast<StoreFilterType>(type.asInt()));
    readFlags(lookup(map, "colors"), info.colors, kAllColors);
    info.unitNameText = lookup(map, "unitNameText").asString();
    info.enableExchange = lookup(map, "enableExchange").asBool();
    return info;
}

void StoreFilterInfo::save(const std::string& key) const {
    engine::ValueVector numbers;
    for (StoreFilterType type : types) numbers.emplace_back(static_cast<int>(type));
    storeChoices(key, {{"types", numbers},
                       {"colors", flagsToMap(colors)},
                       {"unitNameText", unitNameText},
                       {"enableExchange", enableExchange}});
}

StoreSortInfo StoreSortInfo::load(const std::string& key) {
    StoreSortInfo info;
    TemporaryStoreModel* entry = TemporaryStoreModel::create(key);
    if (!entry) return info;
    const engine::ValueMap map = entry->getValueAsMap();
    info.selected = static_cast<StoreSortOrder>(lookup(map, "selected").asInt());
    info.ascending = !map.count("ascending") || lookup(map, "ascending").asBool();
    return info;
}

void StoreSortInfo::save(const std::string& key) const {
    storeChoices(key, {{"selected", static_cast<int>(selected)}, {"ascending", ascending}});
}

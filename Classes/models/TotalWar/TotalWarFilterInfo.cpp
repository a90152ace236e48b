/*
 * Turns the choices into a map under a screen's key and back again. `save` and `load` share the
 * four names in that map, so a name changed in one must change in the other.
 */
#include "Classes/models/TotalWar/TotalWarFilterInfo.h"

#include "Classes/models/Storage/StoredChoices.h"

TotalWarFilterInfo TotalWarFilterInfo::load(const std::string& key) {
    TotalWarFilterInfo info;
    const TemporaryStoreModel* entry = TemporaryStoreModel::create(key);
    if (!entry) return info;
    const engine::ValueMap map = entry->getValueAsMap();
    // Stored as a number, so existing entries rely on the values of UnitColor.
    info.color = static_cast<UnitColor>(engine::lookup(map, "color").asInt());
    info.abilities = textsIn(engine::lookup(map, "abilities"));
    info.types = textsIn(engine::lookup(map, "types"));
    info.tribes = textsIn(engine::lookup(map, "tribes"));
    return info;
}

void TotalWarFilterInfo::save(const std::string& key) const {
    storeChoices(key, {{"color", static_cast<int>(color)},
                       {"abilities", toVector(abilities)},
                       {"types", toVector(types)},
                       {"tribes", toVector(tribes)}});
}

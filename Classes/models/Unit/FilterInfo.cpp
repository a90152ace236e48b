/*
 * Stores and restores the filter and the sort order of a list, and tells what a filter lets
 * through. Both load functions begin with a fresh struct and overwrite it from the stored map, so
 * a missing entry or a missing number leaves the usual choice. Both save functions write under the
 * keys that load reads, so a key has to change in both places. Colours and rarities are maps of
 * flags in which one extra key stands for all.
 */
#include "Classes/models/Unit/FilterInfo.h"

#include "Classes/models/Ranking/DefragEventModel.h"
#include "Classes/models/Storage/StoredChoices.h"
#include "libs/Quorvane/Text/Localized.h"

using engine::lookup;

namespace {

// The usual value is for a key that is missing or null; a stored 0 counts as a choice.
int number(const ValueMap& map, const char* key, int usual) {
    const Value& stored = lookup(map, key);
    return stored.isNull() ? usual : stored.asInt();
}

}  // namespace

// ---- Which ones ----

bool FilterInfo::isFiltered() {
    // With colorFilterEnabled off the colours have no say, whatever is chosen. A minCost of 0
    // filters as little as kNoCost does. The [] on rarities adds a false entry when the key is
    // missing, so this method can't be const as it stands.
    const bool hasAllColors = chosenOf(colors).size() == 5;
    return !rarities[kAllRarities] || (colorFilterEnabled && !hasAllColors) || !abilities.empty() ||
           !types.empty() || !tribes.empty() || !searchText.empty() || minCost > 0 || maxCost != kAnyCost ||
           weaponEquip != WeaponEquipStatus::AnyWeapon || leaderSkill != LeaderSkillStatus::AnyLeaderSkill;
}

std::vector<UnitColor> FilterInfo::selectedColors() {
    return chosenOf(colors);
}

std::vector<int> FilterInfo::selectedRarities() {
    // Wider than the 2 to 6 with which the map starts, so a unit of rarity 1 or 7 isn't lost while
    // all are chosen.
    if (rarities[kAllRarities]) return {1, 2, 3, 4, 5, 6, 7, 8, 9, 10};
    return chosenOf(rarities);
}

FilterInfo FilterInfo::load(const std::string& key) {
    FilterInfo info;
    TemporaryStoreModel* entry = TemporaryStoreModel::create(key);
    if (!entry) return info;
    const ValueMap map = entry->getValueAsMap();
    readFlags(lookup(map, "colors"), info.colors, kAllColors);
    readFlags(lookup(map, "rarities"), info.rarities, kAllRarities);
    // Texts of another language would fit nothing.
    const Value& language = lookup(map, "language");
    // An entry without a language is taken as fitting. For another language these three lists stay
    // empty, which means any, while flags, costs and the search text are restored all the same.
    if (language.isNull() || language.asString() == Quorvane::Localized::currentLanguage()) {
        info.abilities = textsIn(lookup(map, "abilities"));
        info.types = textsIn(lookup(map, "types"));
        info.tribes = textsIn(lookup(map, "tribes"));
    }
    info.minCost = number(map, "minCost", kNoCost);
    info.maxCost = number(map, "maxCost", kAnyCost);
    // The enums here are stored as plain numbers, so reordering their values would change the
    // meaning of entries already on the device.
    info.weaponEquip = static_cast<WeaponEquipStatus>(number(map, "weaponEquip", 2));
    info.leaderSkill = static_cast<LeaderSkillStatus>(number(map, "leaderSkill", 2));
    info.searchText = lookup(map, "searchText").asString();
    info.searchCheck = static_cast<SearchCheck>(number(map, "searchCheck", 0));
    return info;
}

void FilterInfo::save(const std::string& key) const {
    storeChoices(key, {{"colors", flagsToMap(colors)},
                       {"rarities", flagsToMap(rarities)},
                       {"abilities", toVector(abilities)},
                       {"types", toVector(types)},
                       {"tribes", toVector(tribes)},
                       {"language", Quorvane::Localized::currentLanguage()},
                       {"minCost", minCost},
                       {"maxCost", maxCost},
                       {"weaponEquip", static_cast<int>(weaponEquip)},
                       {"leaderSkill", static_cast<int>(leaderSkill)},
                       {"searchText", searchText},
                       {"searchCheck", static_cast<int>(searchCheck)}});
}

// ---- In which order ----

SortInfo SortInfo::load(const std::string& key) {
    SortInfo info;
    TemporaryStoreModel* entry = TemporaryStoreModel::create(key);
    if (!entry) return info;
    const ValueMap map = entry->getValueAsMap();
    info.selected = static_cast<SortOrder>(number(map, "selected", 0));
    const Value& ascending = lookup(map, "ascending");
    // A missing value has to count as true, like the default of the struct; only a stored false
    // turns the order round.
    info.ascending = ascending.isNull() || ascending.asBool();
    // Without a running event this order has nothing to sort by. Only the loaded copy falls back:
    // the stored entry keeps the choice until the next save.
    if (info.selected == SortOrder::DefragBonus && !DefragEventModel::getAvailableDefragEvent())
        info.selected = SortOrder::Default;
    return info;
}

void SortInfo::save(const std::string& key) const {
    storeChoices(key, {{"selected", static_cast<int>(selected)}, {"ascending", ascending}});
}

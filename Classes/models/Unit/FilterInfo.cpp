#include "Classes/models/Unit/FilterInfo.h"

#include "Classes/models/Ranking/DefragEventModel.h"
#include "Classes/models/Storage/TemporaryStoreModel.h"
#include "libs/Quorvane/Text/Localized.h"

using engine::lookup;

namespace {

template <class Key>
std::vector<Key> chosen(const std::map<Key, bool>& flags) {
    std::vector<Key> keys;
    for (const auto& [key, on] : flags) {
        if (on) keys.push_back(key);
    }
    return keys;
}

template <class Key>
ValueMap toMap(const std::map<Key, bool>& flags) {
    ValueMap map;
    for (const auto& [key, on] : flags) map[std::to_string(static_cast<int>(key))] = on;
    return map;
}

// Nothing chosen would be an empty list: then all are.
template <class Key>
void readFlags(const Value& stored, std::map<Key, bool>& flags, Key all) {
    for (auto& [key, on] : flags) on = lookup(stored.asMap(), std::to_string(static_cast<int>(key))).asBool();
    if (chosen(flags).empty()) flags[all] = true;
}

ValueVector toVector(const std::vector<std::string>& texts) {
    return ValueVector(texts.begin(), texts.end());
}

std::vector<std::string> toTexts(const Value& stored) {
    std::vector<std::string> texts;
    for (const Value& text : stored.asVector()) texts.push_back(text.asString());
    return texts;
}

int number(const ValueMap& map, const char* key, int usual) {
    const Value& stored = lookup(map, key);
    return stored.isNull() ? usual : stored.asInt();
}

void store(const std::string& key, const ValueMap& map) {
    TemporaryStoreModel* entry = TemporaryStoreModel::create();
    entry->setKey(key);
    entry->setValueFromMap(map);
    entry->save();
}

}  // namespace

// ---- Which ones ----

bool FilterInfo::isFiltered() {
    const bool hasAllColors = chosen(colors).size() == 5;
    return !rarities[kAllRarities] || (colorFilterEnabled && !hasAllColors) || !abilities.empty() ||
           !types.empty() || !tribes.empty() || !searchText.empty() || minCost > 0 || maxCost != kAnyCost ||
           weaponEquip != WeaponEquipStatus::AnyWeapon || leaderSkill != LeaderSkillStatus::AnyLeaderSkill;
}

std::vector<UnitColor> FilterInfo::selectedColors() {
    return chosen(colors);
}

std::vector<int> FilterInfo::selectedRarities() {
    if (rarities[kAllRarities]) return {1, 2, 3, 4, 5, 6, 7, 8, 9, 10};
    return chosen(rarities);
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
    if (language.isNull() || language.asString() == Quorvane::Localized::currentLanguage()) {
        info.abilities = toTexts(lookup(map, "abilities"));
        info.types = toTexts(lookup(map, "types"));
        info.tribes = toTexts(lookup(map, "tribes"));
    }
    info.minCost = number(map, "minCost", kNoCost);
    info.maxCost = number(map, "maxCost", kAnyCost);
    info.weaponEquip = static_cast<WeaponEquipStatus>(number(map, "weaponEquip", 2));
    info.leaderSkill = static_cast<LeaderSkillStatus>(number(map, "leaderSkill", 2));
    info.searchText = lookup(map, "searchText").asString();
    info.searchCheck = static_cast<SearchCheck>(number(map, "searchCheck", 0));
    return info;
}

void FilterInfo::save(const std::string& key) const {
    store(key, {{"colors", toMap(colors)},
                {"rarities", toMap(rarities)},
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
    info.ascending = ascending.isNull() || ascending.asBool();
    if (info.selected == SortOrder::DefragBonus && !DefragEventModel::getAvailableDefragEvent())
        info.selected = SortOrder::Default;
    return info;
}

void SortInfo::save(const std::string& key) const {
    store(key, {{"selected", static_cast<int>(selected)}, {"ascending", ascending}});
}

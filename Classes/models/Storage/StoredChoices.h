#pragma once

#include "Classes/models/Storage/TemporaryStoreModel.h"

#include <map>
#include <string>
#include <vector>

// Choices of the player that this device keeps: one box for each key, and one that stands for all.

template <class Key>
std::vector<Key> chosenOf(const std::map<Key, bool>& flags) {
    std::vector<Key> keys;
    for (const auto& [key, on] : flags) {
        if (on) keys.push_back(key);
    }
    return keys;
}

template <class Key>
engine::ValueMap flagsToMap(const std::map<Key, bool>& flags) {
    engine::ValueMap map;
    for (const auto& [key, on] : flags) map[std::to_string(static_cast<int>(key))] = on;
    return map;
}

// Nothing chosen would be an empty list: then all are.
template <class Key>
void readFlags(const engine::Value& stored, std::map<Key, bool>& flags, Key all) {
    for (auto& [key, on] : flags)
        on = engine::lookup(stored.asMap(), std::to_string(static_cast<int>(key))).asBool();
    if (chosenOf(flags).empty()) flags[all] = true;
}

inline engine::ValueVector toVector(const std::vector<std::string>& texts) {
    return engine::ValueVector(texts.begin(), texts.end());
}

inline std::vector<std::string> textsIn(const engine::Value& stored) {
    std::vector<std::string> texts;
    for (const engine::Value& text : stored.asVector()) texts.push_back(text.asString());
    return texts;
}

inline void storeChoices(const std::string& key, const engine::ValueMap& map) {
    TemporaryStoreModel* entry = TemporaryStoreModel::create();
    entry->setKey(key);
    entry->setValueFromMap(map);
    entry->save();
}

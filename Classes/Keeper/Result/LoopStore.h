#pragma once

#include "Classes/models/Storage/TemporaryStoreModel.h"
#include "platform/engine/base/RefPtr.h"

// What a loop of battles keeps in the local store from one battle to the next.

inline engine::ValueMap readStored(const char* key) {
    const engine::RefPtr<TemporaryStoreModel> entry = TemporaryStoreModel::create(key);
    return entry ? entry->getValueAsMap() : engine::ValueMap();
}

inline void writeStored(const char* key, const engine::ValueMap& map) {
    if (map.empty()) return;
    const engine::RefPtr<TemporaryStoreModel> entry = TemporaryStoreModel::create();
    entry->setKey(key);
    entry->setValueFromMap(map);
    entry->save();
}

// Under the next number.
inline void appendStored(engine::ValueMap& list, engine::Value value) {
    const std::string next = std::to_string(list.size());
    list[next] = std::move(value);
}

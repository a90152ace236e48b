#include "Classes/models/Storage/TemporaryStoreModel.h"

#include "libs/Quorvane/Network/CCJSONConverter.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"

using Quorvane::SQLiteManager;

TemporaryStoreModel* TemporaryStoreModel::create() {
    auto* model = new TemporaryStoreModel;
    model->autorelease();
    return model;
}

TemporaryStoreModel* TemporaryStoreModel::create(const std::string& key) {
    TemporaryStoreModel* model = create();
    return model->load(key) ? model : nullptr;
}

bool TemporaryStoreModel::load(const std::string& wanted) {
    auto rows = SQLiteManager::getInstance()->getValuesForKeys(
        "SELECT key, value FROM temporary_store WHERE key = ?", {wanted});
    if (rows.empty()) return false;
    key = rows[0][0];
    value = rows[0][1];
    return true;
}

bool TemporaryStoreModel::save() {
    return store(key, value);
}

bool TemporaryStoreModel::store(const std::string& key, const std::string& value) {
    return SQLiteManager::getInstance()->replaceValues(
        "REPLACE INTO temporary_store (key, value) VALUES (?, ?)", {key, value});
}

bool TemporaryStoreModel::remove(const std::string& key) {
    return SQLiteManager::getInstance()->deleteForKey("DELETE FROM temporary_store WHERE key = ?", {key});
}

ValueMap TemporaryStoreModel::getValueAsMap() const {
    return CCJSONConverter::dictionaryFrom(value);
}

void TemporaryStoreModel::setValueFromMap(const ValueMap& map) {
    value = CCJSONConverter::strFrom(map);
}

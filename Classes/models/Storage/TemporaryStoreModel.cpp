#include "Classes/models/Storage/TemporaryStoreModel.h"

#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "libs/Quorvane/Network/CCJSONConverter.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"

#include <cstdlib>

using Quorvane::SQLiteManager;

std::map<std::string, Value> TemporaryStoreModel::cache_store_model_map;
std::mutex TemporaryStoreModel::cacheMutex;

namespace {

Value cachedForm(const std::string& text) {
    ValueMap map = CCJSONConverter::dictionaryFrom(text);
    return map.empty() ? Value(text) : Value(std::move(map));
}

// An interrupted battle with its streams of chance, and purchases that the server hasn't confirmed.
constexpr const char* kOwed[] = {"BATTLE_STASHED_DATA", "PRELOADED_RANDOM_VALUES_", "INCOMPLETED_PURCHASE"};

// What is owed bears its player's id in the table.
std::string storedName(const std::string& key) {
    const bool isOwed = std::any_of(std::begin(kOwed), std::end(kOwed),
                                    [&](const char* beginning) { return key.rfind(beginning, 0) == 0; });
    return isOwed ? key + "@" + std::to_string(My::player()->getId()) : key;
}

void store(const std::string& key, const std::string& text) {
    TemporaryStoreModel entry;
    entry.setKey(key);
    entry.setValue(text);
    entry.save();
}

}  // namespace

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
    // Older versions stored without the player's id.
    auto rows = SQLiteManager::getInstance()->getValuesForKeys(
        "SELECT value FROM temporary_store WHERE key IN (?, ?) ORDER BY length(key) DESC",
        {storedName(wanted), wanted});
    if (rows.empty()) return false;
    key = wanted;
    value = rows[0][0];
    return true;
}

bool TemporaryStoreModel::write() const {
    return SQLiteManager::getInstance()->replaceValues(
        "REPLACE INTO temporary_store (key, value) VALUES (?, ?)", {storedName(key), value});
}

bool TemporaryStoreModel::save() {
    {
        std::lock_guard<std::mutex> lock(cacheMutex);
        if (!cache_store_model_map.empty()) cache_store_model_map[storedName(key)] = cachedForm(value);
    }
    return write();
}

bool TemporaryStoreModel::saveWithoutLoadCache() {
    {
        std::lock_guard<std::mutex> lock(cacheMutex);
        cache_store_model_map.erase(storedName(key));
    }
    return write();
}

bool TemporaryStoreModel::deleteFromDB(const std::string& key) {
    {
        std::lock_guard<std::mutex> lock(cacheMutex);
        cache_store_model_map.erase(storedName(key));
    }
    return SQLiteManager::getInstance()->deleteForKey("DELETE FROM temporary_store WHERE key IN (?, ?)",
                                                      {storedName(key), key});
}

bool TemporaryStoreModel::deleteFromDB() {
    {
        std::lock_guard<std::mutex> lock(cacheMutex);
        cache_store_model_map.clear();
    }
    return SQLiteManager::getInstance()->deleteForKey("DELETE FROM temporary_store");
}

bool TemporaryStoreModel::deleteAllButOwed() {
    std::string kept;
    for (const char* beginning : kOwed) kept += std::string(" AND key NOT GLOB '") + beginning + "*'";
    {
        std::lock_guard<std::mutex> lock(cacheMutex);
        cache_store_model_map.clear();
    }
    return SQLiteManager::getInstance()->deleteForKey("DELETE FROM temporary_store WHERE 1" + kept);
}

ValueMap TemporaryStoreModel::getValueAsMap() const {
    return CCJSONConverter::dictionaryFrom(value);
}

void TemporaryStoreModel::setValueFromMap(const ValueMap& map) {
    value = CCJSONConverter::strFrom(map);
}

ValueVector TemporaryStoreModel::getValueAsVector() const {
    return CCJSONConverter::arrayFrom(value);
}

void TemporaryStoreModel::setValueFromVector(const ValueVector& list) {
    value = CCJSONConverter::strFrom(list);
}

std::string TemporaryStoreModel::getStringForKey(const std::string& key, const std::string& defaultValue) {
    TemporaryStoreModel entry;
    return entry.load(key) ? entry.value : defaultValue;
}

bool TemporaryStoreModel::getBoolForKey(const std::string& key, bool defaultValue) {
    return getStringForKey(key, defaultValue ? "true" : "false") == "true";
}

int TemporaryStoreModel::getIntegerForKey(const std::string& key, int defaultValue) {
    return static_cast<int>(getLongForKey(key, defaultValue));
}

long long TemporaryStoreModel::getLongForKey(const std::string& key, long long defaultValue) {
    return std::atoll(getStringForKey(key, std::to_string(defaultValue)).c_str());
}

void TemporaryStoreModel::setStringForKey(const std::string& key, const std::string& text) {
    store(key, text);
}

void TemporaryStoreModel::setBoolForKey(const std::string& key, bool flag) {
    store(key, flag ? "true" : "false");
}

void TemporaryStoreModel::setIntegerForKey(const std::string& key, int number) {
    store(key, std::to_string(number));
}

void TemporaryStoreModel::setLongForKey(const std::string& key, long long number) {
    store(key, std::to_string(number));
}

Value TemporaryStoreModel::getValueFromCache(const std::string& key) {
    std::unique_lock<std::mutex> lock(cacheMutex);
    if (cache_store_model_map.empty()) {
        lock.unlock();
        loadCache();
        lock.lock();
    }
    auto found = cache_store_model_map.find(storedName(key));
    return found == cache_store_model_map.end() ? Value() : found->second;
}

void TemporaryStoreModel::loadCache() {
    auto rows = SQLiteManager::getInstance()->getValuesForKeys("SELECT key, value FROM temporary_store");
    if (rows.empty()) return;
    std::map<std::string, Value> entries;
    for (const auto& row : rows) entries[row[0]] = cachedForm(row[1]);
    std::lock_guard<std::mutex> lock(cacheMutex);
    cache_store_model_map = std::move(entries);
}

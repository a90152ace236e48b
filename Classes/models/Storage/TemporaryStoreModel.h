#pragma once

#include "libs/Quorvane/Model/ModelBase.h"
#include "platform/engine/Names.h"

#include <map>
#include <mutex>
#include <string>

// One entry of the texts by name that only this device keeps, across restarts: the battle backup, pending
// purchases, sort orders.
//
// The typed getters and setters need no entry of their own and always ask the database. What screens read in
// each frame comes from a copy in memory: `getValueFromCache`.
class TemporaryStoreModel : public Quorvane::ModelBase {
public:
    static TemporaryStoreModel* create();
    // Null when there is no such entry.
    static TemporaryStoreModel* create(const std::string& key);

    // False, and everything stays as it was, when there is no such entry.
    bool load(const std::string& key);
    bool save();
    // For large texts that nobody reads from memory. Any thread.
    bool saveWithoutLoadCache();
    // Also true when there is none. Without a key, all entries go. Any thread.
    static bool deleteFromDB(const std::string& key);
    static bool deleteFromDB();
    // What the player has paid for stays: an interrupted battle and purchases that the server hasn't
    // confirmed. Such entries are his alone, whoever plays on this device later.
    static bool deleteAllButOwed();

    const std::string& getKey() const { return key; }
    void setKey(const std::string& text) { key = text; }
    const std::string& getValue() const { return value; }
    void setValue(const std::string& text) { value = text; }
    // Empty unless the text is a JSON object, or a list.
    ValueMap getValueAsMap() const;
    void setValueFromMap(const ValueMap& map);
    ValueVector getValueAsVector() const;
    void setValueFromVector(const ValueVector& list);  // nobody calls it yet

    // The default counts only without an entry: any text but "true" is false, one without digits is 0.
    static std::string getStringForKey(const std::string& key, const std::string& defaultValue);
    static bool getBoolForKey(const std::string& key, bool defaultValue);
    static int getIntegerForKey(const std::string& key, int defaultValue);
    static long long getLongForKey(const std::string& key, long long defaultValue);
    static void setStringForKey(const std::string& key, const std::string& text);
    static void setBoolForKey(const std::string& key, bool flag);
    static void setIntegerForKey(const std::string& key, int number);
    static void setLongForKey(const std::string& key, long long number);

    // A map when the text is a JSON object with members, else the text; null without an entry.
    static Value getValueFromCache(const std::string& key);
    static void loadCache();

private:
    bool write() const;

    std::string key, value;

    // Empty until it is first read.
    static std::map<std::string, Value> cache_store_model_map;
    static std::mutex cacheMutex;
};

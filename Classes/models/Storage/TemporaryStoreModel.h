#pragma once

#include "libs/Quorvane/Model/ModelBase.h"
#include "platform/engine/Names.h"

#include <string>

// One entry of the texts by name that only this device keeps, across restarts: the battle backup, pending
// purchases, sort orders.
class TemporaryStoreModel : public Quorvane::ModelBase {
public:
    static TemporaryStoreModel* create();
    // Null when there is no such entry.
    static TemporaryStoreModel* create(const std::string& key);

    // False, and everything stays as it was, when there is no such entry.
    bool load(const std::string& key);
    bool save();

    // The same without a model. Any thread.
    static bool store(const std::string& key, const std::string& value);
    static bool remove(const std::string& key);  // also true when there is none

    const std::string& getKey() const { return key; }
    void setKey(const std::string& text) { key = text; }
    const std::string& getValue() const { return value; }
    void setValue(const std::string& text) { value = text; }
    // Empty unless the text is a JSON object.
    ValueMap getValueAsMap() const;
    void setValueFromMap(const ValueMap& map);

private:
    std::string key, value;
};

#pragma once

#include "platform/engine/base/SettingsStore.h"

#include <string>

// Where the board and the damage rules name the numbers that they are tuned with, so that an editor can list
// them:
//
//     const float range = Settings::GetInstance()->Get("chain_range", 115.0f);
//
// All devices must play the same battle: the number in the code always holds, whatever an editor sets.
class Settings {
public:
    static Settings* GetInstance() { return &settings; }

    template <class T>
    T Get(const char* key, T usual) const {
        return usual;
    }
    template <class T>
    void Set(const char* key, const T& value) {}

    // The player's options instead: these last.
    void Save(const char* key, float value) { flushed(engine::SettingsStore::setFloat, key, value); }
    void Save(const char* key, int value) { flushed(engine::SettingsStore::setInt, key, value); }
    void Save(const char* key, const std::string& value) {
        flushed(engine::SettingsStore::setString, key, value);
    }
    float Load(const char* key, float absent) const { return engine::SettingsStore::getFloat(key, absent); }
    int Load(const char* key, int absent) const { return engine::SettingsStore::getInt(key, absent); }
    std::string Load(const char* key, const std::string& absent) const {
        return engine::SettingsStore::getString(key, absent);
    }

private:
    template <class T, class Value>
    static void flushed(void (*set)(const std::string&, T), const char* key, const Value& value) {
        set(key, value);
        engine::SettingsStore::flush();
    }

    static Settings settings;
};

inline Settings Settings::settings;

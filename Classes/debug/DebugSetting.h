#pragma once

#include <map>
#include <string>
#include <variant>

namespace Battle {
class BattleModel;
}

// What the debug tools have switched on. Kept in memory only, and read by debug classes alone.
class DebugSetting {
public:
    static DebugSetting* getInstance();

    // Under an unknown key, or one that holds another type, lies nothing: false, 0 or "".
    bool loadFlagData(const std::string& key) const { return load<bool>(key); }
    int loadIntData(const std::string& key) const { return load<int>(key); }
    float loadFloatData(const std::string& key) const { return load<float>(key); }
    std::string loadStringData(const std::string& key) const { return load<std::string>(key); }
    void saveDebugData(const std::string& key, bool value) { values[key] = value; }
    void saveDebugData(const std::string& key, int value) { values[key] = value; }
    void saveDebugData(const std::string& key, float value) { values[key] = value; }
    void saveDebugData(const std::string& key, const std::string& value) { values[key] = value; }
    void saveDebugData(const std::string& key, const char* value) { values[key] = std::string(value); }

    // The battle as it stood when it began, to fight it again.
    void setBackupJson(Battle::BattleModel* model);
    void deleteBackup() { backup.clear(); }
    bool hasBackup() const { return !backup.empty(); }
    Battle::BattleModel* createModelFromBackUp() const;  // the caller's; null without a backup

    void resetForTest() { *this = DebugSetting(); }

private:
    DebugSetting() = default;
    template <class T>
    T load(const std::string& key) const {
        auto found = values.find(key);
        const T* value = found == values.end() ? nullptr : std::get_if<T>(&found->second);
        return value ? *value : T();
    }

    std::string backup;  // JSON; "": none
    std::map<std::string, std::variant<bool, int, float, std::string>> values{{"DebugEffectPreview", true}};
};

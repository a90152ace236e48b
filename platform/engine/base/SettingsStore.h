#pragma once

#include <string>

namespace engine {

// The player's options, a key and a value each. Any thread. A default is only returned when the key is
// absent; a getter of another type converts as Value does.
class SettingsStore {
public:
    static bool getBool(const std::string& key, bool fallback = false);
    static int getInt(const std::string& key, int fallback = 0);
    static float getFloat(const std::string& key, float fallback = 0);
    static std::string getString(const std::string& key, const std::string& fallback = "");

    static void setBool(const std::string& key, bool value);
    static void setInt(const std::string& key, int value);
    static void setFloat(const std::string& key, float value);
    static void setString(const std::string& key, const std::string& value);
    static void remove(const std::string& key);

    // On disk before it returns, which takes some milliseconds. The frame loop writes what nobody flushed,
    // without waiting for the disk.
    static void flush();
    static void flushIfChanged();
    // Forgets what is in memory; the next access reads the file in the writable folder.
    static void reload();
};

}  // namespace engine

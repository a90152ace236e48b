/*
 * Keeps settings as texts by key in memory and copies them to settings.json in the writable
 * folder. The first access reads that file; getters convert the stored text through Value, and
 * setters turn their value into text the same way. A change only raises a revision number. Saving
 * compares that number with the ones last written, builds the content under the short lock and
 * writes it after letting go, so getters and setters needn't wait for the disk.
 */
#include "platform/engine/base/SettingsStore.h"

#include "platform/engine/base/Files.h"
#include "platform/engine/base/Json.h"
#include "platform/engine/base/Log.h"
#include "platform/engine/base/Value.h"

#include <cstdio>
#include <map>
#include <mutex>

namespace engine {
namespace {

struct Store {
    std::mutex writing;  // taken before the other one, and held while the file is written
    std::mutex mutex;    // guards the rest, only for moments
    std::map<std::string, std::string> texts;
    std::string path;
    bool isLoaded = false;
    // Counted up by each change; what the file holds, and what is sure to survive a loss of power.
    unsigned revision = 0, writtenRevision = 0, safeRevision = 0;
};

// Never destroyed, so static objects can still use settings while the process ends.
Store& store() {
    static Store* instance = new Store;
    return *instance;
}

// Moves a file that can't be understood out of the way, so that nobody overwrites what may be repaired.
void keepAside(const std::string& path, const std::string& error) {
    std::string aside = path + ".broken";
    // Earlier copies stay: after ".broken" come ".broken2", ".broken3" and so on.
    for (int i = 2; Files::exists(aside); ++i) aside = path + ".broken" + std::to_string(i);
    bool isMoved = std::rename(path.c_str(), aside.c_str()) == 0;
    log(LogPriority::error, "settings", "%s: %s%s%s", path.c_str(), error.c_str(),
        isMoved ? "; kept as " : "", isMoved ? aside.c_str() : "");
}

void load(Store& settings) {
    // Set before anything can fail, so a missing or broken file isn't read again at each access.
    settings.isLoaded = true;
    std::string folder = Files::writablePath();
    settings.path = folder.empty() ? "" : folder + "settings.json";
    if (!Files::exists(settings.path)) return;
    Value value;
    std::string error;
    if (parseJson(Files::readBytes(settings.path), value, JsonNumbers::wholeAsInteger, &error) &&
        value.getType() != Value::Type::map) {
        error = "no dictionary at the top";
    }
    if (!error.empty()) return keepAside(settings.path, error);
    // Numbers and booleans become texts here, so 5 and "5" in the file read the same. A null or
    // nested value becomes an empty text, and its key counts as present.
    for (const auto& entry : value.asMap()) settings.texts[entry.first] = entry.second.asString();
}

// The stored text, or null. Hold the lock while using it.
const std::string* find(Store& settings, const std::string& key) {
    if (!settings.isLoaded) load(settings);
    auto found = settings.texts.find(key);
    return found == settings.texts.end() ? nullptr : &found->second;
}

template <class Result>
Result read(const std::string& key, Result fallback, Result (Value::*convert)() const) {
    Store& settings = store();
    std::lock_guard<std::mutex> lock(settings.mutex);
    const std::string* text = find(settings, key);
    return text ? (Value(*text).*convert)() : fallback;
}

void write(const std::string& key, const Value& value) {
    Store& settings = store();
    std::string text = value.asString();
    std::lock_guard<std::mutex> lock(settings.mutex);
    const std::string* old = find(settings, key);
    // An equal text leaves the revision alone, so setting an option again causes no write to the
    // file.
    if (old && *old == text) return;
    settings.texts[key] = std::move(text);
    ++settings.revision;
}

// With revision 5, written 5 and safe 3, save(false) returns at once while save(true) writes
// again. If a setter makes it 6 during the write, 5 is noted below, and the next save still finds
// a difference.
void save(bool toDisk) {
    Store& settings = store();
    // Held to the end, so that an older snapshot can't land on top of a newer one.
    std::lock_guard<std::mutex> writing(settings.writing);
    std::string content = "{", path;
    unsigned revision;
    {
        std::lock_guard<std::mutex> lock(settings.mutex);
        revision = settings.revision;
        path = settings.path;
        if ((toDisk ? settings.safeRevision : settings.writtenRevision) == revision || path.empty()) return;
        for (const auto& entry : settings.texts) {
            content += content.size() > 1 ? ",\n" : "\n";
            content += "  " + jsonQuoted(entry.first) + ": " + jsonQuoted(entry.second);
        }
    }
    content += "\n}\n";
    // After a failure the numbers stay behind, so the next call tries again.
    if (!Files::writeBytes(path, content, toDisk)) return;
    std::lock_guard<std::mutex> lock(settings.mutex);
    settings.writtenRevision = revision;
    if (toDisk) settings.safeRevision = revision;
}

}  // namespace

bool SettingsStore::getBool(const std::string& key, bool fallback) {
    return read(key, fallback, &Value::asBool);
}
int SettingsStore::getInt(const std::string& key, int fallback) {
    return read(key, fallback, &Value::asInt);
}
float SettingsStore::getFloat(const std::string& key, float fallback) {
    return read(key, fallback, &Value::asFloat);
}
std::string SettingsStore::getString(const std::string& key, const std::string& fallback) {
    Store& settings = store();
    std::lock_guard<std::mutex> lock(settings.mutex);
    const std::string* text = find(settings, key);
    return text ? *text : fallback;
}

void SettingsStore::setBool(const std::string& key, bool value) {
    write(key, value);
}
void SettingsStore::setInt(const std::string& key, int value) {
    write(key, value);
}
void SettingsStore::setFloat(const std::string& key, float value) {
    write(key, value);
}
void SettingsStore::setString(const std::string& key, const std::string& value) {
    write(key, value);
}

void SettingsStore::remove(const std::string& key) {
    Store& settings = store();
    std::lock_guard<std::mutex> lock(settings.mutex);
    if (!find(settings, key)) return;
    settings.texts.erase(key);
    ++settings.revision;
}

void SettingsStore::flush() {
    save(true);
}
void SettingsStore::flushIfChanged() {
    save(false);
}

void SettingsStore::reload() {
    Store& settings = store();
    std::lock_guard<std::mutex> writing(settings.writing);
    std::lock_guard<std::mutex> lock(settings.mutex);
    settings.texts.clear();
    settings.isLoaded = false;
    // Unsaved changes are dropped. With equal numbers a save before the next access writes
    // nothing; otherwise it would put the emptied map over the file.
    settings.writtenRevision = settings.safeRevision = settings.revision;
}

}  // namespace engine

#include "libs/Quorvane/Text/Localized.h"

#include "libs/Quorvane/Storage/Directory.h"
#include "libs/Quorvane/Storage/File.h"
#include "libs/Quorvane/Storage/Path.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/Text/String.h"
#include "platform/engine/base/Files.h"
#include "platform/engine/base/SettingsStore.h"
#include "platform/engine/base/Thread.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/Scheduler.h"

#include <shared_mutex>

using engine::Files;
using engine::SettingsStore;

namespace Quorvane {
namespace {

using Sections = std::unordered_map<std::string, ValueMap>;

// Guards the texts and the current language. Never held while files are read or an event is sent.
std::shared_mutex mutex;
Sections texts;
std::string _currentLanguage;
Localized::Languages _languages;  // main thread only

// A section replaces the one before it whole. What can't be read is empty: then the one before stays.
void replaceSection(Sections& sections, const std::string& name, ValueMap section) {
    if (section.empty()) {
        sections.try_emplace(name);
    } else {
        sections[name] = std::move(section);
    }
}

void readFolder(const std::string& folder, Sections& sections) {
    for (const std::string& path : Directory::getFilesIn(folder, "plist")) {
        replaceSection(sections, Path::getFilenameWithoutExtension(path), Files::readValueMap(path));
    }
}

// Where a download would leave a bare key on the screen, the packaged text stays.
void fillGaps(Sections& sections, const Sections& packaged) {
    for (const auto& [name, section] : packaged) {
        ValueMap& shown = sections[name];
        for (const auto& [key, text] : section) {
            Value& known = shown[key];
            if (known.asString().empty()) known = text;
        }
    }
}

Sections readSections(const std::string& code) {
    Sections sections;
    sections["SettingFonts"] = Files::readValueMap("SettingFonts.plist");
    sections["SettingLanguages"] = Files::readValueMap("SettingLanguages.plist");
    readFolder(String::format(code, "localized/%s"), sections);
    const Sections packaged = sections;
    readFolder(Path::combine(Files::cachesPath(), "plists/"), sections);
    std::string master = Path::combine(Files::cachesPath(), "talvek_mst_localize.plist");
    if (File::isExist(master)) {
        ValueMap masterSections = Files::readValueMap(master);
        for (auto& [name, section] : masterSections) {
            if (section.getType() == Value::Type::map)
                replaceSection(sections, name, std::move(section.asMap()));
        }
    }
    fillGaps(sections, packaged);
    return sections;
}

void loadTexts(const std::string& code) {
    Sections sections = readSections(code);
    std::unique_lock lock(mutex);
    for (auto& [name, section] : sections) texts[name] = std::move(section);
}

std::string knownLanguage() {
    std::shared_lock lock(mutex);
    return _currentLanguage;
}

bool hasTexts() {
    std::shared_lock lock(mutex);
    return !texts.empty();
}

void announceLanguage() {
    engine::Director* director = engine::Director::getInstance();
    auto send = [director] {
        director->getEventDispatcher()->dispatchCustomEvent("NOTIFY_LANGUAGE_CHANGED");
    };
    if (engine::isMainThread()) {
        send();
    } else {
        director->getScheduler()->post(send);
    }
}

}  // namespace

std::string Localized::textOf(const std::string& section, const std::string& key) {
    std::shared_lock lock(mutex);
    if (texts.empty()) {
        lock.unlock();
        initTexts();
        lock.lock();
    }
    auto entry = texts.find(section);
    if (entry == texts.end()) return key;
    std::string text = engine::lookup(entry->second, key).asString();
    return text.empty() ? key : text;
}

std::string Localized::textOf(const std::string& section, int key) {
    return textOf(section, Number::toString(key));
}

std::string Localized::textOf(int code) {
    return textOf("messages", code);
}

void Localized::initTexts() {
    bool isLoaded = false;
    if (knownLanguage().empty()) {
        initCurrentLanguage();  // loads them, unless another thread is just settling the language
        isLoaded = hasTexts();
    }
    if (!isLoaded) loadTexts(knownLanguage());
}

std::string Localized::currentLanguage() {
    if (knownLanguage().empty()) initCurrentLanguage();
    return knownLanguage();
}

void Localized::initCurrentLanguage() {
    std::string code = SettingsStore::getString("language");
    if (!isLanguageCode(code)) code = SettingsStore::getString("CurrentLanguage", "en");
    setCurrentLanguage(isLanguageCode(code) ? code : "en");
}

void Localized::setCurrentLanguage(const std::string& code) {
    if (!isLanguageCode(code) || code == knownLanguage()) return;
    {
        std::unique_lock lock(mutex);
        _currentLanguage = code;
    }
    SettingsStore::setString("language", code);
    SettingsStore::flush();
    announceLanguage();
    loadTexts(code);
}

bool Localized::isLanguageCode(const std::string& code) {
    return !code.empty() &&
           code.find_first_not_of("abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789-_") ==
               code.npos;
}

void Localized::initLanguages() {
    _languages.clear();
    for (const auto& [code, text] : Files::readValueMap("localized/languages.plist"))
        _languages[code] = text.asString();
}

const Localized::Languages& Localized::languages() {
    if (_languages.empty()) initLanguages();
    return _languages;
}

std::vector<std::string> Localized::languageCodes() {
    std::vector<std::string> codes;
    for (const auto& entry : languages()) codes.push_back(entry.first);
    return codes;
}

std::string Localized::languageText(const std::string& code) {
    auto entry = languages().find(code);
    return entry == languages().end() ? "" : entry->second;
}

std::string Localized::pathFor(const std::string& name) {
    std::string packaged = String::format(currentLanguage(), name, "localized/%s/%s");
    if (Files::exists(packaged)) return packaged;
    std::string downloaded = Path::combine(Files::cachesPath(), name);
    return Files::exists(downloaded) ? downloaded : "";
}

void Localized::resetForTest() {
    std::unique_lock lock(mutex);
    texts.clear();
    _currentLanguage.clear();
    _languages.clear();
}

}  // namespace Quorvane

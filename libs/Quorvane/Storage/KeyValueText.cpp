/*
 * Keeps texts by key in a tab-separated file. The path is the only state: setValue reads all
 * entries through getAllData, changes one and writes the whole file, while getValue searches the
 * raw text.
 */
#include "libs/Quorvane/Storage/KeyValueText.h"

#include "libs/Quorvane/Storage/File.h"
#include "libs/Quorvane/Text/StringUtil.h"
#include "platform/engine/base/Files.h"

namespace Quorvane {

KeyValueText* KeyValueText::create(const char* name) {
    auto* created = new KeyValueText(engine::Files::writablePath() + name);
    return static_cast<KeyValueText*>(created->autorelease());
}

std::map<std::string, std::string> KeyValueText::getAllData() const {
    std::map<std::string, std::string> entries;
    for (const std::string& line : File::readAllLine(path)) {
        std::size_t tab = line.find('\t');
        if (tab == std::string::npos) continue;
        std::size_t end = line.find('\t', tab + 1);
        // The value ends at a second tab; without one, end is npos and substr takes the rest of
        // the line.
        entries.emplace(line.substr(0, tab), line.substr(tab + 1, end - tab - 1));  // the first line wins
    }
    return entries;
}

void KeyValueText::setValue(const char* key, const char* value) {
    auto entries = getAllData();
    entries[key] = value;
    std::string text;
    // The map sorts the lines by key. Lines without a tab and repeated keys are gone after this.
    for (const auto& entry : entries) text.append(entry.first).append("\t").append(entry.second).append("\n");
    File::write(path, text);
}

// Asked for every picture that is loaded, so it doesn't build the map.
std::string KeyValueText::getValue(const char* key) const {
    // The line feed in front lets the first line match like the others, and keeps the key "b" from
    // matching in "ab".
    std::string text = "\n" + File::read(path), start = std::string("\n") + key + "\t";
    std::size_t found = text.find(start);
    if (found == std::string::npos) return "";
    std::size_t value = found + start.size();
    return text.substr(value, text.find_first_of("\t\n", value) - value);
}

std::vector<std::string> KeyValueText::split(const std::string& text, char separator) {
    return StringUtil::split(text, separator);
}

}  // namespace Quorvane

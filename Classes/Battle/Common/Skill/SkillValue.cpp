/*
 * Turns a skill text into engine values and collects complaints about its syntax. The constructor
 * picks the format: a text with a "ver" member is JSON and becomes a map, while others are
 * bracketed blocks and become a vector of maps. The JSON form still carries blocks inside two of
 * its members, so parseAbility ends in parseSkill as well. validate works on the raw text, apart
 * from the parsed value, and adds to errors without clearing them.
 */
#include "Classes/Battle/Common/Skill/SkillValue.h"

#include "Classes/Battle/Common/Skill/SkillParserBase.h"

#include <algorithm>
#include <set>

using engine::Value;
using engine::ValueMap;
using engine::ValueVector;

namespace Battle {

SkillValue::SkillValue(std::string text) {
    if (SkillParserBase::getTextVer(text).empty()) {
        value = parseSkill(std::move(text));
    } else {
        value = parseAbility(std::move(text));
    }
}

ValueVector SkillValue::parseSkill(std::string text) {
    ValueVector blocks;
    for (const SkillParserBase::Block& block : SkillParserBase::parse(std::move(text))) {
        ValueMap map;
        for (const auto& [key, item] : block) {
            // A nested value still has its own brackets, so it can go through parseSkill again:
            // "[a:[b:1]]" gives a map whose "a" is a vector with the map b = "1". Plain values
            // stay strings, numbers included.
            map[key] = !item.empty() && item.front() == '[' ? Value(parseSkill(item)) : Value(item);
        }
        blocks.emplace_back(std::move(map));
    }
    return blocks;
}

ValueMap SkillValue::parseAbility(std::string text) {
    ValueMap members = SkillParserBase::parseJson(std::move(text));
    for (auto& [name, member] : members) {
        if (name == "effects" || name == "conditions") {
            member = parseSkill(member.asString());
        } else {
            member = member.asString();
        }
    }
    return members;
}

ValueMap SkillValue::asValueMap() const {
    // The type is asked first, so a value of the other format gives an empty map.
    return value.getType() == Value::Type::map ? value.asMap() : ValueMap();
}

ValueVector SkillValue::asValueVector() const {
    return value.getType() == Value::Type::vector ? value.asVector() : ValueVector();
}

void SkillValue::validateBrackets(std::string text) {
    if (std::count(text.begin(), text.end(), '[') != std::count(text.begin(), text.end(), ']')) {
        errors.emplace_back("カッコが漏れている可能性があります");
    }
}

void SkillValue::validate(std::string text) {
    validateBrackets(text);
    for (const std::string& block : SkillParserBase::separateBlocks(text)) {
        std::set<std::string> keys;
        for (const std::string& item : SkillParserBase::separateItems(block)) {
            std::vector<std::string> parts = SkillParserBase::separateKeyValue(item);
            const std::string &key = parts[0], &content = parts[1];
            // Nested blocks are checked by themselves, brackets included, and their keys take no
            // part in the duplicate check below.
            if (!content.empty() && content.front() == '[') {
                validate(content);
                continue;
            }
            // Keyless items share the key "", so a second one in the block is reported here as
            // well as below.
            if (!keys.insert(key).second) errors.push_back("キーが重複しています : " + key);
            if (key.empty() || content.find_first_of(" :") != std::string::npos) {
                errors.push_back("構文が誤っています : " + content);
            } else if (content.empty()) {
                errors.push_back("構文が誤っています : " + key);
            }
        }
    }
}

}  // namespace Battle

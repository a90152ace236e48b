/*
 * Turns a skill text into nested engine values. The constructor chooses the form: plain blocks
 * become a vector of maps, and JSON becomes a map of its members. asValueMap and asValueVector
 * give an empty result when the value has the other form. validate works apart from this: it
 * splits the text anew through SkillParserBase and adds its messages to errors.
 */
#include "Classes/models/Unit/Skill/SkillValue.h"

#include "Classes/models/Unit/Skill/SkillParserBase.h"
#include "Classes/models/Unit/Skill/SkillTextScanner.h"

#include <algorithm>
#include <set>

using engine::Value;
using engine::ValueMap;
using engine::ValueVector;

namespace Battle {
namespace {

// Calls itself for values that begin with a bracket: "[effect:damage, sub:[val:2]]" gives one map,
// with "damage" as a string and "sub" as a vector of one map. Numbers stay strings, and animation
// names stay as written, unlike in SkillParserBase::parse.
ValueVector readBlocks(std::string_view text) {
    ValueVector blocks;
    SkillTextScanner::forEachBlock(text, [&](std::string_view content) {
        ValueMap block;
        SkillTextScanner::forEachValue(content, [&](std::string_view key, std::string_view value) {
            bool isNested = !value.empty() && value.front() == '[';
            block.insert_or_assign(std::string(key),
                                   isNested ? Value(readBlocks(value)) : Value(std::string(value)));
        });
        blocks.emplace_back(std::move(block));
    });
    return blocks;
}

}  // namespace

SkillValue::SkillValue(const std::string& text) {
    if (SkillParserBase::getTextVer(text).empty()) {
        value = parseSkill(text);
    } else {
        value = parseAbility(text);
    }
}

ValueVector SkillValue::parseSkill(const std::string& text) {
    return readBlocks(text);
}

ValueMap SkillValue::parseAbility(const std::string& text) {
    ValueMap members = SkillParserBase::parseJson(text);
    for (auto& [name, member] : members) {
        if (name == "effects" || name == "conditions") {
            // These two hold block texts inside the JSON and become vectors, which
            // PotentialAbilityModel::parse relies on. The other members all end up as strings.
            member = parseSkill(member.asString());
        } else if (member.getType() != Value::Type::string) {
            member = member.asString();
        }
    }
    return members;
}

ValueMap SkillValue::asValueMap() const {
    return value.getType() == Value::Type::map ? value.asMap() : ValueMap();
}

ValueVector SkillValue::asValueVector() const {
    return value.getType() == Value::Type::vector ? value.asVector() : ValueVector();
}

void SkillValue::validateBrackets(const std::string& text) {
    if (std::count(text.begin(), text.end(), '[') != std::count(text.begin(), text.end(), ']')) {
        errors.emplace_back("カッコが漏れている可能性があります");
    }
}

// Checks nested blocks by calling itself, so errors collects the messages of all depths. Nothing
// is cleared first: a second call adds to the list.
void SkillValue::validate(const std::string& text) {
    validateBrackets(text);
    for (const std::string& block : SkillParserBase::separateBlocks(text)) {
        std::set<std::string> keys;
        for (const std::string& item : SkillParserBase::separateItems(block)) {
            std::vector<std::string> parts = SkillParserBase::separateKeyValue(item);
            const std::string &key = parts[0], &content = parts[1];
            // A nested value goes in with its brackets on, since separateBlocks needs them to find
            // the blocks. Its key is not entered in keys.
            if (!content.empty() && content.front() == '[') {
                validate(content);
                continue;
            }
            if (!keys.insert(key).second) errors.push_back("キーが重複しています : " + key);
            // A blank or colon within a value mostly means a lost comma: "effect:damage
            // target:myself" has the key "effect" and the value "damage target:myself". Items
            // without a key are reported here, though the parser takes them as children.
            if (key.empty() || content.find_first_of(" :") != std::string::npos) {
                errors.push_back("構文が誤っています : " + content);
            } else if (content.empty()) {
                errors.push_back("構文が誤っています : " + key);
            }
        }
    }
}

}  // namespace Battle

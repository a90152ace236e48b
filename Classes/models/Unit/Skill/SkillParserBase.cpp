/*
 * Turns skill texts into maps of strings, or into the plain pieces that SkillValue checks. The
 * splitting is done by SkillTextScanner, whose views point into the caller's text; the methods
 * here copy them into strings before they return.
 */
#include "Classes/models/Unit/Skill/SkillParserBase.h"

#include "Classes/models/Unit/Skill/SkillEffects.h"
#include "Classes/models/Unit/Skill/SkillTextScanner.h"
#include "libs/Quorvane/Network/CCJSONConverter.h"

namespace Battle {

using namespace SkillTextScanner;

std::vector<SkillParserBase::Block> SkillParserBase::parse(const std::string& text) {
    std::vector<Block> blocks;
    forEachBlock(text, [&](std::string_view content) {
        Block& block = blocks.emplace_back();
        forEachValue(content, [&](std::string_view key, std::string_view value) {
            // Only an animation's name is replaced, by the id of its effect, so that a second name
            // leads to the same one.
            block.insert_or_assign(std::string(key), key == "animation" ? idOfSkillEffect(value) : value);
        });
    });
    return blocks;
}

engine::ValueMap SkillParserBase::parseJson(const std::string& text) {
    return CCJSONConverter::dictionaryFrom(text);
}

// Looks just for the member's name with the colon right behind it. The answer is fixed, whatever
// version the text gives.
std::string SkillParserBase::getTextVer(const std::string& text) {
    return text.find("\"ver\":") == std::string::npos ? "" : "1.0.0";
}

std::vector<std::string> SkillParserBase::separateBlocks(const std::string& text) {
    std::vector<std::string> blocks;
    forEachBlock(text, [&](std::string_view block) { blocks.emplace_back(block); });
    return blocks;
}

// Empty pieces count, too: "a,,b" gives three items, and an empty block gives one.
std::vector<std::string> SkillParserBase::separateItems(const std::string& block) {
    std::vector<std::string> items;
    forEachItem(block, [&](std::string_view item, std::size_t) { items.emplace_back(trimmed(item)); });
    return items;
}

// Colons in brackets don't end the key: "sub:[val:2]" gives "sub" and "[val:2]", while "[val:2]"
// alone gives an empty key and the whole text.
std::vector<std::string> SkillParserBase::separateKeyValue(const std::string& item) {
    std::size_t firstColon = std::string::npos;
    int depth = 0;
    for (std::size_t i = 0; i < item.size() && firstColon == std::string::npos; ++i) {
        if (item[i] == '[') ++depth;
        if (item[i] == ']') --depth;
        if (item[i] == ':' && depth == 0) firstColon = i;
    }
    auto [key, value] = keyAndValue(item, firstColon);
    return {std::string(key), std::string(value)};
}

std::string SkillParserBase::trim(const std::string& text) {
    return std::string(trimmed(text));
}

}  // namespace Battle

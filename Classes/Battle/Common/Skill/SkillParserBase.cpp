/*
 * Reads skill texts made of bracketed blocks in three layers: blocks from the text, items from a
 * block, key and value from an item. Each layer counts bracket depth, so a nested block passes
 * through whole, and the caller parses it again if it wants the contents. parse runs all three
 * layers at once, while the separate... methods hand out one layer each as copied strings. JSON
 * texts go to a converter instead.
 */
#include "Classes/Battle/Common/Skill/SkillParserBase.h"

#include "libs/Quorvane/Network/CCJSONConverter.h"

#include <cstdio>
#include <string_view>
#include <utility>

namespace Battle {
namespace {

bool isBlank(char byte) {
    // Bytes from 0x80 up turn negative here and so count as blank too, like the space and
    // everything below it.
    return static_cast<signed char>(byte) <= ' ';  // plain char has no sign on some devices
}

std::string_view trimmed(std::string_view text) {
    while (!text.empty() && isBlank(text.front())) text.remove_prefix(1);
    while (!text.empty() && isBlank(text.back())) text.remove_suffix(1);
    return text;
}

// Hands out "a:1" and "b:[c:2]" for "[a:1][b:[c:2]]": the inner bracket raises depth to 2, so its
// end only brings it back to 1. A block that is never closed isn't handed out.
template <class Use>
void forEachBlock(std::string_view text, Use&& use) {
    int depth = 0;
    std::size_t start = 0;
    for (std::size_t i = 0; i < text.size(); ++i) {
        if (text[i] == '[') {
            if (depth <= 0) start = i + 1;
            ++depth;
        } else if (text[i] == ']' && --depth <= 0) {
            use(text.substr(start, i - start));
        }
    }
}

template <class Use>
void forEachItem(std::string_view block, Use&& use) {
    int depth = 0;
    std::size_t start = 0;
    for (std::size_t i = 0; i < block.size(); ++i) {
        if (block[i] == '[') {
            ++depth;
        } else if (block[i] == ']') {
            --depth;
        } else if (block[i] == ',' && depth == 0) {
            use(trimmed(block.substr(start, i - start)));
            start = i + 1;
        }
    }
    // What follows the last comma is an item even when empty, so an empty block gives one empty
    // item.
    use(trimmed(block.substr(start)));
}

std::pair<std::string_view, std::string_view> keyAndValue(std::string_view item) {
    int depth = 0;
    for (std::size_t i = 0; i < item.size(); ++i) {
        if (item[i] == '[') {
            ++depth;
        } else if (item[i] == ']') {
            --depth;
        } else if (item[i] == ':' && depth == 0) {
            // The first colon outside brackets decides: "a:b:c" splits into "a" and "b:c".
            return {trimmed(item.substr(0, i)), trimmed(item.substr(i + 1))};
        }
    }
    return {{}, trimmed(item)};
}

}  // namespace

std::vector<SkillParserBase::Block> SkillParserBase::parse(std::string text) {
    std::vector<Block> blocks;
    // The views point into text, so the blocks have to keep copies, not views.
    forEachBlock(text, [&](std::string_view content) {
        Block& block = blocks.emplace_back();
        int children = 0;
        forEachItem(content, [&](std::string_view item) {
            auto [key, value] = keyAndValue(item);
            if (!key.empty()) {
                block.insert_or_assign(std::string(key), value);
                return;
            }
            // emplace keeps the first keyless item under "", whereas a repeated key takes its last
            // value. "[x,y]" gives "" = x, child00 = x and child01 = y.
            block.emplace("", value);
            char name[16];
            std::snprintf(name, sizeof name, "child%02d", children++);
            block.insert_or_assign(name, value);
        });
    });
    return blocks;
}

engine::ValueMap SkillParserBase::parseJson(std::string text) {
    return CCJSONConverter::dictionaryFrom(text);
}

std::string SkillParserBase::getTextVer(std::string text) {
    // The number itself isn't read: the mere presence of the member, with no space before its
    // colon, gives the fixed answer.
    return text.find("\"ver\":") == std::string::npos ? "" : "1.0.0";
}

std::vector<std::string> SkillParserBase::separateBlocks(std::string text) {
    std::vector<std::string> blocks;
    forEachBlock(text, [&](std::string_view block) { blocks.emplace_back(block); });
    return blocks;
}

std::vector<std::string> SkillParserBase::separateItems(std::string block) {
    std::vector<std::string> items;
    forEachItem(block, [&](std::string_view item) { items.emplace_back(item); });
    return items;
}

std::vector<std::string> SkillParserBase::separateKeyValue(std::string item) {
    auto [key, value] = keyAndValue(item);
    return {std::string(key), std::string(value)};
}

std::string SkillParserBase::trim(std::string text) {
    return std::string(trimmed(text));
}

}  // namespace Battle

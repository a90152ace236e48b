/*
 * Translates between the words in skill and status texts and the values for kinds and colours, and
 * finds the localized names to show. Words for kinds come from BlockNames, words for colours from
 * the table kColors. Names are compared exactly, capitals included, and an unknown one gives None.
 */
#include "Classes/Battle/Puzzle/Block/BlockConditions.h"
#include "Classes/Battle/Puzzle/Block/BlockKind.h"
#include "libs/Quorvane/Text/Localized.h"

#include <map>
#include <string>

namespace {

// One colour with the words that mean it and the key of its shown name. All three places in names
// must be filled, since comparing a string with a null pointer is undefined; that is why some
// words stand twice.
struct Color {
    BlockAttribute attribute;
    const char* names[3];
    const char* text;
};
constexpr Color kColors[] = {
    {BlockAttribute::Red, {"block_red", "red", "red"}, "BLOCK_TYPE_RED"},
    {BlockAttribute::Green, {"block_green", "green", "green"}, "BLOCK_TYPE_GREEN"},
    {BlockAttribute::Blue, {"block_blue", "blue", "blue"}, "BLOCK_TYPE_BLUE"},
    {BlockAttribute::Yellow, {"block_yellow", "yellow", "yellow"}, "BLOCK_TYPE_YELLOW"},
    {BlockAttribute::Heal, {"block_heart", "heal", "pink"}, "BLOCK_TYPE_HEAL"},
    {BlockAttribute::Random, {"block_random", "random", "random"}, "BLOCK_TYPE_NOTHING"},
};

}  // namespace

BlockType BlockConditions::Types::getTypeFromName(const std::string& name) {
    // Built at the first call and kept, so later calls only search.
    static const auto types = [] {
        // Skills can mean panels with a virus, though the virus is no kind of panel.
        std::map<std::string, BlockType> known = {{"virus", BlockType::Virus}};
        for (int i = 0; i < 256; ++i) {
            const auto type = static_cast<BlockType>(i);
            const std::string word = BlockNames::of(type).word;
            // emplace keeps what is there: if two kinds share a word, the one with the lower
            // number wins, and "virus" stays with its own entry.
            if (!word.empty()) known.emplace(word, type);
        }
        return known;
    }();
    auto found = types.find(name);
    return found == types.end() ? BlockType::None : found->second;
}

// Not a full inverse of getTypeFromName: a kind without a word comes back as "normal".
std::string BlockConditions::Types::getNameFromType(BlockType type) {
    const std::string word = BlockNames::of(type).word;
    return word.empty() ? "normal" : word;
}

bool BlockConditions::Types::isBadStatusType(BlockType type) {
    return BlockRules::of(type).isObstacle;
}

// Any of a colour's words will do: "block_heart", "heal" and "pink" all give Heal.
BlockAttribute BlockConditions::Types::getAttributeFromName(const std::string& name) {
    for (const Color& color : kColors) {
        for (const char* known : color.names) {
            if (name == known) return color.attribute;
        }
    }
    return BlockAttribute::None;
}

std::string BlockConditions::Types::getNameFromfAttribute(BlockAttribute attribute) {
    // Stays for None and for a value outside the table; Random has the same key.
    const char* text = "BLOCK_TYPE_NOTHING";
    for (const Color& color : kColors) {
        if (attribute == color.attribute) text = color.text;
    }
    return Quorvane::Localized::textOf("BlockAttributeName", text);
}

std::string BlockConditions::Types::getDescriptionBlockStatusNameFromStatus(const std::string& status) {
    // Both words mean ice to the player and share one text.
    bool isIce = status == "protect" || status == "freeze";
    return Quorvane::Localized::textOf("BlockStatusName",
                                       isIce ? "BLOCK_STATUS_FREEZE" : "BLOCK_STATUS_NONE");
}

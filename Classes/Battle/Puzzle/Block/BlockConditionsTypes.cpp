#include "Classes/Battle/Puzzle/Block/BlockConditions.h"
#include "libs/Quorvane/Text/Localized.h"

namespace {

struct Kind {
    BlockType type;
    const char* name;
};
constexpr Kind kKinds[] = {
    {BlockType::Bomb, "crash"},
    {BlockType::CrackBomb, "crack_bomb"},
    {BlockType::Jammer, "jammer"},
    {BlockType::TimeBomb, "time_bomb"},
    {BlockType::FixTimeBomb, "fix_time_bomb"},
    {BlockType::ColorBreak, "color_break"},
    {BlockType::Damage, "damage"},
    {BlockType::Magnet, "magnet"},
    {BlockType::Paint, "paint"},
    {BlockType::Durable, "durable"},
    {BlockType::ColorJammer, "color_jammer"},
    {BlockType::Poison, "poison"},
    {BlockType::Hacking, "hacking"},
    {BlockType::Worm, "worm"},
    {BlockType::Normal, "normal"},
};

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
    // Skills can mean panels with a virus, though the virus is no kind of panel.
    if (name == "virus") return BlockType::Virus;
    for (const Kind& kind : kKinds) {
        if (name == kind.name) return kind.type;
    }
    return BlockType::None;
}

std::string BlockConditions::Types::getNameFromType(BlockType type) {
    for (const Kind& kind : kKinds) {
        if (type == kind.type) return kind.name;
    }
    return "normal";
}

bool BlockConditions::Types::isBadStatusType(BlockType type) {
    switch (type) {
        case BlockType::Jammer:
        case BlockType::TimeBomb:
        case BlockType::FixTimeBomb:
        case BlockType::Damage:
        case BlockType::Durable:
        case BlockType::ColorJammer:
        case BlockType::Poison:
        case BlockType::Hacking:
        case BlockType::Worm:
            return true;
        default:
            return false;
    }
}

BlockAttribute BlockConditions::Types::getAttributeFromName(const std::string& name) {
    for (const Color& color : kColors) {
        for (const char* known : color.names) {
            if (name == known) return color.attribute;
        }
    }
    return BlockAttribute::None;
}

std::string BlockConditions::Types::getNameFromfAttribute(BlockAttribute attribute) {
    const char* text = "BLOCK_TYPE_NOTHING";
    for (const Color& color : kColors) {
        if (attribute == color.attribute) text = color.text;
    }
    return Quorvane::Localized::textOf("BlockAttributeName", text);
}

std::string BlockConditions::Types::getDescriptionBlockStatusNameFromStatus(const std::string& status) {
    bool isIce = status == "protect" || status == "freeze";
    return Quorvane::Localized::textOf("BlockStatusName",
                                       isIce ? "BLOCK_STATUS_FREEZE" : "BLOCK_STATUS_NONE");
}

/*
 * Turns the words and numbers of a skill into one ChangeBlock message for the board. invoke lets
 * readChange collect them in a Change, where readKind settles what they mean for kinds other than
 * bombs, paint and magnets. It then adds the ignored kinds, the animation and, for a range change,
 * the places. If the new kind is unknown nothing is published, and magnets get a second message
 * after the first. invokeAbility goes another way and only gives a status.
 */
#include "Classes/Battle/Common/Skill/Board/Change/ChangeBlockSkillNode.h"

#include "Classes/Battle/Common/Damage/Arithmetic.h"
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Skill/SkillNoEffectStringFactory.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "Classes/Battle/Common/Unit/CharacterNode.h"
#include "Classes/Battle/Puzzle/Block/BlockUtility.h"
#include "libs/framework/Battle/Message.h"
#include "platform/engine/base/Log.h"

#include <algorithm>
#include <cstdlib>

namespace Battle {
namespace {

using Names = std::vector<std::string>;

short toShort(double value) {
    return Arithmetic::truncate<short>(value);
}

// Only a wholly empty list is replaced: three positions without heights give "1", "1", "1". A list
// that is merely shorter than count stays as it is.
Names orOnes(Names values, std::size_t count, const char* one) {
    return values.empty() ? Names(count, one) : values;
}

// Crash panels and jammers have the colour of the panel that they were.
bool canBeColored(BlockType type) {
    return type != BlockType::None && type != BlockType::Bomb && type != BlockType::Jammer;
}

// These ids may give way to a coloured animation in getAttributeAnimationId. Any other id was set
// for the skill itself and is kept.
bool isPlainAnimation(const std::string& id) {
    return id.empty() || id == "change_block" || id == "change_range_block" ||
           id == "change_range_block_whiteNirra" || id == "change_range_block_blackNirra";
}

}  // namespace

// What the board is told. No type or colour means any as a target, and "as it is" for the new panel.
struct ChangeBlockSkillNode::Change {
    BlockType newType = BlockType::None, targetType = BlockType::None;
    BlockAttribute newColor = BlockAttribute::None, targetColor = BlockAttribute::None;
    int count = 0;  // 0: all
    short value = 0;
    std::vector<std::pair<short, int>> valuesWithCounts;  // in place of these two
    int minTime = 0, maxTime = 0;                         // what the panel counts down from, or its size
};

// --- Words

BlockType ChangeBlockSkillNode::selectChangeType(const std::string& name) {
    const BlockType type = BlockUtility::getBlockType(name);
    // The type is tried first; only a word that names no type is looked up as a colour.
    if (type != BlockType::None) return type;
    return BlockUtility::getBlockAttribute(name) != BlockAttribute::None ? BlockType::Normal
                                                                         : BlockType::None;
}

ChangeBlockSkillNode::Kinds ChangeBlockSkillNode::getDefaultIgnoreBlocks() {
    return {{BlockType::Bomb, BlockAttribute::None}, {BlockType::Durable, BlockAttribute::None}};
}

ChangeBlockSkillNode::Kinds ChangeBlockSkillNode::getIgnoreBlocks(const std::vector<std::string>& names) {
    Kinds kinds;
    for (const std::string& name : names) {
        const BlockAttribute color = BlockUtility::getBlockAttribute(name);
        // One word can stand for several types, and each becomes an entry of its own with the
        // word's colour.
        for (BlockType type : BlockUtility::getBlockTypeList(name)) {
            // A word with neither type nor colour is dropped. If only the type is missing, the
            // entry means plain panels of that colour.
            if (type == BlockType::None && color == BlockAttribute::None) continue;
            kinds.emplace_back(type == BlockType::None ? BlockType::Normal : type, color);
        }
    }
    return kinds;
}

std::string ChangeBlockSkillNode::getNoEffectMessage() const {
    const std::string key = text("no_effect_msg");
    return key.empty() ? "" : SkillNoEffectStringFactory::getNoEffectChangeBlockMsg(key);
}

std::string ChangeBlockSkillNode::getAttributeAnimationId(const std::string& usual, BlockAttribute color) {
    const std::string own = getAnimationId(usual);
    const BlockType type = selectChangeType(text("new_block"));
    const bool isTimeBomb = type == BlockType::TimeBomb || type == BlockType::FixTimeBomb;
    // The skill's own id stands unless the new kind is a time bomb, a damage panel or a durable
    // one and the id is a plain one.
    if ((!isTimeBomb && type != BlockType::Damage && type != BlockType::Durable) || !isPlainAnimation(own)) {
        return own;
    }
    if (type == BlockType::Durable) return "change_count_panel";
    const CharacterNode* performer = findPerformer();
    // Panels without a colour borrow the performer's for the animation. If there is no performer
    // either, the index stays 0 and the result is empty.
    if (color == BlockAttribute::None && performer) color = performer->getAttribute();
    static constexpr const char* kColors[] = {"", "red", "green", "blue", "yellow", "heal"};
    // The names above must follow the numeric order of BlockAttribute. As an unsigned number a
    // negative value would also fail the range test. Time bombs stop at 4, so 5 gives
    // "change_damage_panel_heal" for damage but an empty id for time bombs.
    const auto index = static_cast<unsigned>(color);
    if (index < 1 || index > (isTimeBomb ? 4 : 5)) return "";
    return (isTimeBomb ? "change_time_bomb_" : "change_damage_panel_") + std::string(kColors[index]);
}

// --- Values

int ChangeBlockSkillNode::readFlags(std::initializer_list<const char*> keys) const {
    // Each key is worth twice the one before: the values 1, 0, 1 give 1 + 4 = 5. The order of the
    // keys is therefore part of the message's meaning. The sum is kept in a wider type until it is
    // brought into the range of int.
    long long flags = 0, bit = 1;
    for (const char* key : keys) {
        flags += bit * whole(key);
        bit *= 2;
    }
    return Arithmetic::saturate(flags);
}

ChangeBlockSkillNode::Change ChangeBlockSkillNode::readChange(CharacterNode* performer) const {
    const BlockAttribute own = performer ? performer->getAttribute() : BlockAttribute::None;
    Change change;
    if (is("special_block")) {
        change.newType = BlockType::Bomb;
        change.newColor = own;
        // Without "count", val is the number of panels and the value stays 0; with it, val is the
        // value. So val 3 alone changes three panels, while count 2 and val 7 change two panels
        // with the value 7. The targets stay unset, which means any panel.
        change.count = whole(has("count") ? "count" : "val");
        if (has("count")) change.value = toShort(whole("val"));
        return change;
    }
    change.targetType = selectChangeType(text("target"));
    change.targetColor = BlockUtility::getBlockAttribute(text("target"));
    change.newColor = BlockUtility::getBlockAttribute(text("color"));
    change.count = whole("count");
    if (is("force_change_magnet")) {
        change.newType = BlockType::Magnet;
        // The first five bits are the colours, then reverse is 32 and generate 64. All seven
        // together make 127, which fits a short.
        change.value = toShort(readFlags({"red", "green", "blue", "yellow", "heart", "reverse", "generate"}));
        change.minTime = whole("turn");
    } else if (is("force_change_paint")) {
        change.newType = BlockType::Paint;
        // Bits 32 and 64 mean crash and jammer here, not reverse and generate, so the value can
        // only be read together with the new type.
        change.value = toShort(readFlags({"red", "green", "blue", "yellow", "heart", "crash", "jammer"}));
        change.minTime = whole("val", 1);
    } else {
        readKind(change, own);
    }
    return change;
}

// What the numbers mean depends on the new kind.
void ChangeBlockSkillNode::readKind(Change& change, BlockAttribute own) const {
    change.newType = selectChangeType(text("new_block"));
    change.value = toShort(whole("val"));
    const Names values = getSerialSkillParams("valList"), counts = getSerialSkillParams("countList");
    // Entries are paired by their place, and what the longer list has beyond the shorter one is
    // dropped: three values and two counts give two pairs.
    for (std::size_t i = 0; i < std::min(values.size(), counts.size()); ++i) {
        change.valuesWithCounts.emplace_back(toShort(std::atoi(values[i].c_str())),
                                             std::atoi(counts[i].c_str()));
    }

    // Ratios are sent as whole percents: a val of 1.5 becomes 150.
    const short percent = toShort(preciseReal("val") * 100);
    bool takesOwnColor = false;
    switch (change.newType) {
        case BlockType::TimeBomb:
            takesOwnColor = true;
            change.value = percent;
            break;
        case BlockType::FixTimeBomb:
        case BlockType::Worm:
            takesOwnColor = true;
            break;
        case BlockType::Damage: {
            // Without a damage_type the damage is a ratio. Fixed damage is held between 1 and 100
            // and sets minTime to 1, a ratio sets it to 0, so the two can be told apart although
            // both use value.
            const bool isFixed = text("damage_type", "ratio") == "fix";
            takesOwnColor = true;
            change.value = isFixed ? toShort(std::clamp(whole("val"), 1, 100)) : percent;
            change.minTime = isFixed ? 1 : 0;
            break;
        }
        case BlockType::Poison:
            takesOwnColor = true;
            // Poison ignores val. Its value is the first of valList, or 1 without a list, and a
            // second entry counts only if there are exactly two.
            change.value = toShort(values.empty() ? 1 : std::clamp(std::atoi(values[0].c_str()), 1, 100));
            if (values.size() == 2) change.maxTime = std::clamp(std::atoi(values[1].c_str()), 1, 15);
            break;
        default:
            break;
    }
    const BlockAttribute byKind = BlockUtility::getBlockAttribute(text("new_block"));
    // The colour in the word of the new kind wins. Bombs and jammers drop even a given "color", as
    // byKind is None for them. Otherwise a given colour stays as readChange set it, and without
    // one the panel takes the performer's colour or keeps its own.
    if (byKind != BlockAttribute::None || !canBeColored(change.newType)) {
        change.newColor = byKind;
    } else if (!has("color")) {
        change.newColor = takesOwnColor ? own : BlockAttribute::None;
    }
    // Read last, so that given time counts replace whatever the switch has set.
    change.minTime = whole("min_time_count", change.minTime);
    change.maxTime = whole("max_time_count", change.maxTime);
}

// --- Telling the board

void ChangeBlockSkillNode::invoke(CharacterNode* performer) {
    const Change change = readChange(performer);
    if (change.newType == BlockType::None) {
        // Panels of no kind would leave the board empty.
        engine::log(engine::LogPriority::warning, "battle",
                    "Skill effect \"%s\" changes panels into \"%s\": there is no such kind",
                    getEffectName().c_str(), text("new_block").c_str());
        return;
    }
    Kinds ignored = is("change_block") || is("special_block")
                        ? getDefaultIgnoreBlocks()
                        : getIgnoreBlocks(getSerialSkillParams("ignore"));
    // Durable panels are ignored whatever the skill's list says. With the default list the entry
    // is simply there twice.
    ignored.emplace_back(BlockType::Durable, BlockAttribute::None);

    auto* message = new Message(MessageType::ChangeBlock);
    message->SetValue(MessageParameter::Invoker, performer);
    message->SetValue("new_block_type", change.newType);
    message->SetValue("new_attribute", change.newColor);
    message->SetValue("target_attribute", change.targetColor);
    message->SetValue("target_type", change.targetType);
    message->SetValue("count", change.count);
    message->SetValue("val", change.value);
    message->SetValue("valWithCountList", change.valuesWithCounts);
    message->SetValue("min_time_count", change.minTime);
    message->SetValue("max_time_count", change.maxTime);
    message->SetValue("ignore_block_list", std::move(ignored));
    message->SetValue(MessageParameter::Animation, getAttributeAnimationId("", change.newColor));
    message->SetValue("block_change", whole("block_change"));
    // The places have to be added before publishing, since the message is handed over there and
    // not touched again.
    if (is("change_range_block")) addRange(*message);
    publishMessage(message);

    // Only magnets go on to the second message, which must follow the one that creates them.
    if (change.newType != BlockType::Magnet) return;
    auto* appearance = new Message(MessageType::ChangeMagnet);
    appearance->SetValue("option", "change_block");
    publishMessage(appearance);
}

void ChangeBlockSkillNode::addRange(Message& message) const {
    const Names positions = getSerialSkillParams("position");
    const std::size_t count = positions.size();
    message.SetValue("base_type", whole("base_type"));
    message.SetValue("square_count", whole("square_count", 9));
    message.SetValue("position_list", positions);
    // Sizes that are left out altogether become ones, one for each position, so the lists match in
    // length.
    message.SetValue("value_rad_list", orOnes(getSerialSkillParams("value_rad"), count, "1.0"));
    message.SetValue("value_h_list", orOnes(getSerialSkillParams("value_h"), count, "1"));
    message.SetValue("value_w_list", orOnes(getSerialSkillParams("value_w"), count, "1"));
}

void ChangeBlockSkillNode::invokeAbility(CharacterNode* performer) {
    // No panel changes here: the performer is passed in both places and the status is marked with
    // the effect to be carried out.
    giveStatus(performer, performer,
               [](Model& status) { status.SetValue("effect", "instant_change_block"); });
}

}  // namespace Battle

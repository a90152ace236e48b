/*
 * Builds the word lists that skill texts choose from, mostly by joining shared base lists and
 * putting "unit_" or "enemy_" in front. Each call returns a fresh list, which the filters at the
 * end can narrow. Since choices are kept as positions, the order of the joined pieces matters as
 * much as the words: a word added to a shared list moves everything that follows it in each list
 * built from it. A position is meaningful only together with the same list, made with the same
 * flags and filters.
 */
#include "Classes/Battle/Common/Skill/Description/SkillParameterDefine.h"

#include <algorithm>
#include <utility>

namespace Battle {
namespace {

using Words = SkillParameterDefine::Words;

// Takes the first list by value, so a chain of sums extends a copy and leaves the shared constants
// unchanged.
Words operator+(Words first, const Words& second) {
    first.insert(first.end(), second.begin(), second.end());
    return first;
}

Words withPrefix(const char* prefix, Words words) {
    for (std::string& word : words) word.insert(0, prefix);
    return words;
}

// The word takes position 0 and moves the others up by one, so the flag has to be the same when a
// choice is stored and when it is read.
Words inFront(bool wanted, const char* word, Words words) {
    if (wanted) words.insert(words.begin(), word);
    return words;
}

// What both sides can be told apart by. Units have their positions between the two lists.
const Words kCommonTargets = {"red",        "green",      "blue",      "yellow", "attack",    "balance",
                              "hp",         "heal",       "technical", "coin",   "evolution", "exp",
                              "limitbreak", "skilllevel", "human",     "dragon", "animal",    "machine",
                              "god",        "unknown",    "none"};
// Growing this list moves what comes behind it: one more word here would shift "unit_cost_48" from
// 39 to 40 among the units, and the enemies behind them in getAllTargetParam.
const Words kLaterTargets = {"academia", "insect", "samurai", "weapon", "ss",      "hero",
                             "dr",       "ra",     "ra002",   "demon",  "fantasy", "queen"};

const Words kSpecialBlocks = {"crash",       "crack_bomb",     "time_bomb",     "jammer",  "color_jammer",
                              "color_break", "damage",         "magnet",        "hacking", "poison",
                              "worm",        "block_positive", "block_negative"};

}  // namespace

// Three general words and 21 common ones come first, so "unit_right" is at 24 and the later
// targets start at 27.
Words SkillParameterDefine::getUnitTargetParam() {
    Words words = {"myself", "unit_one", "unit_all"};
    words = words + withPrefix("unit_", kCommonTargets) + Words{"unit_right", "unit_left", "unit_both"} +
            withPrefix("unit_", kLaterTargets);
    // Each cost gives three words in a row: exactly, or under, or over. 48 takes positions 39 to
    // 41, and 50 goes on at 42.
    for (const char* cost : {"48", "50", "55", "60", "65"}) {
        std::string word = std::string("unit_cost_") + cost;
        words = words + Words{word, word + "_or_under", word + "_or_over"};
    }
    return words + Words{"unit_viewindex_1", "unit_viewindex_2", "unit_viewindex_3", "unit_viewindex_4"};
}

Words SkillParameterDefine::getEnemyTargetParam() {
    return Words{"myself", "enemy_one", "enemy_all"} + withPrefix("enemy_", kCommonTargets + kLaterTargets);
}

Words SkillParameterDefine::getAllTargetParam() {
    Words enemies = getEnemyTargetParam();
    // Relies on "myself" being the first enemy word. Another word in front of it would be dropped
    // instead, and "myself" would be listed twice.
    enemies.erase(enemies.begin());  // units have "myself" already
    return getUnitTargetParam() + enemies;
}

// With both flags "all_color" comes before "none", so "red" moves from 0 to 2. Blue precedes green
// here, unlike in the target lists.
Words SkillParameterDefine::getColorParam(bool withNone, bool withAll) {
    return inFront(withAll, "all_color", inFront(withNone, "none", {"red", "blue", "green", "yellow"}));
}

Words SkillParameterDefine::getTribeParam() {
    return {"human",   "dragon", "animal", "machine", "god",   "unknown", "academia", "weapon",
            "samurai", "ss",     "insect", "hero",    "demon", "fantasy", "queen",    "none"};
}

Words SkillParameterDefine::getTypeParam() {
    return {"balance",    "attack",     "hp",   "heal", "technical", "evolution", "exp",
            "limitbreak", "skilllevel", "coin", "dr",   "ra",        "none"};
}

Words SkillParameterDefine::getAbnormalStateParam() {
    return {"virus",   "hungup", "sleep",  "dark",       "attack",
            "defense", "heal",   "action", "time_limit", "hacking"};
}

// The first 40 words run through reach, colour and grade: "damage_one_red01" is at 0,
// "damage_all_red01" at 20.
Words SkillParameterDefine::getDamageSkillEffect() {
    const Words colors = getColorParam(false, false), reaches = {"damage_one_", "damage_all_"};
    Words words;
    for (const std::string& reach : reaches) {
        for (const std::string& color : colors) {
            for (const char* grade : {"01", "02", "03", "04", "05"}) words.push_back(reach + color + grade);
        }
    }
    // Grade 06 has its own loop, as adding it to the grades above would move nearly all earlier
    // words. It takes 40 to 47.
    for (const std::string& reach : reaches) {  // a later grade
        for (const std::string& color : colors) words.push_back(reach + color + "06");
    }
    return words;
}

// "all_color" is at the end here, at 5, and not in front as in getColorParam.
Words SkillParameterDefine::getMultiColorParam() {
    return getBlockColorParam(false) + Words{"all_color"};
}

Words SkillParameterDefine::getBlockColorParam(bool withAll) {
    return inFront(withAll, "block_all",
                   {"block_red", "block_blue", "block_green", "block_yellow", "block_heart"});
}

Words SkillParameterDefine::getBlockTypeParam(bool withAll) {
    return inFront(withAll, "block_all",
                   {"crash", "crack_bomb", "time_bomb", "jammer", "color_jammer", "color_break", "normal",
                    "damage", "magnet", "hacking", "poison", "worm", "block_nothing"});
}

// Has neither "normal" nor "block_nothing". Without the flag the special blocks start at 5, but in
// getAllBlockParam at 6, behind "normal".
Words SkillParameterDefine::getIgnoreBlockParam(bool withAll) {
    return getBlockColorParam(withAll) + kSpecialBlocks;
}

Words SkillParameterDefine::getAllBlockParam(bool withAll) {
    return getBlockColorParam(withAll) + Words{"normal"} + kSpecialBlocks + Words{"block_nothing"};
}

Words SkillParameterDefine::getNegaPosParam() {
    return {"block_positive", "block_negative"};
}

Words SkillParameterDefine::getBlockStatusParam() {
    return {"protect"};
}

// Keeps the order of the rest, but closes the gaps, so later positions go down. Unwanted words
// that the list doesn't have are ignored.
Words SkillParameterDefine::without(Words words, const Words& unwanted) {
    words.erase(std::remove_if(words.begin(), words.end(),
                               [&](const std::string& word) {
                                   return std::find(unwanted.begin(), unwanted.end(), word) != unwanted.end();
                               }),
                words.end());
    return words;
}

// In the unit list "unit_academia" moves from 27 to 24. An enemy list stays the same.
Words SkillParameterDefine::withoutNeighbors(Words words) {
    return without(std::move(words), {"unit_right", "unit_left", "unit_both"});
}

// Dropping "myself" as well moves "unit_one" from 1 to 0.
Words SkillParameterDefine::onlyOthers(Words words) {
    return without(withoutNeighbors(std::move(words)), {"myself"});
}

}  // namespace Battle

/*
 * Decides how units are ordered and whether one unit meets one condition. For sorting, a Key reads
 * its value from the unit once, through the row of `kOrders` that belongs to the SortOrder;
 * comparisons then work on keys and go back to the unit only to break ties. The `isMatch...`
 * predicates stand apart from this: each takes a unit and one condition, and lets the unit pass if
 * it is null or the condition is empty. The ability search alone needs a step beforehand, since
 * its ids come from the database through `getUnitIdsForAbility`.
 */
#include "Classes/models/Unit/List/UnitComparer.h"

#include "Classes/models/Ranking/DefragEventModel.h"
#include "Classes/models/Storage/RowReader.h"
#include "Classes/models/Unit/Skill/AbilityModel.h"
#include "Classes/models/Unit/Skill/CrashSkillModel.h"
#include "Classes/models/Unit/Skill/LeaderSkillModel.h"
#include "Classes/models/Unit/Skill/PotentialAbilityModel.h"
#include "Classes/models/Unit/Skill/SkillModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "Classes/models/Unit/UnitSkinModel.h"
#include "Classes/models/Unit/WeaponModel.h"
#include "Classes/models/Unit/WeaponSlot.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "libs/Quorvane/Text/Localized.h"

#include <algorithm>
#include <string_view>

namespace {

template <class T>
bool contains(const std::vector<T>& list, const T& value) {
    return std::find(list.begin(), list.end(), value) != list.end();
}

// The sought text comes first and the text to search second. The view spares a copy, whether the
// caller has a string or a plain C string.
bool occurs(const std::string& text, std::string_view in) {
    return in.find(text) != std::string_view::npos;
}

// Without a running event everybody gets 0, so the order falls back to the tie-break.
long long defragBonus(UnitModel& unit) {
    DefragEventModel* event = DefragEventModel::getAvailableDefragEvent();
    return event ? event->getBonusPoint(&unit) : 0;
}

// A row fills either `number` or `text`, and Key asks for `text` first. Favorite and UsedTraversal
// give 0 for yes and 1 for no, so an ascending order starts with the units that are marked.
struct Order {
    const char* caption;
    long long (*number)(UnitModel&);
    std::string (*text)(UnitModel&) = nullptr;  // in place of the number
};

long long seqOf(UnitModel& unit) {
    return unit.getSeq();
}

// One for each SortOrder but the default one, which has no caption.
const Order kOrders[] = {
    {"Seq", seqOf},
    {"Id", [](UnitModel& u) -> long long { return u.getId(); }},
    {"Base", [](UnitModel& u) -> long long { return u.getBaseUnitId(); }},
    {"Color", [](UnitModel& u) { return static_cast<long long>(u.getColor()); }},
    {"Type", nullptr, [](UnitModel& u) { return u.getType(); }},
    {"Tribe", nullptr, [](UnitModel& u) { return u.getTribe(); }},
    {"Cost", [](UnitModel& u) -> long long { return u.getCost(); }},
    {"Rarity", [](UnitModel& u) -> long long { return u.getRarity(); }},
    {"Level", [](UnitModel& u) -> long long { return u.getLevel(); }},
    {"Hp", [](UnitModel& u) { return u.getHpTotal(); }},
    {"Attack", [](UnitModel& u) { return u.getAttackTotal(); }},
    {"Heal", [](UnitModel& u) { return u.getHealTotal(); }},
    {"Defense", [](UnitModel& u) { return u.getDefenseTotal(); }},
    {"Bug", [](UnitModel& u) -> long long { return u.getBug(); }},
    {"Potentials", [](UnitModel& u) { return static_cast<long long>(u.getValidPotentials().size()); }},
    {"DeepLog",
     [](UnitModel& u) -> long long { return UnitModel::getAvailablePotentialPoint(u.getBaseUnitId()); }},
    {"Favorite", [](UnitModel& u) -> long long { return u.isFavorite() ? 0 : 1; }},
    {"LastPlay", seqOf},  // friends have one
    {"UsedTraversal", [](UnitModel& u) -> long long { return u.isUsedTraversal(-1, -1, -1) ? 0 : 1; }},
    {"DefragBonus", defragBonus},
};
// Rows are found by the value of the enum, so they must stand in the same sequence as SortOrder.
// This check notices a missing or surplus row, but not two that have changed places.
static_assert(std::size(kOrders) == static_cast<std::size_t>(SortOrder::Default), "an order without its row");

const Order* findOrder(SortOrder order) {
    // As an unsigned number a negative value becomes huge, so the one comparison below covers both
    // ends. There are 20 rows, for 0 to 19; Default is 20 and gets null.
    const auto place = static_cast<std::size_t>(order);
    return place < std::size(kOrders) ? &kOrders[place] : nullptr;
}

}  // namespace

// ---- Orders ----

UnitComparer::Key::Key(UnitModel* unit, SortOrder order) : unit(unit) {
    // Nobody keeps number 0 and an empty text. Those are not compared, because both comparisons
    // look at the unit first.
    if (!unit) return;
    const Order* found = findOrder(order);
    // Default, or a value outside the table, sorts by the first row, which is Seq.
    if (!found) found = &kOrders[0];
    if (found->text) {
        // The number stays 0 here, so all units get the same rank and `isBeforeEqual` has to
        // compare the texts.
        text = found->text(*unit);
    } else {
        number = found->number(*unit);
    }
}

// Reached from `isBefore` when the numbers are equal or one of the units is null.
bool UnitComparer::Key::isBeforeEqual(const Key& other, bool ascending) const {
    // Null comes before a unit, and of two nulls neither is before the other, as a strict ordering
    // requires.
    if (!unit || !other.unit) return !unit && other.unit;
    // In orders by number both texts are empty and compare as equal. Otherwise "A" against "B"
    // gives a negative `way`, which means before when ascending and not before when descending.
    if (const int way = text.compare(other.text)) return (way < 0) == ascending;
    // The tie-break is worked out for both keys at the first need and kept, so later comparisons
    // of the same key don't ask the unit again.
    for (const Key* key : {this, &other}) {
        if (!key->tie)
            key->tie = {static_cast<int>(key->unit->getColor()), key->unit->getId(), key->unit->getSeq()};
    }
    // Arrays compare from the left: {1, 500, 9} is before {2, 100, 3} because the colour decides,
    // and the id counts only within one colour. `ascending` is left out on purpose, so equals
    // stand alike in both directions.
    return *tie < *other.tie;
}

// The caption in the table is a key into the localized texts and not what the player reads.
std::string UnitComparer::getCaption(SortOrder order) {
    const Order* found = findOrder(order);
    return found ? Quorvane::Localized::textOf("UnitComparer", found->caption) : "";
}

// ---- What the filter dialog asks ----

bool UnitComparer::isMatchColors(UnitModel* unit, const std::vector<UnitColor>& colors) {
    return !unit || colors.empty() || contains(colors, unit->getColor());
}

bool UnitComparer::isMatchRarities(UnitModel* unit, const std::vector<int>& rarities) {
    return !unit || rarities.empty() || contains(rarities, unit->getRarity());
}

// Compares by `getTypeName`, whereas the Type order sorts by `getType`; names given here must be
// of the former kind.
bool UnitComparer::isMatchTypes(UnitModel* unit, const std::vector<std::string>& names) {
    return !unit || names.empty() || contains(names, unit->getTypeName());
}

bool UnitComparer::isMatchTribes(UnitModel* unit, const std::vector<std::string>& names) {
    return !unit || names.empty() || contains(names, unit->getTribeName()) ||
           contains(names, unit->getSubTribeName());
}

// One fitting slot is enough, so a unit without slots fails whenever something is asked for.
bool UnitComparer::isMatchWeaponEquipStatus(UnitModel* unit, WeaponEquipStatus status) {
    if (!unit || status == WeaponEquipStatus::AnyWeapon) return true;
    const auto& slots = unit->getWeaponSlots();
    return std::any_of(slots.begin(), slots.end(), [=](UnitModel::WeaponSlot* slot) {
        if (status == WeaponEquipStatus::Equipped) return slot->getWeapon() != nullptr;
        // Only an empty slot of type Free counts as room for a weapon; an empty one of another
        // type does not.
        return status == WeaponEquipStatus::HasSlot && !slot->getWeapon() &&
               slot->getType() == UnitModel::WeaponSlotType::Free;
    });
}

bool UnitComparer::isMatchLeaderSkillStatus(UnitModel* unit, LeaderSkillStatus status) {
    if (!unit || status == LeaderSkillStatus::AnyLeaderSkill) return true;
    // Turns having a leader skill or not into the matching status, so any further status would
    // match nobody.
    return status == (unit->getLeaderSkill() ? LeaderSkillStatus::Available : LeaderSkillStatus::Unavailable);
}

bool UnitComparer::isMatchCost(UnitModel* unit, int min, int max) {
    // One negative bound alone is still a bound. Both ends belong to the range: with -1 and 20 a
    // cost of 20 passes and 21 does not.
    if (!unit || (min < 0 && max < 0)) return true;
    const int cost = unit->getCost();
    return min <= cost && cost <= max;
}

bool UnitComparer::isMatchAbilityCategories(UnitModel* unit, const std::vector<std::string>& categories) {
    if (!unit || categories.empty()) return true;
    // Gathers the categories of all abilities first, so two wanted categories may come from two
    // different abilities.
    std::set<std::string> all;
    for (AbilityModel* ability : unit->getAbilities())
        all.insert(ability->getCategory().begin(), ability->getCategory().end());
    return std::all_of(categories.begin(), categories.end(),
                       [&](const std::string& one) { return all.count(one) > 0; });
}

// ---- What the search asks ----

bool UnitComparer::isMatchName(UnitModel* unit, const std::string& text) {
    if (!unit || text.empty()) return true;
    // As in `getName`, without copies: they are dear in long lists.
    if (UnitSkinModel* skin = unit->getCurrentSkin()) return occurs(text, skin->getName());
    return occurs(text, unit->getValue<const char*>("name"));
}

bool UnitComparer::isMatchSkillText(UnitModel* unit, const std::string& text) {
    if (!unit || text.empty()) return true;
    SkillModel* skill = unit->getSkill();
    // A unit without a skill is out here, before its growing skills are looked at.
    if (!skill) return false;
    if (occurs(text, skill->getDescription())) return true;
    const auto growing = unit->getChargeGrowthSkill();
    // The list may hold nulls, which are passed over.
    return std::any_of(growing.begin(), growing.end(),
                       [&](SkillModel* one) { return one && occurs(text, one->getDescription()); });
}

bool UnitComparer::isMatchCrashSkillText(UnitModel* unit, const std::string& text) {
    if (!unit || text.empty()) return true;
    CrashSkillModel* skill = unit->getCrashSkill();
    return skill && occurs(text, skill->getDescription());
}

bool UnitComparer::isMatchLeaderSkillText(UnitModel* unit, const std::string& text) {
    if (!unit || text.empty()) return true;
    LeaderSkillModel* skill = unit->getLeaderSkill();
    return skill && occurs(text, skill->getLeaderSkillComment());
}

bool UnitComparer::isMatchWeaponText(UnitModel* unit, const std::string& text) {
    if (!unit || text.empty()) return true;
    const auto weapons = unit->getWeapons();
    // One weapon whose ability text fits is enough; a unit without weapons fails.
    return std::any_of(weapons.begin(), weapons.end(), [&](WeaponModel* weapon) {
        return occurs(text, weapon->getWeaponAbilityDescription());
    });
}

std::set<int> UnitComparer::getUnitIdsForAbility(const std::string& text) {
    std::set<int> ids;
    // The text is bound as a value, and the percent signs around it let it match anywhere in the
    // comment. Abilities whose `valid_flg` is below 3 are left out. A unit with several matching
    // abilities comes back once.
    for (const auto& row : Quorvane::SQLiteManager::getInstance()->getValuesForKeys(
             "SELECT DISTINCT c.character_id FROM mst.abilities a "
             "JOIN mst.abilities_i18n b ON b.ability_id = a.ability_id "
             "JOIN mst.unit_abilities c ON c.ability_id = a.ability_id "
             "WHERE b.comment LIKE ? AND a.valid_flg >= 3",
             {"%" + text + "%"}))
        ids.insert(RowReader(row).number());
    return ids;
}

bool UnitComparer::isMatchAbilityText(UnitModel* unit, const std::string& text,
                                      const std::set<int>& unitIds) {
    // `unitIds` has to come from `getUnitIdsForAbility` with the same text. With an empty text the
    // set isn't looked at, so it may then be empty.
    return !unit || text.empty() || unitIds.count(unit->getId()) > 0;
}

/*
 * Works out how a unit grows from the units used up on it, what that costs, and what a player gets
 * when units are removed. Limits and rates come from the tables in call.rows, and the growth is
 * written into the given unit in place. enhance ties the steps together: experience, limits, bugs,
 * inherited values, and last the effects of special materials. It neither takes payment nor
 * removes the materials; priceOfEnhancing and removeUnits stand apart for that.
 */
#include "server/Units.h"

#include "server/Records.h"
#include "server/Rules.h"

#include <algorithm>
#include <cmath>

namespace world {

namespace {

constexpr int kPlusValues = 99;  // of a unit without an extended limit
constexpr int kAllBugs = 99;

Rows::Row unitRow(const Call& call, const Unit& unit) {
    return call.rows.one("units", {{"character_id", unit.character_id}});
}

Rows::Row skillOf(const Call& call, const Unit& unit) {
    return call.rows.one("unit_skills", {{"unit_skill_id", unitRow(call, unit).number("unit_skill_id")}});
}

// The four kinds share a limit.
void addPlusValues(Unit& unit, int Unit::*kind, int value) {
    const int all = unit.hp_plus + unit.attack_plus + unit.defense_plus + unit.heal_plus;
    // With 95 points in all and no extension, 4 are left, so a value of 10 adds 4 and the rest is
    // lost.
    const int room = kPlusValues + unit.limit_plus - all;
    unit.*kind += std::min(value, room);
}

bool meets(const Call& call, const Unit& unit, const Rows::Row& condition) {
    const std::pair<const char*, const char*> kColumns[] = {{"main_tribe", "character_main_tribe_id"},
                                                            {"sub_tribe", "character_sub_tribe_id"},
                                                            {"type", "character_type_id"}};
    std::string column = condition.text("target_type");
    if (column == "all") return true;
    for (const auto& [type, name] : kColumns) {
        if (column == type) column = name;
    }
    const Rows::Row master = column == "cost" || column == "base_character_id"
                                 ? unitRow(call, unit)
                                 : call.rows.one("characters", {{"character_id", unit.character_id}});
    const std::string sign = condition.text("operator");
    // Equality compares texts, so it also works for columns that aren't numbers. An operator other
    // than the three is met by nobody.
    if (sign == "=") return master.text(column) == condition.text("target_value");
    const int has = master.number(column), wanted = condition.number("target_value");
    return sign == ">=" ? has >= wanted : sign == "<=" && has <= wanted;
}

}  // namespace

int lineOf(const Call& call, int character) {
    return call.rows.one("units", {{"character_id", character}}).number("base_character_id");
}

Rows::Row levelOf(const Call& call, const Unit& unit) {
    return call.rows.one("unit_levels", {{"character_id", unit.character_id}, {"level", unit.level}});
}

int highestLevel(const Call& call, const Unit& unit) {
    return unitRow(call, unit).number("max_level");
}

void gainBugs(Call& call, Unit& unit, int bugs) {
    const int most = unitRow(call, unit).number("max_bug");
    unit.bug = std::min(unit.bug + bugs, most);
    if (unit.bug >= most) unit.is_auto_stack = false;  // nothing is left to grow by
    if (unit.bug >= kAllBugs) call.player.bugmax_units.insert(unit.character_id);
}

// Where both apply, this must come before addPlusValues, since limit_plus widens the room that the
// plus values share.
void extendLimit(const Call& call, Unit& unit, int value) {
    const int most = call.rows.one("settings", {{"name", "LIMITBREAK_MAX_EXTENSION"}}).number("value");
    unit.limit_plus = std::min(unit.limit_plus + value, most);
}

// An unknown or empty name changes nothing, so a material without an effect needs no check before
// the call.
void raise(const Call& call, Unit& unit, const std::string& what, int value) {
    if (what == "hp") addPlusValues(unit, &Unit::hp_plus, value);
    if (what == "attack") addPlusValues(unit, &Unit::attack_plus, value);
    if (what == "defense") addPlusValues(unit, &Unit::defense_plus, value);
    if (what == "heal") addPlusValues(unit, &Unit::heal_plus, value);
    if (what == "limit") extendLimit(call, unit, value);
    if (what == "skill")
        unit.skill_level = std::min(unit.skill_level + value, skillOf(call, unit).number("max_level"));
}

// Hands on what the material has gathered, times its count. The kinds are added one after another,
// so when room runs short hp is served first and heal last.
void inherit(const Call& call, Unit& unit, const Material& from) {
    addPlusValues(unit, &Unit::hp_plus, from.unit.hp_plus * from.count);
    addPlusValues(unit, &Unit::attack_plus, from.unit.attack_plus * from.count);
    addPlusValues(unit, &Unit::defense_plus, from.unit.defense_plus * from.count);
    addPlusValues(unit, &Unit::heal_plus, from.unit.heal_plus * from.count);
    // A skill at level 1 brings nothing; two materials at level 3 bring (3 - 1) * 2 = 4 levels.
    raise(call, unit, "skill", (from.unit.skill_level - 1) * from.count);
    // Points are capped by the highest unlock_points of the group, bugs by the sum over its
    // abilities. Without any rows both caps are 0.
    int mostPoints = 0, mostBugs = 0;
    for (const Rows::Row& potential : call.rows.all(
             "unit_potential_groups",
             {{"unit_potential_group_id", unitRow(call, unit).number("unit_potential_group_id")}})) {
        mostPoints = std::max(mostPoints, potential.number("unlock_points"));
        mostBugs += call.rows.one("abilities", {{"ability_id", potential.number("ability_id")}})
                        .number("potential_bug");
    }
    unit.potential_points =
        std::min(unit.potential_points + from.unit.potential_points * from.count, mostPoints);
    unit.potential_bug = std::min(unit.potential_bug + from.unit.potential_bug * from.count, mostBugs);
}

// ---- Enhancement ----

namespace {

// The unit's experience counts from its last level, as each step takes away the need_exp of the
// level reached. At level 3 with 150, a need of 120 for level 4 leaves 30, which then counts
// towards level 5. At the highest level the rest is dropped.
void gainExperience(const Call& call, Unit& unit, int experience) {
    const int highest = highestLevel(call, unit);
    if (unit.level >= highest) return;
    unit.experience += experience;
    while (unit.level < highest) {
        Unit next = unit;
        ++next.level;
        const int need = levelOf(call, next).number("need_exp");
        if (unit.experience < need) return;
        next.experience -= need;
        unit = next;
    }
    unit.experience = 0;
}

int experienceOf(const Call& call, const Unit& unit, const std::vector<Material>& materials) {
    constexpr double kSameColor = 1.5;
    const auto colorOf = [&call](const Unit& one) {
        return call.rows.one("characters", {{"character_id", one.character_id}}).text("color");
    };
    int sum = 0;
    for (const Material& material : materials) {
        const int gain = levelOf(call, material.unit).number("material_exp") * material.count;
        // The bonuses don't add up: the same character counts double, else the same color 1.5
        // times, rounded up. A gain of 25 * 3 = 75 becomes 150, 113 or 75.
        if (material.unit.character_id == unit.character_id)
            sum += gain * 2;
        else if (colorOf(material.unit) == colorOf(unit))
            sum += static_cast<int>(std::ceil(gain * kSameColor));
        else
            sum += gain;
    }
    return sum;
}

// All that one of its line has; others bring bugs only to whom their conditions name, and with luck.
int bugsOf(Call& call, const Unit& unit, const Material& material) {
    const int character = material.unit.character_id, bugs = material.unit.bug * material.count;
    if (lineOf(call, character) == lineOf(call, unit.character_id)) return bugs;
    const auto conditions =
        call.rows.all("enhance_bug_material_targets", {{"material_character_id", character}});
    const double percent = call.rows.one("enhance_bug_materials", {{"material_character_id", character}})
                               .real("success_percent");
    // all_of is true for an empty list, so without the first check a material that has no
    // conditions would suit every unit.
    const bool isMeant =
        !conditions.empty() && std::all_of(conditions.begin(), conditions.end(),
                                           [&](const Rows::Row& one) { return meets(call, unit, one); });
    // One roll decides for the whole stack, all of its bugs or none. It comes last, so it isn't
    // made when the conditions fail.
    return isMeant && call.world.roll(100) < percent ? bugs : 0;
}

}  // namespace

// The price follows the level at the time of the call, so it changes once enhance has raised the
// unit. At level 10 with 3 materials and no row of prices it is 10 * 100 * 3 = 3000.
std::int64_t priceOfEnhancing(const Call& call, const Unit& unit, int materials) {
    const bool isHighest = unit.level >= highestLevel(call, unit);
    const auto prices = call.rows.all("enhance_costs");
    const double rate = prices.empty() ? 100 : prices.front().real(isHighest ? "max_cost" : "base_cost");
    return static_cast<std::int64_t>(unit.level * rate * materials);
}

// success scales the experience alone, and the fraction is cut off.
void enhance(Call& call, Unit& unit, const std::vector<Material>& materials, double success) {
    gainExperience(call, unit, static_cast<int>(experienceOf(call, unit, materials) * success));
    const int line = lineOf(call, unit.character_id);
    std::vector<Material> relatives;
    for (const Material& material : materials) {
        if (lineOf(call, material.unit.character_id) == line) relatives.push_back(material);
    }
    // All these limits are extended before inherit adds plus values, which would else be cut to
    // the old room: a full unit that gains 5 in limit takes 5 inherited points instead of 0.
    for (const Material& relative : relatives)
        extendLimit(call, unit, relative.unit.limit_plus * relative.count);
    for (const Material& material : materials) gainBugs(call, unit, bugsOf(call, unit, material));
    for (const Material& relative : relatives) inherit(call, unit, relative);
    const auto raiseBy = [&](bool isLimit) {
        for (const Material& material : materials) {
            const Rows::Row row =
                call.rows.one("limitbreak_materials", {{"character_id", material.unit.character_id}});
            const std::string what = row.text("target_status");
            if ((what == "limit") == isLimit) raise(call, unit, what, row.number("value") * material.count);
        }
    };
    raiseBy(true);  // makes room for the others
    raiseBy(false);
}

// Spare is a unit that exists, isn't a favorite, stands in no deck and isn't lent as a helper.
bool isSpare(const Player& player, int number) {
    const Unit* unit = unitOf(player, number);
    if (!unit || unit->favorite_flg) return false;
    for (const Deck& deck : player.decks) {
        if (std::count(deck.members.begin(), deck.members.end(), number) > 0) return false;
    }
    return std::none_of(player.helpers_folder_unit_no.begin(), player.helpers_folder_unit_no.end(),
                        [number](const auto& lent) { return lent.second == number; });
}

// The count goes both to the player and into exchanged, which sums up weapons that give the same
// item. A weapon whose item has no code gives nothing.
void exchangeWeapon(Call& call, const Weapon& weapon, Json& exchanged) {
    const Rows::Row master = call.rows.one("accessors", {{"accessor_id", weapon.accessor_id}});
    const int count = master.number("exchange_item_count");
    const std::string code =
        call.rows.one("items", {{"item_id", master.number("exchange_item_id")}}).text("item_code");
    if (code.empty()) return;
    call.player.items[code] += count;
    exchanged[code] = exchanged[code].number() + count;
}

// The list is flat, with an entry for each slot, so a unit without unlocked slots doesn't appear.
Json unlockedSlots(const Player& player) {
    Json slots = Json::List();
    for (const Unit& unit : player.units) {
        for (const int slot : unit.unlockedSlots)
            slots.add(Json{{"folder_unit_no", unit.folder_unit_no}, {"slot", slot}});
    }
    return slots;
}

// Weapons go with the unit that holds them and are exchanged before the erase, while their data is
// still there. Decks and helpers aren't touched and isSpare isn't asked, so that check belongs
// before the call.
void removeUnits(Call& call, const std::set<int>& numbers, Json& answer) {
    Player& player = call.player;
    const auto isGone = [&numbers](const auto& owned) { return numbers.count(owned.folder_unit_no) != 0; };
    Json exchanged = Json::Map();
    for (const Weapon& weapon : player.weapons) {
        if (isGone(weapon)) exchangeWeapon(call, weapon, exchanged);
    }
    player.weapons.erase(std::remove_if(player.weapons.begin(), player.weapons.end(), isGone),
                         player.weapons.end());
    player.units.erase(std::remove_if(player.units.begin(), player.units.end(), isGone), player.units.end());
    answer["items"] = items(player);
    answer["accessor_exchanged_items"] = exchanged;
}

// A released skin has an entry for each line it fits, so it may be listed more than once. A
// unit_skin_id of 0 means that the unit wears none.
Json skins(const Call& call) {
    Json released = Json::List(), worn = Json::List();
    for (const int skin : call.player.growth.releasedSkins) {
        for (const Rows::Row& line : call.rows.all("unit_skin_characters", {{"unit_skin_id", skin}})) {
            released.add(Json{{"player_id", call.player.player_id},
                              {"unit_skin_id", skin},
                              {"base_character_id", line.number("base_character_id")}});
        }
    }
    for (const Unit& unit : call.player.units) {
        if (unit.unit_skin_id != 0)
            worn.add(Json{{"folder_unit_no", unit.folder_unit_no}, {"unit_skin_id", unit.unit_skin_id}});
    }
    return {{"unit_skin_releases", released}, {"unit_current_skins", worn}};
}

}  // namespace world

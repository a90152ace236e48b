// Units that grow, change and leave.
#include "server/Missions.h"
#include "server/Records.h"
#include "server/Rules.h"
#include "server/Units.h"
#include "server/answers/Answers.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <utility>

namespace world {

namespace {

constexpr int kError = -9999, kNoBits = 1005, kNoMaterials = 1006;

// Gives null when the player has no such unit, so callers check before they use it.
Unit* namedUnit(Call& call, const char* name = "folder_unit_no") {
    return unitOf(call.player, call.asked[name].number());
}

// Copies the sums as they stand, so callers ask for it after they have paid or credited.
Json balances(const Call& call) {
    return {{"bits", call.player.bits},
            {"ghosts", call.player.ghosts},
            {"bugmax_units_count", static_cast<int>(call.player.bugmax_units.size())}};
}

// The units that the request spends or sells. Empty when one of them can't be spared.
std::set<int> spareUnits(const Call& call, int base = 0) {
    std::set<int> numbers;
    for (const Json& named : call.asked["units"].list()) {
        const int number = named.number();
        // A number named twice fails at the insert, so a list of 7 and 7 gives an empty set and
        // one unit can't be counted as two. The base unit can't be spent on itself.
        if (number == base || !isSpare(call.player, number) || !numbers.insert(number).second) return {};
    }
    return numbers;
}

bool takeStack(Call& call, int character, int count) {
    int& held = call.player.reinforced_material[character];
    // A count below 1 is refused too; a negative one would otherwise add to the stack when it is
    // subtracted.
    if (count < 1 || held < count) return false;
    held -= count;
    return true;
}

// ---- Sale ----

Json sellUnits(Call& call) {
    const std::set<int> numbers = spareUnits(call);
    // Covers both a request that names no units and one with a unit that can't be spared.
    if (numbers.empty()) return call.refuse(kError);
    const double perBug =
        call.rows.one("settings", {{"name", "GHOST_SELLING_BUG_COEFFICIENT"}}).real("value");
    for (const int number : numbers) {
        const Unit& unit = *unitOf(call.player, number);
        const int ghosts =
            call.rows.one("units", {{"character_id", unit.character_id}}).number("sell_ghosts");
        call.player.bits += levelOf(call, unit).number("sell_price");
        // The game counts with this precision.
        call.player.ghosts += static_cast<int>(
            std::ceil(std::fma(static_cast<float>(perBug * ghosts), static_cast<float>(unit.bug - 1),
                               static_cast<float>(ghosts))));
    }
    count(call, "unit_sell", "", static_cast<int>(numbers.size()));
    Json answer = balances(call);
    // The units leave only now, because the loop above still reads their level, bugs and
    // character.
    removeUnits(call, numbers, answer);
    return answer;
}

// ---- Enhancement ----

Json enhanceUnit(Call& call) {
    constexpr int kBigSuccess = 10, kSuperSuccess = 30;  // one of so many
    Unit* unit = namedUnit(call);
    if (!unit) return call.refuse(kError);
    // Kept because the unit is looked up again by its number after removeUnits has changed the
    // player's units.
    const int number = unit->folder_unit_no;
    const std::set<int> spent = spareUnits(call, number);
    // spareUnits also gives an empty set when no units were named. That is allowed here, since
    // stacks alone may serve as materials, so only an empty set from a list that wasn't empty is
    // refused.
    if (spent.empty() && !call.asked["units"].list().empty()) return call.refuse(kError);
    std::vector<Material> materials;
    // Counts the single pieces for the price: 2 units and a stack of 5 are paid for as 7.
    int all = static_cast<int>(spent.size());
    for (const int seq : spent) materials.push_back({*unitOf(call.player, seq)});
    for (const auto& [id, count] : call.asked["reinforced_material"].map()) {
        // A stack goes in as one material: a unit of that character with one bug, and a count of
        // how often it applies.
        Material stack;
        stack.unit.character_id = std::atoi(id.c_str());
        stack.unit.bug = 1;
        stack.count = count.number();
        if (!takeStack(call, stack.unit.character_id, stack.count)) return call.refuse(kNoMaterials);
        materials.push_back(stack);
        all += stack.count;
    }
    if (materials.empty()) return call.refuse(kNoMaterials);
    if (!pay(call, "bit", priceOfEnhancing(call, *unit, all))) return call.refuse(kNoBits);

    double success = 1;
    Json effects = Json::List();
    // The rarer result is rolled first and the other only if it misses, so they can't both happen.
    // Big success therefore comes in 29/30 * 1/10 of cases, a little under one in ten.
    if (call.world.roll(kSuperSuccess) == 0) {
        effects.add("super_success");
        success = 2;
    } else if (call.world.roll(kBigSuccess) == 0) {
        effects.add("big_success");
        success = 1.5;
    }
    enhance(call, *unit, materials, success);
    count(call, "unit_enhance_count");
    Json answer = balances(call);
    // Only the spent units need removing here; the stacks were already reduced by takeStack.
    removeUnits(call, spent, answer);
    answer["effect"] = effects;
    answer["enhanced"] = record(call.player, *unitOf(call.player, number));
    answer["unit_potentials"] = potentials(call.player);
    return answer;
}

// ---- Awakening ----

// The weakest copies, as the game shows them beforehand; then what is missing from the stack.
bool pickFor(Call& call, const Unit& base, const Rows::Row& wanted, std::set<int>& picked, Json& stacks) {
    const int character = wanted.number("material_character_id");
    std::vector<const Unit*> candidates;
    for (const Unit& unit : call.player.units) {
        // The base is left out even when it matches the wanted character itself, or it would be
        // used up in its own awakening.
        if (unit.character_id == character && unit.bug >= wanted.number("material_bug") &&
            unit.folder_unit_no != base.folder_unit_no && isSpare(call.player, unit.folder_unit_no))
            candidates.push_back(&unit);
    }
    std::sort(candidates.begin(), candidates.end(), [](const Unit* a, const Unit* b) {
        const auto order = [](const Unit* one) {
            // Compared from left to right, so a copy with limit_plus 0 at level 50 goes before one
            // with limit_plus 1 at level 1. The folder number comes last to settle ties, which
            // gives the same choice each time.
            return std::tuple(one->limit_plus, one->bug, one->level, one->skill_level, one->folder_unit_no);
        };
        return order(a) < order(b);
    });
    int missing = wanted.number("material_count");
    for (const Unit* unit : candidates) {
        // picked is shared by the rows of one awakening. A unit that an earlier row took fails the
        // insert and doesn't lower missing, so it can't serve twice.
        if (missing > 0 && picked.insert(unit->folder_unit_no).second) --missing;
    }
    if (missing == 0) return true;
    // If 3 copies with 4 bugs are wanted and one was found, the stack must give 2 * 4 = 8. A
    // material_bug of 0 counts as 1.
    missing *= std::max(wanted.number("material_bug"), 1);  // each counts as a unit with one bug
    if (!takeStack(call, character, missing)) return false;
    stacks[std::to_string(character)] = missing;
    return true;
}

// What it was comes along, and what those of its line have.
void becomeForm(Call& call, Unit& unit, int form, const std::vector<Material>& materials) {
    const auto rarityOf = [&call](int character) {
        return call.rows.one("characters", {{"character_id", character}}).number("rare");
    };
    // The line and the rarity of the old form must be read before character_id is overwritten
    // below.
    const int line = lineOf(call, unit.character_id);
    const bool keepsLevel = rarityOf(form) == rarityOf(unit.character_id);
    unit.character_id = form;
    // character_id is already the new form here, so highestLevel is asked about that form. With
    // another rarity the unit starts again at level 1.
    unit.level = keepsLevel ? std::min(unit.level, highestLevel(call, unit)) : 1;
    unit.experience = 0;
    unit.unit_skin_id = 0;
    raise(call, unit, "skill", 0);  // the new form's skill may have fewer levels
    gainBugs(call, unit, 0);
    // Two passes over the materials: the limits of all those of the line are extended before the
    // first bugs are added, so the order of the materials can't put bugs ahead of a limit.
    for (const Material& material : materials) {
        if (lineOf(call, material.unit.character_id) == line)
            extendLimit(call, unit, material.unit.limit_plus);
    }
    for (const Material& material : materials) {
        if (lineOf(call, material.unit.character_id) != line) continue;
        gainBugs(call, unit, material.unit.bug);
        inherit(call, unit, material);
    }
    call.player.pictorial_book.insert(form);
}

Json awakeUnit(Call& call) {
    Unit* unit = namedUnit(call, "base");
    // Only a unit that has reached its highest level can awaken.
    if (!unit || unit->level < highestLevel(call, *unit)) return call.refuse(kError);
    const int number = unit->folder_unit_no, form = call.asked["awake"].number();
    // Selects both the price and the materials. It is built from the old character_id, so it has
    // to come before becomeForm.
    const Rows::Where way{{"character_id", unit->character_id}, {"awake_character_id", form}};
    const Rows::Row price = call.rows.one("fork_awake_units", way);
    // The price row also serves as the permission: without one, this unit can't turn into the form
    // that was asked for.
    if (!price) return call.refuse(kError);
    if (!pay(call, "bit", price.number("awake_cost"))) return call.refuse(kNoBits);
    std::set<int> picked;
    Json stacks = Json::Map();
    for (const Rows::Row& wanted : call.rows.all("fork_awake_materials", way)) {
        if (!pickFor(call, *unit, wanted, picked, stacks)) return call.refuse(kNoMaterials);
    }
    std::vector<Material> materials;
    for (const int seq : picked) materials.push_back({*unitOf(call.player, seq)});
    // The materials are still among the player's units at this point; they are removed once the
    // new form has taken over what they had.
    becomeForm(call, *unit, form, materials);
    count(call, "unit_evolution_count");
    Json answer = balances(call);
    removeUnits(call, picked, answer);
    answer["awaked"] = record(call.player, *unitOf(call.player, number));
    answer["materials"] = toJson(picked);
    answer["reinforced_material"] = stacks;
    answer["unit_potentials"] = potentials(call.player);
    return answer;
}

// ---- Smaller changes ----

// Plus values go, for bits.
Json convertPlusValues(Call& call) {
    constexpr int kBitsEach = 1000;
    Unit* unit = namedUnit(call);
    if (!unit) return call.refuse(kError);
    int given = 0;
    const std::pair<const char*, int Unit::*> kinds[] = {{"hp_plus", &Unit::hp_plus},
                                                         {"attack_plus", &Unit::attack_plus},
                                                         {"defense_plus", &Unit::defense_plus},
                                                         {"heal_plus", &Unit::heal_plus}};
    for (const auto& [name, kind] : kinds) {
        // The request names what stays, not what goes. With hp_plus at 50 and 20 asked for, 30 are
        // given up, which brings 30000 bits.
        const int kept = call.asked[name].number();
        // Keeping more than the unit has would make the difference negative and cost bits.
        if (kept < 0 || kept > unit->*kind) return call.refuse(kError);
        given += unit->*kind - kept;
        unit->*kind = kept;
    }
    call.player.bits += given * kBitsEach;
    count(call, "unit_converted", "", given);
    return balances(call);
}

// One of a line at most grows by itself.
Json switchAutoStack(Call& call) {
    // Any type other than "add" switches it off.
    const bool isOn = call.asked["type"].string() == "add";
    for (const Json& number : call.asked["folder_unit_nums"].list()) {
        Unit* chosen = unitOf(call.player, number.number());
        if (!chosen) return call.refuse(kError);
        const int line = lineOf(call, chosen->character_id);
        // Clears the whole line, the chosen unit included, before the choice is set. If the
        // request names two units of one line, the later one keeps the flag.
        for (Unit& unit : call.player.units) {
            if (lineOf(call, unit.character_id) == line) unit.is_auto_stack = false;
        }
        chosen->is_auto_stack = isOn;
    }
    return {};
}

// ---- Skins ----

bool isReleasedFor(const Call& call, int skin, const Unit& unit) {
    // Skins are listed by line, so one release serves the units of that line in whatever form they
    // are.
    const int line = lineOf(call, unit.character_id);
    return call.player.growth.releasedSkins.count(skin) != 0 &&
           call.rows.one("unit_skin_characters", {{"unit_skin_id", skin}, {"base_character_id", line}});
}

Json listSkins(Call& call) {
    return skins(call);
}

Json putSkinOn(Call& call) {
    Unit* unit = namedUnit(call);
    const int skin = call.asked["unit_skin_id"].number();
    // Skin 0 takes the skin off and needs no release; the answer then carries an empty value
    // instead of a number.
    if (!unit || (skin != 0 && !isReleasedFor(call, skin, *unit))) return call.refuse(kError);
    unit->unit_skin_id = skin;
    const Json worn{{"folder_unit_no", unit->folder_unit_no}, {"unit_skin_id", skin ? Json(skin) : Json()}};
    return {{"unit_current_skins", Json::List{worn}}};
}

Json releaseSkin(Call& call) {
    const int skin = call.asked["unit_skin_id"].number();
    const Rows::Row price = call.rows.one("unit_skins", {{"unit_skin_id", skin}});
    const std::string item = call.rows.one("items", {{"item_id", price.number("item_id")}}).text("item_code");
    // pay stands last in the chain, so nothing is charged for an unknown skin, one already
    // released or an item that doesn't match the price.
    if (!price || call.player.growth.releasedSkins.count(skin) != 0 ||
        price.number("item_id") != call.asked["item_id"].number() || !pay(call, item, price.number("count")))
        return call.refuse(kError);
    call.player.growth.releasedSkins.insert(skin);
    return {{"items", items(call.player)}, {"unit_skin_releases", skins(call)["unit_skin_releases"]}};
}

// ---- Lessons ----

// What else was lent goes into the unit, as the player has just seen it. Of a large stack he keeps the ten
// that he chose himself: with all the charms the unit would win every battle of a first evening alone.
void growAsShown(Call& call, Unit& unit, const std::string& lesson) {
    constexpr int kMostOfEach = 10;
    std::vector<Material> materials;
    for (const Rows::Row& lent : call.rows.all("tutorial_sequence_materials", {{"tutorial_type", lesson}})) {
        // The first in the sequence is the lent unit itself, which endLesson has already given.
        if (lent.number("seq_no") == 1) continue;
        Material material;
        material.unit.character_id = lent.number("value");
        material.unit.bug = 1;
        // A lent stack of 30 goes in as 10, one of 4 stays 4.
        material.count = std::min(lent.number("count"), kMostOfEach);
        materials.push_back(material);
    }
    // Nothing is paid or taken from the player's own stacks, since these materials were only lent.
    enhance(call, unit, materials);
}

// Their gift, once: the unit that was lent comes to stay as it has grown, or in its new form.
Json endLesson(Call& call, const std::string& lesson) {
    Json answer{{"units", Json::List()}, {"unit_potentials", potentials(call.player)}};
    // Sets the flag and reads its old value in one step. A repeated request gets the answer with
    // no units and the present potentials, and no second gift.
    if (std::exchange(call.player.force_tutorials[lesson], true)) return answer;
    if (lesson != "awake") count(call, "unit_enhance_count");
    const Rows::Row lent =
        call.rows.one("tutorial_sequence_materials", {{"tutorial_type", lesson}, {"seq_no", 1}});
    if (!lent) return answer;
    Reward gift;
    gift.type = "unit";
    gift.value = lent.number("value");
    // Looked up for each lesson but used only for "awake", where the gift is the awakened form
    // itself and needs no becomeForm.
    const int form =
        call.rows.one("fork_awake_units", {{"character_id", gift.value}}).number("awake_character_id");
    if (lesson == "awake" && form > 0) gift.value = form;
    gift.count = 1;
    gift.bug = 1;
    Gains gains(call);
    gains.add(gift);
    const Json block = gains.block();
    // Entries of the block replace those of the same name that were set at the start.
    for (const auto& [name, value] : block.map()) answer[name] = value;
    if (lesson == "awake") return answer;
    // Relies on the gift just added being the last of the player's units; adding anything after it
    // would make another unit grow.
    Unit& unit = call.player.units.back();
    growAsShown(call, unit, lesson);
    // Written again because the block was made before the unit grew; the potentials below are
    // renewed for the same reason.
    answer["units"] = Json::List{record(call.player, unit)};
    answer["unit_potentials"] = potentials(call.player);
    return answer;
}

Json endGrowthLesson(Call& call) {
    // The request says which lesson has ended, and this name selects both the flag and the lent
    // materials.
    return endLesson(call, call.asked["type"].string());
}

Json endAwakeningLesson(Call& call) {
    return endLesson(call, "awake");
}

}  // namespace

// The keys are the request paths. The two tutorial paths lie under different prefixes but both end
// in endLesson.
void addGrowthAnswers(Answers& answers) {
    answers["mission/tutorial_enhance"] = endGrowthLesson;
    answers["unit/auto_stack"] = switchAutoStack;
    answers["unit/awake"] = awakeUnit;
    answers["unit/convert"] = convertPlusValues;
    answers["unit/enhance"] = enhanceUnit;
    answers["unit/sell"] = sellUnits;
    answers["unit/skin_list"] = listSkins;
    answers["unit/skin_put_on"] = putSkinOn;
    answers["unit/skin_release"] = releaseSkin;
    answers["unit/tutorial_awake"] = endAwakeningLesson;
}

}  // namespace world

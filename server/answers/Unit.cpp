/*
 * Serves the calls about a player's units: listing them, their decks, the points spent on them and
 * the weapons they carry. Most of these find the unit by folder_unit_no, check the request and
 * then change the player's record directly. Weapons belong to the player as one list, in which
 * folder_unit_no tells the carrier and 0 means nobody. Putting on weapons and using a weapon item
 * both end in wearOnly, which settles who carries what and turns the leftovers into items.
 */
#include "server/Records.h"
#include "server/Rules.h"
#include "server/Units.h"
#include "server/answers/Answers.h"

#include <algorithm>
#include <utility>

namespace world {

namespace {

// The number of pages is fixed and their size follows from the number of units.
constexpr int kPages = 2;
constexpr int kError = -9999;

// All that the player owns, page by page.
Json listUnits(Call& call) {
    const int count = static_cast<int>(call.player.units.size());
    // Rounded up, so that no unit falls off the end: 5 units make a size of 3, with 3 on the first
    // page and 2 on the second.
    const int size = (count + kPages - 1) / kPages;
    // A missing or odd page number ends up at the nearest page that exists.
    const int page = std::clamp(call.asked["page"].number(), 1, kPages);
    Json units = Json::List();
    for (int i = (page - 1) * size; i < std::min(page * size, count); ++i) {
        units.add(record(call.player, call.player.units[static_cast<std::size_t>(i)]));
    }
    return {{"pagination", Json{{"current_page", page}, {"total_page_count", kPages}}}, {"units", units}};
}

// Keeps names, members and the current number. A team that isn't named stays as it was.
Json editDecks(Call& call) {
    Player& player = call.player;
    for (const Json& changed : call.asked["decks"].list()) {
        auto deck = std::find_if(player.decks.begin(), player.decks.end(), [&](const Deck& known) {
            return known.deck_no == changed["deck_no"].number();
        });
        // An unknown number adds an empty deck at the end. The iterator must be taken anew,
        // because growing the list can invalidate the old one.
        if (deck == player.decks.end()) deck = player.decks.emplace(deck);
        fromJson(*deck, changed);
    }
    // New decks were added at the end, so the order by number has to be restored.
    std::sort(player.decks.begin(), player.decks.end(),
              [](const Deck& a, const Deck& b) { return a.deck_no < b.deck_no; });
    player.current_deck_no = call.asked["current_deck_no"].number();
    // Moves the tutorial on from this one step; a later edit of the decks doesn't set it back.
    if (player.tutorial_progress == tutorial::kTeamMissing) player.tutorial_progress = tutorial::kTeamReady;
    return {};
}

// The player's unit that a request names, or null.
Unit* namedUnit(Call& call) {
    return unitOf(call.player, call.asked["folder_unit_no"].number());
}

// What others can borrow.
Json lendUnit(Call& call) {
    if (!namedUnit(call)) return call.refuse(kError);
    const int number = call.asked["folder_unit_no"].number();
    const std::string color = call.asked["helper_type"].string();
    // One unit is lent per helper_type, and a new one takes the place of the last.
    call.player.helpers_folder_unit_no[color] = number;
    return {{"helper_folder_unit_no", number}, {"helper_type", color}};
}

Json markFavorite(Call& call) {
    Unit* unit = namedUnit(call);
    if (!unit) return call.refuse(kError);
    unit->favorite_flg = call.asked["is_favorite"].number() != 0;
    return {};
}

Json listPotentials(Call& call) {
    Json asked = Json::List();
    // Without a base_character_id in the request, all lines are listed.
    const bool isForAll = !call.asked.has("base_character_id");
    for (const Json& line : potentials(call.player).list()) {
        if (isForAll || line["base_character_id"].number() == call.asked["base_character_id"].number())
            asked.add(line);
    }
    return {{"unit_potentials", asked}};
}

// Points of the unit's line open its potentials one after another. Some let its bugs rise.
Json spendPotentialPoints(Call& call) {
    Unit* unit = namedUnit(call);
    const int points = call.asked["potential_points"].number();
    // Points below 1 are refused, as a negative number would pass the check further down and add
    // to the points left.
    if (!unit || points < 1) return call.refuse(kError);
    const Rows::Row master = call.rows.one("units", {{"character_id", unit->character_id}});
    // Points belong to the line and not to the unit, so units with the same base_character_id draw
    // on one store. This is a reference, and the subtraction below changes the store itself.
    int& left = call.player.unit_potentials[master.number("base_character_id")];
    if (left < points) return call.refuse(kError);
    left -= points;
    // Both totals are needed to tell which potentials this very step opens.
    const int before = unit->potential_points;
    unit->potential_points += points;
    for (const Rows::Row& potential :
         call.rows.all("unit_potential_groups",
                       {{"unit_potential_group_id", master.number("unit_potential_group_id")}})) {
        const int price = potential.number("unlock_points");
        // Skips what was open before and what is still too dear. Going from 3 to 7 points opens
        // prices 4 to 7; a price of 3 was counted earlier, and 8 has to wait. So no potential adds
        // its bugs twice.
        if (price <= before || price > unit->potential_points) continue;
        unit->potential_bug += call.rows.one("abilities", {{"ability_id", potential.number("ability_id")}})
                                   .number("potential_bug");
    }
    return {{"unit", record(call.player, *unit)}, {"unit_potentials", potentials(call.player)}};
}

// The unit carries these weapons from now on. For its others, and for all that nobody carries, there are
// items.
Json wearOnly(Call& call, const std::vector<int>& wanted) {
    // The order of the wanted numbers matters, as it decides the slots.
    Player& player = call.player;
    const int number = call.asked["folder_unit_no"].number();
    Json exchanged = Json::Map(), kept = Json::List();
    std::vector<Weapon> weapons;
    for (Weapon weapon : player.weapons) {
        const auto place = std::find(wanted.begin(), wanted.end(), weapon.unit_accessor_id);
        // Weapons of other units are none of this request's business: they stay as they are, even
        // if their number is among the wanted.
        const bool isAsked = weapon.folder_unit_no == 0 || weapon.folder_unit_no == number;
        // Either taken off this unit or carried by nobody. It becomes an item and, by the
        // continue, drops out of the new list.
        if (isAsked && place == wanted.end()) {
            exchangeWeapon(call, weapon, exchanged);
            continue;
        }
        if (isAsked) {
            weapon.folder_unit_no = number;
            // The position in the request is the slot: with 40 and 12 wanted, weapon 40 gets slot
            // 0 and weapon 12 slot 1.
            weapon.slot = static_cast<int>(place - wanted.begin());
            kept.add(record(weapon));
        }
        weapons.push_back(weapon);
    }
    // Written back after the loop, which still walks over the old list.
    player.weapons = weapons;
    return {{"list", Json::List{Json{{"accessors", kept}}}},
            {"units", Json::Map()},
            {"items", items(player)},
            {"exchanged_items", exchanged}};
}

std::vector<int> numbersOf(const Json& list) {
    std::vector<int> numbers;
    fromJson(numbers, list);
    return numbers;
}

Json putOnWeapons(Call& call) {
    return wearOnly(call, numbersOf(call.asked["accessors"]));
}

// An item becomes a weapon, which the unit puts on beside those that stay.
Json useWeaponItem(Call& call) {
    const int item = call.asked["item_id"].number();
    const Rows::Row grant = call.rows.one("accessor_grant_items", {{"item_id", item}});
    const std::string code = call.rows.one("items", {{"item_id", item}}).text("item_code");
    // Payment comes last in the chain, so a wrong unit or item is refused before anything is
    // spent.
    if (!namedUnit(call) || !grant || !pay(call, code, 1)) return call.refuse(kError);
    Reward weapon;
    weapon.type = "accessor";
    weapon.value = grant.number("accessor_id");
    weapon.count = 1;
    Gains(call).add(weapon);
    std::vector<int> wanted = numbersOf(call.asked["accessors_to_leave"]);
    // The new weapon has its number only now, and stands at the end of the list. It must be among
    // the wanted, or wearOnly would find it carried by nobody and turn it straight back into an
    // item.
    wanted.push_back(call.player.weapons.back().unit_accessor_id);
    return wearOnly(call, wanted);
}

// Opens one of the unit's locked places.
Json unlockSlot(Call& call) {
    Unit* unit = namedUnit(call);
    const int slot = call.asked["slot_no"].number();
    const Rows::Row item = call.rows.one("items", {{"item_id", call.asked["item_id"].number()}});
    // The item has to be one that unlocks, and the place has to be locked by the master data for
    // the unit's line, which is why the line is looked up and not the unit itself.
    if (!unit || item.text("ability_type") != "accessor_unlock" ||
        call.rows
                .one("unit_accessor_slots",
                     {{"base_character_id", lineOf(call, unit->character_id)}, {"slot", slot}})
                .text("slot_type") != "lock" ||
        !unit->unlockedSlots.insert(slot).second || !pay(call, item.text("item_code"), 1))
        return call.refuse(kError);
    return {{"unit_accessor_unlock", Json{{"folder_unit_no", unit->folder_unit_no}, {"slot", slot}}},
            {"items", items(call.player)}};
}

Json listWeapons(Call& call) {
    // Splits the weapons by carrier. Those with folder_unit_no 0 go out under "action_required",
    // the others under "list".
    Json worn = Json::List(), free = Json::List();
    for (const Weapon& weapon : call.player.weapons)
        (weapon.folder_unit_no ? worn : free).add(record(weapon));
    return {{"items", items(call.player)},
            {"action_required", free},
            {"list", Json::List{Json{{"accessors", worn}}}},
            {"unit_accessor_unlocks", unlockedSlots(call.player)}};
}

// The lesson's gift, once: what was lent comes to stay, the unit with the weapon that it wears. A free one
// would be offered to the leader at the next start.
Json endWeaponLesson(Call& call) {
    bool& isOver = call.player.force_tutorials["equip_accessor"];
    // Sets the mark and reads its old value in one go. A second call thus gets empty lists and no
    // second gift.
    if (std::exchange(isOver, true)) return {{"units", Json::List()}, {"accessors", Json::List()}};
    // Reads the value that the lesson's master data gives for one of its steps.
    const auto lent = [&call](int step) {
        return call.rows
            .one("tutorial_sequence_materials", {{"tutorial_type", "equip_accessor"}, {"seq_no", step}})
            .number("value");
    };
    Reward weapon, wearer;
    weapon.type = "accessor";
    // Step 1 names an item, which must first be translated into the weapon it grants. Step 2 names
    // the unit directly.
    weapon.value = call.rows.one("accessor_grant_items", {{"item_id", lent(1)}}).number("accessor_id");
    wearer.type = "unit";
    wearer.value = lent(2);
    weapon.count = wearer.count = wearer.bug = 1;
    Gains gains(call);
    gains.add(weapon);
    gains.add(wearer);
    // Both gifts have just been added, so each stands at the end of its list. That holds only as
    // long as nothing else is added in between.
    Weapon& worn = call.player.weapons.back();
    worn.folder_unit_no = call.player.units.back().folder_unit_no;
    // The weapon is recorded here, after it got its wearer, so the game sees it as worn.
    return {{"units", gains.block()["units"]}, {"accessors", Json::List{record(worn)}}};
}

}  // namespace

// Ties the names of the calls to the functions above; one that isn't entered here can't be reached
// through this table.
void addUnitAnswers(Answers& answers) {
    answers["accessor/edit"] = putOnWeapons;
    answers["accessor/list"] = listWeapons;
    answers["accessor/tutorial_equip_accessor"] = endWeaponLesson;
    answers["accessor/unlock"] = unlockSlot;
    answers["accessor/use_item"] = useWeaponItem;
    answers["unit/edit_deck"] = editDecks;
    answers["unit/list"] = listUnits;
    answers["unit/potential_list"] = listPotentials;
    answers["unit/set_potential_points"] = spendPotentialPoints;
    answers["unit/set_to_favorite"] = markFavorite;
    answers["unit/set_to_helper"] = lendUnit;
}

}  // namespace world

/*
 * Builds the Json forms of players, units, weapons, rewards and holdings that answers are put
 * together from. The forms nest: a player's record holds the units he lends, which lentUnit picks,
 * and each unit's record holds the weapons it wears. Most start from toJson and add further names
 * for the same values. Besides reading, rentalsToday empties yesterday's counts, and stamina calls
 * energy before it tells the state.
 */
#include "server/Records.h"

#include "server/Dates.h"
#include "server/Rules.h"
#include "server/Scores.h"

#include <algorithm>
#include <utility>

namespace world {

namespace {

// These are the keys of "helper_units" and what lentUnit is asked for; "free" there means any
// colour.
const char* const kLentColors[] = {"free", "red", "green", "blue", "yellow"};

}  // namespace

Json record(const Player& owner, const Unit& unit) {
    Json json = toJson(unit);
    json["character_level"] = unit.level;
    std::vector<const Weapon*> worn;
    for (const Weapon& weapon : owner.weapons) {
        // A weapon names its wearer by the unit's number; the unit itself holds no list.
        if (weapon.folder_unit_no == unit.folder_unit_no) worn.push_back(&weapon);
    }
    std::sort(worn.begin(), worn.end(), [](const Weapon* a, const Weapon* b) { return a->slot < b->slot; });
    // Set before the loop, so that a unit without weapons still tells an empty list.
    json["accessors"] = Json::List();
    for (const Weapon* weapon : worn) json["accessors"].add(record(*weapon));
    return json;
}

std::map<int, int>& rentalsToday(const Call& call) {
    Player& player = call.player;
    const int today = gameDay(call.now);
    // exchange stores today and hands back the day before it, so the counts are cleared once, at
    // the first call of a new day. Read player.rentals through this function, or old counts may
    // show.
    if (std::exchange(player.rentalDay, today) != today) player.rentals.clear();
    return player.rentals;
}

Json rental(const Call& call, const Rows::Row& row) {
    Unit unit;
    fromJson(unit, row.json());
    // A blank owner, so that none of the borrower's weapons are taken for the unit's.
    Json lent = record(Player(), unit);
    const int number = row.number("unit_rental_id");
    lent["unit_rental_id"] = number;
    // Looking up a unit that hasn't been borrowed today adds it to the player's counts with 0.
    lent["daily_count"] = rentalsToday(call)[number];
    lent["daily_rentable_count"] = row.number("daily_rentable_count");
    for (const char* name : {"type", "message", "end_date"}) lent[name] = row.text(name);
    lent["jump_to"] = row.number("jump_to");
    return lent;
}

Json record(const Weapon& weapon) {
    Json json = toJson(weapon);
    // 0 means that nobody wears it, which the answer tells as an empty value rather than a number.
    if (weapon.folder_unit_no == 0) json["folder_unit_no"] = Json();
    return json;
}

Json record(const Reward& reward, const std::string& prefix) {
    Json json = toJson(reward);
    // The plain names stay beside the prefixed ones: with "gift_" there are both "type" and
    // "gift_type".
    for (const char* name : {"type", "value", "count"}) json[prefix + name] = json[std::string(name)];
    return json;
}

Json record(const Call& call, const Player& player) {
    Json lent = Json::Map();
    for (const char* color : kLentColors) {
        const Unit* unit = lentUnit(call, player, color);
        // Each colour keeps its key even when no unit can be lent for it.
        lent[color] = unit ? record(player, *unit) : Json();
    }
    Json json{{"player_id", player.player_id},
              {"player_name", player.player_name},
              {"rank", player.rank},
              {"player_rank", player.rank},
              {"titles", toJson(player.titles)},
              {"last_login_at", dateText(player.last_login_at)},
              {"last_login", dateText(player.last_login_at)},
              {"links", 10},
              {"helper_unit", lent["free"]},
              {"helper_units", lent}};
    const Json honours = honoursOf(call, player);
    // The honours come last, so one that shares a name with a member above replaces it.
    for (const auto& honour : honours.map()) json[honour.first] = honour.second;
    return json;
}

Json polygons(const Player& player) {
    return toJson(player.polygons);
}

Json items(const Player& player) {
    return toJson(player.items);
}

Json potentials(const Player& player) {
    Json all = Json::List();
    for (const auto& [line, points] : player.unit_potentials)
        all.add(Json{{"base_character_id", line}, {"potential_points", points}});
    return all;
}

Json stamina(Call& call) {
    // Called for its effect on the player, so it must come before stamina and stamina_at are read.
    energy(call);
    return {{"stamina", call.player.stamina},
            {"recovery_speed_sec", kRecoverySeconds},
            {"elapsed_time_sec", static_cast<int>(call.now - call.player.stamina_at)}};
}

Json unlockedContents(const Call& call) {
    Json::List list;
    for (const Rows::Row& row : call.rows.all("unlock_contents")) {
        // Has to match the key under which stageOf keeps its records, such as "1-2".
        auto stage = call.player.stages.find(row.text("quest_id") + "-" + row.text("stage_id"));
        // A record alone isn't enough, for a stage may have one without ever having been cleared.
        if (stage == call.player.stages.end() || stage->second.clears == 0) continue;
        list.push_back({{"unlock_content_id", row.number("unlock_content_id")},
                        {"release_function", row.text("release_function")}});
    }
    return list;
}

Json partyOf(const Player& player, const Json& fought) {
    Json party = Json::List();
    // A copy, so that adding the owner leaves the fought party as it was.
    for (Json member : fought.list()) {
        if (!member.has("owner")) member["owner"] = member["player_id"];
        party.add(member);
    }
    if (!party.list().empty()) return party;
    std::vector<const Unit*> best;
    for (const Unit& unit : player.units) best.push_back(&unit);
    std::stable_sort(best.begin(), best.end(),
                     [](const Unit* one, const Unit* other) { return one->level > other->level; });
    // Four at most, fewer if the player has fewer; units of equal level keep their order.
    for (std::size_t i = 0; i < std::min<std::size_t>(best.size(), 4); ++i) {
        Json member = record(player, *best[i]);
        member["owner"] = player.player_id;
        party.add(member);
    }
    return party;
}

const Unit* lentUnit(const Call& call, const Player& player, const std::string& color) {
    auto chosen = player.helpers_folder_unit_no.find(color);
    if (chosen != player.helpers_folder_unit_no.end()) {
        // If the chosen unit can't be found, the search below takes over. The choice isn't checked
        // against the colour.
        if (const Unit* unit = unitOf(player, chosen->second)) return unit;
    }
    // Rather somebody who doesn't fight in the team: who plays with his own helper needs both.
    const auto rankOf = [&](const Unit& unit) {
        const bool isBusy = std::any_of(player.decks.begin(), player.decks.end(), [&](const Deck& deck) {
            return deck.deck_no == player.current_deck_no &&
                   std::count(deck.members.begin(), deck.members.end(), unit.folder_unit_no) > 0;
        });
        // Pairs compare their first half first: an idle unit of level 3 goes before a level 80 one
        // of the current deck.
        return std::pair(!isBusy, unit.level);
    };
    const Unit* best = nullptr;
    for (const Unit& unit : player.units) {
        Rows::Row master = call.rows.one("characters", {{"character_id", unit.character_id}});
        if (color != "free" && master.text("color") != color) continue;
        // The first of equals stays. The pointer leads into the player's own units and holds only
        // as long as that list isn't changed.
        if (!best || rankOf(unit) > rankOf(*best)) best = &unit;
    }
    return best;
}

}  // namespace world

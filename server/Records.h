#pragma once

#include "server/Call.h"

namespace world {

// The forms in which answers tell what the world holds. Readers skip what they don't know, so one form of
// each serves all answers.

// With level and "character_level", and what the unit wears.
Json record(const Player& owner, const Unit& unit);
Json record(const Weapon& weapon);
Json record(const Reward& reward,
            const std::string& prefix = "");  // "gift_": gift_type, gift_value, gift_count …
// Somebody whom others meet: friend, rival, lender.
Json record(const Call& call, const Player& player);

Json polygons(const Player& player);    // always all four purses
Json items(const Player& player);       // the whole holdings, for the game replaces its list
Json potentials(const Player& player);  // "unit_potentials": the points of each line of units
Json stamina(Call& call);
Json unlockedContents(const Call& call);  // all that the player has opened

// A unit that anybody may borrow some times a day, and how often the player has borrowed each one today.
Json rental(const Call& call, const Rows::Row& row);
std::map<int, int>& rentalsToday(const Call& call);

// With whom others meet somebody: the party of his battle, else his strongest units.
Json partyOf(const Player& player, const Json& fought = {});

// What the player lends for "red", "green", "blue", "yellow" or "free": the chosen unit, else the best of
// that colour. Null if there is none.
const Unit* lentUnit(const Call& call, const Player& player, const std::string& color);

}  // namespace world

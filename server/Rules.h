#pragma once

#include "server/Call.h"

namespace world {

// The rules without which the game can't go on, one place each.

// Takes the price or answers false: "polygon", "bit", "link", "ghost", "raid_chip",
// "total_war_chip", or an item's code.
bool pay(Call& call, const std::string& what, std::int64_t amount);

// Energy comes back with time, up to the most that the rank allows.
int energy(Call& call);
int mostEnergy(const Call& call, const Player& player);
int mostFriends(const Call& call, const Player& player);
bool spendEnergy(Call& call, int amount);
constexpr int kRecoverySeconds = 300;

// Ranks grow with experience, which counts from 0 in each. A new rank fills the energy.
void gainExperience(Call& call, int amount);

// A player with what the table "people" gives to this number; 0 is the newcomer.
Player makePlayer(const Rows& rows, int person, std::time_t now);
// A newcomer with a number of his own.
Player& addPlayer(const Rows& rows, World& world, int number, std::time_t now);
constexpr int kFirstPlayer = 1001;  // below live the people whom nobody plays
constexpr int kLastStranger = 20;   // above him, Mira and her friends
Unit& addUnit(Player& player, Unit unit);
Weapon& addWeapon(const Rows& rows, Player& player, int kind);
// The player's unit with this folder number, or null.
const Unit* unitOf(const Player& player, int number);
Unit* unitOf(Player& player, int number);

// Puts it into the gift box, from where the player takes it. Answers its number.
int addGift(Call& call, Gift gift);
// Whether a gift can be taken: it hasn't been yet, nor has it run out.
bool isWaiting(const Gift& gift, std::time_t now);

// The first login of a game day counts, and puts its bonus into the gift box: a running game reads no
// balances then. Answers what it is told.
Json welcome(Call& call);

// Hands rewards over and remembers what the game has to be told.
class Gains {
public:
    explicit Gains(Call& call) : call(call) {}

    void add(const Reward& reward);
    // New balances and what has been added: the keys that belong to it, no others.
    Json block() const;

    const std::vector<Unit>& units() const { return newUnits; }
    const std::map<int, int>& materials() const { return newMaterials; }

private:
    Call& call;
    std::set<std::string> touched;
    std::vector<Unit> newUnits;
    std::map<int, int> newMaterials;
    std::vector<Weapon> newWeapons;
    std::vector<int> newTitles;
};

}  // namespace world

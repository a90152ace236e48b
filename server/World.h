#pragma once

#include "server/Members.h"
#include "server/state/Contests.h"
#include "server/state/Draws.h"
#include "server/state/Friends.h"
#include "server/state/Growth.h"
#include "server/state/Purchases.h"
#include "server/state/TotalWar.h"

#include <cstdint>
#include <ctime>
#include <map>
#include <set>
#include <string>
#include <vector>

namespace world {

// All that the built-in server remembers, in plain structs. The names of members that travel are those of the
// answers. What is new has a starting value, so that older files go on. What belongs to one area stands in
// state/.

// What somebody is given. Currencies have their amount as value; all else has a count.
struct Reward {
    std::string type;  // "polygon", "unit" …
    int value = 0, count = 0;
    int level = 0, hp_plus = 0, attack_plus = 0, defense_plus = 0, heal_plus = 0, limit_plus = 0;
    int skill_level = 0, bug = 0, potential_points = 0, potential_bug = 0;
    MEMBERS(type, value, count, level, hp_plus, attack_plus, defense_plus, heal_plus, limit_plus, skill_level,
            bug, potential_points, potential_bug)
};

struct Unit {
    int folder_unit_no = 0;  // never given twice to one player
    int character_id = 0, level = 1, experience = 0;
    int hp_plus = 0, attack_plus = 0, defense_plus = 0, heal_plus = 0, limit_plus = 0;
    int skill_level = 1, bug = 1, potential_points = 0, potential_bug = 0;
    bool favorite_flg = false, is_auto_stack = false;
    int unit_skin_id = 0;         // 0: its own look
    std::set<int> unlockedSlots;  // places for weapons that were opened for it, from 0
    MEMBERS(folder_unit_no, character_id, level, experience, hp_plus, attack_plus, defense_plus, heal_plus,
            limit_plus, skill_level, bug, potential_points, potential_bug, favorite_flg, is_auto_stack,
            unit_skin_id, unlockedSlots)
};

struct Weapon {
    int unit_accessor_id = 0, accessor_id = 0, experience = 0;
    int folder_unit_no = 0, slot = 0;  // who wears it, if anybody, and in which place from 0
    double probability_in_percent = 0;
    MEMBERS(unit_accessor_id, accessor_id, experience, folder_unit_no, slot, probability_in_percent)
};

struct Deck {
    int deck_no = 0;
    std::string name;
    std::vector<int> members;  // folder numbers; 0: an empty place
    Json weapon_sets = Json::List();
    MEMBERS(deck_no, name, members, weapon_sets)
};

// A cleared battle that was scored.
struct Run {
    std::int64_t total_score = 0, field_score = 0, clear_bonus = 0;
    double unit_bonus = 0;  // the share by which the units have raised it
    int evaluation_id = 0;
    std::string party;  // a JSON text; the last one was the helper
    MEMBERS(total_score, field_score, clear_bonus, unit_bonus, evaluation_id, party)
};

struct Stage {
    std::string completed;   // "unclear" or "clear"; "" while nobody has begun it
    int plays = 0, day = 0;  // on that game day
    int clears = 0;
    std::vector<Run> bestRuns;  // where battles are scored, the best one first
    MEMBERS(completed, plays, day, clears, bestRuns)
};

struct Mission {
    int conditions = 0;  // so many of the required ones
    std::time_t begun_at = 0, checked_at = 0, completed_at = 0, received_at = 0;
    MEMBERS(conditions, begun_at, checked_at, completed_at, received_at)
};

// Waits in the gift box, or tells what has been taken from it.
struct Gift {
    std::string title, detail, message;
    std::time_t stored_at = 0, expires_at = 0, received_at = 0;  // 0: never
    bool is_read = false;
    Reward reward;
    MEMBERS(title, detail, message, stored_at, expires_at, received_at, is_read, reward)
};

struct Polygons {
    int polygon = 0, polygon_addition = 0, polygon_handout = 0, polygon_reward = 0;
    MEMBERS(polygon, polygon_addition, polygon_handout, polygon_reward)
};

struct Battle {
    int number = 0;  // the player's first, second …
    int quest_id = 0, stage_id = 0;
    int foughtQuest = 0, foughtStage = 0;  // whose floors and prizes it has, if another's
    bool isOpen = false;
    bool isKeyLent = false;   // by a lesson
    bool isOnceMore = false;  // of the total war: nobody fights it
    int paidEnergy = 0;       // in the total war, as the next one
    std::vector<std::string> paidItems;
    int hostId = 0;  // whose room it was fought from; 0: nobody's
    int continue_count = 0;
    std::int64_t raidDamage = 0;  // that was counted
    Json scan;                    // the enemies and what they leave behind, until the end
    Json party, helpers;          // as the game sent them
    std::vector<int> deck;        // on a board: who is used up by a clear
    Json result;                  // what the end was answered; a second report gets it again
    MEMBERS(number, quest_id, stage_id, foughtQuest, foughtStage, isOpen, isKeyLent, isOnceMore, paidEnergy,
            paidItems, hostId, continue_count, raidDamage, scan, party, helpers, deck, result)
};

// A cell of a board that was cleared, and with whom: they can't come again.
struct Cell {
    std::vector<int> used_units;  // folder numbers
    bool isReset = false;         // since then nobody has cleared it
    MEMBERS(used_units, isReset)
};

struct Board {
    int max_line = 0;  // the most lines that were ever complete
    bool in_progress = false;
    std::map<int, Cell> cells;  // by stage
    MEMBERS(max_line, in_progress, cells)
};

// A request that has changed something. Who has lost its answer gets it again, also from another run.
struct Answered {
    std::string token, value;
    MEMBERS(token, value)
};

// What the player shows of himself, and has chosen.
struct Profile {
    int favorite_character_id = 0, favorite_character_skin_id = 0;
    std::string comment;
    std::string display_settings = "{}";  // as the game wrote it
    int max_damage = 0;
    Json auto_favorite_settings = Json::List();
    std::set<std::string> usedCodes;
    MEMBERS(favorite_character_id, favorite_character_skin_id, comment, display_settings, max_damage,
            auto_favorite_settings, usedCodes)
};

// A newcomer's progress, as the game tells it, too.
namespace tutorial {
constexpr int kNotStarted = -1, kNameMissing = 20, kNamed = 6, kTeamMissing = 21, kTeamReady = 22,
              kExamBegun = 23, kExamDone = 24, kCompleted = 0;
}

struct Player {
    int player_id = 0;
    std::string player_name, friend_code, inquiry_code, invitation_code;
    std::string passcode;  // with the friend code it brings the player to another device
    int wrongPasscodes = 0;
    std::string signIn;  // the mark of the one that does so, too
    std::time_t deletion_requested_at = 0;
    int tutorial_progress = tutorial::kCompleted;
    std::time_t created_at = 0, last_login_at = 0;
    int logins = 0, login_day = 0;      // the last game day with a login; `logins` counts such days
    std::map<int, int> campaignDays;    // of calendars by id, and of the week's campaign as 0
    std::map<int, int> campaignBegins;  // the game day on which each calendar began
    std::time_t scratched_at = 0;

    int rank = 1, experience = 0;
    int stamina = 0;
    std::time_t stamina_at = 0;  // when it was right
    Polygons polygons;
    int links = 0, ghosts = 0;
    std::int64_t bits = 0;
    std::map<std::string, std::int64_t> items;  // by code
    std::map<int, int> reinforced_material;     // by unit
    std::map<int, int> unit_potentials;         // points to spend, by the line's first unit
    int folder_size = 0, friend_expansion = 0;
    int freeUnlockDay = 0;  // the last game day on which a quest was opened for nothing

    std::vector<Unit> units;
    int lastUnit = 0;
    std::vector<Weapon> weapons;
    int lastWeapon = 0;
    std::set<int> pictorial_book, bugmax_units, collections;  // units and weapons ever owned
    std::set<int> ownedTitles;
    std::vector<int> titles;  // the two shown
    std::vector<Deck> decks;
    int current_deck_no = 0;
    std::map<std::string, int> helpers_folder_unit_no;  // lent to others: "free", "red" …

    std::map<std::string, Stage> stages;      // "1-2"
    std::map<int, int> trades;                // in exchange stores, by product
    std::map<std::string, Mission> missions;  // "3", "daily-3", "weekly-3"
    std::map<int, Gift> gifts;                // by number, which is never given twice
    int lastGift = 0;
    std::map<std::string, bool> force_tutorials;
    std::set<int> met;           // players who have helped
    std::map<int, int> rentals;  // how often lent units were taken, on that game day
    int rentalDay = 0;
    Battle battle;                // the open one, or the last
    int multiplay_count = 0;      // common battles won
    Battle nextBattle;            // looked at, but not begun: its enemies stay the same until then
    int boosts = 3, tickets = 5;  // for raids
    std::time_t tickets_at = 0;   // when they were right
    std::int64_t raid_points = 0;
    int raidMilestone = 0;  // up to so many points the rewards are paid
    int raid_chips = 0;
    std::map<int, Board> boards;  // by quest
    Profile profile;
    std::vector<Answered> answers;  // the last ones, the newest first
    Growth growth;
    Draws draws;
    Friends friends;
    Purchases purchases;
    Contests contests;
    TotalWar totalWar;

    MEMBERS(player_id, player_name, friend_code, inquiry_code, invitation_code, passcode, wrongPasscodes,
            signIn, deletion_requested_at, tutorial_progress, created_at, last_login_at, logins, login_day,
            campaignDays, campaignBegins, scratched_at, rank, experience, stamina, stamina_at, polygons,
            links, ghosts, bits, items, reinforced_material, unit_potentials, folder_size, friend_expansion,
            freeUnlockDay, units, lastUnit, weapons, lastWeapon, pictorial_book, bugmax_units, collections,
            ownedTitles, titles, decks, current_deck_no, helpers_folder_unit_no, stages, missions, gifts,
            lastGift, force_tutorials, met, rentals, rentalDay, battle, multiplay_count, nextBattle, boosts,
            tickets, tickets_at, raid_points, raidMilestone, raid_chips, boards, trades, profile, answers,
            growth, draws, friends, purchases, contests, totalWar)
};

// Who fights a raid's boss.
struct Raider {
    int attacks = 0;
    std::int64_t dealt_damage = 0;
    bool boost = false, reward_fetched = false;
    Json party = Json::List();  // of the last attack, as the game sent it
    MEMBERS(attacks, dealt_damage, boost, reward_fetched, party)
};

struct Boss {
    int quest_id = 0, stage_id = 0, player_id = 0;  // who has found it
    std::int64_t hp = 0;
    std::time_t open_until = 0, defeated_at = 0, struck_at = 0;
    std::time_t nextCall = 0, nextFriendCall = 0, nextPost = 0;  // for help
    std::map<int, Raider> raiders;
    MEMBERS(quest_id, stage_id, player_id, hp, open_until, defeated_at, struck_at, nextCall, nextFriendCall,
            nextPost, raiders)
};

struct World {
    int port = 0;
    int nextPlayer = 1001;
    std::int64_t chances = 1;  // the next draw
    std::map<int, Player> players;
    int lastBoss = 0;
    std::map<int, Boss> bosses;
    Receipts receipts;
    FriendRequests friendRequests;
    MEMBERS(port, nextPlayer, chances, players, lastBoss, bosses, receipts, friendRequests)

    // 0 to sides - 1. The same world draws the same.
    int roll(int sides);
};

}  // namespace world

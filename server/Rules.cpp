/*
 * Applies the game's economy to a Player: prices, energy, ranks, gifts, the daily login and
 * rewards. Balances that go by a word are found in one table of purses, which both pay and Gains
 * look into, while polygons and items are handled apart. Energy is brought up to date only when
 * energy() runs, so spending and ranking up call it first. makePlayer builds a player from table
 * rows through the same addUnit and addWeapon that rewards use, which keeps the running numbers in
 * step. Gains::add changes the player at once, and block() later reports the balances as they are
 * then.
 */
#include "server/Rules.h"

#include "server/Dates.h"
#include "server/Missions.h"
#include "server/Records.h"
#include "server/TotalWars.h"

#include <algorithm>
#include <cstdio>
#include <utility>

namespace world {

namespace {

constexpr std::time_t kSecondsADay = 24 * 60 * 60;

// The bought ones go last.
bool payPolygons(Polygons& purses, std::int64_t amount) {
    // With 3 handed out, 4 from rewards, 0 added and 10 bought, a price of 9 takes 3, 4, 0 and 2,
    // which leaves 8 of the bought ones.
    int* const order[] = {&purses.polygon_handout, &purses.polygon_reward, &purses.polygon_addition,
                          &purses.polygon};
    // Summed in 64 bits, since four ints together can exceed an int. The whole sum is checked
    // before anything is taken, so a refused payment leaves all four purses as they were.
    std::int64_t all = 0;
    for (const int* part : order) all += *part;
    if (all < amount) return false;
    for (int* part : order) {
        int taken = static_cast<int>(std::min<std::int64_t>(amount, *part));
        *part -= taken;
        amount -= taken;
    }
    return true;
}

// Compares before it subtracts, so a refusal leaves the balance untouched. For a price that isn't
// negative the cast loses nothing, because the amount is then no larger than what is owned.
template <class T>
bool take(T& owned, std::int64_t amount) {
    if (owned < amount) return false;
    owned -= static_cast<T>(amount);
    return true;
}

// ---- What is counted with the player ----

template <auto counter>
std::int64_t change(Player& player, std::int64_t by) {
    // Answers the new balance, so a change by 0 is how the callers read it. The amount is narrowed
    // to int here.
    return player.*counter += static_cast<int>(by);
}
// Bits get a version of their own that adds the 64-bit amount without narrowing it.
template <>
std::int64_t change<&Player::bits>(Player& player, std::int64_t by) {
    return player.bits += by;
}
// These chips lie in a struct inside the player, which a pointer to a member of Player can't
// reach, so the template doesn't serve for them.
std::int64_t changeTotalWarChips(Player& player, std::int64_t by) {
    return player.totalWar.chips += static_cast<int>(by);
}

// Ties the word in a price or reward to the key that the game is told and to the function that
// changes the balance. A new currency of this kind needs one more row in the table below; pay,
// Gains::add and Gains::block then find it by themselves.
struct Purse {
    const char* reward;                                       // the word of what goes into it
    const char* balance;                                      // in answers
    std::int64_t (*change)(Player& player, std::int64_t by);  // answers what is there then
};
constexpr Purse kPurses[] = {
    {"bit", "bits", change<&Player::bits>},
    {"link", "links", change<&Player::links>},
    {"ghost", "ghosts", change<&Player::ghosts>},
    {"raid_chip", "raid_chips", change<&Player::raid_chips>},
    {"raid_booster", "raid_boosters", change<&Player::boosts>},
    {"raid_ticket", "raid_tickets", change<&Player::tickets>},
    {"total_war_chip", "total_war_chips", changeTotalWarChips},
};

// Null means that the word has no purse. That is no error: the callers go on to try items, units
// and the other kinds.
const Purse* purseOf(const std::string& reward) {
    const auto found = std::find_if(std::begin(kPurses), std::end(kPurses),
                                    [&](const Purse& purse) { return reward == purse.reward; });
    return found == std::end(kPurses) ? nullptr : found;
}

// Nine digits that don't count up.
void giveCodes(Player& player) {
    // The 1 added keeps the number 0 from giving a product of 0. For number 0 and factor 48271 the
    // square is 2330089441, which leaves 530089441 after the division, so the code is 630089441;
    // number 1 gets 260178882. The factor is 64 bits wide, so the product is computed in 64 bits,
    // too.
    const auto code = [&](std::int64_t factor) {
        return std::to_string(100000000 + (player.player_id + 1) * factor * factor % 900000000);
    };
    player.friend_code = code(48271);
    player.inquiry_code = code(69621);
    player.invitation_code = code(39373);
}

// Characters of these two categories are kept as a count for each kind, not as units with a folder
// number and a level of their own.
bool isMaterial(const Rows::Row& character) {
    std::string category = character.text("category");
    return category == "awaken" || category == "reinforced";
}

}  // namespace

// The number is raised before it is used, so gifts are numbered upwards and lastGift is the number
// of the newest one. Whatever stored_at the caller has set is overwritten.
int addGift(Call& call, Gift gift) {
    gift.stored_at = call.now;
    call.player.gifts[++call.player.lastGift] = std::move(gift);
    return call.player.lastGift;
}

// 0 stands for "not yet" in received_at and for "no end" in expires_at. A gift that expires at
// this very second can't be taken any more.
bool isWaiting(const Gift& gift, std::time_t now) {
    return gift.received_at == 0 && (gift.expires_at == 0 || gift.expires_at > now);
}

bool pay(Call& call, const std::string& what, std::int64_t amount) {
    Player& player = call.player;
    if (what == "polygon") return payPolygons(player.polygons, amount);
    if (const Purse* purse = purseOf(what)) {
        // A change by 0 only reads the balance. Nothing is subtracted unless the whole price is
        // there.
        const bool isEnough = purse->change(player, 0) >= amount;
        if (isEnough) purse->change(player, -amount);
        return isEnough;
    }
    // A price of 0 is paid even by somebody who has no entry for the item. The search uses find,
    // since [] would leave an empty entry behind after a refusal.
    auto item = player.items.find(what);
    return amount == 0 || (item != player.items.end() && take(item->second, amount));
}

// The limit comes from the row of the player's present rank, so it changes as soon as the rank
// does.
int mostEnergy(const Call& call, const Player& player) {
    return call.rows.one("player_ranks", {{"rank", player.rank}}).number("stamina");
}

int mostFriends(const Call& call, const Player& player) {
    return call.rows.one("player_ranks", {{"rank", player.rank}}).number("friend_size") +
           player.friend_expansion;
}

// Books the energy that has come back since stamina_at and moves that time on. Calling it again in
// the same second changes nothing.
int energy(Call& call) {
    Player& player = call.player;
    int room = mostEnergy(call, player) - player.stamina;
    // If the clock has gone back, the negative time counts as 0 and takes no energy away.
    auto points = std::max<std::time_t>(call.now - player.stamina_at, 0) / kRecoverySeconds;
    if (points < room) {
        player.stamina += static_cast<int>(points);
        // Moves on only by the time that was turned into points. After 700 seconds there are 2
        // points and the time moves on by 600, so the other 100 seconds still count towards the
        // next point.
        player.stamina_at += points * kRecoverySeconds;
    } else {
        // The room is negative when the player holds more than the limit; the surplus is then
        // kept, not cut off.
        player.stamina += std::max(room, 0);
        // While the energy is full no time is saved up: the first point after spending takes the
        // full recovery time again.
        player.stamina_at = call.now;
    }
    return player.stamina;
}

bool spendEnergy(Call& call, int amount) {
    // Books what has come back before the price is compared. For a full player this also sets the
    // recovery to start from now.
    energy(call);
    return take(call.player.stamina, amount);
}

// One large amount can raise several ranks. If the next two ranks need 100 and 120, a player with
// 250 climbs both and keeps 30.
void gainExperience(Call& call, int amount) {
    Player& player = call.player;
    player.experience += amount;
    for (;;) {
        int needed = call.rows.one("player_ranks", {{"rank", player.rank + 1}}).number("experience");
        // A need of 0 or less ends the climb. Without that check the loop could go on raising the
        // rank, as nothing would be used up.
        if (needed <= 0 || player.experience < needed) return;
        player.experience -= needed;
        ++player.rank;
        count(call, "player_rank", std::to_string(player.rank));
        // The rank has been raised already, so the limit is that of the new one. The larger value
        // wins, so a player who holds more than the limit loses nothing by ranking up.
        player.stamina = std::max(energy(call), mostEnergy(call, player));
    }
}

// Builds the player in steps that lean on each other: the rank is read before the energy and the
// missions that depend on it, and the unit and weapon counters grow as their rows are added.
Player makePlayer(const Rows& rows, int person, std::time_t now) {
    Player player;
    const Rows::Row own = rows.one("people", {{"player_id", person}});
    const int other = own.number("same_as");
    // A person can share the belongings of another one through "same_as". Most tables below are
    // then read under that other number, while friends and the profile are read under his own.
    const Rows::Where mine{{"player_id", other > 0 ? other : person}};
    // The shared row is applied first and his own second, so his own values win where both set the
    // same field. Without "same_as" both are the same row.
    for (const Rows::Row& row : {rows.one("people", mine), own}) {
        fromJson(player, row.json());
        fromJson(player.polygons, row.json());
        fromJson(player.purchases, row.json());
    }
    player.passcode = own.text("passcode");
    player.stamina = rows.one("player_ranks", {{"rank", player.rank}}).number("stamina");
    player.stamina_at = player.created_at = now;
    // People whom nobody plays have been here lately, too.
    constexpr int kSecondsAgo = 47 * 60;
    // Spreads the logins by number: person 3 was here 141 minutes ago, and the newcomer, number 0,
    // is here now.
    player.last_login_at = now - person * kSecondsAgo;
    for (const Rows::Row& row : rows.all("people_units", mine)) {
        Unit unit;
        fromJson(unit, row.json());
        addUnit(player, unit);
    }
    // A 0 means that he lends no unit, and then no entry is made.
    if (const int lent = own.number("lends")) player.helpers_folder_unit_no["free"] = lent;
    for (const Rows::Row& row : rows.all("people_weapons", mine)) {
        // addWeapon has already given the next number and the rate for this kind; the row's own
        // values are laid over these.
        Weapon& weapon = addWeapon(rows, player, row.number("accessor_id"));
        fromJson(weapon, row.json());
    }
    for (const Rows::Row& row : rows.all("people_bugmax", mine))
        player.bugmax_units.insert(row.number("character_id"));
    for (const Rows::Row& row : rows.all("people_materials", mine)) {
        player.reinforced_material[row.number("character_id")] = row.number("count");
        // Materials don't pass through addUnit, which would enter them in the book, so it is done
        // here.
        player.pictorial_book.insert(row.number("character_id"));
    }
    for (const Rows::Row& row : rows.all("people_potentials", mine))
        player.unit_potentials[row.number("base_character_id")] = row.number("potential_points");
    for (const Rows::Row& row : rows.all("people_items", mine)) {
        // The rows name an item by its id, but the player's items are kept under their codes,
        // which pay looks up.
        player.items[rows.one("items", {{"item_id", row.number("item_id")}}).text("item_code")] =
            row.number("count");
    }
    for (const Rows::Row& row : rows.all("people_purchases", mine))
        player.purchases.bought[row.text("product_id")] = {row.number("times"), gameDay(now)};
    for (const Rows::Row& row : rows.all("people_trades", mine))
        player.trades[row.number("product_id")] = row.number("times");
    for (const Rows::Row& row : rows.all("people_decks", mine)) {
        Deck deck;
        fromJson(deck, row.json());
        // The row has a column for each of the three places; the deck wants them as one list, in
        // that order.
        deck.members = {row.number("first"), row.number("second"), row.number("third")};
        player.decks.push_back(deck);
    }
    formCorps(rows, mine, player);
    for (const Rows::Row& row : rows.all("people_stages", mine)) {
        Stage& stage = player.stages[row.text("quest_id") + "-" + row.text("stage_id")];
        stage.completed = "clear";
        stage.clears = 1;
    }
    for (const Rows::Row& row : rows.all("people_missions", mine)) {
        Mission& mission = player.missions[row.text("mission_id")];
        // Sets the progress to the full count. Both times are set below, so the mission counts as
        // completed and its reward as received.
        mission.conditions =
            requiredCount(rows, rows.one("missions", {{"mission_id", row.text("mission_id")}}));
        mission.completed_at = mission.received_at = now;
    }
    // Who begins at a rank has reached those below it, too.
    for (const Rows::Row& master : rows.all("missions")) {
        // Only missions for reaching a rank pass, and only up to the player's own: at rank 10 a
        // mission for rank 10 is completed, one for rank 11 is skipped. received_at is left alone
        // here, unlike above.
        const Rows::Row wanted = criterionOf(rows, master);
        if (wanted.text("achievement_criterion_type") != "player_rank" ||
            wanted.number("achievement_criterion_value") > player.rank)
            continue;
        Mission& mission = player.missions[master.text("mission_id")];
        mission.conditions = requiredCount(rows, master);
        mission.completed_at = now;
    }
    for (const Rows::Row& row : rows.all("people_lessons", mine)) {
        player.force_tutorials[row.text("function")] = true;
    }
    for (const Rows::Row& row : rows.all("people_friends", {{"player_id", person}})) {
        fromJson(player.friends.friends[row.number("friend_id")], row.json());
    }
    fromJson(player.profile, rows.one("people_profiles", {{"player_id", person}}).json());
    for (const Rows::Row& row : rows.all("people_gifts", mine)) {
        Gift gift;
        fromJson(gift, row.json());
        // The same row holds the columns of the gift and those of the reward inside it, so it is
        // read twice.
        fromJson(gift.reward, row.json());
        gift.stored_at = now - row.number("days_ago") * kSecondsADay;
        // 0 days left leaves expires_at alone, and isWaiting takes a 0 there for a gift without an
        // end.
        if (const int days = row.number("days_left")) gift.expires_at = now + days * kSecondsADay;
        // A gift that was taken counts as received when it was stored, and as read; the others
        // count as neither.
        if (row.text("is_taken") == "true") gift.received_at = gift.stored_at;
        gift.is_read = gift.received_at != 0;
        player.gifts[++player.lastGift] = gift;
    }
    giveCodes(player);
    return player;
}

Player& addPlayer(const Rows& rows, World& world, int number, std::time_t now) {
    // Keeps the next free number above the one used here: after 1001 it is at least 1002. A
    // smaller number doesn't lower it.
    world.nextPlayer = std::max(world.nextPlayer, number + 1);
    Player& player = world.players[number] = makePlayer(rows, 0, now);
    player.player_id = number;
    // makePlayer gave codes before this number was set, so they have to be made again from it.
    giveCodes(player);
    return player;
}

// A unit without a number gets the next one, and one that brings its own lifts the counter. With
// lastUnit at 7 a new unit becomes 8; if one with 20 is then added, the next new one is 21 and
// can't collide with it.
Unit& addUnit(Player& player, Unit unit) {
    if (unit.folder_unit_no == 0) unit.folder_unit_no = player.lastUnit + 1;
    player.lastUnit = std::max(player.lastUnit, unit.folder_unit_no);
    player.pictorial_book.insert(unit.character_id);
    return player.units.emplace_back(unit);
}

// Weapons are numbered by a counter of their own. The rate is copied from the table when the
// weapon is made.
Weapon& addWeapon(const Rows& rows, Player& player, int kind) {
    Weapon weapon;
    weapon.accessor_id = kind;
    weapon.unit_accessor_id = ++player.lastWeapon;
    weapon.probability_in_percent =
        rows.one("accessor_trigger_rates", {{"accessor_id", kind}}).real("probability_in_percent");
    player.collections.insert(kind);
    return player.weapons.emplace_back(weapon);
}

// The pointer leads into the player's own units, so it is good only as long as that unit stays
// where it is.
const Unit* unitOf(const Player& player, int number) {
    const auto unit = std::find_if(player.units.begin(), player.units.end(),
                                   [=](const Unit& one) { return one.folder_unit_no == number; });
    return unit == player.units.end() ? nullptr : &*unit;
}

Unit* unitOf(Player& player, int number) {
    // Reuses the search above. The player came in without const, so the cast only takes off what
    // as_const has put on.
    return const_cast<Unit*>(unitOf(std::as_const(player), number));
}

Json welcome(Call& call) {
    Player& player = call.player;
    Json::List bonuses;
    // Noted at each login, while all that follows the check of the day happens once in a game day.
    player.last_login_at = call.now;
    const int today = gameDay(call.now);
    if (player.login_day == today) return bonuses;
    player.login_day = today;
    const int cycle = static_cast<int>(call.rows.all("daily_login_bonuses").size());
    // The logins don't include this one yet. With 7 rows in the table the first login gets day 1,
    // the seventh day 7 and the eighth day 1 again. An empty table gives day 0, which avoids a
    // division by 0.
    const int day = cycle > 0 ? player.logins % cycle + 1 : 0;
    ++player.logins;
    count(call, "login_count");
    for (const Rows::Row& row : call.rows.all("daily_login_bonuses", {{"day", day}})) {
        Reward reward;
        reward.type = row.text("bonus_type");
        reward.value = row.number("bonus_value");
        reward.count = row.number("bonus_count");
        Gift gift;
        // By now this login is counted, so the first one says "Day 1". The number goes on growing
        // and doesn't start over with the cycle of bonuses.
        gift.title = "Day " + std::to_string(player.logins) + " in the valley";
        gift.detail = "For coming by";
        gift.message = "You came by, and that is reason enough.";
        gift.reward = reward;
        addGift(call, gift);
        // The game is told the text in the language that the request's header asks for, while the
        // gift in the box keeps the fixed words above.
        Rows::Row text = call.rows.one("daily_login_bonuses_i18n",
                                       {{"day", day},
                                        {"bonus_type", reward.type},
                                        {"language", call.asked["header"]["language"].string()}});
        Json bonus = record(reward, "bonus_");
        bonus["day"] = day;
        for (const char* name : {"title", "detail", "message"}) bonus[name] = text.text(name);
        bonuses.push_back(bonus);
    }
    return bonuses;
}

void Gains::add(const Reward& reward) {
    Player& player = call.player;
    const std::string& type = reward.type;
    if (type == "polygon") {
        // Rewards and bought polygons go into separate purses, because payPolygons spends them in
        // a set order.
        player.polygons.polygon_reward += reward.value;
    } else if (type == "purchase_polygon") {
        player.polygons.polygon += reward.value;
    } else if (const Purse* purse = purseOf(type)) {
        // Raid tickets and boosters are counted, the others weighed.
        const bool isCounted = type == "raid_ticket" || type == "raid_booster";
        purse->change(player, isCounted ? reward.count : reward.value);
    } else if (type == "item") {
        player.items[call.rows.one("items", {{"item_id", reward.value}}).text("item_code")] += reward.count;
    } else if (type == "unit") {
        // Materials raise a count, and newMaterials holds only what this object has added, not the
        // player's total.
        if (isMaterial(call.rows.one("characters", {{"character_id", reward.value}}))) {
            player.reinforced_material[reward.value] += reward.count;
            player.pictorial_book.insert(reward.value);
            newMaterials[reward.value] += reward.count;
        } else {
            Unit unit;
            fromJson(unit, toJson(reward));
            unit.character_id = reward.value;
            // A reward that leaves the level, skill level or bug at 0 still gives a unit with 1 in
            // each.
            unit.level = std::max(reward.level, 1);
            unit.skill_level = std::max(reward.skill_level, 1);
            unit.bug = std::max(reward.bug, 1);
            // Each copy becomes a unit of its own. newUnits holds copies as they were when given,
            // so later changes to the player's units don't show in it.
            for (int i = 0; i < reward.count; ++i) newUnits.push_back(addUnit(player, unit));
            // Each one leaves its line points for potentials.
            const Rows::Row master = call.rows.one("units", {{"character_id", reward.value}});
            // The points go to the base character, so all units of a line share them. Three copies
            // at a cost that brings 10 points add 30.
            player.unit_potentials[master.number("base_character_id")] +=
                reward.count * call.rows.one("unit_potential_to_costs", {{"cost", master.number("cost")}})
                                   .number("potential_points");
        }
    } else if (type == "accessor") {
        for (int i = 0; i < reward.count; ++i) {
            newWeapons.push_back(addWeapon(call.rows, player, reward.value));
        }
    } else if (type == "title") {
        // insert tells whether the title is new; one that the player already owns isn't reported
        // again.
        if (player.ownedTitles.insert(reward.value).second) newTitles.push_back(reward.value);
    } else {
        std::fprintf(stderr, "server: nobody can be given a \"%s\"\n", type.c_str());
        // Leaves before the type is noted, so block() says nothing of a reward that wasn't given.
        return;
    }
    touched.insert(type);
}

Json Gains::block() const {
    Player& player = call.player;
    Json block = Json::Map();
    // Adds a balance only if a reward of that type was given, so the game's other balances stay as
    // it knows them.
    const auto tell = [&](const char* type, const char* name, Json value) {
        if (touched.count(type) != 0) block[name] = std::move(value);
    };
    tell("polygon", "polygons", polygons(player));
    // Both kinds of polygons are told under the same key, so if both were given the second call
    // merely writes the same value again.
    tell("purchase_polygon", "polygons", polygons(player));
    for (const Purse& purse : kPurses) tell(purse.reward, purse.balance, purse.change(player, 0));
    tell("item", "items", items(player));
    if (!newUnits.empty()) {
        for (const Unit& unit : newUnits) block["units"].add(record(player, unit));
        block["unit_potentials"] = potentials(player);
    }
    if (!newMaterials.empty()) block["reinforced_material"] = toJson(newMaterials);
    // Tells only the last weapon, even when several were added.
    if (!newWeapons.empty()) block["accessor"] = record(newWeapons.back());
    if (!newTitles.empty()) block["titles"] = toJson(newTitles);
    return block;
}

}  // namespace world

// Bosses that many players fight. Strangers find them, too, and strike while the player does.
#include "server/Dates.h"
#include "server/Raids.h"
#include "server/Records.h"
#include "server/Rules.h"
#include "server/answers/Answers.h"

#include <algorithm>

namespace world {

namespace {

// Holds the raid bosses that all players share in call.world.bosses, each with a map of raiders,
// and answers the requests about them. A boss is made from a stage row by addBoss, for the player
// through tellBoss or callBoss, or for strangers when populate fills a list. attackBoss enters the
// player among the raiders; takeDamage and endAttack then report damage, and both keep
// battle.raidDamage so that nothing counts twice. Blows from player and strangers go through
// strike, which also notes the defeat. Once a boss is no longer open, collect pays from its
// raiders, its times and its stage row.
constexpr int kNoTicket = 2952, kOver = 3805, kGone = 3806, kNoPolygon = 5002, kNoBooster = 9905;
constexpr int kStrangers[] = {3, 5, 8};
constexpr int kBetweenCalls = 1800, kBetweenStrikes = 20;  // seconds

Rows::Row masterOf(const Call& call, const Boss& boss) {
    return call.rows.one("raid_expanded_stages", {{"quest_id", boss.quest_id}, {"stage_id", boss.stage_id}});
}

// Then the results are counted, and bosses neither come nor stay.
std::time_t raidEnd(const Call& call) {
    return call.rows.one("raid_schedules", {}).date("result_date");
}

bool isOpen(const Call& call, const Boss& boss) {
    // Both must hold: a beaten boss is over at once, even with time left, and one whose time is
    // exactly now is over too.
    return boss.hp > 0 && boss.open_until > call.now;
}

// Strangers who join have damage alone, and whoever only uses a booster has neither.
bool hasFought(const Raider& raider) {
    return raider.attacks > 0 || raider.dealt_damage > 0;
}

// Looks with find, since [] would enter the player among the raiders just by asking.
bool hasFought(const Boss& boss, int player) {
    const auto raider = boss.raiders.find(player);
    return raider != boss.raiders.end() && hasFought(raider->second);
}

int countFighters(const Boss& boss) {
    return static_cast<int>(std::count_if(boss.raiders.begin(), boss.raiders.end(),
                                          [](const auto& raider) { return hasFought(raider.second); }));
}

Boss& addBoss(Call& call, const Rows::Row& master, int finder) {
    // The number goes up before it is used, so counting from 0 the first boss gets 1, and 0 stays
    // free to mean "none" in foundBoss and tellBoss.
    Boss& boss = call.world.bosses[++call.world.lastBoss];
    boss.quest_id = master.number("quest_id");
    boss.stage_id = master.number("stage_id");
    boss.player_id = finder;
    boss.hp = master.number("hp");
    // No boss outlasts the raid: one that is open for 60 minutes but found 30 minutes before the
    // results closes after 30.
    boss.open_until = std::min(call.now + master.number("open_minutes") * 60, raidEnd(call));
    return boss;
}

// The second place is the finder's.
Boss& addStrangersBoss(Call& call, int stage, int percentLeft) {
    const Rows::Row master = call.rows.all("raid_expanded_stages")[static_cast<std::size_t>(stage)];
    Boss& boss = addBoss(call, master, kStrangers[1]);
    const std::int64_t start = boss.hp;
    // Multiplied before it is divided, and in 64 bits, so that neither the percentage nor a large
    // boss is lost to rounding or overflow.
    boss.hp = start * percentLeft / 100;
    // The first stranger gets half of the missing hp and the next ones half of the one before.
    // With 10000 hp and 70 percent left, 3000 are missing and the three get 1500, 750 and 375,
    // which stays below what the boss has lost.
    std::int64_t dealt = (start - boss.hp) / 2;
    for (int stranger : kStrangers) {
        boss.raiders[stranger] = {2, dealt, false, true};
        dealt /= 2;
    }
    return boss;
}

// Somebody always fights, and everybody has been there before: once they have won, once it has got away.
void populate(Call& call) {
    const int player = call.player.player_id;
    if (call.rows.all("raid_expanded_stages").empty()) return;
    bool isAnyOpen = false, wasThere = false;
    for (const auto& entry : call.world.bosses) {
        isAnyOpen |= isOpen(call, entry.second);
        wasThere |= hasFought(entry.second, player);
    }
    // Both old bosses carry damage by the player, so wasThere holds from the next call on and they
    // are added just once.
    if (!wasThere) {
        Boss& beaten = addStrangersBoss(call, 0, 0);
        // Defeat and closing fall on the same second, so pointsOf finds no minutes left and pays
        // for damage alone.
        beaten.defeated_at = beaten.open_until = call.now - 86400;
        beaten.raiders[player] = {3, 12000, false, false};
        Boss& escaped = addStrangersBoss(call, 1, 40);
        // It still has 40 percent of its hp and no time of defeat; only the past date closes it.
        // That makes collect treat it as lost and pay the consolation.
        escaped.open_until = call.now - 2 * 86400;
        escaped.raiders[player] = {1, 9000, false, false};
    }
    // The two bosses added above are closed already, so isAnyOpen is still right here. After the
    // raid's end nothing new comes.
    if (!isAnyOpen && call.now < raidEnd(call)) addStrangersBoss(call, 0, 70);
}

// Gives the tickets as they were last counted, with the time from which the next one is reckoned.
// Those that have come back since are added by missingTickets, not here.
Json statusOf(const Player& player) {
    return {{"boosts", player.boosts},
            {"tickets", player.tickets},
            {"tickets_updated_at", dateText(player.tickets_at)},
            {"points", player.raid_points},
            {"chips", player.raid_chips}};
}

Json nextCalls(const Boss& boss) {
    return {{"all", dateText(boss.nextCall)},
            {"friends", dateText(boss.nextFriendCall)},
            {"sns", dateText(boss.nextPost)}};
}

// The id is handed in because the boss does not hold it. "hp" is what is left and "start_hp" what
// the stage row gives; callBoss swaps the two.
Json record(Call& call, int id, const Boss& boss) {
    const Rows::Row master = masterOf(call, boss);
    const int character =
        call.rows.one("enemy_habitats", {{"quest_id", boss.quest_id}, {"stage_id", boss.stage_id}})
            .number("character_id");
    auto finder = call.world.players.find(boss.player_id);
    Json json{{"raid_discovery_id", id},
              {"quest_id", boss.quest_id},
              {"stage_id", boss.stage_id},
              {"level", master.number("level")},
              {"character_id", character},
              {"color", call.rows.one("characters", {{"character_id", character}}).text("color")},
              {"player_id", boss.player_id},
              {"player_name", finder == call.world.players.end() ? "" : finder->second.player_name},
              {"is_friend", call.player.friends.has(boss.player_id)},
              {"hp", boss.hp},
              {"start_hp", master.number("hp")},
              {"open_until", dateText(boss.open_until)},
              {"reward_collectable", !isOpen(call, boss)},
              {"defeated_date", dateText(boss.defeated_at)},
              {"participants", countFighters(boss)},
              {"help", nextCalls(boss)}};
    auto own = boss.raiders.find(call.player.player_id);
    // Left out for a player without an entry. One who has only used a booster does have an entry
    // and gets it, though "participants" does not count them.
    if (own != boss.raiders.end()) json["participation"] = toJson(own->second);
    return json;
}

Boss* asked(Call& call) {
    // An unknown id must not add an empty boss, as [] would, so callers get null and have to check
    // for it.
    auto boss = call.world.bosses.find(call.asked["raid_discovery_id"].number());
    return boss == call.world.bosses.end() ? nullptr : &boss->second;
}

// Open ones, or those that are over and in which the player took part.
Json list(Call& call, bool open) {
    // Has to come before the loop, because it may add the very bosses that are listed.
    populate(call);
    Json bosses = Json::List();
    for (const auto& entry : call.world.bosses) {
        // An open boss is shown to everybody, whoever found it; a closed one only to those who
        // fought it, as only they can collect from it.
        if (isOpen(call, entry.second) == open && (open || hasFought(entry.second, call.player.player_id)))
            bosses.add(record(call, entry.first, entry.second));
    }
    return bosses;
}

Json listOpen(Call& call) {
    const Json bosses = list(call, true);
    return {{"list", bosses}, {"raid_status", statusOf(call.player)}};
}

Json listClosed(Call& call) {
    return {{"history", list(call, false)}};
}

// Who has dealt the most comes first.
std::vector<std::pair<int, Raider>> ranked(const Boss& boss) {
    std::vector<std::pair<int, Raider>> raiders(boss.raiders.begin(), boss.raiders.end());
    std::stable_sort(raiders.begin(), raiders.end(), [](const auto& a, const auto& b) {
        return a.second.dealt_damage > b.second.dealt_damage;
    });
    return raiders;
}

Json show(Call& call) {
    const Boss* boss = asked(call);
    if (!boss) return call.refuse(kOver);
    Json participations = Json::List();
    for (const auto& raider : ranked(*boss)) {
        auto player = call.world.players.find(raider.first);
        // Raiders without a player record have no name or party to show, and those who only used a
        // booster have not taken part.
        if (player == call.world.players.end() || !hasFought(raider.second)) continue;
        Json entry = world::record(call, player->second);
        for (const auto& member : toJson(raider.second).map()) entry[member.first] = member.second;
        entry["party"] = partyOf(player->second, raider.second.party);
        participations.add(entry);
    }
    return {{"hp", boss->hp}, {"participations", participations}, {"raid_status", statusOf(call.player)}};
}

// ---- In the battle ----

void strike(Call& call, Boss& boss, Raider& raider, std::int64_t damage) {
    // Nobody is credited with more than was left: a blow of 500 at 300 hp counts as 300, and hp
    // stops at exactly 0.
    damage = std::min(damage, boss.hp);
    boss.hp -= damage;
    raider.dealt_damage += damage;
    // Only the blow that brings the boss down sets the time; later blows of 0 leave it alone, and
    // with it the points for the minutes left.
    if (boss.hp == 0 && boss.defeated_at == 0) boss.defeated_at = call.now;
}

// While the player fights, the others do.
Json tellEvents(Call& call) {
    Boss* boss = asked(call);
    if (!boss || boss->hp <= 0) return call.refuse(kGone);
    Json events = Json::List();
    // However often the game asks, at most one event comes in 20 seconds; in between, the list is
    // empty.
    if (call.now - boss->struck_at >= kBetweenStrikes) {
        // The 3 has to match the number of entries in kStrangers.
        const int stranger = kStrangers[call.world.roll(3)];
        const Player& striker = call.world.players[stranger];
        // One percent of the hp at the start, not of what is left, so the blows stay equal: 500
        // each for a boss of 50000.
        const std::int64_t damage = masterOf(call, *boss).number("hp") / 100;
        // Must be read before the next line sets the time. The first event on a boss only
        // announces a stranger; blows begin with the second.
        const bool isNew = boss->struck_at == 0;
        boss->struck_at = call.now;
        Json event{{"player_id", stranger},
                   {"player_name", striker.player_name},
                   {"helper_character_id", striker.units.empty() ? 0 : striker.units.front().character_id},
                   {"participants", countFighters(*boss)},
                   {"time", static_cast<std::int64_t>(call.now)},
                   {"type", isNew ? "join" : "battle"}};
        if (!isNew) {
            // The [] enters a stranger who is not among the raiders yet, and that is how one comes
            // to have damage without attacks.
            strike(call, *boss, boss->raiders[stranger], damage);
            event["damage"] = damage;
            event["remaining_hp"] = boss->hp;
        }
        events.add(event);
    }
    return {{"last_fetched_date", dateText(call.now)},
            {"events", Json{{"others", events}}},
            {"help", nextCalls(*boss)}};
}

// The game sends either a running total for the battle or a single amount. With 500 counted, a
// total of 800 deals 300, and the same 800 sent again deals 0. Without a total the amount is dealt
// as it stands, and the count does not move.
Json takeDamage(Call& call) {
    Boss* boss = asked(call);
    if (!boss || boss->hp <= 0) return call.refuse(kGone);
    // A turn whose answer got lost comes again, with or in the next one.
    const std::int64_t total = call.asked["total_damage"].bigNumber();
    std::int64_t& counted = call.player.battle.raidDamage;
    const std::int64_t damage = total > 0 ? total - counted : call.asked["damage"].bigNumber();
    // A total that arrives late and is lower than what is counted gives a negative difference; it
    // becomes 0 here, and the next line keeps the count from falling.
    strike(call, *boss, boss->raiders[call.player.player_id], std::max<std::int64_t>(damage, 0));
    counted = std::max(counted, total);
    return {{"last_fetched_date", dateText(call.now)}};
}

// Null unless it is the stage's.
Boss* fought(Call& call) {
    Boss* boss = asked(call);
    const bool isHere = boss && boss->quest_id == call.asked["quest_id"].number() &&
                        boss->stage_id == call.asked["stage_id"].number();
    return isHere ? boss : nullptr;
}

// The row is empty when the stage is no raid stage. The callers test for that and then leave the
// request to the rest of the game.
Rows::Row askedStage(const Call& call) {
    return call.rows.one("raid_expanded_stages", {{"quest_id", call.asked["quest_id"].number()},
                                                  {"stage_id", call.asked["stage_id"].number()}});
}

// The one that the player has found there and that still fights; 0: none.
int foundBoss(const Call& call, const Rows::Row& master) {
    for (const auto& entry : call.world.bosses) {
        const Boss& boss = entry.second;
        // Closed bosses are passed over, so the player can find a new one on a stage where an
        // earlier one has ended.
        if (boss.player_id == call.player.player_id && boss.quest_id == master.number("quest_id") &&
            boss.stage_id == master.number("stage_id") && isOpen(call, boss)) {
            return entry.first;
        }
    }
    return 0;
}

int findBoss(Call& call, const Rows::Row& master) {
    if (const int known = foundBoss(call, master)) return known;
    addBoss(call, master, call.player.player_id);
    // Right only because addBoss has just raised lastBoss to the new boss's id.
    return call.world.lastBoss;
}

bool areRaidsUnlocked(const Call& call) {
    // Kept in a variable so that begin and end below belong to the same list.
    const Json contents = unlockedContents(call);
    return std::any_of(contents.list().begin(), contents.list().end(),
                       [](const Json& content) { return content["release_function"].string() == "raid"; });
}

// ---- Help, boosters and tickets ----

// They come back with time, up to the raid's most. Answers how many are missing.
int missingTickets(Call& call) {
    Player& player = call.player;
    const Rows::Row raid = call.rows.one("raids", {});
    const int most = raid.number("tickets_max");
    // At least one second, because the time is divided by it below.
    const std::time_t each = std::max(raid.number("ticket_recovery_in_seconds"), 1);
    if (player.tickets < most) {
        const std::time_t passed = std::max<std::time_t>(call.now - player.tickets_at, 0);
        const std::time_t back = std::min<std::time_t>(passed / each, most - player.tickets);
        player.tickets += static_cast<int>(back);
        // Moves on only by the time that was used up. In the example that is 1200 seconds, so the
        // other 300 still count towards the next ticket.
        player.tickets_at += back * each;
    }
    // While the tickets are full no time is saved up; otherwise one that is spent later would be
    // back at once.
    if (player.tickets >= most) player.tickets_at = call.now;
    return most - player.tickets;
}

bool payTicket(Call& call) {
    // Adds the tickets that have come back first, so a player who stood at 0 may be able to pay
    // now.
    missingTickets(call);
    if (call.player.tickets < 1) return false;
    --call.player.tickets;
    return true;
}

// The member pointer says which of the boss's times is set, so one body serves both kinds of call.
// The new time lies half an hour ahead.
Json callForHelp(Call& call, std::time_t Boss::*next) {
    Boss* boss = asked(call);
    if (!boss) return call.refuse(kGone);
    boss->*next = call.now + kBetweenCalls;
    return {{"help", nextCalls(*boss)}};
}

Json callAll(Call& call) {
    return callForHelp(call, &Boss::nextCall);
}

Json callFriends(Call& call) {
    return callForHelp(call, &Boss::nextFriendCall);
}

// Somebody follows a post to the boss that it names.
Json followPost(Call&) {
    return {};
}

Json writePost(Call& call) {
    return {{"message", call.player.player_name + " has found something big, and needs you!"}};
}

Json useBooster(Call& call) {
    Boss* boss = asked(call);
    if (!boss) return call.refuse(kGone);
    if (call.player.boosts < 1) return call.refuse(kNoBooster);
    --call.player.boosts;
    // The booster belongs to this one boss, not to the player's next fights. It may be used before
    // the first blow, and then this makes the entry, with no attacks and no damage.
    boss->raiders[call.player.player_id].boost = true;
    return {{"raid_status", statusOf(call.player)}, {"polygons", polygons(call.player)}};
}

// What is full costs nothing.
Json rechargeBoosters(Call& call) {
    const int most = call.rows.one("raids", {}).number("boosts_max");
    // One polygon fills up to the most, whether one booster is missing or all of them. If it
    // cannot be paid, nothing changes.
    if (call.player.boosts < most) {
        if (!pay(call, "polygon", 1)) return call.refuse(kNoPolygon);
        call.player.boosts = most;
    }
    return {{"boosts", call.player.boosts}, {"polygons", polygons(call.player)}};
}

Json rechargeTickets(Call& call) {
    // Returned tickets are credited before this looks, so nobody pays for tickets that time has
    // already brought.
    if (const int missing = missingTickets(call); missing > 0) {
        if (!pay(call, "polygon", 1)) return call.refuse(kNoPolygon);
        call.player.tickets += missing;
        call.player.tickets_at = call.now;
    }
    return {{"tickets", call.player.tickets}, {"polygons", polygons(call.player)}};
}

// ---- What it brings ----

Json share(int amount, bool isBoosted) {
    return {{"normal", amount}, {"boost", isBoosted ? amount : 0}};
}

struct Share {
    // Only points to the text and does not own it, so it has to be a literal; collect uses it as
    // the key in the answer.
    const char* name;
    int amount;
};

// The shares add up: a finder who also dealt the most gets those for taking part, for the first
// place and for the discovery.
std::vector<Share> chipsOf(const Boss& boss, int player, const Rows::Row& master) {
    const std::vector<std::pair<int, Raider>> raiders = ranked(boss);
    const auto isAt = [&](std::size_t place) {
        // Places may be missing when few have fought, and somebody with a booster but no damage
        // can stand in one of the first two; neither earns the share.
        return place < raiders.size() && raiders[place].first == player &&
               raiders[place].second.dealt_damage > 0;
    };
    std::vector<Share> chips{{"chips_participation", master.number("chips_participation")}};
    if (isAt(0)) chips.push_back({"chips_mvp", master.number("chips_mvp")});
    if (isAt(1)) chips.push_back({"chips_semi_mvp", master.number("chips_semi_mvp")});
    if (boss.player_id == player) chips.push_back({"chips_discovery", master.number("chips_discovery")});
    return chips;
}

// Only for a beaten boss. An escaped one has 0 as its time of defeat, which would give a huge
// number of minutes; collect returns before it gets here.
std::vector<Share> pointsOf(const Boss& boss, const Raider& own, const Rows::Row& master) {
    const auto minutesLeft =
        static_cast<int>(std::max<std::time_t>(boss.open_until - boss.defeated_at, 0) / 60);
    return {{"points_damage",
             static_cast<int>(static_cast<double>(own.dealt_damage) * master.real("points_damage"))},
            {"points_remaining_minutes", minutesLeft * master.number("points_remaining_minutes")}};
}

// What so many points bring, the lowest first.
std::vector<std::pair<int, Reward>> milestones() {
    std::vector<std::pair<int, Reward>> all;
    for (int points : {100, 500, 2000, 10000}) {
        Reward reward;
        reward.type = points < 2000 ? "bit" : "polygon";
        reward.value = points < 2000 ? points * 10 : points / 1000;
        all.emplace_back(points, reward);
    }
    return all;
}

// Those that the player has passed, into the gift box.
Json payMilestones(Call& call) {
    Player& player = call.player;
    Json paid = Json::List();
    for (const auto& [points, reward] : milestones()) {
        // raidMilestone is the highest one paid so far. A player at 100 who now has 2300 points is
        // paid for 500 and 2000, not for 100 again and not yet for 10000. This needs the
        // milestones in rising order, or a high one would hide those below it.
        if (points <= player.raidMilestone || points > player.raid_points) continue;
        player.raidMilestone = points;
        Gift gift;
        gift.title = std::to_string(points) + " raid points";
        gift.detail = "From the raid";
        gift.reward = reward;
        addGift(call, gift);
        const std::string what =
            (reward.type == "bit" ? "Bits x" : "Polygons x") + std::to_string(reward.value);
        paid.add(Json{{"points", points}, {"gifts", Json::List{Json{{"title", what}}}}});
    }
    return paid;
}

// Paid once; whoever asks again sees it again.
Json collect(Call& call) {
    Boss* boss = asked(call);
    // The check for having fought also makes sure that the entry exists, so the [] below does not
    // add one.
    if (!boss || isOpen(call, *boss) || !hasFought(*boss, call.player.player_id)) return call.refuse(kGone);
    const Rows::Row master = masterOf(call, *boss);
    Player& player = call.player;
    Raider& own = boss->raiders[player.player_id];
    // isFirstTime has to be read before the next line marks the reward as fetched.
    const bool isWon = boss->defeated_at != 0, isFirstTime = !own.reward_fetched;
    own.reward_fetched = true;
    // Seeing it again is for victories; the consolation for an escaped boss is given once and then
    // refused.
    if (!isWon && !isFirstTime) return call.refuse(kGone);
    const int links = isWon ? 0 : call.rows.one("raids", {}).number("consolation_links");
    player.links += links;
    Json answer{{"links", links}};
    if (!isWon) return answer;

    // Multiplies what is paid, not what is shown. A share of 30 brings 30, or 60 with a booster,
    // and 0 when asked for again, while the answer stays the same.
    const int times = !isFirstTime ? 0 : own.boost ? 2 : 1;
    for (const auto& [name, amount] : chipsOf(*boss, player.player_id, master)) {
        answer[name] = share(amount, own.boost);
        player.raid_chips += amount * times;
    }
    for (const auto& [name, amount] : pointsOf(*boss, own, master)) {
        answer[name] = share(amount, own.boost);
        player.raid_points += amount * times;
    }
    constexpr int kBronzeComet = 11;
    // The comets are handed over the first time only, though the answer names them each time.
    if (isFirstTime) player.items[call.rows.one("items", {{"item_id", kBronzeComet}}).text("item_code")] += 2;
    const Json comets = Json::List{Json{{"item_id", kBronzeComet}, {"item_count", 2}}};
    // payMilestones runs in here, after the raid points have been added above, so a milestone
    // reached with this very boss is paid in the same answer.
    answer["rewards"] = Json{{"defeat", Json{{"items_discovery", Json::List()},
                                             {"items_mvp", Json::List()},
                                             {"items_participation", comets}}},
                             {"defeated_enemies", Json::List()},
                             {"points", payMilestones(call)}};
    answer["raid_status"] = statusOf(player);
    return answer;
}

Json listRewards(Call&) {
    Json rewards = Json::List();
    for (const auto& [points, reward] : milestones()) {
        Json json = world::record(reward);
        json["points"] = points;
        rewards.add(json);
    }
    return {{"total_point_reward_list", rewards}};
}

void tellStatus(Call& call, Json& answer) {
    answer["raid_data"] = Json{{"raid_status", statusOf(call.player)}};
}

}  // namespace

// With a boss the answer is -1 for its finder and 0 for helpers; without one it is 0 on a raid
// stage and -1 elsewhere. It takes nothing itself: tickets are paid in attackBoss.
int attackCost(Call& call) {
    if (const Boss* boss = fought(call)) return boss->player_id == call.player.player_id ? -1 : 0;
    return askedStage(call) ? 0 : -1;  // looking for one is free
}

void tellBoss(Call& call, Json& answer) {
    const Rows::Row master = askedStage(call);
    if (!master) return;
    int id = call.asked["raid_discovery_id"].number();
    // An id of 0 means that the player is looking for a boss, which ends with the raid. Any other
    // id must name a boss of the stage that was asked for.
    if (id == 0 ? call.now >= raidEnd(call) : !fought(call)) return void(call.refuse(kOver));
    if (id == 0) id = findBoss(call, master);
    const Boss& boss = call.world.bosses[id];
    // A boss named by its id may have been beaten or run out of time since the player saw it
    // listed.
    if (!isOpen(call, boss)) return void(call.refuse(kOver));
    answer["raid_data"] = record(call, id, boss);
}

// A repeated request gets the same kind of answer but pays no ticket and adds no attack. It is
// also let through when the boss has fallen in the meantime.
void attackBoss(Call& call, Json& answer, bool isRepeated) {
    if (!askedStage(call)) return;
    Boss* boss = fought(call);
    if (!boss || (!isRepeated && !isOpen(call, *boss))) return void(call.refuse(kOver));
    Raider& own = boss->raiders[call.player.player_id];
    if (!isRepeated) {
        // Finders fight free, and so does a helper the first time; from the second attack on, a
        // helper pays one ticket each time. So this must be read before attacks goes up.
        const bool isFree = boss->player_id == call.player.player_id || own.attacks == 0;
        if (!isFree && !payTicket(call)) return void(call.refuse(kNoTicket));
        ++own.attacks;
        // Kept with the boss because show presents the party that fought here, whatever the player
        // uses later.
        own.party = call.player.battle.party;
    }
    answer["raid_data"] = Json{{"hp", boss->hp},
                               {"raid_host_id", boss->player_id},
                               {"raid_discovery", Json{{"open_until", dateText(boss->open_until)}}},
                               {"raid_status", statusOf(call.player)}};
}

void endAttack(Call& call, Json& answer) {
    Boss* boss = fought(call);
    if (!boss || boss->raiders.count(call.player.player_id) == 0) return;
    Raider& own = boss->raiders[call.player.player_id];
    const std::int64_t whole = call.asked["damage"].bigNumber();
    std::int64_t& counted = call.player.battle.raidDamage;
    // The damage here is that of the whole battle, and takeDamage has dealt part of it already:
    // with 800 counted and 1000 reported, 200 are still to be struck. If the boss is over by now,
    // the count rises all the same but nobody is hit.
    if (whole > counted) {
        if (isOpen(call, *boss)) strike(call, *boss, own, whole - counted);
        counted = whole;
    }
    answer["raid_data"] = Json{{"hp", boss->hp},
                               {"current_damage", counted},
                               {"total_damage", own.dealt_damage},
                               {"raid_status", statusOf(call.player)}};
}

void callBoss(Call& call, Json& answer) {
    const Battle& battle = call.player.battle;
    const Rows::Row chance =
        call.rows.one("raid_discoveries", {{"quest_id", battle.quest_id}, {"stage_id", battle.stage_id}});
    // The roll stands last, so no dice are thrown when a boss could not come anyway.
    if (!chance || call.now >= raidEnd(call) || !areRaidsUnlocked(call) ||
        call.world.roll(100) >= chance.number("probability_in_percent"))
        return;
    const bool isRare = call.world.roll(100) < chance.number("rare_boss_percentage");
    const std::vector<Rows::Row> stages =
        call.rows.all("raid_expanded_stages",
                      {{"raid_id", chance.number("raid_id")}, {"type", isRare ? "boss" : "normal"}});
    // Without a stage of the chosen kind there is nothing to roll among below.
    if (stages.empty()) return;
    const Rows::Row& master =
        stages[static_cast<std::size_t>(call.world.roll(static_cast<int>(stages.size())))];
    if (foundBoss(call, master)) return;  // one at a time
    const int id = findBoss(call, master);
    Json discovery = record(call, id, call.world.bosses[id]);
    std::swap(discovery["hp"], discovery["start_hp"]);  // here "hp" is the most
    answer["raid_data"] = Json{{"raid_id", chance.number("raid_id")},
                               {"discovery", discovery},
                               {"raid_status", statusOf(call.player)}};
}

void addRaidAnswers(Answers& answers) {
    answers["raid/list"] = listOpen;
    answers["raid/history"] = listClosed;
    answers["raid/show"] = show;
    answers["raid/events"] = tellEvents;
    answers["raid/damage"] = takeDamage;
    answers["raid/boost"] = useBooster;
    answers["raid/collect"] = collect;
    answers["raid/reward_list"] = listRewards;
    answers["raid/help/all"] = callAll;
    answers["raid/help/friends"] = callFriends;
    answers["raid/help/sns"] = followPost;
    answers["raid/help/sns_message"] = writePost;
    // The quest list is answered elsewhere; this only adds the raid status to that answer, next to
    // what others add.
    answers.also["quest/list"].push_back(tellStatus);
    answers["shop/recharge_boosts"] = rechargeBoosters;
    answers["shop/recharge_tickets"] = rechargeTickets;
}

}  // namespace world

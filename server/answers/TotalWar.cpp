// The total war: giants that the player's corps wear down, battle after battle.
#include "server/Battles.h"
#include "server/Dates.h"
#include "server/Missions.h"
#include "server/Quests.h"
#include "server/Records.h"
#include "server/Rules.h"
#include "server/TotalWars.h"
#include "server/answers/Answers.h"

#include <algorithm>
#include <climits>
#include <cstdlib>
#include <map>
#include <utility>

namespace world {

namespace {

// Serves the calls of the total war, in which a player's corps fight a giant on a quest's stage
// and its loss of hp lasts from battle to battle. Requests name a quest and a stage; these lead to
// a row of master data and, under a key like "81-1", to the player's own giant. scan and begin
// bring that giant into being, begin takes the payment and counts the attack, and endWar books the
// damage, points and prizes. giveBackOnceMore undoes what begin took for a repeated attack.
// Answers are built after the state has changed, so the game sees the new figures.
constexpr int kNoItem = 9905, kNotOpen = 2903, kBeaten = 3806;

Rows::Row masterAt(const Call& call, int quest, int stage) {
    return call.rows.one("total_war_expanded_stages", {{"quest_id", quest}, {"stage_id", stage}});
}

Rows::Row askedMaster(const Call& call) {
    return masterAt(call, call.asked["quest_id"].number(), call.asked["stage_id"].number());
}

// Master data holds hp as a real number, while giants count theirs in whole 64-bit units, so a
// fraction is cut off here.
std::int64_t fullHp(const Rows::Row& master) {
    return static_cast<std::int64_t>(master.real("hp"));
}

// Null until the player has seen it. A beaten one lies there for the rest of the game day; then another
// comes.
Giant* giantAt(Call& call, const Rows::Row& master) {
    auto& giants = call.player.totalWar.giants;
    const auto found = giants.find(master.text("quest_id") + "-" + master.text("stage_id"));
    if (found == giants.end()) return nullptr;
    Giant& giant = found->second;
    // A beaten_at of 0 means that it still stands. One beaten on game day 100 is still found later
    // on day 100, with no hp, and is gone from day 101 on. The entry stays in the map until
    // discover overwrites it.
    const bool isGone = giant.beaten_at != 0 && gameDay(giant.beaten_at) < gameDay(call.now);
    return isGone ? nullptr : &giant;
}

// Needs a row that exists, since the key and the hp come from it. Calling it again is harmless: a
// giant that giantAt still finds comes back unchanged.
Giant& discover(Call& call, const Rows::Row& master) {
    if (Giant* known = giantAt(call, master)) return *known;
    TotalWar& war = call.player.totalWar;
    Giant& giant = war.giants[master.text("quest_id") + "-" + master.text("stage_id")];
    // The key may still hold a giant beaten on an earlier day. Without this reset the new one
    // would inherit its damage, its attacks and its beaten_at, and so count as gone at once.
    giant = Giant();
    // Counted up before use, so the first giant gets 1 and 0 stays the mark of one not yet
    // discovered.
    giant.player_total_war_discovery_id = ++war.lastGiant;
    giant.hp = fullHp(master);
    giant.opened_at = call.now;
    return giant;
}

Json allCorps(const Player& player) {
    Json all = Json::List();
    for (const auto& corps : player.totalWar.corps) all.add(corps.second);
    return all;
}

// Adds up total_hp over all teams of a corps and keeps the highest sum. Teams with 30000 and 20000
// make 50000, which beats another corps with 45000. Without corps it is 0.
std::int64_t strongestHp(const Player& player) {
    std::int64_t most = 0;
    for (const auto& corps : player.totalWar.corps) {
        std::int64_t own = 0;
        for (const Json& team : corps.second["teams"].list()) {
            for (const Json& unit : team["union_units"].list()) own += unit["total_hp"].bigNumber();
        }
        most = std::max(most, own);
    }
    return most;
}

Json statusOf(const Player& player) {
    const TotalWar& war = player.totalWar;
    return {{"boost_level", 0},
            {"max_damage", war.max_damage},
            {"points", war.points},
            {"chips", war.chips},
            {"max_hp", strongestHp(player)}};
}

std::string settingOf(const Call& call, const char* name) {
    return call.rows.one("total_war_settings", {{"name", name}}).text("value");
}

// Describes a giant without discovering it, so that looking at the list stores none. The row gives
// what stays the same, the giant what battles change.
Json record(Call& call, const Rows::Row& master) {
    const int quest = master.number("quest_id"), stage = master.number("stage_id");
    const int character =
        call.rows.one("enemy_habitats", {{"quest_id", quest}, {"stage_id", stage}}).number("character_id");
    // The setting's value is itself an item code, so this takes two lookups: from the setting's
    // name to the code, then to the player's count.
    const auto held = [&](const char* item) { return call.player.items[settingOf(call, item)]; };
    // Stands in for a giant not yet seen, at full hp and opened now. It must live as long as the
    // reference below, which may point to it.
    Giant unseen;
    unseen.hp = fullHp(master);
    unseen.opened_at = call.now;
    const Giant* known = giantAt(call, master);
    const Giant& giant = known ? *known : unseen;
    Json json = toJson(giant);
    json["quest_id"] = quest;
    json["stage_id"] = stage;
    // The full hp, beside the hp that is left, which toJson has already written.
    json["max_hp"] = fullHp(master);
    json["character_id"] = character;
    json["color"] = call.rows.one("characters", {{"character_id", character}}).text("color");
    json["open_date"] = dateText(giant.opened_at);
    json["overkill_item_count"] = held("ITEM_CODE_OVERKILL");
    json["reattack_item_count"] = held("ITEM_CODE_REATTACK");
    return json;
}

// Its record with the player's figures in it, as battles tell it.
Json dataOf(Call& call, const Rows::Row& master) {
    Json data = record(call, master);
    data["total_war_status"] = statusOf(call.player);
    return data;
}

Json list(Call& call) {
    Json giants = Json::List();
    for (const Rows::Row& master : call.rows.all("total_war_expanded_stages"))
        giants.add(record(call, master));
    return {{"list", giants}, {"total_war_status", statusOf(call.player)}};
}

Json show(Call& call) {
    const Rows::Row master = askedMaster(call);
    if (!master) return call.refuse(kNotOpen);
    discover(call, master);
    Json answer = dataOf(call, master);
    answer["corps"] = allCorps(call.player);  // the game has no other chance to learn them here
    return answer;
}

Json getCorps(Call& call) {
    return allCorps(call.player);
}

// Only those that have changed come.
Json saveCorps(Call& call) {
    // A corps that is sent replaces the stored one of its number as a whole; the others stay as
    // they are.
    for (const Json& corps : call.asked["corps"].list())
        call.player.totalWar.corps[corps["corps_no"].number()] = corps;
    return Json::Map();
}

// ---- Battles ----

Entry askedEntry(const Call& call) {
    return {call.asked["quest_id"].number(), call.asked["stage_id"].number()};
}

Json scan(Call& call) {
    const Rows::Row master = askedMaster(call);
    if (!master) return call.refuse(kNotOpen);
    // A giant beaten today is still found and has no hp left, so it is refused here until the game
    // day changes. A new one starts with full hp and passes.
    if (discover(call, master).hp <= 0) return call.refuse(kBeaten);
    Json answer = scanBattle(call, askedEntry(call));
    if (call.code == 0) answer["total_war_data"] = dataOf(call, master);
    return answer;
}

Json begin(Call& call) {
    const Rows::Row master = askedMaster(call);
    const Entry entry = askedEntry(call);
    // Has to be asked before beginBattle, which opens the battle and would make a first request
    // look like a repeated one.
    const bool isRepeated = isUnderWay(call, entry);  // its answer got lost, and all is paid
    // Taken before the battle is paid for, to learn its price from the difference: 50 before and
    // 20 after make a paidEnergy of 30.
    const int energyBefore = energy(call);
    Json answer = beginBattle(call, entry);
    if (call.code != 0) return {};
    if (!isRepeated) {
        Battle& battle = call.player.battle;
        battle.isOnceMore = call.asked["reattack"].flag();
        battle.paidEnergy = energyBefore - call.player.stamina;
        // Pairs a flag of the request with the setting that names its item. Both flags may be set,
        // and then both items are paid.
        for (const auto& [mode, item] : {std::pair("use_kill_mode", "ITEM_CODE_OVERKILL"),
                                         std::pair("reattack", "ITEM_CODE_REATTACK")}) {
            if (!call.asked[mode].flag()) continue;
            if (!pay(call, settingOf(call, item), 1)) return call.refuse(kNoItem);
            // The code is remembered, not the flag, so that giveBackOnceMore returns the very item
            // that was paid.
            battle.paidItems.push_back(settingOf(call, item));
        }
        // Kept for resume, which has to send this corps along.
        call.player.totalWar.fightingCorps = call.asked["corps_no"].number();
        // Counts the attack once per battle, as a repeated request doesn't get here.
        // giveBackOnceMore takes it off again.
        ++discover(call, master).count;
    }
    answer["total_war_data"] = dataOf(call, master);
    return answer;
}

// With the corps that fights it: the game has forgotten it.
Json resume(Call& call) {
    Json answer = resumeBattle(call);
    if (call.code != 0) return {};
    const TotalWar& war = call.player.totalWar;
    const auto corps = war.corps.find(war.fightingCorps);
    if (corps != war.corps.end()) answer["corps"] = corps->second;
    return answer;
}

// There is an end to how many comets can be kept.
bool limitComets(Call& call) {
    // Text that isn't a number becomes 0, and a limit of 0 or less means no limit in the loop
    // below.
    const int most = std::atoi(settingOf(call, "EXCHANGE_ITEM_POSSESS_MAX_COUNT").c_str());
    bool isOver = false;
    for (const char* type : {"totalwar_gold_comet", "totalwar_silver_comet", "totalwar_bronze_comet"}) {
        const std::string code = call.rows.one("items", {{"ability_type", type}}).text("item_code");
        auto held = call.player.items.find(code);
        // Looks with find, so that comets the player has never had don't get an entry. With a
        // limit of 100, 130 comets become 100 and the answer is true, while exactly 100 stay and
        // don't count as over.
        if (most <= 0 || held == call.player.items.end() || held->second <= most) continue;
        held->second = most;
        isOver = true;
    }
    return isOver;
}

// Called by endWar at the moment the giant falls, and adds its parts to the answer of that battle.
void givePrizes(Call& call, const Rows::Row& master, Json& answer) {
    Gains gains(call);
    Json items = Json::List();
    for (const Rows::Row& row : call.rows.all(
             "total_war_defeat_rewards_gift",
             {{"total_war_defeat_rewards_gift_id", master.number("total_war_defeat_rewards_gift_id")}})) {
        Reward reward;
        reward.type = "item";
        reward.value = row.number("item_id");
        reward.count = row.number("item_count");
        gains.add(reward);
        items.add(row.json());
    }
    // Chips are a figure of the war and not an item, so they bypass Gains and the limit on comets.
    call.player.totalWar.chips += master.number("chips");
    answer["chips"] = master.number("chips");
    answer["rewards"] = Json{{"defeat", Json{{"items", items}}}};
    // Has to follow the gains and precede the list of items, so that the list shows the counts
    // after the cut.
    answer["is_item_over_limit"] = limitComets(call);
    answer["items"] = world::items(call.player);
}

}  // namespace

// Does nothing unless the open battle was begun with "reattack". Otherwise it returns energy and
// items, takes back the attack and clears the battle.
void giveBackOnceMore(Call& call) {
    Battle& battle = call.player.battle;
    if (!battle.isOpen || !battle.isOnceMore) return;
    if (battle.paidItems.empty()) {  // older worlds don't tell what was paid
        battle.paidItems.push_back(settingOf(call, "ITEM_CODE_REATTACK"));
        battle.paidEnergy = stageCost(call, battle.quest_id, battle.stage_id);
    }
    call.player.stamina = energy(call) + battle.paidEnergy;
    for (const std::string& item : battle.paidItems) ++call.player.items[item];
    // Undoes the count from begin. A giant whose day is over isn't found, and then there is
    // nothing to correct.
    if (Giant* giant = giantAt(call, masterAt(call, battle.quest_id, battle.stage_id))) --giant->count;
    // The assignment below resets the whole battle, so its number is carried over by hand.
    const int number = battle.number;
    battle = Battle();
    battle.number = number;
}

// Leaves the answer alone when the request names no stage of the war or its giant isn't there. It
// looks with giantAt, as the end of a battle must not bring a new giant.
void endWar(Call& call, Json& answer, bool isWon) {
    const Rows::Row master = askedMaster(call);
    Giant* giant = master ? giantAt(call, master) : nullptr;
    if (!giant) return;
    TotalWar& war = call.player.totalWar;
    // A negative figure from the game counts as 0, so that it can't heal the giant or take points
    // away.
    const std::int64_t damage = std::max<std::int64_t>(call.asked["damage"].bigNumber(), 0);
    // Fractions are dropped: 1001 damage at 0.5 points each gives 500.
    const auto points = static_cast<std::int64_t>(static_cast<double>(damage) * master.real("points_damage"));
    const bool wasAlive = giant->hp > 0;
    // A victory empties the giant whatever the damage says. Without one, 800 damage against 500 hp
    // also leaves 0, and the giant is beaten all the same.
    giant->hp = isWon ? 0 : std::max<std::int64_t>(giant->hp - damage, 0);
    giant->total_damage += damage;
    war.points += points;
    // Reports just the rise of the record, so that the counted steps add up to it: from 1000 to
    // 1500 counts 500. It must run before max_damage is raised, and is capped because count takes
    // an int.
    if (damage > war.max_damage) {
        count(call, "total_war_max_damage", "",
              static_cast<int>(std::min<std::int64_t>(damage - war.max_damage, INT_MAX)));
        war.max_damage = damage;
    }
    // Compares with this giant's record and not the war's, and has to come before that record is
    // raised below.
    answer["new_record"] = damage > giant->max_damage;
    answer["current_damage"] = damage;
    answer["points"] = points;
    giant->max_damage = std::max(giant->max_damage, damage);
    // Prizes come with the step from alive to beaten. Another battle that ends against the same
    // giant on that day finds it without hp and brings none.
    if (wasAlive && giant->hp == 0) {
        giant->beaten_at = call.now;
        givePrizes(call, master, answer);
    }
    // Comes last, to tell the hp, points and chips as they are now.
    answer["total_war_data"] = dataOf(call, master);
}

// Builds the player's corps from database rows, in the shape that strongestHp reads: teams, each
// with its union_units.
void formCorps(const Rows& rows, const Rows::Where& mine, Player& player) {
    const int unitsOfTeam =
        rows.one("total_war_settings", {{"name", "DEFAULT_MAX_UNION_COUNT"}}).number("value");
    for (const Rows::Row& row : rows.all("people_corps", mine)) {
        const int number = row.number("corps_no");
        Rows::Where own = mine;
        own.emplace_back("corps_no", number);
        std::map<int, Json> members;  // by team
        for (const Rows::Row& unit : rows.all("people_union_units", own)) {
            Json member = unit.json();
            for (const char* weight : {"weight_hp", "weight_attack", "weight_heal", "weight_defense"})
                member[weight] = 5;
            for (const char* place : {"main", "skill", "cskill", "ability1", "accessor"})
                member["union_unit"][place] = unit.number(place);
            // Units are numbered through the whole corps, starting at 1. With 5 to a team, numbers
            // 1 to 5 fall into team 1 and number 6 into team 2, as (6 - 1) / 5 + 1 = 2.
            members[(unit.number("union_no") - 1) / unitsOfTeam + 1].add(member);
        }
        Json teams = Json::List();
        // The map yields teams in rising order, and a team without units doesn't appear.
        for (const auto& team : members)
            teams.add(Json{{"team_no", team.first}, {"union_units", team.second}});
        player.totalWar.corps[number] =
            Json{{"corps_no", number}, {"corps_name", row.text("corps_name")}, {"teams", teams}};
    }
}

void addTotalWarAnswers(Answers& answers) {
    answers["totalwar/list"] = list;
    answers["totalwar/show"] = show;
    answers["totalwar/get_corps"] = getCorps;
    answers["totalwar/save_corps"] = saveCorps;
    answers["totalwar/quest/scan"] = scan;
    answers["totalwar/quest/crack"] = begin;
    answers["totalwar/quest/resume"] = resume;
    answers["totalwar/quest/complete"] = clearBattle;
    answers["totalwar/quest/failure"] = answers["totalwar/quest/abort"] = leaveBattle;
}

}  // namespace world

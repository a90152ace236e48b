#include "server/Battles.h"

#include "server/Chances.h"
#include "server/Contests.h"
#include "server/Dates.h"
#include "server/Missions.h"
#include "server/Quests.h"
#include "server/Records.h"
#include "server/Rules.h"
#include "server/Units.h"

#include <algorithm>
#include <climits>
#include <cstdlib>
#include <set>
#include <utility>

namespace world {

namespace {

// Codes whose texts players know.
constexpr int kNoEnergy = 2901, kNotOpen = 2903, kRankTooLow = 2908, kFolderFull = 2003, kNoKey = 2914,
              kNoPlaysLeft = 2925;
constexpr int kNoBattle = -9000;
constexpr int kLessonQuest = 9, kExamQuest = 101;  // a newcomer's first battles

constexpr std::size_t kMostEnemies = 5;
constexpr int kLinksForHelp = 5;

// One of a group; 0 of none.
int drawWeapon(Call& call, int group) {
    return chances::draw(call.world, call.rows.all("accessor_drops", {{"accessor_drop_id", group}}))
        .number("accessor_id");
}

// Where a quest gives weapons, one of its group.
Json weaponOf(Call& call, int quest, int stage) {
    const int group = call.rows.one("battle_weapons", {{"quest_id", quest}, {"stage_id", stage}})
                          .number("accessor_drop_id");
    const int weapon = drawWeapon(call, group);
    return weapon == 0 ? Json() : Json{{"accessor_id", weapon}};
}

Json stateOf(const Rows::Row& row) {
    return {{"character_id", row.number("character_id")},
            {"level", row.number("level")},
            {"speed", row.number("speed")},
            {"skill_set_id", row.number("skill_set_id")},
            {"hp_coefficient", row.real("hp_coefficient")},
            {"attack_coefficient", row.real("attack_coefficient")},
            {"defense_correction", row.number("defense_correction")}};
}

// With its later forms, and the prize that it carries this time.
Json enemyOf(Call& call, const Rows::Row& habitat) {
    Json states = Json::List{stateOf(habitat)};
    for (const Rows::Row& form :
         call.rows.all("enemy_habitat_states", {{"quest_id", habitat.number("quest_id")},
                                                {"stage_id", habitat.number("stage_id")},
                                                {"floor_id", habitat.number("floor_id")},
                                                {"seq_no", habitat.number("seq_no")}})) {
        states.add(stateOf(form));
    }
    const auto happens = [&](const char* rate) { return call.world.roll(1000) < habitat.real(rate) * 10; };
    const bool leavesUnit = happens("drop_unit_rate"), leavesItem = !leavesUnit && happens("drop_item_rate");
    const int bits = call.rows
                         .one("enemy_levels", {{"character_id", habitat.number("character_id")},
                                               {"level", habitat.number("level")}})
                         .number("drop_bits");
    return {{"states", states},
            {"states_count", static_cast<int>(states.list().size())},
            {"drop_unit_id", leavesUnit ? habitat.number("drop_unit_id") : 0},
            {"drop_unit_level", leavesUnit ? std::max(habitat.number("drop_unit_level"), 1) : 0},
            {"drop_unit_rare", leavesUnit ? habitat.number("drop_unit_rare") : 0},
            {"drop_item_id", leavesItem ? habitat.number("drop_item_id") : 0},
            {"drop_bits", bits}};
}

// Those that always come, bosses in the middle; then others by their weight, as long as the floor has room.
std::vector<Rows::Row> lineUp(Call& call, int quest, int stage, const Rows::Row& floor) {
    const auto sizeOf = [&](const Rows::Row& habitat) {
        return std::max(
            call.rows.one("enemies", {{"character_id", habitat.number("character_id")}}).number("size"), 1);
    };
    std::vector<Rows::Row> line, others, bosses;
    int room = floor.number("total_size_max");
    const auto place = [&](const Rows::Row& habitat) {
        if (line.size() >= kMostEnemies) return;
        line.insert(line.size() % 2 == 1 ? line.begin() : line.end(), habitat);
        room -= sizeOf(habitat);
    };
    const auto draw = [&](const std::vector<Rows::Row>& from, bool mustFit) {
        std::vector<Rows::Row> fitting;
        for (const Rows::Row& habitat : from) {
            if (!mustFit || sizeOf(habitat) <= room) fitting.push_back(habitat);
        }
        if (fitting.empty()) return false;
        place(chances::draw(call.world, fitting, "incidence"));
        return true;
    };
    std::vector<Rows::Row> all = call.rows.all(
        "enemy_habitats", {{"quest_id", quest}, {"stage_id", stage}, {"floor_id", floor.number("floor_id")}});
    std::stable_sort(all.begin(), all.end(), [](const Rows::Row& a, const Rows::Row& b) {
        return (a.number("boss_flg") == 1) > (b.number("boss_flg") == 1);
    });
    for (const Rows::Row& habitat : all) {
        const int count = habitat.number("fix_count");
        for (int i = 0; i < count; ++i) place(habitat);
        if (count == 0) (habitat.number("boss_flg") == 1 ? bosses : others).push_back(habitat);
    }
    if (!bosses.empty()) draw(bosses, true);
    while (line.size() < kMostEnemies && draw(others, true)) {
    }
    if (line.empty()) draw(all, false);
    return line;
}

bool has(const Battle& battle, int quest, int stage) {
    return battle.quest_id == quest && battle.stage_id == stage;
}

int costOf(const Call& call, const Entry& entry) {
    return entry.energy < 0 ? stageCost(call, entry.quest, entry.stage) : entry.energy;
}

// A quest's limit counts either each start or each clear. Whom a host has taken along has started nothing.
void countPlay(Call& call, int quest, int stage, bool isCleared) {
    const bool countsClears =
        call.rows.one("quests", {{"quest_id", quest}}).number("crack_limit_count_consumed") == 0;
    if (isCleared != countsClears) return;
    Stage& played = stageOf(call.player, quest, stage);
    played.plays = playsToday(call, played) + 1;
    played.day = gameDay(call.now);
}

int mayEnter(Call& call, const Entry& entry) {
    const int quest = entry.quest, stage = entry.stage;
    const Player& player = call.player;
    const Rows::Row master = call.rows.one("stages", {{"quest_id", quest}, {"stage_id", stage}});
    const bool isOver = master.text("completable_time") == "once" && isCleared(player, quest, stage);
    const std::optional<Hours> hours = hoursOf(call, quest);
    const bool isClosed = hours && (call.now < hours->begin || hours->end < call.now);
    if (!isOpen(call, master) || isOver || isClosed) return kNotOpen;
    if (player.rank < master.number("need_rank")) return kRankTooLow;
    if (static_cast<int>(player.units.size()) > player.folder_size) return kFolderFull;
    const int limit = dailyLimit(call, quest);
    if (limit > 0 && playsToday(call, stageOf(call.player, quest, stage)) >= limit) return kNoPlaysLeft;
    return energy(call) < costOf(call, entry) ? kNoEnergy : 0;
}

Reward rewardOf(const Rows::Row& bonus) {
    Reward reward;
    fromJson(reward, bonus.json());
    reward.type = bonus.text("bonus_type");
    reward.value = bonus.number("bonus_value");
    reward.count = std::max(bonus.number("bonus_count"), 1);
    return reward;
}

// Tells of them under `name`; the names of their units, materials and weapons begin with `lists`.
void hand(Call& call, const std::vector<Reward>& rewards, const std::string& name, const std::string& lists,
          Json& answer) {
    Gains gains(call);
    Json told = Json::List();
    for (const Reward& reward : rewards) {
        gains.add(reward);
        told.add(record(reward));
        if (reward.type == "bit") answer["acquired_bits"] = answer["acquired_bits"].number() + reward.value;
    }
    const Json block = gains.block();
    answer[name] = Json{{std::to_string(call.player.player_id), told}};
    answer[lists + "_units"] = Json::List();
    for (Json unit : block["units"].list()) {
        unit["player_id"] = call.player.player_id;
        answer[lists + "_units"].add(unit);
    }
    answer[lists + "_reinforced_material"] = toJson(gains.materials());
    answer[lists + "_accessors"] = Json::List();
    if (block.has("accessor")) answer[lists + "_accessors"].add(block["accessor"]);
    answer["auto_stack_units"]["bonuses"][name + "_auto_stack_units"] = Json::List();
}

// A stage's bonus for "clear" or "no_continue"
void giveBonus(Call& call, const std::string& category, Json& answer) {
    const Battle& battle = call.player.battle;
    const bool isOwn = battle.foughtQuest == 0;
    const std::vector<Rows::Row> all =
        call.rows.all("stage_bonuses", {{"quest_id", isOwn ? battle.quest_id : battle.foughtQuest},
                                        {"stage_id", isOwn ? battle.stage_id : battle.foughtStage},
                                        {"bonus_category", category}});
    if (all.empty()) return;
    Reward reward = rewardOf(chances::draw(call.world, all));
    if (reward.type == "accessor") {
        reward.value = drawWeapon(call, reward.value);
        if (reward.value == 0) return;
    }
    hand(call, {reward}, category + "_bonus", category + "_bonus", answer);
}

// For some weeks, in all quests of a kind: the harder the stage, the better.
void giveCommonBonus(Call& call, const Rows::Row& stage, Json& answer) {
    static const std::set<std::string> others = {"tutorial", "ranking", "raid", "raid_encount", "traversal"};
    const Rows::Row quest = call.rows.one("quests", {{"quest_id", stage.number("quest_id")}});
    if (others.count(quest.text("quest_type")) != 0) return;
    std::vector<Rows::Row> all;
    for (const Rows::Row& kind :
         call.rows.all("quest_common_bonus_quests", {{"tile_type", quest.text("tile_type")}})) {
        if (kind.number("exclusion_quest_id") == quest.number("quest_id")) continue;
        const char *group = "quest_common_bonus_quest_group_id",
                   *rewards = "quest_common_bonus_reward_group_id";
        for (const Rows::Row& bonus : call.rows.all("quest_common_bonuses", {{group, kind.number(group)}})) {
            if (!Rows::isOpen(bonus, call.now)) continue;
            for (const Rows::Row& row :
                 call.rows.all("quest_common_bonus_rewards",
                               {{rewards, bonus.number(rewards)},
                                {"stage_difficulty_id", stage.number("stage_difficulty_id")}}))
                all.push_back(row);
        }
    }
    if (!all.empty())
        hand(call, {rewardOf(chances::draw(call.world, all))}, "quest_common_bonus", "quest_common_bonus",
             answer);
}

// For whom the player has taken along.
void giveFormationBonus(Call& call, const Rows::Row& stage, Json& answer) {
    std::set<int> lines;
    for (const Json& member : call.player.battle.party.list())
        lines.insert(lineOf(call, member["character_id"].number()));
    const char *id = "unit_formation_bonus_id", *group = "unit_formation_bonus_unit_group_id";
    std::vector<Reward> rewards;
    for (const Rows::Row& place :
         call.rows.all("unit_formation_bonus_stage_groups",
                       {{"quest_id", stage.number("quest_id")}, {"stage_id", stage.number("stage_id")}})) {
        const Rows::Row bonus = call.rows.one("unit_formation_bonuses", {{id, place.number(id)}});
        const auto units = call.rows.all("unit_formation_bonus_unit_groups", {{group, bonus.number(group)}});
        const bool isEarned = std::any_of(units.begin(), units.end(), [&](const Rows::Row& unit) {
            return lines.count(unit.number("base_character_id")) != 0;
        });
        if (isEarned && Rows::isOpen(bonus, call.now)) rewards.push_back(rewardOf(bonus));
    }
    if (!rewards.empty()) hand(call, rewards, "unit_formation_bonus", "unit_formation", answer);
}

// The more have fought together, the better.
void giveCompanyBonus(Call& call, Json& answer) {
    constexpr const char* kBonuses[] = {"two_member", "three_member", "full_member"};
    const std::size_t others = call.player.battle.helpers.list().size();
    if (others > 0) giveBonus(call, kBonuses[std::min(others, std::size(kBonuses)) - 1], answer);
    ++call.player.multiplay_count;
}

// What lies at the end of a stage, for the first to come: the player.
void giveTreasure(Call& call, const Rows::Row& stage, Json& answer) {
    const std::string type = stage.text("treasure_type");
    if (type.empty()) return;
    Gains gains(call);
    int bits = 0;
    std::string values = stage.text("treasure_value") + ",";
    for (std::size_t comma; (comma = values.find(',')) != std::string::npos; values.erase(0, comma + 1)) {
        Reward reward;
        reward.type = type == "character" ? "unit" : type;
        reward.value = std::atoi(values.c_str());
        reward.count = 1;
        gains.add(reward);
        if (type == "bit") bits += reward.value;
    }
    answer["acquired_bits"] = answer["acquired_bits"].number() + bits;
    answer["treasure"] =
        Json{{"bits", bits}, {"units", Json::List()}, {"reinforced_material", toJson(gains.materials())}};
    for (const Unit& unit : gains.units()) answer["treasure"]["units"].add(record(call.player, unit));
}

Json figures(const Player& player) {
    return {{"rank", player.rank},
            {"exp", player.experience},
            {"current_stamina", player.stamina},
            {"links", player.links},
            {"bits", player.bits}};
}

// What every end of a battle tells.
void close(Call& call, Json& answer, int links) {
    Battle& battle = call.player.battle;
    int& progress = call.player.tutorial_progress;
    if (progress != tutorial::kCompleted && battle.quest_id == kExamQuest) progress = tutorial::kExamDone;
    const std::int64_t damage = call.asked["statistics"]["damage_max_in_one_turn"].bigNumber();
    int& hardest = call.player.profile.max_damage;
    hardest = static_cast<int>(std::clamp<std::int64_t>(damage, hardest, INT_MAX));
    answer["links_increment"] = links;
    answer["stamina"] = stamina(call);
    answer["quest_transaction_id"] =
        std::to_string(call.player.player_id) + "-" + std::to_string(battle.number);
    battle.isOpen = false;
    battle.scan = Json();
    battle.result = answer;
}

// What is left after a key or the like was paid.
Json entryOf(const Call& call, int quest, int stage) {
    if (call.rows.all("stage_pays", {{"quest_id", quest}, {"stage_id", stage}}).empty()) return Json::Map();
    return {{"lock", Json{{"free_unlock_capacity", freeUnlocks(call)},
                          {"polygons", polygons(call.player)},
                          {"items", items(call.player)}}}};
}

std::set<int> openedContents(const Call& call) {
    std::set<int> ids;
    for (const Json& content : unlockedContents(call).list())
        ids.insert(content["unlock_content_id"].number());
    return ids;
}

}  // namespace

Json enemies(Call& call, int quest, int stage) {
    Json floors = Json::Map();
    for (const Rows::Row& floor : call.rows.all("floors", {{"quest_id", quest}, {"stage_id", stage}})) {
        Json line = Json::List();
        for (const Rows::Row& habitat : lineUp(call, quest, stage, floor)) line.add(enemyOf(call, habitat));
        if (!line.list().empty()) floors[floor.text("floor_id")] = line;
    }
    return floors;
}

Json scanBattle(Call& call, const Entry& entry) {
    if (int code = mayEnter(call, entry)) return call.refuse(code);
    Battle& battle = call.player.nextBattle;
    if (battle.scan.isNull() || !has(battle, entry.quest, entry.stage) ||
        battle.foughtQuest != entry.foughtQuest || battle.foughtStage != entry.foughtStage) {
        battle = Battle();
        battle.quest_id = entry.quest;
        battle.stage_id = entry.stage;
        battle.foughtQuest = entry.foughtQuest;
        battle.foughtStage = entry.foughtStage;
        const int quest = entry.foughtQuest > 0 ? entry.foughtQuest : entry.quest;
        const int stage = entry.foughtQuest > 0 ? entry.foughtStage : entry.stage;
        battle.scan =
            Json{{"enemies", enemies(call, quest, stage)}, {"accessor", weaponOf(call, quest, stage)}};
    }
    Json answer = battle.scan;
    answer["stamina_cost"] = costOf(call, entry);
    return answer;
}

bool isUnderWay(const Call& call, const Entry& entry) {
    const Player& player = call.player;
    return player.battle.isOpen && has(player.battle, entry.quest, entry.stage) &&
           !has(player.nextBattle, entry.quest, entry.stage);
}

Json beginBattle(Call& call, const Entry& entry) {
    const int quest = entry.quest, stage = entry.stage;
    // Without a new scan it is the same start again: its answer got lost.
    if (isUnderWay(call, entry)) return entryOf(call, quest, stage);
    scanBattle(call, entry);
    if (call.code != 0) return {};
    if (!call.player.nextBattle.isKeyLent && !payEntry(call, quest, stage)) return call.refuse(kNoKey);
    spendEnergy(call, costOf(call, entry));

    Player& player = call.player;
    countPlay(call, quest, stage, false);
    Stage& played = stageOf(player, quest, stage);
    if (played.completed.empty()) played.completed = "unclear";

    // Another one that was left alone is over.
    const int number = player.battle.number + 1;
    Battle& battle = player.battle = std::exchange(player.nextBattle, Battle());
    battle.number = number;
    battle.isOpen = true;
    battle.party = call.asked["party"];
    battle.helpers = call.asked["helpers"];
    if (player.tutorial_progress != tutorial::kCompleted && quest == kExamQuest)
        player.tutorial_progress = tutorial::kExamBegun;

    return entryOf(call, quest, stage);
}

Json resumeBattle(Call& call) {
    const Battle& battle = call.player.battle;
    if (!battle.isOpen || !has(battle, call.asked["quest_id"].number(), call.asked["stage_id"].number())) {
        return call.refuse(kNoBattle);
    }
    return {{"continue_count", battle.continue_count}};
}

namespace {

// What the enemies and the stage have left behind.
void giveDrops(Call& call, int quest, Json& answer) {
    const Battle& battle = call.player.battle;
    Gains drops(call);
    int bits = 0;
    std::map<int, int> droppedItems;
    for (const auto& floor : battle.scan["enemies"].map()) {
        for (const Json& enemy : floor.second.list()) {
            bits += enemy["drop_bits"].number();
            Reward reward;
            reward.count = 1;
            if ((reward.value = enemy["drop_unit_id"].number()) > 0) {
                reward.type = "unit";
                reward.level = enemy["drop_unit_level"].number();
                drops.add(reward);
            } else if ((reward.value = enemy["drop_item_id"].number()) > 0) {
                reward.type = "item";
                drops.add(reward);
                ++droppedItems[reward.value];
            }
        }
    }
    bits = withBonus(call, quest, "bit", bits);
    call.player.bits += bits;
    answer["acquired_bits"] = bits;
    answer["units"] = Json::List();
    for (const Unit& unit : drops.units()) answer["units"].add(record(call.player, unit));
    answer["reinforced_material"] = toJson(drops.materials());
    answer["drop_items"] = Json::List();
    for (const auto& item : droppedItems) {
        answer["drop_items"].add(Json{{"item_id", item.first}, {"item_count", item.second}});
    }
    answer["accessor"] = Json();
    if (const int weapon = battle.scan["accessor"]["accessor_id"].number()) {
        Reward reward;
        reward.type = "accessor";
        reward.value = weapon;
        reward.count = 1;
        Gains found(call);
        found.add(reward);
        answer["accessor"] = found.block()["accessor"];
    }
}

// The stage is done, and with it others and whole features may open.
void completeStage(Call& call, const Rows::Row& master, Json& answer) {
    Player& player = call.player;
    const int quest = master.number("quest_id"), stage = master.number("stage_id");
    const std::set<int> contentsBefore = openedContents(call);
    Stage& cleared = stageOf(player, quest, stage);
    if (cleared.clears++ == 0) giveTreasure(call, master, answer);
    cleared.completed = "clear";
    if (player.tutorial_progress != tutorial::kCompleted && quest == kLessonQuest)
        player.tutorial_progress = tutorial::kNameMissing;
    count(call, "specific_quest_clear", std::to_string(quest) + "-" + std::to_string(stage));
    count(call, "total_clear_count");

    answer["next_quest"] = Json::List();
    for (const Rows::Row& next :
         call.rows.all("stages", {{"prev_quest_id", quest}, {"prev_stage_id", stage}})) {
        if (cleared.clears > 1 || !isOpen(call, next)) continue;
        answer["next_quest"].add(
            Json{{"quest_id", next.number("quest_id")}, {"stage_id", next.number("stage_id")}});
    }
    Json unlocked = Json::List();
    const Json allUnlocked = unlockedContents(call);
    for (const Json& content : allUnlocked.list()) {
        if (contentsBefore.count(content["unlock_content_id"].number()) == 0) unlocked.add(content);
    }
    answer["unlock_contents"] = Json{{"unlocked", unlocked}, {"all_unlocked", allUnlocked}};
}

// Answers the links for it.
int meetHelpers(Call& call, int quest, Json& answer) {
    Player& player = call.player;
    int links = 0;
    answer["helpers"] = Json::List();
    for (const Json& helper : player.battle.helpers.list()) {
        auto lender = call.world.players.find(helper.number());
        if (lender == call.world.players.end() || lender->first == player.player_id) continue;
        Json met = record(call, lender->second);
        met["as_friend"] = player.friends.has(lender->first);
        met["first_meeting"] = player.met.insert(lender->first).second;
        answer["helpers"].add(met);
        links += kLinksForHelp;
    }
    if (const int number = call.asked["unit_rental_id"].number(); number > 0) {
        ++rentalsToday(call)[number];
        const Rows::Row offer = call.rows.one("rentals", {{"unit_rental_id", number}});
        if (offer && Rows::isOpen(offer, call.now)) answer["rental"] = rental(call, offer);
    }
    links = withBonus(call, quest, "link", links);
    player.links += links;
    return links;
}

// As much experience again, for the lowest ranks.
int giveBeginnersBonus(const Call& call, int experience, Json& answer) {
    const int end = call.rows.one("settings", {{"name", "BEGINNERS_BONUS_RANK_MAX"}}).number("value");
    if (call.player.rank >= end) return 0;
    answer["beginners_bonus"] = Json{{"bit", 0}, {"experience", experience}};
    return experience;
}

}  // namespace

Json clearBattle(Call& call) {
    Player& player = call.player;
    Battle& battle = player.battle;
    const int quest = call.asked["quest_id"].number(), stage = call.asked["stage_id"].number();
    if (!has(battle, quest, stage) || (!battle.isOpen && battle.result.isNull()))
        return call.refuse(kNoBattle);
    if (!battle.isOpen) return battle.result;

    const Rows::Row master = call.rows.one("stages", {{"quest_id", quest}, {"stage_id", stage}});
    energy(call);
    Json answer{{"player", Json{{"before", figures(player)}}}, {"acquired_bits", 0}};
    answer["auto_stack_units"] = Json{{"drop_auto_stack_units", Json::List()},
                                      {"treasure_auto_stack_units", Json::List()},
                                      {"bonuses", Json::Map()}};
    giveDrops(call, quest, answer);
    giveBonus(call, "clear", answer);
    if (battle.continue_count == 0) giveBonus(call, "no_continue", answer);
    if (battle.hostId != 0) giveCompanyBonus(call, answer);
    giveCommonBonus(call, master, answer);
    giveFormationBonus(call, master, answer);
    if (battle.hostId == 0 || battle.hostId == player.player_id) countPlay(call, quest, stage, true);
    completeStage(call, master, answer);
    const int links = meetHelpers(call, quest, answer);

    const int experience = withBonus(call, quest, "experience", master.number("rank_exp"));
    gainExperience(call, experience + giveBeginnersBonus(call, experience, answer));
    answer["player"]["after"] = figures(player);
    answer["polygons"] = polygons(player);
    answer["items"] = items(player);
    answer["unit_potentials"] = Json::Map();  // here by line
    for (const Json& line : potentials(player).list())
        answer["unit_potentials"][std::to_string(line["base_character_id"].number())] = line;
    tellContest(call, answer, true);
    close(call, answer, links);
    return answer;
}

Json leaveBattle(Call& call) {
    Battle& battle = call.player.battle;
    if (!has(battle, call.asked["quest_id"].number(), call.asked["stage_id"].number())) {
        return call.refuse(kNoBattle);
    }
    if (!battle.isOpen && !battle.result.isNull()) return battle.result;
    Json answer = Json::Map();
    tellContest(call, answer, false);
    close(call, answer, 0);
    return answer;
}

}  // namespace world

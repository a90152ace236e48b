#include "server/Rows.h"
#include "tests/game/World/WorldFixture.h"

#include <climits>
#include <set>

namespace {

// A newcomer's way into the first quests, by requests alone.
class WorldBattleTest : public WorldFixture {
protected:
    WorldBattleTest() {
        player = ask("player/create_player")["player_id"].number();
        ask("auth/login");
    }

    static Json at(int quest, int stage) { return {{"quest_id", quest}, {"stage_id", stage}}; }
    Json begin(int quest, int stage) {
        Json scan = ask("quest/solo/scan", at(quest, stage));
        Json start = at(quest, stage);
        start["helpers"] = Json::List{1};
        start["deck_no"] = 1;
        ask("quest/solo/crack", start);
        return scan;
    }
    std::string stateOf(int quest, int stage) {
        for (const Json& entry : ask("quest/list")["quests"].list()) {
            if (entry["quest_id"].number() == quest && entry["stage_id"].number() == stage) {
                return entry["completed"].string();
            }
        }
        return "closed";
    }
    int energy() { return ask("auth/login")["stamina"]["stamina"].number(); }
    Json win(int quest, int stage) {
        begin(quest, stage);
        return ask("quest/solo/complete", at(quest, stage));
    }
};

}  // namespace

TEST_F(WorldBattleTest, TheBestThreeScoresStay) {
    for (int score : {6500, 2500, 9100, 1500}) {
        begin(65, 1);
        Json report = at(65, 1);
        report["total_score"] = score;
        report["field_score"] = score - 1000;
        report["statistics"] = Json{{"party", Json::List{Json{{"character_id", 1}}}}};
        ask("quest/solo/complete", report);
    }
    const Json stages = ask("quest/list")["score_attack_data"];
    ASSERT_EQ(stages.list().size(), 1u);
    std::string runs;
    for (const Json& run : stages[0]["self_ranking"].list())
        runs += std::to_string(run["total_score"].number()) + ":" + run["evaluation_id"].string() + " ";
    EXPECT_EQ(runs, "9100:2 6500:3 2500:5 ");
    EXPECT_EQ(stages[0]["self_ranking"][0]["clear_bonus"].number(), 1000);
    EXPECT_EQ(stages[0]["self_ranking"][0]["party"].string(), R"([{"character_id":1}])");
}

TEST_F(WorldBattleTest, TheProfileTellsTheHardestTurnAlsoOfALostBattle) {
    const struct {
        const char* end;
        std::int64_t damage;
        int hardest;
    } kBattles[] = {{"complete", 500, 500},
                    {"failure", 9000, 9000},
                    {"complete", 600, 9000},
                    {"abort", 5000000000, INT_MAX}};
    for (const auto& battle : kBattles) {
        begin(1, 1);
        Json report = at(1, 1);
        report["statistics"] = Json{{"damage_max_in_one_turn", battle.damage}};
        ask(std::string("quest/solo/") + battle.end, report);
        EXPECT_EQ(ask("profile/get")["max_damage"].number(), battle.hardest);
    }
}

TEST_F(WorldBattleTest, TheFirstStageOpensTheNext) {
    EXPECT_EQ(stateOf(1, 1), "new");
    EXPECT_EQ(stateOf(1, 2), "closed");
    Json helpers = ask("quest/solo/list_helper_candidates", at(1, 1));
    ASSERT_FALSE(helpers["helpmates"].list().empty());
    for (const Json& helper : helpers["helpmates"].list()) {
        for (const char* color : {"free", "red", "green", "blue", "yellow"}) {
            EXPECT_GT(helper["helper_units"][color]["character_id"].number(), 0) << color;
        }
    }

    Json scan = begin(1, 1);
    EXPECT_EQ(scan["stamina_cost"].number(), 3);
    ASSERT_EQ(scan["enemies"].map().size(), 2u);
    for (const auto& floor : scan["enemies"].map()) EXPECT_FALSE(floor.second.list().empty());
    EXPECT_EQ(energy(), 17);
    EXPECT_EQ(stateOf(1, 1), "unclear");

    Json answer = ask("quest/solo/complete", at(1, 1));
    const Json &before = answer["player"]["before"], &after = answer["player"]["after"];
    EXPECT_EQ(after["rank"].number(), 2);
    EXPECT_EQ(after["exp"].number(), 140) << "who begins gains as much again";
    EXPECT_EQ(answer["beginners_bonus"]["experience"].number(), 120);
    EXPECT_EQ(after["bits"].number() - before["bits"].number(), answer["acquired_bits"].number());
    EXPECT_EQ(answer["units"][0]["character_id"].number(), 7);
    EXPECT_EQ(answer["next_quest"].text(), "[{\"quest_id\":1,\"stage_id\":2}]");
    EXPECT_FALSE(answer["unlock_contents"]["unlocked"].list().empty());
    EXPECT_EQ(answer["helpers"][0]["player_id"].number(), 1);
    EXPECT_EQ(energy(), 21) << "a new rank fills it";
    EXPECT_EQ(stateOf(1, 1), "clear");
    EXPECT_EQ(stateOf(1, 2), "new");
    EXPECT_EQ(me().units.size(), 4u);
    server->change([this](World& world) { world.players[player].stages["1-3"].clears = 1; });
    EXPECT_NE(stateOf(1, 3), "closed") << "won when another stage still led there";
}

// Each says how: three by a stage's end, one by coming, one in a stage, one in a store. Wins from before a
// mission count.
TEST_F(WorldBattleTest, EveryTitleCanBeHad) {
    constexpr int kFarAndWide = 9, kLamplighter = 9;
    const std::pair<int, int> kWay[] = {{1, 1}, {1, 2}, {1, 3}, {2, 1}, {3, 1}, {3, 2}, {3, 3}, {13, 7}};
    for (const auto& [quest, stage] : kWay) {
        server->change([this](World& world) { world.players[player].stamina = 20; });
        win(quest, stage);
    }
    server->change([this](World& world) {
        world.players[player].missions.clear();
        world.players[player].bits = 30000;
    });
    ask("stores/trade", {{"product_id", kLamplighter}, {"trade_count", 1}});
    for (int day = 0; day < 7; ++day) {
        now += 86400;
        ask("auth/login");
    }
    ask("mission/bulk_receive_achievements", {{"category_id", kFarAndWide}});
    const world::Rows rows(folders().build + "masterdata/rows.txt");
    std::set<int> all;
    for (const world::Rows::Row& title : rows.all("titles")) all.insert(title.number("title_id"));
    EXPECT_EQ(all.size(), 6u);
    EXPECT_EQ(me().ownedTitles, all);
}

// It asks for a helper of one's own, and for a stage that comes again and shows no score in between.
TEST_F(WorldBattleTest, EveryLoopOnOfferCanBeHad) {
    const std::set<std::string> withoutLoops = {"raid",     "ranking",        "traversal",      "total_war",
                                                "accessor", "daily_accessor", "weekly_accessor"};
    const world::Rows rows(folders().build + "masterdata/rows.txt");
    int loops = 0;
    for (const world::Rows::Row& stage : rows.all("stages", {{"autoplay_status", 2}})) {
        const world::Rows::Row quest = rows.one("quests", {{"quest_id", stage.number("quest_id")}});
        const std::string target = stage.text("stage_target");
        const bool isForOne = target == "everyone" || target == "singleonly";
        if (!isForOne || withoutLoops.count(quest.text("quest_type")) != 0) continue;
        const bool hasOwnHelper = quest.number("help_myself") > 0 && quest.number("max_three_units") == 0 &&
                                  stage.number("help_unit_status_id") == 0;
        EXPECT_TRUE(hasOwnHelper && stage.text("completable_time") != "once" &&
                    stage.text("stage_type") != "score_attack")
            << quest.text("quest_id") << "-" << stage.text("stage_id");
        ++loops;
    }
    EXPECT_GT(loops, 0);
}

// Stages announce both: expert ones a lantern for a short time, the festival one for each fox that comes
// along.
TEST_F(WorldBattleTest, AnnouncedBonusesArePaid) {
    const world::Rows rows(folders().build + "masterdata/rows.txt");
    now = rows.all("quest_common_bonuses").front().date("start_date") + 86400;
    constexpr int kFox = 1, kOtter = 3;
    const struct {
        int quest, stage, leader;
        bool isExpert, isCompany;
    } kBattles[] = {{14, 1, kFox, false, false},
                    {14, 2, kFox, true, false},
                    {3, 1, kOtter, false, false},
                    {3, 2, kFox, true, true}};
    const std::string me = std::to_string(player);
    for (const auto& battle : kBattles) {
        server->change([this](World& world) { world.players[player].stamina = 20; });
        Json start = at(battle.quest, battle.stage);
        start["party"] = Json::List{Json{{"character_id", battle.leader}}};
        ask("quest/solo/scan", start);
        ask("quest/solo/crack", start);
        const Json result = ask("quest/solo/complete", start);
        const auto isLantern = [&](const char* bonus) {
            return result[bonus][me][0]["type"].string() == "item" &&
                   result[bonus][me][0]["value"].number() == 8;
        };
        EXPECT_EQ(isLantern("quest_common_bonus"), battle.isExpert) << battle.quest << "-" << battle.stage;
        EXPECT_EQ(isLantern("unit_formation_bonus"), battle.isCompany) << battle.quest << "-" << battle.stage;
    }
}

TEST_F(WorldBattleTest, AKillInTheLockedGardenLosesAndDoublesNothing) {
    win(1, 1);
    win(1, 2);
    Json golem = win(1, 3);  // leaves the key
    EXPECT_EQ(golem["clear_bonus"][std::to_string(player)][0]["type"].string(), "item");
    EXPECT_EQ(golem["items"]["garden_key"].number(), 1);
    win(4, 1);
    EXPECT_TRUE(win(4, 2).has("treasure"));
    EXPECT_FALSE(win(4, 2).has("treasure"));
    win(2, 1);  // once a day for nothing
    EXPECT_EQ(me().items["garden_key"], 1);

    const int full = energy();
    Json scan = ask("quest/solo/scan", at(2, 1));
    restart();
    EXPECT_EQ(ask("quest/solo/scan", at(2, 1)), scan);
    begin(2, 1);
    ask("quest/solo/crack", at(2, 1));  // the first answer got lost, and so did its token
    EXPECT_EQ(me().items["garden_key"], 0);
    EXPECT_EQ(energy(), full - scan["stamina_cost"].number());
    restart();
    EXPECT_EQ(ask("quest/solo/resume", at(2, 1))["continue_count"].number(), 0);

    Json first = ask("quest/solo/complete", at(2, 1));
    restart();
    EXPECT_EQ(ask("quest/solo/complete", at(2, 1)), first);
    EXPECT_EQ(me().bits, first["player"]["after"]["bits"].bigNumber());
    EXPECT_EQ(me().stages["2-1"].clears, 2);
    EXPECT_EQ(refusal("quest/solo/resume", at(2, 1)), -9000);
}

// Only a new start ends a battle, and whoever lost the answer of a start pays once.
TEST_F(WorldBattleTest, ALookAtAnotherStageEndsNothing) {
    win(1, 1);
    const int full = energy();
    Json first = ask("quest/solo/direct", at(1, 1));
    ask("quest/solo/scan", at(1, 2));
    EXPECT_EQ(ask("quest/solo/direct", at(1, 1)), first);
    EXPECT_EQ(energy(), full - 3);
    EXPECT_EQ(ask("quest/solo/resume", at(1, 1))["continue_count"].number(), 0);
    begin(1, 2);
    EXPECT_EQ(refusal("quest/solo/resume", at(1, 1)), -9000);
}

TEST_F(WorldBattleTest, QuestsByTheHourOpenByTheHour) {
    player = 99;
    const auto window = [this] {
        for (const Json& entry : ask("quest/list")["quests"].list())
            if (entry["quest_id"].number() == 28) return entry["start_date"].string();
        return std::string();
    };
    now = timeOf("2024-03-05 10:05:00");
    const std::time_t opens = timeOf(window());
    EXPECT_GE(opens, timeOf("2024-03-05 19:00:00"));
    EXPECT_EQ(refusal("quest/solo/scan", at(28, 1)), 2903);
    now = opens;
    ask("quest/solo/scan", at(28, 1));
    now += 3600;
    EXPECT_EQ(refusal("quest/solo/scan", at(28, 1)), 2903);
    EXPECT_NE(timeOf(window()), opens) << "the next evening's";
}

TEST_F(WorldBattleTest, ABeatenPartyGetsNothing) {
    begin(1, 1);
    EXPECT_EQ(ask("shop/continue")["polygons"]["polygon_handout"].number(), 4);
    const Player was = me();
    ask("quest/solo/failure", at(1, 1));
    const Player is = me();
    EXPECT_EQ(is.bits, was.bits);
    EXPECT_EQ(is.units.size(), was.units.size());
    EXPECT_EQ(refusal("quest/solo/resume", at(1, 1)), -9000);
}

TEST_F(WorldBattleTest, WhoMayNotEnterIsToldWhy) {
    EXPECT_EQ(refusal("quest/solo/scan", at(1, 3)), 2903);
    EXPECT_EQ(refusal("quest/solo/scan", at(1, 99)), 2903);
    server->change([this](World& world) { world.players[player].stages["1-3"].clears = 1; });
    begin(2, 1);  // today's free entry
    ask("quest/solo/failure", at(2, 1));
    ask("quest/solo/scan", at(2, 1));
    EXPECT_EQ(refusal("quest/solo/crack", at(2, 1)), 2914);
    EXPECT_EQ(energy(), 15);
    server->change([this](World& world) { world.players[player].stamina = 2; });
    EXPECT_EQ(refusal("quest/solo/scan", at(1, 1)), 2901);
    now += 300;
    ask("quest/solo/scan", at(1, 1));
    server->change([this](World& world) { world.players[player].folder_size = 2; });
    EXPECT_EQ(refusal("quest/solo/scan", at(1, 1)), 2003);
}

// Errands can be cleared three times a day, and the other quest can be begun once.
TEST_F(WorldBattleTest, ALimitCountsClearsOrStarts) {
    constexpr int kErrands = 20, kOnceADay = 23, kFriend = 98;
    player = 99;
    const auto plays = [this](int quest) {
        for (const Json& entry : ask("quest/list")["quests"].list())
            if (entry["quest_id"].number() == quest) return entry["daily_limit_count"]["play_count"].number();
        return -1;
    };
    begin(kOnceADay, 1);
    ask("quest/solo/abort", at(kOnceADay, 1));
    EXPECT_EQ(refusal("quest/solo/scan", at(kOnceADay, 1)), 2925);

    win(kErrands, 1);
    begin(kErrands, 1);
    ask("quest/solo/failure", at(kErrands, 1));
    EXPECT_EQ(plays(kErrands), 1);
    begin(kErrands, 1);
    now = timeOf("2024-03-06 02:00:00");
    EXPECT_EQ(plays(kErrands), 0);
    ask("quest/solo/complete", at(kErrands, 1));
    ask("quest/solo/complete", at(kErrands, 1));  // the first answer got lost
    EXPECT_EQ(plays(kErrands), 1) << "on the day on which it was cleared";

    Json room = at(kErrands, 1);
    room["host_id"] = kFriend;
    ask("quest/multi/scan", room);
    room["player_id"] = kFriend;
    room["helpers"] = Json::List{player};
    ask("quest/multi/scan", room);
    ask("quest/multi/crack", room);
    ask("quest/multi/complete", at(kErrands, 1));
    EXPECT_EQ(plays(kErrands), 1) << "the host's";
    for (int i = 0; i < 2; ++i) win(kErrands, 1);
    EXPECT_EQ(refusal("quest/solo/scan", at(kErrands, 1)), 2925);
}

TEST_F(WorldBattleTest, TeamsAndLentUnitsStay) {
    ask("unit/edit_deck", {{"current_deck_no", 1},
                           {"decks", Json::List{Json{{"deck_no", 1},
                                                     {"name", "Beta"},
                                                     {"members", Json::List{3, 2}},
                                                     {"weapon_sets", Json::List()}}}}});
    ask("unit/set_to_helper", {{"folder_unit_no", 2}, {"helper_type", "free"}});
    restart();
    Json login = ask("auth/login");
    EXPECT_EQ(login["player_status"]["status"]["current_deck_no"].number(), 1);
    EXPECT_EQ(login["player_status"]["status"]["helpers_folder_unit_no"]["free"].number(), 2);
    Json deck = login["units"]["deck"][1];
    EXPECT_EQ(deck["name"].string(), "Beta");
    EXPECT_EQ(deck["folder_unit_no_1"].number(), 3);
    EXPECT_TRUE(deck["folder_unit_no_3"].isNull());
    EXPECT_EQ(login["units"]["deck"].list().size(), 3u);
}

// Only a won battle counts, and once, however often it is reported.
TEST_F(WorldBattleTest, AUnitOnLoanCanBeHadThreeTimesADay) {
    auto onLoan = [this] { return ask("quest/solo/list_helper_candidates", at(1, 1))["rentals"]; };
    auto fight = [this](const char* ending) {
        begin(1, 1);
        Json battle = at(1, 1);
        battle["unit_rental_id"] = 1;
        ask(ending, battle);
        return ask(ending, battle);
    };
    fight("quest/solo/failure");
    ASSERT_EQ(onLoan().list().size(), 1u);
    EXPECT_EQ(onLoan()[0]["daily_count"].number(), 0);
    EXPECT_EQ(fight("quest/solo/complete")["rental"]["daily_count"].number(), 1);
    fight("quest/solo/complete");
    fight("quest/solo/complete");
    EXPECT_TRUE(onLoan().list().empty());
    now += 24 * 60 * 60;
    EXPECT_EQ(fight("quest/solo/complete")["rental"]["daily_count"].number(), 1);
}

TEST_F(WorldBattleTest, TwelvePartiesToCopy) {
    Json answer = ask("quest/clear_party", at(1, 1));
    const int segment = answer["rank_segment_id"].number();
    int higher = 0, equal = 0, lower = 0;
    for (const Json& party : answer["parties"].list()) {
        const int difference = party["rank_segment_id"].number() - segment;
        ++(difference > 0 ? higher : difference == 0 ? equal : lower);
        EXPECT_FALSE(party["party"].list().empty());
    }
    EXPECT_EQ(higher, 6);
    EXPECT_EQ(equal, 4);
    EXPECT_EQ(lower, 2);
}

#include "tests/game/World/WorldFixture.h"

class ContestTest : public WorldFixture {};

TEST_F(ContestTest, ABossWithoutHitPointsPaysOnce) {
    const Json boss = ask("raid/list")["list"][0];
    const Json which{{"raid_discovery_id", boss["raid_discovery_id"].number()}};
    Json damage = which;
    damage["damage"] = damage["total_damage"] = 1000;
    ask("raid/boost", which);
    for (int time = 0; time < 2; ++time) ask("raid/damage", damage);  // the first answer got lost
    Json seen = ask("raid/show", which);
    EXPECT_EQ(seen["hp"].bigNumber(), boss["hp"].bigNumber() - 1000);
    EXPECT_EQ(seen["raid_status"]["boosts"].number(), 2);
    const std::size_t closed = ask("raid/history")["history"].list().size();
    EXPECT_EQ(refusal("raid/collect", which), 3806) << "it still fights";
    damage["total_damage"] = boss["start_hp"].bigNumber() + 1000;
    ask("raid/damage", damage);
    EXPECT_EQ(refusal("raid/events", which), 3806);
    EXPECT_EQ(ask("raid/history")["history"].list().size(), closed + 1);
    const std::size_t gifts = ask("giftbox/unreceived_list").list().size();
    for (int time = 0; time < 2; ++time) {
        Json gains = ask("raid/collect", which);
        EXPECT_EQ(gains["links"].number(), 0);
        int chips = 0, points = 0;  // for taking part, the most damage, each point of it and the hour left
        for (const char* share : {"chips_participation", "chips_mvp"}) {
            EXPECT_GT(gains[share]["normal"].number(), 0) << share;
            chips += gains[share]["normal"].number() + gains[share]["boost"].number();
        }
        for (const char* share : {"points_damage", "points_remaining_minutes"}) {
            EXPECT_GT(gains[share]["normal"].number(), 0) << share;
            points += gains[share]["normal"].number() + gains[share]["boost"].number();
        }
        EXPECT_EQ(gains["raid_status"]["chips"].number(), chips);
        EXPECT_EQ(gains["raid_status"]["points"].number(), points);
        EXPECT_FALSE(gains.has("chips_discovery")) << "somebody else has found it";
        const Json milestones = gains["rewards"]["points"];
        ASSERT_EQ(milestones.list().size(), time == 0 ? 2u : 0u);
        if (time == 0) EXPECT_EQ(milestones[1]["gifts"][0]["title"].string(), "Bits x5000");
        EXPECT_EQ(ask("giftbox/unreceived_list").list().size(), gifts + 2);
    }
    EXPECT_FALSE(ask("raid/list")["list"].list().empty()) << "somebody has found another one";
}

TEST_F(ContestTest, ABoosterAloneIsNoAttack) {
    const Json boss = ask("raid/list")["list"][0];
    const Json which{{"raid_discovery_id", boss["raid_discovery_id"].number()}};
    const std::size_t closed = ask("raid/history")["history"].list().size();
    ask("raid/boost", which);
    const Json seen = ask("raid/list")["list"][0];
    EXPECT_TRUE(seen["participation"]["boost"].flag());
    EXPECT_EQ(seen["participants"].number(), boss["participants"].number());
    EXPECT_EQ(ask("raid/show", which)["participations"].list().size(), 3u);
    now = timeOf(boss["open_until"].string()) + 1;
    EXPECT_EQ(ask("raid/history")["history"].list().size(), closed);
    EXPECT_EQ(refusal("raid/collect", which), 3806);
}

TEST_F(ContestTest, RaidSuppliesThatAreFullCostNothing) {
    player = 99;
    const Json boss = ask("raid/list")["list"][0];
    const int polygons = me().polygons.polygon_handout, most = me().tickets;
    const auto refill = [&] {
        EXPECT_EQ(ask("shop/recharge_tickets")["tickets"].number(), most);
        ask("shop/recharge_boosts");
        return polygons - me().polygons.polygon_handout;
    };
    refill();
    const int spent = refill();
    EXPECT_EQ(refill(), spent);
    ask("raid/boost", {{"raid_discovery_id", boss["raid_discovery_id"].number()}});
    server->change([&](World& world) {
        world.players.at(player).tickets = 1;
        world.players.at(player).tickets_at = now;
    });
    EXPECT_EQ(refill(), spent + 2);
}

// The finder pays with energy, helpers with tickets from their second attack on.
TEST_F(ContestTest, AnAttackIsPaidAndCountedOnce) {
    player = 99;
    const Json others = ask("raid/list")["list"][0];
    const auto at = [](const Json& boss, std::int64_t damage = 0) {
        return Json{{"quest_id", boss["quest_id"].number()},
                    {"stage_id", boss["stage_id"].number()},
                    {"raid_discovery_id", boss["raid_discovery_id"].number()},
                    {"damage", damage},
                    {"total_damage", damage}};
    };
    const int energy = me().stamina, tickets = me().tickets;
    for (int attack = 0; attack <= tickets; ++attack) {
        EXPECT_EQ(ask("quest/solo/scan", at(others))["raid_data"]["hp"].bigNumber(),
                  others["hp"].bigNumber() - 700 * attack);
        Json begun;
        for (int time = 0; time < 2; ++time)
            begun = ask("quest/solo/crack", at(others));  // an answer got lost
        EXPECT_EQ(begun["raid_data"]["raid_status"]["tickets"].number(), tickets - attack);
        ask("raid/damage", at(others, 500));
        Json end;
        for (int time = 0; time < 2; ++time) end = ask("quest/solo/failure", at(others, 700))["raid_data"];
        EXPECT_EQ(end["current_damage"].bigNumber(), 700);
        EXPECT_EQ(end["total_damage"].bigNumber(), 700 * (attack + 1));
        EXPECT_EQ(end["hp"].bigNumber(), others["hp"].bigNumber() - 700 * (attack + 1));
    }
    EXPECT_EQ(me().stamina, energy);
    ask("quest/solo/scan", at(others));
    EXPECT_EQ(refusal("quest/solo/crack", at(others)), 2952);
    now += 1800;  // one comes back
    ask("quest/solo/crack", at(others));
    EXPECT_EQ(me().tickets, 0);

    Json anywhere{{"quest_id", 61}, {"stage_id", 2}, {"raid_discovery_id", 0}};
    const Json own = ask("quest/solo/scan", anywhere)["raid_data"];
    EXPECT_EQ(own["player_id"].number(), player);
    EXPECT_EQ(ask("quest/solo/scan", anywhere)["raid_data"], own) << "found once";
    EXPECT_EQ(refusal("quest/solo/crack", anywhere), 3805);
    const int before = ask("quest/solo/scan", at(own))["stamina_cost"].number();
    EXPECT_GT(before, 0);
    const int full = me().stamina;
    ask("quest/solo/crack", at(own));
    EXPECT_EQ(me().stamina, full - before);
    ask("quest/solo/complete", at(own, own["hp"].bigNumber() + 1));
    EXPECT_EQ(refusal("quest/solo/scan", at(own)), 3805) << "beaten";
    EXPECT_GT(ask("raid/collect", at(own))["chips_discovery"]["normal"].number(), 0);
}

TEST_F(ContestTest, ABattleElsewhereCallsABoss) {
    const Json coast{{"quest_id", 4}, {"stage_id", 1}};
    const auto fight = [&] {
        ask("quest/solo/scan", coast);
        ask("quest/solo/crack", coast);
        return ask("quest/solo/complete", coast)["raid_data"];
    };
    player = 99;
    const Json found = fight();
    EXPECT_EQ(found["raid_id"].number(), 1);
    EXPECT_EQ(found["discovery"]["player_id"].number(), player);
    EXPECT_GT(found["discovery"]["start_hp"].bigNumber(), 0);
    Json at{{"quest_id", found["discovery"]["quest_id"].number()},
            {"stage_id", found["discovery"]["stage_id"].number()},
            {"raid_discovery_id", found["discovery"]["raid_discovery_id"].number()}};
    ask("quest/solo/scan", at);
    const Json again = fight();
    EXPECT_TRUE(again.isNull() || again["discovery"]["stage_id"] != at["stage_id"])
        << "that one still fights";
}

// What the last ones bring is still paid.
TEST_F(ContestTest, NoBossComesOnceTheRaidIsOver) {
    player = 99;
    const Json coast{{"quest_id", 4}, {"stage_id", 1}}, anywhere{{"quest_id", 61}, {"stage_id", 2}};
    const auto isCalled = [&] {
        ask("quest/solo/scan", coast);
        ask("quest/solo/crack", coast);
        return !ask("quest/solo/complete", coast)["raid_data"].isNull();
    };
    now = std::time(nullptr);
    EXPECT_TRUE(isCalled());
    EXPECT_FALSE(ask("raid/list")["list"].list().empty());
    now += 14 * 86400;
    EXPECT_TRUE(ask("raid/list")["list"].list().empty());
    EXPECT_EQ(refusal("quest/solo/scan", anywhere), 3805);
    EXPECT_FALSE(isCalled());
    const Json beaten = ask("raid/history")["history"][0];
    EXPECT_GT(ask("raid/collect", beaten)["chips_participation"]["normal"].number(), 0);
}

TEST_F(ContestTest, ABoardCostsEnergy) {
    player = 99;
    for (const auto& [board, lines] : {std::pair(71, 8), std::pair(72, 10), std::pair(73, 12)})
        EXPECT_EQ(ask("traversal/reward_list", {{"quest_id", board}})["traversal_reward_list"]
                      .list()
                      .back()["line"]
                      .number(),
                  lines);
    Json answer = ask("traversal/challenge", {{"quest_id", 71}, {"traversal_schedule_id", 1}});
    EXPECT_EQ(answer["traversals"][0]["in_progress"].number(), 1);
    EXPECT_EQ(ask("auth/login")["quests"]["traversals"], answer["traversals"]) << "it is still there";
    int left = answer["stamina"]["stamina"].number();
    while (left >= 5) left = ask("traversal/challenge", {{"quest_id", 71}})["stamina"]["stamina"].number();
    EXPECT_EQ(refusal("traversal/challenge", {{"quest_id", 71}}), 2901);
}

// Three cells in a row, each by units that then rest until their cell is reset.
TEST_F(ContestTest, ALineOfABoardPaysOnce) {
    player = 99;
    const auto at = [](int stage, Json more = Json::Map()) {
        more["quest_id"] = 71;
        more["stage_id"] = stage;
        return more;
    };
    const auto deck = [](int first) {
        Json numbers = Json::List();
        for (int i = 0; i < 4; ++i) numbers.add(Json(first + i));
        return Json{{"deck", numbers}};
    };
    EXPECT_EQ(refusal("traversal/scan", at(1)), 2903) << "nobody has begun it";
    ask("traversal/challenge", {{"quest_id", 71}});
    Json end;
    for (int round = 0; round < 2; ++round) {
        for (int stage = 1; stage <= 3; ++stage) {
            if (round == 1 && stage != 2) continue;
            EXPECT_FALSE(ask("traversal/scan", at(stage))["enemies"].map().empty());
            ask("traversal/crack", at(stage, deck(4 * stage)));
            end = ask("traversal/complete", at(stage));
            const bool isNewLine = round == 0 && stage == 3;
            EXPECT_EQ(end["receive_traversal_rewards"].list().size(), isNewLine ? 1u : 0u) << round << stage;
        }
        EXPECT_EQ(end["traversals"][0]["line"].number(), 1);
        EXPECT_EQ(end["traversals"][0]["stages"].list().size(), 9u);
        EXPECT_NE(refusal("traversal/crack", at(4, deck(9))), 0) << "they rest";
        const Json reset = ask("traversal/reset", at(2));
        EXPECT_EQ(reset["traversals"][0]["line"].number(), 0);
        EXPECT_EQ(reset["traversals"][0]["stages"][1]["completed"].string(), "reset");
    }
}

// Marks begin at 0, 10000, 20000 … points.
TEST_F(ContestTest, ScoresBringMarksAndAPlace) {
    player = 99;
    const auto race = [&](const char* end, int score) {
        const Json battle{{"quest_id", 64}, {"stage_id", 1}, {"total_score", score}};
        ask("quest/solo/scan", battle);
        ask("quest/solo/crack", battle);
        return ask(std::string("quest/solo/") + end, battle)["ranking_data"];
    };
    const auto own = [&] {
        const Json tables = ask("quest/ranking", {{"quest_id", 64}});
        std::map<int, std::int64_t> scores;
        for (const Json& entry : tables["all"]["top10"].list())
            scores[entry["player_id"].number()] = entry["score"].bigNumber();
        for (const Json& entry : tables["group"]["top10"].list()) {
            const auto known = scores.find(entry["player_id"].number());
            if (known != scores.end()) EXPECT_EQ(entry["score"].bigNumber(), known->second);
        }
        int found = 0;
        for (const Json& entry : tables["group"]["periphery"].list())
            found += entry["player_id"].number() == player;
        return found;
    };
    EXPECT_EQ(race("failure", 0)["new_ranking"].number(), 0) << "that isn't a place";
    EXPECT_EQ(own(), 0);
    const Json first = race("complete", 21000), worse = race("complete", 20000),
               better = race("complete", 60000);
    EXPECT_TRUE(first["is_high_score"].flag());
    EXPECT_EQ(first["gifts"].list().size(), 3u);
    EXPECT_EQ(first["gifts_next"][0]["evaluation_id"].number(), 3);
    EXPECT_FALSE(worse["is_high_score"].flag());
    EXPECT_TRUE(worse["gifts"].list().empty());
    EXPECT_EQ(better["old_ranking"], first["new_ranking"]);
    EXPECT_EQ(better["new_ranking"].number(), 2);
    EXPECT_EQ(better["ranking_list"][0]["ranking"].number(), 3) << "who has been passed";
    EXPECT_EQ(own(), 1);
    EXPECT_EQ(ask("quest/list")["ranking_data"]["score"].bigNumber(), 60000);
}

// Others see the party that has fought, also after another battle.
TEST_F(ContestTest, EntriesShowWhoHasFought) {
    player = 99;
    const auto fight = [&](Json battle, int fighter) {
        battle["party"] = Json::List{Json{{"player_id", player}, {"character_id", fighter}, {"level", 50}},
                                     Json{{"player_id", 3}, {"character_id", 4}, {"level", 9}}};
        ask("quest/solo/scan", battle);
        ask("quest/solo/crack", battle);
        ask("quest/solo/complete", battle);
    };
    const auto fighterIn = [&](const Json& entries) {
        for (const Json& entry : entries.list()) {
            if (entry["player_id"].number() != player) continue;
            EXPECT_EQ(entry["party"].list().size(), 2u);
            EXPECT_EQ(entry["party"][0]["owner"].number(), player);
            EXPECT_EQ(entry["party"][1]["owner"].number(), 3);
            return entry["party"][0]["character_id"].number();
        }
        return 0;
    };
    ask("auth/login");
    const Json boss = ask("raid/list")["list"][0];
    fight({{"quest_id", 64}, {"stage_id", 1}, {"total_score", 21000}}, 2);
    fight({{"quest_id", 64}, {"stage_id", 1}, {"total_score", 20000}}, 6);
    fight({{"quest_id", boss["quest_id"].number()},
           {"stage_id", boss["stage_id"].number()},
           {"raid_discovery_id", boss["raid_discovery_id"].number()},
           {"damage", 700}},
          10);
    restart();
    EXPECT_EQ(fighterIn(ask("quest/ranking", {{"quest_id", 64}})["group"]["periphery"]), 2);
    EXPECT_EQ(fighterIn(ask("raid/show", boss)["participations"]), 10);
}

TEST_F(ContestTest, ARaceIsCountedAndThenShownUntilItsTableCloses) {
    player = 99;
    const Json race{{"quest_id", 64}, {"stage_id", 1}, {"total_score", 71000}};
    const auto entry = [&] {
        for (const Json& quest : ask("quest/list")["quests"].list()) {
            if (quest["quest_id"].number() == 64) return quest;
        }
        return Json();
    };
    ask("quest/solo/scan", race);
    ask("quest/solo/crack", race);
    ask("quest/solo/complete", race);
    now = timeOf(entry()["end_date"].string()) + 3600;
    EXPECT_FALSE(entry().isNull());
    EXPECT_EQ(ask("quest/list")["ranking_data"]["is_fixed"].number(), 0);
    EXPECT_EQ(refusal("quest/solo/scan", race), 2903);
    now += 86400;
    EXPECT_FALSE(entry().isNull());
    const Json result = ask("quest/list")["ranking_data"];
    EXPECT_EQ(result["is_fixed"].number(), 1);
    EXPECT_EQ(result["total_ranking"].number(), 2);
    EXPECT_EQ(result["ranking_title_id"].number(), 1);
    EXPECT_EQ(ask("auth/login")["player_status"]["status"]["ranking_title_id"].number(), 1);
    now += 7 * 86400;
    EXPECT_TRUE(entry().isNull());
}

TEST_F(ContestTest, UnitsRaiseTheScoreOfAStage) {
    player = 99;
    Json battle{{"quest_id", 65}, {"stage_id", 1}, {"field_score", 1234}, {"total_score", 1234}};
    const int yellow = 7;
    battle["party"] = Json::List();
    battle["party"].add(Json{{"player_id", player}, {"character_id", yellow}});
    ask("quest/solo/scan", battle);
    ask("quest/solo/crack", battle);
    EXPECT_EQ(ask("quest/solo/complete", battle)["score_attack_data"]["score"].number(), 1234 + 124);
}

// Gauges end at 100, 250, 450 and 1000.
TEST_F(ContestTest, BattlesFillTheGaugesOfAnEvent) {
    player = 99;
    const Json event{{"defrag_ops_schedule_id", 2}};
    const auto at = [&](Json more) {
        more["quest_id"] = 1;
        more["stage_id"] = 2;
        return more;
    };
    Json party = Json::List();
    for (int owner : {99, 99, 99, 1}) party.add(Json{{"player_id", owner}, {"character_id", 7}});
    const std::size_t gifts = ask("giftbox/unreceived_list").list().size();
    ask("quest/solo/scan", at(Json::Map()));
    ask("quest/solo/crack", at({{"party", party}}));
    const Json told = ask("quest/solo/complete", at(Json::Map()))["defrag_ops_points"][0];
    const auto points = told["after_point"].bigNumber();
    EXPECT_EQ(told["before_point"].number(), 0);
    EXPECT_GE(points, 140) << "at least 35 from each unit, the helper's, too";
    EXPECT_LT(points, 250);
    EXPECT_EQ(told["after_achievement_gauge"].number(), 1);
    EXPECT_EQ(told["next_reward"]["gauge"].number(), 2);
    EXPECT_EQ(told["rewards"].list().size(), 1u) << "what the full gauge has brought, not the next one";
    Json rewards = ask("quest/defrag_reward_list", event);
    EXPECT_EQ(rewards["point"].bigNumber(), points);
    EXPECT_EQ(rewards["rewards"][0]["remaining_points"].number(), 0);
    EXPECT_EQ(rewards["rewards"][1]["remaining_points"].bigNumber(), 250 - points);
    EXPECT_EQ(ask("giftbox/unreceived_list").list().size(), gifts + 1);
}

#include "tests/game/World/WorldFixture.h"

class TotalWarTest : public WorldFixture {
protected:
    TotalWarTest() { player = 99; }

    static Json boss(Json more = Json::Map()) {
        more["quest_id"] = 81;
        more["stage_id"] = 2;
        return more;
    }
    std::int64_t horns() const { return me().items.at("storm_horn"); }
    std::int64_t shells() const { return me().items.at("echo_shell"); }
    Json fight(const std::string& end, std::int64_t damage) {
        ask("totalwar/quest/scan", boss());
        ask("totalwar/quest/crack", boss({{"corps_no", 1}}));
        return ask("totalwar/quest/" + end, boss({{"damage", damage}}));
    }
};

TEST_F(TotalWarTest, AGiantFallsOverSeveralBattles) {
    const Json seen = ask("totalwar/show", boss());
    EXPECT_GT(seen["player_total_war_discovery_id"].number(), 0);
    EXPECT_EQ(seen["corps"].list().size(), 2u);
    EXPECT_EQ(seen["hp"].bigNumber(), 1000000);

    const Json lost = fight("failure", 400000);
    EXPECT_TRUE(lost["new_record"].flag());
    EXPECT_EQ(lost["current_damage"].bigNumber(), 400000);
    EXPECT_FALSE(lost.has("rewards"));
    EXPECT_FALSE(fight("abort", 300000)["new_record"].flag());
    const Json state = ask("totalwar/list")["list"][1];
    EXPECT_EQ(state["hp"].bigNumber(), 300000);
    EXPECT_EQ(state["max_damage"].bigNumber(), 400000);
    EXPECT_EQ(state["count"].number(), 2);

    Json won = fight("complete", 350000);
    won = ask("totalwar/quest/complete", boss({{"damage", 350000}}));  // the answer got lost
    EXPECT_EQ(won["chips"].number(), 100);
    EXPECT_EQ(won["rewards"]["defeat"]["items"][0]["item_id"].number(), 17);
    EXPECT_EQ(won["total_war_data"]["total_war_status"]["chips"].number(), 100);
    EXPECT_EQ(me().items.at("gold_tide_comet"), 3) << "she had one, and prizes come once";
    EXPECT_EQ(refusal("totalwar/quest/scan", boss()), 3806);
    now += 86400;
    EXPECT_EQ(ask("totalwar/show", boss())["hp"].bigNumber(), 1000000) << "another one";
}

TEST_F(TotalWarTest, AStartIsPaidOnceWithEnergyAndItems) {
    ask("auth/login");
    const int energy = me().stamina;
    const std::int64_t hornsBefore = horns(), shellsBefore = shells();
    ask("totalwar/quest/scan", boss());
    Json begun;
    for (int time = 0; time < 2; ++time)  // an answer got lost
        begun = ask("totalwar/quest/crack", boss({{"corps_no", 1}, {"use_kill_mode", true}}));
    EXPECT_EQ(begun["total_war_data"]["overkill_item_count"].bigNumber(), hornsBefore - 1);
    EXPECT_EQ(horns(), hornsBefore - 1);
    EXPECT_EQ(shells(), shellsBefore);
    EXPECT_EQ(me().stamina, energy - 5);
    restart();
    EXPECT_EQ(ask("totalwar/quest/resume", boss())["corps"]["corps_no"].number(), 1);

    for (std::int64_t left = shells(); left > 0; --left) {
        ask("totalwar/quest/scan", boss());
        ask("totalwar/quest/crack", boss({{"corps_no", 1}, {"reattack", true}}));
        ask("totalwar/quest/failure", boss({{"damage", 10}}));
    }
    const int left = me().stamina;
    ask("totalwar/quest/scan", boss());
    EXPECT_EQ(refusal("totalwar/quest/crack", boss({{"reattack", true}})), 9905);
    EXPECT_EQ(me().stamina, left) << "who lacks the item pays nothing";
}

// The game has ended between its start and its report.
TEST_F(TotalWarTest, ARepetitionThatNeverHappenedCostsNothing) {
    ask("auth/login");
    fight("failure", 400);
    const Json before = ask("totalwar/show", boss());
    const std::int64_t hornsBefore = horns(), shellsBefore = shells();
    const int energy = me().stamina;
    const auto repeat = [this] {
        ask("totalwar/quest/scan", boss({{"reattack", true}}));
        ask("totalwar/quest/crack", boss({{"corps_no", 1}, {"reattack", true}, {"use_kill_mode", true}}));
    };
    repeat();
    EXPECT_EQ(me().stamina, energy - 5);
    restart();
    EXPECT_EQ(ask("auth/login")["stamina"]["stamina"].number(), energy);
    EXPECT_EQ(horns(), hornsBefore);
    EXPECT_EQ(shells(), shellsBefore);
    EXPECT_EQ(ask("totalwar/show", boss()).text(), before.text());
    EXPECT_EQ(refusal("totalwar/quest/failure", boss({{"damage", 400}, {"reattack", true}})), -9000);

    ask("totalwar/quest/scan", boss({{"reattack", true}}));
    ask("totalwar/quest/crack", boss({{"corps_no", 1}, {"reattack", true}}));
    server->change([this](World& world) {
        world::Battle& old = world.players[player].battle;  // as older versions have stored it
        old.paidEnergy = 0;
        old.paidItems.clear();
    });
    EXPECT_EQ(ask("auth/login")["stamina"]["stamina"].number(), energy);
    EXPECT_EQ(shells(), shellsBefore);
    repeat();
    ask("totalwar/quest/failure", boss({{"damage", 400}, {"reattack", true}}));
    ask("auth/login");
    EXPECT_EQ(shells(), shellsBefore - 1) << "that one has happened";
    EXPECT_EQ(ask("totalwar/list")["list"][1]["hp"].bigNumber(), 1000000 - 800);
}

TEST_F(TotalWarTest, TheStrongestCorpsOpensEnemies) {
    const auto corps = [](int number, int hp) {
        const Json unit{{"union_no", 1}, {"total_hp", hp}};
        return Json{{"corps_no", number},
                    {"teams", Json::List{Json{{"team_no", 1}, {"union_units", Json::List{unit, unit}}}}}};
    };
    ask("totalwar/save_corps", {{"corps", Json::List{corps(2, 70000)}}});
    ask("totalwar/save_corps", {{"corps", Json::List{corps(3, 10000)}}});
    EXPECT_EQ(ask("totalwar/list")["total_war_status"]["max_hp"].number(), 140000);
    const Json all = ask("totalwar/get_corps");
    ASSERT_EQ(all.list().size(), 3u);
    EXPECT_EQ(all[0]["corps_name"].string(), "Tidebreakers") << "nobody has changed the first";
}

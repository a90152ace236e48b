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
    for (int time = 0; time < 2; ++time) {
        Json gains = ask("raid/collect", which);
        EXPECT_EQ(gains["links"].number(), 0);
        EXPECT_GT(gains["chips_participation"]["boost"].number(), 0);
        EXPECT_EQ(gains["raid_status"]["chips"].number(),
                  2 * gains["chips_participation"]["normal"].number());
    }
    EXPECT_FALSE(ask("raid/list")["list"].list().empty()) << "somebody has found another one";
}

TEST_F(ContestTest, ABoardCostsEnergy) {
    player = 99;
    Json answer = ask("traversal/challenge", {{"quest_id", 71}, {"traversal_schedule_id", 1}});
    EXPECT_EQ(answer["traversals"][0]["in_progress"].number(), 1);
    EXPECT_EQ(ask("auth/login")["quests"]["traversals"], answer["traversals"]) << "it is still there";
    int left = answer["stamina"]["stamina"].number();
    while (left >= 5) left = ask("traversal/challenge", {{"quest_id", 71}})["stamina"]["stamina"].number();
    EXPECT_EQ(refusal("traversal/challenge", {{"quest_id", 71}}), 2901);
}

TEST_F(ContestTest, ThePlayerStandsAmongThoseAroundHim) {
    Json rankings = ask("quest/ranking", {{"quest_id", 64}});
    for (const char* list : {"all", "group"}) {
        int own = 0;
        for (const Json& entry : rankings[list]["periphery"].list())
            own += entry["player_id"].number() == player;
        EXPECT_EQ(own, 1) << list;
        EXPECT_EQ(rankings[list]["top10"].list().size(), 10u);
    }
}

#include "tests/game/World/WorldFixture.h"

#include <set>

namespace {

class WorldDrawTest : public WorldFixture {
protected:
    Json gachaOf(int id) {
        for (const Json& gacha : ask("gacha/list")["gacha_list"].list()) {
            if (gacha["gacha_id"].number() == id) return gacha;
        }
        return {};
    }
    static Json option(int gacha, const char* pattern) {
        return {{"gacha_id", gacha}, {"gacha_pattern", pattern}};
    }
    void change(const std::function<void(Player&)>& function) {
        server->change([&](World& world) { function(world.players.at(player)); });
    }
};

}  // namespace

TEST_F(WorldDrawTest, TheFirstEggComesOnce) {
    player = ask("player/create_player")["player_id"].number();
    ask("auth/login");
    change([](Player& newcomer) { newcomer.tutorial_progress = world::tutorial::kNamed; });
    ASSERT_EQ(ask("auth/login")["gacha"][0]["gacha_id"].number(), 8);
    const Json answer = ask("gacha/rare/draw", option(8, "first"));
    EXPECT_EQ(answer["units"].list().size(), 1u);
    EXPECT_EQ(answer["units"][0]["character_id"].number(), 7);
    EXPECT_EQ(answer["units"][0]["level"].number(), 5) << "better than the leader whose place he takes";
    EXPECT_EQ(answer["original_units"].text(), R"([{"character_id":7}])");
    EXPECT_EQ(me().tutorial_progress, world::tutorial::kTeamMissing);
    EXPECT_EQ(me().units.size(), 4u);
    EXPECT_EQ(refusal("gacha/rare/draw", option(8, "first")), -9999);
    EXPECT_TRUE(gachaOf(8).isNull());
}

TEST_F(WorldDrawTest, EachDrawIsPaid) {
    player = 99;
    ask("auth/login");
    change([](Player& mira) { mira.polygons = {40, 0, 20, 0}; });
    const Json ten = ask("gacha/rare/draw", option(2, "multiple"));
    EXPECT_EQ(ten["original_units"].list().size(), 10u);
    EXPECT_EQ(ten["units"].list().back()["is_settle"].number(), 1);
    EXPECT_EQ(ten["polygons"]["polygon"].number(), 10);
    EXPECT_EQ(ten["bonuses"].map().size(), 1u);
    EXPECT_EQ(refusal("gacha/rare/draw", option(4, "paid")), 3000) << "given ones don't count";
    EXPECT_EQ(refusal("gacha/rare/draw", option(2, "multiple")), 3000);
    const std::int64_t links = me().links;
    EXPECT_EQ(ask("gacha/normal/draw", option(3, "7"))["links"].bigNumber(), links - 700);
    const std::int64_t tickets = me().items["gacha_ticket"];
    EXPECT_EQ(ask("gacha/ticket/draw", option(1, "single"))["items"]["gacha_ticket"].bigNumber(),
              tickets - 1);
    change([](Player& mira) { mira.folder_size = 10; });
    EXPECT_EQ(refusal("gacha/ticket/draw", option(1, "single")), 2003);
}

// The Valley Call, the Tower Call and Two Wishes say so.
TEST_F(WorldDrawTest, AmongTenEggsIsARareOne) {
    player = 99;
    change([](Player& mira) { mira.polygons = {1000, 0, 0, 0}; });
    for (const int gacha : {2, 4, 6}) {
        const Json last = ask("gacha/rare/draw", option(gacha, "multiple"))["units"].list().back();
        EXPECT_EQ(last["is_settle"].number(), 1) << "draw " << gacha;
    }
}

TEST_F(WorldDrawTest, UnitsThatGrowByThemselvesTakeInNewOnes) {
    player = 99;
    ask("auth/login");
    change([](Player& mira) {
        mira.polygons.polygon = 1000;
        for (world::Unit& unit : mira.units) {
            unit.bug = 1;
            unit.is_auto_stack = true;
        }
    });
    const std::size_t before = me().units.size();
    const std::int64_t bits = me().bits;
    const Json rich = ask("gacha/rare/draw", option(2, "multiple"));
    EXPECT_EQ(rich["auto_stack_units"].list().size(), 10u);
    EXPECT_EQ(me().units.size(), before);
    ASSERT_FALSE(rich["enhanced_units"]["success"].list().empty());
    EXPECT_GT(rich["enhanced_units"]["success"][0]["bug"].number(), 1);
    EXPECT_LT(rich["bits"].bigNumber(), bits);

    change([](Player& mira) { mira.bits = 0; });
    const Json poor = ask("gacha/rare/draw", option(2, "multiple"));
    EXPECT_EQ(poor["units"].list().size(), 10u);
    EXPECT_FALSE(poor["enhanced_units"]["error"]["lacking_bits_folder_unit_nums"].list().empty());
}

TEST_F(WorldDrawTest, ADailyDrawComesBackTomorrow) {
    player = 99;
    ask("gacha/rare/draw", option(7, "morning"));
    EXPECT_EQ(gachaOf(7)["elements"][0]["limit_draw_time"].number(), 1);
    EXPECT_EQ(refusal("gacha/rare/draw", option(7, "morning")), -9999);
    now += 24 * 60 * 60;
    EXPECT_EQ(gachaOf(7)["elements"][0]["limit_draw_time"].number(), 0);
    ask("gacha/rare/draw", option(7, "morning"));
}

TEST_F(WorldDrawTest, OnlyWhoIsNamedComes) {
    player = 99;
    ask("auth/login");
    EXPECT_EQ(refusal("gacha/nominate/draw", option(5, "named")), -9999) << "nobody is named";
    Json picks = option(5, "named");
    picks["character_ids"] = Json::List{2, 9};
    EXPECT_EQ(refusal("gacha/nominate/set", picks), -9999) << "three are asked for";
    picks["character_ids"] = Json::List{2, 9, 9};
    EXPECT_EQ(refusal("gacha/nominate/set", picks), -9999) << "one of them twice";
    picks["character_ids"] = Json::List{2, 9, 35};
    ask("gacha/nominate/set", picks);
    restart();
    EXPECT_EQ(gachaOf(5)["recommend_character_ids"].text(), "[2,9,35]");
    for (int i = 0; i < 8; ++i) {
        const int came = ask("gacha/nominate/draw", option(5, "named"))["units"][0]["character_id"].number();
        EXPECT_TRUE(came == 2 || came == 9 || came == 35) << came;
    }
}

#include "tests/game/World/WorldFixture.h"

namespace {

class WorldCoopTest : public WorldFixture {
protected:
    WorldCoopTest() { player = kMira; }

    static constexpr int kMira = 99, kFriend = 98, kOther = 97;
    static Json by(int who, int host = kMira) {
        return {{"player_id", who}, {"host_id", host}, {"quest_id", 1}, {"stage_id", 3}};
    }
    const Player& of(int who) { return (world = server->getWorld()).players.at(who); }
    World world;
};

}  // namespace

TEST_F(WorldCoopTest, AllMeetTheSameEnemiesAndTheHostPays) {
    const Json first = ask("quest/multi/scan", by(kFriend));
    const Json second = ask("quest/multi/scan", by(kMira));
    EXPECT_FALSE(first["enemies"].map().empty());
    EXPECT_EQ(first["enemies"].text(), second["enemies"].text());
    EXPECT_EQ(first["quest_transaction_id"].string(), second["quest_transaction_id"].string());
    ask("quest/multi/scan", by(kOther));
    const int energyOfHost = of(kMira).stamina, energyOfFriend = of(kFriend).stamina;

    Json start = by(kMira);
    start["helpers"] = Json::List{kFriend, kOther};
    ask("quest/multi/crack", start);
    ask("quest/multi/crack", start);  // its answer got lost
    EXPECT_EQ(of(kMira).stamina, energyOfHost - second["stamina_cost"].number());
    EXPECT_EQ(of(kFriend).stamina, energyOfFriend);
    EXPECT_EQ(of(kOther).battle.number, 1);

    const Json won = ask("quest/multi/complete", by(kFriend));
    EXPECT_EQ(won["helpers"].list().size(), 2u);
    EXPECT_TRUE(won.has("clear_bonus"));
    EXPECT_EQ(ask("quest/multi/complete", by(kFriend)).text(), won.text()) << "it counts once";
    EXPECT_EQ(ask("quest/list", {{"player_id", kFriend}})["multiplay_count"].number(), 1);
    ask("quest/multi/abort", by(kOther));
    EXPECT_TRUE(of(kMira).battle.isOpen) << "the host's own is still to end";
    ask("quest/multi/failure", by(kMira));
    EXPECT_EQ(ask("quest/list")["multiplay_count"].number(), 0);

    // The next battle from the same room has enemies of its own.
    EXPECT_NE(ask("quest/multi/scan", by(kOther))["quest_transaction_id"].string(),
              first["quest_transaction_id"].string());
    EXPECT_EQ(refusal("quest/multi/scan", by(kMira, 5555)), -9000);
}

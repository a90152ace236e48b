#include "tests/game/World/WorldFixture.h"

#include <utility>

namespace {

class WorldFriendTest : public WorldFixture {
protected:
    void SetUp() override {
        player = ask("player/create_player")["player_id"].number();
        ask("auth/login");
    }
    void become(int rank) {
        server->change([&](World& world) { world.players.at(player).rank = rank; });
    }
    static std::vector<int> ids(const Json& list) {
        std::vector<int> players;
        for (const Json& entry : list.list()) players.push_back(entry["player_id"].number());
        return players;
    }
    using Ids = std::vector<int>;
};

}  // namespace

TEST_F(WorldFriendTest, NeighboursAskWhoeverHasComeFurther) {
    EXPECT_EQ(ask("mypage/get_badge_list")["friend_request_num"].number(), 0);
    become(2);
    EXPECT_EQ(ask("mypage/get_badge_list")["friend_request_num"].number(), 2);
    const Json received = ask("friend/list/received");
    ASSERT_EQ(ids(received), (Ids{2, 5}));
    EXPECT_EQ(received[0]["unread_flg"].number(), 1);
    EXPECT_EQ(received[0]["helper_unit"]["red"]["character_id"].number(), 1);
    EXPECT_EQ(ask("friend/list/received")[0]["unread_flg"].number(), 0) << "once";

    const Json request{{"request_id", received[0]["request_id"].number()}};
    const auto makeRoom = [this](int more) {
        server->change([&](World& world) { world.players.at(player).friend_expansion += more; });
    };
    makeRoom(-1000);
    EXPECT_EQ(refusal("friend/request/accept", request), 4001);
    makeRoom(1000);
    ask("friend/request/accept", request);
    EXPECT_EQ(refusal("friend/request/accept", request), 4901);
    EXPECT_EQ(ids(ask("friend/list/friend")), (Ids{2}));
    EXPECT_EQ(ids(ask("friend/list/received")), (Ids{5}));
    restart();
    EXPECT_EQ(ids(ask("quest/solo/list_helper_candidates")["friends"]), (Ids{2}));
    ask("friend/remove", {{"friend_id", 2}});
    EXPECT_EQ(ask("mypage/get_badge_list")["friend_request_num"].number(), 0) << "nobody asks again";
}

TEST_F(WorldFriendTest, WhoeverWasAskedIsAFriendAtTheNextLogin) {
    const auto send = [this](int to) {
        return ask("friend/request/send", {{"receiver_id", Json::List{to}}})[0];
    };
    EXPECT_FALSE(send(7)["is_sent"].flag());
    EXPECT_TRUE(send(7)["is_sent"].flag());
    EXPECT_EQ(refusal("friend/request/send", {{"receiver_id", Json::List{player}}}), 4000);
    send(8);
    const Json sent = ask("friend/list/sent");
    ASSERT_EQ(ids(sent), (Ids{7, 8}));
    ask("friend/request/cancel", {{"request_id", sent[1]["request_id"].number()}});
    ask("auth/login");
    EXPECT_EQ(ask("mypage/get_badge_list")["new_friend_num"].number(), 1);
    EXPECT_EQ(ids(ask("friend/list/friend")), (Ids{7}));
    EXPECT_TRUE(ids(ask("friend/list/sent")).empty());
    EXPECT_TRUE(send(7)["is_friend"].flag());
    EXPECT_EQ(ask("friend/favorite", {{"friend_id", 7}, {"favorite_flg", 1}})["favorite_flg"].number(), 1);
    for (int id : ids(ask("friend/list/candidate"))) EXPECT_TRUE(id != 7 && id != player);
    EXPECT_TRUE(ask("friend/search", {{"search_code", me().friend_code}}).list().empty());
}

TEST_F(WorldFriendTest, WhoIsPlayedAnswersForHimself) {
    constexpr int kTobin = 97;
    const int own = std::exchange(player, kTobin);
    ask("auth/login");
    player = own;
    ask("friend/request/send", {{"receiver_id", Json::List{kTobin}}});
    ask("auth/login");
    EXPECT_TRUE(ids(ask("friend/list/friend")).empty());
    EXPECT_EQ(ids(ask("friend/list/sent")), (Ids{kTobin}));
}

// Each has asked the other, and neither has seen the other's yes.
TEST_F(WorldFriendTest, TwoMaySayYesAtTheSameMoment) {
    const int one = player, other = ask("player/create_player")["player_id"].number();
    ask("friend/request/send", {{"receiver_id", Json::List{other}}});
    const auto received = [this](int by) {
        player = by;
        return Json{{"request_id", ask("friend/list/received")[0]["request_id"].number()}};
    };
    player = other;
    ask("friend/request/send", {{"receiver_id", Json::List{one}}});
    const Json others = received(other), ones = received(one);
    ask("friend/request/accept", ones);
    player = other;
    EXPECT_EQ(refusal("friend/request/accept", others), 0);
    EXPECT_EQ(ids(ask("friend/list/friend")), (Ids{one}));
}

TEST_F(WorldFriendTest, AnInvitationIsAGiftForBothOnce) {
    const auto giftsOf = [this](int id) { return server->getWorld().players.at(id).gifts.size(); };
    const int host = player;
    const Json code{{"invitation_code", me().invitation_code}};
    EXPECT_EQ(refusal("friend/accept_invitation", code), 4000) << "one's own";
    player = ask("player/create_player")["player_id"].number();
    const std::size_t before = giftsOf(player), hosts = giftsOf(host);
    ask("friend/accept_invitation", code);
    EXPECT_EQ(giftsOf(player), before + 1);
    EXPECT_EQ(giftsOf(host), hosts + 1);
    EXPECT_EQ(refusal("friend/accept_invitation", code), 4000);
    EXPECT_TRUE(ask("auth/login")["is_already_invited"].flag());
}

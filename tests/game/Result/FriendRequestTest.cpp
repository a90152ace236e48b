#include "Classes/View/Result/BattleResultFriendView.h"
#include "Classes/debug/OnScreen.h"
#include "tests/game/Result/WonBattle.h"
#include "tests/support/SentRequests.h"

class FriendRequestTest : public WonBattle {
protected:
    static std::string helper(int id, bool isFriend) {
        return R"({"player_id": )" + std::to_string(id) + R"(, "player_name": "P)" + std::to_string(id) +
               R"(", "as_friend": )" + (isFriend ? "true" : "false") +
               R"(, "helper_units": {"free": {"character_id": 1, "character_level": 3}}})";
    }
};

TEST_F(FriendRequestTest, WhoIsAskedSuccessfullyCantBeAskedAgain) {
    BattleResultFriendView* screen = BattleResultFriendView::create(
        clear(R"({"helpers": [)" + helper(7, false) + "," + helper(8, true) + "," + helper(9, false) + "]}"));
    show(screen);
    app->stepSeconds(1);
    EXPECT_TRUE(OnScreen::nodesNamed("friendButton2").empty()) << "a friend already";
    SentRequests requests;
    app->tap("applyAllBtn");
    app->tapText("OK");
    ASSERT_EQ(requests.count(), 1u);
    EXPECT_EQ(requests.last().path, "friend/request/send");
    EXPECT_EQ(requests.last().parameters["receiver_id"].asVector().size(), 3u);
    requests.last().answer(R"({"value": [{"receiver_id": 9, "is_sent": true}, {"receiver_id": 7},
                                         {"receiver_id": 8, "is_friend": true}]})");
    app->stepSeconds(1);
    EXPECT_NE(OnScreen::dialogText().find("P7 has your request. P8"), std::string::npos)
        << OnScreen::dialogText();
    app->tapText("OK");
    EXPECT_EQ(shown(), "BattleResultFriendView");
    EXPECT_TRUE(OnScreen::nodesNamed("friendButton1").empty());

    app->tap("friendButton3");
    app->tapText("OK");
    requests.last().answer(R"({"value": [{"receiver_id": 9}]})");
    app->stepSeconds(1);
    app->tapText("OK");
    app->stepSeconds(2);
    EXPECT_EQ(shown(), "list") << "nobody is left to ask";
}

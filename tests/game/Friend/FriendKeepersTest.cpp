#include "Classes/Keeper/Friend/FriendApprovalKeeper.h"
#include "Classes/Keeper/Friend/FriendInvitationKeeper.h"
#include "Classes/Keeper/Friend/FriendListKeeper.h"
#include "Classes/Keeper/Friend/FriendSearchKeeper.h"
#include "Classes/models/Unit/UnitModel.h"
#include "tests/game/Quest/QuestRows.h"
#include "tests/support/SentRequests.h"

#include <gmock/gmock.h>

#include <algorithm>

using testing::ElementsAre;

namespace {

struct Screen : FriendApprovalKeeper::Delegate, FriendSearchKeeper::Delegate, FriendListKeeper::Delegate {
    void successInquireReceived() override { told += "listed "; }
    void failInquireReceived(int) override {}
    void successAccept() override { told += "accepted "; }
    void failAccept(int code) override { told += std::to_string(code) + " "; }
    void successDeny() override { told += "denied "; }
    void failDeny(int code) override { told += std::to_string(code) + " "; }
    void successSearchFriend() override { told += "found "; }
    void failSearchFriend(int code) override { told += std::to_string(code) + " "; }
    void successSendRequest() override { told += "sent "; }
    void failSendRequest(int code) override { told += std::to_string(code) + " "; }
    void successMakeFavorite() override { told += "marked "; }
    void successRemoveFriend() override { told += "removed "; }
    void failRemoveFriend(int code) override { told += std::to_string(code) + " "; }

    std::string told;
};

class FriendKeepersTest : public QuestRows {
protected:
    void SetUp() override {
        QuestRows::SetUp();
        clear();
    }
    void TearDown() override {
        clear();
        QuestRows::TearDown();
    }
    static void clear() {
        for (auto* list : {&My::friends(), &My::friendsApplying(), &My::friendsApplied()}) list->clear();
    }
    static std::vector<int> ids(const Vector<FriendModel*>& list) {
        std::vector<int> players;
        for (const FriendModel* entry : list) players.push_back(entry->getPlayer()->getId());
        return players;
    }
    static bool hasNews() {
        const auto isNew = [](const FriendModel* entry) { return entry->isUnread(); };
        return std::any_of(My::friends().begin(), My::friends().end(), isNew) ||
               std::any_of(My::friendsApplied().begin(), My::friendsApplied().end(), isNew);
    }

    SentRequests server;
    Screen screen;
};

}  // namespace

TEST_F(FriendKeepersTest, requestsAreAcceptedOrGone) {
    const RefPtr<FriendApprovalKeeper> keeper = FriendApprovalKeeper::create();
    keeper->setDelegate(&screen);
    keeper->inquireReceived();
    server.last().answer(R"({"code": 0, "value": [
        {"player_id": 7, "player_name": "Wren", "rank": 12, "request_id": 70, "unread_flg": 1, "titles": 3,
         "helper_unit": {"free": null, "red": {"character_id": 1, "character_level": 3, "limit_plus": 5},
                         "blue": {"character_id": 999999, "character_level": 1}}},
        {"player_id": 8, "request_id": 80, "unread_flg": 1, "last_login_at": "2020-06-01 12:30:00"},
        {"player_id": 9, "request_id": 90, "unread_flg": 1}]})");
    ASSERT_THAT(ids(My::friendsApplied()), ElementsAre(7, 8, 9));
    FriendModel* wren = keeper->getReceives().front();
    EXPECT_EQ(wren->getPlayer()->getRank(), 12);
    EXPECT_EQ(wren->getLastPlay(), Quorvane::DateTime::max()) << "nobody knows when";
    EXPECT_EQ(keeper->getReceives().at(1)->getLastPlay(), date("2020-06-01 12:30:00"));
    ASSERT_TRUE(wren->getHelper(UnitColor::Red));
    EXPECT_EQ(wren->getHelper(UnitColor::Red)->getPlusLimit(), 104);
    EXPECT_FALSE(wren->getHelper(UnitColor::Blue)) << "the master data lack it";

    keeper->accept(wren);
    EXPECT_EQ(server.last().parameters.at("request_id").asInt(), 70);
    server.last().answer(R"({"code": 0})");
    EXPECT_EQ(server.last().path, "friend/list/friend");
    server.last().fail(-1);
    EXPECT_THAT(ids(My::friends()), ElementsAre(7));
    EXPECT_THAT(ids(My::friendsApplied()), ElementsAre(8, 9));
    EXPECT_FALSE(hasNews());

    keeper->deny(keeper->getReceives().front());
    server.last().answer(R"({"code": 5000})");
    EXPECT_THAT(ids(keeper->getReceives()), ElementsAre(8, 9));
    keeper->deny(keeper->getReceives().front());
    server.last().answer(R"({"code": 4901})");
    EXPECT_THAT(ids(keeper->getReceives()), ElementsAre(9));
    EXPECT_THAT(ids(My::friendsApplied()), ElementsAre(9));
    EXPECT_EQ(screen.told, "listed accepted 5000 4901 ");
}

TEST_F(FriendKeepersTest, friendsLeaveTheRequestsAndCanBeRemoved) {
    for (int id : {42, 43, 42}) {
        PlayerModel* player = PlayerModel::create();
        player->setId(id);
        My::friendsApplying().pushBack(FriendModel::create());
        My::friendsApplying().back()->setPlayer(player);
    }
    const RefPtr<FriendListKeeper> keeper = FriendListKeeper::create();
    keeper->setDelegate(&screen);
    keeper->inquireFriends();
    server.last().answer(R"({"code": 0, "value": [
        {"player_id": 42, "favorite_flg": 0, "unread_flg": 1}, {"player_id": 44, "favorite_flg": 1}]})");
    EXPECT_THAT(ids(My::friendsApplying()), ElementsAre(43, 42));
    const RefPtr<FriendModel> first = keeper->getFriends().front();
    EXPECT_TRUE(first->isUnread() && first->getType() == HelperType::Friend);

    keeper->makeFavorite(first, true);
    EXPECT_EQ(server.last().parameters.at("favorite_flg").asInt(), 1);
    server.last().answer(R"({"code": 0, "value": {"favorite_flg": 0}})");
    EXPECT_FALSE(first->isFavorite()) << "the answer decides";
    keeper->removeFriend(first);
    server.last().fail(-1);
    EXPECT_EQ(keeper->getFriends().size(), 2u);
    keeper->removeFriend(first);
    server.last().answer(R"({"code": 0})");
    EXPECT_THAT(ids(keeper->getFriends()), ElementsAre(44));
    EXPECT_THAT(ids(My::friends()), ElementsAre(44));
    EXPECT_EQ(screen.told, "marked -1 removed ");
}

TEST_F(FriendKeepersTest, profilesShowWhatTheirOwnersAllow) {
    const RefPtr<FriendListKeeper> keeper = FriendListKeeper::create();
    const RefPtr<FriendModel> other = FriendModel::create();
    other->setPlayer(PlayerModel::create());
    auto answer = [&](const std::string& value) {
        keeper->inquireProfileInfo(other);
        server.last().answer(R"({"code": 0, "value": )" + value + "}");
    };
    answer(R"({"max_damage": 1234567, "favorite_character_id": 5, "favorite_character_skin_id": 2,
               "display_settings": "{\"is_show_max_damage\": 1, \"is_show_friends\": \"0\"}"})");
    EXPECT_EQ(keeper->getMaxDamage(), 1234567);
    EXPECT_TRUE(keeper->isShowMaxDamage());
    EXPECT_FALSE(keeper->isShowFriends() || keeper->isShowStoryProgress());
    answer(R"({"favorite_character_id": 6, "favorite_character_skin_id": null, "display_settings": null})");
    EXPECT_EQ(keeper->getMaxDamage(), 0);
    EXPECT_EQ(keeper->getFavoriteSkinID(), 0);
    EXPECT_TRUE(keeper->isShowMaxDamage()) << "no settings came";
    answer(R"({"display_settings": "nonsense"})");
    EXPECT_FALSE(keeper->isShowMaxDamage());
}

TEST_F(FriendKeepersTest, onlyCodesOfNineDigitsAreSearched) {
    const RefPtr<FriendSearchKeeper> keeper = FriendSearchKeeper::create();
    keeper->setDelegate(&screen);
    for (const char* code : {"", "12345678", "1234567890", "12345678a", "1234 5678", "12345678\xb2"}) {
        screen.told.clear();
        keeper->searchFriend(code);
        EXPECT_EQ(screen.told, "4000 ") << code;
    }
    EXPECT_EQ(server.count(), 0u);
    keeper->searchFriend("012345678");
    EXPECT_EQ(server.last().parameters.at("search_code").asString(), "012345678");

    const RefPtr<FriendInvitationKeeper> invitation = FriendInvitationKeeper::create();
    My::player()->setInvitationCode("111222333");
    EXPECT_FALSE(invitation->isInvitationCodeValid("111222333")) << "the player's own";
    EXPECT_TRUE(invitation->isInvitationCodeValid("011222333"));
    EXPECT_FALSE(invitation->isInvitationCodeValid("11122233"));
}

TEST_F(FriendKeepersTest, outcomesOfARequest) {
    struct {
        const char* answer;
        const char* told;
        std::vector<int> asked;
    } cases[] = {
        {R"([{"receiver_id": 7}])", "sent ", {7}},
        {R"([])", "sent ", {}},
        {R"([{"receiver_id": 7}, {"receiver_id": 8, "is_friend": true}, {"receiver_id": 9}])", "4002 ", {7}},
        {R"([{"receiver_id": 7, "is_sent": true, "is_limit": true}])", "4003 ", {}},
        {R"([{"receiver_id": 7, "is_limit": true}])", "4001 ", {}},
    };
    const RefPtr<FriendSearchKeeper> keeper = FriendSearchKeeper::create();
    keeper->setDelegate(&screen);
    const RefPtr<FriendModel> somebody = FriendModel::create();
    somebody->setPlayer(PlayerModel::create());
    somebody->getPlayer()->setId(7);
    for (const auto& outcome : cases) {
        clear();
        screen.told.clear();
        keeper->sendRequest(somebody);
        EXPECT_EQ(server.last().parameters.at("receiver_id").asVector().at(0).asInt(), 7);
        server.last().answer(std::string(R"({"code": 0, "value": )") + outcome.answer + "}");
        EXPECT_EQ(screen.told, outcome.told) << outcome.answer;
        EXPECT_EQ(ids(My::friendsApplying()), outcome.asked) << outcome.answer;
    }
}

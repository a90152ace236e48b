#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/View/Coop/RoomFilterDialogLayer.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Team/Picker/TeamPickerView.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/debug/OnScreen.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/Storage/TemporaryStoreModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Input.h"
#include "platform/engine/runtime/Director.h"
#include "tests/support/WorldBox.h"

#include <gmock/gmock.h>

namespace {

using PlayMode = BattleInformationModel::PlayMode;
using Store = TemporaryStoreModel;

// Mira plays with others.
class RoomStartTest : public testing::Test {
protected:
    RoomStartTest() {
        Drelm::Framework::CCBI::CCBIAutoLoader::Init();
        app.signIn(99);
    }
    void open(PlayMode mode, BattleInformationModel::InvitationMode invitation = {}) {
        battle = BattleInformationModel::create();
        battle->setPlayMode(mode);
        battle->setInvitationMode(invitation);
        if (mode == PlayMode::Host) {
            battle->setArea(AreaModel::create(1));
            battle->setStage(StageModel::create(1, 1, nullptr));
        }
        engine::Director::getInstance()->runWithScene(
            MainScene::scene(TeamPickerView::create(TeamPickerKeeper::create(battle))));
    }
    int lobbyRequests() const { return app.server.countOf("common/photon"); }

    WorldBox app;
    RefPtr<BattleInformationModel> battle;
};

}  // namespace

// Start comes before the server has told where players meet. Later answers open nothing by themselves.
TEST_F(RoomStartTest, ARoomOpensWhenItIsAskedFor) {
    open(PlayMode::Host);
    app.step(2);
    app.tap("btn_Start");
    EXPECT_TRUE(LoadingLayer::isShowing());
    ASSERT_TRUE(app.waitUntil([] { return OnScreen::topScreen() == "CoopRoomView"; }));
    app.stepSeconds(1);
    EXPECT_EQ(lobbyRequests(), 1);
    EXPECT_FALSE(LoadingLayer::isShowing());

    engine::Director::getInstance()->getEventDispatcher()->dispatchCustomEvent("NOTIFY_TEAM_CHANGED");
    app.pressBack();
    ASSERT_TRUE(app.waitUntil([this] { return lobbyRequests() == 2; }));
    app.stepSeconds(2);
    EXPECT_EQ(OnScreen::topScreen(), "TeamPickerView");
}

// Who is invited comes by the host's friend code. The invitation goes out when the room is there.
TEST_F(RoomStartTest, AnInvitationLeadsToTheHost) {
    open(PlayMode::Host, BattleInformationModel::InvitationMode::Line);
    app.step(2);
    app.tap("btn_Start");
    ASSERT_TRUE(app.waitUntil([] { return OnScreen::topScreen() == "CoopRoomView"; }));
    EXPECT_EQ(battle->getRoomPassword(), My::player()->getFriendCode());
    EXPECT_TRUE(battle->getRoomPasswordEnabled());
    const auto* kept = Store::create("SELECTED_QUEST");
    ASSERT_TRUE(kept);
    EXPECT_EQ(engine::lookup(kept->getValueAsMap(), "area_id").asInt(), 1);
}

TEST_F(RoomStartTest, GuestsFindTheirFriendsByAPassword) {
    open(PlayMode::Guest);
    app.stepSeconds(1);
    auto type = [this](const char* password) {
        app.tap("passwordSwitchBtn");
        app.stepSeconds(1);
        app.tap("editboxAnchor");
        engine::input::typeText(password);
        app.tapText("OK");
        app.stepSeconds(1);
    };
    type("12.5");
    EXPECT_THAT(OnScreen::dialogText(), testing::HasSubstr("four digits"));
    EXPECT_EQ(Store::getStringForKey("ROOM_PASSWORD", ""), "");
    app.tapText("OK");
    app.stepSeconds(1);
    type("0125");
    EXPECT_EQ(battle->getRoomPassword(), "0125");
    EXPECT_TRUE(battle->getRoomPasswordEnabled());
    app.tap("passwordSwitchBtn");
    EXPECT_FALSE(battle->getRoomPasswordEnabled());

    open(PlayMode::Guest);
    app.stepSeconds(1);
    EXPECT_EQ(battle->getRoomPassword(), "0125") << "the next time, too";
    EXPECT_FALSE(battle->getRoomPasswordEnabled());
    app.tap("btn_Start");
    EXPECT_TRUE(app.waitUntil([] { return OnScreen::topScreen() == "CoopRoomListView"; }));
}

// What the ticks do to one another. `on` are those that are ticked in the end.
TEST_F(RoomStartTest, AHostSaysWhoMayCome) {
    struct Case {
        const char* name;
        std::vector<const char*> taps;
        std::vector<const char*> on;
    } cases[] = {
        {"everybody", {}, {"all"}},
        {"all colours, as none is chosen", {"red", "red"}, {"all"}},
        {"two colours", {"red", "blue"}, {"red", "blue"}},
        {"one rarity, and no bugs for it", {"bugmax", "rare6", "rare5", "bug30"}, {"all", "rare6", "bug30"}},
        {"friends chat, and need nothing else", {"near_friend", "red"}, {"near_friend", "all", "lobby_chat"}},
    };
    open(PlayMode::Host);
    app.stepSeconds(1);
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        Store::deleteFromDB("ROOM_FILTER_DATA");
        app.tap("filterDialogBtn");
        app.stepSeconds(1);
        for (const char* box : c.taps) app.tap(std::string("filter_") + box + "_button");
        std::vector<std::string> on;
        for (const char* box : {"near_friend", "all", "red", "green", "blue", "yellow", "rare5", "rare6",
                                "bug30", "bugmax", "lobby_chat"}) {
            Node* mark = AppBox::find(MainScene::currentScene(), std::string("filter_") + box + "_mark");
            if (mark && mark->isVisible()) on.push_back(box);
        }
        EXPECT_THAT(on, testing::UnorderedElementsAreArray(c.on));
        app.tap("dialogClose");
        app.stepSeconds(1);
    }
    EXPECT_FALSE(Store::getBoolForKey("ROOM_FILTER_ENABLED", false)) << "closed without OK";
}

TEST_F(RoomStartTest, ARoomForFriendsHasItsPassword) {
    Store::setStringForKey("ROOM_PASSWORD", "1234");
    Store::setStringForKey("ROOM_FILTER_DATA", R"({"filter_near_friend": true})");
    open(PlayMode::Host);
    app.stepSeconds(1);
    app.tap("filterSwitchBtn");
    EXPECT_TRUE(battle->getRoomPasswordEnabled());
    EXPECT_EQ(battle->getRoomPassword(), "1234");
}

#include "Classes/Battle/Mediator/BattleMediator.h"
#include "Classes/Keeper/Coop/CoopRoomKeeperHost.h"
#include "Classes/Keeper/Shop/ShopKeeper.h"
#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/View/Coop/CoopRoomView.h"
#include "Classes/View/Dialog/LostAnswer.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Unit/Detail/UnitDetailView.h"
#include "Classes/debug/OnScreen.h"
#include "Classes/models/Coop/CoopPlayerModel.h"
#include "Classes/models/Coop/CoopUnitModel.h"
#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/Team/TeamModel.h"
#include "libs/Quorvane/Application/GameHooks.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/event/Input.h"
#include "platform/engine/runtime/Director.h"
#include "tests/support/FullDevice.h"
#include "tests/support/Partner.h"
#include "tests/support/WorldBox.h"

#include <gmock/gmock.h>

namespace {

// Mira's room, and a guest with her team.
class RoomScreenTest : public testing::Test {
protected:
    RoomScreenTest() {
        Drelm::Framework::CCBI::CCBIAutoLoader::Init();
        app.signIn(99);
        battle->setPlayMode(BattleInformationModel::PlayMode::Host);
        battle->setArea(AreaModel::create(1));
        battle->setStage(StageModel::create(1, 1, battle->getArea()));
        battle->setTeam(My::currentTeam());
        keeper = RefPtr<CoopRoomKeeperHost>::adopt(new CoopRoomKeeperHost(battle));
        engine::Director::getInstance()->runWithScene(MainScene::scene(CoopRoomView::create(keeper)));
        EXPECT_TRUE(
            app.waitUntil([this] { return keeper->getRoomState() == CoopRoomKeeperBase::StateInRoom; }));
    }
    std::string recordOfTam() const { return recordOf(96, "Old Tam"); }
    std::string recordOf(int id, const std::string& name) const {
        CoopPlayerModel* player = CoopPlayerModel::create();
        player->setPlayerId(id);
        player->setPlayerName(name);
        player->setLeader(battle->getTeam()->getLeader());
        return player->convertToHeavyString();
    }
    static bool shows(const std::string& text) { return !OnScreen::nodesShowing(text).empty(); }

    WorldBox app;
    const RefPtr<BattleInformationModel> battle = BattleInformationModel::create();
    RefPtr<CoopRoomKeeperHost> keeper;
};

}  // namespace

TEST_F(RoomScreenTest, TheyMeetTalkAndFight) {
    app.stepSeconds(1);
    app.tap("startBtn");  // nobody is there yet
    EXPECT_EQ(keeper->getRoomState(), CoopRoomKeeperBase::StateInRoom);

    keeper->getPlayers().front()->setEnableLobbyChat(true);
    Partner tam(app, recordOfTam());
    tam.when(RTCProtocol::BattleRequested, [&] { tam.say(RTCProtocol::ReadyForBattle, 0); });
    tam.enter();
    ASSERT_TRUE(app.waitUntil([] { return shows("Old Tam"); }));
    tam.say(RTCProtocol::UnitChangeOpened, 0);
    ASSERT_TRUE(app.waitUntil([] { return shows("Chooses units"); }));
    tam.say(RTCProtocol::UnitChangeFinished, 0);
    ASSERT_TRUE(app.waitUntil([] { return !shows("Chooses units"); }));

    tam.say(RTCProtocol::RoomChat, std::string("I bring soup!"));
    ASSERT_TRUE(app.waitUntil([] { return shows("I bring soup!"); }));
    tam.say(RTCProtocol::RoomChat, std::string("darn soup"));
    ASSERT_TRUE(app.waitUntil([] { return shows("***"); })) << "not everything is shown";
    const auto followLink = [this] {
        DefaultTransition::transitFromEventPage("gift");
        ASSERT_TRUE(app.reaches("GiftView"));
        app.stepSeconds(1);
        app.pressBack();
        ASSERT_TRUE(app.reaches("CoopRoomView"));
    };
    app.tap("chatBtn");
    ASSERT_NE(MainScene::currentScene()->topDialog(), nullptr);
    followLink();
    EXPECT_EQ(MainScene::currentScene()->topDialog(), nullptr) << "he has stopped typing";
    app.tap("stampBtn");
    app.stepSeconds(1);
    MainScene::currentScene()->closeAllModals();
    app.stepSeconds(1);
    app.tap("stampBtn");
    app.stepSeconds(1);
    followLink();
    app.tap("Msg_Btn_2");
    EXPECT_TRUE(app.waitUntil([&] { return tam.count(RTCProtocol::RoomStamp) == 1; }));
    app.tap("btn_close_2");
    app.stepSeconds(1);
    EXPECT_FALSE(OnScreen::nodesNamed("stamp").empty()) << "beside the own unit";

    {
        const FullDevice full;
        app.tap("startBtn");
    }
    app.stepSeconds(1);
    EXPECT_THAT(OnScreen::dialogText(), testing::HasSubstr("device is full"));
    EXPECT_EQ(tam.count(RTCProtocol::BattleRequested), 0) << "he waits on";
    EXPECT_FALSE(BattleMediator::hasStashedData());
    app.tapText("OK");
    app.stepSeconds(1);
    app.tap("startBtn");
    EXPECT_TRUE(app.waitUntil([&] { return tam.count(RTCProtocol::BattleApproved) == 1; }));
    EXPECT_TRUE(app.waitUntil([] { return OnScreen::topScreen() != "CoopRoomView"; }));
}

// He holds a place, away from the unit's picture, and draws it onto another.
TEST_F(RoomScreenTest, TheHostSaysWhereTheyStand) {
    Partner tam(app, recordOfTam());
    tam.enter();
    ASSERT_TRUE(app.waitUntil([] { return shows("Old Tam"); }));
    app.stepSeconds(2);
    const auto draw = [this](const char* from, const char* to, float hold) {
        const Vec2 grip(-130, 30);
        const auto pointOf = [&](const char* place) {
            return OnScreen::middleOf(OnScreen::nodesNamed(place).front()) + grip;
        };
        const Vec2 begin = pointOf(from), end = pointOf(to);
        engine::input::touchBegan(0, begin);
        app.stepSeconds(hold);
        engine::input::touchMoved(0, end);
        app.step();
        engine::input::touchEnded(0, end);
        app.step();
    };
    const auto ownerAt = [this](int place) { return keeper->getUnits()[place]->getPlayerId(); };
    ASSERT_EQ(ownerAt(1), 96);
    draw("slot3", "slot1", 0.1f);
    EXPECT_EQ(ownerAt(1), 96) << "that was a slip of the finger";
    draw("slot3", "slot1", 0.4f);
    EXPECT_EQ(ownerAt(0), 96);
    EXPECT_EQ(ownerAt(1), 99);
}

// What a guest's program sends as his name is only that, also where texts have markup.
TEST_F(RoomScreenTest, ANameIsNoMarkup) {
    Partner stranger(app, recordOf(1234, "<font size=\"200000\">Tam"));
    stranger.enter();
    ASSERT_TRUE(app.waitUntil([] { return shows("200000"); }));
    app.stepSeconds(1);
    app.tap("friendRequestButton");
    app.stepSeconds(1);
    EXPECT_THAT(OnScreen::dialogText(), testing::HasSubstr("＜font size=\"200000\"＞Tam"));
}

// A host who can't open the stage doesn't keep the others waiting.
TEST_F(RoomScreenTest, WithoutAKeyTheRoomCloses) {
    Partner tam(app, recordOfTam());
    tam.enter();
    ASSERT_TRUE(app.waitUntil([] { return shows("Old Tam"); }));
    battle->getStage()->setLocked(true);
    app.tap("startBtn");
    ASSERT_TRUE(app.waitUntil([] { return !OnScreen::dialogText().empty(); }));
    app.tapText("OK");
    EXPECT_TRUE(app.waitUntil([&] { return tam.members().size() == 1; }));
}

// The connection goes while he writes: what he says then is for nobody.
TEST_F(RoomScreenTest, WordsAfterTheEnd) {
    app.stepSeconds(1);
    Partner tam(app, recordOfTam());
    tam.enter();
    ASSERT_TRUE(app.waitUntil([] { return shows("Old Tam"); }));
    app.tap("stampBtn");
    app.stepSeconds(1);
    app.pressBack();
    app.stepSeconds(1);
    EXPECT_EQ(OnScreen::topScreen(), "CoopRoomView");
    tam.say(RTCProtocol::RoomStamp, std::string("../../secret.png"));
    app.stepSeconds(1);
    const auto* stamp =
        OnScreen::nodesNamed("stamp").empty() ? nullptr : OnScreen::nodesNamed("stamp").front();
    EXPECT_FALSE(stamp && stamp->isVisible()) << "only what the game offers is shown";

    keeper->getPlayers().front()->setEnableLobbyChat(true);
    keeper->getDelegate()->roomContentsUpdated();
    app.tap("chatBtn");  // the stamps have gone
    app.step();
    engine::input::typeText("Hop in!");
    engine::input::editKey(engine::EditKey::enter);
    ASSERT_TRUE(app.waitUntil([&] { return tam.count(RTCProtocol::RoomChat) == 1; }));
    EXPECT_EQ(tam.last<std::string>(RTCProtocol::RoomChat), "Hop in!");
    app.stepSeconds(1);
    app.tap("chatBtn");
    app.stepSeconds(1);
    engine::input::typeText("Anyb");
    battle->coopPlayers.clear();
    battle->coopUnits.clear();
    keeper->getDelegate()->receiveChat(0, "Anybody there?");
    keeper->getDelegate()->receiveStamp(0, "stamp_hello.png");
    keeper->getDelegate()->accidentallyDisconnected(1040);
    app.stepSeconds(1);
    EXPECT_EQ(engine::input::getTextReceiver(), nullptr);
    EXPECT_EQ(tam.count(RTCProtocol::RoomChat), 1);
}

// The others hear of it before the screen goes.
TEST_F(RoomScreenTest, WhoLeavesTheScreenLeavesTheRoom) {
    Partner tam(app, recordOfTam());
    tam.enter();
    ASSERT_TRUE(app.waitUntil([] { return shows("Old Tam"); }));
    app.tap("cancelBtn");
    EXPECT_TRUE(app.waitUntil([this] { return !keeper->isConnected(); }));
    EXPECT_TRUE(app.waitUntil([&] { return tam.members().size() == 1; }));
}

// The news reach whoever looks at a member's unit, and lead out of the room from there.
TEST_F(RoomScreenTest, ALostRoomIsToldOverAUnit) {
    app.stepSeconds(1);
    DefaultTransition::pushTo(UnitDetailView::create(battle->getTeam()->getLeader(), false), true);
    ASSERT_TRUE(app.reaches("UnitDetailView"));
    keeper->getDelegate()->accidentallyDisconnected(1040);
    ASSERT_TRUE(app.waitUntil([] { return !OnScreen::dialogText().empty(); }));
    EXPECT_THAT(OnScreen::dialogText(), testing::HasSubstr("[1040]"));
    app.tapText("OK");
    EXPECT_TRUE(app.reaches("MyPageView"));
    EXPECT_FALSE(keeper->isConnected());
}

TEST_F(RoomScreenTest, ADrinkThatIsTooSmallAsksForNoOther) {
    Partner tam(app, recordOfTam());
    tam.enter();
    ASSERT_TRUE(app.waitUntil([] { return shows("Old Tam"); }));
    app.stepSeconds(1);
    app.server.change([](world::World& world) { world.players.at(99).stamina = 0; });
    My::player()->setEnergy(0);
    battle->getStage()->setCost(60);
    My::itemOf("stamina_potion")->setCount(5);
    app.tap("startBtn");
    app.stepSeconds(1);
    app.tapText("x5");
    app.stepSeconds(1);
    app.tap("btn_plus");
    app.tap(Vec2(320, 40));
    app.stepSeconds(1);
    app.tap("btnLeft2");
    ASSERT_TRUE(app.waitUntil([this] { return app.server.countOf("item/use_multiple") == 1; }));
    app.stepSeconds(2);
    EXPECT_TRUE(OnScreen::nodesNamed("all_size_label").empty());
    EXPECT_EQ(My::player()->getEnergy(), 40);
}

// He has wanted energy, and got no answer.
TEST_F(RoomScreenTest, WhoGoesToTheTitleLeavesTheRoom) {
    Partner tam(app, recordOfTam());
    tam.enter();
    ASSERT_TRUE(app.waitUntil([] { return shows("Old Tam"); }));
    app.stepSeconds(2);  // the room has asked all that it wants to know
    app.server.disturb(GameServer::Fault::noAnswer, 9);
    Quorvane::GameHooks::shared().askAgain = askForLostAnswer;
    ShopKeeper::create()->charge();
    ASSERT_TRUE(app.waitUntil([] { return shows("To the title"); }));
    app.stepSeconds(1);
    app.tapText("To the title");
    EXPECT_TRUE(app.reaches("TitleView"));
    EXPECT_EQ(tam.members().size(), 1u);
    Quorvane::GameHooks::shared().askAgain = Quorvane::GameHooks().askAgain;
}

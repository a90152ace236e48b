#include "Classes/Keeper/Coop/CoopRoomKeeperGuest.h"
#include "Classes/Keeper/Coop/CoopRoomKeeperHost.h"
#include "Classes/models/Coop/CoopPlayerModel.h"
#include "Classes/models/Coop/CoopUnitModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/Team/TeamModel.h"
#include "libs/Quorvane/RTC/IRTCBehavior.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/node/Node.h"
#include "tests/support/Partner.h"
#include "tests/support/SentRequests.h"
#include "tests/support/WorldBox.h"

#include <gmock/gmock.h>

#include <tuple>

using Quorvane::RTC::Photon::RealtimeManager;
using testing::Contains;
using testing::ElementsAre;
using testing::Not;

namespace {

using Contents = std::tuple<std::vector<std::string>, std::uint64_t, float, std::string>;

// The room's screen: remembers what it is told.
struct Screen : Node, CoopRoomKeeperBase::Delegate {
    void showOnInit() override {}
    void failRetrieveLocation(Quorvane::GetLocationError, const char*) override {}
    void successConnect() override { told.emplace_back("connected"); }
    void failConnect(int code) override { told.push_back("refused " + std::to_string(code)); }
    void successReconnect() override {}
    void failReconnect(int) override {}
    void roomContentsExpired() override {}
    void roomContentsUpdated() override {}
    void roomStateChanged(CoopRoomKeeperBase::CoopRoomState) override {}
    void roomClosed() override { told.emplace_back("closed"); }
    void successPrepare() override {}
    void battleRequested() override { told.emplace_back("requested"); }
    void approvedBattle() override { told.emplace_back("approved"); }
    void battleAborted(int code) override { told.push_back("aborted " + std::to_string(code)); }
    void disconnected() override { told.emplace_back("disconnected"); }
    void accidentallyDisconnected(long code) override { told.push_back("lost " + std::to_string(code)); }
    void receiveChat(int member, std::string text) override { told.push_back(std::to_string(member) + text); }
    void receiveStamp(int, std::string) override {}
    void gotoUnitChange() override { told.emplace_back("change"); }
    std::vector<std::string> take() { return std::move(told); }

    std::vector<std::string> told;
};

// As Mira; the others have her team.
class RoomTest : public testing::Test {
protected:
    RoomTest() {
        app.signIn(99);
        battle->setArea(AreaModel::create(1));
        battle->setStage(StageModel::create(1, 1, battle->getArea()));
        battle->setTeam(My::currentTeam());
    }
    void open() {
        battle->setPlayMode(BattleInformationModel::PlayMode::Host);
        auto made = RefPtr<CoopRoomKeeperHost>::adopt(new CoopRoomKeeperHost(battle));
        host = made;
        host->setDelegate(screen);
        host->init();
        host->startConnection();
        ASSERT_TRUE(
            app.stepUntil([this] { return host->getRoomState() == CoopRoomKeeperBase::StateInRoom; }));
    }
    std::string recordOf(int playerId) const {
        CoopPlayerModel* player = CoopPlayerModel::create();
        player->setPlayerId(playerId);
        player->setPlayerName("P" + std::to_string(playerId));
        player->setLeader(battle->getTeam()->getLeader());
        return player->convertToHeavyString();
    }
    static std::vector<int> ownersOf(BattleInformationModel& battle) {
        std::vector<int> owners;
        for (const CoopUnitModel* unit : battle.coopUnits) owners.push_back(unit->getPlayerId());
        return owners;
    }
    void TearDown() override {
        if (battle->getPlayMode() != BattleInformationModel::PlayMode::Solo) RTC::getRTC(battle)->destroy();
    }

    WorldBox app;
    const RefPtr<BattleInformationModel> battle = BattleInformationModel::create();
    const RefPtr<Screen> screen = engine::make<Screen>();
    RefPtr<CoopRoomKeeperHost> host;
};

}  // namespace

TEST_F(RoomTest, TheHostSaysWhoIsThereAndWhereTheyFight) {
    open();
    Partner tam(app, recordOf(96)), juniper(app, recordOf(97)), stranger(app, "of another version");
    tam.enter();
    stranger.enter();
    juniper.enter();
    ASSERT_TRUE(app.stepUntil([&] { return battle->coopPlayers.size() == 3; }));
    EXPECT_EQ(stranger.count(RTCProtocol::AlreadyPlaying), 1) << "he'd take a place and be seen by nobody";
    EXPECT_THAT(ownersOf(*battle), ElementsAre(99, 96, 97, 99)) << "all leaders first";
    host->swapIndex(1, 3);
    EXPECT_THAT(ownersOf(*battle), ElementsAre(99, 99, 97, 96));

    // He can bring other units, but not another name; and no guest can fill the room with words.
    juniper.say(RTCProtocol::RoomChat, std::string(32700, 'x'));
    app.step(60);
    tam.say(RTCProtocol::UnitsChanged, recordOf(97));
    ASSERT_TRUE(app.stepUntil(
        [&] { return std::get<3>(tam.last<Contents>(RTCProtocol::RoomContents)) == tam.id(); }));
    EXPECT_EQ(host->getCoopPlayer(tam.id())->getPlayerId(), 96);

    juniper.leave();
    ASSERT_TRUE(app.stepUntil([&] { return battle->coopPlayers.size() == 2; }));
    app.step(30);
    EXPECT_EQ(std::get<0>(tam.last<Contents>(RTCProtocol::RoomContents)).size(), 2u);
    EXPECT_THAT(ownersOf(*battle), ElementsAre(99, 96, 99, 99)) << "in the natural order again";
}

TEST_F(RoomTest, OneStart) {
    open();
    Partner quick(app, recordOf(96)), slow(app, recordOf(97)), late(app, recordOf(98));
    quick.when(RTCProtocol::BattleRequested, [&] {
        quick.say(RTCProtocol::ReadyForBattle, 0);
        quick.say(RTCProtocol::ReadyForBattle, 0);
        quick.sayTo(RTC::getRTC(battle)->getMyPeerId(), RTCProtocol::BattleAborted,
                    0);  // that isn't for him to say
    });
    slow.when(RTCProtocol::BattleRequested, [&] { slow.say(RTCProtocol::UnitChangeFinished, 0); });
    quick.enter();
    slow.enter();
    ASSERT_TRUE(app.stepUntil([&] { return battle->coopPlayers.size() == 3; }));

    SentRequests requests;
    host->swapIndex(0, 1);
    host->requestBattle();
    ASSERT_EQ(requests.count(), 1u);
    EXPECT_EQ(requests.last().path, "quest/multi/scan");
    requests.last().answer(
        R"({"code": 0, "value": {"stamina_cost": 3, "enemies": {}, "quest_transaction_id": "7"}})");
    RTC::getRTC(battle)->enableSearchPeer(true);  // he was on his way before the door closed
    late.enter();
    app.step(60);
    EXPECT_EQ(requests.count(), 1u) << "one of them isn't ready";
    EXPECT_EQ(late.last<std::string>(RTCProtocol::AlreadyPlaying), late.id());
    EXPECT_THAT(host->getPlayers().front()->getSwappedIndex(), ElementsAre(1, 0, 2, 3))
        << "all go on with the order that they know";

    slow.say(RTCProtocol::ReadyForBattle, 0);
    ASSERT_TRUE(app.stepUntil([&] { return requests.count() == 2; }));
    EXPECT_EQ(requests.last().path, "quest/multi/crack");
    EXPECT_EQ(requests.last().parameters["helpers"].asVector().size(), 2u);
    host->abortBattle();  // the screen is tired of waiting
    requests.last().answer(R"({"code": 0, "value": {}})");
    host->abortBattle();  // the others are on their way
    app.step(60);
    EXPECT_EQ(requests.count(), 2u);
    EXPECT_THAT(screen->take(), ElementsAre("requested", "approved"));
    for (Partner* guest : {&quick, &slow}) {
        EXPECT_EQ(guest->count(RTCProtocol::BattleApproved), 1);
        EXPECT_EQ(guest->count(RTCProtocol::BattleAborted), 0);
    }
    host->chat("Here we go");
    host->sendChatLog();
    EXPECT_EQ(requests.last().path, "quest/multi/chat_log");
    EXPECT_EQ(requests.last().parameters["quest_transaction_id"].asString(), "7") << "whose battle it was";
    host->chat("All together");
    requests.last().answer(R"({"code": 0, "value": {}})");
    app.step(2);
    EXPECT_EQ(battle->chatLog.size(), 1u) << "said after the log had gone out";
}

TEST_F(RoomTest, WhatBelongsToTheLastRoomStaysOutOfTheNext) {
    open();
    SentRequests requests;
    host->chat("See you!");
    host->requestMultiPrepare();
    SentRequests::Request& slow = requests.last();
    host->disconnect(true);
    host->setDelegate(nullptr);
    app.step(30);

    open();
    EXPECT_EQ(battle->getMyOwnModel()->getCurrentChat(), "");
    Partner tam(app, recordOf(96));
    tam.enter();
    ASSERT_TRUE(app.stepUntil([&] { return battle->coopPlayers.size() == 2; }));
    slow.answer(R"({"code": 2003})");
    app.step(30);
    EXPECT_EQ(tam.count(RTCProtocol::HostError), 0);
}

// Behind the results nobody listens: who leaves then isn't there any more when the room is taken back.
TEST_F(RoomTest, TheRoomAfterABattle) {
    open();
    Partner tam(app, recordOf(96)), juniper(app, recordOf(97)), late(app, recordOf(98));
    tam.enter();
    juniper.enter();
    ASSERT_TRUE(app.stepUntil([&] { return battle->coopPlayers.size() == 3; }));
    RTC::getRTC(battle)->setDelegate(nullptr);
    tam.leave();
    app.step(30);
    host = RefPtr<CoopRoomKeeperHost>::adopt(new CoopRoomKeeperHost(battle));
    host->reconnect();
    EXPECT_THAT(ownersOf(*battle), ElementsAre(99, 97, 99, 99));

    // Once the host has gone, nobody finds the room that the last guest is still in.
    host->disconnect(true);
    app.step(30);
    late.manager = RefPtr<RealtimeManager>::adopt(new RealtimeManager(&late));
    late.manager->initSessionForClient({});
    ASSERT_TRUE(app.stepUntil([&] { return late.manager->joinLobby(""); }));
    app.step(60);
    EXPECT_TRUE(late.manager->isJoinLobby());
    EXPECT_TRUE(late.manager->getRoomMapList().empty());
    EXPECT_EQ(juniper.members().size(), 1u);
}

TEST_F(RoomTest, AGuestBelievesTheHostAlone) {
    battle->setPlayMode(BattleInformationModel::PlayMode::Guest);
    Partner mira(app, recordOf(96)), other(app, recordOf(97));
    const std::string name = mira.open();
    CoopPlayerModel* room = CoopPlayerModel::create();
    room->setPeerId(name);
    room->setPlayerId(96);
    battle->setRoom(room);
    other.enter();
    const auto guest = RefPtr<CoopRoomKeeperGuest>::adopt(new CoopRoomKeeperGuest(battle));
    guest->setDelegate(screen);
    RTC::Behavior* connection = RTC::getRTC(battle);
    connection->init(guest);
    ASSERT_TRUE(connection->start(recordOf(99), "", 4, false, 0));
    ASSERT_TRUE(app.stepUntil([&] { return connection->joinLobby(""); }));
    ASSERT_TRUE(app.stepUntil([&] { return connection->isJoinLobby(); }));
    guest->init();
    guest->startConnection();
    ASSERT_TRUE(app.stepUntil([&] { return guest->getRoomState() == CoopRoomKeeperBase::StateConnected; }));

    const auto record = [&](int player, const std::string& peerId) {
        const RefPtr<CoopPlayerModel> model = CoopPlayerModel::createFromHeavyString(recordOf(player));
        model->setPeerId(peerId);
        return model->convertToHeavyString();
    };
    const std::string me = connection->getMyPeerId();
    const Contents contents({record(96, mira.id()), record(97, other.id()), record(99, me)}, 12, 0, "");
    other.say(RTCProtocol::RoomContents, contents);
    other.say(RTCProtocol::BattleAborted, 0);
    app.step(30);
    EXPECT_TRUE(battle->coopPlayers.empty());
    mira.say(RTCProtocol::RoomContents, contents);
    ASSERT_TRUE(app.stepUntil([&] { return battle->coopPlayers.size() == 3; }));
    EXPECT_EQ(battle->getRandomSeed(), 12u);
    EXPECT_EQ(battle->getBattleSpeed(), 1) << "no host can make time stand still";
    EXPECT_EQ(battle->getMyOwnModel()->getPlayerId(), 99);

    // The contents that answer another guest don't take the start back.
    SentRequests requests;
    mira.say(RTCProtocol::BattleRequested, 0);
    mira.say(RTCProtocol::RoomContents, contents);
    ASSERT_TRUE(app.stepUntil([&] { return requests.count() == 1; }));
    requests.last().answer(R"({"code": 0, "value": {"stamina_cost": 3, "enemies": {}}})");
    ASSERT_TRUE(app.stepUntil([&] { return mira.count(RTCProtocol::ReadyForBattle) == 1; }));
    mira.say(RTCProtocol::BattleApproved, 0);
    ASSERT_TRUE(
        app.stepUntil([&] { return guest->getRoomState() == CoopRoomKeeperBase::StateBattleApproved; }));
    EXPECT_THAT(screen->take(), ElementsAre("connected", "connected", "requested", "approved"))
        << "two were there before";
    mira.leave();
    ASSERT_TRUE(app.stepUntil([&] { return guest->getRoomState() == CoopRoomKeeperBase::StateClosed; }));
    EXPECT_THAT(screen->take(), Contains("closed"));
}

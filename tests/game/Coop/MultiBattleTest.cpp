// A battle that several play. This program is one of them, the others are partners that say little.
#include "Classes/Battle/Common/Enemy/AreaNode.h"
#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Enemy/FloorNode.h"
#include "Classes/Battle/Common/Model/BattleModel.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/Mediator/BattleMediator.h"
#include "Classes/Battle/Puzzle/Coop/MultiPuzzleLayer.h"
#include "Classes/Battle/View/Coop/MultiMessages.h"
#include "Classes/Keeper/Coop/OwnRecord.h"
#include "Classes/Launch/CCBIAutoLoader.h"
#include "Classes/View/Dialog/LostAnswer.h"
#include "Classes/debug/OnScreen.h"
#include "Classes/models/Battle/BattleResult.h"
#include "Classes/models/Coop/CoopPlayerModel.h"
#include "Classes/models/Coop/CoopUnitModel.h"
#include "libs/Quorvane/Application/ErrorReport.h"
#include "libs/Quorvane/Application/GameHooks.h"
#include "libs/Quorvane/RTC/IRTCBehavior.h"
#include "libs/Quorvane/Thread/ThreadHelper.h"
#include "libs/framework/Battle/Message.h"
#include "platform/engine/base/Make.h"
#include "tests/game/Battle/PlannedBattle.h"
#include "tests/support/Partner.h"
#include "tests/support/WorldBox.h"

#include <gmock/gmock.h>

#include <chrono>
#include <limits>
#include <thread>

using namespace Battle;

namespace {

// Has the connection until the battle takes it.
struct Room : Node, RTCMsgpackDelegate {
    using RTCMsgpackDelegate::onDataReceived;
    void onDataReceived(std::string, RTCProtocol, const msgpack::object&) override {}
    void onReady() override { isThere = true; }
    void onConnection() override { isThere = true; }
    void onJoinLobby() override { isThere = true; }
    void onConnected(std::string) override { isThere = true; }
    void onDisconnected() override {}
    void onPeerDisconnected(std::string) override {}
    void onConnectionFailed(std::string, int, std::string) override {}
    void onFailed(long, std::string, Quorvane::RTC::RTCInternalType) override {}
    bool isThere = false;
};

class MultiBattleTest : public testing::Test {
protected:
    MultiBattleTest() {
        Drelm::Framework::CCBI::CCBIAutoLoader::Init();
        app.signIn(99);
        My::player()->setBugmaxUnitsCount(20);  // brings an ability that acts on the board
        app.scene();
    }
    ~MultiBattleTest() override {
        if (connection) connection->destroy();
    }

    using PlayMode = BattleInformationModel::PlayMode;
    void connect(PlayMode mode) {
        plan = planBattle(1, 1, 2);
        plan->setPlayMode(mode);
        plan->setRandomSeed(5);
        connection = RTC::getRTC(plan);
        connection->init(room);
        ASSERT_TRUE(connection->start("me", "", 4, false, 0));
        await();
        ASSERT_TRUE(connection->joinLobby(""));
        await();
    }
    void await() {
        ASSERT_TRUE(app.waitUntil([this] { return room->isThere; }));
        room->isThere = false;
    }
    // The host comes first. The units are theirs in turn.
    void begin(const std::vector<std::string>& players) {
        for (const std::string& id : players) {
            CoopPlayerModel* player = makeOwnRecord(*plan);
            const bool isOwn = id == connection->getMyPeerId();
            player->setPeerId(id);
            player->setPlayerIndex(static_cast<int>(plan->coopPlayers.size()));
            if (!isOwn) player->setPlayerId(98);
            if (!isOwn) player->setPlayerName("Wren");
            if (isOwn) plan->setMyOwnModel(player);
            plan->coopPlayers.pushBack(player);
            CoopUnitModel* unit = CoopUnitModel::create();
            unit->setPeerId(id);
            unit->setPlayerId(player->getPlayerId());
            unit->setPlayerName(player->getPlayerName());
            unit->setPlayerNumber(player->getPlayerIndex());
            unit->setUnitModel(player->getThird());
            plan->coopUnits.pushBack(unit);
        }
        scene = dynamic_cast<MultiBattleSceneBase*>(BattleMediator::gotoBattle(plan));
        ASSERT_NE(scene, nullptr);
    }
    // As the host, in whose turn he answers all that he has to.
    void playWith(Partner& guest, Partner* other = nullptr) {
        connect(PlayMode::Host);
        ASSERT_TRUE(connection->createRoom({}));
        await();
        const std::string host = connection->getMyPeerId();
        std::vector<std::string> players{host};
        for (Partner* partner : {&guest, other}) {
            if (!partner) continue;
            partner->enter();
            players.push_back(partner->id());
            partner->when(RTCProtocol::InitializeRequest, [partner, host] {
                partner->sayTo(host, RTCProtocol::Initialized,
                               partner->last<int>(RTCProtocol::InitializeRequest));
            });
            partner->when(RTCProtocol::TurnReady, [partner, host] {
                partner->sayTo(host, RTCProtocol::TurnAnswer,
                               std::make_tuple(partner->last<int>(RTCProtocol::TurnReady), host));
            });
        }
        begin(players);
        ASSERT_TRUE(reaches(StateId::PlayerInput));
        ASSERT_TRUE(app.waitUntil([this] { return scene->getPuzzleLayer()->isTouchEnabled(); }));
    }
    // As a guest, into a battle that is still loading.
    void enterWith(Partner& host, Partner* other = nullptr) {
        const std::string name = host.open();
        connect(PlayMode::Guest);
        ASSERT_TRUE(connection->connectTo(name));
        await();
        std::vector<std::string> players{host.id(), connection->getMyPeerId()};
        if (other) other->enter(name);
        if (other) players.push_back(other->id());
        begin(players);
    }
    // As a guest, until the host's turn begins.
    void follow(Partner& host, Partner* other = nullptr) {
        enterWith(host, other);
        app.stepSeconds(3);
        host.say(RTCProtocol::InitializeRequest, 7);
        ASSERT_TRUE(app.waitUntil([&] { return host.count(RTCProtocol::Initialized) == 1; }));
        EXPECT_EQ(host.last<int>(RTCProtocol::Initialized), 7);
        EXPECT_TRUE(isIn(StateId::InitializeEnd));
        host.say(RTCProtocol::BattleStart, 0);
        // Abilities that act on the board do so when they have on his.
        app.stepSeconds(3);
        EXPECT_TRUE(BattleManager::getInstance()->isTransitionLocked());
        for (std::uint64_t event = 1; event < 9 && BattleManager::getInstance()->isTransitionLocked();
             ++event) {
            PuzzleSnapshot board;
            board.opId = event;
            board.blocks = scene->getPuzzleLayer()->collectBlockData();
            host.say(RTCProtocol::EventSnapshots, PuzzleSnapshots{board});
            host.say(RTCProtocol::BoardSkillOpId, event);
            app.stepSeconds(2);
        }
        ASSERT_TRUE(reaches(StateId::PlayerInput));
    }
    static bool isIn(int state) {
        const BattleManager* battle = BattleManager::getInstance();
        return battle && battle->getCurrentState().isRunning(state);
    }
    // What a battle does when its party has no points left.
    void lose() {
        PartyNode::ofBattle()->setCurrentHp(0);
        BattleManager::getInstance()->PostMessage(new Message(MessageType::ToPartyDead));
        BattleManager::getInstance()->goToNextState();
        ASSERT_TRUE(reaches(StateId::PartyDead));
    }
    bool reaches(int state) {
        return app.waitUntil([=] { return isIn(state); }, 15);
    }

    WorldBox app;
    const RefPtr<Room> room = engine::make<Room>();
    RefPtr<BattleInformationModel> plan;
    RTC::Behavior* connection = nullptr;
    MultiBattleSceneBase* scene = nullptr;
};

}  // namespace

TEST_F(MultiBattleTest, TheHostWaitsForTheOthersAndPlaysOnWithoutThem) {
    connect(PlayMode::Host);
    ASSERT_TRUE(connection->createRoom({}));
    await();
    Partner guest(app, "Wren");
    guest.enter();
    const std::string host = connection->getMyPeerId();
    guest.when(RTCProtocol::InitializeRequest, [&] {
        if (guest.count(RTCProtocol::InitializeRequest) < 3) return;  // his device is slow
        guest.sayTo(host, RTCProtocol::Initialized, guest.last<int>(RTCProtocol::InitializeRequest));
    });
    begin({host, guest.id()});
    ASSERT_TRUE(app.waitUntil([&] { return guest.count(RTCProtocol::InitializeRequest) == 2; }));
    EXPECT_EQ(guest.count(RTCProtocol::BattleStart), 0);
    ASSERT_TRUE(app.waitUntil([&] { return guest.count(RTCProtocol::BattleStart) == 1; }));

    // His turn begins when the guest knows of it.
    ASSERT_TRUE(reaches(StateId::PlayerInput));
    app.stepSeconds(2);
    EXPECT_EQ(guest.count(RTCProtocol::TurnReady), 1);
    EXPECT_FALSE(scene->getPuzzleLayer()->isTouchEnabled());
    guest.sayTo(host, RTCProtocol::TurnAnswer,
                std::make_tuple(guest.last<int>(RTCProtocol::TurnReady), host));
    ASSERT_TRUE(app.waitUntil([&] { return scene->getPuzzleLayer()->isTouchEnabled(); }));
    guest.when(RTCProtocol::GimmickReady, [] {});
    scene->requestSkip();
    ASSERT_TRUE(app.waitUntil([&] { return guest.count(RTCProtocol::BurstLists) == 1; }));

    // Then it's the guest's, who leaves before he has done anything.
    ASSERT_TRUE(app.waitUntil([&] { return !scene->isMyTurn(); }, 15));
    app.stepSeconds(3);
    guest.leave();
    ASSERT_TRUE(app.waitUntil([&] { return scene->isSinglePlayStyle(); }, 15));
    EXPECT_THAT(OnScreen::dialogText(), testing::HasSubstr("Wren has left"));
    app.tapText("OK");
    ASSERT_TRUE(app.waitUntil([&] { return scene->getPuzzleLayer()->isTouchEnabled(); }));
    EXPECT_EQ(PartyNode::currentUnit()->getOwnerPeerId(), host);
    EXPECT_TRUE(connection->isDestroy());
}

// Everybody plays a fever of his own; what all have broken counts for all.
TEST_F(MultiBattleTest, WhoOnlyTalksInHisTurnLosesIt) {
    Partner guest(app, "Wren");
    playWith(guest);
    scene->chatWindowOpen();
    app.stepSeconds(15);
    EXPECT_FALSE(scene->getPuzzleLayer()->isTouchEnabled());
    EXPECT_EQ(guest.count(RTCProtocol::BurstLists), 0);
    EXPECT_TRUE(app.waitUntil([&] { return guest.count(RTCProtocol::BurstLists) == 1; }, 10));
}

TEST_F(MultiBattleTest, TheHostGathersTheFevers) {
    Partner guest(app, "Wren");
    playWith(guest);
    scene->startFeverVoting();
    ASSERT_TRUE(reaches(StateId::FeverVoting));
    scene->onFeverVotingDialogOkClosing();
    scene->onFeverModeApproved();
    ASSERT_TRUE(reaches(StateId::Fever));
    EXPECT_EQ(guest.count(RTCProtocol::FeverResultRequest), 0);
    ASSERT_TRUE(app.waitUntil([&] { return guest.count(RTCProtocol::FeverResultRequest) == 1; }, 60));
    app.stepSeconds(3);
    EXPECT_EQ(guest.count(RTCProtocol::FeverResults), 0);
    FeverBurstInfo broken;
    broken.attackCount = 1;
    broken.breakCounts[2][BlockAttribute::Blue] = 3;
    guest.sayTo(connection->getMyPeerId(), RTCProtocol::FeverResult, std::vector<FeverBurstInfo>{broken});
    ASSERT_TRUE(app.waitUntil([&] { return guest.count(RTCProtocol::FeverResults) == 1; }));
    const auto results = guest.last<std::vector<FeverBurstInfo>>(RTCProtocol::FeverResults);
    ASSERT_FALSE(results.empty());
    EXPECT_EQ(results.back().breakCounts, broken.breakCounts);
    ASSERT_TRUE(reaches(StateId::InvokeMagnet)) << "the guest is next";
}

TEST_F(MultiBattleTest, TheHostDecidesAfterADefeat) {
    Partner guest(app, "Wren");
    playWith(guest);
    lose();
    ASSERT_TRUE(app.waitUntil([] { return !OnScreen::nodesShowing("Give up").empty(); }));
    app.stepSeconds(1);
    app.tapText("Give up");
    app.stepSeconds(1);
    EXPECT_EQ(guest.count(RTCProtocol::HostFlag), 0);
    app.tapText("Yes");
    ASSERT_TRUE(app.waitUntil([&] { return guest.count(RTCProtocol::HostFlag) == 1; }));
    EXPECT_FALSE(guest.last<bool>(RTCProtocol::HostFlag));
}

// Else the guests would wait until the connection is given up, 42 seconds.
TEST_F(MultiBattleTest, AHostWhoGetsNoAnswerAndGoesToTheTitleLeavesTheRoom) {
    Partner guest(app, "Wren");
    playWith(guest);
    lose();
    ASSERT_TRUE(app.waitUntil([] { return !OnScreen::nodesShowing("Play on").empty(); }));
    app.stepSeconds(1);
    Quorvane::GameHooks::shared().askAgain = askForLostAnswer;
    app.server.disturb(GameServer::Fault::noAnswer, 9);
    app.tapText("Play on");
    app.stepSeconds(1);
    app.tapText("Yes");
    ASSERT_TRUE(app.waitUntil([] { return !OnScreen::nodesShowing("To the title").empty(); }));
    app.stepSeconds(1);
    EXPECT_EQ(guest.members().size(), 2u);
    EXPECT_EQ(guest.count(RTCProtocol::HostFlag), 0) << "he still waits for the decision";
    app.tapText("To the title");
    EXPECT_TRUE(app.reaches("TitleView"));
    EXPECT_EQ(guest.members().size(), 1u);
    Quorvane::GameHooks::shared().askAgain = Quorvane::GameHooks().askAgain;
}

TEST_F(MultiBattleTest, AGuestFollowsTheHostAndCantPlayOnWithoutHim) {
    Partner host(app, "Wren");
    follow(host);
    const int turn = BattleNode::getInstance()->getTotalTurn();
    host.say(RTCProtocol::TurnReady, turn - 1);  // long past
    host.say(RTCProtocol::TurnReady, turn);
    ASSERT_TRUE(app.waitUntil([&] { return host.count(RTCProtocol::TurnAnswer) == 1; }));
    EXPECT_FALSE(scene->isMyTurn());
    EXPECT_FALSE(scene->getPuzzleLayer()->isTouchEnabled());

    lose();
    ASSERT_TRUE(app.waitUntil([] { return !OnScreen::dialogText().empty(); }));
    EXPECT_THAT(OnScreen::dialogText(), testing::HasSubstr("The host decides"));
    host.say(RTCProtocol::HostFlag, true);
    ASSERT_TRUE(app.waitUntil([] { return PartyNode::ofBattle()->isAlive(); }));
    EXPECT_EQ(OnScreen::dialogText(), "");
    host.leave();
    ASSERT_TRUE(app.waitUntil([] { return !OnScreen::dialogText().empty(); }, 15));
    EXPECT_THAT(OnScreen::dialogText(), testing::HasSubstr("The host has left"));
    app.tapText("OK");
    EXPECT_TRUE(app.reaches("ConfirmResumeBattleView")) << "his backup is left";
}

TEST_F(MultiBattleTest, AStartThatComesWhileTheGuestStillLoadsCounts) {
    Partner host(app, "Wren");
    enterWith(host);
    host.say(RTCProtocol::BattleStart, 0);
    EXPECT_TRUE(app.waitUntil([] { return isIn(StateId::BattleStart); }, 15));
}

TEST_F(MultiBattleTest, NobodyElsePlaysInHisTurn) {
    Partner guest(app, "Wren");
    playWith(guest);
    const std::string host = connection->getMyPeerId();
    auto* board = dynamic_cast<MultiPuzzleLayer*>(scene->getPuzzleLayer());
    ASSERT_TRUE(app.waitUntil([&] { return board->getLastSnapshotKind() == PuzzleSnapshot::Settled; }));
    const std::size_t panels = board->collectBlockData().size();
    UnitNode* unit = PartyNode::currentUnit();
    unit->setSkillPoint(999, false);

    const std::uint64_t next = board->getCurrentOpId() + 1;
    PuzzleSnapshot empty;
    empty.opId = next;
    guest.say(RTCProtocol::EventSnapshots, PuzzleSnapshots{empty});
    guest.say(RTCProtocol::BoardSkillOpId, next);
    guest.say(RTCProtocol::SkillExecute, std::make_tuple(unit->getIndex(), 0, 0));
    guest.say(RTCProtocol::GimmickReady, std::make_tuple(7, 1, std::string(), next + 100));
    guest.sayTo(host, RTCProtocol::SkillQuery, std::make_tuple(unit->getIndex(), 0));
    app.stepSeconds(3);
    EXPECT_EQ(board->collectBlockData().size(), panels);
    EXPECT_TRUE(isIn(StateId::PlayerInput));
    EXPECT_EQ(guest.count(RTCProtocol::SkillExecute), 0) << "the unit isn't the guest's";
    scene->requestSkip();
    EXPECT_TRUE(app.waitUntil([this] { return !scene->isMyTurn(); }, 15)) << "the turn has ended";
}

// Other programs may have seen all of it, and gone on from there.
TEST_F(MultiBattleTest, WhoLeavesInHisTurnLeavesAfterHisLastWord) {
    Partner guest(app, "Wren"), other(app, "Tobin");
    playWith(guest, &other);
    other.when(RTCProtocol::TurnReady, [] {});
    guest.when(RTCProtocol::GimmickReady, [] {});
    scene->requestSkip();
    ASSERT_TRUE(app.waitUntil([this] { return !scene->isMyTurn(); }, 15));
    auto* board = dynamic_cast<MultiPuzzleLayer*>(scene->getPuzzleLayer());
    PuzzleSnapshot said;
    said.kind = PuzzleSnapshot::MagnetStart;
    said.blocks = board->collectBlockData();
    said.opId = board->getCurrentOpId() + 1;
    guest.say(RTCProtocol::EventSnapshots, PuzzleSnapshots{said});
    ASSERT_TRUE(reaches(StateId::PlayerInput));
    guest.say(RTCProtocol::TurnReady, BattleNode::getInstance()->getTotalTurn());
    ASSERT_TRUE(app.waitUntil([&] { return guest.count(RTCProtocol::TurnAnswer) == 1; }));

    PuzzleSnapshots words(2, said);
    for (PuzzleSnapshot& word : words) {
        word.kind = PuzzleSnapshot::Board;
        word.opId = ++said.opId;
    }
    words.back().time = 3;
    guest.say(RTCProtocol::EventSnapshots, words);
    ASSERT_TRUE(app.waitUntil([&] { return board->getCurrentOpId() == words.front().opId; }));
    guest.say(RTCProtocol::SkillExecute, std::make_tuple(1, words.back().opId, 0));
    guest.leave();
    app.stepSeconds(2);
    EXPECT_FALSE(scene->isMyTurn());
    EXPECT_TRUE(reaches(StateId::InvokeSkill)) << "the others have seen it";
    ASSERT_TRUE(app.waitUntil([this] { return scene->isMyTurn(); }));
    EXPECT_GE(board->getCurrentOpId(), words.back().opId);
}

// He may hear late that somebody has left, and asks once more, then.
TEST_F(MultiBattleTest, WhoAsksOnceMoreWhetherAllAreThereIsAnswered) {
    Partner host(app, "Wren"), other(app, "Tobin");
    follow(host, &other);
    other.leave();
    ASSERT_TRUE(app.waitUntil([] { return !OnScreen::dialogText().empty(); }));
    for (int times = 1; times < 3; ++times) {
        host.say(RTCProtocol::TurnReady, BattleNode::getInstance()->getTotalTurn());
        EXPECT_TRUE(app.waitUntil([&] { return host.count(RTCProtocol::TurnAnswer) == times; }));
    }
}

// This board is still behind when the host already plays on for somebody who has left.
TEST_F(MultiBattleTest, WhoPlaysOnForALeaverIsHeardAfterHim) {
    Partner host(app, "Wren"), other(app, "Tobin");
    follow(host, &other);
    auto* board = dynamic_cast<MultiPuzzleLayer*>(scene->getPuzzleLayer());
    const int turn = BattleNode::getInstance()->getTotalTurn();
    PartyNode::currentUnit()->setOwnerPeerId(other.id());
    other.say(RTCProtocol::TurnReady, turn);
    ASSERT_TRUE(app.waitUntil([&] { return other.count(RTCProtocol::TurnAnswer) == 1; }));
    PuzzleSnapshots words(2);
    std::uint64_t event = board->getCurrentOpId();
    for (PuzzleSnapshot& word : words) {
        word.blocks = board->collectBlockData();
        word.opId = ++event;
    }
    words.back().time = 3;
    other.say(RTCProtocol::EventSnapshots, words);
    ASSERT_TRUE(app.waitUntil([&] { return board->getCurrentOpId() == words.front().opId; }));
    const std::string departure = "-" + other.id();
    other.leave();
    ASSERT_TRUE(app.waitUntil([&] { return host.events.back() == departure; }));

    words.resize(1);
    words.front().opId = ++event;
    host.say(RTCProtocol::TurnReady, turn);
    host.say(RTCProtocol::EventSnapshots, words);
    EXPECT_TRUE(app.waitUntil([&] { return host.count(RTCProtocol::TurnAnswer) == 1; }));
    EXPECT_TRUE(app.waitUntil([&] { return board->getCurrentOpId() == event; }));
}

TEST_F(MultiBattleTest, PanelsStayOnTheBoardWhateverAPartnerSays) {
    Partner host(app, "Wren");
    follow(host);
    auto* board = dynamic_cast<MultiPuzzleLayer*>(scene->getPuzzleLayer());
    PuzzleSnapshot said;
    BlockData panel;
    panel.setSerialId(5);
    panel.setType(BlockType::Normal);
    panel.setAttribute(BlockAttribute::Red);
    panel.x = panel.y = 100;
    for (const float x : {100.0f, std::numeric_limits<float>::quiet_NaN(), 1e30f}) {
        panel.x = x;
        said.blocks = {panel};
        said.opId = board->getCurrentOpId() + 1;
        host.say(RTCProtocol::EventSnapshots, PuzzleSnapshots{said});
        ASSERT_TRUE(app.waitUntil([&] { return board->getCurrentOpId() == said.opId; }));
        ASSERT_EQ(board->collectBlockData().size(), 1u);
        const float shown = board->collectBlockData().front().x;
        EXPECT_TRUE(shown >= 0 && shown <= 640) << x << ": " << shown;
    }
}

// The host strikes at once, while this board still gets ready; and some programs tell the strike repeatedly.
TEST_F(MultiBattleTest, ALaserStrikesOnceOnABoardThatIsBehind) {
    Partner host(app, "Wren");
    follow(host);
    auto* board = dynamic_cast<MultiPuzzleLayer*>(scene->getPuzzleLayer());
    BattleManager::getInstance()->ChangeState(StateId::PrepareLaser);
    ASSERT_TRUE(reaches(StateId::PrepareLaser));
    PuzzleSnapshot said;
    said.blocks = board->collectBlockData();
    said.opId = board->getCurrentOpId() + 1;
    const std::uint64_t strike = said.opId + 1;
    const auto tellStrike = [&] {
        host.say(RTCProtocol::LaserPoint, std::make_tuple(320.0f, 200.0f, strike));
    };
    tellStrike();
    app.stepSeconds(1);
    said.kind = PuzzleSnapshot::LaserPrepared;
    host.say(RTCProtocol::EventSnapshots, PuzzleSnapshots{said});
    ASSERT_TRUE(reaches(StateId::Laser));
    said.kind = PuzzleSnapshot::Board;
    said.opId = strike;
    host.say(RTCProtocol::EventSnapshots, PuzzleSnapshots{said});
    ASSERT_TRUE(app.waitUntil([&] { return host.count(RTCProtocol::LaserEnd) == 1; }, 15));
    tellStrike();
    app.stepSeconds(5);
    EXPECT_EQ(host.count(RTCProtocol::LaserEnd), 1);
}

// Whatever takes the notice away, from the room's scene that still fades to a fallen party, it comes again.
TEST_F(MultiBattleTest, AGuestWithoutAHostIsAlwaysLedOut) {
    for (const float seconds : {0.0f, 0.3f, 0.6f, 4.0f}) {
        SCOPED_TRACE(seconds);
        Partner host(app, "Wren");
        enterWith(host);
        app.stepSeconds(seconds);
        host.leave();
        ASSERT_TRUE(app.waitUntil([] { return !OnScreen::dialogText().empty(); }, 15));
        app.stepSeconds(3);
        EXPECT_THAT(OnScreen::dialogText(), testing::HasSubstr("The host has left"));
        app.tapText("OK");
        EXPECT_TRUE(app.reaches("MyPageView")) << OnScreen::topScreen();
        connection->destroy();
    }
}

TEST_F(MultiBattleTest, AHostWhoIsHeardAgainWasOnlySlow) {
    Partner host(app, "Wren");
    follow(host);
    app.stepSeconds(45);
    EXPECT_THAT(OnScreen::dialogText(), testing::HasSubstr("Nothing has been heard"));
    host.say(RTCProtocol::WatchdogReset, 0);
    app.stepSeconds(1);
    EXPECT_EQ(OnScreen::dialogText(), "");
    EXPECT_TRUE(isIn(StateId::PlayerInput));

    app.stepSeconds(45);
    host.say(RTCProtocol::WatchdogReset, 0);
    scene->onDisconnectEvent(7);
    app.stepSeconds(1);
    EXPECT_NE(OnScreen::dialogText(), "") << "he has left the room already";
}

// One word of somebody else, and the boards would part or stand still.
TEST_F(MultiBattleTest, OnlyHisWordCountsWhoseTurnItIs) {
    Partner host(app, "Wren"), other(app, "Tobin");
    follow(host, &other);
    auto* board = dynamic_cast<MultiPuzzleLayer*>(scene->getPuzzleLayer());
    const int turn = BattleNode::getInstance()->getTotalTurn();
    other.say(RTCProtocol::TurnReady, turn);
    other.say(RTCProtocol::TurnReady, turn + 1);
    other.say(RTCProtocol::TurnReady, std::numeric_limits<int>::max());
    other.say(RTCProtocol::TurnReady, std::numeric_limits<int>::min());
    app.stepSeconds(1);
    EXPECT_EQ(other.count(RTCProtocol::TurnAnswer), 0);
    host.say(RTCProtocol::TurnReady, turn);
    ASSERT_TRUE(app.waitUntil([&] { return host.count(RTCProtocol::TurnAnswer) == 1; }));

    const std::uint64_t next = board->getCurrentOpId() + 1;
    const std::size_t panels = board->collectBlockData().size();
    UnitNode* unit = PartyNode::currentUnit();
    unit->setSkillPoint(999, false);
    const auto sayAll = [&](Partner& speaker) {
        PuzzleSnapshot event;
        event.opId = next;
        speaker.say(RTCProtocol::EventSnapshots, PuzzleSnapshots{event});
        event.opId = std::numeric_limits<std::uint64_t>::max() - 5;
        speaker.say(RTCProtocol::EventSnapshots, PuzzleSnapshots{event});
        speaker.say(RTCProtocol::BoardSkillOpId, next);
        speaker.say(RTCProtocol::GimmickReady, std::make_tuple(7, 1, std::string(), next));
        speaker.say(RTCProtocol::TurnSkip, next);
    };
    sayAll(other);
    other.say(RTCProtocol::SkillExecute, std::make_tuple(unit->getIndex(), 0, 0));
    app.stepSeconds(20);
    host.say(RTCProtocol::WatchdogReset, 0);
    app.stepSeconds(20);
    EXPECT_EQ(board->collectBlockData().size(), panels);
    EXPECT_EQ(board->getCurrentOpId(), next - 1);
    EXPECT_TRUE(isIn(StateId::PlayerInput));
    EXPECT_EQ(OnScreen::dialogText(), "") << "nobody is late";
    sayAll(host);
    EXPECT_TRUE(app.waitUntil([&] { return board->getCurrentOpId() == next; }));
    EXPECT_TRUE(reaches(StateId::PuzzleEnd));
}

// His enemies fall a moment later than the host's, whose program has ended meanwhile.
TEST_F(MultiBattleTest, AVictoryIsHisAlsoWithoutTheHost) {
    Partner host(app, "Wren");
    follow(host);
    AreaNode* area = BattleNode::getInstance()->getAreaNode();
    area->forwardToNextFloor();
    for (EnemyNode* enemy : area->getCurrentFloor()->getEnemies()) enemy->setHp(0);
    BattleManager::getInstance()->ChangeState(StateId::EnemyDead);
    host.leave();
    connection->destroy();
    ASSERT_TRUE(reaches(StateId::BattleEnd)) << OnScreen::dialogText();
    EXPECT_EQ(BattleNode::getInstance()->getResult(), Cleared);
    EXPECT_TRUE(
        app.waitUntil([this] { return app.server.requests().back().path == "quest/multi/complete"; }));
}

// He has won, but the host's word that it's over will never come.
TEST_F(MultiBattleTest, ABattleThatIsWonEndsWithoutTheHost) {
    Partner host(app, "Wren");
    follow(host);
    BattleNode::getInstance()->setResult(Cleared);
    BattleManager* battle = BattleManager::getInstance();
    // His program may be killed at once: the victory doesn't wait for other writing.
    Quorvane::ThreadHelper::getInstance()->run(
        [] { std::this_thread::sleep_for(std::chrono::milliseconds(300)); }, "BattleSave");
    battle->ChangeState(StateId::BattleEnd);
    app.step(2);
    EXPECT_EQ(BattleMediator::loadStashedBattleModel()->GetValue<int>("aborted_state"), StateId::BattleEnd);
    app.stepSeconds(5);
    ASSERT_TRUE(battle->isTransitionLocked());
    host.leave();
    app.stepSeconds(30);
    EXPECT_EQ(OnScreen::dialogText(), "");
    EXPECT_TRUE(battle->isTransitionLocked());
    app.stepSeconds(10);
    EXPECT_FALSE(battle->isTransitionLocked());
}

// One word at a time: what a host has just been told isn't taken away, nor does he lose his partners under
// it.
TEST_F(MultiBattleTest, AHostPlaysOnAloneOnceHeHasReadWhatHeIsTold) {
    Partner guest(app, "Wren");
    playWith(guest);
    std::vector<std::string> reports;
    Quorvane::ErrorReport::listener = [&](const std::string& report) { reports.push_back(report); };
    scene->showNotRoomChangeDialog();
    app.stepSeconds(1);
    const std::string notice = OnScreen::dialogText();
    connection->destroy();  // as if the service had gone
    app.stepSeconds(2);
    EXPECT_EQ(OnScreen::dialogText(), notice);
    EXPECT_FALSE(scene->isSinglePlayStyle());
    EXPECT_TRUE(reports.empty());
    app.tapText("OK");
    app.stepSeconds(1);
    EXPECT_TRUE(scene->isSinglePlayStyle());
    EXPECT_THAT(OnScreen::dialogText(), testing::HasSubstr("[-1004]"));
    ASSERT_EQ(reports.size(), 1u);
    EXPECT_THAT(reports.front(), testing::HasSubstr("Host Error! disconect[-1004]"));
    Quorvane::ErrorReport::listener = nullptr;
}

TEST_F(MultiBattleTest, WhoIsOutIsToldSoOverAnotherNotice) {
    Partner host(app, "Wren");
    follow(host);
    scene->showNotRoomChangeDialog();
    app.stepSeconds(1);
    scene->onDisconnectEvent(7);
    app.stepSeconds(1);
    EXPECT_THAT(OnScreen::dialogText(), testing::HasSubstr("[7]"));
    lose();
    app.stepSeconds(4);
    EXPECT_THAT(OnScreen::dialogText(), testing::HasSubstr("[7]")) << "the party's fall has closed it";
    app.tapText("OK");
    EXPECT_TRUE(app.reaches("ConfirmResumeBattleView"));
}

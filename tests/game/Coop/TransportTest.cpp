#include "Classes/models/Coop/BattleInformationModel.h"
#include "libs/Quorvane/Application/BuildSettings.h"
#include "libs/Quorvane/RTC/RealTimeBehavior.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/node/Node.h"
#include "platform/kits/realtime/Service.h"
#include "tests/support/AppBox.h"
#include "tests/support/Partner.h"

using engine::realtime::Service;
using Quorvane::RTC::Photon::RealtimeClient;
using Quorvane::RTC::Photon::RealTimeServer;
using testing::ElementsAre;

namespace {

std::string bytesOf(std::initializer_list<int> bytes) {
    return {bytes.begin(), bytes.end()};
}

// Whoever has the connection of this program.
struct Screen : Node, RTCMsgpackDelegate {
    using RTCMsgpackDelegate::onDataReceived;
    void onDataReceived(std::string peerId, RTCProtocol protocol, const msgpack::object& value) override {
        heard.push_back(peerId + ":" + std::to_string(static_cast<int>(protocol)));
        number = value.as<int>();
    }
    void onReady() override { isThere = true; }
    void onConnection() override { isThere = true; }
    void onJoinLobby() override { isThere = true; }
    void onAvailable(std::string room) override { heard.push_back("there is " + room); }
    void onUnavailable(std::string room) override { heard.push_back("gone is " + room); }
    void onDisconnected() override {
        heard.emplace_back("end");
        connection->destroy();  // from within its own call
    }
    void onPeerDisconnected(std::string peerId) override { heard.push_back("-" + peerId); }
    void onConnectionFailed(std::string, int code, std::string) override {
        heard.push_back("failed " + std::to_string(code));
    }
    void onFailed(long code, std::string, Quorvane::RTC::RTCInternalType) override {
        heard.push_back("trouble " + std::to_string(code));
    }
    std::vector<std::string> take() { return std::move(heard); }

    Quorvane::RTC::IRTCBehavior* connection = nullptr;
    std::vector<std::string> heard;
    int number = 0;
    bool isThere = false;
};

class TransportTest : public testing::Test {
protected:
    TransportTest() {
        RealTimeServer::getInstance()->roomPassword.clear();  // an earlier test's
        RealtimeClient::getInstance()->roomPassword.clear();
    }
    void connect(Quorvane::RTC::IRTCBehavior* behavior, const char* lobby = "") {
        screen->connection = behavior;
        behavior->init(screen);
        ASSERT_TRUE(behavior->start("me", "", 4, false, 0));
        await();
        ASSERT_TRUE(behavior->joinLobby(lobby));
        await();
    }
    void openRoom() {
        connect(RealTimeServer::getInstance());
        ASSERT_TRUE(screen->connection->createRoom({{"seekOptionRank", "20"}}));
        await();
    }
    void await() {
        EXPECT_TRUE(app.stepUntil([this] { return screen->isThere; }));
        screen->isThere = false;
    }
    void TearDown() override {
        if (screen->connection) screen->connection->destroy();
    }

    AppBox app;
    const RefPtr<Screen> screen = engine::make<Screen>();
};

}  // namespace

TEST_F(TransportTest, MessagesHaveOneForm) {
    EXPECT_EQ(packRTCMessage(RTCProtocol::TargetTap, std::make_tuple(3, 17)),
              bytesOf({0x18, 0x92, 0x03, 0x11}));
    EXPECT_EQ(packRTCMessage(RTCProtocol::WatchdogReset, 0), bytesOf({0xcd, 0x27, 0x10, 0}));
    // Texts of 32 to 255 bytes bear the longer header, whatever they begin with.
    for (const std::size_t length : {1u, 31u, 32u, 255u, 256u}) {
        const std::string text(length, '\xd9');
        const std::string message =
            packRTCMessage(RTCProtocol::RoomChat, std::vector<std::string>{text, text});
        const std::string header =
            length < 32 ? bytesOf({0xa0 | static_cast<int>(length)})
                        : bytesOf({0xda, static_cast<int>(length >> 8), static_cast<int>(length & 255)});
        EXPECT_EQ(message, bytesOf({8, 0x92}) + header + text + header + text);
    }

    Screen& heard = *screen;
    auto receive = [&](const std::string& bytes) { heard.onDataReceived("2", bytes.data(), bytes.size()); };
    receive(bytesOf({0x18, 0x05, 0x00}));  // more than one message has
    EXPECT_THAT(heard.take(), ElementsAre("2:24"));
    EXPECT_EQ(heard.number, 5);
    for (const std::string& broken :
         {std::string(), bytesOf({0x1c}), bytesOf({0xa1, 'x', 0}), bytesOf({0xce, 0xff, 0xff, 0xff, 0xff, 0}),
          bytesOf({2, 0xdd, 0xff, 0xff, 0xff, 0xff}), std::string(100, '\x91'), bytesOf({2, 0xc1})}) {
        receive(broken);
    }
    EXPECT_TRUE(heard.take().empty());
    receive(bytesOf({8, 0xa1, 'x'}));  // a text in place of a number: it ends where it is read
    EXPECT_EQ(heard.number, 5);
}

TEST_F(TransportTest, LongMessagesArriveWholeAndInOrderThoughSomeAreRefused) {
    openRoom();
    auto* host = RealTimeServer::getInstance();
    Partner guest(app, "guest");
    guest.enter();
    const int session = Service::shared().sessionOf("me");
    std::vector<std::string> sent;
    for (const std::size_t length : {1000u, 1096u, 1097u, 5000u, 32700u, 7u}) {
        if (length == 5000) Service::shared().refuseEvents(session, 2, 2);  // its third of five
        sent.emplace_back(length, static_cast<char>('a' + sent.size()));
        EXPECT_TRUE(RTC::send(host, RTCProtocol::RoomChat, sent.back()));
    }
    EXPECT_FALSE(RTC::send(host, RTCProtocol::RoomChat, std::string(32800, 'x'))) << "longer than any may be";
    app.stepSeconds(1);
    ASSERT_EQ(guest.messages.size(), sent.size());
    for (std::size_t i = 0; i < sent.size(); ++i)
        EXPECT_EQ(guest.messages[i].value->as<std::string>(), sent[i]);

    Service::shared().refuseEvents(session, 1);
    EXPECT_FALSE(RTC::send(host, RTCProtocol::Ping, 1, false)) << "nobody waits for it";
    EXPECT_TRUE(RTC::sendTo(guest.id(), host, RTCProtocol::Ping, 2));
    EXPECT_TRUE(guest.say(RTCProtocol::Ping, 3));
    app.stepSeconds(1);
    EXPECT_EQ(guest.last<int>(RTCProtocol::Ping), 2);
    EXPECT_EQ(screen->number, 3);
}

// Events as no honest program sends them.
TEST_F(TransportTest, UnfinishedMessagesDontPileUp) {
    struct Liar : engine::realtime::Listener {
        void onAvailableRegions(const std::vector<std::string>&, const std::vector<std::string>&) override {
            client.selectRegion("usw");
        }
        void send(int code, int group, int index, int count, const std::string& bytes, int announced) {
            engine::realtime::Hashtable piece;
            piece.put("a", bytes.data(), bytes.size());
            piece.put("b", static_cast<std::int16_t>(announced));
            piece.put("c", group);
            piece.put("d", static_cast<std::int16_t>(index));
            piece.put("e", static_cast<std::int16_t>(count));
            EXPECT_TRUE(client.opRaiseEvent(true, piece, code));
        }
        engine::realtime::Client client{*this, Quorvane::BuildSettings::realtimeApplicationId,
                                        Quorvane::RTC::Photon::RealtimeManager::getMatchingVersionString()};
    };
    Partner host(app, "host");
    const std::string room = host.open();
    Liar liar;
    liar.client.connect({}, "liar");
    for (int i = 0; i < 2; ++i) liar.client.service();
    liar.client.opJoinRoom(room);
    liar.client.service();

    const std::string number = packRTCMessage(RTCProtocol::Ping, 70000);
    const std::string first = number.substr(0, 2), rest = number.substr(2);
    liar.send(100, 0, 0, 0, number, 5000);  // more than there is
    liar.send(110, 1, 1, 2, first, 2);
    liar.send(110, 2, 1, 2, first, 2);
    liar.send(110, 3, 1, 2, first, 2);
    liar.send(110, 1, 2, 2, rest, 100);  // given up: a third was begun
    liar.send(110, 3, 2, 2, rest, 100);
    liar.send(110, 4, 31, 32767, first, 2);
    liar.send(110, 4, -1, 1, first, 2);
    liar.send(120, 9, 0, 1, "", 0);
    liar.send(130, 0, 0, 0, number, 8);
    liar.send(110, 5, 1, 2, first, 2);
    liar.send(120, 5, 0, 1, "", 0);
    liar.send(110, 5, 2, 2, rest, 100);
    app.stepSeconds(1);
    EXPECT_EQ(host.count(RTCProtocol::Ping), 2);
    EXPECT_EQ(host.last<int>(RTCProtocol::Ping), 70000);
}

TEST_F(TransportTest, PlayersGatherInNumberedLobbies) {
    // The first with a free place, else a new one.
    Partner first(app, "first"), second(app, "second");
    first.open("normal_lobby_0000l");
    second.open("PIN_LOBBY");
    screen->connection = RealtimeClient::getInstance();
    screen->connection->init(screen);
    EXPECT_TRUE(screen->connection->start("me", "", 4, true, 1));
    EXPECT_TRUE(app.stepUntil([this] { return screen->isThere; }));
    screen->isThere = false;
    EXPECT_TRUE(screen->connection->joinAutoLobby());
    await();
    EXPECT_THAT(screen->take(), ElementsAre("there is " + first.manager->getJoinedRoomName()));
}

// Whoever hears of the end may drop the connection there and then.
TEST_F(TransportTest, TheEndIsToldOnce) {
    openRoom();
    Partner guest(app, "guest");
    guest.enter();
    app.stepSeconds(0.2f);
    EXPECT_TRUE(screen->connection->isRoomMaster());
    EXPECT_THAT(screen->connection->getMemberFromCurrentJoinRoom(), ElementsAre("1", "2"));
    EXPECT_EQ(screen->connection->getDisplayName("2"), "guest");
    guest.leave();
    app.stepSeconds(0.2f);
    EXPECT_THAT(screen->take(), ElementsAre("-2"));
    EXPECT_TRUE(screen->connection->stop());
    app.stepSeconds(1);
    EXPECT_THAT(screen->take(), ElementsAre("end"));
    EXPECT_TRUE(screen->connection->isDestroy());

    openRoom();
    Service::shared().cutOff(Service::shared().sessionOf("me"));
    app.stepSeconds(25);
    EXPECT_THAT(screen->take(), ElementsAre("failed 1040", "end"));
}

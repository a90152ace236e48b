/*
 * Tests the relay over real sockets, with several players in one process. The fixture starts a
 * relay and points Link at its port, after which each new Partner connects through it; gather puts
 * them all into one room. The tests then check that messages arrive whole and in order, that bad
 * input or a wrong password costs only the one who sent it, and that ordered faults reach the
 * players. The relay must be running and chosen before anyone connects.
 */
#include "platform/kits/realtime/Link.h"
#include "platform/kits/realtime/Relay.h"
#include "tests/support/AppBox.h"
#include "tests/support/Partner.h"

#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

#include <memory>

using engine::realtime::Link;
using engine::realtime::Relay;

namespace {

class RelayTest : public testing::Test {
protected:
    void start(Relay::Faults faults = {}) {
        // Port 0 lets the system pick a free one, which getPort then tells.
        relay = std::make_unique<Relay>(std::vector<int>{0}, faults);
        ASSERT_NE(relay->getPort(), 0);
        Link::useRelay(relay->getPort());
    }
    // The first player opens the room and the others enter it in turn, so "player 3" is number 4
    // there.
    std::vector<std::unique_ptr<Partner>> gather(int count) {
        std::vector<std::unique_ptr<Partner>> players;
        std::string room;
        for (int i = 0; i < count; ++i) {
            players.push_back(std::make_unique<Partner>(app, "player " + std::to_string(i)));
            if (i == 0)
                room = players[0]->open();
            else
                players[static_cast<std::size_t>(i)]->enter(room);
        }
        return players;
    }
    // Link keeps the relay's port outside the fixture, so it is put back for the tests that
    // follow.
    void TearDown() override { Link::useRelay(0); }

    AppBox app;
    std::unique_ptr<Relay> relay;
};

// Says something by itself, and tells whether the relay has hung up.
bool isThrownOut(int port, const std::string& bytes) {
    const int raw = socket(AF_INET, SOCK_STREAM, 0);
    sockaddr_in place{};
    place.sin_family = AF_INET;
    place.sin_port = htons(static_cast<std::uint16_t>(port));
    place.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    EXPECT_EQ(connect(raw, reinterpret_cast<sockaddr*>(&place), sizeof place), 0);
    EXPECT_EQ(write(raw, bytes.data(), bytes.size()), static_cast<ssize_t>(bytes.size()));
    // If the relay keeps the connection open, read gives up after 5 s with another error, and the
    // answer is false instead of a test that hangs.
    const timeval patience{5, 0};
    setsockopt(raw, SOL_SOCKET, SO_RCVTIMEO, &patience, sizeof patience);
    char answer[1000];
    ssize_t size;
    // Whatever the relay says is thrown away; the loop ends when it hangs up, on an error, or when
    // patience runs out.
    while ((size = read(raw, answer, sizeof answer)) > 0) {
    }
    // Zero means an orderly end. A reset counts too, as a side that closes with unread bytes may
    // cause one. errno still belongs to read here, so nothing may come between.
    const bool isOver = size == 0 || errno == ECONNRESET;
    close(raw);
    return isOver;
}

}  // namespace

TEST_F(RelayTest, FourPlayersHearEverythingWholeAndInOrder) {
    constexpr int kMessages = 2000;
    start({0, 20, 0});  // though every twentieth event is refused
    auto players = gather(4);
    // Every hundredth text has 32700 characters, the others vary from 0 to 599: message 20 has 740
    // % 600 = 140. The receiver works out the same length from the number alone.
    const auto lengthOf = [](int i) { return i % 100 == 99 ? 32700u : static_cast<unsigned>(i * 37 % 600); };
    for (int i = 0; i < kMessages; ++i) {
        for (auto& player : players) {
            const std::string text(lengthOf(i), static_cast<char>('a' + i % 26));
            // A refused event must not show here: say has to succeed each time, and the checks
            // below allow no gap.
            ASSERT_TRUE(player->say(RTCProtocol::RoomChat, std::make_tuple(i, text)));
        }
        if (i % 10 == 0) app.step();
    }
    for (std::size_t i = 0; i < players.size(); ++i) {
        Partner& player = *players[i];
        // Nobody hears himself, so each player waits for 3 * 2000 = 6000 messages.
        ASSERT_TRUE(app.waitUntil([&] { return player.messages.size() == 3u * kMessages; }, 60))
            << player.messages.size();
        std::map<std::string, int> next;
        for (const Partner::Heard& heard : player.messages) {
            const auto [number, text] = heard.value->as<std::tuple<int, std::string>>();
            // There is one counter for each sender, starting at 0 on first use. Senders may mix
            // freely, but each one's numbers must run without gap or repeat.
            ASSERT_EQ(number, next[heard.peerId]++);
            ASSERT_EQ(text, std::string(lengthOf(number), static_cast<char>('a' + number % 26)));
        }
        EXPECT_EQ(next.size(), 3u);
    }

    players[3]->say(RTCProtocol::Ping, 7);
    players[3]->leave();
    ASSERT_TRUE(
        app.waitUntil([&] { return !players[0]->events.empty() && players[0]->events.back() == "-4"; }));
    EXPECT_EQ(players[0]->last<int>(RTCProtocol::Ping), 7) << "its last words come before";
    EXPECT_EQ(players[0]->members().size(), 3u);
}

TEST_F(RelayTest, WhoeverLiesIsThrownOutAlone) {
    start();
    auto players = gather(2);
    // The lengths are spelled out because the texts hold zero bytes, at which a plain literal
    // would end.
    const std::string lies[] = {std::string("\x7f\xff\xff\xff", 4), std::string("\0\0\0\x01\xc1", 5),
                                std::string("\0\0\0\x03\x92\x01\xc0", 7),   // a request before he has come
                                std::string("\0\0\0\x03\x92\x09\xc0", 7)};  // an unknown kind
    for (const std::string& lie : lies) EXPECT_TRUE(isThrownOut(relay->getPort(), lie));
    // The two players share the relay with the liars and must still reach each other.
    players[0]->say(RTCProtocol::Ping, 1);
    EXPECT_TRUE(app.waitUntil([&] { return players[1]->count(RTCProtocol::Ping) == 1; }));
}

TEST_F(RelayTest, WithoutThePasswordNobodyComesIn) {
    relay = std::make_unique<Relay>(std::vector<int>{0}, Relay::Faults(), "sesame");
    Link::useRelay(relay->getPort(), "sesame");
    auto players = gather(2);
    // Only links opened from now on use the wrong password; the two players are already in.
    Link::useRelay(relay->getPort(), "barley");
    const auto stranger = Link::open({"", "", "stranger", 1000});
    std::vector<engine::realtime::Message> heard;
    ASSERT_TRUE(app.waitUntil([&] { return stranger->receive(heard) && !heard.empty(); }));
    EXPECT_EQ(heard.front().kind, engine::realtime::Message::Kind::dropped);
    players[0]->say(RTCProtocol::Ping, 1);
    EXPECT_TRUE(app.waitUntil([&] { return players[1]->count(RTCProtocol::Ping) == 1; }));
}

TEST_F(RelayTest, TroubleCanBeOrdered) {
    start({60, 0, 2});
    auto players = gather(2);
    // The delay of 60 ordered above has to show in the measured ping.
    EXPECT_TRUE(app.waitUntil([&] { return players[0]->manager->getPing() >= 60; }));
    // Destroys the relay under its players, who must hear of the failure and then of the loss.
    relay = nullptr;
    EXPECT_TRUE(
        app.waitUntil([&] { return !players[0]->events.empty() && players[0]->events.back() == "lost"; }));
    EXPECT_THAT(players[0]->events, testing::Contains("failed 1041"));
    Partner late(app, "late");
    late.manager = engine::RefPtr<Quorvane::RTC::Photon::RealtimeManager>::adopt(
        new Quorvane::RTC::Photon::RealtimeManager(&late));
    // Link still points at the port of the relay that is gone, so this attempt cannot connect and
    // must end by itself, with 1023 instead of the 1041 of a broken connection.
    late.manager->initSessionForClient({});
    EXPECT_TRUE(app.waitUntil([&] { return !late.events.empty() && late.events.back() == "lost"; }));
    EXPECT_THAT(late.events, testing::Contains("failed 1023"));
}

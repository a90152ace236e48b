/*
 * Tests the realtime client against a service that lives in the same process and whose clock the
 * tests can move. Each Peer owns a client and is its listener; calls arrive only while the
 * client's service runs, and the Peer writes them down as short texts. A test lets one peer act
 * and then listens on the others, so the order of the listen calls decides who has sent and
 * received what. Peers of one test meet in the shared Service, which can also be told to cut off a
 * session, refuse events or be out of reach.
 */
#include "platform/engine/runtime/Director.h"
#include "platform/kits/realtime/Client.h"
#include "platform/kits/realtime/Service.h"
#include "tests/support/AppBox.h"

using namespace engine::realtime;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// A player that writes down what it hears, and enters the region by itself.
class Peer : public Listener {
public:
    // The client is declared first and so gets this listener before heard and react exist. It must
    // not call back from its constructor; connect waits for the body, where all members are ready.
    explicit Peer(std::string name, const char* version = "1") : client(new Client(*this, "app", version)) {
        client->setDisconnectTimeout(21000);
        EXPECT_TRUE(client->connect(AuthenticationValues(), name));
    }

    std::unique_ptr<Client> client;
    std::vector<std::string> heard;
    std::function<void(const std::string&)> react;  // to each call, from inside

    // Forgets what was heard before, so the result holds only the calls of these rounds. The
    // client is checked in each round because a callback may have deleted it.
    std::vector<std::string> listen(int times = 1) {
        heard.clear();
        for (int i = 0; i < times && client; ++i) client->service(true);
        return heard;
    }
    // Two rounds are needed before the lobby: the first brings the regions and selects one, the
    // second the result of connecting. The third delivers the lobby's answer.
    void enterLobby(const std::string& name = "") {
        listen(2);
        client->opJoinLobby(name, 0);
        listen();
    }
    // The peer must be connected already. With an empty name the service picks one, which is read
    // back from the joined room. Only "seen" is listed as visible in the lobby; "hidden" is there
    // to be missed.
    std::string openRoom(int limit = 4) {
        RoomOptions options;
        options.maxPlayers = limit;
        options.properties.put("seen", "yes");
        options.properties.put("hidden", 1.5);
        options.lobbyVisibleKeys = {"seen"};
        EXPECT_TRUE(client->opCreateRoom("", options));
        listen();
        return client->getCurrentlyJoinedRoom().getName();
    }

private:
    // The call is written down first, since react may delete the client; nothing here touches the
    // client afterwards.
    void hear(const std::string& call) {
        heard.push_back(call);
        if (react) react(call);
    }
    // The brackets matter: they make a std::string first, while call + " " would try to add two
    // pointers.
    static std::string with(const char* call, int number) { return call + (" " + std::to_string(number)); }

    void onAvailableRegions(const std::vector<std::string>& tokens,
                            const std::vector<std::string>&) override {
        hear("regions");
        // Checked again after hear, because react may just have deleted the client. The list of
        // regions must not be empty.
        if (client) client->selectRegion(tokens.front());
    }
    void connectReturn(int code, const std::string&) override { hear(with("connect", code)); }
    void disconnectReturn() override { hear("disconnect"); }
    void connectionErrorReturn(int code) override { hear(with("lost", code)); }
    void joinLobbyReturn() override { hear("lobby"); }
    void leaveLobbyReturn() override { hear("left lobby"); }
    void createRoomReturn(int number, int code, const std::string&) override { hear(with("create", code)); }
    // After a refused join the master reads 0, as there is no joined room.
    void joinRoomReturn(int number, int code, const std::string&) override {
        hear(with("join", code) + " master " +
             std::to_string(client->getCurrentlyJoinedRoom().getMasterClientID()));
    }
    void leaveRoomReturn(int code, const std::string&) override { hear(with("leave", code)); }
    void joinRoomEventAction(int number, const std::vector<int>& all, const Player& player) override {
        // The room must already hold the newcomer when the event is told, and must already have
        // lost a leaver in the event below.
        EXPECT_NE(client->getCurrentlyJoinedRoom().getPlayerForNumber(number), nullptr);
        hear(with("+", number) + " " + player.name + " of " + std::to_string(all.size()));
    }
    void leaveRoomEventAction(int number, bool) override {
        EXPECT_EQ(client->getCurrentlyJoinedRoom().getPlayerForNumber(number), nullptr);
        hear(with("-", number));
    }
    void customEventAction(int number, int code, const Hashtable& content) override {
        // Every event has to carry a text under "t", as the pointer is used unchecked; the helper
        // text builds such contents.
        hear(std::to_string(number) + " says " + *content.get<std::string>("t"));
    }
    void onRoomListUpdate() override { hear(with("rooms", static_cast<int>(client->getRoomList().size()))); }
    void onLobbyStatsUpdate(const std::vector<LobbyStats>& lobbies) override {
        std::string text = "stats";
        // The default lobby has an empty name, so one player in it reads "stats :1".
        for (const LobbyStats& lobby : lobbies)
            text += " " + lobby.name + ":" + std::to_string(lobby.peerCount);
        hear(text);
    }
};

Hashtable text(const std::string& text) {
    Hashtable content;
    content.put("t", text);
    return content;
}

class RealtimeTest : public testing::Test {
protected:
    AppBox app;
    Service& service = Service::shared();

    // Moves the service's clock on by whole seconds, 1000 ms at a time.
    void pass(int seconds) {
        for (int i = 0; i < seconds; ++i) service.advance(1000);
    }
};

TEST_F(RealtimeTest, ConnectsInStepsAndEndsOnce) {
    Peer peer("one");
    EXPECT_EQ(peer.client->getState(), 2);
    EXPECT_THAT(peer.listen(), ElementsAre("regions"));
    EXPECT_EQ(peer.client->getState(), 5);
    EXPECT_THAT(peer.listen(), ElementsAre("connect 0", "stats :0"));
    EXPECT_TRUE(peer.client->opJoinLobby("normal", 0));
    // The player has moved to the named lobby, so the default one counts 0 and "normal" counts 1.
    EXPECT_THAT(peer.listen(), ElementsAre("lobby", "stats :0 normal:1", "rooms 0"));
    peer.client->disconnect();
    EXPECT_EQ(peer.client->getState(), 22);
    // Three rounds, yet the end is told once; the state goes from 22 to 23 with it.
    EXPECT_THAT(peer.listen(3), ElementsAre("disconnect"));
    EXPECT_EQ(peer.client->getState(), 23);
}

TEST_F(RealtimeTest, WithoutAServiceTheAttemptStillEnds) {
    service.setReachable(false);
    Peer peer("one");
    // Disconnecting from inside the failed connect's own callback must work, and the disconnect
    // must still be told afterwards.
    peer.react = [&](const std::string& call) {
        if (call != "connect 1023") return;
        EXPECT_EQ(peer.client->getState(), 5);
        peer.client->disconnect();
    };
    EXPECT_THAT(peer.listen(4), ElementsAre("connect 1023", "disconnect"));
}

TEST_F(RealtimeTest, ResultsThenJoinEventsThenMessages) {
    Peer host("host"), guest("guest");
    host.enterLobby();
    guest.enterLobby();
    std::string name = host.openRoom();
    EXPECT_THAT(host.heard, ElementsAre("create 0", "+ 1 host of 1"));
    // The host left the lobby when it entered its room, so only the guest is still counted there.
    EXPECT_THAT(guest.listen(), ElementsAre("stats :1", "rooms 1"));
    const RoomInfo& shown = guest.client->getRoomList()[0];
    EXPECT_EQ(shown.playerCount, 1);
    EXPECT_NE(shown.properties.get<std::string>("seen"), nullptr);
    EXPECT_FALSE(shown.properties.contains("hidden"));

    host.react = [&](const std::string& call) {
        // The host sends the room's contents as soon as it hears of the guest.
        if (call == "+ 2 guest of 2") host.client->opRaiseEvent(true, text("welcome"), 100);
    };
    EXPECT_TRUE(guest.client->opJoinRoom(name, 0, 0));
    EXPECT_THAT(host.listen(), ElementsAre("+ 2 guest of 2"));
    // The host raised its event during its own listen just before, so the guest finds all three in
    // one round and must get them in this order.
    EXPECT_THAT(guest.listen(), ElementsAre("join 0 master 1", "+ 2 guest of 2", "1 says welcome"));
    EXPECT_FALSE(guest.client->getIsInLobby());

    guest.client->opRaiseEvent(false, text("a"), 100);
    guest.client->opRaiseEvent(true, text("b"), 110);
    guest.client->opLeaveRoom(false);
    // Both messages come before the leaving, though they were sent with different first arguments
    // and codes.
    EXPECT_THAT(host.listen(), ElementsAre("2 says a", "2 says b", "- 2"));
    // Leaving the room does not bring the guest back to the lobby, which stays at 0.
    EXPECT_THAT(guest.listen(), ElementsAre("leave 0", "stats :0"));
}

TEST_F(RealtimeTest, EventsReachTheirTargetsButNeverTheSender) {
    Peer host("host"), second("second"), third("third");
    host.enterLobby();
    std::string name = host.openRoom();
    for (Peer* guest : {&second, &third}) {
        guest->listen(2);
        guest->client->opJoinRoom(name);
        guest->listen();
    }
    // Clears away the join events still waiting, so that the checks below see only the message.
    for (Peer* peer : {&host, &second, &third}) peer->listen();
    RaiseEventOptions options;
    // Player 1 is the sender and gets nothing although it is named; player 2 is not named; so only
    // player 3 hears it.
    options.targetPlayers = {1, 3};
    host.client->opRaiseEvent(true, text("x"), 100, options);
    EXPECT_THAT(host.listen(), IsEmpty());
    EXPECT_THAT(second.listen(), IsEmpty());
    EXPECT_THAT(third.listen(), ElementsAre("1 says x"));

    // The master changes only when it has left, to the lowest number; a number is never given again.
    host.client.reset();
    // Deleting the client counts as leaving the room.
    EXPECT_THAT(third.listen(), ElementsAre("- 1"));
    EXPECT_EQ(third.client->getCurrentlyJoinedRoom().getMasterClientID(), 2);
    second.listen();
    EXPECT_TRUE(second.client->getLocalPlayer().isMaster);
    Peer fourth("fourth");
    fourth.listen(2);
    fourth.client->opJoinRoom(name);
    // The newcomer gets number 4 although only three are in the room, as number 1 is not used
    // again.
    EXPECT_THAT(fourth.listen(), ElementsAre("join 0 master 2", "+ 4 fourth of 3"));
}

TEST_F(RealtimeTest, FullClosedAndForeignRoomsRefuse) {
    // The last peer has another version and must not see the host's room, even from its own lobby.
    Peer host("host"), second("second"), late("late"), other("other", "2");
    host.enterLobby();
    other.enterLobby();
    std::string name = host.openRoom(2);
    second.listen(2);
    second.client->opJoinRoom(name);
    second.listen();
    late.enterLobby();
    late.client->opJoinRoom(name);
    // Both seats are taken, and the refused player stays in the lobby.
    EXPECT_THAT(late.listen(), testing::Contains("join 32765 master 0"));
    EXPECT_TRUE(late.client->getIsInLobby());
    second.client->opLeaveRoom(false);
    // One seat is free again by now, so the next refusal comes from the closed room and not from a
    // full one. The closed room also drops out of the list.
    host.client->getCurrentlyJoinedRoom().setIsOpen(false, false);
    EXPECT_THAT(late.listen(), testing::Contains("rooms 0"));
    late.client->opJoinRoom(name);
    EXPECT_THAT(late.listen(), testing::Contains("join 32764 master 0"));
    EXPECT_THAT(other.client->getRoomList(), IsEmpty());
}

TEST_F(RealtimeTest, ALostConnectionIsToldInOneServiceAndLeavesTheRoom) {
    Peer host("host"), guest("guest");
    host.enterLobby();
    guest.listen(2);
    guest.client->opJoinRoom(host.openRoom());
    guest.listen();
    host.listen();

    service.cutOff(guest.client->getSession());
    for (int i = 0; i < 23; ++i) {
        pass(1);
        // After 16 s the cut-off guest still knows of nothing; its limit is the 21 s set in Peer.
        if (i == 15) {
            EXPECT_THAT(guest.listen(), IsEmpty());
        }
        // The host is asked after each of the first 22 s and must hear nothing. The round after
        // the 23rd is left to the check behind the loop, which would otherwise find the event
        // already taken.
        if (i < 22) {
            EXPECT_THAT(host.listen(), IsEmpty());
        }
    }
    EXPECT_THAT(host.listen(), ElementsAre("- 2"));
    EXPECT_THAT(guest.listen(3), ElementsAre("lost 1040", "disconnect"));
    EXPECT_EQ(guest.client->getDisconnectedCause(), 1040);
    EXPECT_EQ(guest.client->getState(), 23);
}

// The whole process may have stood still, on a breakpoint or in a suspended laptop.
TEST_F(RealtimeTest, ALongFrameDropsNobody) {
    Peer host("host"), guest("guest");
    host.enterLobby();
    guest.listen(2);
    guest.client->opJoinRoom(host.openRoom());
    // A single frame of 60 s, far beyond the 21 s limit of both clients.
    app.step(1, 60);
    for (int i = 0; i < 3; ++i) {
        EXPECT_THAT(host.listen(), testing::Not(testing::Contains("- 2")));
        EXPECT_THAT(guest.listen(), testing::Not(testing::Contains("disconnect")));
        app.step(3);
    }
    // Shows that the long frame really counted as time between two sendings and was not simply cut
    // down.
    EXPECT_GE(host.client->getLongestDeltaBetweenSending(), 59000);
}

TEST_F(RealtimeTest, EventsWaitWhileCutOffAndArriveInOrder) {
    Peer host("host"), guest("guest");
    host.enterLobby();
    guest.listen(2);
    guest.client->opJoinRoom(host.openRoom());
    guest.listen();
    host.listen();
    service.cutOff(host.client->getSession());
    // While cut off, an event is accepted and kept for later, but the text of 1048576 characters
    // below is refused.
    EXPECT_TRUE(host.client->opRaiseEvent(true, text("a"), 100));
    EXPECT_FALSE(host.client->opRaiseEvent(true, text(std::string(1 << 20, 'x')), 100));
    service.cutOff(host.client->getSession(), false);
    EXPECT_TRUE(host.client->opRaiseEvent(true, text("b"), 100));
    // The host's own round has to come before the guest listens, so that the waiting events have
    // gone out.
    host.listen();
    EXPECT_THAT(guest.listen(), ElementsAre("1 says a", "1 says b"));
    // One refusal is ordered: "c" fails and "d" goes through again.
    service.refuseEvents(host.client->getSession(), 1);
    EXPECT_FALSE(host.client->opRaiseEvent(true, text("c"), 100));
    EXPECT_TRUE(host.client->opRaiseEvent(true, text("d"), 100));
}

TEST_F(RealtimeTest, AListenerMayDeleteItsClient) {
    for (const char* moment : {"regions", "connect 0", "lost 1041"}) {
        Peer peer("one");
        peer.react = [&](const std::string& call) {
            // Deletes the client while its own service call is still running, so the client must
            // not touch its members after such a callback.
            if (call == moment) peer.client.reset();
        };
        peer.listen(2);
        // Only the last case gets here with a client. It goes without service for 60 s, and the
        // next round tells it of the loss, at which it is deleted too.
        if (peer.client) {
            pass(30);
            pass(30);
            peer.listen();
        }
        EXPECT_EQ(peer.client, nullptr) << moment;
    }
}

}  // namespace

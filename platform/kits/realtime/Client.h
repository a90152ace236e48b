#pragma once

#include "platform/kits/realtime/Link.h"
#include "platform/kits/realtime/Listener.h"
#include "platform/kits/realtime/Messages.h"

#include <cstdint>
#include <deque>
#include <memory>
#include <string>
#include <vector>

namespace engine::realtime {

class Client;

// The room that the client is in; empty when it is in none.
class JoinedRoom {
public:
    const std::string& getName() const { return name; }
    const std::vector<Player>& getPlayers() const { return players; }  // by rising number
    const Player* getPlayerForNumber(int number) const;                // null when absent
    // The lowest number present; 0 outside a room.
    int getMasterClientID() const { return players.empty() ? 0 : players.front().number; }
    void setIsVisible(bool isVisible, bool webForward = false);
    void setIsOpen(bool isOpen, bool webForward = false);

private:
    friend class Client;

    Client* client = nullptr;
    std::string name;
    std::vector<Player> players;
};

// A player's connection to the real-time service. Main thread only. Operations answer whether they were
// queued; what comes of them, the listener hears from inside a later `service`.
class Client {
public:
    static constexpr const char* NAMESERVER = "name server";

    // getState: 2 and 5 while connecting; all others but these five mean connected.
    enum State : int {
        kFresh = 0,
        kConnecting = 2,
        kEntering = 5,
        kConnected = 15,
        kDisconnecting = 22,
        kDisconnected = 23
    };

    Client(Listener& listener, std::string applicationId, std::string matchingVersion, int protocol = 0,
           bool wantsLobbyStats = true, bool usesAlternativePorts = false);
    ~Client();
    Client(const Client&) = delete;
    Client& operator=(const Client&) = delete;

    void setDisconnectTimeout(int milliseconds) { disconnectTimeout = milliseconds; }
    void setCrcEnabled(bool) {}
    void setAutoJoinLobby(bool) {}
    void setSentCountAllowance(int) {}
    void setQuickResendAttempts(int) {}
    void fetchServerTimestamp() {}

    bool connect(const AuthenticationValues&, const std::string& userName,
                 const std::string& address = NAMESERVER, int serverType = 0);
    bool selectRegion(const std::string& token);
    void disconnect();
    // Receives, and calls the listener. Every 0.05 s, until a cause of disconnection is set.
    void service(bool dispatchesAll = true);

    bool opJoinLobby(const std::string& name, int type = 0);
    bool opLeaveLobby();
    bool opCreateRoom(const std::string& name, const RoomOptions& options);  // the service names rooms itself
    bool opJoinRoom(const std::string& name, int = 0, int = 0);
    bool opLeaveRoom(bool willComeBack = false);
    bool opRaiseEvent(bool isReliable, const Hashtable& content, int eventCode,
                      const RaiseEventOptions& options = {});

    int getState() const { return state; }
    int getDisconnectedCause() const { return cause; }  // 0 until the connection is lost
    bool getIsInLobby() const { return isInLobby; }
    bool getIsInRoom() const { return !room.name.empty(); }
    bool getIsInGameRoom() const { return getIsInRoom(); }
    const std::vector<RoomInfo>& getRoomList() const { return roomList; }
    JoinedRoom& getCurrentlyJoinedRoom() { return room; }
    const Player& getLocalPlayer() const;

    // Milliseconds.
    int getRoundTripTime() const;
    int getRoundTripTimeVariance() const { return 0; }
    int getTimestampOfLastAck() const { return static_cast<int>(lastAnswer); }
    int getTimestampOfLastSocketReceive() const { return static_cast<int>(lastAnswer); }
    int getLongestDeltaBetweenSending() const { return longestGap; }
    int getLongestDeltaBetweenDispatching() const { return longestGap; }
    void resetMaximumCounters() { longestGap = 0; }
    void resetTrafficStats() {}
    void setTrafficStatsEnabled(bool isEnabled) { trafficStats = isEnabled; }
    bool getTrafficStatsEnabled() const { return trafficStats; }
    // Only printed in error reports.
    int getTimePingInterval() const { return 0; }
    int getLimitOfUnreliableCommands() const { return 0; }
    bool getCrcEnabled() const { return false; }
    int getPacketLossByCrc() const { return 0; }
    int getResentReliableCommands() const { return 0; }
    int getQueuedIncomingCommands() const { return 0; }
    int getQueuedOutgoingCommands() const { return static_cast<int>(waiting.size()); }
    int getIncomingReliableCommandsCount() const { return 0; }

    // For tests: who this client is to Service::shared().
    int getSession() const { return link ? link->getSession() : 0; }

private:
    friend class JoinedRoom;

    bool isConnected() const { return state == kConnected; }
    bool send(Request request);
    void receive();
    void apply(const Message& message);
    void enterRoom(const Message& message);
    void lose(int code);
    void closeSession();

    Listener& listener;
    std::string applicationId, matchingVersion;
    int disconnectTimeout = 10000;

    State state = kFresh;
    int cause = 0;
    std::unique_ptr<Link> link;  // null outside a session
    bool isInLobby = false, isServicing = false, saidUnreachable = false;
    bool owesEnd = false;  // a lost connection's disconnectReturn is still to come
    Player localPlayer;
    JoinedRoom room;
    std::vector<RoomInfo> roomList;

    std::deque<Request> waiting;  // while the service doesn't hear us
    std::size_t waitingBytes = 0;

    std::int64_t lastAnswer = 0, lastService = 0;
    int longestGap = 0;
    bool trafficStats = false;
    std::shared_ptr<bool> lives = std::make_shared<bool>(true);
};

}  // namespace engine::realtime

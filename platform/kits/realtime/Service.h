#pragma once

#include "platform/kits/realtime/Messages.h"

#include <cstdint>
#include <map>
#include <string>
#include <vector>

namespace engine::realtime {

// The real-time service itself: who is connected, in which lobby, in which room. Has no threads, no sockets
// and no clock: whoever carries the messages also tells it the time. Clients of one process share one
// service, so a single player logs in and opens rooms with nothing installed.
class Service {
public:
    using SessionId = int;

    static Service& shared();
    void reset();  // for tests: as if freshly started; whoever was connected has been dropped

    // The regions on offer. The game always plays in "usw".
    void setRegions(std::vector<std::string> tokens) { regions = std::move(tokens); }

    // 0 when the service can't be reached.
    SessionId open(const std::string& applicationId, const std::string& version, const std::string& userName,
                   int timeoutMilliseconds);
    void close(SessionId id);  // the others in the room hear of it
    // False while the session is cut off: nothing has been received.
    bool handle(SessionId id, const Request& request);
    // What has been said to the session since. False while it is cut off.
    bool take(SessionId id, std::vector<Message>& messages);
    // The same in two steps, where somebody else carries the messages: the session lives; what it is told.
    void hear(SessionId id);
    void collect(SessionId id, std::vector<Message>& messages);

    void advance(std::int64_t milliseconds);
    std::int64_t now() const { return time; }

    // For tests.
    SessionId sessionOf(const std::string& userName) const;  // 0: he isn't there
    void setReachable(bool isReachable) { reachable = isReachable; }
    void cutOff(SessionId id, bool isCut = true) { sessions.at(id).isCut = isCut; }
    // After so many others.
    void refuseEvents(SessionId id, int count, int after = 0) {
        sessions.at(id).refusals = count;
        sessions.at(id).acceptedBefore = after;
    }
    bool refusesEvent(SessionId id);
    void setPing(SessionId id, int milliseconds) { sessions.at(id).ping = milliseconds; }
    int ping(SessionId id) const;
    void say(SessionId id, Message message) { sessions.at(id).messages.push_back(std::move(message)); }

private:
    struct Session {
        std::string world;  // application, version and region: only equals meet
        std::string userName;
        bool isConnected = false, isInLobby = false;
        std::string lobby, room;
        int number = 0;
        std::vector<Message> messages;
        bool roomListChanged = false, lobbyStatsChanged = false;

        std::int64_t timeout = 0, lastHeard = 0, silentSince = -1;
        bool isCut = false, isDropped = false;
        int refusals = 0, acceptedBefore = 0, ping = 0;
    };
    struct Room {
        RoomOptions options;
        std::map<int, SessionId> players;
        int lastNumber = 0;
    };
    struct World {
        std::vector<std::string> lobbies{""};  // none is ever dropped
        std::map<std::string, Room> rooms;

        void addLobby(const std::string& name);
    };

    void obey(SessionId id, Session& session, const Request& request);
    void selectRegion(Session& session, const std::string& region);
    void joinLobby(Session& session, const std::string& name);
    void leaveLobby(Session& session);
    void createRoom(SessionId id, Session& session, const RoomOptions& options);
    void joinRoom(SessionId id, Session& session, const std::string& name);
    void enterRoom(SessionId id, Session& session, const std::string& name, Message::Kind result);
    void leaveRoom(Session& session);
    void raiseEvent(SessionId id, const Session& session, const Request& request);
    void drop(Session& session);

    Room* roomOf(const Session& session);
    std::vector<Player> playersOf(const Room& room) const;
    void lobbiesChanged(const std::string& world);
    void roomsChanged(const std::string& world, const std::string& lobby);
    std::vector<RoomInfo> roomList(const Session& session);
    std::vector<LobbyStats> lobbyStats(const std::string& world);

    std::vector<std::string> regions{"usw"};
    std::map<SessionId, Session> sessions;
    std::map<std::string, World> worlds;
    SessionId lastSession = 0;
    int lastRoom = 0;
    std::int64_t time = 1000;
    bool reachable = true;
};

}  // namespace engine::realtime

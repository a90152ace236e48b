/*
 * Keeps sessions, lobbies and rooms, and turns each request into messages queued at the sessions
 * it concerns. A session begins with open(), picks a region and can then join lobbies and rooms;
 * handle() takes its requests, and take() or collect() hands over its queue. Lists of rooms and
 * lobbies aren't queued: a change sets a flag, and collect() builds the list when it is fetched.
 * Time moves only through advance(), which also drops silent sessions. Every id in a room's
 * `players` must have a session, so whoever goes leaves the room first. Nothing here is locked:
 * calls must come from one thread at a time.
 */
#include "platform/kits/realtime/Service.h"

#include <algorithm>

namespace engine::realtime {
namespace {

// Whoever seems silent still gets so long to be heard: the whole process may have stood still.
constexpr std::int64_t kGrace = 1000;

}  // namespace

// Never deleted, so that it can still be used while static objects are destroyed at the program's
// end.
Service& Service::shared() {
    static Service& instance = *new Service;
    return instance;
}

// The counters and the time run on. An id from before therefore never meets a new session, and
// collect() answers it with `dropped`.
void Service::reset() {
    sessions.clear();
    worlds.clear();
    regions = {"usw"};
    reachable = true;
}

Service::SessionId Service::open(const std::string& applicationId, const std::string& version,
                                 const std::string& userName, int timeoutMilliseconds) {
    if (!reachable) return 0;
    // Counts from 1, which leaves 0 to mean no session.
    Session& session = sessions[++lastSession];
    // selectRegion() appends the region later. The separators keep application "ab" with version
    // "c" apart from "a" with "bc".
    session.world = applicationId + "\n" + version + "\n";
    session.userName = userName;
    session.timeout = timeoutMilliseconds;
    session.lastHeard = time;
    Message offer(Message::Kind::regions);
    offer.regions = regions;
    session.messages.push_back(std::move(offer));
    return lastSession;
}

// Erases last: leaving needs the session's room and number, and a player left in a room without a
// session would make sessions.at() throw for the others. An unknown id does nothing.
void Service::close(SessionId id) {
    auto found = sessions.find(id);
    if (found == sessions.end()) return;
    leaveRoom(found->second);
    leaveLobby(found->second);
    sessions.erase(found);
}

// An unknown id also gives true: the request was received but has no effect, and the sender learns
// of its end from collect(). Before a region is chosen, every other request is ignored without an
// answer.
bool Service::handle(SessionId id, const Request& request) {
    auto found = sessions.find(id);
    if (found == sessions.end()) return true;
    Session& session = found->second;
    // Returns before `lastHeard` is set, so a session that stays cut off times out.
    if (session.isCut) return false;
    session.lastHeard = time;
    if (request.kind == Request::Kind::selectRegion) {
        selectRegion(session, request.name);
    } else if (session.isConnected) {
        obey(id, session, request);
    }
    return true;
}

void Service::obey(SessionId id, Session& session, const Request& request) {
    Room* room = roomOf(session);
    switch (request.kind) {
        case Request::Kind::selectRegion:
            break;
        case Request::Kind::joinLobby:
            joinLobby(session, request.name);
            break;
        case Request::Kind::leaveLobby:
            leaveLobby(session);
            // Said even to somebody who was in no lobby; the same goes for `leftRoom` below.
            session.messages.emplace_back(Message::Kind::leftLobby);
            break;
        case Request::Kind::createRoom:
            createRoom(id, session, request.room);
            break;
        case Request::Kind::joinRoom:
            joinRoom(id, session, request.name);
            break;
        case Request::Kind::leaveRoom:
            leaveRoom(session);
            session.messages.emplace_back(Message::Kind::leftRoom);
            break;
        case Request::Kind::raiseEvent:
            raiseEvent(id, session, request);
            break;
        case Request::Kind::setVisible:
        case Request::Kind::setOpen:
            if (!room) break;
            (request.kind == Request::Kind::setOpen ? room->options.isOpen : room->options.isVisible) =
                request.flag;
            // Closed and hidden rooms are missing from the list, so whoever looks at this lobby
            // needs a new one.
            roomsChanged(session.world, room->options.lobbyName);
            break;
    }
}

bool Service::take(SessionId id, std::vector<Message>& messages) {
    const auto found = sessions.find(id);
    if (found != sessions.end() && found->second.isCut) return false;
    hear(id);
    collect(id, messages);
    return true;
}

void Service::hear(SessionId id) {
    const auto found = sessions.find(id);
    if (found != sessions.end()) found->second.lastHeard = time;
}

// Replaces what `messages` held. Doesn't count as hearing from the session, so a carrier that
// polls for a silent client doesn't keep it alive.
void Service::collect(SessionId id, std::vector<Message>& messages) {
    auto found = sessions.find(id);
    if (found == sessions.end()) {
        messages = {Message(Message::Kind::dropped, kDropped)};
        return;
    }
    Session& session = found->second;
    messages = std::move(session.messages);
    // A vector that has been moved from may hold anything; clear() makes it surely empty.
    session.messages.clear();
    // Lists come last and only in their newest form.
    if (session.lobbyStatsChanged && session.isConnected && session.room.empty()) {
        messages.emplace_back(Message::Kind::lobbyStats);
        messages.back().lobbies = lobbyStats(session.world);
    }
    if (session.roomListChanged && session.isInLobby) {
        messages.emplace_back(Message::Kind::roomList);
        messages.back().rooms = roomList(session);
    }
    // Cleared even when nothing was sent. No change is lost by that: selectRegion(), joinLobby()
    // and leaveRoom() set the flag again when the session may see the list.
    session.lobbyStatsChanged = session.roomListChanged = false;
}

// A session goes in two steps. With a timeout of 5000 and last heard at 1000, the first call that
// reaches 6001 or more only notes the time in `silentSince`; a later call, at least kGrace after
// that, drops it. One big jump therefore drops nobody at once, and being heard in between starts
// all over.
void Service::advance(std::int64_t milliseconds) {
    time += milliseconds;
    for (auto& entry : sessions) {
        Session& session = entry.second;
        if (time - session.lastHeard <= session.timeout || session.isDropped) {
            session.silentSince = -1;
        } else if (session.silentSince < 0) {
            session.silentSince = time;
        } else if (time - session.silentSince >= kGrace) {
            drop(session);
        }
    }
}

// Keeps the session in the map, so advance() can go on walking it and the client can still fetch
// the message. The session goes with close().
void Service::drop(Session& session) {
    leaveRoom(session);
    leaveLobby(session);
    session.isDropped = true;
    session.isConnected = false;
    session.messages.clear();
    session.messages.emplace_back(Message::Kind::dropped, kDropped);
}

// When several have the name, the lowest id, which is the oldest session.
Service::SessionId Service::sessionOf(const std::string& userName) const {
    const auto found = std::find_if(sessions.begin(), sessions.end(),
                                    [&](const auto& entry) { return entry.second.userName == userName; });
    return found == sessions.end() ? 0 : found->first;
}

// After refuseEvents(id, 2, 3) the answers are three times false, twice true, then false again.
// Throws for an unknown id.
bool Service::refusesEvent(SessionId id) {
    Session& session = sessions.at(id);
    if (session.refusals <= 0 || session.acceptedBefore-- > 0) return false;
    --session.refusals;
    // The check above has taken it to -1.
    session.acceptedBefore = 0;
    return true;
}

int Service::ping(SessionId id) const {
    auto found = sessions.find(id);
    return found == sessions.end() ? 0 : found->second.ping;
}

// A second choice is ignored, as it would append another region to `world`. After an unknown
// region nothing has changed, and the client may choose again.
void Service::selectRegion(Session& session, const std::string& region) {
    if (session.isConnected) return;
    if (std::find(regions.begin(), regions.end(), region) == regions.end()) {
        session.messages.emplace_back(Message::Kind::connected, kNotReachable, "no region " + region);
        return;
    }
    session.world += region;
    session.isConnected = true;
    session.lobbyStatsChanged = true;
    session.messages.emplace_back(Message::Kind::connected);
}

void Service::World::addLobby(const std::string& name) {
    if (std::find(lobbies.begin(), lobbies.end(), name) == lobbies.end()) lobbies.push_back(name);
}

// The list flag is set even if no room has changed: the newcomer gets the whole list right after
// `joinedLobby`.
void Service::joinLobby(Session& session, const std::string& name) {
    leaveLobby(session);
    worlds[session.world].addLobby(name);
    session.isInLobby = session.roomListChanged = true;
    session.lobby = name;
    session.messages.emplace_back(Message::Kind::joinedLobby);
    lobbiesChanged(session.world);
}

// Sends nothing itself, because it also runs when somebody enters a room, closes or is dropped.
// `lobby` keeps its old name; only `isInLobby` counts.
void Service::leaveLobby(Session& session) {
    if (!session.isInLobby) return;
    session.isInLobby = false;
    lobbiesChanged(session.world);
}

void Service::createRoom(SessionId id, Session& session, const RoomOptions& options) {
    if (roomOf(session)) {
        session.messages.emplace_back(Message::Kind::createdRoom, kRoomGone, "already in a room");
        return;
    }
    // All of one length: lists show them in the order in which they were opened.
    constexpr int kFirstRoom = 1000000;
    // The map sorts names as text, where "room10" would come before "room9". The first is
    // "room1000001"; the count is shared by all worlds.
    std::string name = "room" + std::to_string(kFirstRoom + ++lastRoom);
    World& world = worlds[session.world];
    Room& room = world.rooms[name];
    room.options = options;
    // Has to be settled before enterRoom(), which takes the session out of its lobby.
    if (room.options.lobbyName.empty() && session.isInLobby) room.options.lobbyName = session.lobby;
    // So that the statistics show the lobby even if nobody has ever joined it.
    world.addLobby(room.options.lobbyName);
    enterRoom(id, session, name, Message::Kind::createdRoom);
}

// Being hidden doesn't matter here: who knows the name gets in. With `maxPlayers` 4, the fourth
// finds three players and enters, the fifth finds four and is refused.
void Service::joinRoom(SessionId id, Session& session, const std::string& name) {
    std::map<std::string, Room>& rooms = worlds[session.world].rooms;
    auto found = rooms.find(name);
    if (found == rooms.end() || !found->second.options.isOpen || roomOf(session)) {
        session.messages.emplace_back(Message::Kind::joinedRoom, kRoomGone, "the room is closed");
    } else if (static_cast<int>(found->second.players.size()) >= found->second.options.maxPlayers) {
        session.messages.emplace_back(Message::Kind::joinedRoom, kRoomFull, "the room is full");
    } else {
        enterRoom(id, session, name, Message::Kind::joinedRoom);
    }
}

// The room must exist already, as `[]` would otherwise make one with default options.
void Service::enterRoom(SessionId id, Session& session, const std::string& name, Message::Kind result) {
    Room& room = worlds[session.world].rooms[name];
    leaveLobby(session);
    session.room = name;
    // Only ever counts up: if 2 leaves a room of 1 and 2, the next to come is 3.
    session.number = ++room.lastNumber;
    room.players[session.number] = id;

    Message done(result);
    done.number = session.number;
    done.room = name;
    done.players = playersOf(room);
    Message joined(Message::Kind::playerJoined);
    joined.number = session.number;
    joined.players = done.players;
    // The newcomer hears its own result first: it must know the master before the master's first words.
    session.messages.push_back(std::move(done));
    // To the newcomer as well, after its own result.
    for (const auto& player : room.players) sessions.at(player.second).messages.push_back(joined);
    roomsChanged(session.world, room.options.lobbyName);
    lobbiesChanged(session.world);
}

void Service::leaveRoom(Session& session) {
    Room* room = roomOf(session);
    if (!room) return;
    // Before the message goes round, so the one who leaves doesn't get it.
    room->players.erase(session.number);
    Message left(Message::Kind::playerLeft);
    left.number = session.number;
    for (const auto& player : room->players) sessions.at(player.second).messages.push_back(left);
    // A copy, because the next line may destroy the room and its options with it.
    std::string lobby = room->options.lobbyName;
    if (room->players.empty()) worlds[session.world].rooms.erase(session.room);
    // After the erase, which needs the name. A name without a room would make roomOf() throw.
    session.room.clear();
    roomsChanged(session.world, lobby);
    lobbiesChanged(session.world);
}

// With players 1, 2 and 3 and an event from 2: no targets reach 1 and 3, targets 2 and 3 reach
// only 3, and a number that isn't in the room reaches nobody.
void Service::raiseEvent(SessionId id, const Session& session, const Request& request) {
    Room* room = roomOf(session);
    if (!room) return;
    Message event(Message::Kind::event);
    event.number = session.number;
    event.eventCode = request.eventCode;
    event.content = request.content;
    const std::vector<int>& targets = request.targets;
    for (const auto& player : room->players) {
        bool isMeant =
            targets.empty() || std::find(targets.begin(), targets.end(), player.first) != targets.end();
        if (player.second != id && isMeant) sessions.at(player.second).messages.push_back(event);
    }
}

// Null outside a room. The pointer holds until leaveRoom() erases the room.
Service::Room* Service::roomOf(const Session& session) {
    if (session.room.empty()) return nullptr;
    return &worlds[session.world].rooms.at(session.room);
}

// The master is the lowest number: `players.empty()` is true only for the first in the map. Of 2,
// 5 and 7 it is 2, and once 2 has left it is 5, with no message of its own.
std::vector<Player> Service::playersOf(const Room& room) const {
    std::vector<Player> players;
    for (const auto& player : room.players) {
        players.push_back({player.first, sessions.at(player.second).userName, players.empty()});
    }
    return players;
}

void Service::lobbiesChanged(const std::string& world) {
    for (auto& entry : sessions) {
        if (entry.second.world == world) entry.second.lobbyStatsChanged = true;
    }
}

void Service::roomsChanged(const std::string& world, const std::string& lobby) {
    for (auto& entry : sessions) {
        Session& session = entry.second;
        if (session.world == world && session.isInLobby && session.lobby == lobby)
            session.roomListChanged = true;
    }
}

// Full rooms stay in the list; closed and hidden ones don't. Of the properties, only those named
// in `lobbyVisibleKeys` are passed on.
std::vector<RoomInfo> Service::roomList(const Session& session) {
    std::vector<RoomInfo> list;
    for (const auto& entry : worlds[session.world].rooms) {
        const Room& room = entry.second;
        const RoomOptions& options = room.options;
        if (!options.isVisible || !options.isOpen || options.lobbyName != session.lobby) continue;
        RoomInfo info{entry.first, static_cast<int>(room.players.size()), options.maxPlayers, {}};
        for (const std::string& key : options.lobbyVisibleKeys) info.properties.copy(key, options.properties);
        list.push_back(std::move(info));
    }
    return list;
}

// In the order in which the lobbies were first used. `roomCount` includes hidden and closed rooms,
// so it can be higher than the number of rooms listed.
std::vector<LobbyStats> Service::lobbyStats(const std::string& world) {
    std::vector<LobbyStats> list;
    for (const std::string& name : worlds[world].lobbies) {
        LobbyStats stats{name, 0, 0};
        for (const auto& entry : sessions) {
            const Session& session = entry.second;
            stats.peerCount += session.world == world && session.isInLobby && session.lobby == name;
        }
        for (const auto& room : worlds[world].rooms) stats.roomCount += room.second.options.lobbyName == name;
        list.push_back(std::move(stats));
    }
    return list;
}

}  // namespace engine::realtime

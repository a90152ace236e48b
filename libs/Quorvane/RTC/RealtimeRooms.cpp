/*
 * Moves a client through the lobbies and rooms of the realtime service and keeps what it learns on
 * the way: the lobby list, the rooms that fit this session and the players' names. Requests go out
 * through `client`; the outcome comes back in the Return, Update and EventAction methods, which
 * change `status` and tell the delegate. A host is in its room once createRoomReturn succeeds, a
 * guest with the event of its own arrival. `status` also decides whether a late answer to a
 * creation still counts.
 */
#include "libs/Quorvane/RTC/RealtimeManager.h"
#include "platform/engine/base/RefPtr.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/Scheduler.h"

#include <algorithm>
#include <cstdio>
#include <cstdlib>

namespace Quorvane::RTC::Photon {
namespace {

constexpr char kAutoLobby[] = "normal_lobby_";

// Only texts travel further.
RealtimeManager::Properties readProperties(const engine::realtime::Hashtable& table) {
    RealtimeManager::Properties properties;
    for (const auto& entry : table) {
        // A value of another type gives null here. Its key stays, with an empty text, so a reader
        // can't tell it from a text that was empty.
        const auto* text = std::get_if<std::string>(&entry.second);
        properties[entry.first] = text ? *text : "";
    }
    return properties;
}

// A missing key yields an empty value and, unlike operator[], leaves the map as it is.
template <class Map>
typename Map::mapped_type valueOf(const Map& map, const typename Map::key_type& key) {
    const auto found = map.find(key);
    return found == map.end() ? typename Map::mapped_type() : found->second;
}

}  // namespace

// ---- Lobbies ----

bool RealtimeManager::joinLobby(const std::string& name) {
    return client && client->opJoinLobby(name);
}

// True means that a request is out or will be tried again, not that a lobby was joined;
// joinLobbyReturn tells that.
bool RealtimeManager::joinAutoLobby() {
    if (!isConnected()) return false;
    if (!session.lobbyScaleOut) return joinLobby("");
    if (lobbies.empty()) {  // their list is on its way
        // The reference keeps the manager alive until the posted call has run. That call starts
        // from the top again, so the waiting ends when the list arrives or the connection is gone.
        engine::RefPtr<RealtimeManager> alive = this;
        engine::Director::getInstance()->getScheduler()->post([alive] { alive->joinAutoLobby(); });
        return true;
    }
    // The list is sorted by name, so the lobbies fill up in that order. With a maximum of 50, one
    // with 49 peers is taken and one with 50 is passed over.
    for (const auto& lobby : lobbies) {
        if (lobby.name.find(kAutoLobby) == 0 && lobby.peerCount < session.lobbyScaleOutMax)
            return joinLobby(lobby.name);
    }
    // No lobby with the prefix has a place, so the number of listed lobbies makes a new name:
    // three give normal_lobby_0003l. Prefix, up to 20 digits, the last letter and the terminator
    // need 35 bytes at most.
    char name[40];
    std::snprintf(name, sizeof name, "%s%04zul", kAutoLobby, lobbies.size());
    return joinLobby(name);
}

bool RealtimeManager::leaveLobby() {
    // Being in no lobby counts as success; having no client doesn't.
    return client && (!client->getIsInLobby() || client->opLeaveLobby());
}

void RealtimeManager::joinLobbyReturn() {
    if (delegate) delegate->onJoinLobby();
}

void RealtimeManager::leaveLobbyReturn() {
    if (delegate) delegate->onLeaveLobby();
}

void RealtimeManager::onLobbyStatsUpdate(const std::vector<engine::realtime::LobbyStats>& list) {
    lobbies = list;
    std::sort(lobbies.begin(), lobbies.end(), [](auto& a, auto& b) { return a.name < b.name; });
}

std::map<std::string, RealtimeManager::Properties> RealtimeManager::getRoomMapList() {
    std::map<std::string, Properties> rooms;
    if (!client) return rooms;
    for (const auto& room : client->getRoomList()) {
        const Properties properties = readProperties(room.properties);
        // With four places, rooms with one to three players pass; an empty or a full one doesn't.
        const bool hasPlace = room.playerCount >= 1 && room.playerCount < room.maxPlayers;
        if (hasPlace && valueOf(properties, KEY_SEEK_OPTION_PASSWORD) == session.roomPassword)
            rooms[room.name] = properties;
    }
    return rooms;
}

// Compares the fresh list with `roomMaps` and tells the differences. A room that has filled up
// drops out of the fresh list, so it is told as unavailable although it still exists.
void RealtimeManager::onRoomListUpdate() {
    if (!updateRoomList) return;
    const auto rooms = getRoomMapList();
    for (const auto& [name, properties] : rooms) {
        // Stored before the delegate hears of it, so getRoomName already works in the callback. A
        // known room keeps the properties it was first listed with.
        if (roomMaps.emplace(name, properties).second && delegate) delegate->onAvailable(name);
    }
    // The loop runs over a copy, because erasing the current entry from the map itself would
    // invalidate the iterator.
    const auto known = roomMaps;
    for (const auto& entry : known) {
        if (rooms.count(entry.first) != 0) continue;
        // Told before the entry goes, so the delegate can still look up the room's name and
        // properties.
        if (delegate) delegate->onUnavailable(entry.first);
        roomMaps.erase(entry.first);
    }
}

RealtimeManager::Properties RealtimeManager::getRoomMap(const std::string& roomName) const {
    return valueOf(roomMaps, roomName);
}

std::string RealtimeManager::getRoomName(const std::string& roomName) const {
    return valueOf(getRoomMap(roomName), KEY_SEEK_OPTION_DISPLAY_NAME);
}

RealtimeManager::Properties RealtimeManager::getCurrentJoinRoomMap() const {
    return getRoomMap(getJoinedRoomName());
}

std::string RealtimeManager::getJoinedRoomName() const {
    return client ? client->getCurrentlyJoinedRoom().getName() : "";
}

// ---- Rooms ----

bool RealtimeManager::createRoom(const Properties& properties) {
    if (!client) return false;
    engine::realtime::RoomOptions options;
    options.maxPlayers = session.maxPlayers;
    // Each key is also made visible in the lobby, as getRoomMapList has to compare the password of
    // rooms it hasn't joined.
    auto put = [&options](const std::string& key, auto value) {
        options.properties.put(key, value);
        options.lobbyVisibleKeys.push_back(key);
    };
    if (session.location.isValid) {
        put(KEY_SEEK_OPTION_LATITUDE, session.location.latitude);
        put(KEY_SEEK_OPTION_LONGITUDE, session.location.longitude);
        put(KEY_SEEK_OPTION_ACCURACY, session.location.extra);
    }
    put(KEY_SEEK_OPTION_PASSWORD, session.roomPassword);
    put(KEY_SEEK_OPTION_DISPLAY_NAME, session.displayName);
    for (const auto& [key, value] : properties) put(key, value);
    return client->opCreateRoom("", options);
}

bool RealtimeManager::joinRoom(const std::string& name) {
    // A host has its room through createRoom, so there is nothing to ask for.
    if (isHost) return true;
    if (!client) return false;
    status = Connected;
    return client->opJoinRoom(name);
}

void RealtimeManager::createRoomReturn(int localPlayerNumber, int code, const std::string& text) {
    // The room was given up while the answer was under way; going on would set the status back to
    // InRoom.
    if (status == LeavingRoom || status == RoomLeft) return;
    if (code != engine::realtime::kDone) {
        reportConnectionFailed(code, text);
        disconnet();
        return;
    }
    // The creator is the master. The number is set first, so that it is known when onReady is
    // told.
    if (isHost) {
        masterPlayerNumber = localPlayerNumber;
        if (delegate) delegate->onReady();
    }
    status = InRoom;
}

void RealtimeManager::joinRoomReturn(int, int code, const std::string& text) {
    if (code != engine::realtime::kDone) {
        reportConnectionFailed(code, text);
        disconnet();
    } else if (!isHost) {
        // A guest learns here who the master is; its status changes later, in joinRoomEventAction.
        masterPlayerNumber = client->getCurrentlyJoinedRoom().getMasterClientID();
    }
}

bool RealtimeManager::leaveRoom() {
    if (!client) return false;
    // Set before the request, so that a creation still being answered is ignored from now on. In
    // no room there is no answer to wait for, and the end is reached right here.
    status = LeavingRoom;
    forgetMessages();
    if (client->getIsInGameRoom()) return client->opLeaveRoom(false);
    status = RoomLeft;
    disconnet();
    return true;
}

void RealtimeManager::leaveRoomReturn(int code, const std::string& text) {
    if (code != engine::realtime::kDone) {
        if (delegate) delegate->onFailed(code, text, RTCInternalType::Service);
    } else if (connectAfterLeave) {
        // Cleared before the call, so that a wish for another connection made in the callback
        // isn't wiped out.
        connectAfterLeave = false;
        if (delegate) delegate->onConnection();
    } else {
        status = RoomLeft;
        disconnet();
    }
}

void RealtimeManager::setIsRoomVisible(bool isVisible) {
    if (client) client->getCurrentlyJoinedRoom().setIsVisible(isVisible);
}

void RealtimeManager::setIsRoomOpen(bool isOpen) {
    if (client) client->getCurrentlyJoinedRoom().setIsOpen(isOpen);
}

// ---- Players ----

void RealtimeManager::joinRoomEventAction(int playerNumber, const std::vector<int>& allNumbers,
                                          const engine::realtime::Player& player) {
    playerNames[playerNumber] = player.name;
    if (playerNumber != client->getLocalPlayer().number) {
        if (delegate) delegate->onAccepted(std::to_string(playerNumber));
        return;
    }
    // This is our own arrival: the others were here before and are told one by one. If we are 3
    // among 1, 2 and 3, the delegate gets "1" and "2". Later arrivals come through onAccepted
    // above.
    for (const int number : allNumbers) {
        if (number == playerNumber) continue;
        status = InRoom;
        if (delegate) delegate->onConnected(std::to_string(number));
    }
}

void RealtimeManager::leaveRoomEventAction(int playerNumber, bool) {
    const std::string peerId = std::to_string(playerNumber);
    // The delegate comes first, while the name is still remembered and getPlayerName can answer
    // for the one who left.
    if (delegate) delegate->onPeerDisconnected(peerId);
    chunkBuffers.erase(peerId);
    playerNames.erase(playerNumber);
}

std::string RealtimeManager::getMyPlayerId() const {
    return client ? std::to_string(client->getLocalPlayer().number) : "";
}

std::string RealtimeManager::getPlayerName(const std::string& peerId) const {
    if (!client) return "";
    const int number = std::atoi(peerId.c_str());
    const auto* player = client->getCurrentlyJoinedRoom().getPlayerForNumber(number);
    // The room's own entry wins; the remembered name helps when the player is gone from it or has
    // no name there.
    return player && !player->name.empty() ? player->name : valueOf(playerNames, number);
}

std::vector<std::string> RealtimeManager::getMemberFromCurrentJoinRoom() const {
    std::vector<std::string> peerIds;
    if (!client) return peerIds;
    for (const auto& player : client->getCurrentlyJoinedRoom().getPlayers())
        peerIds.push_back(std::to_string(player.number));
    return peerIds;
}

}  // namespace Quorvane::RTC::Photon

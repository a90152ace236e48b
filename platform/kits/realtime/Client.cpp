/*
 * Keeps one player's session with the service and mirrors the lobby, the room and its players as
 * messages tell of them. Operations check that mirror and hand a Request to send, which passes it
 * to the link or queues it. The game has to keep calling service: it sends what waits and takes in
 * messages, and apply brings the mirror up to date before it calls the listener. As the listener
 * may delete the client, code that goes on after such a call first looks at its own copy of
 * `lives`.
 */
#include "platform/kits/realtime/Client.h"

#include "platform/engine/runtime/Director.h"

#include <algorithm>

namespace engine::realtime {
namespace {

// Only events are held to this limit; other requests are queued however much waits.
constexpr std::size_t kMostWaitingBytes = 1 << 20;

}  // namespace

// The pointer leads into `players` and is good only until that list changes.
const Player* JoinedRoom::getPlayerForNumber(int number) const {
    auto found = std::find_if(players.begin(), players.end(),
                              [=](const Player& player) { return player.number == number; });
    return found == players.end() ? nullptr : &*found;
}

void JoinedRoom::setIsVisible(bool isVisible, bool) {
    if (!name.empty()) client->send(Request(Request::Kind::setVisible, "", isVisible));
}

void JoinedRoom::setIsOpen(bool isOpen, bool) {
    if (!name.empty()) client->send(Request(Request::Kind::setOpen, "", isOpen));
}

Client::Client(Listener& listener, std::string applicationId, std::string matchingVersion, int, bool, bool)
    : listener(listener),
      applicationId(std::move(applicationId)),
      matchingVersion(std::move(matchingVersion)) {
    room.client = this;
}

// The flag outlives the client through the copies held in service, receive and lose, which then
// stop instead of touching deleted members.
Client::~Client() {
    *lives = false;
    closeSession();
}

// Leaves `state` to the callers. The room is emptied together with the link, so whoever finds the
// client in a room can count on a link.
void Client::closeSession() {
    link = nullptr;
    isInLobby = false;
    room.name.clear();
    room.players.clear();
    roomList.clear();
    waiting.clear();
    waitingBytes = 0;
}

// Also true when the link couldn't be opened: the next service then reports kNotReachable. While
// owesEnd is set a new session is refused, since the disconnectReturn still to come would seem to
// end it.
bool Client::connect(const AuthenticationValues&, const std::string& userName, const std::string&, int) {
    if (owesEnd || (state != kFresh && state != kDisconnected)) return false;
    state = kConnecting;
    cause = 0;
    saidUnreachable = false;
    localPlayer = {0, userName, false};
    link = Link::open({applicationId, matchingVersion, userName, disconnectTimeout});
    if (link) lastAnswer = lastService = link->now();
    return true;
}

bool Client::selectRegion(const std::string& token) {
    if (state != kConnecting) return false;
    state = kEntering;
    return send(Request(Request::Kind::selectRegion, token));
}

void Client::disconnect() {
    if (state == kFresh || state == kDisconnecting || state == kDisconnected) return;
    // The listener hears disconnectReturn from a later service, not from here.
    state = kDisconnecting;
    closeSession();
}

void Client::service(bool) {
    // A listener that calls service from inside a callback gets nothing done, so messages are not
    // handled out of turn.
    if (isServicing || state == kFresh || state == kDisconnected) return;
    if (link) {
        const std::int64_t time = link->now();
        longestGap = std::max(longestGap, static_cast<int>(time - lastService));
        lastService = time;
    }

    std::shared_ptr<bool> alive = lives;
    isServicing = true;
    if (state == kDisconnecting) {
        // Set before the call, so that the listener can connect again from inside it.
        state = kDisconnected;
        listener.disconnectReturn();
    } else if (!link) {
        state = kEntering;
        if (!saidUnreachable) {
            // Reported once per connect; the state then stays kEntering until the game calls
            // disconnect.
            saidUnreachable = true;
            listener.connectReturn(kNotReachable, "the service can't be reached");
        }
    } else {
        receive();
    }
    if (*alive) isServicing = false;
}

void Client::receive() {
    // Oldest first, and the first refusal ends the loop, so requests keep their order.
    while (!waiting.empty() && link->send(waiting.front())) {
        waitingBytes -= waiting.front().content.byteCount();
        waiting.pop_front();
    }
    std::vector<Message> messages;
    if (!link->receive(messages)) {
        // With the default of 10000 and a last answer at 5000, silence at 15000 still passes; at
        // 15001 it ends the session.
        if (link->now() - lastAnswer > disconnectTimeout) lose(kTimedOut);
        return;
    }
    lastAnswer = link->now();
    std::shared_ptr<bool> alive = lives;
    for (const Message& message : messages) {
        apply(message);
        // The flag comes first, since `state` is gone with a deleted client. Messages left over
        // when the session ends are dropped.
        if (!*alive || state == kDisconnecting || state == kDisconnected) return;
    }
}

// The game waits for both calls in the same `service`: it stops calling as soon as there is a cause.
void Client::lose(int code) {
    std::shared_ptr<bool> alive = lives;
    closeSession();
    cause = code;
    state = kDisconnected;
    // Makes connect fail inside connectionErrorReturn; otherwise the disconnectReturn below would
    // fall into the new session.
    owesEnd = true;
    listener.connectionErrorReturn(code);
    if (!*alive) return;
    owesEnd = false;
    listener.disconnectReturn();
}

void Client::apply(const Message& message) {
    switch (message.kind) {
        case Message::Kind::regions:
            listener.onAvailableRegions(message.regions,
                                        std::vector<std::string>(message.regions.size(), "local"));
            break;
        case Message::Kind::connected:
            // A refusal leaves the state as it was; the listener learns the code.
            if (message.code == kDone) state = kConnected;
            listener.connectReturn(message.code, message.text);
            break;
        case Message::Kind::joinedLobby:
            isInLobby = true;
            listener.joinLobbyReturn();
            break;
        case Message::Kind::leftLobby:
            isInLobby = false;
            roomList.clear();
            listener.leaveLobbyReturn();
            break;
        case Message::Kind::createdRoom:
            enterRoom(message);
            listener.createRoomReturn(message.number, message.code, message.text);
            break;
        case Message::Kind::joinedRoom:
            if (message.code == kDone) enterRoom(message);
            listener.joinRoomReturn(message.number, message.code, message.text);
            break;
        case Message::Kind::leftRoom:
            room.name.clear();
            room.players.clear();
            listener.leaveRoomReturn(message.code, message.text);
            break;
        case Message::Kind::playerJoined: {
            room.players = message.players;
            std::vector<int> numbers;
            for (const Player& player : room.players) numbers.push_back(player.number);
            Player newcomer = *room.getPlayerForNumber(message.number);  // the listener may change the room
            listener.joinRoomEventAction(message.number, numbers, newcomer);
            break;
        }
        case Message::Kind::playerLeft:
            room.players.erase(
                std::remove_if(room.players.begin(), room.players.end(),
                               [&](const Player& player) { return player.number == message.number; }),
                room.players.end());
            // The players stand by rising number: when 1 leaves a room of 1, 2 and 3, player 2
            // comes to the front and becomes master.
            if (!room.players.empty()) room.players.front().isMaster = true;
            listener.leaveRoomEventAction(message.number, false);
            break;
        case Message::Kind::event:
            listener.customEventAction(message.number, message.eventCode, message.content);
            break;
        case Message::Kind::roomList:
            roomList = message.rooms;
            listener.onRoomListUpdate();
            break;
        case Message::Kind::lobbyStats:
            listener.onLobbyStatsUpdate(message.lobbies);
            break;
        case Message::Kind::dropped:
            lose(message.code);
            break;
        case Message::Kind::clientError:
            listener.clientErrorReturn(message.code);
            break;
        case Message::Kind::warning:
            listener.warningReturn(message.code);
            break;
        case Message::Kind::serverError:
            listener.serverErrorReturn(message.code);
            break;
    }
}

void Client::enterRoom(const Message& message) {
    isInLobby = false;
    roomList.clear();
    room.name = message.room;
    room.players = message.players;
    localPlayer.number = message.number;
}

bool Client::send(Request request) {
    if (!link) return false;
    // Nothing goes out directly while older requests wait, or it would overtake them. The size is
    // counted below before the request is moved away.
    if (waiting.empty() && link->send(request)) return true;
    waitingBytes += request.content.byteCount();
    waiting.push_back(std::move(request));
    return true;
}

bool Client::opJoinLobby(const std::string& name, int) {
    return isConnected() && !getIsInRoom() && send(Request(Request::Kind::joinLobby, name));
}

bool Client::opLeaveLobby() {
    return isInLobby && send(Request(Request::Kind::leaveLobby));
}

bool Client::opCreateRoom(const std::string&, const RoomOptions& options) {
    Request request(Request::Kind::createRoom);
    request.room = options;
    return isConnected() && !getIsInRoom() && send(std::move(request));
}

bool Client::opJoinRoom(const std::string& name, int, int) {
    return isConnected() && !getIsInRoom() && send(Request(Request::Kind::joinRoom, name));
}

bool Client::opLeaveRoom(bool) {
    return getIsInRoom() && send(Request(Request::Kind::leaveRoom));
}

bool Client::opRaiseEvent(bool, const Hashtable& content, int eventCode, const RaiseEventOptions& options) {
    if (!getIsInRoom() || link->refusesEvent()) return false;
    // With 1000000 bytes waiting, an event of 50000 is refused, as 1050000 exceeds 1048576.
    if (waitingBytes + content.byteCount() > kMostWaitingBytes) return false;
    Request request(Request::Kind::raiseEvent);
    request.content = content;
    request.eventCode = eventCode;
    request.targets = options.targetPlayers;
    return send(std::move(request));
}

// The room's entry comes first because isMaster is updated there. Outside a room the answer is the
// client's own record, with the name given to connect.
const Player& Client::getLocalPlayer() const {
    const Player* player = room.getPlayerForNumber(localPlayer.number);
    return player ? *player : localPlayer;
}

int Client::getRoundTripTime() const {
    return link ? link->getPing() : 0;
}

}  // namespace engine::realtime

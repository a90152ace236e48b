/*
 * Carries out the connection interface by handing calls to a RealtimeManager, which exists from
 * init until destroy. Outside that time calls do nothing and answer false, 0 or something empty,
 * mostly by way of ask. The usual order is init, start, then createRoom on the host or connectTo
 * on the guest, then messages, and at the end stop and destroy. Host and guest share this code and
 * differ in how start opens the session and in a few methods of their own.
 */
#include "libs/Quorvane/RTC/RealTimeBehavior.h"

#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "libs/Quorvane/RTC/RealtimeManager.h"

#include <limits>

namespace Quorvane::RTC::Photon {
namespace {

// 32767 - 1: a message of 32766 bytes still goes, one of 32767 is refused.
constexpr unsigned kMostBytes = std::numeric_limits<std::int16_t>::max() - 1;

}  // namespace

// Calls a manager's method if there is a manager, else gives Result(): false, 0, an empty text or
// list, or nothing for void. The given arguments are deduced apart from the method's parameters,
// so they may convert, as the 0 for update may. The body stands in this source file, so calls from
// elsewhere would find no instance to link.
template <class Result, class... Parameters, class... Given>
Result RealTimeBehavior::ask(Result (RealtimeManager::*question)(Parameters...), Given&&... given) {
    return manager ? (manager.get()->*question)(std::forward<Given>(given)...) : Result();
}

// A pointer to a const method is a type of its own, which the overload above doesn't match.
template <class Result, class... Parameters, class... Given>
Result RealTimeBehavior::ask(Result (RealtimeManager::*question)(Parameters...) const, Given&&... given) {
    return manager ? (manager.get()->*question)(std::forward<Given>(given)...) : Result();
}

RealTimeBehavior::RealTimeBehavior(bool isHost) : isHost(isHost) {}
// Defined here, where RealtimeManager is a complete type that the RefPtr can release.
RealTimeBehavior::~RealTimeBehavior() = default;

// ---- From the start to the end ----

void RealTimeBehavior::init(RTCDelegate* delegate) {
    // Ends an earlier session first. It also clears the multiplayer flag, so the flag must be set
    // after it, at the end.
    destroy();
    manager = engine::RefPtr<RealtimeManager>::adopt(new RealtimeManager(delegate));
    MyBase::application()->setInMulti(true);
}

void RealTimeBehavior::destroy() {
    // The manager is disposed of before the reference goes. Without a manager only the flag is
    // cleared, so a second call changes nothing more.
    if (manager) manager->dispose();
    manager = nullptr;
    MyBase::application()->setInMulti(false);
}

void RealTimeBehavior::setDelegate(RTCDelegate* delegate) {
    // Without a manager the delegate isn't remembered; init takes its own.
    ask(&RealtimeManager::setDelegate, delegate);
}

bool RealTimeBehavior::start(std::string displayName, std::string, std::uint8_t maxMembers,
                             bool lobbyScaleOut, int lobbyScaleOutMax) {
    if (!manager) return false;
    // Comes before the session is opened, so that a status the manager sets while opening isn't
    // overwritten with Starting.
    manager->setStatus(RealtimeManager::Starting);
    // Filled by position, so the order must follow Session's fields. Password and location come
    // from this object, not from the arguments; the second text is ignored.
    const RealtimeManager::Session session{displayName, roomPassword,  location,
                                           maxMembers,  lobbyScaleOut, lobbyScaleOutMax};
    return isHost ? manager->initSessionForServer(session) : manager->initSessionForClient(session);
}

bool RealTimeBehavior::stop() {
    if (!manager) return false;
    // True when there is nothing left to do: not connected, or already disconnecting. Only
    // otherwise is the room left, and then the manager's answer counts.
    return !manager->isConnected() || manager->isDisconnecting() || manager->leaveRoom();
}

bool RealTimeBehavior::isConnected() {
    return ask(&RealtimeManager::isConnected);
}

int RealTimeBehavior::getStatus() {
    return ask(&RealtimeManager::getStatus);
}

void RealTimeBehavior::setDisconnectTimeout(float seconds) {
    // 1.5 seconds become 1500 milliseconds; fractions of a millisecond are cut off.
    ask(&RealtimeManager::setDisconnectTimeout, static_cast<int>(seconds * 1000));
}

void RealTimeBehavior::setServiceInterval(float seconds) {
    ask(&RealtimeManager::setServiceInterval, seconds);
}

void RealTimeBehavior::forcedPooling() {
    // Runs one update at once, with 0 as its argument.
    ask(&RealtimeManager::update, 0);
}

// ---- Messages ----

bool RealTimeBehavior::send(const char* data, unsigned length, std::uint8_t channel) {
    // Read at each call, so a change of mode affects the next message, not those already handed
    // over.
    const bool isReliable = sendMode == RTCSendMode::Reliable;
    // The length is tested first: a message that is too long returns false without reaching the
    // manager, and is not split.
    return length <= kMostBytes && ask(&RealtimeManager::sendData, data, length, isReliable, channel);
}

bool RealTimeBehavior::sendTo(std::string peerId, const char* data, unsigned length, std::uint8_t channel) {
    const bool isReliable = sendMode == RTCSendMode::Reliable;
    // The same limit and mode as in send, for a single peer.
    return length <= kMostBytes &&
           ask(&RealtimeManager::sendDataTo, peerId, data, length, isReliable, channel);
}

// ---- Lobbies, rooms and players ----

bool RealTimeBehavior::joinLobby(const char* name) {
    return ask(&RealtimeManager::joinLobby, name);
}

bool RealTimeBehavior::joinAutoLobby() {
    return ask(&RealtimeManager::joinAutoLobby);
}

bool RealTimeBehavior::leaveLobby() {
    return ask(&RealtimeManager::leaveLobby);
}

bool RealTimeBehavior::isJoinLobby() {
    return ask(&RealtimeManager::isJoinLobby);
}

std::map<std::string, IRTCBehavior::Properties> RealTimeBehavior::getRoomMapList() {
    return ask(&RealtimeManager::getRoomMapList);
}

void RealTimeBehavior::setIsRoomUpdateList(bool on) {
    ask(&RealtimeManager::setIsRoomUpdateList, on);
}

bool RealTimeBehavior::isRoomUpdateList() {
    return ask(&RealtimeManager::isRoomUpdateList);
}

void RealTimeBehavior::enableSearchPeer(bool on) {
    // Visible and open are two settings of the manager; they are switched together, so that a room
    // is not listed while closed, nor open while hidden.
    ask(&RealtimeManager::setIsRoomVisible, on);
    ask(&RealtimeManager::setIsRoomOpen, on);
}

bool RealTimeBehavior::isJoinRoom() {
    return ask(&RealtimeManager::isJoinRoom);
}

bool RealTimeBehavior::isRoomMaster() {
    return ask(&RealtimeManager::isRoomMaster);
}

IRTCBehavior::Properties RealTimeBehavior::getCurrentJoinRoomMap() {
    return ask(&RealtimeManager::getCurrentJoinRoomMap);
}

std::vector<std::string> RealTimeBehavior::getMemberFromCurrentJoinRoom() {
    return ask(&RealtimeManager::getMemberFromCurrentJoinRoom);
}

std::string RealTimeBehavior::getMyPeerId() {
    return ask(&RealtimeManager::getMyPlayerId);
}

std::string RealTimeBehavior::getDisplayName(std::string peerId) {
    return ask(&RealtimeManager::getPlayerName, peerId);
}

// ---- How good the connection is ----

int RealTimeBehavior::getPing() {
    // Without a manager this is 0, which must not be taken for a quick connection; isConnected
    // tells the two apart.
    return ask(&RealtimeManager::getPing);
}

std::vector<std::uint8_t> RealTimeBehavior::getPastPings() {
    return ask(&RealtimeManager::getPastPings);
}

int RealTimeBehavior::getAvgPing() {
    return ask(&RealtimeManager::getAvgPing);
}

int RealTimeBehavior::getTimestampOfLastAck() {
    return ask(&RealtimeManager::getTimestampOfLastAck);
}

int RealTimeBehavior::getLongestDeltaBetweenSending() {
    return ask(&RealtimeManager::getLongestDeltaBetweenSending);
}

int RealTimeBehavior::getAvgLongestDeltaBetweenSending() {
    return ask(&RealtimeManager::getAvgLongestDeltaBetweenSending);
}

void RealTimeBehavior::resetTrafficStatus() {
    ask(&RealtimeManager::resetTrafficStatus);
}

void RealTimeBehavior::setTrafficStatsEnabled(bool on) {
    ask(&RealtimeManager::setTrafficStatsEnabled, on);
}

bool RealTimeBehavior::getTrafficStatsEnabled() {
    return ask(&RealtimeManager::getTrafficStatsEnabled);
}

IRTCBehavior::Properties RealTimeBehavior::getNetworkPerfomanceInfo() {
    return ask(&RealtimeManager::getNetworkPerfomanceInfo);
}

// ---- Host and guest ----

RealTimeServer* RealTimeServer::getInstance() {
    // Never deleted, so no destructor ends the session when the program exits: destroy has to be
    // called for that.
    static auto* only = new RealTimeServer;
    return only;
}

bool RealTimeServer::createRoom(Properties properties) {
    // Needs init first; without a manager the answer is false and no room is asked for.
    return manager && manager->createRoom(properties);
}

RealtimeClient* RealtimeClient::getInstance() {
    // A separate object from the host's: init on one doesn't go through the other.
    static auto* only = new RealtimeClient;
    return only;
}

bool RealtimeClient::connectTo(std::string roomName) {
    // False without a manager, else the manager's answer to the request to join.
    return manager && manager->joinRoom(roomName);
}

std::string RealtimeClient::getRoomName(const std::string& roomName) {
    // The manager translates the given name; without one the result is empty, not the name itself.
    return manager ? manager->getRoomName(roomName) : "";
}

IRTCBehavior::Properties RealtimeClient::getRoomMap(const std::string& roomName) {
    return manager ? manager->getRoomMap(roomName) : Properties();
}

std::string RealtimeClient::getServerPeerId() {
    // Peers are named by texts, so the master's number is written in decimal: 3 gives "3". Empty
    // means no manager.
    return manager ? std::to_string(manager->getMasterPlayerNumber()) : "";
}

}  // namespace Quorvane::RTC::Photon

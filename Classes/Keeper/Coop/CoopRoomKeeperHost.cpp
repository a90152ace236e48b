/*
 * Opens a coop room and keeps the list of members that the guests copy. The way goes from
 * startConnection through a lobby to createRoom, and onReady puts the host first in the list.
 * Later events and messages change the list, and sendProtocol2 then sends it whole, never as a
 * difference. Once isStarting() holds, newcomers are turned away, leavers only noted and new units
 * refused, for the guests fight with the list they have.
 */
#include "Classes/Keeper/Coop/CoopRoomKeeperHost.h"

#include "Classes/Keeper/Coop/OwnRecord.h"
#include "Classes/Keeper/Coop/RoomFilter.h"
#include "Classes/Keeper/Friend/FriendApplicationKeeper.h"
#include "Classes/Keeper/Friend/FriendListKeeper.h"
#include "Classes/models/Battle/RandomGenerator.h"
#include "Classes/models/Coop/CoopPlayerModel.h"
#include "Classes/models/Coop/CoopUnitModel.h"
#include "Classes/models/Coop/RTCMessage.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/Quorvane/RTC/RealTimeBehavior.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/Scheduler.h"

#include <algorithm>
#include <ctime>
#include <tuple>

using Quorvane::AudioManager;

namespace {

constexpr int kNotStarted = -1001;

// Null when it can't be read, or is so long that the room's contents would go into no message.
CoopPlayerModel* readMember(const std::string& text) {
    // The limit counts bytes, not characters: 4000 are still read, 4001 give null.
    constexpr std::size_t kMostBytes = 4000;
    return text.size() > kMostBytes ? nullptr : CoopPlayerModel::createFromHeavyString(text);
}

}  // namespace

CoopRoomKeeperHost::~CoopRoomKeeperHost() {
    engine::Director::getInstance()->getScheduler()->unscheduleAll(this);
    for (CoopPlayerModel* player : getPlayers()) {
        player->setCurrentChat("");
        player->setCurrentStamp("");
    }
}

// ---- The room opens ----

void CoopRoomKeeperHost::init() {
    setRoomState(StateInit);
    connection()->init(this);
    battleInformation->setMyOwnModel(makeOwnRecord(*battleInformation));  // he hasn't said anything here
    getUnits().clear();
    drawSeed();
    notify(&Delegate::showOnInit);
}

// All programs play the battle from it.
void CoopRoomKeeperHost::drawSeed() {
    // The time in whole seconds, cut to 32 bits. It is stored as well as used, because
    // sendProtocol2 hands the stored number to the guests, who seed their generators with it.
    const auto seed = static_cast<std::uint32_t>(std::time(nullptr));
    RandomGenerator::initializeAll(seed);
    battleInformation->setRandomSeed(seed);
}

void CoopRoomKeeperHost::startConnection() {
    setRoomState(StateConnecting);
    editCoopModelFromRoomFilter();
    // Who comes in may be one of them.
    FriendListKeeper::create()->inquireFriends();
    FriendApplicationKeeper::create()->inquireSent();
    if (auto* service = dynamic_cast<Quorvane::RTC::Photon::RealTimeBehavior*>(connection())) {
        service->location = {};
        service->roomPassword =
            battleInformation->getRoomPasswordEnabled() ? battleInformation->getRoomPassword() : "";
    }
    // Guests learn of the host from this name, so the switches had to be written into own()
    // before. Hosted names carry the full record, others the light one; admit reads the guests'
    // names by the same rule.
    const std::string name =
        getConnectionMode() == RTC::Hosted ? own()->convertToHeavyString() : own()->convertToLightString();
    if (!connection()->start(name, "", static_cast<std::uint8_t>(getRoomSize()),
                             battleInformation->getLobbyScaleOut(), battleInformation->getLobbyScaleOutMax()))
        notify(&Delegate::failConnect, kNotStarted);
}

void CoopRoomKeeperHost::editCoopModelFromRoomFilter() {
    RoomFilter::writeSwitches(*battleInformation, own());
}

void CoopRoomKeeperHost::onConnection() {
    connection()->setIsRoomUpdateList(false);
    if (battleInformation->getRoomPasswordEnabled())
        joinLobby();
    else
        connection()->joinAutoLobby();
}

// Rooms with a password have lobbies of their own.
void CoopRoomKeeperHost::joinLobby() {
    // This takes two rounds when he is in a lobby already: the first only leaves it, then
    // onLeaveLobby calls again, finds him in none and joins the right one.
    if (connection()->isJoinLobby()) {
        connection()->leaveLobby();
        return;
    }
    const bool isInvited =
        battleInformation->getInvitationMode() == BattleInformationModel::InvitationMode::Line;
    connection()->joinLobby(isInvited ? "LINE_LOBBY" : "PIN_LOBBY");
}

void CoopRoomKeeperHost::onLeaveLobby() {
    if (battleInformation->getRoomPasswordEnabled()) joinLobby();
}

void CoopRoomKeeperHost::onJoinLobby() {
    connection()->createRoom(RoomFilter::searchProperties(*battleInformation));
}

void CoopRoomKeeperHost::onReady() {
    own()->setPeerId(connection()->getMyPeerId());
    own()->setReady(true);
    // The list is emptied first so that the host gets index 0, where initUnit later replaces him.
    clearPartyData();
    getPlayers().pushBack(own());
    notify(&Delegate::roomContentsExpired);
    setRoomState(StateInRoom);
}

// Nobody else shall come into a room without a host.
void CoopRoomKeeperHost::disconnect(bool destroyAfter) {
    connection()->enableSearchPeer(false);
    CoopRoomKeeperBase::disconnect(destroyAfter);
}

// Between the battle's end and here nobody has listened.
void CoopRoomKeeperHost::forgetLeavers() {
    const std::vector<std::string> there = connection()->getMemberFromCurrentJoinRoom();
    // The loop runs over a copy, since erasing from the list itself would upset the iteration. The
    // host stays even if the connection's list doesn't name him.
    const Vector<CoopPlayerModel*> members = getPlayers();
    for (CoopPlayerModel* player : members) {
        if (player == own() || std::find(there.begin(), there.end(), player->getPeerId()) != there.end())
            continue;
        getPlayers().eraseObject(player);
        resetSwapIndex();
    }
}

// Leavers go before the units are rebuilt, or theirs would come along into the next battle. The
// delegate is set before the room can be found again, so that no newcomer goes unheard.
void CoopRoomKeeperHost::reconnect() {
    drawSeed();
    forgetLeavers();
    rebuildUnits();
    connection()->setDelegate(this);
    connection()->enableSearchPeer(true);
    for (CoopPlayerModel* player : getPlayers()) player->setReady(false);
    setRoomState(StateInRoom);
    notify(&Delegate::successReconnect);
}

// ---- They come and go ----

void CoopRoomKeeperHost::onAccepted(std::string peerId) {
    // The others may be preparing with the list as it is, so a newcomer is turned away instead of
    // added.
    if (isStarting()) return sendNotJoinBattlePlaying(peerId);
    resetSwapIndex();
    sendPing();
    if (getCoopPlayer(peerId)) return;
    admit(peerId, connection()->getDisplayName(peerId));
    const bool isFull = getPlayers().size() >= static_cast<std::size_t>(getRoomSize());
    AudioManager::getInstance()->playEffect(isFull ? "egg_join" : "sse_026");
}

// At short range his name has no room for his units: they come with his first message.
void CoopRoomKeeperHost::admit(const std::string& peerId, const std::string& record) {
    const bool isHosted = getConnectionMode() == RTC::Hosted;
    CoopPlayerModel* player = isHosted ? readMember(record) : CoopPlayerModel::createFromLightString(record);
    // Nobody would see him, but he'd take a place.
    if (!player) return sendNotJoinBattlePlaying(peerId);
    player->setPeerId(peerId);
    player->setReady(true);
    getPlayers().pushBack(player);
    // Hosted, arrangeUnits fills them again at once and the list goes out. At short range they
    // stay empty, and nothing is sent, until his GuestRecord comes.
    getUnits().clear();
    if (!isHosted) return notify(&Delegate::roomContentsExpired);
    arrangeUnits();
    notify(&Delegate::roomContentsUpdated);
    sendProtocol2();
}

void CoopRoomKeeperHost::onPeerDisconnected(std::string peerId) {
    if (isStarting()) {  // all fight in the order that they know
        lostPeers.push_back(peerId);
        return;
    }
    resetSwapIndex();
    if (CoopPlayerModel* player = getCoopPlayer(peerId)) getPlayers().eraseObject(player);
    rebuildUnits();
    // Three members down to two is an update; two down to one leaves the host alone, and the
    // contents expire.
    notify(getPlayers().size() > 1 ? &Delegate::roomContentsUpdated : &Delegate::roomContentsExpired);
    sendProtocol2();
    AudioManager::getInstance()->playEffect("change_block");
}

void CoopRoomKeeperHost::onConnectionFailed(std::string, int code, std::string message) {
    // With the connection gone during the start, all guests count as lost, each noted once. The
    // delegate gets no failConnect in this case.
    if (isStarting()) {
        for (const CoopPlayerModel* player : getPlayers()) {
            const std::string& id = player->getPeerId();
            if (player != own() && std::find(lostPeers.begin(), lostPeers.end(), id) == lostPeers.end())
                lostPeers.push_back(id);
        }
        return;
    }
    const RefPtr<CoopRoomKeeperHost> alive = this;
    setRoomState(StateError);
    reportError(__PRETTY_FUNCTION__, message, code);
    notify(&Delegate::failConnect, code);
    destroyOnDisconnect = true;
    onDisconnected();
}

// ---- What they say ----

void CoopRoomKeeperHost::onDataReceived(std::string peerId, RTCProtocol protocol,
                                        const msgpack::object& value) {
    const RefPtr<CoopRoomKeeperHost> alive = this;
    switch (protocol) {
        case RTCProtocol::RoomChat:
            return protocol8Received(peerId, value);
        case RTCProtocol::RoomStamp:
            return protocol9Received(peerId, value);
        case RTCProtocol::ReadyForBattle:
            return protocol4Received(peerId);
        case RTCProtocol::UnitChangeFinished:
            return protocol10Received(peerId);
        case RTCProtocol::UnitChangeOpened:
            return protocol11Received(peerId);
        case RTCProtocol::GuestRecord:
            return protocol1Received(peerId, value);
        case RTCProtocol::UnitsChanged:
            return protocol12Received(peerId, value);
        default:
            return;
    }
}

void CoopRoomKeeperHost::protocol1Received(const std::string& peerId, const msgpack::object& value) {
    const auto record = value.as<std::string>();
    // During the start his record changes nothing, but the list is sent either way, and it ends
    // his watch for the host.
    if (!isStarting()) recordReceived(peerId, record);
    sendProtocol2();
}

// Taken even while a battle starts: the guest repeats this message until a RoomContents shows him
// as ready.
void CoopRoomKeeperHost::protocol10Received(const std::string& peerId) {
    markMember(peerId, true);
}

void CoopRoomKeeperHost::protocol11Received(const std::string& peerId) {
    if (!isStarting()) markMember(peerId, false);
}

void CoopRoomKeeperHost::protocol12Received(const std::string& peerId, const msgpack::object& value) {
    const auto record = value.as<std::string>();
    // The refusal makes the guest's callback hear false; the list sent below with his id makes it
    // hear true.
    if (isStarting()) return sendProtocol13(peerId);
    recordReceived(peerId, record);
    sendProtocol2(peerId);
}

// Who he is has been known since he came: only his units are news.
void CoopRoomKeeperHost::recordReceived(const std::string& peerId, const std::string& text) {
    const RefPtr<CoopPlayerModel> old = getCoopPlayer(peerId);
    CoopPlayerModel* player = old ? readMember(text) : nullptr;
    // An unknown peer or an unreadable record leaves the list as it was.
    if (!player) return;
    player->setPeerId(peerId);
    if (getConnectionMode() == RTC::Hosted) player->setPlayerId(old->getPlayerId());
    // The order is the host's to change through swapIndex, so the old entry's is kept and not the
    // one in the guest's record.
    player->setSwappedIndex(old->getSwappedIndex());
    player->setReady(true);
    player->setCompUnitChange(true);
    replaceCoopPlayer(peerId, player);
    arrangeUnits();
    notify(&Delegate::roomContentsUpdated);
}

void CoopRoomKeeperHost::markMember(const std::string& peerId, bool isDone) {
    if (CoopPlayerModel* player = getCoopPlayer(peerId)) {
        // Ready is only ever raised here: a guest who opens his units loses the change flag alone.
        if (isDone) player->setReady(true);
        player->setCompUnitChange(isDone);
    }
    sendProtocol2();
    notify(&Delegate::roomContentsUpdated);
}

void CoopRoomKeeperHost::sendProtocol2(const std::string& changed) {
    // The order of the four fields must match the tuple that the guest's protocol2Received reads,
    // and the records keep the order of the list.
    std::vector<std::string> records;
    for (CoopPlayerModel* player : getPlayers()) records.push_back(player->convertToHeavyString());
    const float speed = RoomFilter::battleSpeed();
    battleInformation->setBattleSpeed(speed);
    RTC::send(connection(), RTCProtocol::RoomContents,
              std::make_tuple(records, battleInformation->getRandomSeed(), speed, changed));
}

void CoopRoomKeeperHost::sendProtocol13(const std::string& peerId) {
    RTC::sendTo(peerId, connection(), RTCProtocol::UnitsRefused, peerId);
}

void CoopRoomKeeperHost::sendProtocol100(const std::string& peerId) {
    RTC::sendTo(peerId, connection(), RTCProtocol::YourPeerId, peerId);
}

// Serves for a started battle and for a record that can't be read; the guest ends in failConnect
// with -1002 both times.
void CoopRoomKeeperHost::sendNotJoinBattlePlaying(const std::string& peerId) {
    RTC::sendTo(peerId, connection(), RTCProtocol::AlreadyPlaying, peerId);
}

void CoopRoomKeeperHost::sendPing() {
    RTC::send(connection(), RTCProtocol::Ping, static_cast<std::int64_t>(std::time(nullptr)));
}

// ---- The common party ----

void CoopRoomKeeperHost::swapIndex(int a, int b) {
    // All members get the same exchange, so that they agree on the common party: {0, 1, 2, 3} with
    // a = 0 and b = 2 becomes {2, 1, 0, 3}. Both numbers must lie between 0 and 3.
    for (CoopPlayerModel* player : getPlayers()) {
        CoopPlayerModel::Order order = player->getSwappedIndex();
        std::swap(order.at(static_cast<std::size_t>(a)), order.at(static_cast<std::size_t>(b)));
        player->setSwappedIndex(order);
    }
    arrangeUnits();
    sendProtocol2();
    notify(&Delegate::roomContentsUpdated);
}

// An order chosen for the former members means nothing once somebody comes or goes.
void CoopRoomKeeperHost::resetSwapIndex() {
    for (CoopPlayerModel* player : getPlayers()) player->setSwappedIndex({0, 1, 2, 3});
}

void CoopRoomKeeperHost::requestWaitingUnitFormation() {
    // Lowering ready also lets enterLobby work again, which returns at once for a host who is
    // ready.
    own()->setReady(false);
    own()->setCompUnitChange(false);
    sendProtocol2();
}

void CoopRoomKeeperHost::initUnit() {
    renewOwnRecord();
    // The list still holds the former record and would go on sending it. Before onReady it is
    // empty, and there is nothing to replace.
    if (!getPlayers().empty()) getPlayers().replace(0, own());
    editCoopModelFromRoomFilter();
}

void CoopRoomKeeperHost::sendUpdateUnit() {
    arrangeUnits();
    own()->setReady(true);
    sendProtocol2();
}

void CoopRoomKeeperHost::enterLobby() {
    if (!own() || own()->getReady()) return;
    own()->setReady(true);
    // After reconnect this also brings the guests the new seed, unless an earlier RoomContents has
    // done so.
    sendProtocol2();
    notify(&Delegate::roomContentsUpdated);
}

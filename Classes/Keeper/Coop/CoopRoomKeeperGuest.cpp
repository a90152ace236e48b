/*
 * Plays the guest's side of a coop room, where the host's word decides. The way in goes from init
 * over startConnection and onConnected to the first RoomContents, which fills the member list, the
 * seed and the speed in battleInformation. Later BattleRequested leads to prepare, ReadyForBattle
 * and, on BattleApproved, the battle. Timers watch the host and repeat what is still open, so
 * leftRoom has to stop them once the guest is out.
 */
#include "Classes/Keeper/Coop/CoopRoomKeeperGuest.h"

#include "Classes/Keeper/Quest/QuestKeeper.h"
#include "Classes/models/Battle/RandomGenerator.h"
#include "Classes/models/Coop/CoopPlayerModel.h"
#include "Classes/models/Coop/CoopUnitModel.h"
#include "Classes/models/Coop/RTCMessage.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/Quorvane/RTC/RealTimeBehavior.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/Scheduler.h"

#include <tuple>

using engine::Scheduler;
using Quorvane::AudioManager;

namespace {

constexpr int kRefused = -1001, kAlreadyPlaying = -1002, kNotEntered = -1003;
constexpr long kHostGone = -1000;
constexpr const char *kReady = "CoopRoomKeeperGuest::sendProtocol10",
                     *kBattle = "CoopRoomKeeperGuest::protocol3Received";

Scheduler* scheduler() {
    return engine::Director::getInstance()->getScheduler();
}

}  // namespace

// The timers hold a bare this, so they go first. The record isn't deleted here, so the last chat
// and stamp are wiped from it.
CoopRoomKeeperGuest::~CoopRoomKeeperGuest() {
    scheduler()->unscheduleAll(this);
    if (connection()) connection()->setIsRoomUpdateList(true);
    if (!own()) return;
    own()->setCurrentChat("");
    own()->setCurrentStamp("");
}

// ---- Into the room ----

void CoopRoomKeeperGuest::init() {
    setRoomState(StateInit);
    connection()->setDelegate(this);
    notify(&Delegate::showOnInit);
}

void CoopRoomKeeperGuest::startConnection() {
    setRoomState(StateConnecting);
    connection()->setIsRoomUpdateList(false);
    const std::string room = getRoom()->getPeerId();
    if (!connection()->connectTo(room)) onConnectionFailed(room, kNotEntered, "connectTo() Error");
}

// Once for each who was there before.
void CoopRoomKeeperGuest::onConnected(std::string) {
    setRoomState(StateConnected);
    notify(&Delegate::successConnect);
    watchHost();
    // At short range the host has read only a light record from the name, without units, so the
    // full one follows here. On a hosted connection the name has carried it already.
    if (getConnectionMode() == RTC::ShortRange) sendProtocol1();
}

void CoopRoomKeeperGuest::watchHost() {
    constexpr float kSeconds = 0.5f;
    scheduler()->schedule(
        this, SCHEDULE_KEY_CHECK_MASTER, [this](float seconds) { checkRoomMasterSchedule(seconds); },
        kSeconds, Scheduler::forever, kSeconds);
}

// The service makes another member master when the master leaves. A guest who finds himself master
// has no host any more, so the room is hidden from searchers and given up.
void CoopRoomKeeperGuest::checkRoomMasterSchedule(float) {
    if (!connection()->isRoomMaster()) return;
    connection()->enableSearchPeer(false);
    onFailed(kHostGone, "Guest RoomMaster!!", Quorvane::RTC::RTCInternalType::Service);
}

// The connection still stands after a battle. The ready flags must fall, or enterLobby would
// return at once and tell the host nothing; the watch runs again until his next RoomContents.
void CoopRoomKeeperGuest::reconnect() {
    rebuildUnits();
    connection()->setDelegate(this);
    for (CoopPlayerModel* player : getPlayers()) player->setReady(false);
    setRoomState(StateInRoom);
    watchHost();
    notify(&Delegate::successReconnect);
}

// ---- Out of it ----

void CoopRoomKeeperGuest::leftRoom() {
    scheduler()->unscheduleAll(this);
    isAwaited = false;
}

// While a battle starts, leavers are noted in lostPeers. Another guest's going needs nothing more
// here, but the host's closes the room, during the start as well.
void CoopRoomKeeperGuest::onPeerDisconnected(std::string peerId) {
    if (isStarting()) lostPeers.push_back(peerId);
    if (!getHostPlayer() || getHostPlayer()->getPeerId() != peerId) return;
    leftRoom();
    setRoomState(StateClosed);
    notify(&Delegate::roomClosed);
}

// The reference keeps the keeper alive to the last line, as the delegate or onDisconnected() may
// drop the others.
void CoopRoomKeeperGuest::onConnectionFailed(std::string, int code, std::string) {
    const RefPtr<CoopRoomKeeperGuest> alive = this;
    fail(&Delegate::failConnect, code);
    destroyOnDisconnect = true;
    onDisconnected();
}

void CoopRoomKeeperGuest::fail(void (Delegate::*event)(int), int code) {
    leftRoom();
    setRoomState(StateError);
    notify(event, code);
}

// ---- What the others say ----

void CoopRoomKeeperGuest::onDataReceived(std::string peerId, RTCProtocol protocol,
                                         const msgpack::object& value) {
    const RefPtr<CoopRoomKeeperGuest> alive = this;
    // Any member may chat or send stamps, so these are taken before the sender is compared.
    // RoomContents from another guest would replace the whole list.
    if (protocol == RTCProtocol::RoomChat) return protocol8Received(peerId, value);
    if (protocol == RTCProtocol::RoomStamp) return protocol9Received(peerId, value);
    auto* service = dynamic_cast<Quorvane::RTC::Photon::RealtimeClient*>(connection());
    if (service && service->getServerPeerId() != peerId) return;
    switch (protocol) {
        case RTCProtocol::RoomContents:
            return protocol2Received(value);
        case RTCProtocol::BattleRequested:
            return protocol3Received();
        case RTCProtocol::BattleApproved:
            return protocol5Received();
        case RTCProtocol::BattleAborted:
            return abortReceived();
        case RTCProtocol::HostError:
            return hostErrorReceived(value);
        case RTCProtocol::UnitsRefused:
            return protocol13Received(value);
        case RTCProtocol::YourPeerId:
            return protocol100Received(value);
        case RTCProtocol::AlreadyPlaying:
            return recvNotJoinBattlePlaying(value);
        default:
            return;
    }
}

bool CoopRoomKeeperGuest::isForMe(const msgpack::object& peerId) const {
    return peerId.as<std::string>() == connection()->getMyPeerId();
}

void CoopRoomKeeperGuest::abortReceived() {
    fail(&Delegate::battleAborted, -1);
}

void CoopRoomKeeperGuest::hostErrorReceived(const msgpack::object& value) {
    fail(&Delegate::battleAborted, value.as<int>());
}

void CoopRoomKeeperGuest::protocol13Received(const msgpack::object& value) {
    if (!isForMe(value)) return;
    // With the flag lowered, the next RoomContents that shows him as still choosing sends
    // gotoUnitChange again; otherwise it would pass for one already told.
    unitChangeNotified = false;
    tellChange(false);
}

void CoopRoomKeeperGuest::protocol100Received(const msgpack::object& value) {
    if (isForMe(value)) fail(&Delegate::failConnect, kRefused);
}

void CoopRoomKeeperGuest::recvNotJoinBattlePlaying(const msgpack::object& value) {
    // The text is his own name: nobody else is told.
    if (value.type == msgpack::type::STR) fail(&Delegate::failConnect, kAlreadyPlaying);
}

// Who is there, the battle's chances and speed, and whose new units have just been taken over.
void CoopRoomKeeperGuest::protocol2Received(const msgpack::object& value) {
    using Contents = std::tuple<std::vector<std::string>, std::uint64_t, float, std::string>;
    constexpr std::size_t kMostMembers = 4;
    // Fewer than four elements, and nothing is touched; further ones are let through unread.
    if (value.type != msgpack::type::ARRAY || value.via.array.size < std::tuple_size<Contents>::value) return;
    auto [records, seed, speed, changed] = value.as<Contents>();
    const std::string me = connection()->getMyPeerId();
    const std::size_t before = getPlayers().size();
    getPlayers().clear();
    // Five records give four members at most, and an unreadable one is skipped. His own entry, if
    // there, becomes own(), so the flags tested further down are those that the host holds.
    for (std::size_t i = 0; i < std::min(records.size(), kMostMembers); ++i) {
        CoopPlayerModel* player = CoopPlayerModel::createFromHeavyString(records[i]);
        if (!player) continue;
        getPlayers().pushBack(player);
        if (player->getPeerId() == me) battleInformation->setMyOwnModel(player);
    }
    arrangeUnits();
    RandomGenerator::initializeAll(static_cast<unsigned long>(seed));
    battleInformation->setRandomSeed(seed);
    battleInformation->setBattleSpeed(speed >= 2 ? 2 : 1);  // there are no others
    notify(&Delegate::roomContentsUpdated);
    playChange(before);
    scheduler()->unschedule(this, SCHEDULE_KEY_CHECK_MASTER);
    // The last change may be told while the battle begins already.
    if (!isStarting()) setRoomState(StateInRoom);
    if (own() && own()->getReady()) scheduler()->unschedule(this, kReady);
    // Once for each change: the host may say more before he has the new units.
    const bool isChanging = own() && !own()->getCompUnitChange();
    // exchange() stores the new value and gives the old: false to true notifies, true again is
    // silent, and back to false arms it for the next change.
    if (!std::exchange(unitChangeNotified, isChanging) && isChanging) notify(&Delegate::gotoUnitChange);
    // The host names a peer when he answers UnitsChanged. The callback comes last, when members
    // and units are in place.
    if (changed == me) tellChange(true);
}

// In a room for four, 2 to 3 plays sse_026, 3 to 4 egg_join and 4 to 3 change_block; an equal
// number stays silent.
void CoopRoomKeeperGuest::playChange(std::size_t before) const {
    const std::size_t now = battleInformation->coopPlayers.size();
    if (now == before) return;
    const bool isFull = now >= static_cast<std::size_t>(getRoomSize());
    AudioManager::getInstance()->playEffect(now < before ? "change_block" : isFull ? "egg_join" : "sse_026");
}

// ---- Ready, and with which units ----

void CoopRoomKeeperGuest::enterLobby() {
    if (!own() || own()->getReady()) return;
    own()->setReady(true);
    own()->setCompUnitChange(true);
    sendProtocol10();
    notify(&Delegate::roomContentsUpdated);
}

void CoopRoomKeeperGuest::sendProtocol10() {
    constexpr float kSeconds = 5;
    const auto say = [this](float) { RTC::send(connection(), RTCProtocol::UnitChangeFinished, 0); };
    // Said at once, then every five seconds. The host goes by the sender, so the 0 carries
    // nothing.
    say(0);
    scheduler()->schedule(this, kReady, say, kSeconds, Scheduler::forever, kSeconds);
}

int CoopRoomKeeperGuest::canGotoBattle() {
    return engine::make<QuestKeeper>()->canExplore();
}

void CoopRoomKeeperGuest::requestWaitingUnitFormation() {
    sendProtocol11();
}

void CoopRoomKeeperGuest::sendProtocol11() {
    RTC::send(connection(), RTCProtocol::UnitChangeOpened, 0);
}

void CoopRoomKeeperGuest::sendUpdateUnit() {
    sendProtocol12();
}

void CoopRoomKeeperGuest::sendProtocol1() {
    sendOwnRecord(RTCProtocol::GuestRecord);
}

void CoopRoomKeeperGuest::sendProtocol12() {
    sendOwnRecord(RTCProtocol::UnitsChanged);
}

void CoopRoomKeeperGuest::sendOwnRecord(RTCProtocol protocol) {
    own()->setPeerId(connection()->getMyPeerId());
    RTC::send(connection(), protocol, own()->convertToHeavyString());
}

void CoopRoomKeeperGuest::tellChange(bool isAccepted) {
    // The callback is taken out before it is called, so it hears one answer only.
    if (const auto told = std::exchange(unitChangeCallback, nullptr)) told(isAccepted);
}

// ---- Into the battle ----

// Who is still choosing his units is asked again until he has done so.
void CoopRoomKeeperGuest::protocol3Received() {
    constexpr float kSeconds = 3;
    setRoomState(StateBattleRequested);
    // The timer calls this method again every three seconds. Once he has chosen, the run goes past
    // here, stops the timer and prepares.
    if (!isPrepared && !isPreparing && waitingUnitChangeComp) {
        scheduler()->schedule(
            this, kBattle, [this](float) { protocol3Received(); }, kSeconds, Scheduler::forever, kSeconds);
        return;
    }
    scheduler()->unschedule(this, kBattle);
    // Set before prepare(), so that prepared() answers however soon it comes.
    isAwaited = true;
    notify(&Delegate::battleRequested);
    if (isPrepared) return prepared();
    prepare(getRoom()->getPlayerId());
}

void CoopRoomKeeperGuest::prepared() {
    // One request gets one ReadyForBattle: the flag falls as it is read, and a preparation nobody
    // waits for sends nothing.
    if (std::exchange(isAwaited, false)) sendProtocol4();
}

void CoopRoomKeeperGuest::sendProtocol4() {
    RTC::send(connection(), RTCProtocol::ReadyForBattle, 0);
}

void CoopRoomKeeperGuest::prepareFailed(int code) {
    isAwaited = false;
    CoopRoomKeeperBase::prepareFailed(code);
}

void CoopRoomKeeperGuest::protocol5Received() {
    // An approval counts only for an open request; a second one, or one after an abort has set
    // StateError, is dropped.
    if (getRoomState() != StateBattleRequested) return;
    setRoomState(StateBattleApproved);
    AudioManager::getInstance()->playEffect("sse_024");
    for (CoopPlayerModel* player : getPlayers()) player->setCompUnitChange(true);
    notify(&Delegate::approvedBattle);
}

#include "Classes/Keeper/Coop/CoopRoomListKeeper.h"

#include "Classes/Keeper/Coop/OwnRecord.h"
#include "Classes/models/Coop/CoopPlayerModel.h"
#include "libs/Quorvane/Application/ErrorReport.h"
#include "libs/Quorvane/RTC/PhotonConstants.h"
#include "libs/Quorvane/RTC/RealTimeBehavior.h"
#include "platform/engine/base/SettingsStore.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/Scheduler.h"

#include <cmath>

using Quorvane::Constants::PhotonConstants;
using Quorvane::RTC::Photon::RealtimeClient;
using Invitation = BattleInformationModel::InvitationMode;

namespace {

engine::Scheduler* scheduler() {
    return engine::Director::getInstance()->getScheduler();
}

}  // namespace

CoopRoomListKeeper::~CoopRoomListKeeper() {
    Quorvane::Internal::LocationWrapper::getInstance()->getLocationCancel();
}

void CoopRoomListKeeper::init() {
    roomState = ListStateInit;
    battleInformation->setMyOwnModel(makeOwnRecord(*battleInformation));
    location = {};
    if (delegate) delegate->showOnInit();
}

// ---- Into the lobby ----

void CoopRoomListKeeper::startConnection() {
    roomState = ListStateRequestingFriends;
    friendListKeeper = FriendListKeeper::create();
    friendListKeeper->setDelegate(this);
    friendListKeeper->inquireFriends();
    friendApplicationKeeper = FriendApplicationKeeper::create();
    friendApplicationKeeper->setDelegate(this);
    friendApplicationKeeper->inquireSent();
}

void CoopRoomListKeeper::connectToService() {
    if (!delegate || roomState != ListStateRequestingFriends) return;
    roomState = ListStateConnecting;
    const BattleInformationModel& battle = *battleInformation;
    RTC::Behavior* connection = RTC::getRTC(&battle);
    connection->init(this);
    RealtimeClient* client = RealtimeClient::getInstance();
    client->location = location;
    client->searchRadius = static_cast<unsigned>(std::ceil(location.extra)) +
                           static_cast<unsigned>(PhotonConstants::MULTI_PLAY_DISTANCE_TO_HOST);
    client->roomPassword = battle.getRoomPasswordEnabled() ? battle.getRoomPassword() : "";
    constexpr std::uint8_t kMembers = 4;
    if (!connection->start(battle.getMyOwnModel()->convertToHeavyString(), "", kMembers,
                           battle.getLobbyScaleOut(), battle.getLobbyScaleOutMax()))
        delegate->failSearchRooms();
}

void CoopRoomListKeeper::onConnection() {
    if (battleInformation->getRoomPasswordEnabled())
        joinLobby();
    else
        RTC::getRTC(battleInformation)->joinAutoLobby();
}

void CoopRoomListKeeper::joinLobby() {
    RTC::Behavior* connection = RTC::getRTC(battleInformation);
    if (connection->isJoinLobby()) {
        roomState = ListStateLeavingLobby;
        connection->leaveLobby();
    } else {
        roomState = ListStateJoiningLobby;
        const bool isInvited = battleInformation->getInvitationMode() == Invitation::Line;
        connection->joinLobby(isInvited ? "LINE_LOBBY" : "PIN_LOBBY");
    }
}

void CoopRoomListKeeper::onLeaveLobby() {
    roomState = ListStateLeavingLobby;
    joinLobby();
}

void CoopRoomListKeeper::onJoinLobby() {
    roomState = ListStateReady;
    if (delegate) delegate->onConnected();
}

// ---- The search ----

void CoopRoomListKeeper::startRoomSearch(float seconds) {
    roomState = ListStateSearching;
    scheduler()->schedule(this, &CoopRoomListKeeper::onRoomSearchUpdate, seconds, 0, 0);
}

void CoopRoomListKeeper::onRoomSearchUpdate(float) {
    const RefPtr<CoopRoomListKeeper> alive = this;
    if (delegate) delegate->succesSearchRooms();
    stopRoomSearch();
}

void CoopRoomListKeeper::stopRoomSearch() {
    roomState = ListStateReady;
}

void CoopRoomListKeeper::refresh() {
    battleInformation->setRoom(nullptr);
    battleInformation->setArea(nullptr);
    battleInformation->setStage(nullptr);
    if (roomState == ListStateRoomSelected && !isConnected()) startConnection();
}

// ---- Out again ----

bool CoopRoomListKeeper::isConnected() const {
    return RTC::getRTC(battleInformation)->isConnected();
}

void CoopRoomListKeeper::disconnect(bool destroySession) {
    destroyOnDisconnect = destroySession;
    roomState = ListStateDisconnecting;
    if (!RTC::getRTC(battleInformation)->stop()) onDisconnected();
}

void CoopRoomListKeeper::onDisconnected() {
    const RefPtr<CoopRoomListKeeper> alive = this;
    if (std::exchange(destroyOnDisconnect, false)) RTC::getRTC(battleInformation)->destroy();
    if (delegate) delegate->disconnected();
}

void CoopRoomListKeeper::forceDestroy() {
    if (roomState == ListStateRequestingFriends)
        roomState = ListStateDisconnecting;  // the answer comes too late
    scheduler()->unschedule(this, &CoopRoomListKeeper::onRoomSearchUpdate);
    RTC::getRTC(battleInformation)->destroy();
}

void CoopRoomListKeeper::fail(const char* where, long code, const std::string& message) {
    roomState = ListStateError;
    auto context = RTC::getRTC(battleInformation)->getNetworkPerfomanceInfo();
    context["NET_HOST_DIRECTION"] = engine::SettingsStore::getString("NET_HOST_DIRECTION", "");
    Quorvane::ErrorReport::sendError(context, "(%s):RoomList Error! %s[%ld]", where, message.c_str(), code);
    if (delegate) delegate->accidentallyDisconnected(code);
    destroyOnDisconnect = true;
}

void CoopRoomListKeeper::onConnectionFailed(std::string, int code, std::string message) {
    const RefPtr<CoopRoomListKeeper> alive = this;
    fail(__PRETTY_FUNCTION__, code, message);
    onDisconnected();
}

void CoopRoomListKeeper::onFailed(long code, std::string message, Quorvane::RTC::RTCInternalType) {
    const RefPtr<CoopRoomListKeeper> alive = this;
    fail(__PRETTY_FUNCTION__, code, message);
    if (!RTC::getRTC(battleInformation)->stop()) onDisconnected();
}

// ---- Where the player is ----

bool CoopRoomListKeeper::isLocationEnable() const {
    return Quorvane::Internal::LocationWrapper::isLocationEnable();
}

void CoopRoomListKeeper::requestLocationSucceed(Quorvane::Coordinate place) {
    location = place;
    if (delegate) delegate->showOnInit();
}

void CoopRoomListKeeper::requestLocationFailed(Quorvane::GetLocationError error, const std::string& message) {
    if (delegate) delegate->failRetrieveLocation(error, message.c_str());
}

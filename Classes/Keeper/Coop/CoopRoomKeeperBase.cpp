#include "Classes/Keeper/Coop/CoopRoomKeeperBase.h"

#include "Classes/Keeper/Answer/ScanRecord.h"
#include "Classes/Keeper/Coop/MultiParameters.h"
#include "Classes/Keeper/Coop/OwnRecord.h"
#include "Classes/models/Coop/CoopPlayerModel.h"
#include "Classes/models/Coop/CoopUnitModel.h"
#include "Classes/models/Coop/RTCMessage.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/Team/TeamModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Application/ErrorReport.h"
#include "libs/Quorvane/RTC/RealTimeBehavior.h"
#include "platform/engine/base/SettingsStore.h"

#include <algorithm>

namespace {

constexpr int kLost = -1001;                  // on the way to the background and back
constexpr std::size_t kMostBytesSaid = 1000;  // the host repeats it to all in one message

}  // namespace

CoopRoomKeeperBase::~CoopRoomKeeperBase() = default;

void CoopRoomKeeperBase::setRoomState(CoopRoomState state) {
    if (std::exchange(roomState, state) != state) notify(&Delegate::roomStateChanged, state);
}

// ---- The connection ----

bool CoopRoomKeeperBase::isConnected() {
    return connection() && connection()->isConnected();
}

void CoopRoomKeeperBase::onCheckConnected() {
    if (!isConnected()) notify(&Delegate::accidentallyDisconnected, kLost);
}

void CoopRoomKeeperBase::disconnect(bool destroyAfter) {
    setRoomState(StateClosed);
    destroyOnDisconnect = destroyAfter;
    if (!connection()->stop()) onDisconnected();
}

void CoopRoomKeeperBase::forceDestroy() {
    connection()->destroy();
}

void CoopRoomKeeperBase::onDisconnected() {
    const RefPtr<CoopRoomKeeperBase> alive = this;
    leftRoom();
    clearPartyData();
    if (own()) own()->setPeerId("");
    if (std::exchange(destroyOnDisconnect, false)) connection()->destroy();
    notify(&Delegate::disconnected);
}

void CoopRoomKeeperBase::onFailed(long code, std::string message, Quorvane::RTC::RTCInternalType) {
    const RefPtr<CoopRoomKeeperBase> alive = this;
    setRoomState(StateError);
    reportError(__PRETTY_FUNCTION__, message, code);
    leftRoom();
    notify(&Delegate::accidentallyDisconnected, code);
    destroyOnDisconnect = true;
    if (!connection()->stop()) onDisconnected();
}

void CoopRoomKeeperBase::reportError(std::string where, const std::string& message, long code) {
    constexpr char kBase[] = "CoopRoomKeeperBase";  // who reads it wants to know whose room it was
    if (const auto place = where.find(kBase); place != std::string::npos)
        where.replace(place, std::size(kBase) - 1, std::string("CoopRoomKeeper") + roleName());
    auto context = connection()->getNetworkPerfomanceInfo();
    context["NET_HOST_DIRECTION"] = engine::SettingsStore::getString("NET_HOST_DIRECTION", "");
    Quorvane::ErrorReport::sendError(context, "(%s):Room %s Error! %s[%ld]", where.c_str(), roleName(),
                                     message.c_str(), code);
}

// Slow in two seconds of frames more than it was well.
bool CoopRoomKeeperBase::isLowLatency() {
    constexpr int kSlowPing = 600, kLongGap = 1000, kPatience = 120;
    if (roomState != StateInRoom) return false;
    const bool hasGaps = connection()->getAvgLongestDeltaBetweenSending() > kLongGap;
    if (hasGaps) connection()->resetTrafficStatus();
    if (!hasGaps && connection()->getAvgPing() <= kSlowPing) {
        latencyCounter = std::max(0, latencyCounter - 1);
        return false;
    }
    if (latencyCounter >= kPatience) return true;
    ++latencyCounter;
    return false;
}

std::map<std::string, std::string> CoopRoomKeeperBase::getCurrentJoinRoomMap() {
    auto* service = dynamic_cast<Quorvane::RTC::Photon::RealTimeBehavior*>(connection());
    return service ? service->getCurrentJoinRoomMap() : std::map<std::string, std::string>();
}

// ---- Who is there ----

int CoopRoomKeeperBase::getRoomSize() const {
    const AreaModel* area = battleInformation->getArea();
    return area && area->isThreeMembers() ? 3 : 4;
}

CoopPlayerModel* CoopRoomKeeperBase::getCoopPlayer(const std::string& peerId) {
    for (CoopPlayerModel* player : getPlayers()) {
        if (player->getPeerId() == peerId) return player;
    }
    return nullptr;
}

bool CoopRoomKeeperBase::replaceCoopPlayer(const std::string& peerId, CoopPlayerModel* player) {
    CoopPlayerModel* old = getCoopPlayer(peerId);
    if (old) getPlayers().replace(static_cast<std::size_t>(getPlayers().getIndex(old)), player);
    return old;
}

void CoopRoomKeeperBase::clearPartyData() {
    getPlayers().clear();
    getUnits().clear();
}

void CoopRoomKeeperBase::renewOwnRecord() {
    const RefPtr<CoopPlayerModel> old = own();
    CoopPlayerModel* record = makeOwnRecord(*battleInformation);
    if (old) {
        record->setPeerId(old->getPeerId());
        record->setSwappedIndex(old->getSwappedIndex());
        record->setCurrentChat(old->getCurrentChat());
        record->setCurrentStamp(old->getCurrentStamp());
    }
    battleInformation->setMyOwnModel(record);
    getUnits().clear();
}

void CoopRoomKeeperBase::rebuildUnits() {
    getUnits().clear();
    if (getPlayers().size() > 1) arrangeUnits();
}

// All leaders first, then the second units, until the party is full. The host may have changed places.
void CoopRoomKeeperBase::arrangeUnits() {
    const auto most = static_cast<std::size_t>(getRoomSize());
    for (std::size_t i = 0; i < getPlayers().size(); ++i)
        getPlayers()[i]->setPlayerIndex(static_cast<int>(i));
    Vector<CoopUnitModel*> party;
    constexpr UnitModel* (CoopPlayerModel::*kUnits[])()
        const = {&CoopPlayerModel::getLeader, &CoopPlayerModel::getSecond, &CoopPlayerModel::getThird};
    for (int pass = 0; pass < std::min(getMaxMember(), static_cast<int>(std::size(kUnits))); ++pass) {
        for (std::size_t i = 0; i < getPlayers().size() && party.size() < most; ++i) {
            CoopPlayerModel* player = getPlayers()[i];
            UnitModel* unit = (player->*kUnits[pass])();
            if (!unit) continue;
            CoopUnitModel* member = CoopUnitModel::create();
            member->setUnitModel(unit);
            member->setPeerId(player->getPeerId());
            member->setPlayerId(player->getPlayerId());
            member->setPlayerName(player->getPlayerName());
            member->setPlayerRank(player->getPlayerRank());
            member->setPlayerNumber(static_cast<int>(i));
            member->setOriginalIndex(static_cast<int>(party.size()));
            party.pushBack(member);
        }
    }
    getUnits().clear();
    if (party.empty()) return;
    for (int place : getPlayers().front()->getSwappedIndex()) {
        if (const auto index = static_cast<std::size_t>(place); index < party.size())
            getUnits().pushBack(party[index]);
    }
}

// ---- Talk ----

void CoopRoomKeeperBase::chat(const std::string& text) {
    own()->setCurrentChat(text);
    own()->setCurrentStamp("");
    sendProtocol8(text);
    battleInformation->chatLog.push_back(
        engine::ValueMap{{"player_id", own()->getPlayerId()}, {"message", text}});
}

void CoopRoomKeeperBase::stamp(const std::string& stampId) {
    own()->setCurrentChat("");
    own()->setCurrentStamp(stampId);
    sendProtocol9(stampId);
}

void CoopRoomKeeperBase::sendProtocol8(const std::string& text) {
    RTC::send(connection(), RTCProtocol::RoomChat, text);
}

void CoopRoomKeeperBase::sendProtocol9(const std::string& stampId) {
    RTC::send(connection(), RTCProtocol::RoomStamp, stampId);
}

void CoopRoomKeeperBase::protocol8Received(const std::string& peerId, const msgpack::object& value) {
    const auto text = value.as<std::string>();
    CoopPlayerModel* speaker = getCoopPlayer(peerId);
    if (!speaker || text.size() > kMostBytesSaid) return;
    speaker->setCurrentChat(text);
    speaker->setCurrentStamp("");
    battleInformation->chatLog.push_back(
        engine::ValueMap{{"player_id", speaker->getPlayerId()}, {"message", text}});
    notify(&Delegate::receiveChat, static_cast<int>(getPlayers().getIndex(speaker)), text);
}

void CoopRoomKeeperBase::protocol9Received(const std::string& peerId, const msgpack::object& value) {
    const auto stampId = value.as<std::string>();
    CoopPlayerModel* speaker = getCoopPlayer(peerId);
    if (!speaker || stampId.size() > kMostBytesSaid) return;
    speaker->setCurrentChat("");
    speaker->setCurrentStamp(stampId);
    notify(&Delegate::receiveStamp, static_cast<int>(getPlayers().getIndex(speaker)), stampId);
}

// ---- The way into the battle ----

bool CoopRoomKeeperBase::isReadyToBattle() {
    const auto& players = getPlayers();
    return players.size() > 1 &&
           std::all_of(players.begin(), players.end(),
                       [](const CoopPlayerModel* player) { return player->getReady(); });
}

void CoopRoomKeeperBase::prepare(int hostId) {
    if (isPrepared || std::exchange(isPreparing, true)) return;
    engine::ValueMap parameters = multiParameters(*battleInformation);
    parameters["current_stamina"] = My::player()->getEnergy();
    parameters["host_id"] = hostId;
    parameters["deck_no"] = My::player()->getCurrentTeamSeq();
    const auto answered = [this](const Fields& answer) {
        isPreparing = false;
        if (!delegate) return;  // he has left, and may have opened another room with the same information
        readScan(answer, battleInformation);
        isPrepared = true;
        notify(&Delegate::successPrepare);
        prepared();
    };
    const auto failed = [this](int code) {
        isPreparing = false;
        prepareFailed(code);
    };
    ask("quest/multi/scan", std::move(parameters), answered, failed);
}

void CoopRoomKeeperBase::prepareFailed(int code) {
    notify(&Delegate::battleAborted, code);
}

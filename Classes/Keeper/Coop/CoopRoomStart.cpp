// The host's way from an open room into the battle.
#include "Classes/Keeper/Answer/LockRecord.h"
#include "Classes/Keeper/Answer/UnitRecord.h"
#include "Classes/Keeper/Coop/CoopRoomKeeperHost.h"
#include "Classes/Keeper/Coop/MultiParameters.h"
#include "Classes/Keeper/Quest/AreaListKeeper.h"
#include "Classes/Keeper/Quest/QuestKeeper.h"
#include "Classes/Keeper/Quest/StageListKeeper.h"
#include "Classes/models/Coop/CoopPlayerModel.h"
#include "Classes/models/Coop/CoopUnitModel.h"
#include "Classes/models/Coop/RTCMessage.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/Team/TeamModel.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/Quorvane/Internal/AppsFlyerWrapper.h"
#include "libs/Quorvane/Network/INetworkManager.h"
#include "libs/Quorvane/RTC/IRTCBehavior.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/Scheduler.h"

#include <algorithm>

using Quorvane::AppsFlyerWrapper;

namespace {

constexpr const char* kEnter = "CoopRoomKeeperHost::approvedBattle";

}  // namespace

int CoopRoomKeeperHost::canGotoBattle() {
    int refusal = AreaListKeeper::create(battleInformation)->canSelect(battleInformation->getArea());
    if (refusal == 0)
        refusal = StageListKeeper::create(battleInformation)->canSelect(battleInformation->getStage());
    return refusal ? refusal : engine::make<QuestKeeper>()->canExplore();
}

void CoopRoomKeeperHost::requestMultiPrepare() {
    prepare(My::player()->getId());
}

void CoopRoomKeeperHost::requestBattle() {
    setRoomState(StateBattleRequested);
    connection()->enableSearchPeer(false);
    readyPeers.clear();
    if (!sendProtocol3()) return abortBattle();
    notify(&Delegate::battleRequested);
    if (isPrepared) return prepared();
    requestMultiPrepare();
}

bool CoopRoomKeeperHost::sendProtocol3() {
    return RTC::send(connection(), RTCProtocol::BattleRequested, 0);
}

// ---- All are checked ----

void CoopRoomKeeperHost::prepared() {
    protocol4Received(own()->getPeerId());
}

void CoopRoomKeeperHost::prepareFailed(int code) {
    CoopRoomKeeperBase::prepareFailed(code);
    sendHostError(code);
}

void CoopRoomKeeperHost::sendHostError(int code) {
    if (!delegate) return;  // he has left: the connection may be that of his next room
    RTC::send(connection(), RTCProtocol::HostError, code);
}

void CoopRoomKeeperHost::protocol4Received(const std::string& peerId) {
    if (getRoomState() != StateBattleRequested) return;
    readyPeers.insert(peerId);
    if (isAllPlayersReadied()) requestMultiStart();
}

bool CoopRoomKeeperHost::isAllPlayersReadied() const {
    const auto& players = battleInformation->coopPlayers;
    return std::all_of(players.begin(), players.end(), [this](const CoopPlayerModel* player) {
        return readyPeers.count(player->getPeerId());
    });
}

// ---- The server opens it ----

void CoopRoomKeeperHost::requestMultiStart() {
    if (std::exchange(multiStartRequested, true)) return;
    engine::ValueVector helpers, party;
    for (const CoopPlayerModel* player : getPlayers()) {
        if (player->getPlayerId() != My::player()->getId()) helpers.emplace_back(player->getPlayerId());
    }
    // In the order in which the members brought them; "index" is where they fight.
    std::vector<CoopUnitModel*> brought(getUnits().begin(), getUnits().end());
    std::sort(brought.begin(), brought.end(), [](const CoopUnitModel* a, const CoopUnitModel* b) {
        return a->getOriginalIndex() < b->getOriginalIndex();
    });
    for (CoopUnitModel* member : brought) {
        engine::ValueMap record = writeUnit(member->getUnitModel());
        record.erase("folder_unit_no");
        record["player_id"] = member->getPlayerId();
        record["index"] = static_cast<int>(getUnits().getIndex(member)) + 1;
        party.emplace_back(std::move(record));
    }
    engine::ValueMap parameters = multiParameters(*battleInformation);
    parameters["stamina"] = battleInformation->getScannedStaminaCost();
    parameters["deck_no"] = battleInformation->getTeam()->getSeq();
    parameters["helpers"] = std::move(helpers);
    parameters["party"] = std::move(party);
    const auto failed = [this](int code) {
        multiStartRequested = false;
        isStartUnanswered = Quorvane::isAnswerLost(code);
        notify(&Delegate::battleAborted, code);
        sendHostError(code);
    };
    ask(
        "quest/multi/crack", std::move(parameters), [this](const Fields& answer) { battleOpened(answer); },
        failed);
}

void CoopRoomKeeperHost::battleOpened(const Fields& answer) {
    multiStartRequested = false;
    PlayerModel* player = My::player();
    player->setEnergy(std::max(0, player->getEnergy() - battleInformation->getStage()->getCost()));
    if (answer.isMap("lock")) readLock(answer.part("lock"));
    AppsFlyerWrapper::addTrackValueInt("af_content_id", battleInformation->getArea()->getAreaId());
    AppsFlyerWrapper::sendTrackingWithName("dy_event_entry");
    if (getRoomState() != StateBattleRequested) return;  // the room is gone
    Quorvane::AudioManager::getInstance()->playEffect("sse_024");
    sendProtocol5();
}

void CoopRoomKeeperHost::sendProtocol5() {
    constexpr float kAfter = 0.1f;
    setRoomState(StateBattleApproved);
    if (!RTC::send(connection(), RTCProtocol::BattleApproved, 0)) return abortBattle();
    auto enter = [this](float) {
        for (CoopPlayerModel* member : getPlayers()) member->setCompUnitChange(true);
        notify(&Delegate::approvedBattle);
    };
    engine::Director::getInstance()->getScheduler()->schedule(this, kEnter, enter, 0, 0, kAfter);
}

void CoopRoomKeeperHost::abortBattle() {
    if (multiStartRequested || engine::Director::getInstance()->getScheduler()->isScheduled(this, kEnter))
        return;
    if (getRoomState() != StateBattleApproved) connection()->enableSearchPeer(true);
    setRoomState(StateError);
    sendAbort();
    readyPeers.clear();
    notify(&Delegate::battleAborted, -1);
}

void CoopRoomKeeperHost::sendAbort() {
    RTC::send(connection(), RTCProtocol::BattleAborted, 0);
}

void CoopRoomKeeperHost::leftRoom() {
    readyPeers.clear();
    engine::Director::getInstance()->getScheduler()->unscheduleAll(this);
}

// ---- What was said ----

void CoopRoomKeeperHost::sendChatLog() {
    const engine::ValueVector lines = std::exchange(battleInformation->chatLog, {});
    if (lines.empty()) return;
    std::set<int> speakers;
    for (const engine::Value& line : lines)
        speakers.insert(engine::lookup(line.asMap(), "player_id").asInt());
    ask("quest/multi/chat_log",
        {{"host_id", My::player()->getId()},
         {"quest_transaction_id", battleInformation->getQuestTransactionId()},
         {"chat_log", lines},
         {"logged_members", engine::ValueVector(speakers.begin(), speakers.end())}},
        nullptr, [this, lines](int) { failSendChatLog(lines); });
}

// They wait before what has been said since.
void CoopRoomKeeperHost::failSendChatLog(const engine::ValueVector& lines) {
    engine::ValueVector& log = battleInformation->chatLog;
    log.insert(log.begin(), lines.begin(), lines.end());
    if (chatLogTries-- > 0) sendChatLog();
}

#include "Classes/Battle/View/Coop/MultiBattleSceneHost.h"

#include "Classes/Battle/Common/Damage/DamageController.h"
#include "Classes/Battle/Common/Enemy/AreaNode.h"
#include "Classes/Battle/Common/Factory/MakeForBattle.h"
#include "Classes/Battle/Common/Model/BattleModel.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/Puzzle/Coop/MultiPuzzleLayer.h"
#include "Classes/Battle/View/Coop/MultiFeverVotingLayerHost.h"
#include "Classes/Battle/View/Coop/MultiMessages.h"
#include "Classes/Battle/View/Dialog/ConfirmGameOverLayer.h"
#include "Classes/Keeper/Coop/AppDataLogKeeper.h"
#include "Classes/models/Battle/BattleResult.h"
#include "Classes/models/Coop/BattleInformationModel.h"
#include "Classes/models/Coop/CoopPlayerModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "libs/Quorvane/Application/ErrorReport.h"
#include "libs/Quorvane/Internal/CrashlyticsWrapper.h"
#include "libs/Quorvane/RTC/IRTCBehavior.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/framework/Battle/Message.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/WhileAlive.h"

#include <algorithm>
#include <utility>

using Quorvane::Localized;

namespace Battle {
namespace {

enum Failure : long {
    NoRoom = -1001,
    WasAway = -1002,
    NoAnswer = -1003,
    NoConnection = -1004,
    NoOperation = -1005,
};

}  // namespace

MultiBattleSceneHost* MultiBattleSceneHost::create(BattleModel* model, BattleInformationModel* information,
                                                   const Progress& progress) {
    return makeForBattle<MultiBattleSceneHost>(model, information, progress);
}

engine::Scene* MultiBattleSceneHost::scene(BattleModel* model, BattleInformationModel* information,
                                           const Progress& progress) {
    return sceneOf(create(model, information, progress));
}

bool MultiBattleSceneHost::init(BattleModel* model, BattleInformationModel* information,
                                const Progress& progress) {
    if (!ChatMultiBattleSceneBase::init(model, information, progress)) return false;
    AppDataLogKeeper::isMultiDisconnected = false;
    setupRTC();
    return true;
}

// Units without an owner are his.
bool MultiBattleSceneHost::isCurrentUnitMine() const {
    const UnitNode* unit = PartyNode::currentUnit();
    const std::string owner = unit ? unit->getOwnerPeerId() : "";
    return owner.empty() || owner == getMyPeerId();
}

void MultiBattleSceneHost::ExecuteSkill(UnitNode* unit) {
    countMembers() < 2 ? BattleSceneBase::ExecuteSkill(unit) : ChatMultiBattleSceneBase::ExecuteSkill(unit);
}

void MultiBattleSceneHost::hear(const std::string& peerId, RTCProtocol protocol,
                                const msgpack::object& value) {
    ChatMultiBattleSceneBase::hear(peerId, protocol, value);
    if (protocol == RTCProtocol::Initialized) recvBattleInitialize(peerId, value);
    if (protocol == RTCProtocol::Finalized) recvBattleFinalize(peerId, value);
    if (protocol == RTCProtocol::FeverResult) recvPlayerFeverResult(peerId, value);
}

void MultiBattleSceneHost::update(float seconds) {
    ChatMultiBattleSceneBase::update(seconds);
    if (starting.isWaiting()) updateStart();
    if (ending.isWaiting()) updateEnd();
    if (!singlePlayStyle) updateConnection(seconds);
    activePlayerDisconnectUpdate(seconds);
}

// ---- Begin and end ----

void MultiBattleSceneHost::updateBattleInitializeState(float seconds) {
    ChatMultiBattleSceneBase::updateBattleInitializeState(seconds);
    if (!feverVotingLayer) setUpVoting(MultiFeverVotingLayerHost::create());
}

void MultiBattleSceneHost::sendRequestInitializeAck(int number) {
    say(RTCProtocol::InitializeRequest, number, false);
}

void MultiBattleSceneHost::recvBattleInitialize(const std::string& peerId, const msgpack::object& value) {
    starting.hear(peerId, value.as<int>());
}

bool MultiBattleSceneHost::sendBattleStart() {
    return say(RTCProtocol::BattleStart, 0);
}

// Nobody begins before all are ready.
void MultiBattleSceneHost::updateStart() {
    constexpr int kFrames = 30, kMoreFrames = 10;
    const bool isAlone = singlePlayStyle || !isConnected() || isAloneInRoom();
    if (!isAlone) {
        if (const int number = starting.update(kFrames, kMoreFrames)) sendRequestInitializeAck(number);
        if (!haveAllAnswered(starting.getAnswers())) return;
        if (!sendBattleStart()) return;  // next time
    }
    starting.end();
    BattleSceneBase::beginBattleInitializeEndState();
}

void MultiBattleSceneHost::beginBattleEndState() {
    ChatMultiBattleSceneBase::beginBattleEndState();
    battleManager->LockStateTransition();
    ending.begin();
    Quorvane::CrashlyticsWrapper::setCustomKey("MultiBattleSceneHost", "マルチ(ホスト)終わり");
}

// The others go when he does; he waits for their signs a moment only.
void MultiBattleSceneHost::updateEnd() {
    constexpr int kFrames = 30;
    const int number = ending.update(kFrames, 0);
    if (number == 1) {
        sendRequestFinalizeAck(number);
        if (!haveAllAnswered(ending.getAnswers())) return;
    }
    ending.end();
    sendBattleEnd();
}

void MultiBattleSceneHost::sendRequestFinalizeAck(int number) {
    say(RTCProtocol::FinalizeRequest, number);
}

void MultiBattleSceneHost::recvBattleFinalize(const std::string& peerId, const msgpack::object& value) {
    ending.hear(peerId, value.as<int>());
}

void MultiBattleSceneHost::sendBattleEnd() {
    say(RTCProtocol::BattleEnd, 0);
    battleManager->UnlockStateTransition();
}

// ---- After a defeat ----

void MultiBattleSceneHost::openSelectGameOverLayer() {
    if (BattleNode::getInstance()->getAreaNode()->getContinueLimit() == 0) return decide(false);
    continueQuestions.liftLogButton(true);
    auto* question = ConfirmGameOverLayer::showContinueGiveupDialog(
        [self = engine::WeakPtr<MultiBattleSceneHost>(this)](auto*, DialogLayer::ButtonID button) {
            if (!self.get()) return;
            if (button != DialogLayer::Button1) return self->continueQuestions.confirmGiveup();
            self->openContinueLayer();
        });
    if (!question) return decide(false);  // nobody can be asked
    ContinueQuestions::placeAheadOverBoard(question);
}

void MultiBattleSceneHost::openContinueLayer() {
    continueQuestions.offerContinue(getOthersInParty());
}

// Whose units still fight for themselves, in the order of the party.
std::vector<int> MultiBattleSceneHost::getOthersInParty() const {
    std::vector<int> players;
    for (const UnitNode* unit : PartyNode::ofBattle()->getUnitList()) {
        const int player = unit->getOwnerPlayerId();
        const bool isHosts = player == My::player()->getId() || unit->getOwnerPeerId() == getMyPeerId();
        if (!isHosts && std::find(players.begin(), players.end(), player) == players.end())
            players.push_back(player);
    }
    return players;
}

void MultiBattleSceneHost::decide(bool isContinued) {
    sendProtocol27(isContinued);
    if (isContinued) {
        battleManager->PostMessage(new Message(MessageType::ContinueGranted));
        playBattleBgm();
    } else {
        setResult(GameOver);
    }
    battleManager->goToNextState();
}

void MultiBattleSceneHost::sendProtocol27(bool isContinued) {
    say(RTCProtocol::HostFlag, isContinued);
}

// ---- Who comes too late, and who leaves ----

void MultiBattleSceneHost::onAccepted(std::string peerId) {
    ChatMultiBattleSceneBase::onAccepted(peerId);
    sendNotJoinBattlePlaying(peerId);
}

void MultiBattleSceneHost::sendNotJoinBattlePlaying(const std::string& peerId) {
    if (!singlePlayStyle) sayTo(peerId, RTCProtocol::AlreadyPlaying, peerId);
}

void MultiBattleSceneHost::onPeerDisconnected(std::string peerId) {
    if (playsOutTurnOf(peerId)) return;
    ChatMultiBattleSceneBase::onPeerDisconnected(peerId);
    if (peerId != getMyPeerId()) AppDataLogKeeper::isMultiDisconnected = true;
    const int state = battleManager->getCurrentState().getStateId();
    const RefPtr<CoopPlayerModel> member = findMember(peerId);
    if (!member || peerId == getMyPeerId() || state == StateId::BattleEnd || state == StateId::Exit) return;
    tellThatHeLeft(*member);
    removeMember(member);
    if (countMembers() < 2) return changeSinglePlayStyle();
    if (handOverUnits(peerId)) departedActivePeers.push_back(peerId);
    if (isInBattle()) battleManager->PostMessage(new Message(MessageType::PuzzleFallbackToSingle));
}

void MultiBattleSceneHost::changeSinglePlayStyle() {
    stopConnectionCheck();
    if (singlePlayStyle) return;
    singlePlayStyle = true;
    requestDisconnectRTC(nullptr);
    turnStarted = inputAllowed = false;
    while (!getOthers().empty()) removeMember(getOthers().back());
    std::set<std::string> owners;
    for (const UnitNode* unit : PartyNode::ofBattle()->getUnitList()) owners.insert(unit->getOwnerPeerId());
    owners.erase(getMyPeerId());
    for (const std::string& owner : owners) {
        if (handOverUnits(owner)) departedActivePeers.push_back(owner);
    }
    if (MultiPuzzleLayer* board = getSharedBoard()) board->setSinglePlayStyle(true);
    if (isInBattle()) battleManager->PostMessage(new Message(MessageType::PuzzleFallbackToSingle));
}

// The turn of somebody who has left goes on once the battle has stood still for a while, and this board has
// played all that he had sent.
void MultiBattleSceneHost::activePlayerDisconnectUpdate(float seconds) {
    constexpr float kPatience = 2;
    const StateSnapshot state = battleManager->getCurrentState();
    MultiPuzzleLayer* board = getSharedBoard();
    const bool isStill = state == lastStateSnapshot;
    lastStateSnapshot = state;
    if (turnStarted && inputAllowed)
        departedActivePeers.clear();  // a turn has begun anew: nothing is left of his
    if (!board || departedActivePeers.empty() || !isCurrentUnitMine() || !board->coopReadyCheck() ||
        !isStill) {
        departedActiveTimer = 0;
        return;
    }
    departedActiveTimer += seconds;
    if (departedActiveTimer <= kPatience) return;
    departedActiveTimer = 0;
    const std::string peerId = departedActivePeers.front();
    departedActivePeers.pop_front();
    static constexpr int kOwing[] = {StateId::Puzzle, StateId::PuzzleEnd, StateId::PuzzleGimmickCheck};
    if (state.isAnyState(kOwing, std::size(kOwing))) board->resumeTurn(peerId);
}

// ---- The connection ----

void MultiBattleSceneHost::updateConnection(float seconds) {
    constexpr float kWatchdogSeconds = 2.5f, kPatience = 20;
    watchdogSendTimer += seconds;
    if (watchdogSendTimer > kWatchdogSeconds) {
        watchdogSendTimer -= kWatchdogSeconds;
        sendWatchDogTimerReset();
    }
    constexpr auto kService = Quorvane::RTC::RTCInternalType::Service;
    if (!isConnected()) return onFailed(NoConnection, "disconect", kService);
    const int ack = getConnection()->getTimestampOfLastAck();
    noAckTime = ack == lastAckTimestamp ? noAckTime + seconds : 0;
    lastAckTimestamp = ack;
    if (noAckTime > kPatience) onFailed(NoAnswer, "Network timeout", kService);
}

void MultiBattleSceneHost::sendWatchDogTimerReset() {
    say(RTCProtocol::WatchdogReset, 0, false);
}

void MultiBattleSceneHost::onDisconnected() {
    if (RTC::Behavior* connection = getConnection()) connection->destroy();
    ChatMultiBattleSceneBase::onDisconnected();
}

void MultiBattleSceneHost::onDisconnectEvent(long) {
    leaveOthers(NoRoom, "onDisconnectEvent()");
}

void MultiBattleSceneHost::onNonOperationDisconnectEvent() {
    leaveOthers(NoOperation, "onDisconnectEvent()");
}

void MultiBattleSceneHost::onSleepTimeout() {
    leaveOthers(WasAway, "onSleepTimeout()");
}

// With nobody in the room there is nobody to leave.
void MultiBattleSceneHost::leaveOthers(long code, const std::string& message) {
    stopConnectionCheck();
    if (!isAloneInRoom()) onFailed(code, message, Quorvane::RTC::RTCInternalType::Service);
}

// He plays on alone, once he has read what else he is told. It may come in every frame until then.
void MultiBattleSceneHost::onFailed(long code, std::string message, Quorvane::RTC::RTCInternalType kind) {
    ChatMultiBattleSceneBase::onFailed(code, message, kind);
    if (!singlePlayStyle) {
        closeMessageLogWindow();
        disableLogButton();  // until he has read that he plays alone
    }
    if (isNoticeOpen()) return;
    if (reportedFailures.insert(code).second)
        Quorvane::ErrorReport::sendError(getConnectionFigures(), "(%s):Host Error! %s[%ld]", __func__,
                                         message.c_str(), code);
    const int result = getResult();
    const bool isOver = result == Cleared || result == GameOver || result == GivenUp;
    if (isOver || code == 0 || singlePlayStyle) return;
    changeSinglePlayStyle();
    const std::string words =
        code == NoOperation
            ? Localized::textOf("BattleScene", "NOT_OPERATION_DISCONNECT_HOST")
            : Localized::textOf("BattleScene", "DISCONNECT_PHOTON") + "\r\n[" + std::to_string(code) + "]";
    showNotice(words, [this] { enableLogButton(); });
}

// ---- The fever ----

void MultiBattleSceneHost::onFeverVotingDialogOkClosing() {
    ChatMultiBattleSceneBase::onFeverVotingDialogOkClosing();
    feverRequestSent = false;
}

void MultiBattleSceneHost::onFeverModeApproved() {
    enterFever();
    ChatMultiBattleSceneBase::onFeverModeApproved();
}

bool MultiBattleSceneHost::checkNonActiveFinishResults() const {
    std::set<std::string> answers;
    for (const auto& answer : feverResults) answers.insert(answer.first);
    return haveAllAnswered(answers);
}

// What each has broken counts on all devices, in the same order. Who doesn't say it in time has broken
// nothing.
void MultiBattleSceneHost::feverUpdate(float seconds) {
    constexpr float kPatience = 20;
    if (!feverRequestSent) sendRequestFeverResult();
    feverResultSeconds += seconds;
    if (checkNonActiveFinishResults() || feverResultSeconds >= kPatience) sendAllFeverResult();
}

void MultiBattleSceneHost::sendRequestFeverResult() {
    feverRequestSent = true;
    feverResults.clear();
    feverResultSeconds = 0;
    say(RTCProtocol::FeverResultRequest, 0);
}

void MultiBattleSceneHost::recvPlayerFeverResult(const std::string& peerId, const msgpack::object& value) {
    auto records = value.as<std::vector<FeverBurstInfo>>();
    if (records.empty()) records.emplace_back();  // he has broken nothing
    feverResults[peerId] = std::move(records);
}

void MultiBattleSceneHost::sendAllFeverResult() {
    std::vector<FeverBurstInfo> all = feverBurstInfos;
    for (const auto& [peerId, records] : feverResults) all.insert(all.end(), records.begin(), records.end());
    say(RTCProtocol::FeverResults, all);
    applyFeverResults(all);
}

}  // namespace Battle

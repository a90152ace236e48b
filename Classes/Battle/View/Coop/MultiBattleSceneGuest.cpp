#include "Classes/Battle/View/Coop/MultiBattleSceneGuest.h"

#include "Classes/Battle/Common/Enemy/AreaNode.h"
#include "Classes/Battle/Common/Factory/MakeForBattle.h"
#include "Classes/Battle/Common/Model/BattleModel.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/View/Coop/MultiFeverVotingLayerGuest.h"
#include "Classes/Battle/View/Coop/MultiMessages.h"
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/models/Battle/BattleResult.h"
#include "Classes/models/Coop/CoopPlayerModel.h"
#include "libs/Quorvane/Application/ErrorReport.h"
#include "libs/Quorvane/Internal/CrashlyticsWrapper.h"
#include "libs/Quorvane/RTC/IRTCBehavior.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/framework/Battle/Message.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"

#include <utility>

using Quorvane::Localized;

namespace Battle {
namespace {

constexpr float kPatience = 42;  // seconds without a word of the host

std::string text(const char* key) {
    return Localized::textOf("BattleScene", key);
}

}  // namespace

MultiBattleSceneGuest* MultiBattleSceneGuest::create(BattleModel* model, BattleInformationModel* information,
                                                     const Progress& progress) {
    return makeForBattle<MultiBattleSceneGuest>(model, information, progress);
}

engine::Scene* MultiBattleSceneGuest::scene(BattleModel* model, BattleInformationModel* information,
                                            const Progress& progress) {
    return sceneOf(create(model, information, progress));
}

bool MultiBattleSceneGuest::init(BattleModel* model, BattleInformationModel* information,
                                 const Progress& progress) {
    if (!ChatMultiBattleSceneBase::init(model, information, progress)) return false;
    setupRTC();
    return true;
}

bool MultiBattleSceneGuest::isCurrentUnitMine() const {
    const UnitNode* unit = PartyNode::currentUnit();
    return unit && !getMyPeerId().empty() && unit->getOwnerPeerId() == getMyPeerId();
}

void MultiBattleSceneGuest::hear(const std::string& peerId, RTCProtocol protocol,
                                 const msgpack::object& value) {
    ChatMultiBattleSceneBase::hear(peerId, protocol, value);
    switch (protocol) {
        case RTCProtocol::InitializeRequest:
            return recvRequestInitializeAck(peerId, value);
        case RTCProtocol::BattleStart:
            return recvBattleStart();
        case RTCProtocol::WatchdogReset:
            return recvWatchDogTimerReset();
        case RTCProtocol::HostFlag:
            return protocol27Received(value);
        case RTCProtocol::FinalizeRequest:
            return recvRequestFinalizeAck(peerId, value);
        case RTCProtocol::BattleEnd:
            return recvBattleEnd();
        case RTCProtocol::AlreadyPlaying:
            return recvNotJoinBattlePlaying(value);
        case RTCProtocol::FeverResultRequest:
            return recvRequestFeverResult(peerId);
        case RTCProtocol::FeverResults:
            return recvAllFeverResult(value);
        default:
            return;
    }
}

// ---- The begin ----

void MultiBattleSceneGuest::recvRequestInitializeAck(const std::string& peerId,
                                                     const msgpack::object& value) {
    const int number = value.as<int>();
    if (initializeReady) sendBattleInitialize(peerId, number);
    watchdogArmed = true;
}

void MultiBattleSceneGuest::sendBattleInitialize(const std::string& peerId, int number) {
    sayTo(peerId, RTCProtocol::Initialized, number, false);
}

void MultiBattleSceneGuest::recvBattleStart() {
    if (!std::exchange(hasBegun, true) && initializeReady) BattleSceneBase::beginBattleInitializeEndState();
}

// The host may have said so while the battle was still loading.
void MultiBattleSceneGuest::beginBattleInitializeEndState() {
    initializeReady = true;
    if (hasBegun) BattleSceneBase::beginBattleInitializeEndState();
}

void MultiBattleSceneGuest::recvNotJoinBattlePlaying(const msgpack::object& value) {
    if (value.as<std::string>() == getMyPeerId()) finishBattleExit();
}

void MultiBattleSceneGuest::updateBattleInitializeState(float seconds) {
    ChatMultiBattleSceneBase::updateBattleInitializeState(seconds);
    if (!feverVotingLayer) setUpVoting(MultiFeverVotingLayerGuest::create());
}

// ---- The host ----

void MultiBattleSceneGuest::update(float seconds) {
    static constexpr int kEnd[] = {StateId::Gameover, StateId::GameoverTips, StateId::BattleEnd,
                                   StateId::Exit};
    ChatMultiBattleSceneBase::update(seconds);
    if (battleEndReceived || battleManager->getCurrentState().isAnyState(kEnd, std::size(kEnd))) return;
    if (isConnected() && getConnection()->isRoomMaster()) {  // for good: one report is enough
        if (!std::exchange(isRoomMaster, true))
            onFailed(-1000, "Guest RoomMaster!!", Quorvane::RTC::RTCInternalType::Service);
        return;
    }
    watchdogElapsed += watchdogArmed && !playsOutTurn() ? seconds : 0;
    const int result = getResult();
    const bool isOver = result == Cleared || result == GameOver || result == GivenUp;
    const bool isLost =
        watchdogArmed ? watchdogElapsed > kPatience && !isOver : isConnected() && isAloneInRoom();
    if (isLost) leadOut(text("DISCONNECT_HOST_ERROR"));
}

void MultiBattleSceneGuest::recvWatchDogTimerReset() {
    watchdogElapsed = 0;
    stayAfterAll(text("DISCONNECT_HOST_ERROR"));
}

void MultiBattleSceneGuest::onPeerDisconnected(std::string peerId) {
    if (playsOutTurnOf(peerId)) return;
    ChatMultiBattleSceneBase::onPeerDisconnected(peerId);
    const int state = battleManager->getCurrentState().getStateId();
    const RefPtr<CoopPlayerModel> member = findMember(peerId);
    if (battleEndReceived || !member || state == StateId::BattleEnd || state == StateId::Exit) return;
    if (member == getHostModel()) {
        if (getResult() == Cleared || getResult() == GameOver) return;
        closeWaitDialog();
        return leadOutInstead(text("DISCONNECT_HOST"));
    }
    handOverUnits(peerId);
    tellThatHeLeft(*member);
    removeMember(member);
    if (isInBattle()) battleManager->PostMessage(new Message(MessageType::PuzzleFallbackToSingle));
}

void MultiBattleSceneGuest::onFailed(long code, std::string message, Quorvane::RTC::RTCInternalType kind) {
    Quorvane::ErrorReport::sendError(getConnectionFigures(), "(%s):Guest Error! %s[%ld]", __func__,
                                     message.c_str(), code);
    ChatMultiBattleSceneBase::onFailed(code, message, kind);
    if (!std::exchange(failureReported, true)) onDisconnectEvent(code);
}

// ---- After a defeat ----

void MultiBattleSceneGuest::onFailed() {
    ChatMultiBattleSceneBase::onFailed();
    if (decision) doContinue();
}

void MultiBattleSceneGuest::protocol27Received(const msgpack::object& value) {
    decision = value.as<bool>();
    if (battleManager->getCurrentState().isState(StateId::PartyDead)) doContinue();
}

void MultiBattleSceneGuest::openSelectGameOverLayer() {
    openContinueLayer();
}

// The host is asked; he waits.
void MultiBattleSceneGuest::openContinueLayer() {
    const bool isOver = BattleNode::getInstance()->getAreaNode()->getContinueLimit() == 0;
    if (PartyNode::ofBattle()->isAlive() || isOver || isNoticeOpen()) return;
    if (!battleManager->getCurrentState().isState(StateId::PartyDead) ||
        battleManager->isNextStateRequested())
        return;
    closeWaitDialog();
    waitContinueDialog = DialogLayer::showZeroButtonDialog(text("WAIT_FOR_CONTINUE"));
    if (waitContinueDialog.get()) waitContinueDialog->setTag(kWindowTag);
}

void MultiBattleSceneGuest::doContinue() {
    enableLogButton();
    closeWaitDialog();
    if (decision.value_or(false)) {
        battleManager->PostMessage(new Message(MessageType::ContinueGranted));
        playBattleBgm();
    } else {
        setResult(GameOver);
    }
    decision.reset();
    battleManager->goToNextState();
}

void MultiBattleSceneGuest::closeWaitDialog() {
    if (waitContinueDialog.get()) waitContinueDialog->close();
    waitContinueDialog = nullptr;
}

void MultiBattleSceneGuest::beginPlayerInputState() {
    closeWaitDialog();
    ChatMultiBattleSceneBase::beginPlayerInputState();
}

// ---- The end ----

void MultiBattleSceneGuest::beginBattleEndState() {
    ChatMultiBattleSceneBase::beginBattleEndState();
    if (battleEndReceived || isLedOut()) return;
    battleManager->LockStateTransition();
    waitingBattleEnd = true;
    runAction(engine::Sequence::create(engine::DelayTime::create(kPatience),
                                       engine::CallFunc::create([this] { recvBattleEnd(); })));
    Quorvane::CrashlyticsWrapper::setCustomKey("MultiBattleSceneHost", "マルチ(ゲスト)終わり");
}

void MultiBattleSceneGuest::recvRequestFinalizeAck(const std::string& peerId, const msgpack::object& value) {
    const int number = value.as<int>();
    if (waitingBattleEnd) sendBattleFinalize(peerId, number);
}

void MultiBattleSceneGuest::sendBattleFinalize(const std::string& peerId, int number) {
    sayTo(peerId, RTCProtocol::Finalized, number);
}

void MultiBattleSceneGuest::recvBattleEnd() {
    battleEndReceived = true;
    if (std::exchange(waitingBattleEnd, false)) battleManager->UnlockStateTransition();
}

// ---- The fever ----

void MultiBattleSceneGuest::onFeverVotingDialogOkClosing() {
    ChatMultiBattleSceneBase::onFeverVotingDialogOkClosing();
    feverRequesterPeerId.clear();
    feverResults.reset();
}

void MultiBattleSceneGuest::onFeverModeApproved() {
    ChatMultiBattleSceneBase::onFeverModeApproved();
    enterFever();
}

void MultiBattleSceneGuest::recvRequestFeverResult(const std::string& peerId) {
    feverRequesterPeerId = peerId;
}

void MultiBattleSceneGuest::sendPlayerFeverResult(const std::string& peerId) {
    sayTo(peerId, RTCProtocol::FeverResult, feverBurstInfos);
}

void MultiBattleSceneGuest::recvAllFeverResult(const msgpack::object& value) {
    feverResults = value.as<std::vector<FeverBurstInfo>>();
}

void MultiBattleSceneGuest::feverUpdate(float) {
    if (const std::string asker = std::exchange(feverRequesterPeerId, ""); !asker.empty())
        sendPlayerFeverResult(asker);
    if (feverResults) applyFeverResults(*std::exchange(feverResults, std::nullopt));
}

}  // namespace Battle

#include "Classes/Battle/View/Coop/MultiBattleSceneBase.h"

#include "Classes/Battle/Common/Damage/DamageController.h"
#include "Classes/Battle/Common/Damage/FeverMessage.h"
#include "Classes/Battle/Common/Model/BattleModel.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/Puzzle/Coop/MultiPuzzleLayer.h"
#include "Classes/Battle/Puzzle/Fever/FeverPuzzleLayer.h"
#include "Classes/Battle/View/Coop/MultiFeverVotingLayerBase.h"
#include "Classes/Battle/View/Coop/MultiMessages.h"
#include "Classes/Battle/View/Coop/MultiRotationLayer.h"
#include "Classes/Battle/View/Coop/MultiTouchEventTransponder.h"
#include "Classes/Battle/View/Party/BattleFooterLayer.h"
#include "Classes/Battle/View/Party/PartyLayer.h"
#include "Classes/Battle/View/Party/UnitLayer.h"
#include "Classes/Battle/View/Scene/BattleLayer.h"
#include "Classes/models/Battle/RandomGenerator.h"
#include "Classes/models/Coop/BattleInformationModel.h"
#include "Classes/models/Coop/CoopPlayerModel.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/RTC/IRTCBehavior.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/String.h"
#include "libs/framework/Battle/Message.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/SettingsStore.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Listener.h"
#include "platform/engine/runtime/Director.h"

#include <algorithm>
#include <limits>
#include <random>
#include <utility>

using Drelm::Framework::UI::UILayer;
using Quorvane::Localized;
using Quorvane::Internal::DeviceWrapper;

namespace Battle {
namespace {

constexpr int kAboveAll = std::numeric_limits<int>::max();

// Who may say what. Anything else isn't heard in a battle.
enum class Speaker {
    Member,       // each for himself
    Host,         // decides for all
    Active,       // whose turn it is
    BoardHolder,  // whose panels the others' boards follow
};
constexpr struct {
    RTCProtocol word;
    Speaker speaker;
} kWords[] = {
    {RTCProtocol::InitializeRequest, Speaker::Host},
    {RTCProtocol::Initialized, Speaker::Member},
    {RTCProtocol::BattleStart, Speaker::Host},
    {RTCProtocol::HostFlag, Speaker::Host},
    {RTCProtocol::FinalizeRequest, Speaker::Host},
    {RTCProtocol::Finalized, Speaker::Member},
    {RTCProtocol::BattleEnd, Speaker::Host},
    {RTCProtocol::WatchdogReset, Speaker::Host},
    {RTCProtocol::AlreadyPlaying, Speaker::Host},
    {RTCProtocol::BattleChat, Speaker::Member},

    {RTCProtocol::TurnReady, Speaker::Member},  // counts once that turn is his
    {RTCProtocol::TurnAnswer, Speaker::Member},
    {RTCProtocol::SkillQuery, Speaker::Member},
    {RTCProtocol::SkillExecute, Speaker::Active},
    {RTCProtocol::BurstLists, Speaker::Active},
    {RTCProtocol::BurstResend, Speaker::Member},
    {RTCProtocol::GimmickReady, Speaker::Active},
    {RTCProtocol::GimmickAnswer, Speaker::Member},
    {RTCProtocol::TotalTurn, Speaker::Member},
    {RTCProtocol::TargetTap, Speaker::Active},
    {RTCProtocol::TurnSkip, Speaker::Active},

    {RTCProtocol::EventSnapshots, Speaker::BoardHolder},
    {RTCProtocol::FrameSnapshots, Speaker::BoardHolder},
    {RTCProtocol::SnapshotResend, Speaker::Member},
    {RTCProtocol::BoardSkillOpId, Speaker::BoardHolder},
    {RTCProtocol::LaserPoint, Speaker::Active},
    {RTCProtocol::LaserEnd, Speaker::Member},

    {RTCProtocol::FeverRequest, Speaker::Active},
    {RTCProtocol::FeverPrepare, Speaker::Host},
    {RTCProtocol::FeverPrepared, Speaker::Member},
    {RTCProtocol::FeverVote, Speaker::Host},
    {RTCProtocol::FeverPoll, Speaker::Member},
    {RTCProtocol::FeverPolls, Speaker::Host},
    {RTCProtocol::FeverVerdict, Speaker::Host},
    {RTCProtocol::FeverResultRequest, Speaker::Host},
    {RTCProtocol::FeverResult, Speaker::Member},
    {RTCProtocol::FeverResults, Speaker::Host},
};

// Over the battle, hidden at first; null without its layout.
UILayer* addMessage(Node* scene, const char* file, Vec2 place, int z) {
    auto* layer = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(file);
    if (!layer) return nullptr;
    layer->setPosition(place);
    layer->setVisible(false);
    scene->addChild(layer, z);
    return layer;
}

}  // namespace

MultiBattleSceneBase::MultiBattleSceneBase() = default;

MultiBattleSceneBase::~MultiBattleSceneBase() {
    if (!touchTransponder) return;
    touchTransponder->unregisterWith(TouchEventDispatcher::getInstance());
    touchTransponder->destroy();
}

// ---- Making the scene ----

bool MultiBattleSceneBase::init(BattleModel* model, BattleInformationModel* information,
                                const Progress& whileLoading) {
    battleInformation = information;
    progressCallback = whileLoading;
    if (!initBattleScene(model, false)) {
        getConnection()->destroy();  // the others needn't wait for him
        return false;
    }
    setBattleSpeed(true, information->getBattleSpeed());
    touchTransponder = MultiTouchEventTransponder::create();
    touchTransponder->registerWith(TouchEventDispatcher::getInstance());

    constexpr float kCheckSeconds = 10;
    schedule([this](float) { checkConnection(); }, kCheckSeconds, "checkConnection");
    constexpr int kWaitingZ = 99999997;
    waitingLayer = addMessage(this, "asset/interface/battle/CCBCUI_0101_MultiWaiting.ccbi", {}, kWaitingZ);
    if (waitingLayer) {
        waitingLayer->setVisible(true);
        auto* shield = engine::Layer::create();
        shield->setTouchMode(engine::TouchMode::oneByOne);
        shield->setTouchEnabled(true);
        waitingLayer->addChild(shield, -1);
    }
    auto on = [this](const char* event, void (MultiBattleSceneBase::*act)()) {
        auto* listener = engine::CustomEventListener::create(event, [this, act](auto*) { (this->*act)(); });
        getEventDispatcher()->addListener(listener, this);
    };
    on("NOTICE_APP_WILL_ENTER_FOREGROUND", &MultiBattleSceneBase::sleepForeground);
    on("NOTICE_APP_DID_ENTER_BACKGROUND", &MultiBattleSceneBase::sleepBackground);
    battleManager->GetState(StateId::PlayerInput)
        ->SetDelegator(State::PhaseBegin, this, &MultiBattleSceneBase::beginInputTimeLimit);
    battleManager->GetState(StateId::PuzzleGimmickAction)
        ->SetDelegator(State::PhaseEnd, this, &MultiBattleSceneBase::endPuzzleGimmickActionState);
    registerBackupState();
    if (partyLayer) partyLayer->setMultiEffectSkipCallBack([this] { onMultiEffectSkip(); });
    return true;
}

void MultiBattleSceneBase::onLoadingProgress(int, int) {
    if (progressCallback) progressCallback();
}

PuzzleLayer* MultiBattleSceneBase::createBoard() {
    return MultiPuzzleLayer::create();
}

void MultiBattleSceneBase::initBattleView() {
    BattleSceneBase::initBattleView();
    constexpr int kMessageZ = 890, kRotationZ = 900;
    constexpr float kRotationX = 62, kRotationDown = 70, kAttentionDown = 50;
    const Size size = getContentSize();
    rotationLayer = engine::make<MultiRotationLayer>();
    if (rotationLayer) {
        const float margins = DeviceWrapper::getMarginTop() + DeviceWrapper::getMarginBottom();
        const float top = engine::Director::getInstance()->getWinSize().height - margins;
        rotationLayer->setPosition(kRotationX, top - kRotationDown);
        addChild(rotationLayer, kRotationZ);
    }
    attentionSpeedLayer = addMessage(this, "asset/interface/ui/duv_MultiMessageAttentionSpeed.ccbi",
                                     Vec2(size.width / 2, size.height - kAttentionDown), kMessageZ);
    waitSyncLayer = addMessage(this, "asset/interface/ui/duv_MultiMessageWaitSync.ccbi",
                               Vec2(size.width / 2, size.height / 2), kMessageZ);
}

void MultiBattleSceneBase::setUpVoting(MultiFeverVotingLayerBase* layer) {
    feverVotingLayer = layer;
    if (!layer) return;
    layer->setPosition(puzzleLayer->getPosition());
    addChild(layer, kAboveAll);
    layer->setShowCallback([this] { startFeverVoting(); });
    layer->setOkClosingCallback([this] { onFeverVotingDialogOkClosing(); });
    layer->setOkCloseCallback([this] { onFeverModeApproved(); });
    layer->setCancelCloseCallback([this] { cancelFeverVoting(); });
    layer->setRejectCloseCallback([this] { resumePlayerInput(); });
}

void MultiBattleSceneBase::updateBattleInitializeState(float seconds) {
    const bool isFirst = loadingPhase != 1;
    BattleSceneBase::updateBattleInitializeState(seconds);
    constexpr unsigned char kSeconds = 20, kWarnFrom = 3;
    if (isFirst) battleLayer->balloonSetup(kSeconds, kWarnFrom);
}

void MultiBattleSceneBase::endBattleInitializeEndState() {
    if (waitingLayer) waitingLayer->removeFromParent();
    waitingLayer = nullptr;
    if (RTC::Behavior* connection = getConnection()) connection->resetTrafficStatus();
}

// ---- Who plays ----

CoopPlayerModel* MultiBattleSceneBase::getHostModel() const {
    return battleInformation->getHostModel();
}

CoopPlayerModel* MultiBattleSceneBase::getMyOwnModel() const {
    return battleInformation->getMyOwnModel();
}

std::string MultiBattleSceneBase::getMyPeerId() const {
    const CoopPlayerModel* own = getMyOwnModel();
    return own ? own->getPeerId() : "";
}

int MultiBattleSceneBase::countMembers() const {
    return static_cast<int>(battleInformation->coopPlayers.size());
}

CoopPlayerModel* MultiBattleSceneBase::findMember(const std::string& peerId) const {
    for (CoopPlayerModel* player : battleInformation->coopPlayers) {
        if (!peerId.empty() && player->getPeerId() == peerId) return player;
    }
    return nullptr;
}

bool MultiBattleSceneBase::isRoomMember(const std::string& peerId) const {
    return findMember(peerId) != nullptr;
}

std::vector<CoopPlayerModel*> MultiBattleSceneBase::getOthers() const {
    std::vector<CoopPlayerModel*> others;
    for (CoopPlayerModel* player : battleInformation->coopPlayers) {
        if (player->getPeerId() != getMyPeerId()) others.push_back(player);
    }
    return others;
}

std::string MultiBattleSceneBase::getActivePeer() const {
    return getActivePeerOfTurn(getTotalTurn());
}

// Each turn is the next unit's.
std::string MultiBattleSceneBase::getActivePeerOfTurn(int turn) const {
    const PartyNode* party = PartyNode::ofBattle();
    const UnitNode* unit = party ? party->getCurrent() : nullptr;
    if (unit && turn > getTotalTurn()) {
        const int count = static_cast<int>(party->getUnitList().size());
        unit = party->getUnitAtIndex((unit->getIndex() - 1 + turn - getTotalTurn()) % count + 1);
    }
    if (unit && !unit->getOwnerPeerId().empty()) return unit->getOwnerPeerId();
    return getHostModel() ? getHostModel()->getPeerId() : "";
}

bool MultiBattleSceneBase::haveAllAnswered(const std::set<std::string>& answers) const {
    const auto others = getOthers();
    return std::all_of(others.begin(), others.end(),
                       [&](auto* player) { return answers.count(player->getPeerId()) > 0; });
}

void MultiBattleSceneBase::removeMember(CoopPlayerModel* member) {
    battleInformation->coopPlayers.eraseObject(member);
    for (CoopPlayerModel* player : battleInformation->coopPlayers) player->setSwappedIndex({0, 1, 2, 3});
}

bool MultiBattleSceneBase::handOverUnits(const std::string& peerId) {
    const CoopPlayerModel* host = getHostModel();
    const UnitNode* current = PartyNode::currentUnit();
    bool wasHisTurn = false;
    for (UnitNode* unit : PartyNode::ofBattle()->getUnitList()) {
        if (!host || unit->getOwnerPeerId() != peerId) continue;
        wasHisTurn |= unit == current;
        unit->setOwnerPeerId(host->getPeerId());
        unit->setOwnerPlayerName(host->getPlayerName());
        unit->setOwnerPlayerIndex(-1);
        UnitLayer* panel = partyLayer->getUnitLayerAtIndex(unit->getIndex());
        if (panel) panel->setOwnerName(host->getPlayerName());
        if (panel && isHost()) panel->setControlUnit(true);
    }
    return wasHisTurn;
}

MultiPuzzleLayer* MultiBattleSceneBase::getSharedBoard() const {
    return dynamic_cast<MultiPuzzleLayer*>(savedPuzzleLayer ? savedPuzzleLayer : puzzleLayer);
}

bool MultiBattleSceneBase::isInBattle() const {
    static constexpr int kStates[] = {StateId::Init, StateId::InitializeEnd, StateId::BattleEnd,
                                      StateId::Exit};
    return !battleManager->getCurrentState().isAnyState(kStates, std::size(kStates));
}

// ---- What the others say ----

void MultiBattleSceneBase::addMessageBehavior(RTCMsgpackDelegate* behavior) {
    messageBehaviors.push_back(behavior);
}

void MultiBattleSceneBase::removeMessageBehavior(RTCMsgpackDelegate* behavior) {
    messageBehaviors.erase(std::remove(messageBehaviors.begin(), messageBehaviors.end(), behavior),
                           messageBehaviors.end());
}

void MultiBattleSceneBase::tellBehaviors(const std::function<void(RTCMsgpackDelegate&)>& tell) {
    const auto all = messageBehaviors;
    for (RTCMsgpackDelegate* behavior : all) {
        const auto& still = messageBehaviors;
        if (std::find(still.begin(), still.end(), behavior) != still.end()) tell(*behavior);
    }
}

bool MultiBattleSceneBase::maySay(const std::string& peerId, RTCProtocol protocol) const {
    const auto* said = std::find_if(std::begin(kWords), std::end(kWords),
                                    [protocol](const auto& row) { return row.word == protocol; });
    if (said == std::end(kWords) || !isRoomMember(peerId)) return false;
    switch (said->speaker) {
        case Speaker::Member:
            return true;
        case Speaker::Host:
            return findMember(peerId) == getHostModel();
        case Speaker::Active:
            return peerId == getActivePeer();
        case Speaker::BoardHolder:
            return getSharedBoard() && getSharedBoard()->follows(peerId);
    }
    return false;
}

void MultiBattleSceneBase::onDataReceived(std::string peerId, const char* data, unsigned long size) {
    if (lateLeaver.empty()) return RTCMsgpackDelegate::onDataReceived(std::move(peerId), data, size);
    heardMeanwhile.emplace_back([this, peerId = std::move(peerId), message = std::string(data, size)] {
        RTCMsgpackDelegate::onDataReceived(peerId, message.data(), message.size());
    });
}

void MultiBattleSceneBase::onDataReceived(std::string peerId, RTCProtocol protocol,
                                          const msgpack::object& value) {
    if (!maySay(peerId, protocol)) return;
    tellBehaviors([&](auto& behavior) { behavior.onDataReceived(peerId, protocol, value); });
    hear(peerId, protocol, value);
}

void MultiBattleSceneBase::onReady() {
    tellBehaviors([](auto& behavior) { behavior.onReady(); });
}

void MultiBattleSceneBase::onAvailable(std::string roomName) {
    tellBehaviors([&](auto& behavior) { behavior.onAvailable(roomName); });
}

void MultiBattleSceneBase::onUnavailable(std::string roomName) {
    tellBehaviors([&](auto& behavior) { behavior.onUnavailable(roomName); });
}

void MultiBattleSceneBase::onAccepted(std::string peerId) {
    tellBehaviors([&](auto& behavior) { behavior.onAccepted(peerId); });
}

void MultiBattleSceneBase::onConnected(std::string peerId) {
    tellBehaviors([&](auto& behavior) { behavior.onConnected(peerId); });
}

// The others may have gone on from what the active player has done before he left. He leaves this program's
// battle once it is so far: after his last word, or with the turn that he has handed over. What comes after
// his departure is heard after it. A battle without its host needs no more turns.
bool MultiBattleSceneBase::playsOutTurnOf(const std::string& peerId) {
    if (peerId == lateLeaver || findMember(peerId) == getHostModel()) return false;
    if (!lateLeaver.empty()) {
        heardMeanwhile.emplace_back([this, peerId] { onPeerDisconnected(peerId); });
        return true;
    }
    if (peerId != getActivePeer() || !isBoardBehind()) return false;
    lateLeaver = peerId;
    lateLeaversTurn = getTotalTurn();
    stillSeconds = 0;
    return true;
}

bool MultiBattleSceneBase::isBoardBehind() const {
    MultiPuzzleLayer* board = getSharedBoard();
    if (!board || !isInBattle() || isFeverState()) return false;
    const bool hasToAct = !skillExecutes.empty() || (touchTransponder && touchTransponder->hasToAct());
    return hasToAct || !board->coopReadyCheck() || board->isHandedOver();
}

void MultiBattleSceneBase::updateLateLeaver(float seconds) {
    constexpr float kPatience = 10;  // while nothing moves
    if (lateLeaver.empty()) return;
    const MultiPuzzleLayer* board = getSharedBoard();
    const std::pair place(battleManager->getCurrentState(), board ? board->getCurrentOpId() : 0);
    stillSeconds = place == std::exchange(lateLeaversPlace, place) ? stillSeconds + seconds : 0;
    if (getTotalTurn() == lateLeaversTurn && isBoardBehind() && stillSeconds < kPatience) return;
    onPeerDisconnected(lateLeaver);
    lateLeaver.clear();
    while (lateLeaver.empty() && !heardMeanwhile.empty()) {
        const auto hearNext = std::move(heardMeanwhile.front());
        heardMeanwhile.pop_front();
        hearNext();
    }
}

void MultiBattleSceneBase::onPeerDisconnected(std::string peerId) {
    disconnectedPeerIds.push_back(peerId);
    tellBehaviors([&](auto& behavior) { behavior.onPeerDisconnected(peerId); });
    if (!isRoomMember(peerId)) return;  // somebody who came too late
    inputAllowed = false;
    if (isMyTurn() || peerId == getActivePeer()) turnStarted = false;  // else its skills still run
}

void MultiBattleSceneBase::onConnectionFailed(std::string peerId, int code, std::string message) {
    tellBehaviors([&](auto& behavior) { behavior.onConnectionFailed(peerId, code, message); });
}

void MultiBattleSceneBase::onFailed(long code, std::string message, Quorvane::RTC::RTCInternalType kind) {
    tellBehaviors([&](auto& behavior) { behavior.onFailed(code, message, kind); });
}

// ---- Each frame ----

void MultiBattleSceneBase::update(float seconds) {
    updateInputTimeLimit(seconds);
    BattleSceneBase::update(seconds);
    const StateSnapshot state = battleManager->getCurrentState();
    const bool isInput = state.isRunning(StateId::PlayerInput);
    if (isInput && turnStarted && inputAllowed && !BattleNode::getInstance()->isSkipedPlayerInput()) {
        if (!isChargePanelFull()) setPlayerInputEnabled(true);
    } else if (!isFeverState() && !state.isState(StateId::Laser)) {
        setPlayerInputEnabled(false);
    }
    updateLateLeaver(seconds);
    updateReadyQuery(seconds);
    if (isInput) {
        updateSkillQueue();
        MultiPuzzleLayer* board = getSharedBoard();
        if (board && isMyTurn() && !board->isFloorRemoved()) board->refillIfShort();
    }
    updateThinkingBalloon(seconds);
    if (feverVotingLayer) feverVotingLayer->updateMonitoring(seconds);
    if (isFeverState() && feverEnded) feverUpdate(seconds);
    if (state.isRunning(StateId::PuzzleEnd) && !isChargePanelFull() && !battleManager->isNextStateRequested())
        updateBurstSync(seconds);
    updateConnectionWarning(seconds);
    updateWayOut(seconds);
}

// Over the unit whose player lets the others wait.
void MultiBattleSceneBase::updateThinkingBalloon(float seconds) {
    constexpr float kPatience = 5;
    const UnitNode* unit = PartyNode::currentUnit();
    UnitLayer* panel = unit ? partyLayer->getUnitLayerAtIndex(unit->getIndex()) : nullptr;
    if (!panel) return;
    const bool isInput = battleManager->getCurrentState().isRunning(StateId::PlayerInput);
    const bool isWaiting =
        isInput && !isMyTurn() && !puzzleLayer->isTouchingBlock() && !panel->isShowMessage();
    if (!isWaiting) {
        thinkingTimer.Stop();
        if (panel->isShowThinkingBalloon()) panel->closeThinkingBalloon();
    } else if (!panel->isShowThinkingBalloon()) {
        if (!thinkingTimer.IsCounting()) thinkingTimer.Start(kPatience);
        thinkingTimer.Update(seconds);
    }
}

void MultiBattleSceneBase::onThinkingLongTime() {
    const UnitNode* unit = PartyNode::currentUnit();
    UnitLayer* panel = unit ? partyLayer->getUnitLayerAtIndex(unit->getIndex()) : nullptr;
    if (panel) panel->showThinkingBalloon();
}

// ---- Whose turn it is ----

void MultiBattleSceneBase::setPlayerInputEnabled(bool enabled) {
    if (isMyTurn() && puzzleLayer && puzzleLayer->isTouchEnabled() != enabled)
        puzzleLayer->setTouchEnabled(enabled);
    for (UnitLayer* panel : partyLayer->getUnitLayers()) {
        if (panel->isShortTouchEnabled() != enabled) panel->setShortTouchEnabled(enabled);
    }
}

void MultiBattleSceneBase::showTurnNotice() {
    constexpr int kNoticeZ = 1198;
    const UnitNode* unit = PartyNode::currentUnit();
    auto* layer = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(
        "asset/interface/ui/duv_Multi_TurnNotice.ccbi");
    if (!layer || !unit) return;
    const Size window = engine::Director::getInstance()->getWinSize();
    layer->setPosition((Vec2(window) - Vec2(layer->getContentSize())) * 0.5f);
    layer->setRemoveByComplete(true);
    addChild(layer, kNoticeZ);
    layer->setText("m_pOtherLabel",
                   Quorvane::String::format(unit->getOwnerPlayerName(),
                                            Localized::textOf("BattleScene", "MULTI_USER_TURN")));
    layer->playTimeline(isMyTurn() ? "Notice_Youre" : "Notice_Other");
    if (isMyTurn() && engine::SettingsStore::getBool("MULTI_ACTIVE_VIBRATE", true))
        DeviceWrapper::vibrateTwice();
}

void MultiBattleSceneBase::flashDarkCover() {
    if (isMyTurn()) BattleSceneBase::flashDarkCover();
}

void MultiBattleSceneBase::skipPlayerInput() {
    if (isMyTurn()) TouchEventDispatcher::getInstance()->triggerTouch(BattleTouchEventId::Skip, this);
}

void MultiBattleSceneBase::requestSkip() {
    if (inputAllowed && isMyTurn()) BattleSceneBase::requestSkip();
}

void MultiBattleSceneBase::enableSkipButton() {
    BattleSceneBase::enableSkipButton();
    if (isBoardBursting() && !isTimeLimited) resetInputTimeLimit();
}

// The skill of a unit whose player has left may be used by everybody.
void MultiBattleSceneBase::showSkillDialog(UnitNode* unit) {
    if (!inputAllowed) return;
    const std::string owner = unit->getOwnerPeerId();
    if (!isRoomMember(owner) || owner == getMyPeerId()) BattleSceneBase::showSkillDialog(unit);
}

void MultiBattleSceneBase::showWaitSyncMessage() {
    if (!waitSyncLayer) return;
    waitSyncLayer->setVisible(true);
    waitSyncLayer->playTimeline("Default Timeline");
}

void MultiBattleSceneBase::hideWaitSyncMessage() {
    if (!waitSyncLayer) return;
    waitSyncLayer->setVisible(false);
    waitSyncLayer->stopAllActions();
}

// ---- The fever ----

void MultiBattleSceneBase::goTo(int message) {
    battleManager->PostMessage(new Message(message));
    battleManager->goToNextState();
}

void MultiBattleSceneBase::onTapFeverButton(Ref* sender) {
    const bool isInput = battleManager->getCurrentState().isRunning(StateId::PlayerInput);
    if (!isInput || !inputAllowed || footerLayer->isTurnLockFever() || !isMyTurn()) return;
    if (countMembers() < 2) return BattleSceneBase::onTapFeverButton(sender);
    if (!feverVotingLayer) return;
    feverVotingLayer->showConfirm();
    footerLayer->onTurnLockFever();
    setPlayerInputEnabled(false);
    inputAllowed = false;
    if (!battleManager->isNextStateRequested()) goTo(MessageType::FeverVoting);
}

void MultiBattleSceneBase::startFeverVoting() {
    closeSkillDialog();
    closeMessageLogWindow();
    puzzleLayer->setTouchEnabled(false);
    chatWindowClose();
    chatButtonDeactivate();
    const bool isInput = battleManager->getCurrentState().isState(StateId::PlayerInput);
    if (isInput && !battleManager->isNextStateRequested()) goTo(MessageType::FeverVoting);
}

void MultiBattleSceneBase::cancelFeverVoting() {
    footerLayer->onTurnUnlockFever();
    resumePlayerInput();
}

// Somebody may have left during the vote: the turn is announced once more, then.
void MultiBattleSceneBase::resumePlayerInput() {
    inputAllowed = turnStarted;
    chatButtonActivate();
    goTo(MessageType::FeverRejected);
}

void MultiBattleSceneBase::onFeverModeApproved() {
    goTo(MessageType::FeverSwitching);
}

void MultiBattleSceneBase::enterFever() {
    if (PartyNode* party = PartyNode::ofBattle()) party->prepareFever();
    setFeverFXLayer();
    startChangeToFeverPuzzleLayer();
}

void MultiBattleSceneBase::onFeverVotingDialogOkClosing() {
    feverEnded = false;
    feverBurstInfos.clear();
}

// Each player has panels of his own there.
PuzzleLayer* MultiBattleSceneBase::createFeverBoard() {
    if (countMembers() < 2) return BattleSceneBase::createFeverBoard();
    RandomGenerator::getInstance(RandomKey::Board)->initialize(std::random_device()());
    return FeverPuzzleLayer::createForBattle(0);
}

void MultiBattleSceneBase::onFeverBurstBlocks(const std::vector<BurstBlockInfo>& records) {
    BattleSceneBase::onFeverBurstBlocks(records);
    if (countMembers() < 2) {
        FeverBurstInfo info;
        makeFeverBurstInfo(info, records);
        return battleManager->getDamageController()->entryFeverBurstInfo(info);
    }
    if (feverBurstInfos.empty()) feverBurstInfos.emplace_back();
    makeFeverBurstInfo(feverBurstInfos.front(), records);
}

void MultiBattleSceneBase::onFeverPuzzleEnd() {
    feverEnded = !isFeverEndedByBoard();
    if (feverEnded) return;
    for (const FeverBurstInfo& record : feverBurstInfos)  // from before the others have left
        battleManager->getDamageController()->entryFeverBurstInfo(record);
    feverBurstInfos.clear();
}

void MultiBattleSceneBase::applyFeverResults(const std::vector<FeverBurstInfo>& results) {
    for (const FeverBurstInfo& record : results)
        battleManager->getDamageController()->entryFeverBurstInfo(record);
    feverEnded = false;
    battleManager->PostMessage(new Message(MessageType::FeverPuzzleEnd));
}

void MultiBattleSceneBase::endFeverEndState() {
    setBattleSpeed(true, battleInformation->getBattleSpeed());
    BattleSceneBase::endFeverEndState();
}

}  // namespace Battle

#include "Classes/Battle/Puzzle/Coop/MultiPuzzleLayer.h"

#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/Puzzle/Block/BlockManager.h"
#include "Classes/Battle/Puzzle/Burst/BurstControllerBase.h"
#include "Classes/Battle/View/Coop/MultiBattleSceneBase.h"
#include "Classes/models/Battle/RandomGenerator.h"
#include "Classes/models/Coop/BattleInformationModel.h"
#include "libs/framework/Battle/Message.h"
#include "platform/engine/base/Make.h"

#include <algorithm>
#include <iterator>

using Battle::BattleManager;
using Battle::State;
namespace StateId = Battle::StateId;

MultiPuzzleLayer* MultiPuzzleLayer::create() {
    auto board = RefPtr<MultiPuzzleLayer>::adopt(new MultiPuzzleLayer);
    return board->init() ? engine::pooled(board) : nullptr;
}

MultiPuzzleLayer::~MultiPuzzleLayer() {
    if (auto* battle = scene()) battle->removeMessageBehavior(coopBehavior.get());
    RandomGenerator::setBoardShared(false);
}

bool MultiPuzzleLayer::init() {
    battleScene = dynamic_cast<Battle::MultiBattleSceneBase*>(Battle::BattleSceneBase::getInstance());
    if (!battleScene || !PuzzleLayer::init()) return false;
    currentSnapshot.managerSerial = -1;
    coopBehavior = std::make_unique<CoopPuzzleBehavior>(this);
    scene()->addMessageBehavior(coopBehavior.get());
    RandomGenerator::setBoardShared(true);
    seedPanels();
    return true;
}

void MultiPuzzleLayer::registBattleState() {
    PuzzleLayer::registBattleState();
    BattleManager* battle = BattleManager::getInstance();
    if (!battle) return;
    battle->GetState(StateId::PlayerInput)
        ->SetDelegator(State::PhaseBegin, this, &MultiPuzzleLayer::beginInput);
    battle->GetState(StateId::InvokeSkill)
        ->SetDelegator(State::PhaseEnd, this, &MultiPuzzleLayer::endInvokeSkillState);
    battle->GetState(StateId::FeverVoting)
        ->SetDelegator(State::PhaseBegin, this, &MultiPuzzleLayer::endCrackPreview);
    battle->GetState(StateId::Any)->SetDelegatorM(State::PhaseMessage, this, &MultiPuzzleLayer::onAnyMessage);
}

Battle::MultiBattleSceneBase* MultiPuzzleLayer::scene() const {
    return battleScene && Battle::BattleSceneBase::getInstance() == battleScene ? battleScene : nullptr;
}

bool MultiPuzzleLayer::isInState(int id) const {
    const BattleManager* battle = BattleManager::getInstance();
    return battle && battle->getCurrentState().isState(id);
}

RTC::Behavior* MultiPuzzleLayer::connection() const {
    return scene() ? scene()->getConnection() : nullptr;
}

std::string MultiPuzzleLayer::ownerPeerId() const {
    return scene() ? scene()->getActivePeer() : "";
}

bool MultiPuzzleLayer::isHeld() const {
    return scene() && scene()->isRoomMember(holder);
}

// The owner of the current unit. At the turn's end, when units change places, nobody is until he has said
// that he is done.
bool MultiPuzzleLayer::isActivePlayer() const {
    const auto* battle = scene();
    return battle && battle->isMyTurn() && (handedOver || !isBetweenTurns());
}

bool MultiPuzzleLayer::isBetweenTurns() const {
    constexpr int kStates[] = {StateId::PartyRotate, StateId::DecreaseFieldStatusTurn,
                               StateId::SendRaidDamage, StateId::InvokeMagnet};
    return std::any_of(std::begin(kStates), std::end(kStates), [this](int id) { return isInState(id); });
}

void MultiPuzzleLayer::seedPanels() {
    constexpr std::uint64_t kSpread = 2654435761u;
    const BattleInformationModel* battle = scene()->getBattleInformationModel();
    const std::uint64_t seed = (battle ? battle->getRandomSeed() : 0) + currentOpId * kSpread;
    RandomGenerator::getInstance(RandomKey::Shared)->initialize(static_cast<unsigned long>(seed));
}

void MultiPuzzleLayer::update(float seconds) {
    if (paused || !scene()) return PuzzleLayer::update(seconds);
    speakForLeavers();
    if (floorRemoved) {
        worldAtRest = false;
        return PuzzleLayer::update(seconds);  // panels fall on each board by themselves
    }
    if (!incomingSnapshots.empty()) {
        const auto gone = scene()->getDisconnectedPeerIds();
        dropDisconnectedPeerFrames({gone.begin(), gone.end()});
    }
    if (followingActivePlayer) return updateWatchingPlayer(seconds);
    if (!awaitingSettle && !touching) return PuzzleLayer::update(seconds);
    if (handedOver && isInState(StateId::PartyRotate))
        awaitingSettle = false;
    else
        updateActivePlayer(seconds);
}

bool MultiPuzzleLayer::followQueuedEvents() {
    const bool hasEvents =
        !isActivePlayer() && std::any_of(incomingSnapshots.begin(), incomingSnapshots.end(),
                                         [](const PuzzleSnapshot& next) { return next.opId != 0; });
    if (hasEvents) followingActivePlayer = true;
    return hasEvents;
}

void MultiPuzzleLayer::beginInput() {
    // Who acts himself waits for nobody's message any more.
    if (isActivePlayer())
        requestedOpId = 0;
    else
        followQueuedEvents();
}

void MultiPuzzleLayer::endInvokeSkillState() {
    if (isActivePlayer()) return;
    followingActivePlayer = false;
    PuzzleLayer::endCrackPreview();
}

// Somebody has left.
void MultiPuzzleLayer::onAnyMessage(Message* message) {
    if (message->GetType() != Battle::MessageType::PuzzleFallbackToSingle) return;
    if (isInState(StateId::Laser) && isActivePlayer()) {
        if (laserEnded)
            checkLaserEndReports();
        else if (!laserFired)
            beginLaserState();
        else if (currentController->isBurstWait())
            unlockBurstLicense();  // the leaver owed it
    }
}

void MultiPuzzleLayer::resumeTurn(const std::string& leaver) {
    followingActivePlayer = false;
    dropDisconnectedPeerFrames({leaver});
    requestedOpId = 0;
    const bool isBursting = !currentController->isBurstFinished();
    if (currentController->isBurstWait() || (isBursting && !currentController->isBurstLicense()))
        unlockBurstLicense();
    refillIfShort();
    sendBoardSnapshot();
}

// ---- Physics ----

bool MultiPuzzleLayer::checkUpdatableWorld() {
    const bool actsAlone = skillRunning || gimmickRunning || !isPlayedBack() || singlePlayStyle;
    return actsAlone && PuzzleLayer::checkUpdatableWorld();
}

void MultiPuzzleLayer::stepWorldOnce() {
    if (!isPlayedBack() || singlePlayStyle) PuzzleLayer::stepWorldOnce();
}

void MultiPuzzleLayer::removeFloor() {
    PuzzleLayer::endCrackPreview();
    followingActivePlayer = false;
    incomingSnapshots.clear();
    PuzzleLayer::removeFloor();
}

// ---- Touches ----

bool MultiPuzzleLayer::onTouchBegan(Touch* touch, Event* event) {
    return !followingActivePlayer && PuzzleLayer::onTouchBegan(touch, event);
}

void MultiPuzzleLayer::onTouchedFirstBlock(Block* block) {
    touching = true;
    if (isActivePlayer()) sendTouchStartSnapshot(block);
    PuzzleLayer::onTouchedFirstBlock(block);
}

void MultiPuzzleLayer::onTouchedAnotherBlock(Block* block) {
    if (!touching && block) {
        touching = true;
        if (isActivePlayer()) sendTouchStartSnapshot(block);
    }
    PuzzleLayer::onTouchedAnotherBlock(block);
}

void MultiPuzzleLayer::endCrackPreview() {
    if (std::exchange(touching, false) && isActivePlayer()) sendPreviewEndSnapshot();
    PuzzleLayer::endCrackPreview();
}

void MultiPuzzleLayer::onTouchEnded(Touch* touch, Event* event) {
    touching = false;
    if (!isTouchEnabled()) return;
    if (isActivePlayer()) sendReleaseSnapshot(heldBlock);
    PuzzleLayer::onTouchEnded(touch, event);
}

void MultiPuzzleLayer::onBombCountDownEnd() {
    if (isActivePlayer() && heldBlock && heldBlock->getBlockType() == BlockType::Bomb)
        sendReleaseSnapshot(heldBlock);
    PuzzleLayer::onBombCountDownEnd();
}

// ---- Bursts ----

// Armed panels wait for the active player's.
void MultiPuzzleLayer::startBurst(Block* block) {
    if (!block) return;
    for (auto& [type, controller] : burstControllers) {
        controller->setBurstLicense(false);
        controller->setBurstWait(false);
    }
    PuzzleLayer::startBurst(block);
}

void MultiPuzzleLayer::unlockBurstLicense() {
    if (!isActivePlayer()) return;
    sendBurstLicenseSnapshot();
    PuzzleLayer::unlockBurstLicense();
    currentController->setBurstLicense(false);
    currentController->setBurstWait(false);
}

void MultiPuzzleLayer::resumeRemainBurst() {
    if (!scene() || !scene()->isHost()) return;
    BurstControllerBase* remaining = getBurstController(ControllerType::RemainBurst);
    if (remaining != currentController || !remaining->isBurstWait()) return;
    unlockBurstLicense();
    refillIfShort();
}

// ---- New panels ----

void MultiPuzzleLayer::generateInitialBlocks() {
    const int most = blockManager->getBlockMax();
    if (isActivePlayer()) {
        constexpr float kFirstFillSeconds = 1.5f;
        stepWorldOnce();
        blockManager->startGenerateBlock(kFirstFillSeconds,
                                         blockManager->generateRandomBlockDataList(most, BlockType::None));
        if (!awaitingSettle) sendBoardSnapshot();
    }
    constexpr int kUsualBlockMax = 46;
    scene()->setPuzzleLayerExpansionVisible(most > kUsualBlockMax);
}

void MultiPuzzleLayer::refillBlocks(int count) {
    if (isPlayedBack()) return;
    PuzzleLayer::refillBlocks(count);
    if (isActivePlayer() && !awaitingSettle) sendBoardSnapshot();
}

void MultiPuzzleLayer::refillIfShort() {
    const int missing = blockManager->getBlockMax() - static_cast<int>(blockManager->allBlocks().size());
    if (!blockManager->isReserveGenerateBlock() && missing > 0) refillBlocks(missing);
}

void MultiPuzzleLayer::updateChargePanels() {
    PuzzleLayer::updateChargePanels();
    sendBoardSnapshotIfActive();
}

void MultiPuzzleLayer::notifyPuzzleEnd() {
    followQueuedEvents();
    PuzzleLayer::notifyPuzzleEnd();
}

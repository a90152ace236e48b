// The active player aims the laser, and it strikes on all boards: parts of MultiPuzzleLayer.
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Puzzle/Coop/MultiPuzzleLayer.h"
#include "Classes/Battle/View/Coop/MultiBattleSceneBase.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/Scheduler.h"

#include <algorithm>

using Battle::BattleManager;
namespace StateId = Battle::StateId;

namespace {
constexpr const char* kPatience = "laser patience";
constexpr const char* kNotice = "laser notice";
}  // namespace

void MultiPuzzleLayer::beginPrepareLaserState() {
    prepareLaserFrames = 0;
    if (!isActivePlayer() && !incomingSnapshots.empty()) followingActivePlayer = true;
}

void MultiPuzzleLayer::updatePrepareLaserState(float) {
    constexpr int kLongestSettling = 60;  // frames
    if (!isActivePlayer()) {
        if (!laserPrepared) return;
    } else {
        if (++prepareLaserFrames <= kLongestSettling && checkUpdatableWorld()) return;
        restWorld();
        laserPrepared = true;
        sendLaserPreparedSnapshot();
    }
    prepareLaserFrames = 0;
    BattleManager::getInstance()->goToNextState();
}

void MultiPuzzleLayer::endPrepareLaserState() {
    aimPreparedLaser();
    laserPrepared = laserFired = false;
    if (isActivePlayer()) pendingLaserOpId = 0;
}

void MultiPuzzleLayer::beginLaserState() {
    laserEnded = false;
    if (isActivePlayer()) {
        laserEndReporters.clear();
        PuzzleLayer::beginLaserState();
    } else {
        fireWhenReady();
    }
}

void MultiPuzzleLayer::requestLaser(Vec2 point) {
    if (isActivePlayer()) PuzzleLayer::requestLaser(point);
}

void MultiPuzzleLayer::startEmittingLaser(Vec2 point, std::vector<Block*> targets) {
    laserFired = true;
    if (isActivePlayer()) {
        sendBoardSnapshot();
        laserPoint = point;
        sendLaserPoint();
    }
    PuzzleLayer::startEmittingLaser(point, std::move(targets));
}

// Once, so that it mustn't get lost.
void MultiPuzzleLayer::sendLaserPoint() {
    send(RTCProtocol::LaserPoint, std::make_tuple(laserPoint.x, laserPoint.y, currentOpId));
}

void MultiPuzzleLayer::onLaserPointReceived(Vec2 point, std::uint64_t opId) {
    // Some tell it again and again.
    if (isActivePlayer() || opId <= heardLaserOpId || isFarAhead(opId)) return;
    laserPoint = point;
    pendingLaserOpId = heardLaserOpId = opId;
    fireWhenReady();
}

// A watching board strikes when its panels lie as the active player's did.
void MultiPuzzleLayer::fireWhenReady() {
    if (pendingLaserOpId == 0 || currentOpId < pendingLaserOpId || !isInState(StateId::Laser)) return;
    pendingLaserOpId = 0;
    followingActivePlayer = !incomingSnapshots.empty();  // the word for armed panels may have come already
    startLaserAt(laserPoint);
}

// ---- The end: all wait for each other ----

void MultiPuzzleLayer::endEmittingLaser() {
    constexpr float kNoticeAfter = 5, kLongest = 10;  // real seconds
    laserEnded = true;
    if (!isActivePlayer()) return reportLaserEnd();
    const float speed = engine::Director::getInstance()->getScheduler()->getTimeScale();
    scheduleOnce(
        [this](float) {
            if (scene()) scene()->showWaitSyncMessage();
        },
        kNoticeAfter * speed, kNotice);
    // A report may be lost with its sender.
    scheduleOnce([this](float) { endLaser(); }, kLongest * speed, kPatience);
    checkLaserEndReports();
}

void MultiPuzzleLayer::reportLaserEnd() {
    if (sendTo(ownerPeerId(), RTCProtocol::LaserEnd, 0)) PuzzleLayer::endEmittingLaser();
}

void MultiPuzzleLayer::onLaserEndReported(const std::string& peerId) {
    if (!isInState(StateId::Laser) || !isActivePlayer()) return;
    laserEndReporters.insert(peerId);
    if (laserEnded) checkLaserEndReports();
}

void MultiPuzzleLayer::checkLaserEndReports() {
    if (scene()->haveAllAnswered(laserEndReporters)) endLaser();
}

void MultiPuzzleLayer::endLaser() {
    unschedule(kNotice);
    unschedule(kPatience);
    sendBoardSnapshot();
    PuzzleLayer::endEmittingLaser();
    scene()->hideWaitSyncMessage();
}

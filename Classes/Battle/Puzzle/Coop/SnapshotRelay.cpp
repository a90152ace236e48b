// The active player records how his panels lie and what happens, and sends it; the others put it in its
// order: parts of MultiPuzzleLayer.
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Puzzle/Block/BlockManager.h"
#include "Classes/Battle/Puzzle/Block/BlockUtility.h"
#include "Classes/Battle/Puzzle/Burst/BurstControllerBase.h"
#include "Classes/Battle/Puzzle/Coop/DropsLeft.h"
#include "Classes/Battle/Puzzle/Coop/MultiPuzzleLayer.h"
#include "Classes/Battle/View/Coop/MultiBattleSceneBase.h"

#include <box2d/box2d.h>

#include <algorithm>
#include <ctime>
#include <tuple>

namespace {

constexpr std::size_t kHistory = 1000;  // nobody asks for older events, nor gets so far ahead

// Events have numbers. Clocks only tell the order of what one player sends.
bool isLater(const PuzzleSnapshot& known, const PuzzleSnapshot& snapshot) {
    if (known.opId != 0 && snapshot.opId != 0) return known.opId > snapshot.opId;
    return known.sender == snapshot.sender && known.clock > snapshot.clock;
}

}  // namespace

// ---- Recording ----

PuzzleSnapshot MultiPuzzleLayer::collectSnapshot(Kind kind, const Block* block) const {
    PuzzleSnapshot snapshot;
    snapshot.clock = static_cast<std::uint32_t>(std::clock());
    snapshot.kind = kind;
    if (block) snapshot.touchedBlock = block->data.getSerialId();
    snapshot.blocks = collectBlockData();  // by their numbers
    const auto hasNoBody = [](const Battle::BlockData& panel) { return !panel.body; };
    snapshot.blocks.erase(std::remove_if(snapshot.blocks.begin(), snapshot.blocks.end(), hasNoBody),
                          snapshot.blocks.end());
    for (Battle::BlockData& panel : snapshot.blocks) {
        if (panel.body->GetType() != b2_dynamicBody)
            panel.setType(static_cast<BlockType>(PuzzleSnapshot::kStaticType));
        panel.x = panel.body->GetPosition().x * Block::kPointsPerMetre;
        panel.y = panel.body->GetPosition().y * Block::kPointsPerMetre;
    }
    snapshot.time = recordingTime;
    snapshot.managerSerial = BlockManager::serial;
    return snapshot;
}

void MultiPuzzleLayer::sendEvent(Kind kind, const Block* block) {
    if (singlePlayStyle && kind != Kind::HandOver && kind != Kind::MagnetStart) return;
    PuzzleSnapshot snapshot = collectSnapshot(kind, block);
    if (kind != Kind::TouchHold) {
        snapshot.opId = currentOpId = nextOpId++;
        snapshot.dropsLeft = DropsLeft::collect();
    }
    pushAndSendSnapshot(snapshot);
}

void MultiPuzzleLayer::pushAndSendSnapshot(const PuzzleSnapshot& snapshot) {
    awaitingSettle = snapshot.kind != Kind::Settled;
    lastSnapshotKind = snapshot.kind;
    outgoingSnapshots.push_back(snapshot);
    sendSnapshots(std::exchange(outgoingSnapshots, {}), "");
}

void MultiPuzzleLayer::sendSnapshots(const PuzzleSnapshots& snapshots, const std::string& peerId) {
    if (singlePlayStyle) return;
    for (const PuzzleSnapshot& snapshot : snapshots) {
        if (snapshot.opId != 0) remember(snapshot);
    }
    if (peerId.empty())
        send(RTCProtocol::EventSnapshots, snapshots);
    else
        sendTo(peerId, RTCProtocol::EventSnapshots, snapshots);
}

void MultiPuzzleLayer::remember(const PuzzleSnapshot& snapshot) {
    snapshotHistory[snapshot.opId] = snapshot;
    if (snapshotHistory.size() > kHistory) snapshotHistory.erase(snapshotHistory.begin());
}

void MultiPuzzleLayer::sendBoardSnapshotIfActive() {
    if (isActivePlayer()) sendBoardSnapshot();
}

void MultiPuzzleLayer::sendHandOverSnapshot() {
    if (!scene()) return;
    handsOver = ownerPeerId();
    if (scene()->isMyTurn()) handOver();
}

void MultiPuzzleLayer::handOver() {
    sendEvent(Kind::HandOver);
    handedOver = true;
    holder.clear();
}

// Between turns all wait for the end of the last one and for the next one's begin. Whoever has left can tell
// neither. The host does it for him, and for all: what comes next must have one order.
void MultiPuzzleLayer::speakForLeavers() {
    if (!isBetweenTurns() || !scene()->isHost() || !incomingSnapshots.empty()) return;
    if (!handedOver && !handsOver.empty() && !scene()->isRoomMember(handsOver)) handOver();
    if (isInState(Battle::StateId::InvokeMagnet) && !magnetStarted && isActivePlayer())
        startMagnetAsActivePlayer();
}

void MultiPuzzleLayer::updateActivePlayer(float seconds) {
    constexpr float kFrame = 1.0f / 15, kHold = 0.2f;
    incomingSnapshots.clear();
    PuzzleLayer::update(seconds);
    if (!boardSyncEnabled || !isActivePlayer()) return;
    recordingTime += seconds;
    const bool isWaiting = currentController->isBurstWait(), isIdle = currentController->isBurstFinished();
    if (stepping) {
        if (!isWaiting || isIdle) frameSnapshotTimer += seconds;
        if (frameSnapshotTimer > kFrame) {
            frameSnapshotTimer -= kFrame;
            queueFrameSnapshot();
        }
    } else if (touching) {
        touchSnapshotTimer += seconds;
        if (touchSnapshotTimer > kHold) {
            touchSnapshotTimer -= kHold;
            sendTouchHoldSnapshot(heldBlock);
        }
    } else if (worldAtRest && !isWaiting && isIdle && !skillRunning) {
        sendSettledSnapshot();
        recordingTime = 0;
    }
    if (!outgoingSnapshots.empty()) broadcastFrameSnapshots(std::exchange(outgoingSnapshots, {}));
}

void MultiPuzzleLayer::queueFrameSnapshot() {
    if (!singlePlayStyle && !magnetPanelActive) outgoingSnapshots.push_back(collectSnapshot(Kind::Board));
}

void MultiPuzzleLayer::broadcastFrameSnapshots(const PuzzleSnapshots& snapshots) {
    if (!singlePlayStyle) send(RTCProtocol::FrameSnapshots, snapshots, false);
}

// ---- Receiving ----

void MultiPuzzleLayer::CoopPuzzleBehavior::onDataReceived(std::string peerId, RTCProtocol protocol,
                                                          const msgpack::object& value) {
    if (!board->scene()) return;
    switch (protocol) {
        case RTCProtocol::EventSnapshots:
            return board->onSnapshotsReceived(peerId, value);
        case RTCProtocol::FrameSnapshots:
            return board->onFrameSnapshotsReceived(peerId, value);
        case RTCProtocol::SnapshotResend:
            return board->onSnapshotRequested(peerId, value.as<std::uint64_t>());
        case RTCProtocol::BoardSkillOpId:
            // Its sender may be a turn ahead of this board.
            if (!board->isActivePlayer()) board->onSkillOpIdReceived(value.as<std::uint64_t>());
            return;
        case RTCProtocol::LaserPoint: {
            const auto [x, y, opId] = value.as<std::tuple<float, float, std::uint64_t>>();
            return board->onLaserPointReceived({x, y}, opId);
        }
        case RTCProtocol::LaserEnd:
            return board->onLaserEndReported(peerId);
        default:
            return;
    }
}

// Nobody else plays in this player's turn.
void MultiPuzzleLayer::onSnapshotsReceived(const std::string& peerId, const msgpack::object& value) {
    if (!isActivePlayer()) enqueueReceivedSnapshots(peerId, value.as<PuzzleSnapshots>());
}

void MultiPuzzleLayer::onFrameSnapshotsReceived(const std::string& peerId, const msgpack::object& value) {
    const auto gone = scene()->getDisconnectedPeerIds();
    if (std::find(gone.begin(), gone.end(), peerId) == gone.end()) onSnapshotsReceived(peerId, value);
}

void MultiPuzzleLayer::enqueueReceivedSnapshots(const std::string& peerId, PuzzleSnapshots snapshots) {
    for (PuzzleSnapshot& snapshot : snapshots) {
        snapshot.sender = peerId;
        for (Battle::BlockData& panel : snapshot.blocks) BlockUtility::moveOntoBoard(panel);
        if (!isFarAhead(snapshot.opId)) enqueueReceivedSnapshots(snapshot);
        if (snapshot.kind == Kind::HandOver) holder.clear();
    }
}

// Where somebody leaves between two turns, the host may still play the old one for him while the next player
// has begun: both have counted on. From here on the next player's numbers count.
void MultiPuzzleLayer::follow(const std::string& peerId) {
    holder = peerId;
    if (isActivePlayer()) return;
    requestedOpId = 0;
    const auto first = std::find_if(incomingSnapshots.begin(), incomingSnapshots.end(),
                                    [](const PuzzleSnapshot& next) { return next.opId != 0; });
    takesNextOpId = first == incomingSnapshots.end();
    if (takesNextOpId) return;
    countFrom(first->opId);
    countQueuedEvents();
}

void MultiPuzzleLayer::countFrom(std::uint64_t opId) {
    nextOpId = opId;
    currentOpId = std::min(currentOpId, opId - 1);
    heardLaserOpId = std::min(heardLaserOpId, currentOpId);
}

// What waited for a lost event needn't be sent again.
void MultiPuzzleLayer::countQueuedEvents() {
    for (const PuzzleSnapshot& next : incomingSnapshots) {
        if (next.opId < nextOpId || next.opId > nextOpId + 1) continue;
        remember(next);
        nextOpId = next.opId + 1;
    }
}

// No board that plays the same battle is.
bool MultiPuzzleLayer::isFarAhead(std::uint64_t opId) const {
    return opId > nextOpId + kHistory;
}

// A lost event is asked for; one that comes again is skipped.
void MultiPuzzleLayer::enqueueReceivedSnapshots(const PuzzleSnapshot& snapshot) {
    const std::uint64_t opId = snapshot.opId;
    if (opId != 0) {
        if (std::exchange(takesNextOpId, false)) countFrom(opId);
        if (opId == requestedOpId) requestedOpId = 0;
        if (opId > nextOpId + 1) {
            if (requestedOpId == 0) requestSnapshot(nextOpId + 1);
        } else {
            remember(snapshot);
            if (opId < nextOpId && snapshot.kind != Kind::HandOver) return;
            nextOpId = opId + 1;
        }
    }
    auto place = incomingSnapshots.end();
    while (place != incomingSnapshots.begin() && isLater(*std::prev(place), snapshot)) --place;
    if (incomingSnapshots.empty()) playbackClock = std::min(playbackClock, snapshot.time);
    incomingSnapshots.insert(place, snapshot);
    countQueuedEvents();
    if (!paused) followingActivePlayer = true;
}

void MultiPuzzleLayer::requestSnapshot(std::uint64_t opId) {
    if (requestedOpId != opId) requests = 0;
    requestedOpId = opId;
    requestFrames = 0;
    ++requests;
    if (!singlePlayStyle) sendTo(ownerPeerId(), RTCProtocol::SnapshotResend, opId);
}

void MultiPuzzleLayer::onSnapshotRequested(const std::string& peerId, std::uint64_t opId) {
    const auto found = snapshotHistory.find(opId);
    if (found != snapshotHistory.end()) sendSnapshots({found->second}, peerId);
}

void MultiPuzzleLayer::dropDisconnectedPeerFrames(const std::set<std::string>& peerIds) {
    if (peerIds.empty()) return;
    const auto isDropped = [&](const PuzzleSnapshot& snapshot) {
        return !snapshot.isEvent() && peerIds.count(snapshot.sender) > 0;
    };
    incomingSnapshots.erase(std::remove_if(incomingSnapshots.begin(), incomingSnapshots.end(), isDropped),
                            incomingSnapshots.end());
}

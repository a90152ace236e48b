// A watching board plays back what the active player's has recorded: parts of MultiPuzzleLayer.
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Puzzle/Block/BlockManager.h"
#include "Classes/Battle/Puzzle/Block/BlockUtility.h"
#include "Classes/Battle/Puzzle/Burst/SequentialBurstController.h"
#include "Classes/Battle/Puzzle/Coop/DropsLeft.h"
#include "Classes/Battle/Puzzle/Coop/MultiPuzzleLayer.h"

#include <box2d/box2d.h>

#include <algorithm>
#include <limits>

using Battle::BlockData;
namespace StateId = Battle::StateId;

namespace {

constexpr float kDegreesPerRadian = 57.29578f;

bool isStatic(const BlockData& panel) {
    return static_cast<int>(panel.getType()) == PuzzleSnapshot::kStaticType;
}

void place(Block* block, Vec2 position, float angle) {
    b2Body* body = block->data.body;
    const float metre = Block::kPointsPerMetre;
    body->SetTransform({position.x / metre, position.y / metre}, angle);
    body->SetLinearVelocity({0, 0});
    body->SetAngularVelocity(0);
    block->setPosition(position);
    block->setRotation(-kDegreesPerRadian * angle);
}

template <class T, class Setter>
bool take(T now, T next, Setter set) {
    if (now == next) return false;
    set(next);
    return true;
}

}  // namespace

void MultiPuzzleLayer::updateWatchingPlayer(float seconds) {
    constexpr float kLongestFrame = 0.1f;
    if (isWaitingForRequest()) return;
    playbackClock += std::min(seconds, kLongestFrame);
    if (boardSyncEnabled && canApplyNextSnapshot()) {
        applyNextSnapshot();
        if (!currentSnapshot.isEvent()) interpolateBlocks();
    } else if (boardSyncEnabled && !incomingSnapshots.empty()) {
        playbackClock = std::min(playbackClock, incomingSnapshots.front().time);
    }
    PuzzleLayer::update(seconds);
    if (isActivePlayer()) followingActivePlayer = false;
}

// All stands still until a lost event has come, but not for ever.
bool MultiPuzzleLayer::isWaitingForRequest() {
    constexpr int kPatience = 120, kMostRequests = 5;  // frames
    if (requestedOpId == 0) return false;
    if (++requestFrames <= kPatience) return true;
    if (requests < kMostRequests && !isActivePlayer()) {
        requestSnapshot(requestedOpId);
        return true;
    }
    nextOpId = std::max(nextOpId, requestedOpId);
    countQueuedEvents();
    requestedOpId = 0;
    return false;
}

bool MultiPuzzleLayer::canApplyNextSnapshot() {
    if (!gimmickOpIds.empty() && gimmickOpIds.front() == currentOpId) return false;
    const bool isWaiting = currentController->isBurstWait();
    if (isWaiting ? !hasPendingBurstLicenseSnapshot() : !currentController->isBurstFinished()) return false;
    // The laser strikes undisturbed, unless an armed panel that it has hit waits for the word to go off.
    if (isInState(StateId::Laser) && laserFired && !laserEnded && !isWaiting) return false;
    catchUpSnapshots();
    if (catchingUp || incomingSnapshots.empty()) return false;

    const PuzzleSnapshot& target = incomingSnapshots[findPlaybackTarget()];
    if (target.opId > nextOpId + 1) {
        if (requestedOpId == 0) requestSnapshot(nextOpId + 1);
        return false;
    }
    if (target.touchedBlock != -1 && !isInState(StateId::PlayerInput)) return false;
    if (target.kind == Kind::BurstLicense && !isWaiting) return false;
    return blockAnimations.empty() || (!target.isEvent() && matchesBoard(target));
}

// The newest that is due, but no event is skipped.
std::size_t MultiPuzzleLayer::findPlaybackTarget() const {
    std::size_t target = 0;
    for (std::size_t i = 0; i < incomingSnapshots.size(); ++i) {
        if (incomingSnapshots[i].time > playbackClock) break;
        target = i;
        if (incomingSnapshots[i].isEvent()) break;
    }
    return target;
}

// This board has moved by itself for a while: where in the queue is it now?
void MultiPuzzleLayer::catchUpSnapshots() {
    double distance = std::numeric_limits<double>::max();
    bool isKnown = false;
    const auto isNewer = [](const BlockData& panel) { return panel.getSerialId() > BlockManager::serial; };
    while (catchingUp && !incomingSnapshots.empty()) {
        const PuzzleSnapshot& front = incomingSnapshots.front();
        bool isHere = front.isEvent() || std::any_of(front.blocks.begin(), front.blocks.end(), isNewer);
        if (!isHere && matchesBoard(front)) {
            if (incomingSnapshots.size() == 1) return;
            if (!std::exchange(isKnown, true)) distance = distanceToBoard(front);
            const double next = distanceToBoard(incomingSnapshots[1]);
            isHere = distance < next;
            distance = next;
        }
        if (isHere) {
            catchingUp = false;
            playbackClock = front.time;
        } else {
            incomingSnapshots.pop_front();
        }
    }
}

bool MultiPuzzleLayer::matchesBoard(const PuzzleSnapshot& snapshot) const {
    return snapshot.blocks.size() == blockManager->allBlocks().size() &&
           std::all_of(snapshot.blocks.begin(), snapshot.blocks.end(), [this](const BlockData& panel) {
               const Block* block = blockManager->findBlockById(panel.getSerialId());
               return block && block->getBlockType() == panel.getType() &&
                      block->getBlockAttribute() == panel.getAttribute();
           });
}

double MultiPuzzleLayer::distanceToBoard(const PuzzleSnapshot& snapshot) const {
    double sum = 0;
    for (const BlockData& panel : snapshot.blocks) {
        const Block* block = blockManager->findBlockById(panel.getSerialId());
        if (block) sum += block->getPosition().distance({panel.x, panel.y});
    }
    return sum;
}

// ---- One snapshot ----

void MultiPuzzleLayer::applyNextSnapshot() {
    const auto target = static_cast<std::ptrdiff_t>(findPlaybackTarget());
    if (playbackClock < incomingSnapshots[static_cast<std::size_t>(target)].time) {
        if (isAtSkillOpId()) suspendBoardSync();
        return;
    }
    currentSnapshot = std::move(incomingSnapshots[static_cast<std::size_t>(target)]);
    incomingSnapshots.erase(incomingSnapshots.begin(), incomingSnapshots.begin() + target + 1);
    const bool isLast = incomingSnapshots.empty();
    if (currentSnapshot.kind == Kind::Settled && isLast) followingActivePlayer = false;
    takePanels();
    if (currentSnapshot.managerSerial != -1) BlockManager::serial = currentSnapshot.managerSerial;
    applyBlockStates();
    if (currentSnapshot.isEvent() || isLast || currentSnapshot.time == 0) {
        snapBlocksToSnapshot();
        playbackClock = currentSnapshot.time;
    }
    if (currentSnapshot.opId != 0) {
        currentOpId = currentSnapshot.opId;
        if (currentSnapshot.dropsLeft) DropsLeft::apply(*currentSnapshot.dropsLeft);
        if (isAtSkillOpId())
            suspendBoardSync();
        else
            fireWhenReady();
    }
    replaySnapshotEvent();
}

// Afterwards the board has just the snapshot's panels, but for those that a burst here still shows.
void MultiPuzzleLayer::takePanels() {
    for (BlockData panel : currentSnapshot.blocks) {
        if (!blockManager->findBlockById(panel.getSerialId())) blockManager->generateBlock(panel);
    }
    auto* bursts = getSequentialBurstController();
    for (auto& [id, block] : blockManager->allBlocks()) {
        const bool isBusy = block->getCurrentState() != Block::BlockState::Idle || block->data.laserBreak;
        if (isBusy || currentSnapshot.find(id)) continue;
        block->coercionDestroy();
        bursts->detachBlockControl(block);
    }
}

void MultiPuzzleLayer::applyBlockStates() {
    const auto isArmed = [](BlockType type) {
        return type == BlockType::RemainBurst || type == BlockType::RemainColorBreak ||
               type == BlockType::RemainPaint;
    };
    const bool mayCountDown = !isInState(StateId::Puzzle) && !isInState(StateId::PuzzleEnd);
    for (const BlockData& next : currentSnapshot.blocks) {
        Block* block = blockManager->findBlockById(next.getSerialId());
        if (!block || !block->data.body || isStatic(next)) continue;
        BlockData& now = block->data;
        const bool isMagnet = now.getType() == BlockType::Magnet;
        const bool keepsType = next.getSerialId() == currentSnapshot.touchedBlock || isArmed(now.getType()) ||
                               isArmed(next.getType()) || next.getType() == BlockType::Resonance;
        bool isChanged = false;
        const auto copy = [&](auto getter, auto setter) {
            isChanged |= take((now.*getter)(), (next.*getter)(), [&](auto value) { (now.*setter)(value); });
        };
        if (!isMagnet)
            isChanged |= take(now.getAttribute(), next.getAttribute(),
                              [&](BlockAttribute color) { now.setAttribute(color); });
        copy(&BlockData::getUnitIndex, &BlockData::setUnitIndex);
        copy(&BlockData::getBlockValue, &BlockData::setBlockValue);
        if (!keepsType) copy(&BlockData::getType, &BlockData::setType);
        if (!isMagnet && mayCountDown) copy(&BlockData::getCountDown, &BlockData::setCountDown);
        copy(&BlockData::getFrozenCount, &BlockData::setFrozenCount);
        copy(&BlockData::getVirus, &BlockData::setVirus);
        copy(&BlockData::getStartedCountDown, &BlockData::setStartedCountDown);
        if (!isChanged) continue;
        block->updateAppearance();
        applyBlockStatusMarks(block);
    }
}

void MultiPuzzleLayer::snapBlocksToSnapshot() {
    for (const BlockData& panel : currentSnapshot.blocks) {
        Block* block = blockManager->findBlockById(panel.getSerialId());
        if (block && block->data.body && !isStatic(panel)) place(block, {panel.x, panel.y}, panel.getAngle());
    }
}

// Between two frames
void MultiPuzzleLayer::interpolateBlocks() {
    if (incomingSnapshots.empty()) return;
    const PuzzleSnapshot& next = incomingSnapshots.front();
    const float span = next.time - currentSnapshot.time;
    if (next.time < playbackClock || span <= 0) return;
    const float part = std::clamp((playbackClock - currentSnapshot.time) / span, 0.0f, 1.0f);
    for (const BlockData& from : currentSnapshot.blocks) {
        Block* block = blockManager->findBlockById(from.getSerialId());
        const BlockData* to = next.find(from.getSerialId());
        if (!block || !block->data.body || !to || isStatic(from) || isStatic(*to)) continue;
        place(block, Vec2(from.x, from.y).lerp({to->x, to->y}, part),
              from.getAngle() + (to->getAngle() - from.getAngle()) * part);
    }
}

// What the active player did, this board does after him, without a word to the others.
void MultiPuzzleLayer::replaySnapshotEvent() {
    const RefPtr<Block> block = blockManager->findBlockById(currentSnapshot.touchedBlock);
    lastSnapshotKind = currentSnapshot.kind;
    switch (currentSnapshot.kind) {
        case Kind::TouchStart:
            PuzzleLayer::onTouchedFirstBlock(block);
            break;
        case Kind::TouchHold:
            PuzzleLayer::onTouchedAnotherBlock(block);
            break;
        case Kind::PreviewEnd:
            PuzzleLayer::endCrackPreview();
            break;
        case Kind::Release:
            if (!block) break;
            heldBlock = block;
            releaseTouchedBlock(block);
            break;
        case Kind::BurstLicense:
            PuzzleLayer::unlockBurstLicense();
            currentController->setBurstLicense(false);
            currentController->setBurstWait(false);
            break;
        case Kind::HandOver:
            if (std::exchange(handedOver, true) || !isInState(StateId::InvokeMagnet)) break;
            beginInvokeMagnetState();
            break;
        case Kind::MagnetStart:
            if (std::exchange(magnetStarted, true) || !isInState(StateId::InvokeMagnet)) break;
            beginInvokeMagnetState();
            break;
        case Kind::LaserPrepared:
            laserPrepared = true;
            // Only what is told of a later event is this laser's strike. It may be known already.
            if (pendingLaserOpId <= currentOpId) pendingLaserOpId = 0;
            heardLaserOpId = std::max(heardLaserOpId, currentOpId);
            break;
        default:
            break;
    }
}

bool MultiPuzzleLayer::hasPending(Kind kind) const {
    return std::any_of(incomingSnapshots.begin(), incomingSnapshots.end(),
                       [kind](const auto& next) { return next.kind == kind; });
}

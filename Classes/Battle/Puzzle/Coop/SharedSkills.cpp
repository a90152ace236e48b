// Skills on the board run on all boards at once, when each of them is where the active player's was: parts of
// MultiPuzzleLayer.
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/Puzzle/Coop/MultiPuzzleLayer.h"
#include "Classes/Battle/Puzzle/Skill/PuzzleSkillInfo.h"
#include "libs/framework/Battle/Message.h"

#include <algorithm>

using Battle::BattleManager;
namespace MessageType = Battle::MessageType;
namespace StateId = Battle::StateId;

// A skill, and the event at which it runs; 0: not known yet.
class MultiPuzzleLayer::MultiPuzzleSkillInfo : public PuzzleSkillInfo {
public:
    using PuzzleSkillInfo::PuzzleSkillInfo;
    std::uint64_t opId = 0;
    std::shared_ptr<void> hold;  // the battle stays in the skill's state while this waits
};

PuzzleLayer::SkillRequest MultiPuzzleLayer::createPuzzleSkillInfo(const Message& message) {
    return std::make_shared<MultiPuzzleSkillInfo>(message);
}

bool MultiPuzzleLayer::canInvokePuzzleSkill(const SkillRequest& request) {
    auto& skill = static_cast<MultiPuzzleSkillInfo&>(*request);
    if (!singlePlayStyle && !(isActivePlayer() ? sendSkillOpId(skill) : isSkillReached(skill))) {
        holdPuzzleSkill(skill);
        return false;
    }
    if (skill.hold) {
        BattleManager::getInstance()->PostMessage(new Message(MessageType::BoardSkillActionEnd));
        skill.hold = nullptr;
    }
    if (!singlePlayStyle) seedPanels();
    return true;
}

bool MultiPuzzleLayer::sendSkillOpId(MultiPuzzleSkillInfo& skill) {
    sendBoardSnapshot();
    if (!send(RTCProtocol::BoardSkillOpId, currentOpId)) return false;
    skill.opId = currentOpId;
    return true;
}

bool MultiPuzzleLayer::isSkillReached(MultiPuzzleSkillInfo& skill) {
    if (skill.opId == 0 && !skillOpIds.empty()) {
        skill.opId = skillOpIds.front();
        skillOpIds.pop_front();
    }
    if (skill.opId > currentOpId) followingActivePlayer = true;
    return skill.opId != 0 && skill.opId <= currentOpId;
}

void MultiPuzzleLayer::holdPuzzleSkill(MultiPuzzleSkillInfo& skill) {
    skillHeld = true;
    if (skill.hold || !isInState(StateId::Skill)) return;
    BattleManager::getInstance()->PostMessage(new Message(MessageType::BoardSkillActionStart));
    skill.hold = BattleManager::holdState();
}

void MultiPuzzleLayer::updateBlockAnimations(float seconds) {
    if (!skillHeld || skillQueue.empty()) {
        skillHeld = false;
        return PuzzleLayer::updateBlockAnimations(seconds);
    }
    const auto& next = static_cast<MultiPuzzleSkillInfo&>(*skillQueue.front());
    const bool mayRun = singlePlayStyle ||
                        (next.opId == 0 ? isActivePlayer() || !skillOpIds.empty() : currentOpId >= next.opId);
    if (!mayRun) return PuzzleLayer::updateBlockAnimations(seconds);
    skillHeld = skillRunning = false;
    dispatchPuzzleSkills();
}

// The active player's next skill runs there. It may come before this board has heard of the skill, or after.
void MultiPuzzleLayer::onSkillOpIdReceived(std::uint64_t opId) {
    if (opId == 0 || opId < currentOpId || isFarAhead(opId)) return;
    if (opId == currentOpId) suspendBoardSync();
    if (skillOpIds.empty()) {
        for (const SkillRequest& request : skillQueue) {
            auto& skill = static_cast<MultiPuzzleSkillInfo&>(*request);
            if (skill.opId != 0) continue;
            skill.opId = opId;
            return;
        }
    }
    skillOpIds.push_back(opId);
}

bool MultiPuzzleLayer::isAtSkillOpId() const {
    if (!skillOpIds.empty()) return skillOpIds.front() == currentOpId;
    return !skillQueue.empty() && static_cast<MultiPuzzleSkillInfo&>(*skillQueue.front()).opId == currentOpId;
}

void MultiPuzzleLayer::onPuzzleSkillEnd() {
    if (!isActivePlayer()) resumeBoardSync();
    PuzzleLayer::onPuzzleSkillEnd();
}

void MultiPuzzleLayer::suspendBoardSync() {
    boardSyncEnabled = false;
    if (incomingSnapshots.empty()) followingActivePlayer = false;
}

bool MultiPuzzleLayer::resumeBoardSync() {
    if (isActivePlayer()) {
        sendBoardSnapshot();
    } else {
        catchingUp = true;
        if (!incomingSnapshots.empty()) followingActivePlayer = true;
    }
    boardSyncEnabled = true;
    return true;
}

void MultiPuzzleLayer::popGimmickOpId() {
    if (!gimmickOpIds.empty() && gimmickOpIds.front() == currentOpId) gimmickOpIds.pop_front();
}

// ---- Magnets and worms ----

void MultiPuzzleLayer::beginInvokeMagnetState() {
    if (isActivePlayer()) {
        if (handedOver) startMagnetAsActivePlayer();
    } else if (handedOver && magnetStarted) {
        seedPanels();
        PuzzleLayer::beginInvokeMagnetState();
    }
}

// Where somebody leaves between two turns, the next player may go on by his last word while the host still
// speaks for him: both count on from there, and the next player's sign is lost.
void MultiPuzzleLayer::startMissedMagnet() {
    if (!isInState(StateId::InvokeMagnet) || followQueuedEvents() || (handedOver && magnetStarted)) return;
    handedOver = magnetStarted = true;
    beginInvokeMagnetState();
}

void MultiPuzzleLayer::startMagnetAsActivePlayer() {
    incomingSnapshots.clear();
    magnetStarted = true;
    sendEvent(Kind::MagnetStart);
    seedPanels();
    PuzzleLayer::beginInvokeMagnetState();
}

void MultiPuzzleLayer::exitInvokeMagnetState() {
    PuzzleLayer::exitInvokeMagnetState();
    magnetStarted = handedOver = magnetPanelActive = false;
    handsOver.clear();
    if (isActivePlayer())
        sendBoardSnapshot();
    else
        resumeBoardSync();
}

void MultiPuzzleLayer::changeBlockByMagnet(std::deque<std::pair<BlockAttribute, int>>& results) {
    if (!isActivePlayer()) {
        if (results.empty())
            suspendBoardSync();
        else
            resumeBoardSync();
    }
    PuzzleLayer::changeBlockByMagnet(results);
}

void MultiPuzzleLayer::activateMagnetPanel(const std::string& timeline, std::function<void()> done) {
    magnetPanelActive = true;
    PuzzleLayer::activateMagnetPanel(timeline, std::move(done));
}

void MultiPuzzleLayer::coopSkillHook() {
    magnetPanelActive = false;
    sendBoardSnapshotIfActive();
}

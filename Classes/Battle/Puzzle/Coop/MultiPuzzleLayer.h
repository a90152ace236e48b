#pragma once

#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"
#include "Classes/Battle/Puzzle/Coop/PuzzleSnapshot.h"
#include "Classes/models/Coop/RTCMessage.h"
#include "Classes/models/Coop/RTCMsgpackDelegate.h"

#include <memory>
#include <set>

namespace Battle {
class MultiBattleSceneBase;
}

// The board of a common battle, the same for all. The owner of the current unit plays on his as on any board,
// and records how the panels lie; the others play that back. What happens gets numbers, by which skills, the
// laser and taps wait until every board is so far. While a skill or the panels' own acts run, each board
// moves by itself.
//
// The files: MultiPuzzleLayer.cpp says who does what, SharedSkills.cpp and SharedLaser.cpp how all act at
// once, SnapshotRelay.cpp records and sends, SnapshotPlayback.cpp plays back.
class MultiPuzzleLayer : public PuzzleLayer {
    using Kind = PuzzleSnapshot::Kind;

public:
    static MultiPuzzleLayer* create();  // for the running common battle
    ~MultiPuzzleLayer() override;
    bool init() override;
    void registBattleState() override;
    void update(float seconds) override;

    // ---- For the scene and the taps ----

    // A turn has begun: until its player hands over, or leaves, this board follows nobody else. In between
    // some boards are a turn ahead of others.
    void follow(const std::string& peerId);
    bool isHeld() const;
    bool follows(const std::string& peerId) const { return peerId == holder || !isHeld(); }
    std::uint64_t getCurrentOpId() const { return currentOpId; }  // the last event, sent or played
    int getLastSnapshotKind() const { return lastSnapshotKind; }
    bool isBoardSyncEnabled() const { return boardSyncEnabled; }
    void setBoardSyncEnabled(bool on) { boardSyncEnabled = on; }
    void sendBoardSnapshotIfActive();
    // The board waits there for the check of the panels' own acts.
    void pushGimmickOpId(std::uint64_t opId) { gimmickOpIds.push_back(opId); }
    void popGimmickOpId();
    void clearGimmickOpIds() { gimmickOpIds.clear(); }  // at each turn's end
    bool hasPendingLaserPreparedSnapshot() const { return hasPending(Kind::LaserPrepared); }
    // The turn's player has done all. Between two turns that was the last one's.
    bool isHandedOver() const { return handedOver && !isBetweenTurns(); }
    void refillIfShort();
    void suspendBoardSync();  // all boards act
    bool resumeBoardSync();
    void sendHandOverSnapshot();  // before the party rotates
    void startMissedMagnet();     // the next turn has begun elsewhere
    void setSinglePlayStyle(bool on) { singlePlayStyle = on; }
    bool coopReadyCheck() override { return incomingSnapshots.empty(); }  // nothing is left to play back
    bool coopStateCheck() override { return currentSnapshot.kind == PuzzleSnapshot::Settled; }
    // This player acts on for somebody who has left in the middle of his turn.
    void resumeTurn(const std::string& leaver);

    // ---- What a board does beyond the usual ----

    void updateBlockAnimations(float seconds) override;
    bool checkUpdatableWorld() override;
    void stepWorldOnce() override;
    void removeFloor() override;
    bool onTouchBegan(Touch* touch, Event* event) override;
    void onTouchEnded(Touch* touch, Event* event) override;
    void onTouchedFirstBlock(Block* block) override;
    void onTouchedAnotherBlock(Block* block) override;
    void endCrackPreview() override;
    void onBombCountDownEnd() override;
    void startBurst(Block* block) override;
    void unlockBurstLicense() override;
    void resumeRemainBurst() override;
    void refillBlocks(int count) override;
    void generateInitialBlocks() override;
    void updateChargePanels() override;
    void notifyPuzzleEnd() override;

    SkillRequest createPuzzleSkillInfo(const Message& message) override;
    bool canDispatchPuzzleSkill() override { return singlePlayStyle || !skillHeld; }
    bool canInvokePuzzleSkill(const SkillRequest& request) override;
    void onPuzzleSkillEnd() override;
    void beginInvokeMagnetState() override;
    void exitInvokeMagnetState() override;
    void changeBlockByMagnet(std::deque<std::pair<BlockAttribute, int>>& results) override;
    void activateMagnetPanel(const std::string& timeline, std::function<void()> done) override;
    void coopSkillHook() override;

    void beginPrepareLaserState() override;
    void updatePrepareLaserState(float seconds) override;
    void endPrepareLaserState() override;
    void beginLaserState() override;
    void requestLaser(Vec2 point) override;
    void startEmittingLaser(Vec2 point, std::vector<Block*> targets) override;
    void endEmittingLaser() override;

protected:
    MultiPuzzleLayer() = default;

private:
    class MultiPuzzleSkillInfo;

    // Hears what the other boards say.
    class CoopPuzzleBehavior : public RTCMsgpackDelegate {
    public:
        explicit CoopPuzzleBehavior(MultiPuzzleLayer* board) : board(board) {}

        using RTCMsgpackDelegate::onDataReceived;
        void onDataReceived(std::string peerId, RTCProtocol protocol, const msgpack::object& value) override;
        void onDisconnected() override {
        }  // the scene says what becomes of the battle, as with the next three
        void onPeerDisconnected(std::string) override {}
        void onConnectionFailed(std::string, int, std::string) override {}
        void onFailed(long, std::string, Quorvane::RTC::RTCInternalType) override {}

    private:
        MultiPuzzleLayer* board;
    };

    // ---- MultiPuzzleLayer.cpp ----
    Battle::MultiBattleSceneBase* scene() const;  // null once it goes
    bool isActivePlayer() const;
    bool isInState(int id) const;
    bool isBetweenTurns() const;
    void handOver();
    void speakForLeavers();
    std::string ownerPeerId() const;
    bool isPlayedBack() const { return boardSyncEnabled && !isActivePlayer(); }
    bool followQueuedEvents();  // false with nothing to follow
    void beginInput();
    void endInvokeSkillState();
    void onAnyMessage(Message* message);
    void seedPanels();  // all boards draw the same from here on

    // ---- SharedSkills.cpp ----
    bool sendSkillOpId(MultiPuzzleSkillInfo& skill);
    bool isSkillReached(MultiPuzzleSkillInfo& skill);
    void holdPuzzleSkill(MultiPuzzleSkillInfo& skill);
    void onSkillOpIdReceived(std::uint64_t opId);
    bool isAtSkillOpId() const;
    void startMagnetAsActivePlayer();

    // ---- SharedLaser.cpp ----
    void fireWhenReady();
    void sendLaserPoint();
    void onLaserPointReceived(Vec2 point, std::uint64_t opId);
    void onLaserEndReported(const std::string& peerId);
    void reportLaserEnd();
    void checkLaserEndReports();
    void endLaser();

    // ---- SnapshotRelay.cpp ----
    RTC::Behavior* connection() const;
    template <class T>
    bool send(RTCProtocol protocol, const T& value, bool isReliable = true) const {
        return connection() && RTC::send(connection(), protocol, value, isReliable);
    }
    template <class T>
    bool sendTo(const std::string& peerId, RTCProtocol protocol, const T& value) const {
        return connection() && RTC::sendTo(peerId, connection(), protocol, value);
    }
    PuzzleSnapshot collectSnapshot(Kind kind, const Block* block = nullptr) const;
    void sendEvent(Kind kind, const Block* block = nullptr);
    void sendBoardSnapshot() { sendEvent(Kind::Board); }
    void sendTouchStartSnapshot(const Block* block) { sendEvent(Kind::TouchStart, block); }
    void sendTouchHoldSnapshot(const Block* block) { sendEvent(Kind::TouchHold, block); }
    void sendPreviewEndSnapshot() { sendEvent(Kind::PreviewEnd); }
    void sendReleaseSnapshot(const Block* block) { sendEvent(Kind::Release, block); }
    void sendBurstLicenseSnapshot() { sendEvent(Kind::BurstLicense); }
    void sendSettledSnapshot() { sendEvent(Kind::Settled); }
    void sendLaserPreparedSnapshot() { sendEvent(Kind::LaserPrepared); }
    void pushAndSendSnapshot(const PuzzleSnapshot& snapshot);
    void sendSnapshots(const PuzzleSnapshots& snapshots, const std::string& peerId);  // "": to all
    void queueFrameSnapshot();
    void broadcastFrameSnapshots(const PuzzleSnapshots& snapshots);
    void updateActivePlayer(float seconds);
    void remember(const PuzzleSnapshot& snapshot);
    void onSnapshotsReceived(const std::string& peerId, const msgpack::object& value);
    void onFrameSnapshotsReceived(const std::string& peerId, const msgpack::object& value);
    void enqueueReceivedSnapshots(const std::string& peerId, PuzzleSnapshots snapshots);
    void enqueueReceivedSnapshots(const PuzzleSnapshot& snapshot);
    bool isFarAhead(std::uint64_t opId) const;
    void countFrom(std::uint64_t opId);
    void countQueuedEvents();
    void onSnapshotRequested(const std::string& peerId, std::uint64_t opId);
    void requestSnapshot(std::uint64_t opId);
    void dropDisconnectedPeerFrames(const std::set<std::string>& peerIds);

    // ---- SnapshotPlayback.cpp ----
    void updateWatchingPlayer(float seconds);
    bool isWaitingForRequest();
    bool canApplyNextSnapshot();
    bool hasPending(Kind kind) const;  // among what has to be played back
    bool hasPendingBurstLicenseSnapshot() const { return hasPending(Kind::BurstLicense); }
    void catchUpSnapshots();
    std::size_t findPlaybackTarget() const;
    bool matchesBoard(const PuzzleSnapshot& snapshot) const;
    double distanceToBoard(const PuzzleSnapshot& snapshot) const;
    void applyNextSnapshot();
    void takePanels();
    void applyBlockStates();
    void snapBlocksToSnapshot();
    void interpolateBlocks();
    void replaySnapshotEvent();

    std::unique_ptr<CoopPuzzleBehavior> coopBehavior;
    Battle::MultiBattleSceneBase* battleScene = nullptr;  // may have gone: ask `scene`
    bool boardSyncEnabled = true;                         // off: this board moves by itself
    bool singlePlayStyle = false;                         // there is nobody left to play with
    bool followingActivePlayer = false;                   // plays back
    bool awaitingSettle = false;  // the panels haven't come to rest since the last event
    bool touching = false;        // a finger is on a panel
    std::string holder;           // whose panels count; "": those of all
    std::string handsOver;        // who has to tell of the turn's end
    bool handedOver = false;      // it has been told
    bool magnetStarted = false, magnetPanelActive = false;
    bool skillHeld = false;  // the next skill waits for its number

    // Recording
    float recordingTime = 0, frameSnapshotTimer = 0, touchSnapshotTimer = 0;
    PuzzleSnapshots outgoingSnapshots;  // frames that leave with the next message
    std::map<std::uint64_t, PuzzleSnapshot> snapshotHistory;
    std::uint64_t nextOpId = 1;  // to send, or expected
    bool takesNextOpId = false;  // whatever number the next event has is the expected one
    std::uint64_t currentOpId = 0;
    int lastSnapshotKind = 0;

    // Playing back
    PuzzleSnapshots incomingSnapshots;  // in the order of their sender
    PuzzleSnapshot currentSnapshot;
    float playbackClock = 0;
    bool catchingUp = false;          // looks for the place in the queue where this board is
    std::uint64_t requestedOpId = 0;  // was lost and is asked for; 0: none
    int requestFrames = 0, requests = 0;

    std::deque<std::uint64_t> skillOpIds;  // of skills that this board hasn't reached yet
    std::deque<std::uint64_t> gimmickOpIds;

    // The laser
    bool laserPrepared = false, laserFired = false, laserEnded = false;
    std::set<std::string> laserEndReporters;
    std::uint64_t pendingLaserOpId = 0;  // where a watching board fires, and at what
    std::uint64_t heardLaserOpId = 0;    // strikes up to here are known
    Vec2 laserPoint;
    int prepareLaserFrames = 0;
};
